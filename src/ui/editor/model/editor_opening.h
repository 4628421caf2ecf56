#pragma once

#include "ui/editor/editor_arguments.h"
#include "ui/editor/numbers/document_numbers.h"

/// Reads everything that the editor needs in one job.
EditorState openEditor(Database &db, const EditorArguments &arguments);

/// The type of the document with which the editor opens.
QString typeOf(const EditorArguments &arguments);
/// Whether the editor opens with a new credit or debit note for a sale.
bool beginsNote(const EditorArguments &arguments);

/// What a new invoice starts with.
struct NewInvoiceStart {
    DocumentNumbers numbers;
    EditorForm form;

    /// A quick sale is followed by another one.
    static NewInvoiceStart read(Database &db, bool quickBill);
};

/// Whether the editor is reused for the next invoice, which then keeps some values. Otherwise that gets a new
/// editor.
bool leadsToNextSale(const EditorState &state);

/// Resets the editor for the next sale. Currency, accounts, payment method and the kind of the discount stay,
/// since a shop rarely changes them.
void startNewInvoice(EditorState &state, const NewInvoiceStart &start);
