#include "ui/dialogs/sales/payment_fields.h"

#include "core/records/payment_limit.h"
#include "core/text/amount_format.h"
#include "core/text/numbers.h"
#include "core/text/optional_text.h"
#include "ui/widgets/cards/layouts.h"
#include "ui/widgets/fields/choices/drop_down.h"
#include "ui/widgets/fields/dates/date_field.h"
#include "ui/widgets/fields/form.h"
#include "ui/widgets/fields/number_field.h"
#include "ui/widgets/fields/text_area.h"

namespace {

constexpr int farthestDay = 365;

} // namespace

std::optional<QString> paymentAmountError(std::optional<double> amount, double outstanding) {
    const AppLocalizations &texts = AppLocalizations::of();
    if (!amount || !(*amount > 0))
        return texts.paymentDialogInvalidAmountError();
    if (exceedsBalance(*amount, outstanding))
        return texts.paymentDialogExceedsOutstandingError();
    return {};
}

PaymentFields::PaymentFields(const Options &options) : m_symbol(options.symbol) {
    const AppLocalizations &texts = AppLocalizations::of();
    m_amount =
        new NumberField(texts.paymentDialogAmountFieldLabel(m_symbol), {.anyKeys = !options.onlyDigits});
    const QDate today = AppDate::now().date();
    m_date = new DateField(texts.invoiceMgmtColDate(), today);
    m_date->setPattern("yyyy-MM-dd");
    m_date->setLimits({2000, 1, 1}, today.addDays(farthestDay));
    m_method = new DropDown(texts.paymentDialogMethodFieldLabel(), options.methods);
    m_method->setHint(texts.paymentDialogSelectMethodHint());
    m_notes = new TextArea(options.notesLabel, 2);
    m_notes->setHint(options.notesHint);

    QVBoxLayout *rows = rowsIn(this);
    rows->addWidget(sideBySide({m_amount, m_date}));
    rows->addWidget(options.besideMethod ? sideBySide({m_method, options.besideMethod}) : m_method);
    rows->addWidget(m_notes);
}

void PaymentFields::setOutstanding(double outstanding) {
    m_outstanding = outstanding;
    m_amount->setHelp(
        AppLocalizations::of().paymentDialogMaxHelperText(m_symbol, AmountFormat::money(outstanding)));
}

void PaymentFields::offerBalance() {
    m_amount->setText(Numbers::toFixed(m_outstanding, 2));
}

void PaymentFields::focusAmount() {
    m_amount->setFocus();
    m_amount->selectAll();
}

void PaymentFields::clearNotes() {
    m_notes->clear();
}

std::optional<PaymentEntry> PaymentFields::checkedEntry() {
    const std::optional<QString> error = paymentAmountError(m_amount->value(), m_outstanding);
    m_amount->setError(error.value_or(QString()));
    if (error) {
        m_amount->setFocus();
        return std::nullopt;
    }
    return PaymentEntry{.amount = *m_amount->value(),
                        .date = m_date->value().value_or(AppDate::now().date()),
                        .method = m_method->currentIndex() < 0 ? std::nullopt
                                                               : std::optional(m_method->valueAs<QString>()),
                        .notes = unlessBlank(m_notes->text())};
}
