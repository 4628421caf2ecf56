#include "ui/widgets/overlays/message_text.h"

#include "ui/widgets/controls/label.h"

QWidget *messageText(const QString &text) {
    // Allows a line break. Only for texts that nobody copies, since it would be copied too.
    constexpr QChar zeroWidthSpace(0x200B);
    QString breakable = text;
    for (const QChar joint : {'_', '\\'})
        breakable.replace(joint, QString(joint) + zeroWidthSpace);
    return (new Label(breakable, Text::Control))->wrapped();
}
