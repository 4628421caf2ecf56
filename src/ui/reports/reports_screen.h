#pragma once

#include "core/records/user.h"
#include "core/storage/jobs/loader.h"
#include "ui/reports/reports_state.h"

#include <QWidget>

class HeaderActions;
class Label;
class QStackedLayout;
class RadioList;
class Rail;
class ReportTab;

/// The reports: a rail with the tabs, the currency and the period, and the chosen tab beside it. A tab is
/// loaded when it is shown, and again only after a choice that concerns it.
class ReportsScreen : public QWidget {
    Q_OBJECT

public:
    enum Tab { Revenue, Receivables, Tax, Customers, Products, Quotations, InvoiceStatus, Daily, Inventory };

    /// With a customer's key it opens on their statement.
    explicit ReportsScreen(const User &user, const QString &initialCustomerKey = {});

protected:
    void resizeEvent(QResizeEvent *event) override;

private:
    QWidget *buildRail();
    void readSettings();
    void chooseTab(Tab tab);
    void choosePreset(DatePreset preset);
    void chooseCurrencies(bool all);
    void showChoices();
    /// Every tab is out of date; the one that is shown is loaded at once.
    void reload();
    void openTab();
    void showBusy();

    ReportsState m_state;
    Tab m_tab = Revenue;
    Loader m_settings;
    /// Each is built when it is first shown.
    QHash<int, ReportTab *> m_tabs;

    HeaderActions *m_actions;
    QWidget *m_railColumn;
    Rail *m_rail;
    QWidget *m_currencySection;
    RadioList *m_currencies;
    QWidget *m_periodSection;
    RadioList *m_presets;
    Label *m_customDays;
    QStackedLayout *m_stack;
};
