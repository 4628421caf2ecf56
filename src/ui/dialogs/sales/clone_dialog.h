#pragma once

#include "core/records/invoice.h"

class QWidget;

/// Asks whether the copy is to be an invoice or a quotation.
void showCloneDialog(QWidget *page, const Invoice &document,
                     const std::function<void(const Invoice &document, const QString &type)> &onClone);
