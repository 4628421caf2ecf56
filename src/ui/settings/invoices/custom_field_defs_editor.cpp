#include "ui/settings/invoices/custom_field_defs_editor.h"

#include "ui/settings/settings_parts.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/fields/text_field.h"

#include <chrono>

namespace {

qint64 microsecondsNow() {
    using namespace std::chrono;
    return duration_cast<microseconds>(system_clock::now().time_since_epoch()).count();
}

} // namespace

CustomFieldDefsEditor::CustomFieldDefsEditor(const QList<CustomFieldDef> &definitions, const Options &options)
    : m_options(options),
      m_definitions(definitions),
      m_list(new QVBoxLayout),
      m_newLabel(new TextField("New field label")),
      m_add(new Button(Button::Kind::Outlined, "Add", "add")),
      m_full(SettingsParts::note(
          AppLocalizations::of().customFieldMaxReachedHint(options.maxFields.value_or(0)))) {
    m_newLabel->setHint(options.newFieldHint);
    connect(m_newLabel, &TextField::submitted, this, &CustomFieldDefsEditor::add);
    connect(m_add, &Button::clicked, this, &CustomFieldDefsEditor::add);
    auto *newRow = new QHBoxLayout;
    newRow->addWidget(m_newLabel, 1);
    newRow->addWidget(m_add);

    auto *rows = new QVBoxLayout(this);
    rows->setContentsMargins(0, 0, 0, 0);
    rows->setSpacing(Gap::inner);
    rows->addLayout(m_list);
    rows->addLayout(newRow);
    rows->addWidget(m_full);
    rows->addStretch();
    showDefinitions();
}

CustomFieldDefsEditor::Row CustomFieldDefsEditor::makeRow(int index) {
    auto *widget = new QWidget;
    auto *line = new QHBoxLayout(widget);
    line->setContentsMargins(0, 0, 0, 0);
    line->setSpacing(Gap::tight);
    const auto button = [&](const QString &text, const QString &icon, std::function<void()> action) {
        auto *made = new Button(Button::Kind::Icon, text, icon);
        connect(made, &Button::clicked, this, std::move(action));
        line->addWidget(made);
        return made;
    };
    Button *up = button("Move up", "arrow_upward", [=, this] { move(index, index - 1, &Row::up); });
    Button *down = button("Move down", "arrow_downward", [=, this] { move(index, index + 1, &Row::down); });
    auto *label = new TextField("Field label");
    line->addWidget(label, 1);
    connect(label, &TextField::edited, this, [=, this](const QString &text) {
        m_definitions[index].label = text;
        tell();
    });
    Button *print = button({}, {}, [=, this] {
        m_definitions[index].showInPdf = !m_definitions[index].showInPdf;
        tell();
    });
    print->setVisible(m_options.showPdfToggle);
    button("Delete field", "delete_outline", [=, this] {
        m_definitions.removeAt(index);
        tell();
    })->setTone(Tone::Red);
    m_list->addWidget(widget);
    return {widget, up, down, label, print};
}

bool CustomFieldDefsEditor::isFull() const {
    return m_options.maxFields && m_definitions.size() >= *m_options.maxFields;
}

void CustomFieldDefsEditor::add() {
    const QString label = m_newLabel->text().trimmed();
    if (label.isEmpty() || isFull())
        return;
    m_definitions.append(
        {m_options.idPrefix + '-' + QString::number(microsecondsNow()), label, int(m_definitions.size())});
    m_newLabel->clear();
    tell();
}

void CustomFieldDefsEditor::move(int from, int to, Button *Row::*pressed) {
    const bool byKey = (m_rows[from].*pressed)->hasFocus();
    m_definitions.move(from, to);
    for (int place = 0; place < m_definitions.size(); ++place)
        m_definitions[place].sortOrder = place;
    tell();
    // The keyboard goes with the definition.
    if (Button *same = m_rows[to].*pressed; byKey)
        (same->isEnabled() ? static_cast<QWidget *>(same) : m_rows[to].label)->setFocus();
}

void CustomFieldDefsEditor::showDefinitions() {
    const AppLocalizations &texts = AppLocalizations::of();
    m_newLabel->setEnabled(!isFull());
    m_add->setEnabled(!isFull());
    m_full->setVisible(isFull());
    while (m_rows.size() > m_definitions.size()) {
        QWidget *gone = m_rows.takeLast().widget;
        gone->hide();
        gone->deleteLater();
    }
    for (int index = 0; index < m_definitions.size(); ++index) {
        if (index == m_rows.size())
            m_rows.append(makeRow(index));
        const Row &row = m_rows[index];
        const CustomFieldDef &definition = m_definitions[index];
        row.up->setEnabled(index > 0);
        row.down->setEnabled(index + 1 < m_definitions.size());
        // Setting the text that is being typed would move the cursor.
        if (row.label->text() != definition.label)
            row.label->setText(definition.label);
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
