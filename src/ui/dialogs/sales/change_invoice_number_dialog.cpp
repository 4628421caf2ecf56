#include "ui/dialogs/sales/change_invoice_number_dialog.h"

#include "core/sales/stored_document.h"
#include "core/text/formatters.h"
#include "ui/dialogs/sales/invoice_number_field.h"
#include "ui/widgets/cards/hint_box.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/fields/password_field.h"
#include "ui/widgets/fields/text_area.h"
#include "ui/widgets/overlays/app_error.h"

namespace {

constexpr int dialogWidth = 508;

QString historyText(const InvoiceNumberChange &change) {
    const QString entry = AppLocalizations::of().invoiceNumberHistoryEntry(
        change.oldNumber.value_or("—"), change.newNumber, change.changedBy,
        AppFormatters::formatShortDate(change.changedAt, "d MMM yyyy h:mm AP"));
    const QString reason = change.reason.value_or(QString());
    return reason.isEmpty() ? entry : entry + " — \"" + reason + '"';
}

} // namespace

ChangeInvoiceNumberDialog::ChangeInvoiceNumberDialog(QWidget *page, const Invoice &document,
                                                     const QString &prefix, const User &user)
    : DialogFrame(page, AppLocalizations::of().invoiceNumberChangeAction(), dialogWidth),
      m_document(document),
      m_prefix(prefix),
      m_user(user) {
    const AppLocalizations &texts = AppLocalizations::of();
    content()->addWidget(new HintBox("policy", texts.invoiceNumberChangeWarning(), Tone::Red));
    content()->addWidget(new Label(texts.invoiceNumberCurrentLabel(prefix + document.displayNumber()),
                                   Text::Control, Weight::Bold));

    m_number = new InvoiceNumberField(texts.invoiceNumberNewLabel(), prefix);
    m_reason = new TextArea(texts.invoiceNumberReasonLabel(), 2);
    m_password = new PasswordField(texts.invoiceNumberPasswordLabel());
    m_failure = (new Label({}, Text::Body, Weight::Regular, Tone::Red))->wrapped();
    m_failure->hide();
    for (QWidget *widget : QWidgetList{m_number, m_reason, m_password, m_failure})
        content()->addWidget(widget);
    setSubmitFields({m_password});

    content()->addWidget(new Label(texts.invoiceNumberHistoryTitle(), Text::Body, Weight::Bold));
    m_history = new QVBoxLayout;
    m_history->setSpacing(Gap::tight);
    content()->addLayout(m_history);
    ask(
        this, [id = m_document.id](Database &db) { return InvoiceNumberService::history(db, id); },
        [this](const QList<InvoiceNumberChange> &changes) { showHistory(changes); },
        [this](const Failure &) { showHistory({}); });

    closeOnPressBesideUntilTyped(this);
    addSaveButtons(m_storing, texts.actionSave(), [this] { save(); });
}

void ChangeInvoiceNumberDialog::showHistory(const QList<InvoiceNumberChange> &changes) {
    const auto add = [this](const QString &text) { m_history->addWidget(Label::note(text)); };
    if (changes.isEmpty())
        add(AppLocalizations::of().invoiceNumberHistoryNone());
    for (const InvoiceNumberChange &change : changes)
        add(historyText(change));
}

void ChangeInvoiceNumberDialog::save() {
    const ActionGuard::Token token = m_storing.start();
    if (!token)
        return;
    for (Field *field : QList<Field *>{m_number, m_reason, m_password})
        field->setError({});
    m_failure->hide();
    const QString number = m_number->text().trimmed();
    change(
        this,
        [document = m_document, number, prefix = m_prefix, reason = m_reason->text(), user = m_user,
         password = m_password->text()](Database &db) {
            InvoiceNumberService::changeNumber(db, StoredDocument::require(db, document).id, number, prefix,
                                               reason, user, password);
        },
        [this, token, number] {
            close();
            Q_EMIT changed(number);
        },
        [this, token](const Failure &failure) { showFailure(failure); });
}

void ChangeInvoiceNumberDialog::showFailure(const Failure &failure) {
    const AppLocalizations &texts = AppLocalizations::of();
    if (const auto invalid = failure.as<InvoiceNumberValidationException>())
        return m_number->showIssue(invalid->issue);
    if (failure.as<InvoiceNumberReasonException>())
        return m_reason->setError(texts.invoiceNumberReasonMissing());
    if (failure.as<InvoiceNumberPasswordException>())
        return m_password->setError(texts.invoiceNumberPasswordWrong());
    m_failure->setText(failure.as<InvoiceNumberPermissionException>() ? texts.invoiceNumberNoPermission()
                                                                      : failure.text);
    m_failure->show();
}
