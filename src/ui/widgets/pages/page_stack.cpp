/*
 * Keeps pages in a list whose last entry is the top page, each with the builder that can make it
 * again. Changes go through add, drop and showTop, so that list, widgets and focus stay in step.
 * Leaving goes through the guard of the page: back asks the top page, while askToLeaveAll works
 * its way down and brings a covered page into sight while it asks.
 */
#include "ui/widgets/pages/page_stack.h"

#include "ui/theme/icons.h"
#include "ui/theme/sizes.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/controls/reading_order.h"
#include "ui/widgets/pages/loaded_view.h"
#include "ui/widgets/pages/page_header.h"

#include <QKeyEvent>
#include <QMouseEvent>
#include <QShortcut>
#include <QTimer>

namespace {

/// A view that is still loading counts as a control: it passes the focus on to its content.
QWidget *firstControlOf(QWidget *page) {
    const QWidgetList stops = ReadingOrder::stopsIn(page);
    const QWidget *header = nullptr;
    for (QWidget *widget : ReadingOrder::widgetsIn(page)) {
        if (dynamic_cast<PageHeader *>(widget))
            header = widget;
        // The header itself is skipped as well as what it contains, so the back arrow isn't chosen
        // while there is a control below.
        if (header && header->isAncestorOf(widget))
            continue;
        if (stops.contains(widget) ||
            (qobject_cast<LoadedView *>(widget) && ReadingOrder::stopsIn(widget).isEmpty()))
            return widget;
    }
    // Reached when the only stops are in the header, or there are none; then the result is null.
    return stops.value(0);
}

} // namespace

struct PageStack::Entry {
    Builder builder;
    QWidget *page = nullptr;
    LeaveGuard guard;
    // What had the focus when this page was pushed. close gives the focus back to it, unless it
    // was deleted in the meantime.
    QPointer<QWidget> focusBelow;
    bool refusesBack = false;
};

PageStack::PageStack(QWidget *parent) : QStackedWidget(parent) {
    // As a shortcut, since a button that has the focus takes the arrow for itself.
    auto *arrow = new QShortcut(QKeySequence("Alt+Left"), this);
    connect(arrow, &QShortcut::activated, this, &PageStack::back);
}

PageStack::~PageStack() = default;

PageStack &PageStack::of(const QWidget *widget) {
    auto *stack = widget->window()->findChild<PageStack *>();
    Q_ASSERT(stack);
    return *stack;
}

void PageStack::push(Builder builder) {
    // Read before add, since building and inserting a page may move the focus.
    const QPointer<QWidget> focus = QApplication::focusWidget();
    add(std::move(builder));
    m_entries.back()->focusBelow = focus;
    showTop();
}

void PageStack::replace(const QWidget *page, Builder builder) {
    const Entry *old = entryOf(page);
    if (!old)
        return;
    add(std::move(builder));
    // Searched only after add, which may reallocate the vector and so invalidate iterators. `old`
    // stays valid, because the entry itself lies on the heap.
    const auto place = std::find_if(m_entries.begin(), m_entries.end(),
                                    [old](const auto &entry) { return entry.get() == old; });
    // With pages A, B, C and a new D, replacing B gives A, D, C, B; dropping the last leaves A, D,
    // C, and C stays on top.
    std::swap(*place, m_entries.back());
    drop(m_entries.end() - 1);
    showTop();
}

void PageStack::replaceAll(Builder builder) {
    // Added before the others are dropped, since showTop needs an entry.
    add(std::move(builder));
    while (m_entries.size() > 1)
        drop(m_entries.begin());
    showTop();
}

void PageStack::close(const QWidget *page) {
    const auto place = std::find_if(m_entries.begin(), m_entries.end(), [page](const auto &entry) {
        return entry->page == page || entry->page->isAncestorOf(page);
    });
    // The last page can't be closed: showTop reads the back of the list without a check.
    if (place == m_entries.end() || m_entries.size() == 1)
        return;
    // Copied out first, because drop destroys the entry.
    const QPointer<QWidget> focus = (*place)->focusBelow;
    drop(place);
    showTop();
    if (focus)
        focus->setFocus();
}

void PageStack::back() {
    if (!canGoBack())
        return;
    // The answer may come much later. If the page was deleted by then, the pointer is null and
    // nothing is closed.
    const QPointer<QWidget> page = m_entries.back()->page;
    m_entries.back()->guard.ask([this, page](bool mayLeave) {
        if (mayLeave && page)
            close(page);
    });
}

bool PageStack::shows(const QWidget *page) const {
    return entryOf(page);
}

bool PageStack::canGoBack() const {
    return m_entries.size() > 1 && !m_entries.back()->refusesBack;
}

void PageStack::refuseBack(const QWidget *page) {
    if (Entry *entry = entryOf(page))
        entry->refusesBack = true;
}

void PageStack::setLeaveQuestion(QWidget *page, LeaveGuard::Question question) {
    if (Entry *entry = entryOf(page))
        entry->guard.set(page, std::move(question));
}

void PageStack::askToLeaveAll(std::function<void()> leave) {
    askFrom(m_entries.size(), std::move(leave));
}

// Asks the entry at count - 1 and, after a yes, calls itself for the one below. With three pages
// it asks entries 2, 1 and 0, then calls `leave`.
void PageStack::askFrom(size_t count, std::function<void()> leave) {
    // Pages may have been closed while one was asking, so the count is cut to those left.
    count = std::min(count, m_entries.size());
    if (count == 0)
        return leave();
    const QPointer<QWidget> page = m_entries[count - 1]->page;
    // Shows below whether the answer came at once, in which case no page has to be brought
    // forward. returnToTop later reads the same flag through m_asking.
    const auto answered = std::make_shared<bool>(false);
    m_entries[count - 1]->guard.ask([here = QPointer(this), count, leave, answered](bool mayLeave) {
        *answered = true;
        if (!here)
            return;
        // After a no, the return to the top waits for the event loop, so the code that gave the
        // answer finishes first.
        if (mayLeave)
            here->askFrom(count - 1, leave);
        else
            QMetaObject::invokeMethod(here, &PageStack::returnToTop, Qt::QueuedConnection);
    });
    if (*answered || page == currentWidget())
        return;
    // Show the page that asks, although another one lies above it.
    const QPointer<QWidget> focus = page->focusWidget();
    setCurrentWidget(page);
    m_asking = answered;
    if (focus)
        focus->setFocus();
}

void PageStack::returnToTop() {
    // Without a page brought forward there is nothing to undo, and one whose question is still
    // open stays in sight.
    if (m_asking && *m_asking) {
        m_asking.reset();
        showTop();
    }
}

void PageStack::rebuild() {
    for (const auto &entry : m_entries) {
        QWidget *old = std::exchange(entry->page, buildPage(entry->builder));
        addWidget(entry->page);
        // Taken out of the stack, the page remains its child, so it is hidden and deleted
        // explicitly.
        removeWidget(old);
        old->hide();
        old->deleteLater();
    }
    if (!m_entries.empty())
        showTop();
}

// Keys arrive here only when the focused control has left them unhandled.
void PageStack::keyPressEvent(QKeyEvent *event) {
    if (event->key() == Qt::Key_Back)
        back();
    else
        QStackedWidget::keyPressEvent(event);
}

void PageStack::mousePressEvent(QMouseEvent *event) {
    if (event->button() == Qt::BackButton)
        back();
    else
        QStackedWidget::mousePressEvent(event);
}

PageStack::Entry *PageStack::entryOf(const QWidget *page) const {
    // Any widget inside a page finds its entry, but one in a separate window doesn't, as
    // isAncestorOf stops at windows. Null finds nothing.
    for (const auto &entry : m_entries)
        if (entry->page == page || entry->page->isAncestorOf(page))
            return entry.get();
    return nullptr;
}

void PageStack::add(Builder builder) {
    auto entry = std::make_unique<Entry>();
    // The entry is listed only after the builder has returned. Until then entryOf doesn't know the
    // page, so refuseBack or setLeaveQuestion called for it within the builder has no effect.
    entry->page = buildPage(builder);
    entry->builder = std::move(builder);
    addWidget(entry->page);
    m_entries.push_back(std::move(entry));
}

void PageStack::drop(std::vector<std::unique_ptr<Entry>>::iterator entry) {
    QWidget *page = (*entry)->page;
    removeWidget(page);
    page->hide();
    // Not at once: the page itself may have called this.
    page->deleteLater();
    m_entries.erase(entry);
}

void PageStack::showTop() {
    QWidget *page = m_entries.back()->page;
    setCurrentWidget(page);
    focusPage(page);
}

QWidget *buildPage(const PageStack::Builder &builder) {
    try {
        // If this throws, the caller still keeps the builder, so a later rebuild tries the page
        // again.
        return builder();
    } catch (const std::exception &error) {
        qWarning("A page could not be built: %s", error.what());
    }
    auto *panel = new QWidget;
    auto *layout = new QVBoxLayout(panel);
    layout->setAlignment(Qt::AlignCenter);
    layout->setSpacing(Gap::inner);
    auto *icon = new QLabel;
    icon->setPixmap(Icons::icon("error_outline").pixmap(IconSize::state));
    layout->addWidget(icon, 0, Qt::AlignHCenter);
    layout->addWidget(new Label("Something went wrong", Text::Heading), 0, Qt::AlignHCenter);
    layout->addWidget(Label::muted("Please restart the app."), 0, Qt::AlignHCenter);
    return panel;
}

void focusPage(QWidget *page) {
    // Qt may have focused a control of the new page already.
    if (page->focusProxy() || !page->isAncestorOf(QApplication::focusWidget()))
        page->setFocus();
    // A page that shows for the first time has its layout only now.
    QTimer::singleShot(0, page, [page] {
        QWidget *focus = page->window()->focusWidget();
        // Leaves the focus alone if the page is hidden or no longer holds it, if it is on a Tab
        // stop or a loading view, or if it belongs to another scope. A null focus fails the
        // ancestor test, so it is never dereferenced.
        if (!page->isVisible() || !page->isAncestorOf(focus) || focus->focusPolicy() & Qt::TabFocus ||
            qobject_cast<LoadedView *>(focus) || ReadingOrder::scopeOf(focus) != page->window())
            return;
        if (QWidget *first = firstControlOf(page))
            first->setFocus(Qt::OtherFocusReason);
    });
}
