/*
 * Supplies the pictures of the settings sections, the help dialog and the first-run wizard. Most
 * entries write settings to the database, open the dashboard on one settings section and play a
 * step there; the helpers differ in which settings they store first. Settings have to be stored
 * before the window is built. The template sketches and the wizard need no stored data of their
 * own. Since the entries are functions, images are drawn and texts looked up only when a picture
 * is made.
 */
#include "core/company/company_details.h"
#include "steps.h"
#include "ui/session/session.h"
#include "ui/settings/appearance/sketch_view.h"
#include "ui/settings/appearance/template_catalog.h"
#include "ui/settings/invoices/invoice_settings.h"
#include "ui/settings/onboarding/onboarding_screen.h"
#include "ui/settings/settings_hub.h"
#include "ui/shell/dashboard_screen.h"

#include <QBuffer>
#include <QLineEdit>

namespace {

using Stored = QList<std::pair<SettingName, QString>>;
using namespace SettingKey;

constexpr QSize tall{1364, 1500};

// Writes each value as the raw text that the database keeps, without converting or checking it.
// Switches are therefore given as "true", and an unreadable value can be stored on purpose. When a
// key appears twice, the later entry is written last and wins.
void store(const Stored &settings) {
    onDatabase([settings](Database &db) {
        for (const auto &[setting, text] : settings)
            SettingsService::storeText(db, setting.key, text);
    });
}

// The user is set before the window exists, so that the screens are built for the right person.
// Callers that need certain settings must store them before coming here.
QWidget *settingsOn(SettingsSection section, Step step = {}, const User &user = owner) {
    Session::instance().setUser(user);
    QWidget *window = windowWith([section] {
        return new DashboardScreen(std::make_shared<int>(MainPage::Settings),
                                   std::make_shared<SettingsPlace>(SettingsPlace{section}));
    });
    return after(window, step);
}

// Gives a PNG as base64 text, the form in which the settings here hold pictures. The letters are
// half as tall as the image: 600 × 200 gives a font of 100 pixels. The format with an alpha
// channel keeps the background transparent.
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
    // Painting must have ended before the image is saved.
    painter.end();
    // The buffer need not be opened first; Qt's image writer opens a closed device itself.
    QBuffer file;
    picture.save(&file, "PNG");
    return file.data().toBase64();
}

// Opens the invoice settings at the part called `title`, with five custom fields defined and the
// batch number among the printed details. Entries in `more` come last, so they override the values
// set here.
QWidget *invoiceSection(const QString &title, const Stored &more = {}) {
    Stored settings{{customerCustomFieldDefs, InvoiceSettings::fieldDefsText({{"1", "Patient ID"},
                                                                              {"2", "Blood Group", 1, false},
                                                                              {"3", "Ward & Bed"},
                                                                              {"4", "Doctor"},
                                                                              {"5", "Insurer"}})},
                    {invoicePdfMetadataColumns, InvoiceSettings::printedDetailsText({"batchNumber"})}};
    // Every setting that starts as off is turned on, so that whatever depends on a switch appears
    // in the picture. Rows with any other initial value are left alone.
    for (const SettingRow &row : InvoiceSettings::rows())
        if (row.initial == "false")
            settings.append({Setting<bool>{row.key}, "true"});
    store(settings + more);
    return settingsOn(SettingsSection::Invoices, pressing(title));
}

// This overload only wraps the one above for the list. The title is read from the texts when the
// picture is made.
std::function<QWidget *()> invoiceSection(TextOf title) {
    return [title] { return invoiceSection((Texts::of().*title)()); };
}

// An empty list stores nothing, so the page then shows the settings as they are.
QWidget *appearance(const Stored &settings, Step step = {}) {
    store(settings);
    return settingsOn(SettingsSection::Pdf, step);
}

// Puts a large sketch of each catalogue template on one sheet, followed by one more of the thermal
// template in black.
QWidget *sketches() {
    auto *sheet = new QWidget;
    auto *grid = new QGridLayout(sheet);
    QList<TemplatePreviewSketch> all;
    for (const InvoiceTemplate shown : templateCatalog())
        all.append({.invoiceTemplate = shown, .accent = templateColor(shown), .large = true});
    all.append({InvoiceTemplate::thermal, Qt::black, true, true});
    // Four sketches go in a row: index 5 lands in row 1, column 1. The layout makes the sheet the
    // parent of each view, so deleting the sheet deletes them too.
    for (int index = 0; index < all.size(); ++index) {
        auto *view = new SketchView;
        view->setSketch(all[index]);
        grid->addWidget(view, index / 4, index % 4);
    }
    return sheet;
}

// Fills in a whole company whose details differ between pictures only by country and logo. The
// country is compared as exact text, so only "India" gets the drawn logo.
QWidget *company(const QString &country, Step step = {}) {
    // The logo is drawn while the capture is made, before the database work begins.
    onDatabase([country, logo = drawn({600, 600}, "P&S", Qt::darkRed)](Database &db) {
        // Reading first keeps the details that are not set below. `info` is replaced as a whole,
        // though, so any of its fields not named here falls back to its default.
        CompanyDetails details = CompanyDetails::read(db);
        details.info = {.name = "Patel & Sons Home Store",
                        .address = "12 Station Road\nAnand 388001",
                        .phone = "+91 98765 43210",
                        .email = "shop+bills@patel.example",
                        .gstin = "24ABCDE1234F1Z5",
                        .country = country};
        details.settings.set(companyLogo, country == "India" ? logo : "");
        details.upiIds = {{"Counter", "patel@bank", true}, {"", "asha@bank"}};
        details.bankAccounts = {{"Main Account", "Town Bank", "123456789012", "TOWN0001234"},
                                {"Savings", "Farmers Bank", "9988776655", "FARMDEFF", "SWIFT/BIC",
                                 "DE89370400440532013000", true}};
        details.store(db);
    });
    return settingsOn(SettingsSection::Company, step);
}

// Opens the wizard directly at one step, without going through those before it. The callback is
// empty, so finishing leads nowhere.
QWidget *wizard(OnboardingValues::Step step) {
    return windowWith([step] {
        return new OnboardingScreen(std::make_shared<OnboardingPlace>(OnboardingPlace{step}), [] {});
    });
}

// The overlay can be asked for only after the press, because that is what opens it. With nothing
// typed, the help shows its list unfiltered.
QWidget *help(const QString &typed) {
    return after(mainWindowOn(MainPage::Settings), [typed](QWidget &window) {
        press(window, Texts::of().dashboardSupportTooltip());
        Overlay::top(&window)->findChild<QLineEdit *>()->insert(typed);
    });
}

// Types three hex digits where the colours stored elsewhere here have six. It does so in every
// line edit of the window rather than looking for the colour field. Moving the focus each time
// also makes the previous field lose it.
void typeHalfAColor(QWidget &window) {
    for (QLineEdit *edit : window.findChildren<QLineEdit *>()) {
        edit->setFocus();
        edit->insert("#1A2");
    }
}

} // namespace

QList<Picture> settingsPictures() {
    using enum SettingsSection;
    return {
        {"settings-company", [] { return company("India"); }, laptop, true},
        {"settings-company-nepal", [] { return company("Nepal"); }, tall},
        {"settings-company-germany", [] { return company("Germany"); }, {800, 1900}},
        {"settings-company-address",
         [] { return company("India", pressing(&Texts::tooltipEditInLargerView<>)); }},
        {"settings-company-unreadable",
         [] {
             // The text breaks off inside a JSON list, so it cannot be parsed. It has to be stored
             // before the section opens and reads it.
             store({{upiIds, "[{"}});
             return settingsOn(Company);
         }},
        {"settings-invoices", invoiceSection(&Texts::invoiceSettingsSectionGeneral<>), laptop, true},
        {"settings-invoices-narrow", invoiceSection(&Texts::invoiceSettingsSectionGeneral<>), {1000, 1300}},
        {"settings-invoices-branding", invoiceSection(&Texts::invoiceSettingsSectionBranding<>)},
        {"settings-invoices-pictures",
         [] {
             // Both images go in as extra settings, on top of the fields and switches that the
             // helper stores.
             return invoiceSection(Texts::of().invoiceSettingsSectionBranding(),
                                   {{signatureImage, drawn({600, 200}, "A. Patel", Qt::darkBlue)},
                                    {watermarkImage, drawn({1200, 600}, "P&S", Qt::gray)}});
         },
         {1364, 900}},
        {"settings-invoices-tax", invoiceSection(&Texts::invoiceSettingsSectionTax<>)},
        {"settings-invoices-items", invoiceSection(&Texts::invoiceSettingsSectionItems<>)},
        {"settings-invoices-customer", invoiceSection(&Texts::invoiceSettingsSectionCustomer<>), tall},
        {"settings-invoices-columns", invoiceSection(&Texts::invoiceSettingsSectionColumns<>), tall},
        {"settings-invoices-fields", [] { return invoiceSection("Custom Fields"); }, {1600, 1200}},
        {"settings-invoices-sample",
         [] {
             // This goes straight to settingsOn, so the five sample fields and the switches of
             // invoiceSection are not stored for it. The preview is pressed after its part is
             // open.
             return settingsOn(Invoices,
                               pressing("Custom Fields") + pressing(&Texts::createInvoicePreviewLabel<>));
         }},
        {"settings-pdf", [] { return appearance({}); }, laptop, true},
        {"settings-pdf-narrow",
         [] { return appearance({}, pressing(&Texts::pdfSettingsSectionSizesLabel<>)); },
         {1000, 1700}},
        {"settings-pdf-a5",
         [] {
             return appearance({{pageSize, "a5"}, {pdfLandscape, "true"}});
         }},
        {"settings-pdf-a6",
         [] {
             return appearance({{pageSize, "a6"}, {pdfThemeColor, "#1A7D4C"}, {pdfFontSize, "large"}});
         }},
        {"settings-pdf-roll",
         [] {
             // Paper size and template are separate settings, so a receipt roll needs both.
             return appearance({{pageSize, "thermal80"}, {invoiceTemplate, "thermal"}});
         }},
        {"settings-pdf-wrong-color", [] { return appearance({}, typeHalfAColor); }},
        {"settings-pdf-picker",
         [] {
             return appearance({{pdfThemeColor, "#7A3B5E"}}, pressing(&Texts::pdfSettingsPickColorTooltip<>));
         },
         laptop, true},
        {"settings-sketches", sketches, {1364, 900}},
        {"settings-products", [] { return settingsOn(Products); }},
        {"settings-accessibility", [] { return settingsOn(Accessibility); }, laptop, true},
        {"settings-customize", [] { return settingsOn(Customize); }, laptop, true},
        {"settings-about", [] { return settingsOn(About); }},
        {"settings-ordinary-user", [] { return settingsOn(Company, {}, clerk); }, laptop, true},
        {"help-all", [] { return help({}); }},
        {"help-hits", [] { return help("udhaar"); }, laptop, true},
        {"help-one", [] { return help("forgot"); }},
        {"help-none", [] { return help("zebra"); }},
        {"wizard-company", [] { return wizard(OnboardingValues::Company); }, laptop, true},
        {"wizard-documents", [] { return wizard(OnboardingValues::Documents); }, laptop, true},
        {"wizard-purchases", [] { return wizard(OnboardingValues::Purchases); }, laptop, true},
    };
}
