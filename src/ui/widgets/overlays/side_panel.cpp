/*
 * Works out the panel's rectangle from the page size whenever the overlay is arranged.
 */
#include "ui/widgets/overlays/side_panel.h"

#include "ui/theme/sizes.h"

namespace {

constexpr int leastWidth = 520;
constexpr int mostWidth = 680;
/// Narrower pages are covered from edge to edge.
constexpr int widePage = 750;

} // namespace

SidePanel::SidePanel(QWidget *asker, const QString &title) : DialogFrame(asker, title) {
    setClosesOnPressBeside(true);
}

QRect SidePanel::place(const QSize &page) {
    const QSize room(page.width() - 2 * Gap::cards, page.height() - 2 * Gap::cards);
    // A page 1400 wide gives 588; one of 1000 gives 420, raised to 520.
    const int width =
        page.width() < widePage ? room.width() : std::clamp(page.width() * 42 / 100, leastWidth, mostWidth);
    // `place` runs again at every resize, but the stretch must be added only once.
    if (!m_arranged)
        content()->addStretch();
    m_arranged = true;
    fit(width, room.height(), true);
    return {page.width() - Gap::cards - width, Gap::cards, width, room.height()};
}
