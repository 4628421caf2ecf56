/*
 * Builds the sales documents that are printed as sample papers: invoices in ordinary, full, sparse
 * and extreme shapes, and a credit note. usual() makes a complete document, a variant then changes
 * it in place, and a format last sets template, page size and direction before the PDF is
 * generated. salesPapers() pairs formats with variants and returns named jobs, and the work
 * happens inside the job. Each job starts from a new document, so one variant's changes do not
 * reach the next.
 */
#include "core/records/document_type.h"
#include "documents/sales/invoice_pdf.h"
#include "papers.h"

#include <QPainter>

namespace {

// The pen is a twentieth of the height and half of it lies outside the outline, so the inset of 8
// keeps the whole line inside the image up to a height of 320. A height of 240 gives a pen of 12,
// of which 6 reach outwards, and letters of 80 pixels.
QImage sign(const QSize &size, const QColor &color, const QString &text) {
    QImage image(size, QImage::Format_ARGB32);
    // A new QImage holds undefined pixels. Clearing it to transparent also lets the page show
    // through around the text.
    image.fill(Qt::transparent);
    QPainter painter(&image);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(QPen(color, size.height() / 20.0));
    painter.drawRoundedRect(QRectF(image.rect()).adjusted(8, 8, -8, -8), 30, 30);
    QFont font("Noto Sans");
    font.setPixelSize(size.height() / 3);
    font.setItalic(true);
    painter.setFont(font);
    painter.drawText(image.rect(), Qt::AlignCenter, text);
    return image;
}

InvoiceItem item(const QString &name, double price, double quantity, int taxRate) {
    InvoiceItem item;
    item.product.name = name;
    item.product.price = price;
    // A line takes its rate as a whole number such as 18, while Invoice::taxRate in usual() holds
    // 0.18.
    item.product.taxRate = taxRate;
    item.product.hsncode = "6109";
    item.product.unit = "pcs";
    item.quantity = quantity;
    return item;
}

// The cycles differ in length, 5 names, 7 prices, 4 quantities and 3 for the discount, so
// neighbouring lines differ and the full pattern repeats only after 420 lines. At i = 4 stands the
// notebook at 249.5 x 5 = 1247.5, quantity 1, with the discount; at i = 7 a line is both a service
// and discounted. Counting starts at 0 on each call, whatever the invoice already holds.
void addItems(Invoice &invoice, int count) {
    const char *const names[] = {"Cotton shirt, long sleeves", "बासमती चावल 5 किलो", "Alteration",
                                 "Steel water bottle 750 ml with a lid that is fixed to it", "Notebook A5"};
    for (int i = 0; i < count; ++i) {
        // The reference points into the list and may dangle once another line is added, so it is
        // used within one pass only.
        InvoiceItem &added =
            invoice.items.emplace_back(item(names[i % 5], 249.5 * (i % 7 + 1), i % 4 + 1, 18));
        added.product.description = "Washed, colour as in the catalogue";
        if (i % 5 == 2)
            added.product.type = "service";
        if (i % 3 == 1) {
            added.discount = 10;
            added.discountPerUnit = true;
        }
    }
}

/// A usual invoice of a usual shop.
SalesDocument usual() {
    SalesDocument document;
    // companyInfo is optional and has to be filled here, because everythingOn() and longTexts()
    // reach through it without a test.
    CompanyInfo &company = document.settings.companyInfo.emplace();
    company.name = "Blue Lotus Traders";
    company.address = "4 Market Road, Near Clock Tower, Pune 411001";
    company.phone = "+91 98765 43210";
    company.email = "shop@bluelotus.example";
    company.website = "www.bluelotus.example";
    company.gstin = "27ABCDE1234F1Z5";
    document.settings.amountSeparator = AmountSeparator::indian;
    document.settings.logo = sign({360, 240}, "#1A7D4C", "Lotus");
    document.settings.thankYouNote = "Thank you for your business!";

    Invoice &invoice = document.invoice;
    invoice.id = "00000407";
    invoice.invoiceNumber = invoice.id;
    invoice.type = DocumentType::invoice;
    // A fixed moment instead of today keeps the paper the same from run to run. The due date falls
    // on 10 December 2026.
    invoice.date = QDateTime(QDate(2026, 11, 26), QTime(11, 42), Qt::UTC);
    invoice.dueDate = invoice.date.addDays(14);
    invoice.taxRate = 0.18;
    invoice.customer.name = "Asha Kulkarni";
    invoice.customer.businessName = "Sunrise Stores";
    invoice.customer.address = "12 Hill Street, Nashik 422001";
    invoice.customer.phone = "+91 90000 11111";
    invoice.customer.gstin = "27XYZAB9876K1Z2";
    invoice.notes = "Goods once sold are exchanged within seven days.";
    addItems(invoice, 5);
    return document;
}

// Expects companyInfo to be present, as usual() leaves it. manyPages(), scaleTexts(), longTexts()
// and creditNote() start from this, so a change here shows in their papers too.
void everythingOn(SalesDocument &document) {
    PdfGenerationSettings &settings = document.settings;
    // The same ten characters stand in the company's gstin after its first two digits, so the two
    // numbers agree.
    settings.companyInfo->panNumber = "ABCDE1234F";
    settings.companyInfo->fssaiCode = "11521998000123";
    settings.showDescriptionInPdf = settings.showCgstSgst = settings.showRoundOff = true;
    settings.showTotalQuantity = settings.showPreviousBalance = settings.showBankDetails =
        settings.showUpiQr = true;
    settings.bankAccounts = {
        {"Blue Lotus Traders", "Bank of the Hills", "123456789012", "HILL0000123", "IFSC Code", "", true}};
    settings.upiIds = {{"Shop", "bluelotus@hills", true}};
    settings.signature = sign({300, 120}, "#2457C5", "B. Lotus");
    settings.watermark = sign({400, 300}, "#C8231C", "LOTUS");
    settings.customerFieldSettings.shippingEnabled = settings.customerFieldSettings.ageEnabled = true;
    document.previousBalance = 1250.75;

    Invoice &invoice = document.invoice;
    Customer &customer = invoice.customer;
    customer.age = 34;
    // Switched off because the customer gets a shipping name and address of their own below.
    customer.shippingSameAsBilling = false;
    customer.shippingName = "Sunrise Stores, godown";
    customer.shippingAddress = "Plot 7, Industrial Area, Nashik 422007";
    // One cost is positive and one negative, so both signs are printed; together they come to 60.
    invoice.additionalCosts = {{"Delivery", 80}, {"Packing returned", -20}};
    invoice.invoiceDiscountValue = 2.5;
    // usual() leaves the list empty, so this makes one payment with default values, of which just
    // the amount is then filled in.
    invoice.payments.resize(1);
    invoice.payments[0].amountPaid = 1000;
    invoice.customFields = {{"", "Delivery Note", "DN 0457"},
                            {"", "Buyer's Order No.", "PO 2026/118"},
                            {"", "Motor Vehicle No.", "MH 12 AB 1234"},
                            {"", "Destination", "Nashik"}};
}

void manyPages(SalesDocument &document) {
    everythingOn(document);
    document.settings.descriptionNewLineInPdf = true;
    addItems(document.invoice, 55);
}

// Works on the plain document from usual(). everythingOn() must not run after it, since that needs
// the companyInfo removed here.
void nearlyNothing(SalesDocument &document) {
    PdfGenerationSettings &settings = document.settings;
    settings.companyInfo.reset();
    settings.logo = {};
    settings.thankYouNote.clear();
    settings.showGstFields = settings.showDiscount = settings.showQuantity = settings.showTypeTag = false;
    settings.showSlNoInPdf = settings.showTaxColumn = settings.showInvoiceFooterBranding = false;
    settings.showAddress = settings.showPhone = settings.showEmail = false;
    document.invoice.hideInvoiceNumber = true;
    document.invoice.dueDate.reset();
    document.invoice.notes.reset();
    document.invoice.taxMode = TaxMode::none;
    // Drops business name, address, phone and tax number in one go. The name has to be set
    // afterwards, or it would be lost with them.
    document.invoice.customer = {};
    document.invoice.customer.name = "Asha Kulkarni";
}

// The loop runs over the addresses of six settings and writes the same factor to each. settings
// must therefore be a reference to the document's own settings; with a copy the factor would be
// lost.
void scaleTexts(SalesDocument &document, double scale) {
    everythingOn(document);
    PdfGenerationSettings &settings = document.settings;
    for (double *size : {&settings.fontScale, &settings.companyNameScale, &settings.docTitleScale,
                         &settings.tableHeaderScale, &settings.tableItemsScale, &settings.totalsScale})
        *size = scale;
}

// Stretches names, addresses and notes far beyond the usual, for example the company address to 8
// x 26 = 208 characters. It writes to items 0 and 1, so the document needs at least two lines.
void longTexts(SalesDocument &document) {
    everythingOn(document);
    document.settings.logo = sign({1600, 200}, "#1A7D4C", "A very wide logo");
    document.settings.logoPosition = document.settings.signaturePosition = LogoPosition::right;
    document.settings.companyInfo->name = QString("श्री गणेश ट्रेडिंग कंपनी ").repeated(3);
    document.settings.companyInfo->address = QString("Near the old Clock Tower, ").repeated(8);
    Invoice &invoice = document.invoice;
    invoice.customer.name = QString("Anantharamakrishnan ").repeated(6);
    invoice.customer.address = QString("Hill Street 12, ").repeated(12);
    invoice.customer.email = QString("verylongaddress").repeated(8) + "@example.com";
    invoice.invoiceTitle = "Tax invoice for goods that were delivered before the end of the financial year";
    // 45 letters three times make 135 characters without a space, which leaves no natural place to
    // break the line.
    invoice.items[0].product.name = QString("Pneumonoultramicroscopicsilicovolcanoconiosis").repeated(3);
    // Set on the line itself; the price of its product stays 499.
    invoice.items[1].unitPrice = 123456789.5;
    invoice.notes = QString("Goods once sold are exchanged within seven days. ").repeated(30);
}

void batches(SalesDocument &document) {
    // Three times as high as wide, the opposite of the 8 to 1 logo in longTexts().
    document.settings.logo = sign({160, 480}, "#1A7D4C", "L");
    // The keys are spelled like the ProductMetadata fields filled below. operator[] adds or
    // overwrites these four and leaves other columns as they are.
    for (const char *column : {"batchNumber", "expiryDate", "manufactureName", "storageLocation"})
        document.settings.metadataColumns[column] = true;
    for (InvoiceItem &item : document.invoice.items)
        item.metadata = ProductMetadata{.storageLocation = "Shelf 4",
                                        .batchNumber = "B-20261",
                                        .expiryDate = "2027-06-30",
                                        .manufactureName = "Hill Pharma"};
}

void creditNote(SalesDocument &document) {
    everythingOn(document);
    Invoice &note = document.invoice;
    note.type = DocumentType::creditNote;
    note.invoiceTitle = "Credit Note (Sales Return)";
    // everythingOn() has entered a payment of 1000, which gives way here to the refund set below.
    note.payments.clear();
    note.originalInvoiceNumber = "00000398";
    // Five days before the note, so 21 November 2026.
    note.originalInvoiceDate = note.date.addDays(-5);
    note.returnReason = "Goods returned";
    note.creditSettlement = CreditSettlement::refund;
    note.refunds = {{.receiptNumber = "RF-0007",
                     .amount = 1250,
                     .refundMethod = "Cash",
                     .dateRefunded = QDate(2026, 11, 26)}};
}

// One way to alter the document from usual(). The name ends the paper's name and is also what
// Format::variants is compared with, so both must be spelled alike.
struct Variant {
    const char *name;
    std::function<void(SalesDocument &)> change;
};

// The jobs from salesPapers() keep references to these entries, so the table has to outlive them;
// at namespace scope it does.
const Variant variants[] = {
    {"usual", [](SalesDocument &) {}},
    {"full", everythingOn},
    {"pages", manyPages},
    {"bare", nearlyNothing},
    {"small", [](SalesDocument &document) { scaleTexts(document, 0.9); }},
    {"large", [](SalesDocument &document) { scaleTexts(document, 1.4); }},
    {"long", longTexts},
    {"batches", batches},
    {"note", creditNote},
    {"void", [](SalesDocument &document) { document.invoice.status = "declined"; }},
    {"draft",
     [](SalesDocument &document) {
         document.invoice.isDraft = true;
         // Takes the logo that usual() has drawn, so no further picture is needed.
         document.settings.watermark = document.settings.logo;
         document.settings.watermarkFullPage = true;
     }},
};

// formats() fills the fields by position, so moving one shifts the meaning of its entries. What an
// entry leaves out takes the default: A4, upright, items as a table.
struct Format {
    const char *name;
    InvoiceTemplate layout;
    PageSize size = PageSize::a4;
    bool landscape = false;
    const char *itemLayout = "table";
    /// Those that are drawn; all without any.
    QStringList variants = {};
};

// With 11 variants, the 7 formats that give no list make 77 papers and the others name 24, which
// is 101 in all. A misspelled variant in a list matches nothing and is passed over silently.
QList<Format> formats() {
    using enum InvoiceTemplate;
    using enum PageSize;
    const QStringList few{"usual", "full", "pages"};
    const QStringList rolls{"usual", "full", "bare", "long", "note", "void", "draft"};
    return {{"classic", classic},
            {"modern", modern},
            {"minimal", minimal},
            {"executive", executive},
            {"grid-a4", gridClassic},
            {"grid-a4-lying", gridClassic, a4, true, "", few + QStringList{"batches"}},
            {"grid-a5", gridClassic, a5, false, "", few},
            {"grid-a5-lying", gridClassic, a5, true, "", few},
            {"grid-a6", gridClassic, a6},
            {"grid-a6-lying", gridClassic, a6, true, "", few},
            {"compact", compact, a6},
            {"roll-58", thermal, thermal58, false, "table", rolls},
            {"roll-58-detailed", thermal, thermal58, false, "detailed", {"full", "long"}},
            {"roll-80", thermal, thermal80, false, "table", {"full"}},
            {"roll-80-detailed", thermal, thermal80, false, "detailed", {"full"}}};
}

} // namespace

// The job copies its format, because the list from formats() is gone after the loop. Names are
// joined with a hyphen, as in "grid-a5-pages".
QList<Paper> salesPapers() {
    QList<Paper> papers;
    for (const Format &format : formats())
        for (const Variant &variant : variants)
            if (format.variants.isEmpty() || format.variants.contains(variant.name))
                papers.append({QString(format.name) + '-' + variant.name, [format, &variant] {
                                   SalesDocument document = usual();
                                   variant.change(document);
                                   // The format is written after the variant, so it has the last
                                   // word on template, paper and direction.
                                   PdfGenerationSettings &settings = document.settings;
                                   settings.invoiceTemplate = format.layout;
                                   settings.pageSize = format.size;
                                   settings.pdfLandscape = format.landscape;
                                   settings.thermalItemLayout = format.itemLayout;
                                   return PDFService::generateInvoicePDFWithSettings(document);
                               }});
    return papers;
}

// Hands out the invoice alone, without company details or print settings, for use outside these
// papers.
Invoice usualInvoice() {
    return usual().invoice;
}
