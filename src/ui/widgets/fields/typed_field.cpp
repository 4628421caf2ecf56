/*
 * Keeps the count below a typed field in step with its text and its limit, and lets a dialog close
 * on an outside press only until one of its controls reports a change. Both a new rule and a new
 * text lead to the count, since either side of it may differ. Listeners of the text hear of a
 * change last, when the count is already current.
 */
#include "ui/widgets/fields/typed_field.h"

#include "ui/widgets/controls/segments.h"
#include "ui/widgets/controls/toggles.h"
#include "ui/widgets/fields/choices/drop_down.h"
#include "ui/widgets/fields/dates/date_field.h"
#include "ui/widgets/fields/dates/time_field.h"
#include "ui/widgets/overlays/overlay.h"

namespace {

template <class Control, class Signal>
void keepOpenAfter(Overlay *dialog, Signal entered) {
    // Only controls that exist now are found, so the dialog must be filled before this runs.
    for (Control *control : dialog->findChildren<Control *>())
        QObject::connect(control, entered, dialog, [dialog] { dialog->setClosesOnPressBeside(false); });
}

} // namespace

void TypedField::setLimit(int characters) {
    setRule({characters, m_rule.keep});
}

void TypedField::setRule(const TypingRule &rule) {
    m_rule = rule;
    showCount();
}

void TypedField::setCounted() {
    m_counted = true;
    showCount();
}

void TypedField::tellText() {
    showCount();
    valueChanged();
    Q_EMIT textChanged(text());
}

void TypedField::showCount() {
    if (m_counted && m_rule.limit)
        setCount(QString("%1/%2").arg(text().size()).arg(m_rule.limit));
}

void closeOnPressBesideUntilTyped(Overlay *dialog) {
    dialog->setClosesOnPressBeside(true);
    keepOpenAfter<TypedField>(dialog, &TypedField::textChanged);
    keepOpenAfter<Toggle>(dialog, &Toggle::clicked);
    keepOpenAfter<Segments>(dialog, &Segments::chosen);
    keepOpenAfter<DropDown>(dialog, &DropDown::chosen);
    keepOpenAfter<DateField>(dialog, &DateField::chosen);
    keepOpenAfter<TimeField>(dialog, &TimeField::chosen);
}
