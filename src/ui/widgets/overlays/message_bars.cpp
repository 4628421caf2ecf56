/*
 * Stacks up to three message bars in one widget laid over a window. `of` finds or creates that
 * widget, `show` adds a `Bar`, and a bar leaves through its own `close`, whether a button, its
 * timer, its owner's end or a newer message causes it. `arrange` stacks the bars and finds a place
 * for them clear of important controls. While there are bars, an application-wide event filter
 * watches other widgets and starts `m_moved`, whose timeout arranges again.
 */
#include "ui/widgets/overlays/message_bars.h"

#include "ui/theme/draw.h"
#include "ui/theme/icons.h"
#include "ui/theme/sizes.h"
#include "ui/widgets/controls/button.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/overlays/dialog_frame.h"
#include "ui/widgets/overlays/kept_free.h"
#include "ui/widgets/overlays/overlay.h"

#include <QClipboard>
#include <QGraphicsDropShadowEffect>
#include <QScrollArea>

namespace {

constexpr int keptBars = 3;
constexpr int widestBar = 720;
/// Controls this close to the lower edge of the window count as the foot of its page.
constexpr int footHeight = 160;
constexpr int shownMs = 4000;
constexpr int errorShownMs = 8000;

struct LookOf {
    const char *icon;
    QColor (*fill)();
};

LookOf lookOf(Message::Look look) {
    switch (look) {
    case Message::Look::Success:
        return {"check_circle_outline", [] { return BrenkTokens::of()[Tone::Green].fill; }};
    case Message::Look::Error:
        return {"error_outline", [] { return BrenkTokens::of()[Tone::Red].fill; }};
    case Message::Look::Information:
        return {"info_outline", [] { return BrenkTokens::palette(false)[Tone::Grey].text; }};
    case Message::Look::Plain:
        break;
    }
    return {nullptr, [] { return BrenkTokens::of().ink; }};
}

/// What the sidebar leaves of the window.
QRect pageIn(const QWidget *window) {
    QRect page = window->rect();
    // setLeft() keeps the right edge, so a sidebar 200 wide in a window of 1200 leaves a page of
    // 1000. The class is matched by name, so renaming it would break this without a compile error.
    for (const QWidget *widget : window->findChildren<QWidget *>())
        if (widget->inherits("Sidebar") && widget->isVisible())
            page.setLeft(widget->mapTo(window, QPoint(widget->width(), 0)).x());
    return page;
}

/// The areas of the controls that no bar may cover, the lowest first.
QList<QRect> keptFree(const QWidget *window, const QWidget *bars) {
    QList<QRect> areas;
    // The page below a dialog can't be pressed, and its buttons would push the bar into the dialog.
    const bool hasDialog = std::ranges::any_of(window->findChildren<DialogFrame *>(), &QWidget::isVisible);
    for (const QWidget *control : window->findChildren<QWidget *>()) {
        const bool pressed = qobject_cast<const QAbstractButton *>(control) || control->inherits("DropDown");
        const bool marked = KeptFree::isMarked(control);
        if (!(pressed || marked) || !control->isVisible() || control->window() != window ||
            bars->isAncestorOf(control))
            continue;
        bool scrolls = false;
        bool inPager = false;
        bool inDialog = false;
        // The walk ends at the nearest overlay, so for a control in a dialog a scroll area counts
        // only if it lies inside that dialog.
        for (const QWidget *around = control; around && !inDialog; around = around->parentWidget()) {
            scrolls = scrolls || qobject_cast<const QScrollArea *>(around);
            inPager = inPager || around->inherits("Pager");
            inDialog = qobject_cast<const Overlay *>(around);
        }
        // The visible region leaves out what is scrolled away or clipped, so hidden parts don't
        // push the bars.
        const QRect area =
            control->visibleRegion().boundingRect().translated(control->mapTo(window, QPoint()));
        const bool inFoot = !hasDialog && area.bottom() > window->height() - footHeight;
        // Marked controls count anywhere. Others must stand still, or belong to a pager, and be in
        // an overlay or in the foot: in a window 800 high, that means ending below 640.
        if (marked || ((inPager || !scrolls) && (inDialog || inFoot)))
            areas.append(area);
    }
    // `arrange` moves the bars upwards past one area after the other, and each move can bring them
    // onto a higher one. In another order they could land on an area already passed.
    std::ranges::sort(areas, std::greater(), &QRect::bottom);
    return areas;
}

/// Whether a bar there would cover something else that can be clicked in the front dialog or menu: rows, and
/// buttons in content that scrolls.
bool coversOverlay(const QWidget *window, const QRect &place) {
    const Overlay *front = Overlay::top(window);
    return front && std::ranges::any_of(front->findChildren<QWidget *>(), [&](const QWidget *control) {
               const bool pressed = qobject_cast<const QAbstractButton *>(control) ||
                                    control->inherits("TableView") || control->inherits("EntryList");
               return pressed &&
                      control->visibleRegion().translated(control->mapTo(window, QPoint())).intersects(place);
           });
}

} // namespace

// One message with its buttons. It is a child of the stack and also listed in its `m_bars`, and
// `close` ends both.
class MessageBars::Bar : public QWidget {
public:
    Bar(Message message, MessageBars *bars) : QWidget(bars), m_message(std::move(message)), m_bars(bars) {
        const LookOf look = lookOf(m_message.look);
        auto *layout = new QHBoxLayout(this);
        layout->setContentsMargins(Gap::cards, Gap::inner, Gap::inner, Gap::inner);
        layout->setSpacing(Gap::controls);
        setMinimumHeight(Height::bar);

        if (look.icon) {
            auto *icon = new QLabel;
            icon->setPixmap(Icons::icon(look.icon, &QvPalette::inkText).pixmap(IconSize::frame));
            layout->addWidget(icon);
        }
        layout->addWidget(
            (new Label(m_message.text, Text::Control, Weight::Regular, &QvPalette::inkText))->wrapped(), 1);

        if (m_message.action)
            layout->addWidget(button({}, m_message.action->label, [this] {
                // Copied first, so the call doesn't depend on the bar, which is already due for
                // deletion by then.
                const std::function<void()> run = m_message.action->run;
                close();
                run();
            }));
        if (m_message.look == Message::Look::Error)
            layout->addWidget(button("content_copy", "Copy error",
                                     [this] { QApplication::clipboard()->setText(m_message.text); }));
        layout->addWidget(button("close", AppLocalizations::of().actionClose(), [this] { close(); }));

        auto *shadow = new QGraphicsDropShadowEffect(this);
        shadow->setBlurRadius(24);
        shadow->setOffset(0, 8);
        shadow->setColor(BrenkTokens::of().shadow);
        setGraphicsEffect(shadow);

        // The action may use the owner, so the bar must not outlast it.
        if (m_message.owner)
            connect(m_message.owner, &QObject::destroyed, this, [this] { close(); });
        const int usual = m_message.look == Message::Look::Error ? errorShownMs : shownMs;
        // 0 milliseconds stands for the usual time, which is 8 seconds for an error and 4 for the
        // rest. With the bar as its context, the timer does nothing once the bar is deleted.
        if (!m_message.stays)
            QTimer::singleShot(m_message.milliseconds ? m_message.milliseconds : usual, this,
                               [this] { close(); });
    }

    bool isAboutDocument() const { return m_message.aboutDocument; }
    bool stays() const { return m_message.stays; }
    const QString &text() const { return m_message.text; }

    void close() {
        // A closed bar lives until the event loop deletes it, so its timer or owner can still call
        // this. The second call finds it gone from the list and ends here.
        if (!m_bars->m_bars.removeOne(this))
            return;
        hide();
        // The call often comes from a click on one of the bar's own buttons, which must not be
        // deleted while it is handling that click.
        deleteLater();
        // Not at once: the owner may be part of a page that is just being deleted.
        m_bars->m_moved.start();
    }

protected:
    void paintEvent(QPaintEvent *) override {
        QPainter painter(this);
        const QvPalette &colors = BrenkTokens::of();
        // On a dark page a dark bar needs a border.
        const bool needsLine = colors.dark && m_message.look == Message::Look::Plain;
        Draw::box(painter, rect(), Corner::control, lookOf(m_message.look).fill(),
                  needsLine ? colors.outline : Qt::transparent);
    }

private:
    Button *button(const QString &icon, const QString &label, std::function<void()> run) {
        auto *made = new Button(icon.isEmpty() ? Button::Kind::Text : Button::Kind::Icon, label, icon);
        made->setOnInk();
        connect(made, &Button::clicked, this, std::move(run));
        return made;
    }

    const Message m_message;
    MessageBars *m_bars;
};

MessageBars::MessageBars(QWidget *window) : QWidget(window) {
    hide();
    // Each start() restarts the timer, so a burst of moves and resizes leads to one arrangement.
    m_moved.setSingleShot(true);
    connect(&m_moved, &QTimer::timeout, this, &MessageBars::arrange);
}

MessageBars &MessageBars::of(const QWidget *widget) {
    QWidget *window = widget->window();
    // A dialog may be a window of its own. Climbing through the parents leads to the outermost
    // window, so its messages join the same stack and outlive the dialog.
    while (window->parentWidget())
        window = window->parentWidget()->window();
    if (auto *bars = window->findChild<MessageBars *>(QString(), Qt::FindDirectChildrenOnly))
        return *bars;
    return *new MessageBars(window);
}

void MessageBars::show(Message message) {
    const auto same = std::find_if(m_bars.begin(), m_bars.end(),
                                   [&](const Bar *bar) { return bar->text() == message.text; });
    // A repeated text doesn't pile up: the old bar goes, and the new one starts at the end with
    // its full time.
    if (same != m_bars.end())
        (*same)->close();
    if (m_bars.size() >= keptBars) {
        // The oldest bar with a timer makes room. With a retry, A and B in the list, C drives out
        // A; if all three stay, the first one goes.
        const auto leaving =
            std::find_if(m_bars.begin(), m_bars.end(), [](const Bar *bar) { return !bar->stays(); });
        (leaving == m_bars.end() ? m_bars.first() : *leaving)->close();
    }
    auto *bar = new Bar(std::move(message), this);
    m_bars.append(bar);
    bar->show();
    // Installing the same filter again doesn't double it, so this can run for each message.
    // `arrange` removes it with the last bar.
    qApp->installEventFilter(this);
    arrange();
}

void MessageBars::clear() {
    while (!m_bars.isEmpty())
        m_bars.last()->close();
}

void MessageBars::clearAboutDocuments() {
    // The loop runs over a copy because close() takes bars out of `m_bars`.
    for (Bar *bar : QList(m_bars))
        if (bar->isAboutDocument())
            bar->close();
}

bool MessageBars::eventFilter(QObject *watched, QEvent *event) {
    switch (event->type()) {
    case QEvent::Show:
    case QEvent::Hide:
    case QEvent::Move:
    case QEvent::Resize:
        // Changes within the stack are left out: `arrange` causes them itself and would start the
        // timer again and again.
        if (watched->isWidgetType() && !isAncestorOf(static_cast<QWidget *>(watched)))
            m_moved.start();
        break;
    default:
        break;
    }
    return false;
}

void MessageBars::arrange() {
    setVisible(!m_bars.isEmpty());
    if (m_bars.isEmpty())
        return qApp->removeEventFilter(this);
    const QRect page = pageIn(parentWidget());
    const int width = std::min(page.width() - 2 * Gap::cards, widestBar);
    int height = 0;
    // `height` is the top of the next bar. After the loop it holds one gap too many, which is
    // taken off: bars of 50 and 70 come to 120 plus a single gap.
    for (Bar *bar : m_bars) {
        const int needed = std::max(bar->heightForWidth(width), bar->minimumHeight());
        bar->setGeometry(0, height, width, needed);
        height += needed + Gap::inner;
    }
    height -= Gap::inner;
    // Centred in the page, not the window: 720 wide in a page from 200 to 1200, it starts at 200 +
    // 140 = 340.
    QRect place(page.left() + (page.width() - width) / 2, page.height() - height - Gap::cards, width, height);
    for (const QRect &button : keptFree(parentWidget(), this))
        if (place.intersects(button) && button.top() - Gap::inner >= height)
            place.moveBottom(button.top() - Gap::inner - 1);
    // The top is used only if it is better: when both places would cover something in the front
    // overlay, the stack stays below.
    if (const QRect atTop(QPoint(place.x(), Gap::cards), place.size());
        coversOverlay(parentWidget(), place) && !coversOverlay(parentWidget(), atTop))
        place = atTop;
    setGeometry(place);
    // Overlays opened since the last arrangement would otherwise lie above the bars.
    raise();
}
