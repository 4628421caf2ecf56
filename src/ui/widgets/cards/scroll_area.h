#pragma once

#include <QScrollArea>

/// Scrolls its content vertically only and has no background of its own. It scrolls to the control that gets
/// the keyboard focus.
class ScrollArea : public QScrollArea {
public:
    explicit ScrollArea(QWidget *content, QWidget *parent = nullptr);
    ~ScrollArea() override;

    /// The bar lies over the content's right margin, so that the content keeps its edge.
    void setBarInMargin();
    /// While it is scrolled to the top, its visible part ends between two controls instead of cutting one.
    void setEndsBetweenControls();

    /// Scrolls until the widget is visible, once its layout is done.
    static void reveal(QWidget *widget);
    /// At once, and only so far that `origin` stays visible.
    static void revealBelow(QWidget *widget, QWidget *origin);

protected:
    bool event(QEvent *event) override;
    void resizeEvent(QResizeEvent *event) override;

private:
    void follow(QWidget *before, QWidget *now);
    void fitViewport();

    bool m_barInMargin = false;
    bool m_endsBetweenControls = false;
};
