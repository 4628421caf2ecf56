/*
 * Builds the inputs of a payment and turns them into a PaymentEntry. The outstanding balance has
 * to be set first, because it is both the limit of the check and the amount that can be offered.
 * On checking, the number fields are tested, then the amount is held against the balance, and only
 * then are date, method and notes collected.
 */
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

PaymentDetails::Labels labelsOf(const PaymentFields::Options &options) {
    const AppLocalizations &texts = AppLocalizations::of();
    return {texts.invoiceMgmtColDate(), texts.paymentDialogMethodFieldLabel(),
            texts.paymentDialogSelectMethodHint(), options.notesLabel, options.notesHint};
}

} // namespace

std::optional<QString> paymentAmountError(std::optional<double> amount, double outstanding) {
    const AppLocalizations &texts = AppLocalizations::of();
    // The negated comparison also refuses NaN, which a plain "<= 0" would let through, besides
    // zero, negative and missing amounts.
    if (!amount || !(*amount > 0))
        return texts.paymentDialogInvalidAmountError();
    if (exceedsBalance(*amount, outstanding))
        return texts.paymentDialogExceedsOutstandingError();
    return {};
}

PaymentDetails::PaymentDetails(const Labels &labels, const QList<ListEntry> &methods)
    : date(new DateField(labels.date, AppDate::now().date())),
      method(new DropDown(labels.method, methods)),
      notes(new TextArea(labels.notes, 2)) {
    // With today as 10 March, the last day allowed is 365 days later. The limit is worked out
    // once, when the field is built.
    date->setLimits({2000, 1, 1}, AppDate::now().date().addDays(farthestDay));
    method->setHint(labels.methodHint);
    notes->setHint(labels.notesHint);
}

// A date field without a value counts as today, so the entry has a date in every case.
PaymentEntry PaymentDetails::entry(double amount) const {
    return {.amount = amount,
            .date = date->value().value_or(AppDate::now().date()),
            .method = unlessBlank(method->valueAs<QString>()),
            .notes = unlessBlank(notes->text())};
}

PaymentFields::PaymentFields(const Options &options)
    : m_symbol(options.symbol),
      m_amount(new NumberField(AppLocalizations::of().paymentDialogAmountFieldLabel(m_symbol),
                               {.decimals = TypedNumbers::mostDecimals})),
      m_details(labelsOf(options), options.methods) {
    m_details.method->setNumber(m_amount);
    QVBoxLayout *rows = rowsIn(this);
    rows->addWidget(sideBySide({m_amount, m_details.date}));
    rows->addWidget(options.besideMethod ? sideBySide({m_details.method, options.besideMethod})
                                         : m_details.method);
    rows->addWidget(m_details.notes);
}

// Until this is called the balance is 0, and both offerBalance and checkedEntry would work with
// that.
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
    m_details.notes->clear();
}

std::optional<PaymentEntry> PaymentFields::checkedEntry() {
    if (!areNumbersRight(this))
        return std::nullopt;
    const std::optional<QString> error = paymentAmountError(m_amount->value(), m_outstanding);
    // Without an error this sets an empty string, which clears the message of an earlier attempt.
    m_amount->setError(error.value_or(QString()));
    if (error) {
        m_amount->setFocus();
        return std::nullopt;
    }
    // The amount is present here, since paymentAmountError reports a missing one as an error.
    return m_details.entry(*m_amount->value());
}
