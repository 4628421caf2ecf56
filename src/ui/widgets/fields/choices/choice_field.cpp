/*
 * Lets somebody filter choices by typing, and settles what the text stands for when the field is
 * left. Each edit goes through openList, which filters the fixed choices or asks the look-up
 * function, and on to offer, which fills the pop-up. The editor keeps the focus all the time, so
 * eventFilter catches its keys and takeKey hands them to the list. A picked row ends in choose;
 * leaving the field ends in takeTyped, which compares the text with m_chosen, the last choice.
 */
#include "ui/widgets/fields/choices/choice_field.h"

#include "ui/theme/draw.h"
#include "ui/widgets/overlays/kept_free.h"
#include "ui/widgets/overlays/overlay.h"

#include <QKeyEvent>
#include <QLineEdit>

namespace {

constexpr int highestList = 260;
/// What the shadow needs around the card.
constexpr int shadowRoom = 32;
constexpr int mostNamed = 3;

// An empty `typed` is contained in every text, so it matches all entries. openList({}) relies on
// this to show the full list.
bool matches(const ListEntry &entry, const QString &typed) {
    const QStringList texts{entry.text, entry.before, entry.after, entry.line};
    return std::any_of(texts.begin(), texts.end(),
                       [&](const QString &text) { return text.contains(typed, Qt::CaseInsensitive); });
}

/// Whether `typed` is the whole name, code or symbol of the entry.
bool names(const ListEntry &entry, const QString &typed) {
    // Entries may lack a code or symbol, and an empty `typed` would equal such a blank text; hence
    // the check below.
    const QStringList texts{entry.text, entry.before, entry.after, entry.shown()};
    return !typed.isEmpty() && texts.contains(typed, Qt::CaseInsensitive);
}

/// The error for a text that matches no choice, or several.
QString refusalOf(const QString &typed, const QList<const ListEntry *> &meant) {
    if (meant.isEmpty())
        return AppLocalizations::of().invoiceMgmtNoResultsForQueryMessage(typed);
    QStringList names;
    // QList::first needs a count within the list, hence the minimum. Five matches give three names
    // and "…".
    for (const ListEntry *entry : meant.first(std::min<qsizetype>(meant.size(), mostNamed)))
        names.append(entry->text);
    if (meant.size() > mostNamed)
        names.append("…");
    return '"' + typed + "\": " + names.join(", ");
}

} // namespace

/// The pop-up below the field, which keeps the focus. A click elsewhere closes it. This widget paints card
/// and shadow and lets clicks through, since the shadow covers the field; so the list can't be its child.
class ChoiceField::Suggestions : public QWidget {
public:
    // Card and list are both children of the page, so neither is clipped to the field.
    explicit Suggestions(ChoiceField *field)
        : QWidget(Overlay::pageOf(field)), m_field(field), m_list(new EntryList(parentWidget())) {
        hide();
        // With the shadow, which covers the field: the text being typed stays in sight, too.
        KeptFree::mark(this);
        setAttribute(Qt::WA_TransparentForMouseEvents);
        m_list->hide();
        m_list->setFocusPolicy(Qt::NoFocus);
        m_list->setLook(field->m_look);
        connect(m_list, &EntryList::chosen, field,
                [this](int index) { m_field->choose(m_list->entries()[index]); });
    }

    // The list belongs to the page as well. If the page has deleted it already, the QPointer is
    // null and nothing happens.
    ~Suggestions() override { delete m_list; }

    EntryList *list() const { return m_list; }

    // Runs again for each offer while the list is open, so it must cope with a visible pop-up. The
    // entries are set first, since the size is measured from them.
    void show(const QList<ListEntry> &entries, int highlighted) {
        m_list->setEntries(entries, highlighted);
        const QRect frame = m_field->frame();
        const QRect control(m_field->mapTo(parentWidget(), frame.topLeft()), frame.size());
        // One pixel on each side for the card's border, which the list's geometry leaves out again
        // below.
        const QSize wanted = m_list->fullSize() + QSize(2, 2);
        // The height of the longest list decides between above and below, so that the pop-up doesn't change
        // sides while typing shortens it.
        QRect card =
            placeAt(control, {std::max(frame.width(), wanted.width()), highestList}, parentWidget()->size());
        // Cuts the unused height off the side away from the field, so the card still touches it.
        // With 260 placed and 100 wanted, 160 go from the top of a card above the field, or from
        // the bottom of one below.
        if (const int spare = card.height() - wanted.height(); spare > 0)
            card -= card.top() < control.top() ? QMargins(0, spare, 0, 0) : QMargins(0, 0, 0, spare);
        setGeometry(card.adjusted(-shadowRoom, -shadowRoom, shadowRoom, shadowRoom));
        m_list->setGeometry(card.adjusted(1, 1, -1, -1));
        // Only on opening; hideEvent removes the filter again.
        if (!isVisible())
            qApp->installEventFilter(this);
        QWidget::show();
        raise();
        m_list->show();
        // The list is a sibling of the card and must be raised after it, or the card would cover
        // the rows.
        m_list->raise();
        m_list->scrollTo(m_list->currentIndex());
    }

protected:
    // Sees the events of the whole application while the pop-up is open. It returns false, so the
    // click that closes the list still reaches its target. Objects that are no widgets, such as
    // the native window, give null in the cast and are passed over.
    bool eventFilter(QObject *watched, QEvent *event) override {
        if (event->type() == QEvent::MouseButtonPress || event->type() == QEvent::Wheel) {
            const auto *widget = qobject_cast<QWidget *>(watched);
            if (widget && m_list && !m_list->isAncestorOf(widget) && !m_field->isAncestorOf(widget))
                hide();
        }
        return false;
    }

    // Every way of hiding the card comes through here, so filter and list can't outlast it.
    void hideEvent(QHideEvent *) override {
        qApp->removeEventFilter(this);
        if (m_list)
            m_list->hide();
    }

    void paintEvent(QPaintEvent *) override {
        const QvPalette &colors = BrenkTokens::of();
        const QRect card = rect().adjusted(shadowRoom, shadowRoom, -shadowRoom, -shadowRoom);
        QPainter painter(this);
        Draw::shadow(painter, card, Corner::card);
        Draw::box(painter, card, Corner::card, colors.surface, colors.thinLine);
    }

private:
    ChoiceField *m_field;
    QPointer<EntryList> m_list;
};

ChoiceField::ChoiceField(const QString &label, const QList<ListEntry> &choices)
    : TextField(label), m_choices(choices) {
    connect(this, &TextField::edited, this, &ChoiceField::openList);
}

// The pop-up is a child of the page, not of the field, and would otherwise outlive it with a
// dangling m_field.
ChoiceField::~ChoiceField() {
    delete m_list;
}

void ChoiceField::setLookUp(std::function<void(const QString &)> lookUp) {
    m_lookUp = std::move(lookUp);
}

void ChoiceField::setValue(const QVariant &value) {
    const auto found = std::find_if(m_choices.begin(), m_choices.end(),
                                    [&](const ListEntry &entry) { return entry.value == value; });
    setChosen(found == m_choices.end() ? ListEntry() : *found);
}

// Fields with fixed choices show the entry's shown() text. takeTyped and leave compare the text
// with it to see whether anything was typed.
void ChoiceField::setChosen(const ListEntry &entry) {
    m_chosen = entry;
    setText(m_takesAnyText ? entry.text : entry.shown());
}

bool ChoiceField::isListOpen() const {
    return m_list && m_list->isVisible();
}

// New typing makes the arrow keys' highlight void. A look-up function calls offer itself, perhaps
// much later, so nothing is shown here in that case.
void ChoiceField::openList(const QString &typed) {
    m_pointed = false;
    const QString sought = typed.trimmed();
    if (m_lookUp) {
        m_lookUp(sought);
        return;
    }
    QList<ListEntry> left = m_choices;
    left.removeIf([&](const ListEntry &entry) { return !matches(entry, sought); });
    offer(left);
}

// An answer may come after the user has moved on, so a field that isn't active opens no list.
void ChoiceField::offer(const QList<ListEntry> &entries) {
    if (!isActive() || isFixed())
        return;
    if (entries.isEmpty()) {
        closeList();
        return;
    }
    if (!m_list)
        m_list = new Suggestions(this);
    // An exact match goes first: "Sudan" mustn't highlight "South Sudan", which comes before it.
    auto current = std::ranges::find_if(entries, [typed = text().trimmed(), this](const ListEntry &entry) {
        return !m_takesAnyText && names(entry, typed);
    });
    // Otherwise the last choice is highlighted. Without the isValid check, an entry that has no
    // value, such as a command, would equal an empty choice.
    if (current == entries.end())
        current = std::ranges::find_if(entries, [this](const ListEntry &entry) {
            return m_chosen.value.isValid() && entry.value == m_chosen.value;
        });
    m_list->show(entries, current == entries.end() ? -1 : int(current - entries.begin()));
    if (m_keepsTyped)
        m_list->list()->setCurrentIndex({});
}

void ChoiceField::closeList() {
    if (m_list)
        m_list->hide();
}

void ChoiceField::updateList() {
    if (isListOpen())
        m_list->list()->viewport()->update();
}

// Needs the pop-up, which the first offer with entries creates.
const QList<ListEntry> &ChoiceField::offered() const {
    return m_list->list()->entries();
}

// Takes a copy, since the entry may lie in the list's own entries, which `run` can replace by a
// new offer. An entry with `run` is a command: it changes neither value nor text and emits
// nothing.
void ChoiceField::choose(ListEntry entry) {
    closeList();
    if (entry.run)
        return entry.run();
    setError({});
    setChosen(entry);
    Q_EMIT chosen(entry.value);
}

/// The choices with exactly this name, code or symbol, or else those that contain it.
QList<const ListEntry *> ChoiceField::meant(const QString &typed) const {
    // The exact test goes first and ends the search if it finds anything: "Sudan" means one entry,
    // though "South Sudan" contains it, too. The pointers lead into m_choices and hold only while
    // that list is unchanged.
    for (const auto fits : {&names, &matches}) {
        QList<const ListEntry *> found;
        for (const ListEntry &entry : m_choices)
            if (fits(entry, typed))
                found.append(&entry);
        if (!found.isEmpty())
            return found;
    }
    return {};
}

bool ChoiceField::takeTyped() {
    closeList();
    if (m_takesAnyText)
        return true;
    // An untouched text is accepted without a search, so `chosen` isn't emitted again and an entry
    // from setChosen needn't be among the choices.
    if (text() == m_chosen.shown()) {
        setError({});
        return true;
    }
    // Kept before setChosen overwrites the text, since the error quotes it.
    const QString typed = text().trimmed();
    const QList<const ListEntry *> found = meant(typed);
    if (found.size() == 1) {
        choose(*found.first());
        return true;
    }
    setChosen(m_chosen);
    if (isActive())
        selectAll();
    if (!typed.isEmpty())
        setError(refusalOf(typed, found));
    return typed.isEmpty();
}

void ChoiceField::leave(Qt::FocusReason reason) {
    // The window is no longer active. The user may come back and go on typing.
    if (reason == Qt::ActiveWindowFocusReason)
        return closeList();
    // Tab takes the row that typing or the arrows have highlighted, as Enter does.
    const bool tab = reason == Qt::TabFocusReason || reason == Qt::BacktabFocusReason;
    // Without typing or arrow keys, Tab leaves the value alone, although a row may be highlighted.
    const bool narrowed = !text().isEmpty() && text() != m_chosen.shown();
    if (tab && !m_takesAnyText && (narrowed || m_pointed) && isListOpen() &&
        m_list->list()->currentIndex().isValid())
        choose(m_list->list()->entries()[m_list->list()->currentIndex().row()]);
    // After a row was chosen, the text equals the choice, so this ends at the comparison without a
    // second signal.
    takeTyped();
}

// True means that the key is used up and the editor never sees it. With the list closed, Enter and
// Escape pass on, for example to a dialog; so the first Escape closes the list and only the next
// one goes further.
bool ChoiceField::takeKey(QKeyEvent *event) {
    switch (event->key()) {
    case Qt::Key_Down:
    case Qt::Key_Up:
        if (!isListOpen()) {
            openList({});
            return true;
        }
        m_pointed = true;
        m_list->list()->keyPressEvent(event);
        return true;
    case Qt::Key_Return:
    case Qt::Key_Enter:
        if (!isListOpen())
            return false;
        // Where typed text is kept, Enter takes a row only if an arrow key has moved to it.
        if (m_keepsTyped && !(m_pointed && m_list->list()->currentIndex().isValid()))
            closeList();
        else
            m_list->list()->keyPressEvent(event);
        return true;
    case Qt::Key_Escape:
        if (!isListOpen())
            return false;
        closeList();
        return true;
    default:
        return false;
    }
}

bool ChoiceField::eventFilter(QObject *watched, QEvent *event) {
    if (watched == editor()) {
        if (event->type() == QEvent::KeyPress && takeKey(static_cast<QKeyEvent *>(event)))
            return true;
        if (event->type() == QEvent::FocusOut &&
            static_cast<QFocusEvent *>(event)->reason() != Qt::PopupFocusReason)
            leave(static_cast<QFocusEvent *>(event)->reason());
        // A click on the closed field offers all choices, not just those that fit the present
        // text, and selects the text so that typing replaces it.
        if (event->type() == QEvent::MouseButtonRelease && !isListOpen() && !m_takesAnyText) {
            selectAll();
            openList({});
        }
    }
    return TextField::eventFilter(watched, event);
}

// The page owns the pop-up, so it would stay on the screen when only the field is hidden.
void ChoiceField::hideEvent(QHideEvent *event) {
    closeList();
    TextField::hideEvent(event);
}
