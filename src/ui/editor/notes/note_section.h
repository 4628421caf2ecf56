#pragma once

#include "core/records/invoice.h"

class EditorModel;
class QWidget;

/// What credit and debit notes say about the document that they correct; in sight on them alone.
QWidget *makeNoteSection(EditorModel *model, QWidget *parent);

/// Why a credit note over the sale stays as it was.
void tellNothingLeft(QWidget *context, const Invoice &sale);
