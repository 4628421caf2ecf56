#pragma once

#include "ui/dashboard/dashboard.h"
#include "ui/widgets/lists/table_view.h"

enum class RowCommand { View, Edit, Duplicate, Preview, Download, Print, Payment, RecordPayment, Delete };

enum class Offer { Absent, Disabled, Enabled };

Offer offerOf(RowCommand action, const Invoice &document, bool isAdmin);

/// The given actions as entries for a row's buttons or menu.
QList<RowAction> documentActions(const Dashboard &dashboard, const Invoice &document,
                                 const QList<RowCommand> &actions);

/// Has no function to run if the user may not restock.
RowAction restockAction(const Dashboard &dashboard, const Product &product);
