/*
 * Stores settings in a test company and checks what the PDF code makes of them: number prefixes,
 * scales, pixel sizes, template and colour. Each test has its own TestCompany, checks the defaults
 * first, then stores values and fetches the settings anew.
 */
#include "documents/sales/pdf_generation_settings.h"
#include "support/test_company.h"

using SettingsService::setSetting;

namespace {

QString prefixes(const PdfGenerationSettings &settings) {
    QStringList all;
    for (const char *type : {"Invoice", "Quotation", "Receipt", "Credit Note", "Debit Note"})
        all.append(settings.prefixFor(type));
    return all.join(' ');
}

} // namespace

TEST(PdfGenerationSettings, prefixes) {
    TestCompany db;
    EXPECT_EQ(prefixes(PDFService::fetchPdfSettings(db)), "INV- INV- INV- CN- DN-");

    // Prefixes don't come back as stored: "A-" gains a dash, "Q--" and "D--" lose one, and a bare
    // "--" gives nothing, hence the two blanks in a row below. The blank receipt prefix falls back
    // to that of the invoice.
    setSetting(db, SettingKey::invoicePrefix, "A-");
    setSetting(db, SettingKey::quotationPrefix, " Q-- ");
    setSetting(db, SettingKey::receiptPrefix, "  ");
    setSetting(db, SettingKey::creditNotePrefix, "--");
    setSetting(db, SettingKey::debitNotePrefix, "D--");
    EXPECT_EQ(prefixes(PDFService::fetchPdfSettings(db)), "A-- Q- A--  D-");
}

TEST(PdfGenerationSettings, sizesAndTemplate) {
    TestCompany db;
    PdfGenerationSettings settings = PDFService::fetchPdfSettings(db);
    EXPECT_EQ(settings.logoSizePx, 90);
    EXPECT_EQ(settings.signatureSizePx, 50);
    EXPECT_EQ(settings.fontScale, 1);

    setSetting(db, SettingKey::pdfFontSize, PdfFontSize::large);
    setSetting(db, SettingKey::pdfCompanyNameFontSize, "small");
    // A size word that isn't known, next to a large general size, must still give a usable scale,
    // here 1.2.
    setSetting(db, SettingKey::pdfTotalsFontSize, "huge");
    setSetting(db, SettingKey::logoSize, LogoSize::xsmall);
    // No template is stored in this test, yet gridClassic is expected along with A5.
    setSetting(db, SettingKey::pageSize, PageSize::a5);
    setSetting(db, SettingKey::pdfThemeColor, "#2457C5");
    settings = PDFService::fetchPdfSettings(db);
    EXPECT_EQ(settings.companyNameScale, 0.9);
    EXPECT_EQ(settings.totalsScale, 1.2);
    EXPECT_EQ(settings.logoSizePx, 40);
    EXPECT_EQ(settings.invoiceTemplate, InvoiceTemplate::gridClassic);
    EXPECT_EQ(settings.themeColor, QColor("#2457C5"));
}
