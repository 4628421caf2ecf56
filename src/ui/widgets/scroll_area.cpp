/*
 * Sets up a scroll area that fits the content to its width, scrolls only vertically and takes no
 * focus itself.
 */
#include "ui/widgets/scroll_area.h"

ScrollArea::ScrollArea(QWidget *content, QWidget *parent) : QScrollArea(parent) {
    setWidget(content);
    setWidgetResizable(true);
    setFocusPolicy(Qt::NoFocus);
    setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    content->setAutoFillBackground(false);
}
