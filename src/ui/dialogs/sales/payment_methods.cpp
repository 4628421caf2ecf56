/*
 * Builds both lists from one table and in its order, pairing a translated label with the method's
 * own value. The refund list skips methods that aren't marked for refunds and takes its labels
 * from a different function.
 */
#include "ui/dialogs/sales/payment_methods.h"

#include "core/records/labels.h"
#include "core/records/payment_method.h"

QList<ListEntry> paymentMethodEntries() {
    QList<ListEntry> entries;
    for (const PaymentMethod &method : paymentMethods)
        entries.append(
            {.text = paymentMethodLabel(AppLocalizations::of(), method.value), .value = method.value});
    return entries;
}

QList<ListEntry> refundMethodEntries() {
    QList<ListEntry> entries;
    for (const PaymentMethod &method : paymentMethods)
        if (method.isForRefunds)
            entries.append(
                {.text = refundMethodLabel(AppLocalizations::of(), method.value), .value = method.value});
    return entries;
}
