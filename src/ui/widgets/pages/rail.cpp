/*
 * Shows a list of checkable entries with one selected, and the column that holds such lists. A
 * click goes through setCurrent before `chosen` is emitted, so listeners already read the new
 * index from current; code that calls setCurrent causes no signal. The column scrolls its rows and
 * keeps the foot below them.
 */
#include "ui/widgets/pages/rail.h"

#include "ui/theme/draw.h"
#include "ui/theme/icons.h"
#include "ui/theme/sizes.h"
#include "ui/widgets/cards/layouts.h"
#include "ui/widgets/cards/scroll_area.h"
#include "ui/widgets/controls/painted_button.h"

class RailEntry : public PaintedButton {
public:
    RailEntry(const Rail::Entry &entry, Rail::Place place) : m_entry(entry), m_place(place) {
        // A single ampersand would mark a shortcut: "R&D" has to be passed as "R&&D". The label is
        // painted from m_entry, which stays unescaped.
        setText(QString(entry.label).replace('&', "&&"));
        setCheckable(true);
        setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Fixed);
        setCursor(Qt::PointingHandCursor);
    }

    void setShows(Rail::Shows shows) {
        m_shows = shows;
        update();
    }

    QSize sizeHint() const override {
        return {Height::field, std::max(Height::field, Fonts::lineHeight(Text::Body) + 2 * Gap::inner)};
    }

protected:
    void paintEvent(QPaintEvent *) override {
        const QvPalette &colors = BrenkTokens::of();
        // In an outer rail the checked entry gets the hover fill and bold text instead of the
        // blue.
        const bool blue = isChecked() && m_place == Rail::Place::Inner;
        QPainter painter(this);
        if (isChecked() || underMouse())
            Draw::box(painter, rect(), Corner::control, blue ? colors.tint : colors.hover);
        if (hasFocus())
            Draw::focusRing(painter, rect(), Corner::control);

        const bool alone = m_shows == Rail::Shows::Icons;
        const QColor color = blue ? colors.primary : colors.text;
        // An icon alone is centred: in an entry 60 wide, a frame of 24 would start at 18.
        int left = alone ? (width() - IconSize::frame) / 2 : Gap::controls;
        if (m_shows != Rail::Shows::Labels && !m_entry.icon.isEmpty()) {
            const QRect icon(left, (height() - IconSize::frame) / 2, IconSize::frame, IconSize::frame);
            Icons::paint(painter, m_entry.icon, icon, isChecked() ? color : colors.mutedText);
            left += IconSize::frame + Gap::inner;
        }
        const QFont &font = Fonts::font(Text::Body, isChecked() ? Weight::Bold : Weight::Regular);
        // This call also paints the label, so with icons alone the short circuit leaves the text
        // out.
        const bool cut = alone || Draw::elided(painter, rect().adjusted(left, 0, -Gap::inner, 0),
                                               m_entry.label, font, color);
        // Decided while painting, since whether the label is cut depends on the present width. A
        // label in full view gets no tooltip.
        setToolTip(cut ? m_entry.label : QString());
    }

private:
    const Rail::Entry m_entry;
    const Rail::Place m_place;
    Rail::Shows m_shows = Rail::Shows::Both;
};

Rail::Rail(const QList<Entry> &entries, Place place) {
    QVBoxLayout *rows = rowsIn(this, 0);
    for (const Entry &entry : entries) {
        auto *button = new RailEntry(entry, place);
        // The index is captured before the append below, so the first entry gets 0. A click can
        // uncheck the entry that is already selected; setCurrent checks it again.
        connect(button, &QAbstractButton::clicked, this, [this, index = int(m_entries.size())] {
            setCurrent(index);
            Q_EMIT chosen(index);
        });
        rows->addWidget(button);
        m_entries.append(button);
    }
}

void Rail::setCurrent(int index) {
    m_current = index;
    // Read before the proxy changes. If entry 0 has the focus and 2 is selected, the focus moves
    // on to 2.
    const bool hadFocus = isAncestorOf(QApplication::focusWidget());
    for (int i = 0; i < m_entries.size(); ++i)
        m_entries[i]->setChecked(i == index);
    // Out of range, value gives null: -1 unchecks every entry and removes the proxy.
    setFocusProxy(m_entries.value(index));
    if (hadFocus)
        setFocus();
}

void Rail::setEntryVisible(int index, bool visible) {
    // Unlike in setCurrent, the index must be in range. Hiding the selected entry doesn't change
    // the selection.
    m_entries[index]->setVisible(visible);
}

void Rail::setShows(Shows shows) {
    for (RailEntry *entry : m_entries)
        entry->setShows(shows);
}

void Rail::setCompact() {
    // The fixed height overrides the size hint. It is computed from the line height at the time of
    // the call and applies only to entries that exist, which are all made in the constructor.
    for (RailEntry *entry : m_entries)
        entry->setFixedHeight(std::max(Height::small, Fonts::lineHeight(Text::Body) + Gap::inner));
}

RailColumn::RailColumn(int width) : m_rows(new QVBoxLayout), m_foot(new QVBoxLayout) {
    setFixedWidth(width);
    auto *inside = new QWidget;
    auto *top = new QVBoxLayout(inside);
    top->setContentsMargins(Gap::inner, Gap::inner, Gap::inner, 0);
    top->addLayout(m_rows);
    top->addStretch(1);
    m_rows->setSpacing(Gap::inner);
    m_foot->setContentsMargins(Gap::inner, Gap::inner, Gap::inner, Gap::inner);
    m_foot->setSpacing(Gap::controls);

    auto *layout = new QVBoxLayout(this);
    // The free pixel on the right is where paintEvent draws the line; without it the children
    // would cover the line.
    layout->setContentsMargins(0, 0, 1, 0);
    layout->setSpacing(0);
    layout->addWidget(new ScrollArea(inside), 1);
    layout->addLayout(m_foot);
}

void RailColumn::paintEvent(QPaintEvent *) {
    QPainter(this).fillRect(width() - 1, 0, 1, height(), BrenkTokens::of().thinLine);
}
