/*
 * Puts a fixed prefix before the typed text, keeps a live count of the characters beside a maximum
 * of 16, and turns an issue found elsewhere into the field's error text. It doesn't check the
 * number itself: callers pass in what they found.
 */
#include "ui/dialogs/sales/invoice_number_field.h"

#include "core/text/app_localizations.h"

namespace {

constexpr int longest = 16;

} // namespace

InvoiceNumberField::InvoiceNumberField(const QString &label, const QString &prefix) : TextField(label) {
    setHint(AppLocalizations::of().invoiceNumberFieldHint());
    setBefore(prefix);
    // It only counts: a number that was cut would be another one.
    const auto count = [this] { setCount(QString("%1/%2").arg(text().size()).arg(longest)); };
    connect(this, &TextField::textChanged, this, count);
    // No textChanged has arrived yet, so this call shows the count before the first keystroke,
    // 0/16 for an empty field.
    count();
}

void InvoiceNumberField::showIssue(const std::optional<InvoiceNumberIssue> &issue) {
    setError(issue ? invoiceNumberIssueText(*issue) : QString());
}

QString invoiceNumberIssueText(InvoiceNumberIssue issue) {
    const AppLocalizations &texts = AppLocalizations::of();
    switch (issue) {
    case InvoiceNumberIssue::empty:
        return texts.invoiceNumberIssueEmpty();
    case InvoiceNumberIssue::invalidCharacters:
        return texts.invoiceNumberIssueInvalid();
    case InvoiceNumberIssue::tooLong:
        return texts.invoiceNumberIssueTooLong();
    case InvoiceNumberIssue::duplicate:
        return texts.invoiceNumberIssueDuplicate();
    }
    return {};
}
