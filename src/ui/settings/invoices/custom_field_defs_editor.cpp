/*
 * Edits an ordered list of field definitions in memory, with one row of widgets for each.
 * `m_definitions`, `m_rows` and the layout `m_list` run in parallel: the same index means the same
 * field in all three, so adding, moving and removing must change them together. Each edit then
 * ends in `tell()`, which refreshes the buttons and emits the whole list. The rows' callbacks look
 * up their index when they run, because earlier moves and removals may have shifted it.
 */
#include "ui/settings/invoices/custom_field_defs_editor.h"

#include "ui/settings/settings_parts.h"
#include "ui/widgets/cards/layouts.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/fields/text_field.h"

#include <chrono>

namespace {

// Gives new definitions an id that differs from earlier ones without searching the list, as long
// as the clock isn't set back.
qint64 microsecondsNow() {
    using namespace std::chrono;
    return duration_cast<microseconds>(system_clock::now().time_since_epoch()).count();
}

} // namespace

// Without a maximum the hint is built with 0, but that text isn't seen, because `isFull()` is then
// false and keeps the hint hidden.
CustomFieldDefsEditor::CustomFieldDefsEditor(const QList<CustomFieldDef> &definitions, const Options &options)
    : m_options(options),
      m_definitions(definitions),
      m_list(new QVBoxLayout),
      m_newLabel(new TextField("New field label")),
      m_add(new Button(Button::Kind::Outlined, "Add", "add")),
      m_full(Label::note(AppLocalizations::of().customFieldMaxReachedHint(options.maxFields.value_or(0)))) {
    m_newLabel->setHint(options.newFieldHint);
    connect(m_newLabel, &TextField::submitted, this, &CustomFieldDefsEditor::add);
    connect(m_add, &Button::clicked, this, &CustomFieldDefsEditor::add);
    auto *newRow = new QHBoxLayout;
    newRow->addWidget(m_newLabel, 1);
    newRow->addWidget(m_add);

    QVBoxLayout *rows = rowsIn(this, Gap::inner);
    rows->addLayout(m_list);
    rows->addLayout(newRow);
    rows->addWidget(m_full);
    rows->addStretch();
    for (const CustomFieldDef &definition : definitions)
        m_rows.append(makeRow(definition.label));
    // Not `tell()`, so that building the editor doesn't emit a change.
    showDefinitions();
}

// A widget that isn't in `m_rows` would give the list's size, one past the last index. Callers
// must pass the widget of a row that is still listed.
int CustomFieldDefsEditor::indexOf(const QWidget *row) const {
    return int(std::ranges::find(m_rows, row, &Row::widget) - m_rows.begin());
}

// Puts the new row at the end of the layout, but leaves it to the caller to append the result to
// `m_rows`. The callbacks capture the widget and not an index, which would be outdated after the
// first move.
CustomFieldDefsEditor::Row CustomFieldDefsEditor::makeRow(const QString &shown) {
    auto *widget = new QWidget;
    QHBoxLayout *line = columnsIn(widget, Gap::tight);
    const auto button = [&](const QString &text, const QString &icon, std::function<void()> action) {
        auto *made = new Button(Button::Kind::Icon, text, icon);
        connect(made, &Button::clicked, this, std::move(action));
        line->addWidget(made);
        return made;
    };
    Button *up = button("Move up", "arrow_upward", [=, this] { move(indexOf(widget), -1); });
    Button *down = button("Move down", "arrow_downward", [=, this] { move(indexOf(widget), 1); });
    auto *label = new TextField("Field label", shown);
    line->addWidget(label, 1);
    connect(label, &TextField::edited, this, [=, this](const QString &text) {
        m_definitions[indexOf(widget)].label = text;
        tell();
    });
    // Made without text or icon, which `showDefinitions()` fills in. The button exists even when
    // the option hides it, so `Row::print` can be used without a null check.
    Button *print = button({}, {}, [=, this] {
        bool &printed = m_definitions[indexOf(widget)].showInPdf;
        printed = !printed;
        tell();
    });
    print->setVisible(m_options.showPdfToggle);
    button("Delete field", "delete", [=, this] { remove(indexOf(widget)); })->setTone(Tone::Red);
    m_list->addWidget(widget);
    return {widget, up, down, print};
}

bool CustomFieldDefsEditor::isFull() const {
    return m_options.maxFields && m_definitions.size() >= *m_options.maxFields;
}

// Also runs when the text is submitted from the keyboard, so the limit is checked here and not
// just by disabling the button. A label of spaces alone is ignored and stays in the field.
void CustomFieldDefsEditor::add() {
    const QString label = m_newLabel->text().trimmed();
    if (label.isEmpty() || isFull())
        return;
    m_definitions.append(
        {m_options.idPrefix + '-' + QString::number(microsecondsNow()), label, int(m_definitions.size())});
    m_rows.append(makeRow(label));
    m_newLabel->clear();
    tell();
}

// Moving the row at 2 by -1 puts it at 1 in all three lists. `takeAt()` takes the item out of the
// layout without deleting its widget. The disabled arrows of the first and last rows keep the
// target in range.
void CustomFieldDefsEditor::move(int from, int by) {
    m_definitions.move(from, from + by);
    m_rows.move(from, from + by);
    m_list->insertItem(from + by, m_list->takeAt(from));
    for (int place = 0; place < m_definitions.size(); ++place)
        m_definitions[place].sortOrder = place;
    tell();
}

// Runs from a click on a button inside the row, so the row is deleted later and not during its own
// signal. Whether it has the focus is read before anything changes. `tell()` comes before
// `setFocus()` because a full list had disabled the field for new labels, and a disabled widget
// can't take the focus.
void CustomFieldDefsEditor::remove(int index) {
    m_definitions.removeAt(index);
    QWidget *gone = m_rows.takeAt(index).widget;
    const bool hadFocus = gone->isAncestorOf(QApplication::focusWidget());
    tell();
    // The focus must not move to another definition's label, where typing would change it.
    if (hadFocus)
        m_newLabel->setFocus();
    m_list->removeWidget(gone);
    gone->hide();
    gone->deleteLater();
}

// Needs a row for each definition, so both lists must be changed before this is called. With a
// single row, both arrows are disabled.
void CustomFieldDefsEditor::showDefinitions() {
    const AppLocalizations &texts = AppLocalizations::of();
    m_newLabel->setEnabled(!isFull());
    m_add->setEnabled(!isFull());
    m_full->setVisible(isFull());
    for (int index = 0; index < m_definitions.size(); ++index) {
        const Row &row = m_rows[index];
        const CustomFieldDef &definition = m_definitions[index];
        row.up->setEnabled(index > 0);
        row.down->setEnabled(index + 1 < m_definitions.size());
        row.print->setIcon(definition.showInPdf ? "print" : "print_disabled");
        row.print->setTone(definition.showInPdf ? Tone::Blue : Tone::Grey);
        row.print->setText(definition.showInPdf ? texts.customFieldPrintedOnPdfTooltip()
                                                : texts.customFieldNotPrintedOnPdfTooltip());
    }
}

void CustomFieldDefsEditor::tell() {
    showDefinitions();
    Q_EMIT changed(m_definitions);
}
