#include "documents/sales/pdf_generation_settings.h"

#include "core/company/company_info_service.h"
#include "core/records/document_type.h"
#include "core/text/app_localizations.h"
#include "documents/stored_picture.h"

#include <QColor>

namespace {

QString withDash(QString prefix) {
    while (prefix.endsWith('-'))
        prefix.chop(1);
    return prefix.isEmpty() ? prefix : prefix + '-';
}

std::optional<QString> ownPrefix(const QString &stored) {
    const QString prefix = stored.trimmed();
    return prefix.isEmpty() ? std::nullopt : std::optional(withDash(prefix));
}

double points(LogoSize size) {
    constexpr double sizes[] = {40, 60, 90, 120};
    return sizes[int(size)];
}

double points(SignatureSize size) {
    constexpr double sizes[] = {35, 50, 70};
    return sizes[int(size)];
}

} // namespace

QString PdfGenerationSettings::prefixFor(const QString &type) const {
    if (type == DocumentType::creditNote)
        return creditNotePrefix;
    if (type == DocumentType::debitNote)
        return debitNotePrefix;
    if (type == DocumentType::quotation)
        return quotationPrefix.value_or(invoicePrefix);
    return type == DocumentType::receipt ? receiptPrefix.value_or(invoicePrefix) : invoicePrefix;
}

PdfGenerationSettings PDFService::fetchPdfSettings(Database &db) {
    const StoredSettings stored = StoredSettings::all(db);
    const auto get = [&stored](const auto &setting) { return SettingsService::getSetting(stored, setting); };
    const PageSize pageSize = get(SettingKey::pageSize);
    const double fontScale = pdfFontScale(get(SettingKey::pdfFontSize));
    const auto scale = [&](const Setting<QString> &section) {
        return pdfSectionScale(get(section), fontScale);
    };
    const QString invoicePrefix = get(SettingKey::invoicePrefix);
    const std::optional<QString> color = SettingsService::getPdfThemeColor(stored);
    return {
        .companyInfo = CompanyInfoService::getCompanyInfo(db),
        .invoiceTemplate = effectiveInvoiceTemplateForPageSize(get(SettingKey::invoiceTemplate), pageSize),
        .pageSize = pageSize,
        .pdfLandscape = get(SettingKey::pdfLandscape),
        .datePattern = TextForm<DateFormatOption>::write(get(SettingKey::dateFormat)),
        .amountSeparator = get(SettingKey::amountSeparator),
        .language = AppLocalizations::of().localeName,
        .invoicePrefix = invoicePrefix.isEmpty() ? invoicePrefix : invoicePrefix + '-',
        .creditNotePrefix = withDash(get(SettingKey::creditNotePrefix)),
        .debitNotePrefix = withDash(get(SettingKey::debitNotePrefix)),
        .quotationPrefix = ownPrefix(get(SettingKey::quotationPrefix)),
        .receiptPrefix = ownPrefix(get(SettingKey::receiptPrefix)),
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
