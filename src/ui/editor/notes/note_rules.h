#pragma once

#include "ui/editor/model/editor_state.h"

/// Rules for notes that follow from the document they correct.

/// A sale with everything that a note for it needs.
struct CorrectedSale {
    Invoice document;
    /// Quantities that its credit notes have taken back, by product id.
    QHash<QString, double> returned;
    QList<InvoiceItem> returnedLines;
    SaleLeft left;
    bool hasOtherCreditNote = false;
    QHash<QString, ProductMetadata> productMetadata;

    /// std::nullopt if the sale was deleted. `noteId` is the stored note that is being edited, if any.
    static std::optional<CorrectedSale> read(Database &db, const QString &id, const QString &noteId = {});
};

/// Fills the form with a credit note for everything that is left of the sale. Returns false and changes
/// nothing if nothing is left.
bool takeBack(EditorState &state, const CorrectedSale &sale);
/// After a change of the lines: updates the discount unless the user has typed it.
void followLines(EditorState &state);
/// Removes the link to the corrected document; the lines stay.
void clearCorrected(EditorState &state);

/// Whether the corrected invoice has an open balance that a credit note can reduce.
bool canReduceInvoice(const EditorForm &form);

/// In one line: number, date and total.
QString referenceText(const Invoice &document);
