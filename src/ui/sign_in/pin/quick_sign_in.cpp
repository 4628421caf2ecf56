/*
 * Lays out a wrapping row of user tiles under a small heading, followed by a divider that leads to
 * signing in with a password. A click on a tile hands that tile's user to the callback; no PIN is
 * asked for here. With no users, the heading and the divider are still shown.
 */
#include "ui/sign_in/pin/quick_sign_in.h"

#include "ui/theme/draw.h"
#include "ui/widgets/cards/flow_layout.h"
#include "ui/widgets/cards/layouts.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/controls/painted_button.h"
#include "ui/widgets/controls/user_avatar.h"

#include <QBoxLayout>

namespace {

constexpr int tileWidth = 72;
constexpr int radius = 26;

/// A user's picture over the name.
class UserTile : public PaintedButton {
public:
    explicit UserTile(const QString &username)
        : m_username(username), m_picture(Marks::userAvatar(username, radius)) {
        setAccessibleName(AppLocalizations::of().pinSignInAs(username));
        // The painted name is cut short when it is wider than the tile, so the tooltip gives it in
        // full.
        setToolTip(username);
        setCursor(Qt::PointingHandCursor);
    }

    // Adds up the rows that paintEvent() draws: a gap, the picture of 2 * 26 = 52 pixels, a gap,
    // the name and a last gap. A change to one needs the same change in the other.
    QSize sizeHint() const override {
        return {tileWidth, 2 * radius + Gap::tight + Fonts::lineHeight(Text::Small) + 2 * Gap::tight};
    }

protected:
    void paintEvent(QPaintEvent *) override {
        QPainter painter(this);
        m_picture.paint(painter, QRectF(width() / 2.0 - radius, Gap::tight, 2 * radius, 2 * radius), false);
        const int top = Gap::tight + 2 * radius + Gap::tight;
        Draw::elided(painter, QRectF(0, top, width(), Fonts::lineHeight(Text::Small)), m_username,
                     Fonts::font(Text::Small), BrenkTokens::of().text, Qt::AlignCenter);
        if (hasFocus())
            Draw::focusRing(painter, rect(), Corner::small);
    }

private:
    const QString m_username;
    const Mark m_picture;
};

QWidget *line() {
    auto *line = new QWidget;
    line->setFixedHeight(1);
    line->setAutoFillBackground(true);
    line->setBackgroundRole(QPalette::Mid);
    return line;
}

} // namespace

QuickSignIn::QuickSignIn(const QList<User> &users, std::function<void(const User &)> chosen) {
    const AppLocalizations &texts = AppLocalizations::of();

    QVBoxLayout *rows = rowsIn(this, Gap::tight);
    rows->addWidget(Label::muted(texts.pinQuickSignIn(), Text::Small), 0, Qt::AlignHCenter);

    auto *tiles = new FlowLayout(Gap::controls, Qt::AlignHCenter);
    for (const User &user : users) {
        auto *tile = new UserTile(user.username);
        // Both are captured by value, because a click comes long after the constructor's arguments
        // are gone.
        connect(tile, &UserTile::clicked, this, [user, chosen] { chosen(user); });
        tiles->addWidget(tile);
    }
    rows->addLayout(tiles);

    auto *end = new QHBoxLayout;
    end->setSpacing(Gap::controls);
    // Equal stretch on both lines keeps the words between them centred.
    end->addWidget(line(), 1);
    end->addWidget(Label::muted(texts.pinOrPassword(), Text::Small));
    end->addWidget(line(), 1);
    rows->addSpacing(Gap::inner);
    rows->addLayout(end);
}
