#pragma once

#include "ui/widgets/fields/text_field.h"

#include <QTimer>

/// Emits `searched` once the user has stopped typing for a moment.
class SearchField : public TextField {
    Q_OBJECT

public:
    explicit SearchField(const QString &hint, int pauseMilliseconds = 300);

    /// Restores the text of the field and that of the last search.
    void restore(const QString &text, const QString &searched);

    /// Tests switch the pause off.
    static void setPauses(bool pauses);
    static bool pauses();

Q_SIGNALS:
    void searched(const QString &text);
    /// The Down key was pressed, which moves on to the results.
    void downPressed();

protected:
    void keyPressEvent(QKeyEvent *event) override;

private:
    void searchNow();

    QTimer m_pause;
    QString m_last;
};
