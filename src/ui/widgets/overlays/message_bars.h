#pragma once

#include "ui/theme/palette.h"

#include <QPointer>
#include <QTimer>
#include <QWidget>

/// One message at the foot of the window.
struct Message {
    enum class Look { Plain, Information, Success, Error };

    struct Action {
        QString label;
        std::function<void()> run;
    };

    QString text;
    Look look = Look::Plain;
    std::optional<Action> action;
    /// Stays until it is used or closed.
    bool stays = false;
    /// How long it is shown; 0 for as long as others of its look.
    int milliseconds = 0;
    /// An object that the action needs. The bar closes when it is destroyed.
    QPointer<QObject> owner = {};
    /// It speaks of one document, and goes when the next one is opened.
    bool aboutDocument = false;
};

/// The messages of one window, up to three, the newest lowest. A fourth takes the place of the oldest that
/// would have closed by itself. They stand above the buttons of a page's foot and of dialogs.
class MessageBars : public QWidget {
    Q_OBJECT

public:
    /// The bars of the window that shows `widget`, also when it asks from a dialog.
    static MessageBars &of(const QWidget *widget);

    void show(Message message);
    void clear();
    void clearAboutDocuments();

protected:
    bool eventFilter(QObject *watched, QEvent *event) override;

private:
    explicit MessageBars(QWidget *window);
    void arrange();

    class Bar;
    QList<Bar *> m_bars;
    /// Runs `arrange` once after any number of widgets were shown, hidden or moved.
    QTimer m_moved;
};
