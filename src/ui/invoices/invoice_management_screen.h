/*
 * Describes a paged list of InvoiceRow entries for one user and one document type, both fixed when
 * the screen is built. A refresh starts again at the first page.
 */
#pragma once

#include "ui/invoices/actions/document_handlers.h"
#include "ui/invoices/invoice_list_choices.h"
#include "ui/widgets/lists/list_page.h"

class Label;

/// The list of all documents of one type.
class InvoiceManagementScreen : public ListPage<InvoiceRow> {
    Q_OBJECT

public:
    InvoiceManagementScreen(const User &user, const QString &type, const InvoiceListCallbacks &callbacks);

private:
    void buildHeader();
    void buildTools();
    void buildBanner();

    void load() override;
    void refresh() override { loadFirstPage(); }
    NoticeText emptyText() const override;
    void wideChanged() override;
    void chooseCustomer(const std::optional<CustomerName> &customer);

    DocumentFlags flagsOf(const InvoiceRow &row) const;

    // The user and the type are copies, so the screen doesn't depend on how long the constructor's
    // arguments live.
    const User m_user;
    const QString m_type;
    const DocumentHandlers m_handlers;
    InvoiceListChoices m_choices;
    InvoiceListLook m_look;
    QList<DocumentFlags> m_listed;
    CustomNumberAccess m_numberAccess = CustomNumberAccess::off;

    Button *m_customer;
    Button *m_noCustomer;
    // Null until a filter button is assigned, so test it before use.
    Button *m_filter = nullptr;
    Label *m_status;
};
