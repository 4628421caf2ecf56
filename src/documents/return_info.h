#pragma once

#include "core/records/invoice.h"

class Database;

/// Adds what a credit or debit note prints about the document that it corrects, and the refunds of a credit
/// note. Other documents stay as they are.
void attachReturnInfo(Database &db, Invoice &invoice);
/// The same for the note's own paper, which gives that document the number that its customer knows.
void attachPrintedReturnInfo(Database &db, Invoice &invoice);
