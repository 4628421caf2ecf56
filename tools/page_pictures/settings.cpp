/*
 * Makes the pictures of the settings sections, the help panel, the template sketches and the setup
 * wizard. Most builders first write settings to the database through store(), then open the main
 * window on a section with settingsOn(), and last carry out some work in it, such as pressing
 * buttons or typing. The order matters, as a section shows what was stored before it was opened.
 * Labels are looked up inside the builders, in the language in use at that time.
 */
#include "core/company/company_details.h"
#include "pictures.h"
#include "steps.h"
#include "ui/session/session.h"
#include "ui/settings/appearance/sketch_view.h"
#include "ui/settings/appearance/template_catalog.h"
#include "ui/settings/invoices/invoice_settings.h"
#include "ui/settings/onboarding/onboarding_screen.h"
#include "ui/settings/settings_hub.h"
#include "ui/shell/dashboard_screen.h"
#include "ui/shell/main_pages.h"

#include <QBuffer>
#include <QLineEdit>

namespace {

using Stored = QList<std::pair<SettingName, QString>>;
using Work = std::function<void(QWidget &window)>;
using Message = QString (AppLocalizations::*)() const;
using Texts = AppLocalizations;
using namespace SettingKey;

// As wide as the ordinary laptop window but 1500 high, for sections that would otherwise need
// scrolling.
constexpr QSize tall{1364, 1500};

// Spares the callers the DatabaseHelper: they write their job for the Database inside it. The
// overload below passes its own job through here.
void store(std::function<void(Database &)> job) {
    onDatabase([job](DatabaseHelper &helper) { job(helper.database()); });
}

// Writes the texts as they are, in list order, so of two entries with the same key the later one
// stays. invoiceSection() relies on this when it appends the caller's settings.
void store(const Stored &settings) {
    store([settings](Database &db) {
        for (const auto &[setting, text] : settings)
            SettingsService::storeText(db, setting.key, text);
    });
}

// The user is set before the window is built, so the screen is created for that user type. Without
// work the window is returned as it is, since an empty function could not be called.
QWidget *settingsOn(SettingsSection section, Work work = {}, const QString &userType = "admin") {
    Session::instance().setUser({.id = "1", .username = "Asha Patel", .userType = userType});
    QWidget *window = windowWith([section] {
        return new DashboardScreen(std::make_shared<int>(MainPage::Settings),
                                   std::make_shared<SettingsPlace>(SettingsPlace{section}));
    });
    return work ? after(window, work) : window;
}

// Presses the buttons in the given order. A section's title therefore has to come before a button
// that belongs to that section.
Work pressing(const QStringList &names) {
    return [names](QWidget &window) {
        for (const QString &name : names)
            press(window, name);
    };
}

// Returns the PNG as Base64, because settings are stored as text. Letters are half as high as the
// picture, so a size of 600 x 200 gives 100 pixels, and the background stays transparent.
QString drawn(QSize size, const QString &text, const QColor &color) {
    QImage picture(size, QImage::Format_ARGB32);
    picture.fill(Qt::transparent);
    QPainter painter(&picture);
    QFont font = painter.font();
    font.setPixelSize(size.height() / 2);
    font.setItalic(true);
    painter.setFont(font);
    painter.setPen(color);
    painter.drawText(picture.rect(), Qt::AlignCenter, text);
    painter.end();
    QBuffer file;
    picture.save(&file, "PNG");
    return file.data().toBase64();
}

// Fills the invoice settings before opening them: five customer fields, one printed detail and the
// switches that are off at first. The title is then pressed to reach the wanted part.
QWidget *invoiceSection(const QString &title, const Stored &more = {}) {
    // "Blood Group" also sets the two values that the other fields leave at their defaults. "Ward
    // & Bed" contains an ampersand, which Qt buttons and labels with a buddy take as a shortcut
    // mark unless it is doubled.
    Stored settings{{customerCustomFieldDefs, InvoiceSettings::fieldDefsText({{"1", "Patient ID"},
                                                                              {"2", "Blood Group", 1, false},
                                                                              {"3", "Ward & Bed"},
                                                                              {"4", "Doctor"},
                                                                              {"5", "Insurer"}})},
                    {invoicePdfMetadataColumns, InvoiceSettings::printedDetailsText({"batchNumber"})}};
    // Only rows that start as "false" are switched on. Rows that start as "true" or hold another
    // kind of value keep what they have.
    for (const SettingRow &row : InvoiceSettings::rows())
        if (row.initial == "false")
            settings.append({Setting<bool>{row.key}, "true"});
    // The caller's settings come last and so win over the ones above.
    store(settings + more);
    return settingsOn(SettingsSection::Invoices, pressing({title}));
}

// Wraps the overload above in a builder. It keeps the method and not its text, so the title
// matches the button's label in the language of that moment.
std::function<QWidget *()> invoiceSection(Message title) {
    return [title] { return invoiceSection((Texts::of().*title)()); };
}

// An empty list stores nothing, so the section then shows the settings as they already are.
QWidget *appearance(const Stored &settings, Work work = {}) {
    store(settings);
    return settingsOn(SettingsSection::Pdf, work);
}

// Needs neither database nor main window: it lays the sketches out on a bare widget.
QWidget *sketches() {
    auto *sheet = new QWidget;
    auto *grid = new QGridLayout(sheet);
    QList<TemplatePreviewSketch> all;
    for (const InvoiceTemplate shown : templateCatalog())
        all.append({.invoiceTemplate = shown, .accent = templateColor(shown), .large = true});
    // Stands last, in black, with a fourth field set that the sketches above leave at its default.
    all.append({InvoiceTemplate::thermal, Qt::black, true, true});
    for (int index = 0; index < all.size(); ++index) {
        auto *view = new SketchView;
        view->setSketch(all[index]);
        // Four to a row: index 5 goes to row 1, column 1.
        grid->addWidget(view, index / 4, index % 4);
    }
    return sheet;
}

// The country is the only input that varies: it is stored with the company, and it decides whether
// there is a logo. For "Nepal" and "Germany" the logo is set to an empty text.
QWidget *company(const QString &country, Work work = {}) {
    // The logo is drawn while the lambda is being created, so the database job receives it
    // ready-made.
    store([country, logo = drawn({600, 600}, "P&S", Qt::darkRed)](Database &db) {
        // Reads the present details first, so that storing them again keeps what is not replaced
        // here.
        CompanyDetails details = CompanyDetails::read(db);
        details.info = {.name = "Patel & Sons Home Store",
                        .address = "12 Station Road\nAnand 388001",
                        .phone = "+91 98765 43210",
                        .email = "shop+bills@patel.example",
                        .gstin = "24ABCDE1234F1Z5",
                        .country = country};
        details.settings.set(companyLogo, country == "India" ? logo : "");
        // The second entry has no label, so the page also has to show an address without a name.
        details.upiIds = {{"Counter", "patel@bank", true}, {"", "asha@bank"}};
        // The first account leaves the name of its bank code to the default, the second gives
        // "SWIFT/BIC" and fills the fields after it as well.
        details.bankAccounts = {{"Main Account", "Town Bank", "123456789012", "TOWN0001234"},
                                {"Savings", "Farmers Bank", "9988776655", "FARMDEFF", "SWIFT/BIC",
                                 "DE89370400440532013000", true}};
        details.store(db);
    });
    return settingsOn(SettingsSection::Company, work);
}

// Opens the wizard directly at the given step, so the earlier ones need not be clicked through.
// The callback it receives does nothing.
QWidget *wizard(OnboardingValues::Step step) {
    return windowWith([step] {
        return new OnboardingScreen(std::make_shared<OnboardingPlace>(OnboardingPlace{step}), [] {});
    });
}

// Opens the help from the settings page and types into the first line edit of the topmost overlay.
// The press must have opened that overlay, and it must contain such a field, as neither is tested.
// An empty text leaves the search as it is.
QWidget *help(const QString &typed) {
    return after(mainWindowOn(MainPage::Settings), [typed](QWidget &window) {
        press(window, Texts::of().dashboardSupportTooltip());
        Overlay::top(&window)->findChild<QLineEdit *>()->insert(typed);
    });
}

// Goes through every line edit of the window, since the colour field is not singled out. insert()
// adds the four characters at the cursor or replaces a selection, and the last field keeps the
// focus.
void typeHalfAColor(QWidget &window) {
    for (QLineEdit *edit : window.findChildren<QLineEdit *>()) {
        edit->setFocus();
        edit->insert("#1A2");
    }
}

} // namespace

// The list is built once and lives on. Its builders run later and each stores what it needs, so
// settings written for one picture are not cleared by the table before the next.
const QList<Picture> &settingsPictures() {
    using enum SettingsSection;
    static const QList<Picture> all{
        {.name = "settings-company", .build = [] { return company("India"); }, .alsoSmall = true},
        {"settings-company-nepal", [] { return company("Nepal"); }, tall},
        {"settings-company-germany", [] { return company("Germany"); }, {800, 1900}},
        {.name = "settings-company-address",
         .build = [] { return company("India", pressing({Texts::of().tooltipEditInLargerView()})); }},
        {.name = "settings-company-unreadable",
         .build =
             [] {
                 // The text breaks off in the middle of a JSON list and cannot be parsed, so the
                 // section has to open with a value it cannot read.
                 store({{upiIds, "[{"}});
                 return settingsOn(Company);
             }},
        {.name = "settings-invoices",
         .build = invoiceSection(&Texts::invoiceSettingsSectionGeneral<>),
         .alsoSmall = true},
        {"settings-invoices-narrow", invoiceSection(&Texts::invoiceSettingsSectionGeneral<>), {1000, 1300}},
        {.name = "settings-invoices-branding",
         .build = invoiceSection(&Texts::invoiceSettingsSectionBranding<>)},
        {"settings-invoices-pictures",
         [] {
             // Hands over two drawn pictures as additional settings, so the branding part shows a
             // signature and a watermark that are already chosen.
             return invoiceSection(Texts::of().invoiceSettingsSectionBranding(),
                                   {{signatureImage, drawn({600, 200}, "A. Patel", Qt::darkBlue)},
                                    {watermarkImage, drawn({1200, 600}, "P&S", Qt::gray)}});
         },
         {1364, 900}},
        {.name = "settings-invoices-tax", .build = invoiceSection(&Texts::invoiceSettingsSectionTax<>)},
        {.name = "settings-invoices-items", .build = invoiceSection(&Texts::invoiceSettingsSectionItems<>)},
        {"settings-invoices-customer", invoiceSection(&Texts::invoiceSettingsSectionCustomer<>), tall},
        {"settings-invoices-columns", invoiceSection(&Texts::invoiceSettingsSectionColumns<>), tall},
        {"settings-invoices-fields", [] { return invoiceSection("Custom Fields"); }, {1600, 1200}},
        {.name = "settings-invoices-sample",
         .build =
             [] {
                 // Goes to settingsOn() directly, without the settings that invoiceSection() would
                 // store. The custom fields are opened first and the preview after them.
                 return settingsOn(Invoices,
                                   pressing({"Custom Fields", Texts::of().createInvoicePreviewLabel()}));
             }},
        {.name = "settings-pdf", .build = [] { return appearance({}); }, .alsoSmall = true},
        {"settings-pdf-narrow",
         [] { return appearance({}, pressing({Texts::of().pdfSettingsSectionSizesLabel()})); },
         {1000, 1700}},
        {.name = "settings-pdf-a5",
         .build =
             [] {
                 return appearance({{pageSize, "a5"}, {pdfLandscape, "true"}});
             }},
        {.name = "settings-pdf-a6",
         .build =
             [] {
                 return appearance({{pageSize, "a6"}, {pdfThemeColor, "#1A7D4C"}, {pdfFontSize, "large"}});
             }},
        {.name = "settings-pdf-roll",
         .build =
             [] {
                 // Sets paper and template together, so that the roll is shown with the template
                 // made for it.
                 return appearance({{pageSize, "thermal80"}, {invoiceTemplate, "thermal"}});
             }},
        {.name = "settings-pdf-wrong-color", .build = [] { return appearance({}, typeHalfAColor); }},
        {.name = "settings-pdf-picker",
         .build =
             [] {
                 // A colour is stored first, so the picker opens with a theme colour already
                 // chosen.
                 return appearance({{pdfThemeColor, "#7A3B5E"}},
                                   pressing({Texts::of().pdfSettingsPickColorTooltip()}));
             },
         .alsoSmall = true},
        {"settings-sketches", sketches, {1364, 900}},
        {.name = "settings-products", .build = [] { return settingsOn(Products); }},
        {.name = "settings-accessibility",
         .build = [] { return settingsOn(Accessibility); },
         .alsoSmall = true},
        {.name = "settings-customize", .build = [] { return settingsOn(Customize); }, .alsoSmall = true},
        {.name = "settings-about", .build = [] { return settingsOn(About); }},
        {.name = "settings-ordinary-user",
         .build = [] { return settingsOn(Company, {}, "user"); },
         .alsoSmall = true},
        {.name = "help-all", .build = [] { return help({}); }},
        {.name = "help-hits", .build = [] { return help("udhaar"); }, .alsoSmall = true},
        {.name = "help-one", .build = [] { return help("forgot"); }},
        {.name = "help-none", .build = [] { return help("zebra"); }},
        {.name = "wizard-company",
         .build = [] { return wizard(OnboardingValues::Company); },
         .alsoSmall = true},
        {.name = "wizard-documents",
         .build = [] { return wizard(OnboardingValues::Documents); },
         .alsoSmall = true},
        {.name = "wizard-purchases",
         .build = [] { return wizard(OnboardingValues::Purchases); },
         .alsoSmall = true},
    };
    return all;
}
