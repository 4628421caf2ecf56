/*
 * Lets the user edit everything about the company on one page, backed by a single CompanyDetails
 * in m_typed. Fields write each change into it, and save() checks the numbers and stores a copy of
 * the whole. The caller shares m_typed, so typed input can outlast this screen; a screen that
 * finds it filled reads nothing from the database. The country decides some labels and whether the
 * FSSAI and IBAN fields are shown. buildDetails() must run before the other parts, which use the
 * name field and the IBAN cell that it sets.
 */
#include "ui/settings/company/company_info_screen.h"

#include "core/company/image_import_service.h"
#include "ui/session/state/company_state.h"
#include "ui/settings/choices/language_and_theme.h"
#include "ui/settings/choices/listed_fields.h"
#include "ui/settings/choices/logo_box.h"
#include "ui/settings/company/account_lists.h"
#include "ui/settings/panel_and_column.h"
#include "ui/settings/setting_controls.h"
#include "ui/settings/settings_parts.h"
#include "ui/theme/draw.h"
#include "ui/widgets/cards/layouts.h"
#include "ui/widgets/cards/section_card.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/controls/switch_row.h"
#include "ui/widgets/controls/toggles.h"
#include "ui/widgets/fields/long_text_dialog.h"
#include "ui/widgets/fields/text_area.h"
#include "ui/widgets/overlays/app_error.h"
#include "ui/widgets/pages/page_header.h"

namespace {

using namespace SettingKey;

constexpr int panelFrom = 760;
constexpr int logoSide = 180;
constexpr int addressLimit = 100;

// isLetterOrNumber() is also true for letters and digits of other scripts, so the code is limited
// to below 128: "e" passes and "é" doesn't, unless `signs` contains it.
bool isPlain(QChar character, QStringView signs) {
    return (character.unicode() < 128 && character.isLetterOrNumber()) || signs.contains(character);
}

// Commas, slashes and semicolons are allowed, so several numbers fit in one field. Letters are
// refused.
bool isOfPhone(QChar character) {
    return character.isSpace() || QStringView(u"0123456789+-(),/;").contains(character);
}

// Besides the signs of an address it allows commas, semicolons, slashes and spaces, so more than
// one address can be given.
bool isOfEmail(QChar character) {
    return isPlain(character, u"@._-+,;/ ");
}

// Unlike in an email field, spaces, commas and semicolons are refused here.
bool isOfWebsite(QChar character) {
    return isPlain(character, u":/.%-_?=&#~@+");
}

/// Shows a field's text centred, in at most two lines.
class NamePreview : public QWidget {
public:
    explicit NamePreview(const TextField *field) : m_field(field) {
        setFixedHeight(2 * Fonts::lineHeight(Text::Body));
        // The text is read from the field when painting, so a change only needs a repaint. The
        // field must live as long as this preview. qOverload picks the update() without arguments.
        connect(field, &TextField::textChanged, this, qOverload<>(&QWidget::update));
    }

protected:
    void paintEvent(QPaintEvent *) override {
        QPainter painter(this);
        const qreal side = Gap::tight / 2;
        Draw::elidedInTwoRows(painter, QRectF(rect()).adjusted(side, 0, -side, 0),
                              m_field->text().simplified(), Fonts::font(Text::Body, Weight::Bold),
                              BrenkTokens::of().text, Qt::AlignCenter);
    }

private:
    const TextField *m_field;
};

/// Leaves a gap at the end, to align the field with those that have a switch.
QWidget *withoutSwitch(QWidget *field) {
    auto *row = new QWidget;
    QHBoxLayout *columns = columnsIn(row, 0);
    columns->addWidget(field, 1);
    // Measures a temporary switch without text and adds the same gap that withPrintSwitch() puts
    // before its switch, so both kinds of row end their fields at the same place.
    columns->addSpacing(Gap::inner + Switch(QString()).sizeHint().width());
    return row;
}

SectionCard *card(const QString &title, const QList<QWidget *> &parts) {
    auto *made = new SectionCard(title);
    for (QWidget *part : parts)
        made->content()->addWidget(part);
    return made;
}

} // namespace

CompanyInfoScreen::CompanyInfoScreen(std::shared_ptr<std::optional<CompanyDetails>> typed,
                                     std::function<void()> onSaved)
    : SettingsForm(AppLocalizations::of().companyInfoAppBarTitle()),
      m_typed(std::move(typed)),
      m_onSaved(std::move(onSaved)) {
    header()->add(new LanguagePicker(ChoiceLook::TitleBar));
    header()->add(new ThemePicker(ChoiceLook::TitleBar));
    // Input from before is kept, such as when the pages are built again after a change of
    // language. Reading the database here would overwrite it.
    if (*m_typed) {
        showContent(buildContent());
        return;
    }
    // The stored details are put into m_typed before buildContent(), which fills the fields from
    // there.
    load(&CompanyDetails::read, [this](const CompanyDetails &stored) {
        *m_typed = stored;
        return buildContent();
    });
}

QWidget *CompanyInfoScreen::buildContent() {
    // Comes first because all of the build functions below use m_controls.
    m_controls = new SettingControls(this, details().settings);
    auto *column = new SettingsColumn;
    // Creates m_name, which buildLogo() passes to the preview, and sets m_withIban, which the bank
    // accounts read.
    column->rows()->addWidget(buildDetails());
    column->rows()->addWidget(buildBusinessType());
    column->rows()->addWidget(buildPayments());
    addSaveButton(AppLocalizations::of().actionSave(), [this] { save(); });
    return new PanelAndColumn({.column = column, .top = buildLogo()}, panelFrom);
}

TextField *CompanyInfoScreen::textField(QString CompanyInfo::*text, const QString &icon, const QString &label,
                                        int limit, bool (*allowed)(QChar)) {
    auto *field = new TextField(label, details().info.*text);
    field->setIcon(icon);
    // With a filter, the rule limits both the characters and the length; without one, only the
    // length.
    field->setRule(allowed ? TypingRule::allowed(allowed, limit) : TypingRule{limit});
    connect(field, &TextField::edited, this,
            [this, text](const QString &now) { details().info.*text = now; });
    return field;
}

QWidget *CompanyInfoScreen::withPrintSwitch(QWidget *field, SettingName printed, const QString &label) {
    const QString tip = AppLocalizations::of().tooltipShowOnInvoicePdf();
    // The tip is the same for each of these switches, so the field's label is put in front to tell
    // them apart by name.
    Switch *toggle = m_controls->bareSwitch(printed, label + ": " + tip);
    toggle->setToolTip(tip);
    auto *both = new QWidget;
    QHBoxLayout *row = columnsIn(both, Gap::inner);
    row->addWidget(field, 1);
    row->addLayout(SettingsParts::besideField(toggle));
    return both;
}

QWidget *CompanyInfoScreen::buildDetails() {
    using Info = CompanyInfo;
    const AppLocalizations &texts = AppLocalizations::of();
    m_name = textField(&Info::name, "business", texts.onboardingCompanyNameLabel(), companyNameLimit);
    // Numbers don't go through textField(), as that would cut them at the limit. Here the limit is
    // only checked by areAccountsRight() when saving.
    const auto number = [this](QString Info::*text, const QString &icon, const QString &label, int limit) {
        TextField *field = companyNumberField(details().info, text, label, limit);
        field->setIcon(icon);
        return field;
    };
    // This label and the next are left empty because they depend on the country; takeCountry()
    // sets them below.
    TextField *taxId = number(&Info::gstin, "receipt_long", {}, 50);
    TextField *pan = number(&Info::panNumber, "credit_card", {}, 20);
    TextField *fssai = number(&Info::fssaiCode, "restaurant", texts.companyInfoFssaiCodeLabel(), 14);
    fssai->setHint("12345678901234");
    QWidget *fssaiRow = withPrintSwitch(fssai, showFssai, texts.companyInfoFssaiCodeLabel());
    ChoiceField *country = countryField(details().info.country);
    TextField *phone = number(&Info::phone, "phone", texts.fieldPhoneLabel(), 60);
    // Only characters are restricted here. The limit of 60 stays with the check on saving, so a
    // long number isn't cut.
    phone->setRule(TypingRule::allowed(isOfPhone));
    phone->setHint("+91 9876543210");
    phone->setHelp(texts.companyInfoPhoneHelperText());
    TextField *email = textField(&Info::email, "email", texts.fieldEmailLabel(), 100, isOfEmail);
    TextField *website = textField(&Info::website, "language", texts.fieldWebsiteLabel(), 100, isOfWebsite);
    auto *address = new TextArea(texts.fieldAddressLabel(), 3, details().info.address);
    address->setIcon("location_on");
    address->setLimit(addressLimit);
    addLargerView(address, texts.fieldAddressLabel(), addressLimit);
    connect(address, &TextArea::textChanged, this,
            [this](const QString &now) { details().info.address = now; });

    QWidget *fields = SettingsParts::columns(
        {withPrintSwitch(m_name, showCompanyName, texts.onboardingCompanyNameLabel()), withoutSwitch(taxId),
         withPrintSwitch(pan, showPan, texts.fieldPanLabel() + '/' + texts.fieldTinLabel()), fssaiRow,
         withoutSwitch(country), withPrintSwitch(phone, showPhone, texts.fieldPhoneLabel()),
         withPrintSwitch(email, showEmail, texts.fieldEmailLabel()),
         withPrintSwitch(website, showWebsite, texts.fieldWebsiteLabel())});
    // Writes the country to the details and adapts the fields that depend on it. It captures the
    // fields by pointer, so they have to be created above.
    const auto takeCountry = [=, this] {
        details().info.country = country->value().toString();
        const CountryRules rules = CountryRules::of(details().info.country);
        taxId->setLabel(rules.taxIdLabel);
        pan->setLabel(rules.panLabel);
        pan->setHint(rules.panHint);
        // Only the row is hidden: a code typed earlier stays in the details, and
        // areAccountsRight() skips the field while it can't be seen.
        fssaiRow->setVisible(rules.hasFssai);
        // On a later change of country this makes the list of bank accounts build its lines again.
        // On the first run that list doesn't exist yet and reads the value when it is made.
        m_withIban.set(rules.hasIban);
    };
    // Needed once before any choice is made, or the tax fields would have no label and the rules
    // of the stored country wouldn't apply.
    takeCountry();
    connect(country, &ChoiceField::chosen, this, takeCountry);
    Label *caption = Label::note(texts.companyInfoShowOnPdfLabel());
    caption->setAlignment(Qt::AlignRight);
    return card(texts.companyInfoDetailsSectionLabel(),
                {caption, fields, withPrintSwitch(address, showAddress, texts.fieldAddressLabel())});
}

QWidget *CompanyInfoScreen::buildLogo() {
    const AppLocalizations &texts = AppLocalizations::of();
    auto *logo = new LogoBox(logoSide);
    // The box doesn't show a picked picture itself: picked() changes the setting, and this
    // callback brings the setting's text back to the box.
    m_controls->follow(logo, [=, this] { logo->setLogo(details().settings.text(companyLogo)); });
    connect(logo, &LogoBox::picked, this,
            [this](const QString &picture) { m_controls->set(companyLogo, picture); });
    auto *remove = new Button(Button::Kind::Text, texts.companyInfoRemoveLogoButton(), "delete");
    remove->setTone(Tone::Red);
    // An empty text stands for no logo, and it also makes the condition below hide this button.
    connect(remove, &Button::clicked, this,
            [this] { m_controls->set(companyLogo, "", SettingControls::Written::AtOnce); });
    m_controls->showWhile(remove,
                          [](const SettingTexts &values) { return !values.text(companyLogo).isEmpty(); });

    auto *name = new NamePreview(m_name);

    auto *all = new QWidget;
    auto *rows = new QVBoxLayout(all);
    rows->setContentsMargins(Gap::inner, Gap::inner, Gap::inner, Gap::inner);
    rows->setSpacing(Gap::inner);
    rows->addWidget(Label::groupHeading(texts.companyInfoLogoSectionLabel()));
    rows->addWidget(logo, 0, Qt::AlignHCenter);
    rows->addWidget(remove, 0, Qt::AlignHCenter);
    rows->addWidget(m_controls->switchRow(showLogo, {}, texts.companyInfoShowOnPdfLabel()));
    rows->addWidget(name);
    rows->addWidget(Label::note(ImageImportService::recommendation(texts, ImageKind::logo)));
    return all;
}

QWidget *CompanyInfoScreen::buildBusinessType() {
    const AppLocalizations &texts = AppLocalizations::of();
    // The second text of each pair is the value for the setting. It isn't translated, so the
    // choice doesn't depend on the language.
    return card(texts.companyInfoBusinessTypeSectionLabel(),
                {Label::note(texts.companyInfoBusinessTypeSubtitle()),
                 m_controls->segments(businessType, texts.companyInfoBusinessTypeTitle(),
                                      {{texts.labelProduct(), "product"},
                                       {texts.labelService(), "service"},
                                       {texts.labelBoth(), "both"}})});
}

QWidget *CompanyInfoScreen::buildPayments() {
    const AppLocalizations &texts = AppLocalizations::of();
    // Both lists keep references into details(), so the object in m_typed mustn't be replaced
    // while this content exists.
    return card(texts.companyInfoPaymentSettingsSectionLabel(),
                {m_controls->switchRow(showUpiQr, "qr_code", texts.companyInfoShowQrToggleTitle(),
                                       texts.companyInfoShowQrToggleSubtitle()),
                 Label::groupHeading(texts.companyInfoUpiAccountsSectionLabel()), upiIdList(details().upiIds),
                 m_controls->switchRow(showBankDetails, "account_balance",
                                       texts.companyInfoShowBankDetailsToggleTitle(),
                                       texts.companyInfoShowBankDetailsToggleSubtitle()),
                 Label::groupHeading(texts.companyInfoBankAccountsSectionLabel()),
                 bankAccountList(details().bankAccounts, m_withIban)});
}

void CompanyInfoScreen::save() {
    // One wrong number stops the whole save; the check has then marked it and moved the focus
    // there.
    if (!areAccountsRight(this))
        return;
    // The work gets a copy made at this moment, so typing on while it runs doesn't change what is
    // stored.
    store([written = details()](Database &db) { written.store(db); },
          [this] { AppError::showPlain(this, AppLocalizations::of().companyInfoSavedSuccessMessage()); },
          [window = window(), onSaved = m_onSaved] {
              // This callback captures the window and m_onSaved by value and not the screen, so it
              // touches none of the screen's members.
              refreshWindowTitle(window);
              onSaved();
          });
}
