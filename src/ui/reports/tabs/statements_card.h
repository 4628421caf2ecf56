#pragma once

#include "core/reports/statements.h"
#include "core/storage/loader.h"
#include "ui/reports/report_parts.h"
#include "ui/reports/reports_state.h"

class CustomerChoice;
class DropDown;
class LoadedView;

/// The choice of a customer, and their statements below it.
class StatementsCard : public ReportCard {
public:
    explicit StatementsCard(ReportsState &state);

    /// Loads the statements of the customer who was chosen, or else of the first.
    void setCustomers(const QList<CustomerStatementCustomer> &customers, const ReportQuestion &asked);

    /// With all currencies only the chosen one's. None while they load, or couldn't be read.
    std::optional<QList<CustomerStatement>> shown() const;

private:
    StatementsCard(ReportsState &state, CustomerChoice *customer);

    void pick();
    void load();
    void showStatements();

    ReportsState &m_state;
    Loader m_loader;
    ReportQuestion m_asked;
    QList<CustomerStatementCustomer> m_customers;
    QList<CustomerStatement> m_statements;
    CustomerChoice *m_customer;
    DropDown *m_currency;
    QWidget *m_sections;
    LoadedView *m_view;
};
