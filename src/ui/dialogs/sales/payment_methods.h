#pragma once

#include "ui/widgets/controls/entry_list.h"

/// Drop-down entries for the methods of payments and of refunds. Their values are the texts to store.
QList<ListEntry> paymentMethodEntries();
QList<ListEntry> refundMethodEntries();
