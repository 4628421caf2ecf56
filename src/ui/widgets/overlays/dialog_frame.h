#pragma once

#include "ui/widgets/controls/button.h"
#include "ui/widgets/overlays/overlay.h"

#include <QBoxLayout>

#include <functional>

class ActionGuard;
class Label;
class ScrollArea;

/// A question or a form above the page: title, scrolling content, buttons. Enter runs the filled button,
/// Escape cancels. It has an X when none of its buttons closes it. When its filled button is red and nothing
/// is to be typed, it opens with the focus on Cancel.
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

    /// An action that closes the dialog before it leads on; the dialog's fields can still be read by it.
    std::function<void()> closing(std::function<void()> then);

    /// Below the title; it scrolls when the window is too small.
    QVBoxLayout *content() const { return m_content; }

    /// Beside the title, at its end.
    void addToTitle(QWidget *widget);

    /// Buttons stand at the right in the order they are added. Without an action it closes the dialog;
    /// that one, Cancel or Close, is outlined unless it is the filled one.
    Button *addButton(Button::Kind kind, const QString &text, std::function<void()> action = {});

    /// Cancel and the filled button, which it answers. A write can't be taken back, so nothing closes the
    /// dialog while `guard` is held.
    Button *addSaveButtons(const ActionGuard &guard, const QString &text, std::function<void()> save);
    /// It doesn't scroll with the content.
    void addAboveButtons(QWidget *widget);

    /// At the left edge, for what neither confirms nor cancels.
    Button *addFirstButton(const QString &text, std::function<void()> action);

    /// For a dialog that stays open after it has stored: the next Enter mustn't store again.
    void focusCancel();

    /// Enter counts only from these fields and goes on from the others; otherwise it counts from every one
    /// with a single line.
    void setSubmitFields(const QList<QWidget *> &fields) { m_submitFields = fields; }

protected:
    void prepare() override;
    virtual bool needsCloseButton() const { return !m_cancel && closesOnEscape(); }
    QRect place(const QSize &page) override;
    /// Gives the content its height in a card of this width, and answers with the card's: at most `height`,
    /// or exactly that when it `fills` it.
    int fit(int width, int height, bool fills = false);
    QWidget *firstFocus() override;
    void keyPressEvent(QKeyEvent *event) override;
    void paintEvent(QPaintEvent *event) override;
    bool eventFilter(QObject *watched, QEvent *event) override;

private:
    void pressEnter();

    int m_width;
    QHBoxLayout *m_title;
    Label *m_titleText;
    ScrollArea *m_scroll;
    QVBoxLayout *m_content;
    QHBoxLayout *m_buttons;
    bool m_scrolls = false;
    QPointer<Button> m_filled;
    QPointer<Button> m_cancel;
    QList<QWidget *> m_submitFields;
};
