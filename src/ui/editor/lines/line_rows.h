#pragma once

#include "ui/editor/model/editor_state.h"
#include "ui/widgets/lists/table.h"

/// "2.5 kg"
QString withUnit(double quantity, const QString &unit);

/// The list's cell for a line: the name, and below it everything that makes up the price.
TableCell lineCell(const InvoiceItem &item, int index, const EditorState &state,
                   std::function<void()> toggleRestocked);
