#pragma once

#include "ui/editor/model/editor_state.h"

/// How credit and debit notes follow from the document that they correct.

/// A sale, with what a note over it must know.
struct CorrectedSale {
    Invoice document;
    /// What its credit notes took back, by product.
    QHash<QString, double> returned;
    QList<InvoiceItem> returnedLines;
    SaleLeft left;
    bool hasOtherCreditNote = false;
    QHash<QString, ProductMetadata> productMetadata;

    /// None when it is gone. `noteId` is the note that is being written, if it is stored.
    static std::optional<CorrectedSale> read(Database &db, const QString &id, const QString &noteId = {});
};

/// The form becomes a credit note over everything that is left of the sale. False when nothing is left: then
/// nothing changes.
bool takeBack(EditorState &state, const CorrectedSale &sale);
/// After a change of the lines: updates the discount unless the user has typed it.
void followLines(EditorState &state);
/// Removes the link to the corrected document; the lines stay.
void clearCorrected(EditorState &state);

/// Whether something is still open on the corrected invoice that a credit note can lower.
bool canReduceInvoice(const EditorForm &form);

/// In one line: number, date and total.
QString referenceText(const Invoice &document);
