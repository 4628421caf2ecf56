/*
 * Builds a static page: two cards of label and value rows for the program and its maker, with a
 * row of buttons below for support and the legal texts. The constructor does all the work, and
 * nothing is updated afterwards, so the page holds no state of its own. Rows go through addFact(),
 * buttons through two local lambdas.
 */
#include "ui/settings/app_information.h"

#include "ui/dialogs/legal_document_screen.h"
#include "ui/session/contact.h"
#include "ui/widgets/cards/flow_layout.h"
#include "ui/widgets/cards/section_card.h"
#include "ui/widgets/controls/button.h"
#include "ui/widgets/controls/label.h"

namespace {

// The label has stretch 1 and so takes the spare width, which pushes the bold value to the right
// edge of the card.
void addFact(SectionCard *card, const QString &label, const QString &value) {
    auto *row = new QHBoxLayout;
    row->addWidget(Label::muted(label, Text::Control), 1);
    row->addWidget(new Label(value, Text::Control, Weight::Bold));
    card->content()->addLayout(row);
}

} // namespace

AppInformation::AppInformation() : SettingsPage(AppLocalizations::of().appInfoTitle()) {
    const AppLocalizations &texts = AppLocalizations::of();
    auto *program = new SectionCard(texts.appInfoAppDetailsTitle());
    addFact(program, texts.appInfoAppNameLabel(), "Quorvanite");
    addFact(program, texts.appInfoVersionLabel(), programVersion);
    addFact(program, texts.appInfoLicenseLabel(), texts.termsOfUseTitle());
    auto *maker = new SectionCard(texts.appInfoDeveloperTitle());
    addFact(maker, texts.appInfoDeveloperLabel(), "Brenk Labs");

    auto *buttons = new FlowLayout;
    // Captures by reference, so it may be called only inside this constructor. The action is moved
    // into the connection, which ends with the page because `this` is its context.
    const auto add = [&](const QString &text, const QString &icon, std::function<void()> action) {
        auto *button = new Button(Button::Kind::Outlined, text, icon);
        connect(button, &QPushButton::clicked, this, std::move(action));
        buttons->addWidget(button);
    };
    // The click comes after the constructor has returned, so the inner lambda holds copies of
    // title and file name, not references.
    const auto legal = [&](const QString &title, const QString &file) {
        add(title, "description", [this, title, file] { LegalDocumentScreen::open(this, file, title); });
    };
    add(texts.dashboardSupportAction(), "mail", [this] { openContactOrTell(this, ContactChannel::support); });
    legal(texts.termsOfUseTitle(), "TERMS.md");
    legal(texts.privacyPolicyTitle(), "PRIVACY.md");
    legal(texts.aboutOpenSourceLicensesTitle(), "THIRD_PARTY_NOTICES.md");

    auto *column = new SettingsColumn;
    column->rows()->addWidget(program);
    column->rows()->addWidget(maker);
    column->rows()->addLayout(buttons);
    body()->addWidget(column, 1);
}
