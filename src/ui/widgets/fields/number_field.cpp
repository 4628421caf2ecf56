/*
 * Keeps a number as the text that was typed and reads it on demand. setText remembers what code
 * filled in, and `problem` exempts that text from the limits while it is unchanged and still
 * readable. `value` gives a number only if `problem` is empty.
 */
#include "ui/widgets/fields/number_field.h"

#include "ui/widgets/controls/reading_order.h"

NumberField::NumberField(const QString &label, const Limits &limits) : TextField(label), m_limits(limits) {
    setSelectedByClick();
    connect(this, &TextField::edited, this, [this] { m_isTyped = true; });
}

void NumberField::setLimits(const Limits &limits) {
    m_limits = limits;
    // Ends the exemption of the text set before, which is now judged by the new limits.
    m_filledIn.clear();
}

std::optional<double> NumberField::value() const {
    return problem().isEmpty() ? TypedNumbers::read(text(), m_limits.kind) : std::nullopt;
}

void NumberField::setValue(std::optional<double> value) {
    QString text = value ? TypedNumbers::write(*value) : QString();
    // A written "12.0" is shown as "12".
    if (text.endsWith(".0"))
        text.chop(2);
    setText(text);
}

void NumberField::setText(const QString &text) {
    // Set before the text, since listeners to its change may already ask for `problem`.
    m_filledIn = text;
    m_isTyped = false;
    TextField::setText(text);
}

QString NumberField::problem() const {
    const bool isUnchanged = text() == m_filledIn && TypedNumbers::read(text(), m_limits.kind);
    return isUnchanged ? QString() : TypedNumbers::problemOf(text(), m_limits);
}

bool areNumbersRight(QWidget *part) {
    NumberField *firstWrong = nullptr;
    for (QWidget *widget : ReadingOrder::widgetsIn(part)) {
        auto *field = qobject_cast<NumberField *>(widget);
        if (!field || field->isFixed() || !field->isEnabled() || field->problem().isEmpty())
            continue;
        field->setError(field->problem());
        if (!firstWrong)
            firstWrong = field;
    }
    if (firstWrong)
        firstWrong->setFocus(Qt::OtherFocusReason);
    return !firstWrong;
}
