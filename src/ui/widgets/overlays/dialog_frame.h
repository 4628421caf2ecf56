#pragma once

#include "ui/widgets/controls/button.h"
#include "ui/widgets/controls/typed_key.h"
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
    /// An empty title takes no room.
    explicit DialogFrame(QWidget *asker, const QString &title, int width = 420);

    void setTitle(const QString &title);

    /// In a circle before the title.
    void setIcon(const QString &name, Tone tone);
    /// A picture in place of the icon.
    void setPicture(QWidget *picture);

    void setWidth(int width);

    /// Returns an action that closes the dialog, then runs `then`, which can still read its fields.
    std::function<void()> closing(std::function<void()> then);

    /// Below the title; it scrolls when the window is too small.
    QVBoxLayout *content() const { return m_content; }

    /// Beside the title, at its end.
    void addToTitle(QWidget *widget);

    /// Adds a button at the right, after the earlier ones. Without an action it closes the dialog, and is
    /// outlined unless `kind` is Filled.
    Button *addButton(Button::Kind kind, const QString &text, std::function<void()> action = {});

    /// Adds Cancel and the filled button, and returns the latter. While `guard` is held nothing closes the
    /// dialog, since a write can't be taken back.
    Button *addSaveButtons(const ActionGuard &guard, const QString &text, std::function<void()> save);
    /// It doesn't scroll with the content.
    void addAboveButtons(QWidget *widget);

    /// At the left edge, for what neither confirms nor cancels.
    Button *addFirstButton(const QString &text, std::function<void()> action);

    /// For a dialog that stays open after it has stored: the next Enter mustn't store again.
    void focusCancel();

    /// Enter presses the filled button only from these fields and from what stands above the buttons, and
    /// moves on from the others. Without this call it does so from every field with a single line.
    void setSubmitFields(const QList<QWidget *> &fields) { m_submitFields = fields; }

protected:
    void prepare() override;
    virtual bool needsCloseButton() const { return !m_cancel && closesOnEscape(); }
    QRect place(const QSize &page) override;
    /// Sets the height of the content for a card of this width, and returns that of the card: at most
    /// `height`, or exactly that if `fills`.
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
    QPointer<QWidget> m_aboveButtons;
    StrayText m_strayText;
};
