#include "ui/shell/terms_page.h"

#include "core/storage/disk/preferences.h"
#include "core/text/app_date.h"
#include "ui/dialogs/legal_document_screen.h"
#include "ui/theme/sizes.h"
#include "ui/widgets/cards/layouts.h"
#include "ui/widgets/controls/button.h"
#include "ui/widgets/overlays/app_error.h"
#include "ui/widgets/pages/page_header.h"
#include "ui/widgets/pages/page_stack.h"

namespace {

constexpr const char *acceptedVersionKey = "terms_accepted_version";
constexpr const char *acceptedAtKey = "terms_accepted_at";
constexpr const char *currentVersion = "2026-11-10.4";

} // namespace

TermsPage::TermsPage(std::function<void()> accepted) {
    const AppLocalizations &texts = AppLocalizations::of();
    QVBoxLayout *layout = rowsIn(this, 0);
    layout->addWidget(new PageHeader(texts.termsOfUseTitle()));
    layout->addWidget(legalText("TERMS.md"), 1);

    auto *buttons = new QHBoxLayout;
    buttons->setContentsMargins(Gap::cards, Gap::controls, Gap::cards, Gap::controls);
    auto *privacy = new Button(Button::Kind::Text, texts.privacyPolicyTitle());
    connect(privacy, &Button::clicked, this, [this] {
        LegalDocumentScreen::open(this, "PRIVACY.md", AppLocalizations::of().privacyPolicyTitle());
    });
    buttons->addWidget(privacy);
    buttons->addStretch();
    auto *accept = new Button(Button::Kind::Filled, texts.termsAcceptButton());
    connect(accept, &Button::clicked, this, [this, accepted = std::move(accepted)] {
        try {
            Preferences::write(acceptedVersionKey, currentVersion);
            Preferences::write(acceptedAtKey, AppDate::toText(AppDate::now()));
        } catch (const std::exception &error) {
            return AppError::show(this, QString::fromUtf8(error.what()));
        }
        accepted();
    });
    buttons->addWidget(accept);
    layout->addLayout(buttons);
    setFocusProxy(accept);
}

bool TermsPage::areAccepted() {
    return Preferences::read(acceptedVersionKey) == currentVersion;
}
