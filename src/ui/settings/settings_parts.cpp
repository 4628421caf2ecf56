/*
 * Builds the small pieces from which the settings pages are put together. Each function creates a
 * new widget or layout and keeps no reference to it, so the caller has to place it in a layout or
 * under a parent, which then owns it.
 */
#include "ui/settings/settings_parts.h"

#include "ui/widgets/cards/flow_layout.h"
#include "ui/widgets/cards/inset_box.h"
#include "ui/widgets/cards/section_card.h"
#include "ui/widgets/controls/button.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/controls/mark.h"

namespace SettingsParts {

Label *title(const QString &text) {
    return (new Label(text, Text::Body, Weight::Bold))->wrapped();
}

QWidget *stacked(const QList<QWidget *> &parts, int spacing, int indent) {
    auto *stack = new QWidget;
    auto *rows = new QVBoxLayout(stack);
    rows->setContentsMargins(indent, 0, 0, 0);
    rows->setSpacing(spacing);
    for (QWidget *part : parts)
        rows->addWidget(part);
    // Keeps the parts at the top when the stack gets more height than they need.
    rows->addStretch();
    return stack;
}

QWidget *columns(const QList<QWidget *> &parts, int leastWidth, int most, int spacing) {
    auto *all = new QWidget;
    auto *flow = new FlowLayout(spacing);
    flow->setColumns(leastWidth, most);
    all->setLayout(flow);
    for (QWidget *part : parts)
        flow->addWidget(part);
    return all;
}

QWidget *boxed(const QList<QWidget *> &parts) {
    auto *box = new SectionCard({}, Gap::controls);
    box->content()->setSpacing(Gap::inner);
    for (QWidget *part : parts)
        box->content()->addWidget(part);
    return box;
}

QLayout *besideField(QWidget *control) {
    auto *column = new QVBoxLayout;
    // Half of the height that the control lacks goes above it, so that its middle is level with
    // the field's: a control 12 pixels lower than the field starts 6 pixels down. A control taller
    // than the field starts at the top, as a negative margin is cut to 0.
    column->setContentsMargins(0, std::max(0, Height::field - control->sizeHint().height()) / 2, 0, 0);
    column->addWidget(control, 0, Qt::AlignTop);
    return column;
}

QWidget *promo(const Promo &promo, std::function<void()> pressed) {
    auto *top = new QHBoxLayout;
    top->addWidget(new MarkView(Marks::icon(promo.icon, &QvPalette::primary, IconSize::control)));
    top->addWidget((new Label(promo.title, Text::Body, Weight::Bold, &QvPalette::primary))->wrapped(), 1);
    auto *button = new Button(Button::Kind::Outlined, promo.button);
    button->setArrow("arrow_forward");
    // With its width ignored, the button fills the box, and a long label can't force the box to
    // become wider.
    button->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Fixed);
    // The connection lasts as long as the button, so what `pressed` captures has to live that long
    // too.
    QObject::connect(button, &Button::clicked, button, std::move(pressed));

    auto *box = new InsetBox(InsetBox::Look::Tinted);
    auto *rows = new QVBoxLayout(box);
    rows->setContentsMargins(Gap::controls, Gap::controls, Gap::controls, Gap::controls);
    rows->setSpacing(Gap::inner);
    rows->addLayout(top);
    rows->addWidget(Label::note(promo.text));
    rows->addWidget(button);
    return box;
}

} // namespace SettingsParts
