/*
 * Stacks an optional icon, a title, an optional second line and an optional button in the middle
 * of the available height. The icon decides the look: with one the title is bold and has room
 * above and below, without one it is a muted line.
 */
#include "ui/widgets/cards/notice.h"

#include "ui/widgets/controls/label.h"
#include "ui/widgets/controls/mark.h"

Notice::Notice(const NoticeText &text, QWidget *parent) : QWidget(parent) {
    auto *rows = new QVBoxLayout(this);
    const int above = text.icon.isEmpty() ? 0 : Gap::sections;
    rows->setContentsMargins(Gap::inner, above, Gap::inner, above);
    rows->setSpacing(Gap::tight);
    // This stretch and the equal one at the end share the free height and so centre the rest.
    rows->addStretch(1);
    if (!text.icon.isEmpty()) {
        rows->addWidget(new MarkView(Marks::icon(text.icon, &QvPalette::outline, IconSize::state)), 0,
                        Qt::AlignHCenter);
        rows->addSpacing(Gap::controls);
    }
    const auto add = [rows](const QString &line, Text size, Weight weight, Shade shade) {
        auto *label = (new Label(line, size, weight, shade))->wrapped();
        label->setAlignment(Qt::AlignHCenter);
        rows->addWidget(label);
    };
    if (text.icon.isEmpty())
        add(text.title, Text::Body, Weight::Regular, &QvPalette::mutedText);
    else
        add(text.title, Text::Control, Weight::Bold, {});
    if (!text.line.isEmpty())
        add(text.line, Text::Body, Weight::Regular, &QvPalette::mutedText);
    if (!text.button.isEmpty()) {
        rows->addSpacing(Gap::controls);
        auto *button = new Button(text.buttonKind, text.button, text.buttonIcon);
        // `pressed` has to be set whenever there is a button text, since calling an empty
        // std::function throws. With `this` as context, the connection ends with the notice.
        connect(button, &QPushButton::clicked, this, text.pressed);
        rows->addWidget(button, 0, Qt::AlignHCenter);
    }
    rows->addStretch(1);
}
