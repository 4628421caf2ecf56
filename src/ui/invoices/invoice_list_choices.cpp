/*
 * Turns the choices of a document list into a query and reads one page of rows with it. The
 * reading function builds the query, fetches the documents, adds their notes where the type takes
 * goods, and includes the date pattern and the access to numbers, so one database job supplies
 * what the screen needs.
 */
#include "ui/invoices/invoice_list_choices.h"

#include "core/company/settings_service.h"
#include "core/records/document_type.h"
#include "core/sales/notes/return_service.h"

InvoiceListQuery listQuery(const QString &type, const InvoiceListChoices &choices, const Paging &paging) {
    InvoiceListFilter filter = choices.filter;
    // Changes only the local copy, so the caller's choices stay as they were.
    if (type != DocumentType::invoice) {
        filter.paymentFilter = PaymentFilter::all;
        filter.hideDeclined = false;
    }
    return {.filter = filter,
            .type = type,
            .customerId = choices.customer ? choices.customer->id : QString(),
            .search = choices.search,
            .orderBy = choices.orderBy,
            .orderAscending = choices.orderAscending,
            .page = paging.page,
            .pageSize = paging.pageSize};
}

// A range counts once even with both ends set: a from date, a to date and hideFullyPaid together
// give 2.
int activeFilterCount(const InvoiceListFilter &filter) {
    return int(filter.hideFullyPaid) + int(filter.paymentFilter != PaymentFilter::all) +
           int(filter.dueFilter != DueFilter::all) + int(filter.hideDeclined) +
           int(filter.fromDate || filter.toDate) + int(filter.fromNumber || filter.toNumber);
}

InvoiceListPage readInvoiceListPage(Database &db, const QString &type, const InvoiceListChoices &choices,
                                    const Paging &paging) {
    const auto [invoices, total] = InvoiceService::getInvoicePage(db, listQuery(type, choices, paging));
    QHash<QString, QList<Invoice>> notes;
    if (DocumentType::takesGoods(type)) {
        QStringList ids;
        for (const Invoice &invoice : invoices)
            ids.append(invoice.id);
        // One call covers the whole page. Invoices without notes get an empty list from value()
        // below.
        notes = ReturnService::getNotesForInvoices(db, ids);
    }
    InvoiceListPage page;
    // Taken once, so that all rows are compared with the same day even around midnight.
    const QDate today = AppDate::now().date();
    for (const Invoice &invoice : invoices)
        page.rows.append(InvoiceRow(invoice, notes.value(invoice.id), today));
    page.total = total;
    page.datePattern =
        TextForm<DateFormatOption>::write(SettingsService::getSetting(db, SettingKey::dateFormat));
    page.numberAccess = InvoiceNumberService::access(db);
    return page;
}
