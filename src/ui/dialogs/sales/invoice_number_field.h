#pragma once

#include "core/sales/invoice_number_service.h"
#include "ui/widgets/fields/text_field.h"

/// The number of a sales document as users type it, behind the prefix of its type.
class InvoiceNumberField : public TextField {
    Q_OBJECT

public:
    InvoiceNumberField(const QString &label, const QString &prefix);

    /// Shows the issue below the field, or clears it for std::nullopt.
    void showIssue(const std::optional<InvoiceNumberIssue> &issue);
};

QString invoiceNumberIssueText(InvoiceNumberIssue issue);
