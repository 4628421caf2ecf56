/*
 * Searches the database for the typed text and offers the records found as a list. Each edit
 * reaches typed, which waits for a pause and then calls lookUp; the answer is kept in m_found,
 * with its text in m_foundFor, and goes to showFound. The two tell whether the list fits the
 * present text. Enter before the answer sets m_takesFirst, and the answer then chooses its first
 * record instead of opening the list.
 */
#include "ui/widgets/fields/choices/look_up_field.h"

#include "ui/widgets/cards/scroll_area.h"
#include "ui/widgets/fields/search_field.h"

#include <QKeyEvent>
#include <QLineEdit>

namespace {

// Each edit starts the timer afresh, so a search waits until nothing was typed for this long.
constexpr int pauseMilliseconds = 400;

} // namespace

LookUpField::LookUpField(const QString &hint, const QString &nothingFound, std::function<Job()> job)
    : m_job(std::move(job)), m_nothingFound(nothingFound), m_loader(new Loader(this)) {
    setHint(hint);
    setIcon("search");
    setTakesAnyText();
    // The argument is ignored, since arrow keys and clicks open the list with an empty one; typed
    // reads the field itself.
    setLookUp([this](const QString &) { typed(); });
    Button *clearButton = addButton("close", AppLocalizations::of().actionClear(), [this] {
        clear();
        closeList();
        setFocus();
    });
    clearButton->hide();
    connect(this, &TextField::textChanged, clearButton, [this, clearButton](const QString &text) {
        clearButton->setVisible(!text.isEmpty());
        // After the field was cleared, the same text is searched again, since the records may have changed.
        if (text.isEmpty())
            m_foundFor.reset();
    });
    m_pause.setSingleShot(true);
    m_pause.setInterval(pauseMilliseconds);
    connect(&m_pause, &QTimer::timeout, this, &LookUpField::lookUp);
    connect(m_loader, &Loader::stateChanged, this, [this](Loader::State state) {
        if (state == Loader::State::Failed)
            showFailure();
    });
}

void LookUpField::resume() {
    setFocus();
    // Selected, so that typing replaces it.
    selectAll();
    // At once for the list, which opens beside it, and later for a page that isn't shown yet.
    ScrollArea::revealBelow(this, this);
    ScrollArea::reveal(this);
    if (!text().trimmed().isEmpty())
        typed();
}

void LookUpField::typed() {
    // Further typing withdraws an Enter that still waits for its answer.
    m_takesFirst = false;
    const QString sought = text().trimmed();
    if (sought.isEmpty()) {
        m_pause.stop();
        closeList();
        return;
    }
    // Keep the former results in the list until the answer comes, so that it doesn't flicker.
    if (m_foundFor)
        showFound();
    // The list just shown is the answer to this very text.
    if (m_foundFor == sought)
        return;
    if (SearchField::pauses())
        m_pause.start();
    else
        lookUp();
}

void LookUpField::lookUp() {
    // Enter and Retry come here without the timer, which would otherwise start the same search
    // again.
    m_pause.stop();
    const QString sought = text().trimmed();
    // m_job() is called here, on the calling thread; only the function it returns runs on the
    // database's. That one gets a copy of the text, as the field may change meanwhile.
    m_loader->load([job = m_job(), sought](Database &db) { return job(db, sought); },
                   [this, sought](const QList<ListEntry> &found) {
                       if (text().isEmpty())
                           return;
                       // Even an answer to a former text is kept: if "ab" was sought and the field
                       // says "abc" by now, typed can show it until the right one comes. It is
                       // neither offered nor chosen here.
                       m_found = found;
                       m_foundFor = sought;
                       if (sought != text().trimmed())
                           return;
                       if (!std::exchange(m_takesFirst, false)) {
                           showFound();
                       } else if (found.isEmpty()) {
                           showFound();
                       } else {
                           // The signal is emitted directly, not through choose, so the typed text
                           // stays.
                           closeList();
                           Q_EMIT chosen(found.first().value);
                       }
                   });
}

// The row for an empty result is disabled, so it can be read but not chosen.
void LookUpField::showFound() {
    offer(m_found.isEmpty() ? QList<ListEntry>{{.text = m_nothingFound, .enabled = false}} : m_found);
}

// Forgetting m_foundFor makes the same text count as not yet searched. The Retry row has `run`, so
// choosing it starts a search and selects nothing.
void LookUpField::showFailure() {
    m_takesFirst = false;
    m_foundFor.reset();
    offer({{.text = m_loader->failureText(), .icon = "error", .enabled = false},
           {.text = AppLocalizations::of().actionRetry(), .icon = "refresh", .run = [this] { lookUp(); }}});
}

bool LookUpField::eventFilter(QObject *watched, QEvent *event) {
    if (watched == editor() && event->type() == QEvent::KeyPress) {
        const int key = static_cast<QKeyEvent *>(event)->key();
        const QString sought = text().trimmed();
        // Comes before the base class, which would take a row of the former results. If the answer
        // is there already, an arrow key has picked a row, or the search failed, the base class
        // handles Enter.
        if ((key == Qt::Key_Return || key == Qt::Key_Enter) && !sought.isEmpty() && m_foundFor != sought &&
            !isPointed() && m_loader->state() != Loader::State::Failed) {
            m_takesFirst = true;
            lookUp();
            return true;
        }
    }
    return ChoiceField::eventFilter(watched, event);
}
