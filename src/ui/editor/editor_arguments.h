#pragma once

#include "core/records/document_type.h"
#include "core/records/invoice.h"
#include "core/records/user.h"

#include <memory>

class LeaveGuard;

/// What the invoice editor opens with.
struct EditorArguments {
    /// The document to change; none for a new one.
    std::optional<Invoice> invoice;
    /// The document to copy into a new one, which gets the type `cloneAsType` if that is set.
    std::optional<Invoice> cloneFrom;
    std::optional<QString> cloneAsType;
    /// The type of a new document that isn't a copy.
    QString initialType = DocumentType::invoice;
    /// The quotation that the new document comes from.
    QString convertingQuotationId;
    bool quickBill = false;

    User currentUser;
    /// Gets the question about unsaved changes, which is asked before the editor is left.
    LeaveGuard *guard = nullptr;
    /// Replaces this editor by one for a new invoice, without asking about unsaved changes.
    std::function<void()> onCreateNewInvoice;
};
