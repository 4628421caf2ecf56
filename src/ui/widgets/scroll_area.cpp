#include "ui/widgets/scroll_area.h"

ScrollArea::ScrollArea(QWidget *content) {
    setWidget(content);
    setWidgetResizable(true);
    setFocusPolicy(Qt::NoFocus);
    setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    content->setAutoFillBackground(false);
}
