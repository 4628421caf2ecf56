/*
 * Builds the top of the dashboard: a panel with greeting and date, and a grid of tiles for quick
 * actions. The table quickActions gives one Tile per entry; a click hands the entry's action to
 * the callback, and TileGrid spreads the tiles over 7, 4 or 2 columns by its width. Tiles draw
 * themselves and keep references into the table, which is why it is static. The date is written
 * again after each load.
 */
#include "ui/dashboard/dashboard_head.h"

#include "core/text/formatters.h"
#include "ui/theme/draw.h"
#include "ui/theme/icons.h"
#include "ui/theme/sizes.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/controls/painted_button.h"

#include <QGridLayout>

namespace {

using Texts = AppLocalizations;

class InkPanel : public QWidget {
protected:
    void paintEvent(QPaintEvent *) override {
        QPainter painter(this);
        painter.setRenderHint(QPainter::Antialiasing);
        painter.setPen(BrenkTokens::of().inkLine);
        painter.setBrush(BrenkTokens::inkGradient(rect()));
        // Moved in by half a pixel, so that the outline lies fully inside the widget: at a width
        // of 100 its middle runs from 0.5 to 99.5.
        painter.drawRoundedRect(QRectF(rect()).adjusted(0.5, 0.5, -0.5, -0.5), Corner::card, Corner::card);
    }
};

// Without a shortcut the pointer stays null, which leaves the tile's second line to the label.
struct QuickAction {
    DashboardAction action;
    const char *icon;
    QString (Texts::*label)() const;
    const char *shortcut = nullptr;
};

// Shown in this order. The shortcut is only displayed and added to the accessible name; the tile
// itself binds no key.
const QuickAction quickActions[] = {
    {DashboardAction::quickBill, "bolt", &Texts::quickActionQuickBill<>},
    {DashboardAction::newInvoice, "receipt_long", &Texts::quickActionNewInvoice<>, "Ctrl+Q"},
    {DashboardAction::newQuotation, "request_quote", &Texts::quickActionNewQuotation<>},
    {DashboardAction::newReceipt, "payments", &Texts::quickActionNewReceipt<>},
    {DashboardAction::invoices, "folder_open", &Texts::quickActionInvoices<>},
    {DashboardAction::customers, "person_add", &Texts::quickActionCustomers<>},
    {DashboardAction::products, "inventory_2", &Texts::quickActionProducts<>}};

class Tile : public PaintedButton {
public:
    // Keeps a reference to the entry, so a temporary one must not be passed.
    explicit Tile(const QuickAction &entry) : m_entry(entry), m_label((Texts::of().*entry.label)()) {
        // The text is only painted, so assistive tools need it as a name, with the shortcut after
        // a comma.
        setAccessibleName(entry.shortcut ? m_label + ", " + entry.shortcut : m_label);
        setCursor(Qt::PointingHandCursor);
        // Together with the width of 0 in sizeHint() this leaves the width to the grid, so a long
        // label can't make its column wider than the others.
        setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Fixed);
    }

    // Has room for two lines of text even if a label needs only one, so all tiles are equally
    // high.
    QSize sizeHint() const override { return {0, textTop + 2 * Fonts::lineHeight(Text::Body) + Gap::tight}; }

protected:
    void paintEvent(QPaintEvent *) override {
        QPainter painter(this);
        const QvPalette &colors = BrenkTokens::of();
        const bool filled = m_entry.action == DashboardAction::quickBill;
        if (filled)
            Draw::box(painter, rect(), Corner::card, underMouse() ? colors.primaryHover : colors.primary);
        else
            Draw::box(painter, rect(), Corner::card, underMouse() ? colors.hover : colors.surface,
                      colors.thinLine);
        // The filled tile has its focus frame 2 pixels inside, in the color of its text, to stand
        // out from the fill.
        if (hasFocus() && filled)
            Draw::box(painter, rect().adjusted(2, 2, -2, -2), Corner::control, Qt::transparent,
                      colors.onPrimary, 2);
        else if (hasFocus())
            Draw::focusRing(painter, rect(), Corner::card);
        Icons::paint(painter, m_entry.icon,
                     QRectF((width() - IconSize::tile) / 2.0, Gap::cards, IconSize::tile, IconSize::tile),
                     filled ? colors.onPrimary : colors.primary);

        // The second line shows the keyboard shortcut, or the rest of a long label.
        const QFont &font = Fonts::font(Text::Body, Weight::Bold);
        const QRectF first(Gap::inner, textTop, width() - 2 * Gap::inner, Fonts::lineHeight(Text::Body));
        const QRectF second = first.translated(0, first.height());
        // Takes words off the end until the first line fits or one word is left. If "New sales
        // quotation" is too wide, `end` goes from 19 to 9, and the second line starts after that
        // space with "quotation". If all of it fits, nothing remains for the second line. Labels
        // with a shortcut aren't split, as that line is taken.
        qsizetype end = m_label.size();
        while (!m_entry.shortcut && Draw::textWidth(font, m_label.left(end)) > first.width() &&
               m_label.lastIndexOf(' ', end - 1) > 0)
            end = m_label.lastIndexOf(' ', end - 1);
        const QColor color = filled ? colors.onPrimary : colors.text;
        Draw::text(painter, first, m_label.left(end), font, color, Qt::AlignCenter);
        if (m_entry.shortcut)
            Draw::text(painter, second, m_entry.shortcut, Fonts::font(Text::Smallest), colors.mutedText,
                       Qt::AlignHCenter | Qt::AlignTop);
        else
            Draw::text(painter, second, m_label.mid(end + 1), font, color, Qt::AlignCenter);
    }

private:
    // Used for both the height and the painting; its first two parts must match where the icon is
    // drawn.
    static constexpr int textTop = Gap::cards + IconSize::tile + Gap::inner;

    const QuickAction &m_entry;
    const QString m_label;
};

class TileGrid : public QWidget {
public:
    explicit TileGrid(const QList<Tile *> &tiles) : m_tiles(tiles), m_grid(new QGridLayout(this)) {
        m_grid->setContentsMargins(0, 0, 0, 0);
        m_grid->setSpacing(Gap::controls);
        // One row for all tiles until the first resize event brings the real width.
        arrange(int(tiles.size()));
    }

protected:
    // With 7 tiles, 4 columns give rows of 4 and 3, and 2 columns give four rows.
    void resizeEvent(QResizeEvent *) override { arrange(width() >= 1000 ? 7 : width() >= 560 ? 4 : 2); }

private:
    void arrange(int columns) {
        // Stores the new number and compares the old one. Most resizes keep the number of columns
        // and so leave the layout alone. The initial 0 makes the first call go through.
        if (std::exchange(m_columns, columns) == columns)
            return;
        for (int i = 0; i < m_tiles.size(); ++i) {
            m_grid->removeWidget(m_tiles[i]);
            m_grid->addWidget(m_tiles[i], i / columns, i % columns);
            // Here `i` counts columns. Those no longer used go back to 0, or they would still
            // claim width: from 7 to 4 columns, this resets columns 4 to 6.
            m_grid->setColumnStretch(i, i < columns ? 1 : 0);
        }
    }

    const QList<Tile *> m_tiles;
    QGridLayout *const m_grid;
    int m_columns = 0;
};

} // namespace

QWidget *greetingPanel(Dashboard &dashboard) {
    const Texts &texts = Texts::of();
    // Asks for the current time at each call, so the labels don't keep the date on which the panel
    // was built.
    const auto today = [](const QString &pattern) {
        return AppFormatters::formatShortDate(AppDate::now(), pattern);
    };
    const auto muted = [](const QString &text) {
        return new Label(text, Text::Small, Weight::Regular, &QvPalette::inkMuted);
    };
    auto *panel = new InkPanel;
    auto *grid = new QGridLayout(panel);
    grid->setContentsMargins(Gap::cards, Gap::controls, Gap::cards, Gap::controls);
    grid->setVerticalSpacing(0);
    // The text column takes all spare width, which pushes the date to the right edge.
    grid->setColumnStretch(0, 1);
    grid->addWidget((new Label(texts.dashboardWelcomeBackMessage(dashboard.user.username), Text::Heading,
                               Weight::Bold, &QvPalette::inkText))
                        ->elided(),
                    0, 0);
    grid->addWidget(muted(texts.dashboardBusinessGlanceSubtitle())->elided(), 1, 0);
    Label *weekday = muted({});
    auto *day = new Label({}, Text::Control, Weight::Regular, &QvPalette::inkText);
    grid->addWidget(weekday, 0, 1, Qt::AlignRight);
    grid->addWidget(day, 1, 1, Qt::AlignRight);
    // Copies the label pointers and `today`, since the locals are gone when a later load calls
    // this.
    dashboard.follow(panel, [=] {
        weekday->setText(today("dddd"));
        day->setText(today(AppFormatters::dayPattern()));
    });
    return panel;
}

QWidget *quickActionTiles(const std::function<void(DashboardAction)> &onAction) {
    QList<Tile *> tiles;
    for (const QuickAction &entry : quickActions) {
        Tile *tile = tiles.emplaceBack(new Tile(entry));
        // Each tile holds its own copy of the callback, so the caller's may go out of scope.
        QObject::connect(tile, &Tile::clicked, tile, [onAction, action = entry.action] { onAction(action); });
    }
    // The tiles have no parent until the grid's layout takes them in; from then on they belong to
    // the TileGrid and are deleted with it.
    return new TileGrid(tiles);
}
