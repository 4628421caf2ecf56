#include "ui/settings/app_information.h"

#include "ui/dialogs/legal_document_screen.h"
#include "ui/session/contact.h"
#include "ui/widgets/cards/flow_layout.h"
#include "ui/widgets/cards/section_card.h"
#include "ui/widgets/controls/button.h"
#include "ui/widgets/controls/label.h"

namespace {

constexpr int widestCard = 720;

void addFact(SectionCard *card, const QString &label, const QString &value) {
    auto *row = new QHBoxLayout;
    row->addWidget(new Label(label, Text::Control, Weight::Regular, &QvPalette::mutedText), 1);
    row->addWidget(new Label(value, Text::Control, Weight::Bold));
    card->content()->addLayout(row);
}

} // namespace

AppInformation::AppInformation() {
    const AppLocalizations &texts = AppLocalizations::of();
    auto *program = new SectionCard(texts.appInfoAppDetailsTitle());
    addFact(program, texts.appInfoAppNameLabel(), "Quorvanite");
    addFact(program, texts.appInfoVersionLabel(), programVersion);
    auto *maker = new SectionCard(texts.appInfoDeveloperTitle());
    addFact(maker, texts.appInfoDeveloperLabel(), "Brenk Labs");

    auto *buttons = new FlowLayout;
    const auto add = [&](const QString &text, const QString &icon, std::function<void()> action) {
        auto *button = new Button(Button::Kind::Outlined, text, icon);
        connect(button, &QPushButton::clicked, this, std::move(action));
        buttons->addWidget(button);
    };
    const auto legal = [&](const QString &title, const QString &file) {
        add(title, "description", [this, title, file] { LegalDocumentScreen::open(this, file, title); });
    };
    add(texts.dashboardSupportAction(), "mail", [this] { openContactOrTell(this, ContactChannel::support); });
    legal(texts.termsOfUseTitle(), "TERMS.md");
    legal(texts.privacyPolicyTitle(), "PRIVACY.md");
    legal(texts.aboutOpenSourceLicensesTitle(), "THIRD_PARTY_NOTICES.md");

    auto *inside = new QWidget;
    inside->setMaximumWidth(widestCard);
    auto *rows = new QVBoxLayout(inside);
    rows->setContentsMargins(0, 0, 0, 0);
    rows->setSpacing(Gap::cards);
    rows->addWidget(new Label(texts.appInfoTitle(), Text::Title));
    rows->addWidget(program);
    rows->addWidget(maker);
    rows->addLayout(buttons);
    auto *centre = new QHBoxLayout(this);
    centre->setContentsMargins(Gap::cards, Gap::cards, Gap::cards, Gap::cards);
    centre->addWidget(inside, 1, Qt::AlignTop);
}
