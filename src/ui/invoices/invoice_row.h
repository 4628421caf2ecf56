#pragma once

#include "core/records/invoice.h"
#include "ui/widgets/lists/table.h"

/// One document in a list, with values that are computed only once.
struct InvoiceRow {
    enum class Due { None, Later, Today, Overdue };

    InvoiceRow() = default;
    InvoiceRow(const Invoice &invoice, const QList<Invoice> &notes, QDate today);

    Invoice invoice;
    QList<Invoice> notes;
    double total = 0;
    double outstanding = 0;
    PaymentStatus payment = PaymentStatus::unpaid;
    bool isDeclined = false;
    /// A cancelled sale. Declined quotations aren't void.
    bool isVoid = false;
    Due due = Due::None;
};

/// What the cells of a list depend on besides their row.
struct InvoiceListLook {
    bool wide = true;
    QString datePattern = "dd/MM/yyyy";
    /// The number of the first row.
    int firstRow = 1;
};

/// The columns of a list of documents. `look` is read whenever a cell is made.
QList<TableColumn<InvoiceRow>> invoiceColumns(QWidget *page, const QString &type,
                                              const InvoiceListLook *look);
