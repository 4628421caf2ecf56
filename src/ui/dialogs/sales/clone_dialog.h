#pragma once

#include "core/records/invoice.h"
#include "ui/widgets/overlays/page_work.h"

/// Asks whether the copy is to be an invoice or a quotation.
void showCloneDialog(const PageWork &work, const Invoice &document,
                     const std::function<void(const Invoice &document, const QString &type)> &onClone);
