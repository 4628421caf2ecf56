/*
 * Runs a dialog with a search field above a list of found records. search() gives the text to the
 * loader, and the rows that come back are kept together with the text they were found for. The
 * focus stays in the field, so an event filter there passes arrow keys and Enter on to the list.
 * Every choice goes through choose(), which closes the dialog before it emits the value.
 */
#include "ui/widgets/lists/record_picker.h"

#include "ui/widgets/fields/search_field.h"
#include "ui/widgets/pages/loaded_view.h"

#include <QKeyEvent>

namespace {

constexpr QSize largest(420, 520);

} // namespace

RecordPicker::RecordPicker(QWidget *asker, const Texts &texts, const Search &last, const EntryLook &look,
                           Job job, int pauseMilliseconds)
    : DialogFrame(asker, texts.title, largest.width()),
      m_job(std::move(job)),
      m_search(new SearchField(texts.search, pauseMilliseconds)),
      m_list(new EntryList(nullptr)),
      m_view(new LoadedView(&m_loader, m_list, AppLocalizations::of().authSomethingWentWrong())),
      m_nothingFound(texts.nothingFound) {
    setClosesOnPressBeside(true);
    content()->addWidget(m_search);
    content()->addWidget(m_view, 1);
    m_list->setLook(look);
    m_list->setFocusPolicy(Qt::NoFocus);
    connect(m_list, &EntryList::chosen, this, &RecordPicker::choose);

    m_search->restore(last.text, last.listed);
    // Selected, so that typing replaces it.
    m_search->selectAll();
    // Key presses arrive at the focus proxy, not at the search field around it, so the filter has
    // to sit there.
    m_search->focusProxy()->installEventFilter(this);
    connect(m_search, &TextField::edited, this, [this] { m_typedLast = true; });
    connect(m_search, &SearchField::searched, this, &RecordPicker::search);
    // m_listed has no value until the first rows have arrived, so closing before that reports an
    // empty text for them.
    connect(this, &Overlay::closed, this, [this] { Q_EMIT left({m_search->text(), m_listed.value_or("")}); });
    search(last.listed);
}

QRect RecordPicker::place(const QSize &page) {
    const QSize size = largest.boundedTo(page - QSize(2 * Gap::cards, 2 * Gap::cards));
    fit(size.width(), size.height(), true);
    return {QPoint((page.width() - size.width()) / 2, (page.height() - size.height()) / 2), size};
}

// The job and the text are copied into the function that reads the database, so it doesn't touch
// the dialog from the other thread.
void RecordPicker::search(const QString &text) {
    m_loader.load([job = m_job, text](Database &db) { return job(db, text); },
                  [this, text](const QList<ListEntry> &found) {
                      m_listed = text;
                      m_list->setEntries(found);
                      m_view->setEmpty(found.isEmpty()
                                           ? std::optional(NoticeText{"search_off", m_nothingFound})
                                           : std::nullopt);
                      // Resets the wish even when nothing was found, or a later search would
                      // choose a row by itself.
                      if (std::exchange(m_takesFirst, false) && !found.isEmpty())
                          choose(0);
                  });
}

void RecordPicker::choose(int index) {
    // Copied before closing, so that the value no longer depends on the list.
    const QVariant value = m_list->entries()[index].value;
    close();
    Q_EMIT chosen(value);
}

bool RecordPicker::eventFilter(QObject *watched, QEvent *event) {
    if (watched != m_search->focusProxy() || event->type() != QEvent::KeyPress)
        return DialogFrame::eventFilter(watched, event);
    auto *key = static_cast<QKeyEvent *>(event);
    switch (key->key()) {
    case Qt::Key_Return:
    case Qt::Key_Enter:
        // The rows still belong to an older text. The search field handles Enter by searching at once, and
        // the first row found is chosen.
        m_takesFirst = m_typedLast && m_listed != m_search->text();
        if (!m_takesFirst)
            m_list->keyPressEvent(key);
        // False lets Enter go on to the field, which starts the search. True stops it here, as the
        // list has already handled it.
        return !m_takesFirst;
    case Qt::Key_Up:
    case Qt::Key_Down:
        // Enter now means the highlighted row, even when the text is newer than the rows.
        m_typedLast = false;
        m_list->keyPressEvent(key);
        return true;
    default:
        return false;
    }
}
