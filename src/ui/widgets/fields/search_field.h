#pragma once

#include "ui/widgets/fields/text_field.h"

#include <QTimer>

/// Says what to look for once its user has stopped typing for a moment.
class SearchField : public TextField {
    Q_OBJECT

public:
    explicit SearchField(const QString &hint, int pauseMilliseconds = 300);

    /// As it was left: the text, and what was looked for last.
    void restore(const QString &text, const QString &searched);

    /// No pause in tests.
    static void setPauses(bool pauses);
    static bool pauses();

Q_SIGNALS:
    void searched(const QString &text);
    /// The arrow that leads on to what was found.
    void downPressed();

protected:
    void keyPressEvent(QKeyEvent *event) override;

private:
    void searchNow();

    QTimer m_pause;
    QString m_last;
};
