#pragma once

#include "ui/invoices/document_handlers.h"
#include "ui/invoices/invoice_list_choices.h"

#include <QTimer>

class Button;
class Label;
class LoadedView;
class Loader;
struct NoticeText;
class PageHeader;
class Pager;
class SearchField;

/// The list of all documents of one type.
class InvoiceManagementScreen : public QWidget {
    Q_OBJECT

public:
    InvoiceManagementScreen(const User &user, const QString &type, const InvoiceListCallbacks &callbacks);

protected:
    void resizeEvent(QResizeEvent *event) override;

private:
    void buildHeader();
    void buildTools();
    void buildTable();
    void buildBanner();

    /// Loads the page that is chosen; every change of documents leads here.
    void load();
    void loadFirstPage();
    void show(const InvoiceListPage &page);
    NoticeText emptyText() const;
    void setWide(bool wide);
    void showCustomer();

    DocumentFlags flagsOf(const InvoiceRow &row) const;

    const User m_user;
    const QString m_type;
    ActionGuard m_guard;
    QTimer m_busyPause;
    const DocumentHandlers m_handlers;
    InvoiceListChoices m_choices;
    InvoiceListLook m_look;
    CustomNumberAccess m_numberAccess = CustomNumberAccess::off;

    Loader *m_loader;
    PageHeader *m_header;
    QList<Button *> m_headerButtons;
    Button *m_headerMenu;
    QBoxLayout *m_rows;
    QList<QHBoxLayout *> m_toolLines;
    Button *m_new;
    SearchField *m_search;
    Button *m_customer;
    Button *m_noCustomer;
    Button *m_filter = nullptr;
    Button *m_sort;
    Label *m_status;
    Table<InvoiceRow> *m_table;
    Pager *m_pager;
    LoadedView *m_view;
};
