#pragma once

#include "core/customers/customer_saving.h"
#include "core/records/invoice.h"

/// Puts the customer who was typed for a stored document on the customer list. When somebody there has the
/// same phone number and name, the document becomes theirs, with its notes and the credit that these left;
/// what is printed stays. When only the number is the same, the answer is `PhoneTaken` and nothing is stored.
CustomerSaveResult saveCustomerOf(Database &db, const Invoice &document, CustomerToSave customer);
