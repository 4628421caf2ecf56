#pragma once

#include "core/records/company_info.h"
#include "core/records/enumerations.h"

#include <QDateTime>
#include <QImage>

class Database;

/// What slips and reports take from the company. It is read together with what they are about, so that they
/// can be drawn on any thread.
struct Letterhead {
    std::optional<CompanyInfo> company;
    QImage logo;
    DateFormatOption dateFormat = DateFormatOption::ddmmyyyy;
    AmountSeparator amountSeparator = AmountSeparator::none;

    static Letterhead read(Database &db);

    /// Dates are English in every language. The second pattern is appended to the company's own.
    QString date(const QDateTime &time, const QString &more = {}) const;
    QString date(QDate day) const;

    /// "₹ 1,250.00" in the company's grouping.
    QString money(const QString &currencySymbol, double amount) const;

    /// "GSTIN: 27ABCDE1234F1Z5", named as in the company's country; empty without a number.
    QString taxNumber(const QString &number) const;
};
