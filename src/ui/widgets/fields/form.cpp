/*
 * Builds rows of fields from a list of looks, then fills, reads and checks them by index. The
 * constructor keeps one entry per look in the same order, so an index means the same in both.
 * setTextAt stores the text given and what the field made of it; textAt and validate compare the
 * field with that pair to tell an untouched text from an edited one.
 */
#include "ui/widgets/fields/form.h"

#include "ui/widgets/cards/flow_layout.h"
#include "ui/widgets/fields/number_field.h"
#include "ui/widgets/fields/text_area.h"

#include <QBoxLayout>

namespace {

constexpr int leastFieldWidth = 128;

TypedField *makeControl(const FormFieldLook &look) {
    if (look.lines > 1) {
        auto *area = new TextArea(look.label, look.lines);
        area->setLimit(look.rule.limit);
        // A TextField removes its error itself when the user edits it; for a text area the form
        // connects that here.
        QObject::connect(area, &TextArea::textChanged, area, [area] { area->setError({}); });
        return area;
    }
    TextField *line = look.make ? look.make(look.label) : new TextField(look.label);
    if (look.rule.keep)
        line->setRule(look.rule);
    else
        line->setLimit(look.rule.limit);
    return line;
}

// The first match wins: a required blank is reported as missing before its number or `check` is
// looked at. `isGiven` spares a text only from `check`.
QString errorOf(const FormFieldLook &look, const TypedField *field, const QString &text, bool isGiven) {
    if (look.required && text.trimmed().isEmpty())
        return AppLocalizations::of().fieldRequiredMessage(look.label);
    if (const auto *number = qobject_cast<const NumberField *>(field); number && !number->problem().isEmpty())
        return number->problem();
    return look.check && !isGiven ? look.check(text) : QString();
}

} // namespace

QWidget *sideBySide(const QList<QWidget *> &fields) {
    auto *row = new QWidget;
    auto *columns = new FlowLayout;
    columns->setEqualWidths(leastFieldWidth);
    row->setLayout(columns);
    for (QWidget *field : fields)
        columns->addWidget(field);
    return row;
}

FormView::FormView(const QList<FormFieldLook> &looks) : m_rows(new QVBoxLayout(this)) {
    m_rows->setContentsMargins(0, 0, 0, 0);
    m_rows->setSpacing(Gap::controls);
    QList<QList<QWidget *>> lines;
    for (const FormFieldLook &look : looks) {
        TypedField *field = makeControl(look);
        if (!look.icon.isEmpty())
            field->setIcon(look.icon);
        field->setHelp(look.help);
        m_entries.append({look, field});
        // The first look starts a line even if it is `beside`. Looks A, B (beside) and C give the
        // lines {A, B} and {C}.
        if (lines.isEmpty() || !look.beside)
            lines.emplaceBack();
        lines.last().append(field);
    }
    for (const QList<QWidget *> &line : lines)
        m_rows->addWidget(line.size() == 1 ? line.first() : sideBySide(line));
    if (!m_entries.isEmpty())
        setFocusProxy(m_entries.first().field);
}

QString FormView::textAt(int index) const {
    const Entry &entry = m_entries[index];
    const QString now = entry.field->text();
    // An area given "a\r\nb" holds "a\nb". While it does, the text given is returned, so saving an
    // untouched record doesn't change its line breaks.
    const QString text = now == entry.shown ? entry.given : now;
    return entry.look.trimmed ? text.trimmed() : text;
}

void FormView::setTextAt(int index, const QString &text) {
    Entry &entry = m_entries[index];
    entry.field->setText(text);
    entry.given = text;
    entry.shown = entry.field->text();
    entry.field->setError({});
}

bool FormView::validate() {
    Field *firstWrong = nullptr;
    for (int i = 0; i < m_entries.size(); ++i) {
        const auto &[look, field, given, shown] = m_entries[i];
        // An empty text never counts as given, so `check` also runs on fields left empty.
        const bool isGiven = !given.isEmpty() && field->text() == shown;
        // Visibility is asked relative to the form, so this works even while the form itself isn't
        // on screen. A hidden field gets an empty error and can't block saving.
        const QString error = field->isVisibleTo(this) ? errorOf(look, field, textAt(i), isGiven) : QString();
        field->setError(error);
        if (!firstWrong && !error.isEmpty())
            firstWrong = field;
    }
    if (firstWrong)
        firstWrong->setFocus();
    return !firstWrong;
}

void FormView::setFixed(bool fixed) {
    for (const Entry &entry : m_entries)
        entry.field->setFixed(fixed);
}
