#pragma once

#include <QScrollArea>

/// Content that may be higher than its place. It is as wide as that, and whatever lies below shows through.
/// What gets the keyboard comes into sight.
class ScrollArea : public QScrollArea {
public:
    explicit ScrollArea(QWidget *content, QWidget *parent = nullptr);
    ~ScrollArea() override;

    /// The bar lies over the content's right margin, so that the content keeps its edge.
    void setBarInMargin();
    /// Before anything is scrolled, it ends between two controls instead of cutting one.
    void setEndsBetweenControls();

    /// Scrolls until the widget is in sight, once it has got its place.
    static void reveal(QWidget *widget);
    /// At once, and only so far that `origin` stays in sight.
    static void revealBelow(QWidget *widget, QWidget *origin);

protected:
    void resizeEvent(QResizeEvent *event) override;

private:
    void follow(QWidget *before, QWidget *now);
    void fitViewport();

    bool m_barInMargin = false;
    bool m_endsBetweenControls = false;
};
