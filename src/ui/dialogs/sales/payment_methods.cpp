#include "ui/dialogs/sales/payment_methods.h"

#include "core/records/labels.h"

QList<ListEntry> paymentMethodEntries() {
    QList<ListEntry> entries;
    for (const QString method : {"Cash", "UPI", "Bank Transfer", "Check", "Online", "Other"})
        entries.append({.text = paymentMethodLabel(AppLocalizations::of(), method), .value = method});
    return entries;
}

QList<ListEntry> refundMethodEntries() {
    QList<ListEntry> entries;
    for (const QString method : {"Cash", "Bank Transfer", "Check", "Online", "Other"})
        entries.append({.text = refundMethodLabel(AppLocalizations::of(), method), .value = method});
    return entries;
}
