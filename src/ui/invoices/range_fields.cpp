/*
 * Builds pairs of fields for the start and end of a range, one pair for dates and one for whole
 * numbers. Both constructors create their fields, forward the edits of either one as `changed`,
 * and then hand them to setFields for the layout. The two ends are read independently, and an end
 * without a value comes back as an empty optional.
 */
#include "ui/invoices/range_fields.h"

#include "ui/widgets/fields/dates/date_field.h"
#include "ui/widgets/fields/form.h"
#include "ui/widgets/fields/number_field.h"

namespace {

// No decimals and a maximum of INT_MAX keep typed values within what wholeNumber can convert to
// int.
const NumberField::Limits limits{.kind = TypedNumbers::Kind::Quantity, .decimals = 0, .most = INT_MAX};

// No value stays distinct from 0: an empty optional leaves the end open, while 0 is a real limit.
std::optional<int> wholeNumber(const NumberField *field) {
    const std::optional<double> value = field->value();
    return value ? std::optional(int(*value)) : std::nullopt;
}

} // namespace

// Installs the widget's layout, and a QWidget can have only one, so call this once per object.
void RangeFields::setFields(QWidget *from, QWidget *to) {
    auto *rows = new QVBoxLayout(this);
    rows->setContentsMargins(0, 0, 0, 0);
    rows->addWidget(sideBySide({from, to}));
}

DateRangeFields::DateRangeFields(const QString &datePattern)
    : m_from(new DateField(AppLocalizations::of().invoiceMgmtFromDateLabel())),
      m_to(new DateField(AppLocalizations::of().invoiceMgmtToDateLabel())) {
    // The hint is what an open end shows, and clearing lets the user open an end again after
    // choosing a day.
    for (DateField *field : {m_from, m_to}) {
        field->setPattern(datePattern);
        field->setHint(AppLocalizations::of().invoiceMgmtAnyDateLabel());
        field->setClearable();
        connect(field, &DateField::chosen, this, &RangeFields::changed);
    }
    setFields(m_from, m_to);
}

std::optional<QDate> DateRangeFields::from() const {
    return m_from->value();
}

std::optional<QDate> DateRangeFields::to() const {
    return m_to->value();
}

void DateRangeFields::setRange(std::optional<QDate> from, std::optional<QDate> to) {
    m_from->setValue(from);
    m_to->setValue(to);
}

NumberRangeFields::NumberRangeFields(const QString &fromLabel, const QString &toLabel)
    : m_from(new NumberField(fromLabel, limits)), m_to(new NumberField(toLabel, limits)) {
    for (NumberField *field : {m_from, m_to})
        connect(field, &TextField::edited, this, &RangeFields::changed);
    setFields(m_from, m_to);
}

std::optional<int> NumberRangeFields::from() const {
    return wholeNumber(m_from);
}

std::optional<int> NumberRangeFields::to() const {
    return wholeNumber(m_to);
}

void NumberRangeFields::setRange(std::optional<int> from, std::optional<int> to) {
    m_from->setValue(from);
    m_to->setValue(to);
}
