/*
 * Collects what the documents need to know from the settings into one PdfGenerationSettings value,
 * so that layouts can work without the database. The stored settings are loaded once and each
 * value is read from that set; company information and number prefixes are fetched from the
 * database separately. On the way, choices become usable values: sizes turn into points, font
 * choices into factors and stored pictures into images. Later, prefixFor picks among the prefixes
 * that were fetched here.
 */
#include "documents/sales/pdf_generation_settings.h"

#include "core/company/company_info_service.h"
#include "core/records/document_type.h"
#include "core/sales/invoice_number_service.h"
#include "core/text/app_localizations.h"
#include "documents/stored_picture.h"

#include <QColor>

namespace {

// The enum's value is the index, so the table must have an entry for each LogoSize, in the same
// order. A value of 1 gives 60. A new size without an entry would read past the end of the array.
double points(LogoSize size) {
    constexpr double sizes[] = {40, 60, 90, 120};
    return sizes[int(size)];
}

// The same rule holds here for SignatureSize: its values must run from 0 to 2, and 2 gives 70.
double points(SignatureSize size) {
    constexpr double sizes[] = {35, 50, 70};
    return sizes[int(size)];
}

} // namespace

// Types that aren't named here fall through to the invoice prefix, so a new type that needs its
// own prefix must be added before the last line.
QString PdfGenerationSettings::prefixFor(const QString &type) const {
    if (type == DocumentType::creditNote)
        return creditNotePrefix;
    if (type == DocumentType::debitNote)
        return debitNotePrefix;
    if (type == DocumentType::quotation)
        return quotationPrefix;
    return type == DocumentType::receipt ? receiptPrefix : invoicePrefix;
}

PdfGenerationSettings PDFService::fetchPdfSettings(Database &db) {
    const StoredSettings stored = StoredSettings::all(db);
    // A generic lambda, because each setting key brings its own value type. It refers to stored
    // and is used only while this function runs.
    const auto get = [&stored](const auto &setting) { return SettingsService::getSetting(stored, setting); };
    // Read ahead of the others because two fields need it: the page size itself, and the template,
    // which is adjusted to what that size allows.
    const PageSize pageSize = get(SettingKey::pageSize);
    // The general factor for texts. It is stored as a field and also goes into the scale of each
    // section, so it has to be known first.
    const double fontScale = pdfFontScale(get(SettingKey::pdfFontSize));
    // A section's scale is worked out from its own choice and the general factor together. That is
    // why the layouts multiply company name, title, table and totals by these scales alone,
    // without fontScale on top.
    const auto scale = [&](const Setting<QString> &section) {
        return pdfSectionScale(get(section), fontScale);
    };
    const auto prefix = [&db](const char *type) { return InvoiceNumberService::prefixFor(db, type); };
    // No value means that no theme colour was chosen. This is kept apart from a real colour, so
    // that each layout can fall back on its own accent with value_or.
    const std::optional<QString> color = SettingsService::getPdfThemeColor(stored);
    // Designated initialisers must follow the order in which the struct declares its fields, so a
    // new field goes in at its declared place. The language comes from the running application's
    // localisation, not from the stored settings. Logo, signature and watermark may be null
    // images; the code that places them tests for that. The sizes of logo and signature are points
    // that the font scale doesn't touch, so larger texts leave the pictures as they are.
    return {
        .companyInfo = CompanyInfoService::getCompanyInfo(db),
        .invoiceTemplate = effectiveInvoiceTemplateForPageSize(get(SettingKey::invoiceTemplate), pageSize),
        .pageSize = pageSize,
        .pdfLandscape = get(SettingKey::pdfLandscape),
        .datePattern = TextForm<DateFormatOption>::write(get(SettingKey::dateFormat)),
        .amountSeparator = get(SettingKey::amountSeparator),
        .language = AppLocalizations::of().localeName,
        .invoicePrefix = prefix(DocumentType::invoice),
        .creditNotePrefix = prefix(DocumentType::creditNote),
        .debitNotePrefix = prefix(DocumentType::debitNote),
        .quotationPrefix = prefix(DocumentType::quotation),
        .receiptPrefix = prefix(DocumentType::receipt),
        .showLeadingZeros = get(SettingKey::invoiceLeadingZeros),
        .showLogo = get(SettingKey::showLogo),
        .showCompanyName = get(SettingKey::showCompanyName),
        .showAddress = get(SettingKey::showAddress),
        .showPhone = get(SettingKey::showPhone),
        .showEmail = get(SettingKey::showEmail),
        .showWebsite = get(SettingKey::showWebsite),
        .showGstFields = get(SettingKey::showGstFields),
        .showPan = get(SettingKey::showPan),
        .showFssai = get(SettingKey::showFssai),
        .showCustomerBusinessName = get(SettingKey::showCustomerBusinessNameInPdf),
        .showCustomerAddress = get(SettingKey::showCustomerAddressInPdf),
        .showCustomerPhone = get(SettingKey::showCustomerPhoneInPdf),
        .showCustomerEmail = get(SettingKey::showCustomerEmailInPdf),
        .showCustomerGstin = get(SettingKey::showCustomerGstinInPdf),
        .customerFieldSettings = CustomerFieldSettings::load(stored),
        .showTimeInPdf = get(SettingKey::showTimeInPdf),
        .pdfTimeFormat = get(SettingKey::pdfTimeFormat),
        .businessType = get(SettingKey::businessType),
        .showSlNoInPdf = get(SettingKey::showSlNoInPdf),
        .showTypeTag = get(SettingKey::showTypeTag),
        .showAliasNameInPdf = get(SettingKey::showAliasNameInPdf),
        .showDescriptionInPdf = get(SettingKey::showDescriptionInPdf),
        .descriptionNewLineInPdf = get(SettingKey::descriptionNewLineInPdf),
        .showQuantity = get(SettingKey::showQuantity),
        .showTotalQuantity = get(SettingKey::showTotalQuantity),
        .showDiscount = get(SettingKey::showDiscount),
        .showTaxColumn = get(SettingKey::showTaxColumn),
        .showCgstSgst = get(SettingKey::showCgstSgst),
        .metadataColumns = get(SettingKey::invoicePdfMetadataColumns),
        .showRoundOff = get(SettingKey::showRoundOff),
        .showPreviousBalance = get(SettingKey::showPreviousBalance),
        .showBankDetails = get(SettingKey::showBankDetails),
        .bankAccounts = get(SettingKey::bankAccounts),
        .showUpiQr = get(SettingKey::showUpiQr),
        .upiIds = SettingsService::getUpiIds(stored),
        .thankYouNote = get(SettingKey::thankYouNote),
        .showInvoiceFooterBranding = get(SettingKey::showInvoiceFooterBranding),
        .themeColor = color ? std::optional(QColor(*color)) : std::nullopt,
        .logo = storedPicture(get(SettingKey::companyLogo)),
        .logoPosition = get(SettingKey::logoPosition),
        .logoSizePx = points(get(SettingKey::logoSize)),
        .signature = storedPicture(get(SettingKey::signatureImage)),
        .signaturePosition = get(SettingKey::signaturePosition),
        .signatureSizePx = points(get(SettingKey::signatureSize)),
        .watermark = storedPicture(get(SettingKey::watermarkImage)),
        .watermarkOpacity = get(SettingKey::watermarkOpacity),
        .watermarkFullPage = get(SettingKey::watermarkFullPage),
        .fontScale = fontScale,
        .companyNameScale = scale(SettingKey::pdfCompanyNameFontSize),
        .docTitleScale = scale(SettingKey::pdfDocTitleFontSize),
        .tableHeaderScale = scale(SettingKey::pdfTableHeaderFontSize),
        .tableItemsScale = scale(SettingKey::pdfTableItemsFontSize),
        .totalsScale = scale(SettingKey::pdfTotalsFontSize),
        .thermalItemLayout = get(SettingKey::thermalItemLayout),
        .thermalWidthMargin = get(SettingKey::thermalWidthMargin),
        .thermalCompanyNameSize = get(SettingKey::thermalCompanyNameSize),
    };
}
