/*
 * Turns kinds of payment into an SQL condition over the stored names of the matching methods.
 */
#include "core/records/payment_method.h"

// For Bank this gives payment_method IN ('UPI', 'Bank Transfer', 'Online'). Names are quoted
// unescaped, so none in the table may contain an apostrophe.
QString PaymentMethod::isOneOf(std::initializer_list<CountsAs> kinds) {
    QStringList values;
    for (const PaymentMethod &method : paymentMethods)
        if (std::ranges::find(kinds, method.countsAs) != kinds.end())
            values.append(QString("'%1'").arg(method.value));
    return "payment_method IN (" + values.join(", ") + ')';
}
