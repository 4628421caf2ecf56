#pragma once

#include <QScrollArea>

/// Content that may be higher than its place. It is as wide as that, and whatever lies below shows through.
class ScrollArea : public QScrollArea {
public:
    explicit ScrollArea(QWidget *content, QWidget *parent = nullptr);
};
