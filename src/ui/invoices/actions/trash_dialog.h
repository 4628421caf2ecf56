#pragma once

#include "ui/invoices/actions/document_work.h"
#include "ui/widgets/lists/trash_frame.h"

/// The documents in the trash, read once when the dialog opens. Each can be restored or deleted permanently,
/// which updates the list behind the dialog.
class TrashDialog : public TrashFrame<Invoice> {
public:
    TrashDialog(const DocumentWork &list, const QList<Invoice> &trashed, const QString &datePattern);

private:
    TableCell actions(const Invoice &document);
    void restore(const Invoice &document);
    void permanentDelete(const Invoice &document);

    const DocumentWork m_work;
};
