#pragma once

#include <QScrollArea>

/// Content that may be higher than its place. It is as wide as that, and whatever lies below shows through.
/// What gets the keyboard comes into sight.
class ScrollArea : public QScrollArea {
public:
    explicit ScrollArea(QWidget *content, QWidget *parent = nullptr);
    ~ScrollArea() override;

private:
    void follow(QWidget *before, QWidget *now);
};
