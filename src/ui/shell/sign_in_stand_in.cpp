#include "ui/shell/sign_in_stand_in.h"

#include "core/records/new_id.h"
#include "core/services/user_service.h"
#include "ui/theme/brand.h"
#include "ui/theme/sizes.h"
#include "ui/widgets/app_error.h"
#include "ui/widgets/button.h"
#include "ui/widgets/session.h"

namespace {

User administrator(Database &db) {
    for (const User &user : UserService::getAllUsers(db))
        if (user.isAdmin() && !user.password.isEmpty())
            return user;
    if (!UserService::claimAccount(db, "admin", newId()))
        throw Refusal("There is no administrator.");
    return *UserService::getUserByUsername(db, "admin");
}

} // namespace

SignInStandIn::SignInStandIn() {
    auto *layout = new QVBoxLayout(this);
    layout->setAlignment(Qt::AlignCenter);
    layout->setSpacing(Gap::sections);
    layout->addWidget(new BrandLockup);
    auto *button = new Button(Button::Kind::Filled, AppLocalizations::of().actionContinue());
    connect(button, &Button::clicked, this, [this] {
        change(this, &administrator,
               [this](const User &user) { Session::instance().navigateAfterAuth(this, user); });
    });
    layout->addWidget(button);
    setFocusProxy(button);
}
