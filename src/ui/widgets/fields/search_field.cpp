/*
 * Turns edits into `searched` signals. Edits start a pause, while Enter, Down, Escape and the
 * clear button search at once; all paths meet in searchNow, which drops a text equal to the last
 * one searched.
 */
#include "ui/widgets/fields/search_field.h"

#include <QKeyEvent>

namespace {

bool s_pauses = true;

} // namespace

SearchField::SearchField(const QString &hint, int pauseMilliseconds) {
    setHint(hint);
    setIcon("search");
    Button *clearButton = addButton("close", AppLocalizations::of().actionClear(), [this] {
        clear();
        setFocus();
        searchNow();
    });
    clearButton->hide();
    m_pause.setSingleShot(true);
    m_pause.setInterval(pauseMilliseconds);
    connect(&m_pause, &QTimer::timeout, this, &SearchField::searchNow);
    connect(this, &TextField::textChanged, clearButton,
            [clearButton](const QString &text) { clearButton->setVisible(!text.isEmpty()); });
    connect(this, &TextField::edited, this, [this] {
        if (s_pauses)
            m_pause.start();
        else
            searchNow();
    });
    connect(this, &TextField::submitted, this, &SearchField::searchNow);
}

void SearchField::restore(const QString &text, const QString &searched) {
    // Setting the text by code doesn't emit `edited`, so no search starts.
    setText(text);
    m_last = searched;
}

void SearchField::setPauses(bool pauses) {
    s_pauses = pauses;
}

bool SearchField::pauses() {
    return s_pauses;
}

void SearchField::searchNow() {
    m_pause.stop();
    if (text() == m_last)
        return;
    // Stored before the signal, so a listener that leads back here finds nothing new.
    m_last = text();
    Q_EMIT searched(m_last);
}

void SearchField::keyPressEvent(QKeyEvent *event) {
    if (event->key() == Qt::Key_Down) {
        searchNow();
        Q_EMIT downPressed();
        return;
    }
    // Escape in an empty field is passed on.
    if (event->key() != Qt::Key_Escape || text().isEmpty()) {
        TextField::keyPressEvent(event);
        return;
    }
    clear();
    searchNow();
}
