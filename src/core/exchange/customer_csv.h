#pragma once

#include "core/exchange/csv_import.h"
#include "core/records/customer.h"

struct CustomerFieldSettings;

/// Customers as a CSV file, out and in.
namespace CustomerCsv {

/// With columns for the details that the company uses.
QByteArray file(const QList<Customer> &customers, const CustomerFieldSettings &settings);
QByteArray sampleFile();

/// Every column is read; those in use are explained.
CsvFormat format(const CustomerFieldSettings &settings);
ImportPlan check(Database &db, const CsvTable &table);

} // namespace CustomerCsv
