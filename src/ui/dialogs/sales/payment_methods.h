#pragma once

#include "ui/widgets/controls/entry_list.h"

/// What a drop-down offers for money that comes in, and for money that is given back; values as stored.
QList<ListEntry> paymentMethodEntries();
QList<ListEntry> refundMethodEntries();
