#pragma once

#include "core/reports/report_scope.h"

/// What was charged at one rate, paid or not.
struct TaxBucket {
    /// In percent.
    double rate = 0;
    double taxAmount = 0;
    double taxableAmount = 0;
};

namespace ReportService {

/// The lowest rate first; what has no tax is missing.
QList<TaxBucket> getTaxByRate(Database &db, const ReportScope &scope);

} // namespace ReportService
