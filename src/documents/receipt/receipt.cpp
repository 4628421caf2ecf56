/*
 * Turns a document into what a receipt shows, without drawing it: a list of lines with kinds and
 * roles, and the items apart from them. `Sections` appends the lines from top to bottom in the
 * order of its calls and leaves one `Items` line where the items belong. `Receipt` takes over that
 * list, then adds the items and the switches for what they show. The taxable amount and the halves
 * of the tax are worked out here; other sums come from the document and its totals.
 */
#include "documents/receipt/receipt.h"

#include "core/text/quantities.h"
#include "documents/sales/document_texts.h"
#include "documents/sales/totals.h"

namespace {

using Kind = ReceiptLine::Kind;
using Role = ReceiptLine::Role;

/// A fraction has two decimals, and every further one that a scale gave it.
QString quantityText(double quantity) {
    // "2.5" becomes "2.50", while "2.125" and "3" stay as they are, since `leftJustified` pads but
    // doesn't cut here.
    const QString exact = Quantities::text(quantity);
    const qsizetype point = exact.indexOf('.');
    return point < 0 ? exact : exact.leftJustified(point + 3, '0');
}

QString numberLabel(const QString &type) {
    const std::pair<const char *, const char *> labels[] = {{DocumentType::quotation, "Quote No"},
                                                            {DocumentType::receipt, "Receipt No"},
                                                            {DocumentType::creditNote, "CN No"},
                                                            {DocumentType::debitNote, "DN No"}};
    for (const auto &[known, label] : labels)
        if (type == known)
            return label;
    // Every type that isn't listed above gets this label.
    return "Inv No";
}

ReceiptItem itemOf(const DocumentContext &document, qsizetype place, bool aliasNames) {
    const PdfGenerationSettings &settings = document.settings;
    const InvoiceItem &item = document.invoice.items[place];
    QString discount;
    // `totalDiscount` is the amount taken off. The figure in `discount` is added only when it is a
    // percentage, as in "-25.00 (10%)".
    if (settings.showDiscount && item.totalDiscount() > 0) {
        discount = '-' + document.plainMoney(item.totalDiscount());
        if (item.discountIsPercent)
            discount += " (" + Quantities::text(item.discount) + "%)";
    }
    // An alias needs both the caller's consent and the setting. The item's own unit goes before
    // that of its product.
    return {.serial = QString::number(place + 1),
            .name = item.product.displayName(aliasNames && settings.showAliasNameInPdf),
            .quantity = quantityText(item.quantity),
            .unit = item.unit.value_or(item.product.unit).trimmed(),
            .rate = document.plainMoney(item.effectivePrice()),
            .taxRate = QString::number(item.product.taxRate) + '%',
            .total = document.plainMoney(item.total()),
            .details = shownTexts({{settings.showGstFields, item.product.hsncode.trimmed(), "HSN: "},
                                   {settings.showDescriptionInPdf, item.printedDescription()}}),
            .discount = discount};
}

/// What the tax was worked out from.
double taxableAmount(const Invoice &invoice) {
    // Only tax per item can leave some items out: with 100 at 18% and 50 at 0%, the base is 100,
    // not 150. Otherwise the whole subtotal counts.
    if (invoice.taxMode != TaxMode::perItem)
        return invoice.subtotal();
    double sum = 0;
    for (const InvoiceItem &item : invoice.items)
        if (item.product.taxRate > 0)
            sum += InvoiceTotalsCalculator::line(item.values()).taxable;
    return sum;
}

class Sections {
public:
    Sections(const DocumentContext &document, const ReceiptOptions &options)
        : m_document(document),
          m_invoice(document.invoice),
          m_settings(document.settings),
          m_options(options) {
        addCompany();
        addTitleAndDates();
        addCustomer();
        // The items aren't lines themselves; this one entry marks where they go.
        lines += {{Kind::Rule}, {Kind::Items}};
        addSums();
        // The two opposite conditions put the summary on one side of the payment, never on both.
        if (options.taxSummaryBeforePayment)
            addTaxSummary();
        addPayment();
        if (!options.taxSummaryBeforePayment)
            addTaxSummary();
        addEnd();
    }

    QList<ReceiptLine> lines;

private:
    // Makes one line for each text, so an empty list leaves nothing behind, not even a blank line.
    void add(Kind kind, const QStringList &texts, Role role = Role::Detail) {
        for (const QString &text : texts)
            lines.append({kind, {text}, role});
    }

    // There are two texts even when one is empty, so the right one can't be taken for the left.
    void pair(const QString &left, const QString &right, Role role) {
        lines.append({Kind::Pair, {left, right}, role});
    }
    void gap(qreal height) { lines.append({.kind = Kind::Gap, .height = height}); }
    void rule(Kind kind = Kind::Rule) { lines.append({kind}); }

    // Called above the name and again below the title with opposite conditions, so a declined
    // document gets just one stamp.
    void addStamp(bool here) {
        if (here && m_invoice.status == DocumentStatus::declined)
            add(Kind::Centered, {"*** DECLINED ***"}, Role::Stamp);
    }

    void addCompany() {
        const CompanyInfo &company = m_document.company;
        addStamp(m_options.stampAboveName);
        add(Kind::Centered, {m_document.companyName()}, Role::CompanyName);
        gap(2);
        add(Kind::Centered, shownTexts({{m_settings.showAddress, company.address}}));
        // Unlike `add`, this makes a single entry of all contacts, and makes it even when the list
        // is empty. Whoever draws a Packed line must allow for that.
        lines.append({Kind::Packed, shownTexts({{m_settings.showPhone, company.phone, "Ph: "},
                                                {m_settings.showEmail, company.email},
                                                {m_settings.showWebsite, company.website}})});
        lines.append({Kind::Packed, m_document.companyIds("PAN")});
        gap(3);
    }

    void addTitleAndDates() {
        rule();
        add(Kind::Centered, {m_document.title}, Role::Strong);
        addStamp(!m_options.stampAboveName);
        rule();
        gap(3);
        // Without a number the left side is empty and the date stays on the right.
        pair(m_document.number ? numberLabel(m_invoice.type) + ": " + *m_document.number : QString(),
             "Date: " + m_document.date, Role::Plain);
        if (!m_document.dueDate.isEmpty())
            pair("Due:", m_document.dueDate, Role::Plain);
        rule();
        gap(2);
    }

    void addCustomer() {
        const Customer &customer = m_invoice.customer;
        add(Kind::Left, {"Name: " + customer.name}, Role::Strong);
        add(Kind::Left, m_document.customerContacts("Ph: ") + shownTexts({{true, m_document.customerTaxId}}));
        add(Kind::Left, customerExtraLines(customer, m_settings.customerFieldSettings, m_invoice.date.date(),
                                           m_settings.datePattern, m_options.customerFactSeparator));
        // `shipTo` merely decides whether this section appears; its lines are made from the
        // customer.
        if (!m_document.shipTo.isEmpty()) {
            gap(2);
            add(Kind::Left, {"Ship To:"}, Role::Strong);
            add(Kind::Left, shipToLines(customer, "Ph: "));
        }
        gap(3);
    }

    void addSums() {
        gap(2);
        // Tax is asked for as a whole here; its split is left to the tax summary.
        for (const TotalsEntry &entry : totalsOf(m_document, TaxRows::Whole)) {
            // There is no default, so a compiler can point out a kind that is added later.
            switch (entry.kind) {
                using enum TotalsEntry::Kind;
            case Subtotal:
                // This amount comes from the document's totals, not from the entry as in the other
                // cases.
                pair("Subtotal:", m_document.money(m_document.totals.grossSubtotal), Role::Sum);
                break;
            case Discount:
                pair("Discount:", entry.amount, Role::Sum);
                break;
            case Tax:
            case ExtraCost:
            case InvoiceDiscount:
                pair(entry.label, entry.amount, Role::Sum);
                break;
            case Total:
                gap(2);
                pair("TOTAL", entry.amount, Role::Strong);
                break;
            case PreviousBalance:
                pair("Prev Balance Due:", entry.amount, Role::Sum);
                break;
            case TotalDue:
                pair(entry.label, entry.amount, Role::StrongSum);
                break;
            case RoundOff:
                gap(2);
                pair("Round off:", entry.amount, Role::Sum);
                break;
            // The amount in words hangs on this entry, so a document without a net amount shows
            // none.
            case NetAmount:
                pair("NET AMOUNT", entry.amount, Role::Strong);
                gap(2);
                add(Kind::Left, {netAmountInWords(m_document)}, Role::Words);
                break;
            // `addPayment` writes the payment with its own labels; these entries would show it a
            // second time.
            case AmountPaid:
            case PaidInFull:
            case AmountDue:
                break;
            }
        }
    }

    void addPayment() {
        // Leaving before the rule and the gap keeps an unpaid receipt free of an empty section.
        if (m_document.paid <= 0)
            return;
        // Only when the summary comes first do both blocks open with a rule; otherwise gaps alone
        // part them.
        if (m_options.taxSummaryBeforePayment)
            rule();
        gap(2);
        pair("Paid:", m_document.money(m_document.paid), Role::Sum);
        // With 600 still due, the line shows that balance; at zero or below, the receipt counts as
        // paid in full.
        if (const double due = amountDue(m_document); due > 0)
            pair("Balance Due", m_document.money(due), Role::Strong);
        else
            pair("PAID IN FULL", {}, Role::Strong);
    }

    void addTaxSummary() {
        const double tax = m_document.totals.tax;
        // As with the payment, nothing is added without an amount, not even the rule.
        if (tax <= 0)
            return;
        const auto sum = [this](const char *label, double amount) {
            pair(label, m_document.money(amount), Role::TaxSum);
        };
        if (m_options.taxSummaryBeforePayment)
            rule();
        gap(4);
        add(Kind::Centered, {"=== TAX SUMMARY ==="}, Role::Heading);
        gap(2);
        sum("Taxable Amt:", taxableAmount(m_invoice));
        // The two flags are asked separately. For a tax of 18, IGST shows 18, while SGST and CGST
        // show 9 each; the total below is 18 in either case.
        if (m_document.igst)
            sum("IGST:", tax);
        if (m_document.cgstSgst) {
            sum("SGST:", tax / 2);
            sum("CGST:", tax / 2);
        }
        sum("Total Tax:", tax);
    }

    void addEnd() {
        // The dashed rule comes only with lines to print below it; the same holds for the notes.
        if (const QStringList returned = returnInfoLines(m_invoice, m_settings.amountSeparator);
            !returned.isEmpty()) {
            gap(4);
            rule(Kind::DashedRule);
            add(Kind::Left, returned, Role::Heading);
        }
        // Missing notes and empty ones are treated alike.
        if (const QString notes = m_invoice.notes.value_or(QString()); !notes.isEmpty()) {
            gap(4);
            rule(Kind::DashedRule);
            add(Kind::Left, {"NOTES"}, Role::Heading);
            add(Kind::Left, {notes}, Role::Notes);
        }
        gap(2);
        // This rule closes the body even when neither thanks nor branding follows.
        rule();
        add(Kind::Centered, shownTexts({{true, m_settings.thankYouNote}}), Role::Thanks);
        if (m_settings.showInvoiceFooterBranding) {
            gap(4);
            add(Kind::Centered, {m_options.branding}, Role::Branding);
        }
        gap(4);
    }

    // References suffice, as a `Sections` lives only while `Receipt` initialises its lines, and
    // the document and the options outlive it.
    const DocumentContext &m_document;
    const Invoice &m_invoice;
    const PdfGenerationSettings &m_settings;
    const ReceiptOptions &m_options;
};

} // namespace

// The lines are taken from a temporary `Sections`, whose constructor has done all the work. Tax
// rates need more than their setting: they show only when the tax is per item.
Receipt::Receipt(const DocumentContext &document, const ReceiptOptions &options)
    : lines(Sections(document, options).lines),
      detailed(document.settings.thermalItemLayout == "detailed"),
      showsSerials(document.settings.showSlNoInPdf),
      showsQuantities(document.settings.showQuantity),
      showsTaxRates(document.settings.showTaxColumn && document.invoice.taxMode == TaxMode::perItem),
      quantityLabel(document.quantityLabel) {
    // Items keep the invoice's order, and their serial numbers follow from it, starting at 1.
    for (qsizetype i = 0; i < document.invoice.items.size(); ++i)
        items.append(itemOf(document, i, options.aliasNames));
    // Without a total this stays as it was, so nothing missing is printed as a zero.
    if (document.totalQuantity)
        totalQuantity = quantityText(*document.totalQuantity);
}
