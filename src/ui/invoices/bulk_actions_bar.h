#pragma once

#include "ui/invoices/actions/document_work.h"
#include "ui/invoices/invoice_row.h"

#include <QPropertyAnimation>

class Button;

/// The actions for all ticked documents of a list. The bar is visible while any are ticked.
class BulkActionsBar : public QWidget {
    Q_OBJECT

public:
    /// `type` is the list's document type.
    BulkActionsBar(const DocumentWork &work, const QString &type, Table<InvoiceRow> *table);

protected:
    void paintEvent(QPaintEvent *event) override;

private:
    Button *add(const QString &icon, const QString &text, std::function<void()> action);
    void showTicked();
    QList<InvoiceRow> ticked() const;
    QList<Invoice> tickedDocuments() const;
    void bulkSoftDelete();
    void bulkMarkAsPaid();

    const DocumentWork m_work;
    Table<InvoiceRow> *m_table;
    MarkView *m_count;
    Button *m_selectPage;
    QPropertyAnimation m_fade;
};
