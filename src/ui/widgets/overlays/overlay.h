#pragma once

#include <QPointer>
#include <QWidget>

/// What stands above a page until it is closed: dialogs, side panels, menus, pickers. It holds one card,
/// keeps the keyboard inside and gives the focus back afterwards. Escape closes it. It lies on the page
/// of the window's stack that it was asked from, so it is hidden with that page and ends with it.
class Overlay : public QWidget {
    Q_OBJECT

public:
    enum class Backdrop { Clear, Dimmed };

    /// It is deleted together with `asker`.
    Overlay(QWidget *asker, Backdrop backdrop);

    void open();

    void setClosesOnPressBeside(bool closes) { m_closesOnPressBeside = closes; }
    /// Off for what must be answered with a button; a press beside it doesn't close it then either.
    void setClosesOnEscape(bool closes) { m_closesOnEscape = closes; }

    /// The parent of an overlay for this control: its page in the window's stack, or else the window.
    static QWidget *pageOf(QWidget *asker);

    /// The topmost overlay in the asker's window, or null.
    static Overlay *top(const QWidget *asker);

    /// Deletes all overlays of the window without emitting `closed`.
    static void dismissAll(const QWidget *window);

Q_SIGNALS:
    void closed();

protected:
    /// Before it shows for the first time.
    virtual void prepare() {}
    /// Where the card stands on a page of this size.
    virtual QRect place(const QSize &page) = 0;
    /// What has the focus first; by default the first control that takes it.
    virtual QWidget *firstFocus() { return nullptr; }

    void arrange();
    bool closesOnEscape() const { return m_closesOnEscape; }
    QWidget *asker() const { return m_asker; }

    bool event(QEvent *event) override;
    bool eventFilter(QObject *watched, QEvent *event) override;
    void closeEvent(QCloseEvent *event) override;
    void keyPressEvent(QKeyEvent *event) override;
    void mousePressEvent(QMouseEvent *event) override;
    void paintEvent(QPaintEvent *event) override;

    QWidget *m_card;

private:
    QPointer<QWidget> m_asker;
    QPointer<QWidget> m_focusBefore;
    Backdrop m_backdrop;
    bool m_closesOnPressBeside = false;
    bool m_closesOnEscape = true;
};
