#pragma once

#include "ui/widgets/controls/button.h"
#include "ui/widgets/overlays/overlay.h"

#include <QBoxLayout>

#include <functional>

class Label;
class ScrollArea;

/// A question or a form above the page: title, scrolling content, buttons. Enter runs the filled button,
/// Escape cancels.
class DialogFrame : public Overlay {
    Q_OBJECT

public:
    /// Without a title the content has its place.
    explicit DialogFrame(QWidget *asker, const QString &title, int width = 420);

    void setTitle(const QString &title);

    /// In a circle before the title.
    void setIcon(const QString &name, Tone tone);
    /// In its place.
    void setPicture(QWidget *picture);

    void setWidth(int width);

    /// Below the title; it scrolls when the window is too small.
    QVBoxLayout *content() const { return m_content; }

    /// Beside the title, at its end.
    void addToTitle(QWidget *widget);
    void addCloseButton();

    /// Buttons stand at the right in the order they are added. Without an action it closes the dialog.
    Button *addButton(Button::Kind kind, const QString &text, std::function<void()> action = {});

    /// At the left edge, for what neither confirms nor cancels.
    Button *addFirstButton(const QString &text, std::function<void()> action);

    /// Enter counts only from these fields; otherwise from every one with a single line.
    void setSubmitFields(const QList<QWidget *> &fields) { m_submitFields = fields; }

protected:
    QRect place(const QSize &page) override;
    /// Gives the content its height in a card of this width, and answers with the card's: at most `height`,
    /// or exactly that when it `fills` it.
    int fit(int width, int height, bool fills = false);
    QWidget *firstFocus() override;
    void keyPressEvent(QKeyEvent *event) override;
    bool eventFilter(QObject *watched, QEvent *event) override;

private:
    int m_width;
    QHBoxLayout *m_title;
    Label *m_titleText;
    ScrollArea *m_scroll;
    QVBoxLayout *m_content;
    QHBoxLayout *m_buttons;
    QPointer<Button> m_filled;
    QList<QWidget *> m_submitFields;
};
