#pragma once

#include "ui/editor/model/editor_state.h"
#include "ui/widgets/lists/table.h"

/// "2.5 kg"
QString withUnit(double quantity, const QString &unit);

/// A line of the document as the list shows it: its name over everything that makes its price.
TableCell lineCell(const InvoiceItem &item, int index, const EditorState &state,
                   std::function<void()> toggleRestocked);
