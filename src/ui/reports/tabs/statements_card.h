#pragma once

#include "core/reports/queries/statements.h"
#include "core/storage/jobs/loader.h"
#include "ui/reports/report_parts.h"
#include "ui/reports/reports_state.h"

class CustomerChoice;
class DropDown;
class LoadedView;

/// The choice of a customer, and their statements below it.
class StatementsCard : public ReportCard {
public:
    explicit StatementsCard(ReportsState &state);

    /// The customers are read only when the card becomes visible, since that takes a pass over all invoices.
    void setQuestion(const ReportQuestion &asked);

    /// The loaded statements; with all currencies, only the one in the chosen currency. std::nullopt while
    /// they load or after a failure.
    std::optional<QList<CustomerStatement>> shown() const;

protected:
    void showEvent(QShowEvent *event) override;

private:
    struct Answer;

    StatementsCard(ReportsState &state, CustomerChoice *customer);

    void pick();
    /// Loads the statements of the chosen customer, or else of the first one.
    void load();
    void take(const Answer &answer);
    void showCustomer();
    void showStatements();

    ReportsState &m_state;
    /// The page was opened for one customer, so it must not fall back to the first one in the list.
    bool m_handedOver;
    Loader m_loader;
    ReportQuestion m_asked;
    bool m_upToDate = true;
    /// Empty until they are read.
    QList<CustomerStatementCustomer> m_customers;
    QList<CustomerStatement> m_statements;
    CustomerChoice *m_customer;
    DropDown *m_currency;
    QWidget *m_sections;
    LoadedView *m_view;
};
