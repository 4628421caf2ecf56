#pragma once

#include "ui/invoices/actions/document_actions.h"
#include "ui/invoices/actions/document_work.h"

/// Callbacks of a list of documents to the main window.
struct InvoiceListCallbacks {
    std::function<void(const Invoice &document)> onEdit;
    std::function<void(const Invoice &document, const QString &type)> onClone;
    std::function<void(const QString &type, bool quickBill)> onCreateDocument;
    /// Set only for the list of quotations.
    std::function<void(const Invoice &quotation)> onConvertQuotation;
};

/// Implements the actions of a list.
struct DocumentHandlers {
    DocumentWork work;
    InvoiceListCallbacks callbacks;
    std::function<void()> reloadFirstPage;

    /// Empty if this list doesn't support the action.
    std::function<void()> handler(ListAction action, const InvoiceRow &row) const;

private:
    void viewInvoice(const InvoiceRow &row) const;
    void confirmAndConvert(const Invoice &quotation) const;
    void setQuotationStatus(const Invoice &quotation, const QString &status) const;
    void changeNumber(const Invoice &document) const;
    void readAloud(const Invoice &document) const;
};
