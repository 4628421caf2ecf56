#include "ui/widgets/cards/scroll_area.h"

#include "ui/theme/sizes.h"

#include <QApplication>

ScrollArea::ScrollArea(QWidget *content, QWidget *parent) : QScrollArea(parent) {
    setWidget(content);
    setWidgetResizable(true);
    setFocusPolicy(Qt::NoFocus);
    setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    content->setAutoFillBackground(false);
    connect(qApp, &QApplication::focusChanged, this, &ScrollArea::follow);
}

// The keyboard moves on while the content is being deleted, too.
ScrollArea::~ScrollArea() {
    disconnect(qApp, &QApplication::focusChanged, this, &ScrollArea::follow);
}

// A pressed button has to stay under the pointer, and who comes back to the window finds it as it was.
// Something high, such as a number pad, would push out what stands above it.
void ScrollArea::follow(QWidget *before, QWidget *now) {
    if (!before || !now || !widget() || !widget()->isAncestorOf(now) ||
        QApplication::mouseButtons() != Qt::NoButton || 2 * now->height() > viewport()->height())
        return;
    ensureWidgetVisible(now, 0, Gap::sections);
}
