#pragma once

#include <QDate>

#include <optional>

enum class DueFilter { all, overdue, dueToday, dueWeek, dueMonth };
enum class PaymentFilter { all, paid, partial, unpaid, declined };

/// What a list of documents leaves out.
struct InvoiceListFilter {
    std::optional<QDate> fromDate;
    std::optional<QDate> toDate;
    std::optional<int> fromNumber;
    std::optional<int> toNumber;
    DueFilter dueFilter = DueFilter::all;
    PaymentFilter paymentFilter = PaymentFilter::all;
    bool hideFullyPaid = false;
    bool hideDeclined = true;

    bool operator==(const InvoiceListFilter &) const = default;

    /// Whether it depends on what is still to be paid.
    bool needsBalance() const {
        return hideFullyPaid || dueFilter == DueFilter::overdue ||
               (paymentFilter != PaymentFilter::all && paymentFilter != PaymentFilter::declined);
    }
};
