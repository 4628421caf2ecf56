#pragma once

#include "core/records/invoice.h"
#include "core/text/app_localizations.h"

/// What stored values are called in the user's language. A stored text that has no label of its own gets the
/// last one of its kind, such as "Other".

QString paymentMethodLabel(const AppLocalizations &texts, const QString &stored);
QString refundMethodLabel(const AppLocalizations &texts, const QString &stored);
QString returnReasonLabel(const AppLocalizations &texts, const QString &stored);
QString creditSettlementLabel(const AppLocalizations &texts, CreditSettlement settlement);

QString invoiceTypeLabel(const AppLocalizations &texts, const QString &type);
QString invoiceTypePluralLabel(const AppLocalizations &texts, const QString &type);
QString paymentStatusLabel(const AppLocalizations &texts, PaymentStatus status);
QString quotationStatusLabel(const AppLocalizations &texts, const QString &status);

struct DocumentTitle {
    /// Empty for a plain invoice.
    QString stored;
    QString label;
};

/// The titles that an invoice can carry. Those of notes are offered only to one that has such a title
/// already.
QList<DocumentTitle> documentTitles(const AppLocalizations &texts, const QString &current = {});

QString pageSizeLabel(const AppLocalizations &texts, PageSize pageSize);
QString dateFormatOptionLabel(const AppLocalizations &texts, DateFormatOption format);
QString amountSeparatorLabel(const AppLocalizations &texts, AmountSeparator separator);
/// For the sizes of logo, signature, company name and text, by their stored text.
QString genericSizeLabel(const AppLocalizations &texts, const QString &size);
