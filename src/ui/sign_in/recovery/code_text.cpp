/*
 * Shows a code as plain text, so nothing in it is read as markup, in the first available of
 * several fixed-width fonts.
 */
#include "ui/sign_in/recovery/code_text.h"

CodeText::CodeText(const QString &code, int size) : QLabel(code) {
    setTextFormat(Qt::PlainText);
    setTextInteractionFlags(Qt::TextSelectableByMouse | Qt::TextSelectableByKeyboard);
    setFocusPolicy(Qt::ClickFocus);
    QFont font;
    font.setFamilies({"Consolas", "Menlo", "DejaVu Sans Mono"});
    font.setStyleHint(QFont::Monospace);
    font.setPixelSize(size);
    setFont(font);
}
