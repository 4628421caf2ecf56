/*
 * Lays out a row of action buttons that can fold into one menu, and derives what is visible from
 * three things: the folded state, the withheld texts and the added actions. Whatever changes one
 * of these ends in `showButtons`, which sets every button anew. The menus filter their entries
 * through `offered`, so a withheld action is missing there as well. An action is known by its
 * text, which therefore has to be unique and the same in `add` and `setOffered`.
 */
#include "ui/widgets/lists/header_actions.h"

#include <QBoxLayout>
#include <QShortcut>

namespace {

// In milliseconds. Work that ends sooner shows no ring.
constexpr int busyDelay = 150;

} // namespace

HeaderActions::HeaderActions(std::function<void()> refresh) : m_row(new QHBoxLayout(this)) {
    const AppLocalizations &texts = AppLocalizations::of();
    m_row->setContentsMargins(0, 0, 0, 0);
    m_row->setSpacing(Gap::tight);
    const ListEntry again{.text = texts.actionRefresh(), .icon = "refresh", .run = refresh};
    m_moreButton = new MenuButton(Button::Kind::Text, texts.commonMoreLabel(), "more_horiz",
                                  [this] { return offered(m_more); });
    m_moreButton->setToolTip(texts.invoiceMgmtMoreActionsTooltip());
    m_refresh = new Button(Button::Kind::Icon, again.text, again.icon);
    // Refresh isn't in `m_all`, so it is appended after the filter and can't be withheld.
    m_menu = new MenuButton(Button::Kind::Icon, texts.invoiceMgmtMoreActionsTooltip(), "more_vert",
                            [this, again] { return offered(m_all) + QList{again}; });
    for (Button *button : {m_moreButton, m_refresh, m_menu}) {
        button->setOnInk();
        m_row->addWidget(button);
    }
    connect(m_refresh, &QPushButton::clicked, this, refresh);
    auto *key = new QShortcut(Qt::Key_F5, this);
    key->setAutoRepeat(false);
    connect(key, &QShortcut::activated, this, refresh);

    m_busyPause.setSingleShot(true);
    m_busyPause.setInterval(busyDelay);
    connect(&m_busyPause, &QTimer::timeout, this, [this] { showBusy(true); });
    showButtons();
}

void HeaderActions::add(const ListEntry &action, Look look) {
    m_all.append(action);
    if (look == Look::InMenu) {
        m_more.append(action);
    } else {
        auto *button = new Button(look == Look::Icon ? Button::Kind::Icon : Button::Kind::Text, action.text,
                                  action.icon);
        button->setOnInk();
        connect(button, &QPushButton::clicked, this, action.run);
        // The buttons added so far stand first, so their number is the place before "More": the
        // third one goes to index 2.
        m_row->insertWidget(int(m_buttons.size()), button);
        m_buttons.append({action.text, button});
    }
    showButtons();
}

void HeaderActions::setOffered(const QString &text, bool offered) {
    // Removing first keeps a text in the list at most once, however often it is withheld.
    m_withheld.removeAll(text);
    if (!offered)
        m_withheld.append(text);
    showButtons();
}

QList<ListEntry> HeaderActions::offered(QList<ListEntry> actions) const {
    actions.removeIf([this](const ListEntry &action) { return m_withheld.contains(action.text); });
    return actions;
}

void HeaderActions::setFolded(bool folded) {
    m_folded = folded;
    showButtons();
}

void HeaderActions::showButtons() {
    // Without actions the menu would hold nothing but Refresh, so the row stays unfolded.
    const bool folded = m_folded && !m_all.isEmpty();
    for (const auto &[text, button] : m_buttons)
        button->setVisible(!folded && !m_withheld.contains(text));
    m_refresh->setVisible(!folded);
    m_moreButton->setVisible(!folded && !m_more.isEmpty());
    m_menu->setVisible(folded);
}

void HeaderActions::setBusy(bool busy) {
    if (!busy) {
        m_busyPause.stop();
        // A pause that is running isn't started again, or repeated calls would put the ring off
        // each time.
        showBusy(false);
    } else if (!m_busyPause.isActive()) {
        m_busyPause.start();
    }
}

void HeaderActions::showBusy(bool busy) {
    // Both get the state, since folding may swap one for the other while the work runs.
    m_refresh->setBusy(busy);
    m_menu->setBusy(busy);
}
