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

/// Only a sale that began as a new one hands anything on. After every other document the next invoice has a
/// new editor.
bool leadsToNextSale(const EditorState &state);

/// The editor as one for the next sale. What a shop sells with all day stays: tax, accounts, currency and
/// discount.
void startNewInvoice(EditorState &state, const NewInvoiceStart &start);
