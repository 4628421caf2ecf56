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

/// The reports page: at the side the tabs, the currency and the period, beside them the chosen tab. A tab
/// loads when it is shown, and again only after a choice that concerns it.
class ReportsScreen : public QWidget {
    Q_OBJECT

public:
    enum Tab { Revenue, Receivables, Tax, Customers, Products, Quotations, InvoiceStatus, Daily, Inventory };

    /// With a customer's key, the page opens with their statement.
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
    /// Marks all tabs as out of date, and loads the visible one.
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
