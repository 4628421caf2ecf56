#pragma once

#include "core/records/user.h"
#include "core/reports/queries/customer_overview.h"
#include "ui/widgets/overlays/page_work.h"

/// What can be done with a stored customer.

void viewCustomer(QWidget *page, const CustomerOverview &company, const Customer &customer);
void editCustomer(const PageWork &work, const CustomerOverview &company, const Customer &customer);
/// Only for administrators, after a confirmation. Documents keep their own copy of the customer.
void deleteCustomer(const PageWork &work, const User &user, const Customer &customer);
