/*
 * Shows the rows of a pop-up card and reports the one that the user chooses. The model and the
 * delegate hold references to the view's own `m_entries` and `m_look`, so `setEntries` assigns the
 * list first, then resets the model, and sets the highlight last because a reset clears it. Keys
 * and the pointer move the view's current index, and `choose` emits `chosen` for enabled rows.
 * `m_firstRow` keeps the preset highlight until the user acts, so that `chooseHighlighted` can
 * tell a preset from a decision. `placeAt` works on plain rectangles and needs no list.
 */
#include "ui/widgets/controls/entry_list.h"

#include "ui/theme/draw.h"
#include "ui/theme/icons.h"
#include "ui/theme/sizes.h"

#include <QAbstractListModel>
#include <QKeyEvent>
#include <QPainterPath>
#include <QStyledItemDelegate>

namespace {

class Entries : public QAbstractListModel {
public:
    Entries(const QList<ListEntry> &entries, QObject *parent)
        : QAbstractListModel(parent), m_entries(entries) {}

    int rowCount(const QModelIndex &parent) const override {
        return parent.isValid() ? 0 : int(m_entries.size());
    }

    QVariant data(const QModelIndex &index, int role) const override {
        const ListEntry &entry = m_entries[index.row()];
        if (role == Qt::DisplayRole)
            return entry.text;
        if (role == Qt::AccessibleDescriptionRole)
            return entry.line.isEmpty() ? entry.after : entry.line;
        return {};
    }

    // Without flags a disabled row can't become the view's current one, so typed letters pass over
    // it too.
    Qt::ItemFlags flags(const QModelIndex &index) const override {
        return m_entries[index.row()].enabled ? Qt::ItemIsEnabled | Qt::ItemIsSelectable : Qt::NoItemFlags;
    }

    void refresh() {
        beginResetModel();
        endResetModel();
    }

private:
    const QList<ListEntry> &m_entries;
};

bool hasLook(const ListEntry &entry, const EntryLook &look) {
    return look.paint && entry.value.isValid();
}

int rowHeight(const ListEntry &entry, const EntryLook &look) {
    const bool special = hasLook(entry, look);
    int text = Fonts::lineHeight(Text::Control);
    if (special || !entry.line.isEmpty())
        text += Fonts::lineHeight(Text::Small);
    const int least = special ? look.height : entry.line.isEmpty() ? Height::field : Height::bar;
    // A divided entry is one pixel taller, as true adds 1. If the lines were 20 and 16 high and
    // the tight gap 4, two lines would need 44, and the least height applies only above that.
    return std::max(least, text + 2 * Gap::tight) + entry.divided;
}

int widthOf(const QString &text, Text size) {
    // The gap belongs to the text, so an empty one takes no room at all.
    return text.isEmpty() ? 0 : Draw::textWidth(Fonts::font(size), text) + Gap::inner;
}

/// If one entry has an icon, all texts are indented alike.
int iconWidth(const QList<ListEntry> &entries) {
    const bool any =
        std::ranges::any_of(entries, [](const ListEntry &entry) { return !entry.icon.isEmpty(); });
    return any ? IconSize::frame + Gap::controls : 0;
}

int rowWidth(const ListEntry &entry, const EntryLook &look, int icon) {
    if (hasLook(entry, look))
        return look.width;
    const int text = std::max(widthOf(entry.text, Text::Control), widthOf(entry.line, Text::Small));
    return 2 * Gap::controls + icon + widthOf(entry.before, Text::Control) + text +
           widthOf(entry.after, Text::Small);
}

class EntryDelegate : public QStyledItemDelegate {
public:
    EntryDelegate(const QList<ListEntry> &entries, const EntryLook &look, QListView *view)
        : QStyledItemDelegate(view), m_entries(entries), m_look(look), m_view(view) {}

    QSize sizeHint(const QStyleOptionViewItem &, const QModelIndex &index) const override {
        // Only the height matters here: the view has no sideways scroll bar, and long texts are
        // elided.
        return {0, rowHeight(m_entries[index.row()], m_look)};
    }

    void paint(QPainter *painter, const QStyleOptionViewItem &option,
               const QModelIndex &index) const override {
        const ListEntry &entry = m_entries[index.row()];
        const QvPalette &colors = BrenkTokens::of();
        QRect row = option.rect;
        if (entry.divided) {
            painter->fillRect(row.x(), row.y(), row.width(), 1, colors.thinLine);
            // The line's pixel is taken off the row, so the highlight and the texts keep clear of
            // it.
            row.setTop(row.top() + 1);
        }
        if (index == m_view->currentIndex() && entry.enabled) {
            // Clip the highlight to the round corners of the card.
            QPainterPath card;
            card.addRoundedRect(m_view->viewport()->rect(), Corner::card - 1, Corner::card - 1);
            QPainterPath area;
            area.addRect(row);
            painter->setRenderHint(QPainter::Antialiasing);
            painter->fillPath(area.intersected(card), colors.tint);
        }

        if (hasLook(entry, m_look))
            return m_look.paint(*painter, row, entry);

        const QColor muted = entry.enabled ? colors.mutedText : colors.outline;
        const QColor color = entry.enabled ? colors.text : colors.outline;
        int x = row.x() + Gap::controls;
        if (!entry.icon.isEmpty()) {
            const QRect icon(x, row.y() + (row.height() - IconSize::frame) / 2, IconSize::frame,
                             IconSize::frame);
            Icons::paint(*painter, entry.icon, icon,
                         entry.red && entry.enabled ? colors[Tone::Red].text : muted);
        }
        x += iconWidth(m_entries);
        if (!entry.before.isEmpty()) {
            Draw::text(*painter, QRect(x, row.y(), row.width(), row.height()), entry.before,
                       Fonts::font(Text::Control), color);
            x += widthOf(entry.before, Text::Control);
        }
        const int after = widthOf(entry.after, Text::Small);
        // `right()` is the last pixel inside, so 1 is added: a row at 0 with a width of 200 ends
        // at 199 + 1.
        if (after)
            Draw::text(*painter, QRect(row.right() + 1 - Gap::controls - after, row.y(), after, row.height()),
                       entry.after, Fonts::font(Text::Small), muted, Qt::AlignRight | Qt::AlignVCenter);
        QRect text(x, row.y(), row.right() + 1 - x - Gap::controls - after, row.height());
        if (!entry.line.isEmpty()) {
            const int first = Fonts::lineHeight(Text::Control);
            const int second = Fonts::lineHeight(Text::Small);
            // Both lines are centred as one block: a row of 50 with lines of 20 and 16 leaves 14,
            // so the first starts 7 down.
            text.setTop(row.y() + (row.height() - first - second) / 2);
            text.setHeight(first);
            Draw::elided(*painter, text.translated(0, first), entry.line, Fonts::font(Text::Small), muted);
        }
        Draw::elided(*painter, text, entry.text, Fonts::font(Text::Control), color);
    }

private:
    const QList<ListEntry> &m_entries;
    const EntryLook &m_look;
    QListView *m_view;
};

} // namespace

// With "€" before, the text "Euro" and "EUR" after, this gives "€  Euro (EUR)".
QString ListEntry::shown() const {
    QString whole = before.isEmpty() ? text : before + "  " + text;
    if (!after.isEmpty())
        whole += " (" + after + ')';
    return whole;
}

EntryList::EntryList(QWidget *parent) : QListView(parent) {
    setModel(new Entries(m_entries, this));
    setItemDelegate(new EntryDelegate(m_entries, m_look, this));
    setFrameShape(QFrame::NoFrame);
    setMouseTracking(true);
    setEditTriggers(NoEditTriggers);
    setVerticalScrollMode(ScrollPerPixel);
    setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    QPalette palette;
    // What lies behind the list shows through.
    palette.setColor(QPalette::Base, Qt::transparent);
    setPalette(palette);
}

void EntryList::setEntries(const QList<ListEntry> &entries, int highlighted) {
    m_entries = entries;
    static_cast<Entries *>(model())->refresh();
    if (highlighted >= 0) {
        highlight(highlighted);
    } else {
        // A disabled hint above the first choice must stay visible.
        setAutoScroll(false);
        move(-1, 1);
        setAutoScroll(true);
        scrollToTop();
    }
    // This is -1 if no row could be highlighted.
    m_firstRow = currentIndex().row();
}

QSize EntryList::fullSize() const {
    QSize size(0, 0);
    const int icon = iconWidth(m_entries);
    for (const ListEntry &entry : m_entries)
        size = {std::max(size.width(), rowWidth(entry, m_look, icon)),
                size.height() + rowHeight(entry, m_look)};
    return size;
}

void EntryList::highlight(int row) {
    setCurrentIndex(model()->index(row, 0));
}

void EntryList::move(int from, int step) {
    // The search stops at the ends without wrapping round, and if it meets no enabled row the
    // highlight stays. A start of -1 or of the list's size takes in the first or the last row.
    for (int row = from + step; row >= 0 && row < m_entries.size(); row += step)
        if (m_entries[row].enabled)
            return highlight(row);
}

// A click beside the rows gives an invalid index, and a disabled row can still be clicked, so both
// are dropped here.
void EntryList::choose(const QModelIndex &index) {
    if (index.isValid() && m_entries[index.row()].enabled)
        Q_EMIT chosen(index.row());
}

bool EntryList::chooseHighlighted() {
    const QModelIndex index = currentIndex();
    if (!index.isValid() || index.row() == m_firstRow)
        return false;
    choose(index);
    return true;
}

void EntryList::keyPressEvent(QKeyEvent *event) {
    const int current = currentIndex().row();
    // A key that the list uses counts as the user's decision even if the highlight can't move, as
    // with Down on the last row. Unused keys and failed searches put the old value back.
    const int firstRow = std::exchange(m_firstRow, -1);
    switch (event->key()) {
    case Qt::Key_Down:
        return move(current, 1);
    case Qt::Key_Up:
        return move(current, -1);
    case Qt::Key_Home:
        return move(-1, 1);
    case Qt::Key_End:
        return move(int(m_entries.size()), -1);
    case Qt::Key_Return:
    case Qt::Key_Enter:
    case Qt::Key_Space:
        // A key held down doesn't choose again and again, but it is still used up.
        if (!event->isAutoRepeat())
            choose(currentIndex());
        return;
    default:
        break;
    }
    if (event->text().isEmpty() || !event->text()[0].isPrint()) {
        m_firstRow = firstRow;
        // Ignored, the key goes on to the parent widget.
        return event->ignore();
    }
    // The search begins behind the highlighted row, which may be the one that is meant.
    if (current == firstRow)
        setCurrentIndex({});
    keyboardSearch(event->text());
    // Nothing matched after the highlight was cleared, so it returns to its row; a `current` of -1
    // restores none.
    if (!currentIndex().isValid()) {
        setCurrentIndex(model()->index(current, 0));
        m_firstRow = firstRow;
    }
}

void EntryList::mouseMoveEvent(QMouseEvent *event) {
    const QModelIndex index = indexAt(event->pos());
    if (!index.isValid() || !m_entries[index.row()].enabled)
        return;
    // Even a move within the preset row makes it the user's own highlight.
    m_firstRow = -1;
    setCurrentIndex(index);
}

void EntryList::mouseReleaseEvent(QMouseEvent *event) {
    if (event->button() == Qt::LeftButton)
        choose(indexAt(event->pos()));
}

// All rectangles are in the page's coordinates. If the tight gap were 4 and the inner one 8, a
// control from 500 to 529 on a page of 600 would leave 58 below and 488 above, so a card of 200
// opens upwards at 296. A card that fits neither way is cut to the larger room. The width is
// limited before the clamp, which needs its lower bound not to exceed the upper one.
QRect placeAt(const QRect &control, QSize card, const QSize &page) {
    const int below = page.height() - control.bottom() - 1 - Gap::tight - Gap::inner;
    const int above = control.top() - Gap::tight - Gap::inner;
    const bool up = card.height() > below && above > below;
    card.setHeight(std::min(card.height(), up ? above : below));
    card.setWidth(std::min(card.width(), page.width() - 2 * Gap::inner));
    const int x = std::clamp(control.left(), Gap::inner, page.width() - Gap::inner - card.width());
    const int y = up ? control.top() - Gap::tight - card.height() : control.bottom() + 1 + Gap::tight;
    return {QPoint(x, y), card};
}
