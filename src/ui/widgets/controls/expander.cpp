/*
 * A text button that toggles another widget; `part` is also the connection's context, so the
 * connection ends with it.
 */
#include "ui/widgets/controls/expander.h"

Expander::Expander(const QString &text, QWidget *part, const QString &icon) : Button(Kind::Text, text, icon) {
    part->hide();
    setArrow("expand_more");
    connect(this, &Button::clicked, part, [this, part] {
        part->setVisible(part->isHidden());
        setArrow(part->isHidden() ? "expand_more" : "expand_less");
    });
}
