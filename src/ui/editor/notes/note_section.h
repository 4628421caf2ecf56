#pragma once

#include "core/records/invoice.h"

class EditorModel;
class QWidget;

/// The fields that only credit and debit notes have; hidden for other documents.
QWidget *makeNoteSection(EditorModel *model, QWidget *parent);

/// Tells the user that nothing is left of the sale for a credit note.
void tellNothingLeft(QWidget *context, const Invoice &sale);
