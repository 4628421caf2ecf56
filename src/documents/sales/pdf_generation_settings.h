#pragma once

#include "core/company/settings_service.h"
#include "core/records/company_info.h"

#include <QImage>

/// What the company's settings say about its sales documents. It is read once for a document, or for many,
/// and then they need neither the file nor the window.
struct PdfGenerationSettings {
    std::optional<CompanyInfo> companyInfo;
    /// The chosen template, or the one that stands in for it on this paper.
    InvoiceTemplate invoiceTemplate = InvoiceTemplate::classic;
    PageSize pageSize = PageSize::a4;
    bool pdfLandscape = false;
    QString datePattern = "dd/MM/yyyy";
    AmountSeparator amountSeparator = AmountSeparator::none;
    /// Of the program, for dates in the item table.
    QString language = "en";

    QString invoicePrefix = "INV-";
    QString creditNotePrefix = "CN-";
    QString debitNotePrefix = "DN-";
    QString quotationPrefix = "INV-";
    QString receiptPrefix = "INV-";
    bool showLeadingZeros = true;

    bool showLogo = true;
    bool showCompanyName = true;
    bool showAddress = true;
    bool showPhone = true;
    bool showEmail = true;
    bool showWebsite = true;
    bool showGstFields = true;
    bool showPan = true;
    bool showFssai = true;

    bool showCustomerBusinessName = true;
    bool showCustomerAddress = true;
    bool showCustomerPhone = true;
    bool showCustomerEmail = true;
    bool showCustomerGstin = true;
    CustomerFieldSettings customerFieldSettings;
    bool showTimeInPdf = true;
    /// "12" or "24"
    QString pdfTimeFormat = "24";

    BusinessType businessType = BusinessType::both;
    bool showSlNoInPdf = true;
    bool showTypeTag = true;
    bool showAliasNameInPdf = false;
    bool showDescriptionInPdf = false;
    bool descriptionNewLineInPdf = false;
    bool showQuantity = true;
    bool showTotalQuantity = false;
    bool showDiscount = true;
    bool showTaxColumn = true;
    bool showCgstSgst = false;
    QMap<QString, bool> metadataColumns;

    bool showRoundOff = false;
    bool showPreviousBalance = false;
    bool showBankDetails = false;
    QList<BankAccount> bankAccounts;
    bool showUpiQr = false;
    QList<UpiEntry> upiIds;
    QString thankYouNote;
    bool showInvoiceFooterBranding = true;

    /// None when each template has its own.
    std::optional<QColor> themeColor;
    QImage logo;
    LogoPosition logoPosition = LogoPosition::left;
    double logoSizePx = 90;
    QImage signature;
    LogoPosition signaturePosition = LogoPosition::left;
    double signatureSizePx = 50;
    QImage watermark;
    double watermarkOpacity = 0.12;
    bool watermarkFullPage = false;

    double fontScale = 1;
    double companyNameScale = 1;
    double docTitleScale = 1;
    double tableHeaderScale = 1;
    double tableItemsScale = 1;
    double totalsScale = 1;

    QString thermalItemLayout = "table";
    /// Characters that a line of a receipt printer leaves free.
    qint64 thermalWidthMargin = 1;
    ThermalCompanyNameSize thermalCompanyNameSize = ThermalCompanyNameSize::medium;

    /// What stands before the numbers of documents of that type.
    QString prefixFor(const QString &type) const;
};

namespace PDFService {

PdfGenerationSettings fetchPdfSettings(Database &db);

} // namespace PDFService
