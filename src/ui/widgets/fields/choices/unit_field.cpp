/*
 * Joins a drop-down of usual units with a text field for any other. The text field shows only
 * while the drop-down is at its last entry, and isOwn decides from which of the two unit() reads.
 * m_last holds the unit as of the last choice or setUnit, for use as the start of an own one.
 */
#include "ui/widgets/fields/choices/unit_field.h"

#include "core/records/units.h"
#include "ui/widgets/cards/layouts.h"
#include "ui/widgets/fields/choices/drop_down.h"
#include "ui/widgets/fields/text_field.h"

namespace {

// Marks the last entry inside the drop-down only; unit() returns the text field's content in its
// place.
constexpr char own[] = "custom";

QList<ListEntry> entries() {
    const AppLocalizations &texts = AppLocalizations::of();
    QList<ListEntry> all{{texts.commonNoneLabel(), ""}};
    for (const char *unit : units)
        all.append({QString(unit).toUpper(), unit});
    all.append({texts.commonCustomEllipsisLabel(), own});
    return all;
}

} // namespace

UnitField::UnitField(const QString &label, const QString &unit)
    : m_choice(new DropDown(label, entries())),
      m_own(new TextField(AppLocalizations::of().fieldCustomUnitLabel())) {
    QVBoxLayout *rows = rowsIn(this);
    rows->addWidget(m_choice);
    rows->addWidget(m_own);
    setUnit(unit);
    // m_last still holds the former unit when the text field is filled, so going from "kg" to an
    // own unit starts with "kg". It must be updated after that.
    connect(m_choice, &DropDown::chosen, this, [this] {
        if (isOwn() && m_ownStartsFromChosen)
            m_own->setText(m_last);
        m_own->setVisible(isOwn());
        m_last = this->unit();
        Q_EMIT edited(m_last.trimmed());
    });
    connect(m_own, &TextField::edited, this, &UnitField::edited);
}

bool UnitField::isOwn() const {
    return m_choice->value() == own;
}

QString UnitField::unit() const {
    return isOwn() ? m_own->text() : m_choice->value().toString();
}

void UnitField::setUnit(const QString &unit) {
    // Compares exactly, including case and blanks; whatever differs is shown as an own unit.
    const bool usual = unit.isEmpty() || std::find(units.begin(), units.end(), unit) != units.end();
    m_choice->setValue(usual ? unit : QString(own));
    m_own->setText(usual ? QString() : unit);
    m_own->setVisible(!usual);
    m_last = unit;
}

void UnitField::setNumber(NumberField *number) {
    m_choice->setNumber(number);
}

void UnitField::setFixed(bool fixed) {
    m_choice->setFixed(fixed);
    m_own->setFixed(fixed);
}
