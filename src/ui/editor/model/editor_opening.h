#pragma once

#include "ui/editor/editor_arguments.h"
#include "ui/editor/numbers/document_numbers.h"

/// Everything that the editor needs from the company's file to begin, read at once.
EditorState openEditor(Database &db, const EditorArguments &arguments);

/// The type of the document that it opens with.
QString typeOf(const EditorArguments &arguments);
/// Whether that is a credit or debit note over a sale.
bool beginsNote(const EditorArguments &arguments);

/// What a new invoice starts with after another one was saved.
struct NewInvoiceStart {
    DocumentNumbers numbers;
    QString notes;
    /// In percent.
    double taxRate = 18;
    bool hideNumber = false;

    static NewInvoiceStart read(Database &db);
};

/// Whether the editor is reused for the next invoice, which then keeps some values. Otherwise that gets a new
/// editor.
bool leadsToNextSale(const EditorState &state);

/// Resets the editor for the next sale. Tax, accounts, currency and discount stay, since a shop rarely
/// changes them.
void startNewInvoice(EditorState &state, const NewInvoiceStart &start);
