#pragma once

#include "core/records/user.h"
#include "core/sales/invoice_service.h"
#include "ui/widgets/overlays/page_work.h"

/// What the actions of a document list need: `PageWork` and the signed-in user.
struct DocumentWork : PageWork {
    User user;

    /// If there is a refusal, shows its reason and returns true.
    bool refused(DocumentRefusal refusal, DocumentAction action, const Invoice &document) const;
};

QString refusalText(DocumentRefusal refusal, DocumentAction action, const Invoice &document);
