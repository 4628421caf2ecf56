/*
 * Shows the custom fields that have a value on a card, with a count and a button that opens a
 * dialog for editing. The card draws from m_shown, a copy of what the model held at the last
 * rebuild, and rebuilds when the model's fields differ from it. The dialog doesn't touch the card:
 * Save writes to the model, and the card follows that change.
 */
#include "ui/editor/custom_fields/custom_fields_card.h"

#include "ui/editor/model/editor_document.h"
#include "ui/editor/model/form_binding.h"
#include "ui/widgets/cards/flow_layout.h"
#include "ui/widgets/cards/layouts.h"
#include "ui/widgets/cards/scroll_area.h"
#include "ui/widgets/controls/mark.h"
#include "ui/widgets/fields/long_text_dialog.h"
#include "ui/widgets/overlays/dialog_frame.h"

namespace {

constexpr int leastHeight = 64;
constexpr int actionsBesideFrom = 260;
constexpr int leastValueWidth = 80;
constexpr int leastFieldWidth = 240;
constexpr int dialogWidth = 680;

/// A muted label above what was typed.
QWidget *makeValue(const CustomFieldValue &field) {
    auto *both = new QWidget;
    QVBoxLayout *rows = rowsIn(both, 0);
    rows->addWidget(Label::muted(field.label, Text::Smallest)->elided());
    rows->addWidget((new Label(field.value, Text::Body))->elided());
    return both;
}

} // namespace

CustomFieldsCard::CustomFieldsCard(EditorModel *model)
    : FoldingCard("Custom fields"),
      m_model(model),
      m_count(new MarkView),
      m_edit(new Button(Button::Kind::Outlined, {}, "edit")),
      m_nothing(Label::note("No custom fields filled yet.")),
      m_values(new FlowLayout(Gap::inner)) {
    auto *actions = new QWidget;
    auto *row = new QHBoxLayout(actions);
    row->setContentsMargins(0, 0, 0, 0);
    row->addWidget(m_count);
    row->addStretch(1);
    m_edit->setSmall();
    row->addWidget(m_edit);
    setActions(actions, actionsBesideFrom);
    connect(m_edit, &QPushButton::clicked, this, &CustomFieldsCard::openDialog);

    auto *inside = new QWidget;
    auto *rows = new QVBoxLayout(inside);
    rows->setContentsMargins(0, 0, 0, 0);
    rows->addWidget(m_nothing);
    m_values->setColumns(leastValueWidth, 2);
    rows->addLayout(m_values);
    rows->addStretch(1);
    auto *scroll = new ScrollArea(inside);
    // The card gets the height of the customer card beside it.
    scroll->setSizePolicy(QSizePolicy::Preferred, QSizePolicy::Ignored);
    // The Ignored policy asks for no height, so this minimum keeps the list from shrinking away.
    scroll->setMinimumHeight(leastHeight);
    body()->addWidget(scroll);

    showFields();
    // Other edits of the document also arrive here; the comparison spares deleting and remaking
    // the widgets for them.
    FormBinding::follow(this, model, [this] {
        if (customFieldsOf(m_model->state()) != m_shown)
            showFields();
    });
}

void CustomFieldsCard::showFields() {
    m_shown = customFieldsOf(m_model->state());
    // Filled fields out of defined ones: two values with five definitions give "2/5".
    m_count->setMark(Marks::pill(
        QString("%1/%2").arg(m_shown.size()).arg(m_model->settings().customFieldDefs.size()), Tone::Blue));
    m_edit->setText(m_shown.isEmpty() ? "Add" : "Edit");
    m_nothing->setVisible(m_shown.isEmpty());
    // A layout item doesn't own its widget, so both are deleted. takeAt() returns null once the
    // layout is empty, which ends the loop.
    while (QLayoutItem *item = m_values->takeAt(0)) {
        delete item->widget();
        delete item;
    }
    for (const CustomFieldValue &field : m_shown)
        m_values->addWidget(makeValue(field));
}

void CustomFieldsCard::openDialog() {
    const AppLocalizations &texts = AppLocalizations::of();
    auto *dialog = new DialogFrame(this, "Custom Fields", dialogWidth);
    auto *fields = new FlowLayout;
    fields->setColumns(leastFieldWidth, 2);
    dialog->content()->addLayout(fields);
    QList<std::pair<QString, TextField *>> inputs;
    // Goes through the definitions rather than the stored values, so fields that are still empty
    // get an input too.
    for (const CustomFieldDef &field : m_model->settings().customFieldDefs) {
        auto *input = new TextField(field.label, m_model->form().customFieldValues.value(field.id));
        addLargerView(input, field.label);
        fields->addWidget(input);
        inputs.append({field.id, input});
    }
    dialog->addButton(Button::Kind::Outlined, texts.actionCancel());
    // The inputs are captured by copy, so the list outlives this method.
    dialog->addButton(Button::Kind::Filled, texts.actionSave(), [=, this] {
        QMap<QString, QString> values;
        for (const auto &[id, input] : inputs)
            if (!input->text().isEmpty())
                values.insert(id, input->text());
        // Replaces the whole map, so a field that was emptied loses its entry instead of keeping
        // an empty text.
        m_model->edit([&](EditorState &state) { state.form.customFieldValues = values; });
        dialog->close();
    });
    dialog->open();
}
