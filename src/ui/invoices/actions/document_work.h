#pragma once

#include "core/records/user.h"
#include "core/sales/invoice_service.h"
#include "ui/widgets/overlays/page_work.h"

/// The actions of a list of documents, and who runs them.
struct DocumentWork : PageWork {
    User user;

    /// Says why the action was refused; false when it wasn't.
    bool refused(DocumentRefusal refusal, DocumentAction action, const Invoice &document) const;
};

QString refusalText(DocumentRefusal refusal, DocumentAction action, const Invoice &document);
