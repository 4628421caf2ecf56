#pragma once

#include "core/storage/jobs/loader.h"
#include "ui/editor/model/editor_model.h"

/// Updates the chosen customer's open balance and credit in the model whenever the document changes.
class CustomerBalance : public QObject {
public:
    CustomerBalance(EditorModel *model, QObject *parent);

private:
    /// All that the two amounts depend on.
    struct Question {
        Customer customer;
        QString currencyCode;
        QDateTime date;
        /// The stored document with its payments, if there is one.
        std::optional<Invoice> stored;

        bool operator==(const Question &) const = default;
    };

    struct Amounts {
        double due = 0;
        double credit = 0;
    };

    void follow();
    void show(const Amounts &amounts, bool loading = false);

    EditorModel *m_model;
    Loader m_loader;
    /// Unset when there is nothing to ask: only invoices for a customer from the list have these amounts.
    std::optional<Question> m_question;
};
