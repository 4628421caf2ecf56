#pragma once

#include "ui/editor/model/editor_model.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/controls/segments.h"
#include "ui/widgets/controls/toggles.h"
#include "ui/widgets/fields/choices/drop_down.h"
#include "ui/widgets/fields/text_field.h"
#include "ui/widgets/fields/typed_field.h"

/// Joins a control and the value behind it, both ways. `value` names the value:
///
///     FormBinding::text(field, model, [](auto &form) -> auto & { return form.notes; });
namespace FormBinding {

/// Calls `show` now and after each change, while `follower` exists.
template <class Show>
void follow(QObject *follower, const EditorModel *model, Show show) {
    show();
    QObject::connect(model, &EditorModel::changed, follower, show);
}

template <class Value>
void text(TypedField *field, EditorModel *model, Value value) {
    // `changed` is also emitted for other values. Only a new value may replace what is being typed.
    follow(field, model, [=, shown = std::optional<QString>()]() mutable {
        const QString &now = value(model->form());
        if (shown != now && field->text() != now)
            field->setText(now);
        shown = now;
    });
    QObject::connect(field, &TypedField::textChanged, model, [=](const QString &typed) {
        if (value(model->form()) != typed)
            model->edit([&](EditorState &state) { value(state.form) = typed; });
    });
}

/// For controls with a few choices, such as drop-downs and segments.
template <class Control, class Value>
void choice(Control *control, EditorModel *model, Value value) {
    follow(control, model, [=] { control->setValue(QVariant::fromValue(value(model->form()))); });
    QObject::connect(control, &Control::chosen, model, [=](const QVariant &chosen) {
        model->edit([&](EditorState &state) {
            auto &now = value(state.form);
            now = chosen.value<std::remove_reference_t<decltype(now)>>();
        });
    });
}

template <class Value>
void toggle(QAbstractButton *button, EditorModel *model, Value value) {
    follow(button, model, [=] { button->setChecked(value(model->form())); });
    QObject::connect(button, &QAbstractButton::clicked, model,
                     [=](bool on) { model->edit([&](EditorState &state) { value(state.form) = on; }); });
}

/// A bold text and its switch at the end of the row.
template <class Value>
QWidget *switchRow(const QString &label, EditorModel *model, Value value) {
    auto *row = new QWidget;
    auto *layout = new QHBoxLayout(row);
    layout->setContentsMargins(0, 0, 0, 0);
    layout->addWidget((new Label(label, Text::Body, Weight::Bold))->wrapped(), 1);
    auto *control = new Switch(label);
    layout->addWidget(control);
    toggle(control, model, value);
    return row;
}

} // namespace FormBinding
