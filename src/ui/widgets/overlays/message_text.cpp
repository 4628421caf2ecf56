#include "ui/widgets/overlays/message_text.h"

#include "ui/widgets/controls/label.h"

QWidget *messageText(const QString &text) {
    // A line may end after it. Only for texts that nobody copies: it would come along.
    constexpr QChar zeroWidthSpace(0x200B);
    QString breakable = text;
    for (const QChar joint : {'_', '\\'})
        breakable.replace(joint, QString(joint) + zeroWidthSpace);
    return (new Label(breakable, Text::Control))->wrapped();
}
