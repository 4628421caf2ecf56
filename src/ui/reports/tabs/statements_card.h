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

    /// Its customers are read when it is seen: finding them takes a look at every invoice there is.
    void setQuestion(const ReportQuestion &asked);

    /// With all currencies only the chosen one's. None while they load, or couldn't be read.
    std::optional<QList<CustomerStatement>> shown() const;

protected:
    void showEvent(QShowEvent *event) override;

private:
    struct Answer;

    StatementsCard(ReportsState &state, CustomerChoice *customer);

    void pick();
    /// The statements of the customer who was chosen, or else of the first.
    void load();
    void take(const Answer &answer);
    void showCustomer();
    void showStatements();

    ReportsState &m_state;
    /// The page was opened for one customer. Another one's statement would be taken for theirs.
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
