/*
 * Follows a loader and shows at most one of four views in the same place: the content, a progress
 * ring, an empty notice or a failure notice. State changes arrive in follow, which picks the view,
 * and showOnly swaps visibility, least height and focus. Until the first success a filter on the
 * whole application keeps input from the content.
 */
#include "ui/widgets/pages/loaded_view.h"

#include "ui/theme/draw.h"
#include "ui/theme/theme.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/controls/reading_order.h"

#include <QKeyEvent>

namespace {

/// Most answers come sooner: the old rows stay until then, and no ring flickers.
constexpr int ringDelay = 150;

/// Cuts the colon off "Failed to load invoices: " and the like: here the reason has its own line.
QString withoutReason(QString message) {
    // One character at a time, since spaces and colons may be mixed: "Failed: " loses the space
    // first, then the colon.
    while (!message.isEmpty() &&
           (message.back().isSpace() || message.back() == ':' || message.back() == u'：'))
        message.chop(1);
    return message;
}

QWidget *ringWithText() {
    auto *view = new QWidget;
    auto *rows = new QVBoxLayout(view);
    rows->setSpacing(Gap::controls);
    rows->addStretch(1);
    rows->addWidget(new ProgressRing, 0, Qt::AlignHCenter);
    rows->addWidget(Label::muted(AppLocalizations::of().commonLoadingDataMessage()), 0, Qt::AlignHCenter);
    rows->addStretch(1);
    return view;
}

} // namespace

LoadedView::LoadedView(Loader *loader, QWidget *content, const QString &failedTitle)
    : m_loader(loader),
      m_content(content),
      m_failedTitle(withoutReason(failedTitle)),
      m_ring(ringWithText()) {
    auto *layout = new QVBoxLayout(this);
    layout->setContentsMargins(0, 0, 0, 0);
    layout->addWidget(content);
    layout->addWidget(m_ring);
    m_ring->hide();
    content->hide();
    m_pause.setSingleShot(true);
    // Fires only if no other state arrives within the delay, because follow stops the timer first.
    connect(&m_pause, &QTimer::timeout, this, [this] { showOnly(m_ring); });
    connect(loader, &Loader::stateChanged, this, &LoadedView::follow);
    // Nothing is being loaded.
    if (loader->state() == Loader::State::Idle)
        showOnly(m_content);
    else
        follow(loader->state());
}

void LoadedView::setEmpty(const std::optional<NoticeText> &text) {
    if (m_empty) {
        if (m_empty->isAncestorOf(window()->focusWidget()))
            setFocus(Qt::OtherFocusReason);
        m_empty->hide();
        m_empty->deleteLater();
    }
    m_empty = nullptr;
    if (text) {
        m_empty = new Notice(*text);
        m_empty->hide();
        layout()->addWidget(m_empty);
    }
    // While loading or after a failure the new notice stays hidden; follow shows it through
    // stateView at the next success.
    if (m_loader->state() == Loader::State::Idle)
        showOnly(stateView());
}

void LoadedView::follow(Loader::State state) {
    m_pause.stop();
    switch (state) {
    case Loader::State::Loading:
        // This can run again after a failed first load. Qt keeps a single registration per filter
        // object, so one removal is enough.
        if (!m_answered)
            qApp->installEventFilter(this);
        // After a failure the ring comes at once, so Retry has a visible effect. Otherwise the
        // present view stays for the delay.
        if (m_failure)
            showOnly(m_ring);
        else
            m_pause.start(ringDelay);
        break;
    case Loader::State::Failed:
        if (m_failure)
            m_failure->deleteLater();
        m_failure = new Notice({.icon = "error_outline",
                                .title = m_failedTitle,
                                .line = m_loader->failureText(),
                                .button = AppLocalizations::of().actionRetry(),
                                .buttonIcon = "refresh",
                                .buttonKind = Button::Kind::Outlined,
                                .pressed = [this] { m_loader->retry(); }});
        layout()->addWidget(m_failure);
        showOnly(m_failure);
        break;
    case Loader::State::Idle:
        // Later loads no longer install the filter, so the content stays usable while it reloads.
        m_answered = true;
        qApp->removeEventFilter(this);
        // The loader calls back right after this signal, so the content is filled before it is painted.
        showOnly(stateView());
        break;
    }
}

// Makes `view` the visible one and takes the focus along. If a reload of the focused content
// fails, the focused widget is remembered and the focus goes to the first stop of the failure
// notice; after a successful retry it returns to that widget, or to the first stop if the widget
// was deleted.
void LoadedView::showOnly(QWidget *view) {
    QWidget *focus = window()->focusWidget();
    // isAncestorOf is also true for the widget itself, so a focus parked on this view by an
    // earlier call counts too.
    const bool holdsFocus = isAncestorOf(focus) && !view->isAncestorOf(focus);
    if (holdsFocus) {
        if (m_content->isAncestorOf(focus))
            m_focusBefore = focus;
        // Park the focus here, or Qt would give it to some other control.
        setFocus(Qt::OtherFocusReason);
    }
    view->setMinimumHeight(view == m_content ? 0 : m_leastHeight);
    for (QWidget *other : {m_content, m_ring, m_empty.data(), m_failure.data()})
        if (other)
            other->setVisible(other == view);
    // Deleted later, since the notice's own button may still be handling the click that led here.
    if (view != m_failure && m_failure) {
        m_failure->deleteLater();
        m_failure = nullptr;
    }
    if (!holdsFocus)
        return;
    if (QWidget *next =
            view == m_content && m_focusBefore ? m_focusBefore.data() : ReadingOrder::stopsIn(view).value(0))
        next->setFocus(Qt::OtherFocusReason);
}

bool LoadedView::eventFilter(QObject *watched, QEvent *event) {
    switch (event->type()) {
    case QEvent::KeyPress: {
        // These keys leave the view.
        const int key = static_cast<QKeyEvent *>(event)->key();
        if (key == Qt::Key_Escape || key == Qt::Key_Tab || key == Qt::Key_Backtab)
            return false;
        break;
    }
    case QEvent::InputMethod:
    case QEvent::MouseButtonPress:
    case QEvent::MouseButtonDblClick:
    case QEvent::ContextMenu:
        break;
    default:
        return false;
    }
    // The type is checked first: a filter on the application also sees objects that aren't
    // widgets, for which the cast would be wrong.
    return watched->isWidgetType() &&
           (watched == m_content || m_content->isAncestorOf(static_cast<QWidget *>(watched)));
}

void LoadedView::paintEvent(QPaintEvent *) {
    // Until the progress ring shows, there is nothing to draw the focus ring around.
    if (!hasFocus() || m_pause.isActive())
        return;
    QPainter painter(this);
    Draw::focusRing(painter, rect(), Corner::card);
}
