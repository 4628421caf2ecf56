/*
 * Leads through the setup of a company in steps, with one card on show at a time. The entered
 * values and the current step live in the shared `OnboardingPlace`, so a screen that gets a place
 * with values goes on from there without loading. Continue stores the step and only then shows the
 * next one. Skip and the last step both end in `finish`, which marks the onboarding as completed,
 * applies the stored formats and calls `m_onFinished`.
 */
#include "ui/settings/onboarding/onboarding_screen.h"

#include "core/company/company_details.h"
#include "core/company/image_import_service.h"
#include "ui/session/state/company_state.h"
#include "ui/settings/appearance/template_list.h"
#include "ui/settings/choices/language_and_theme.h"
#include "ui/settings/choices/listed_fields.h"
#include "ui/settings/choices/logo_box.h"
#include "ui/settings/invoices/sections.h"
#include "ui/settings/settings_parts.h"
#include "ui/widgets/cards/layouts.h"
#include "ui/widgets/cards/section_card.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/controls/switch_row.h"
#include "ui/widgets/fields/number_field.h"
#include "ui/widgets/overlays/app_error.h"
#include "ui/widgets/pages/page_header.h"

#include <QKeyEvent>
#include <QScrollBar>

namespace {

using namespace SettingKey;
using SettingsParts::columns;
using Step = OnboardingValues::Step;

constexpr int cardWidth = 780;
constexpr int logoSide = 140;

// `first` receives the focus whenever the card is given it, which is how `showStep` puts the
// cursor into the first field.
QWidget *stepCard(const QString &title, const QList<QWidget *> &parts, QWidget *first) {
    auto *card = new SectionCard;
    card->content()->setSpacing(Gap::cards);
    card->content()->addWidget((new Label(title, Text::Heading))->wrapped());
    for (QWidget *part : parts)
        card->content()->addWidget(part);
    card->setFocusProxy(first);
    return card;
}

} // namespace

OnboardingScreen::OnboardingScreen(std::shared_ptr<OnboardingPlace> place, std::function<void()> onFinished)
    : SettingsForm(AppLocalizations::of().loginSetupTitle()),
      m_place(std::move(place)),
      m_onFinished(std::move(onFinished)) {
    // Values that are already in the place may hold input that isn't stored yet, so they are used
    // as they are and not read again.
    if (m_place->values) {
        showContent(buildContent());
        return;
    }
    load(&OnboardingValues::read, [this](const OnboardingValues &stored) {
        m_place->values = stored;
        return buildContent();
    });
}

QWidget *OnboardingScreen::buildContent() {
    m_column = new SettingsColumn(cardWidth);
    auto *content = new QWidget;
    QVBoxLayout *rows = rowsIn(content, 0);
    rows->addWidget(m_column, 1);
    auto *foot = new QHBoxLayout;
    foot->setContentsMargins(Gap::cards, Gap::inner, Gap::cards, Gap::cards);
    foot->addWidget(buildButtons());
    rows->addLayout(foot);
    // Needs the column and the buttons created above, and sets `m_step`, which the next line uses.
    showStep(m_place->step);
    content->setFocusProxy(m_step);
    return content;
}

QWidget *OnboardingScreen::buildButtons() {
    const AppLocalizations &texts = AppLocalizations::of();
    m_back = new Button(Button::Kind::Outlined, texts.actionBack(), "arrow_back");
    auto *skip = new Button(Button::Kind::Text, texts.actionSkip());
    m_next = new Button(Button::Kind::Filled, texts.actionContinue());
    m_next->setArrow("arrow_forward");
    // Going back stores nothing; the input stays in the place. It is refused while `finish` is
    // running or a number is invalid. The button is hidden in the first step, so the step can't
    // fall below 0.
    connect(m_back, &Button::clicked, this, [this] {
        if (!m_saving.isActive() && areNumbersRight(this))
            showStep(m_place->step - 1);
    });
    // Ends the whole setup and not just this step. The input of the current step isn't stored, but
    // steps that were left with Continue have been.
    connect(skip, &Button::clicked, this, [this] { finish(false); });
    connect(m_next, &Button::clicked, this, &OnboardingScreen::goOn);

    auto *buttons = new QWidget;
    buttons->setMaximumWidth(cardWidth);
    QHBoxLayout *row = columnsIn(buttons);
    row->addWidget(m_back);
    row->addStretch(1);
    row->addWidget(skip);
    row->addWidget(m_next);
    return buttons;
}

QWidget *OnboardingScreen::companyStep(SettingControls &controls) {
    const AppLocalizations &texts = AppLocalizations::of();
    // The lambdas below keep this reference and write through it, so the values in the place must
    // not be removed while the card exists.
    OnboardingValues &values = *m_place->values;
    auto *name = new TextField(texts.onboardingCompanyNameLabel(), values.companyName);
    name->setIcon("business");
    name->setLimit(companyNameLimit);
    connect(name, &TextField::edited, this, [&values](const QString &text) { values.companyName = text; });
    ChoiceField *country = countryField(values.country);
    connect(country, &ChoiceField::chosen, this,
            [&values](const QVariant &chosen) { values.country = chosen.toString(); });

    auto *logo = new LogoBox(logoSide);
    // A picked logo takes a detour: it is set in the controls, and the box then shows what the
    // values hold. The picture on show thus can't differ from the one that will be stored.
    controls.follow(logo, [logo, &controls] { logo->setLogo(controls.values().text(companyLogo)); });
    connect(logo, &LogoBox::picked, &controls,
            [&controls](const QString &picture) { controls.set(companyLogo, picture); });
    auto *withAdvice = new QWidget;
    QHBoxLayout *row = columnsIn(withAdvice, Gap::cards);
    row->addWidget(logo);
    row->addWidget(Label::note(ImageImportService::recommendation(texts, ImageKind::logo)), 1);

    constexpr int leastChoice = 300;
    return stepCard(
        texts.companyInfoAppBarTitle(),
        {columns({new LanguagePicker(ChoiceLook::Form), new ThemePicker(ChoiceLook::Form)}, leastChoice),
         columns({name, country}), withAdvice},
        name);
}

QWidget *OnboardingScreen::documentsStep(SettingControls &controls) {
    QList<QWidget *> fields{controls.bind(currencyField(), currency),
                            controls.bind(dateFormatField(), dateFormat),
                            InvoiceSections::taxRateField(controls)};
    // Once the starting number is locked, a field for it would be of no use, so it is left out.
    if (!controls.values().isLocked(invoiceStartingNumber))
        fields.append(InvoiceSections::startingNumberField(controls));
    return stepCard(
        AppLocalizations::of().invoiceSettingsAppBarTitle(),
        {columns(fields), InvoiceSections::leadingZerosSwitch(controls), new TemplateList(controls)},
        fields.first());
}

QWidget *OnboardingScreen::purchasesStep(SettingControls &controls) {
    const AppLocalizations &texts = AppLocalizations::of();
    SwitchRow *purchases =
        controls.switchRow(enablePurchaseBillsAndSuppliers, "shopping_cart",
                           texts.settingsPurchaseBillsTitle(), texts.dashboardPurchaseBannerSubtitle());
    return stepCard(texts.navPurchaseBills(), {purchases}, purchases);
}

void OnboardingScreen::showStep(int step) {
    // The step is the index here and in the list of settings below, so the order must match the
    // values of `Step`.
    constexpr QWidget *(OnboardingScreen::*builders[])(SettingControls &) = {
        &OnboardingScreen::companyStep, &OnboardingScreen::documentsStep, &OnboardingScreen::purchasesStep};
    m_place->step = Step(step);
    // Each card gets controls of its own for the settings of its step. They belong to the screen
    // while the card is being built and then to the card, so they are deleted along with it.
    auto *controls = new SettingControls(this, m_place->values->settings[step]);
    const auto build = builders[step];
    QWidget *card = (this->*build)(*controls);
    controls->setParent(card);
    if (QWidget *old = std::exchange(m_step, card)) {
        // `deleteLater` leaves the card in existence until the event loop runs again, so it is
        // hidden at once to not appear together with the new one.
        old->hide();
        old->deleteLater();
    }
    m_column->rows()->addWidget(card);
    card->show();
    m_back->setVisible(step > 0);
    // Steps count from 0, so the number shown is one higher: step 1 reads as 2.
    header()->setLine(QString("%1 / %2").arg(step + 1).arg(Step::stepCount));
    card->setFocus(Qt::TabFocusReason);
    m_column->verticalScrollBar()->setValue(0);
}

void OnboardingScreen::goOn() {
    const Step step = m_place->step;
    // Invalid fields are corrected first: in the next step, the user wouldn't see that another value was
    // stored.
    if (!takeChoices() || !areNumbersRight(this))
        return;
    // The last step isn't stored here, because `finish` stores it in the same change that
    // completes the onboarding.
    if (step == Step::Purchases)
        return finish(true);
    // Both the values and the step are copied at the press. The next step appears only in the
    // callback, so a failed store leaves the user where the input can still be corrected.
    store([values = *m_place->values, step](Database &db) { values.store(db, step); },
          [this, step] {
              refreshWindowTitle(this);
              showStep(step + 1);
          });
}

void OnboardingScreen::finish(bool withStep) {
    // Without a token, an earlier call is still at work, so a second press of Skip or Continue
    // does nothing. The callback holds a copy of the token until the work is done.
    const ActionGuard::Token token = m_saving.start();
    if (!token)
        return;
    change(
        this,
        [withStep, values = *m_place->values, step = m_place->step](Database &db) {
            if (withStep)
                values.store(db, step);
            completeOnboarding(db);
            // Read after the writes, so that the state passed to the callback includes what was
            // just stored.
            return CompanyState::read(db);
        },
        [this, token](const CompanyState &stored) {
            // Formats and the purchases setting are put in force before `m_onFinished`, so that
            // whatever it opens already finds the new values.
            AmountFormat::setStyle(stored.amountSeparator);
            AppFormatters::setDatePattern(stored.datePattern);
            stateCells().enablePurchaseBillsAndSuppliersProvider.set(stored.enablePurchaseBillsAndSuppliers);
            m_onFinished();
        });
}

// Enter moves the focus to the button and doesn't press it, so that pressing Enter twice doesn't skip a step.
void OnboardingScreen::keyPressEvent(QKeyEvent *event) {
    // `m_step` is set after the buttons have been created, so once there is a step, `m_next`
    // exists too. Before that, while the values are loading, Enter is handled by the base class.
    if (!m_step || (event->key() != Qt::Key_Return && event->key() != Qt::Key_Enter))
        SettingsForm::keyPressEvent(event);
    else
        m_next->setFocus(Qt::TabFocusReason);
}
