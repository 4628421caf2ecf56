/*
 * Writes the sample shop's history of sales, quotations, notes and payments in order of time.
 * addDocuments() moves the program's clock forward, addDocument() picks a story by position, and
 * tell() carries it out. The stories feed each other through remembered lists: sales can later be
 * credited or charged more, quotations can be sold, and customers with credit use it on a later
 * sale. Running the documents in another order would therefore change what the later ones find.
 */
#include "core/records/document_type.h"
#include "core/sales/invoice_service.h"
#include "core/sales/notes/return_service.h"
#include "core/sales/payments/payment_service.h"
#include "sample_shop.h"
#include "sample_texts.h"

enum class SampleShop::Story {
    Paid,
    PaidLater,
    PartlyPaid,
    Open,
    Receipt,
    Quotation,
    QuotationSold,
    CreditNote,
    DebitNote,
    Draft,
    Voided,
    Trashed,
    Abroad
};

namespace {

// Groups the writes: 1200 documents go in as 0 to 499, 500 to 999 and 1000 to 1199.
constexpr int documentsInOneTransaction = 500;
constexpr int rememberedSales = 60;
constexpr int years = 3;

/// The shop is open from 9 to half past 6: the day is squeezed into these hours.
QDateTime openingTime(QDateTime time) {
    // The share of the day that has passed is applied to 9.5 hours. Midnight becomes 9:00, and
    // noon becomes 9:00 plus 4 hours 45 minutes, 13:45. The date stays as it is.
    const double part = time.time().msecsSinceStartOfDay() / 86'400'000.;
    time.setTime(QTime(9, 0).addSecs(int(part * 9.5 * 3600)));
    return time;
}

} // namespace

void SampleShop::addDocuments() {
    const QDateTime first = m_company.now.addYears(-years);
    const qint64 seconds = first.secsTo(m_company.now);
    for (int start = 0; start < m_company.documents; start += documentsInOneTransaction) {
        m_db.transaction([&] {
            const int end = std::min(start + documentsInOneTransaction, m_company.documents);
            for (int number = start; number < end; ++number) {
                // The clock is set before the document is made, because newDocument() takes its
                // date from it. Using number + 1 puts the last document on the present day, and
                // multiplying before dividing keeps the steps even in whole seconds.
                AppDate::setNow(openingTime(first.addSecs(seconds * (number + 1) / m_company.documents)));
                addDocument(number);
                // A purchase bill comes at numbers 7, 57, 107 and so on, or sooner once eight
                // shortages have gathered.
                if (m_shortages.size() >= 8 || number % 50 == 7)
                    addPurchaseBill();
                if (number % 5 == 0)
                    addCashEntry(number / 5);
            }
        });
    }
}

void SampleShop::addDocument(int number) {
    using enum Story;
    static constexpr Story month[] = {Paid,       Quotation,  Open,  Receipt,    CreditNote, QuotationSold,
                                      PartlyPaid, DebitNote,  Draft, Paid,       Paid,       PaidLater,
                                      Receipt,    Voided,     Paid,  CreditNote, PaidLater,  Quotation,
                                      Paid,       Trashed,    Paid,  Abroad,     Paid,       Receipt,
                                      PaidLater,  CreditNote, Paid,  PaidLater,  Paid,       PartlyPaid};
    // Whatever the size of the shop, it ends with the smallest and the largest sale, something overdue,
    // something due today and something paid today.
    static constexpr Story last[] = {Receipt, PartlyPaid, Open, Open, Paid};
    // Counts this document too, so the final one has 1 left. Of 120 documents, number 114 has 6
    // left and takes month[24], number 115 has 5 left and takes last[0], and number 119 takes
    // last[4].
    const int left = m_company.documents - number;
    tell(left <= int(std::size(last)) ? last[std::size(last) - left] : month[number % std::size(month)],
         left);
}

// Quotations and notes have methods of their own. The rest start as a sale that is adjusted,
// stored by sell() and then paid, voided or trashed. Stories that lack what they need come back
// here as Paid with the full document count for left, which keeps the closing treatment away in a
// shop of more than five documents.
void SampleShop::tell(Story story, int left) {
    switch (story) {
    case Story::Quotation:
        return quote();
    case Story::QuotationSold:
        return sellQuoted();
    case Story::CreditNote:
        return takeBack();
    case Story::DebitNote:
        return chargeMore();
    default:
        break;
    }
    Invoice sale = newSale(story == Story::Receipt ? DocumentType::receipt : DocumentType::invoice);
    // Spreads the closing sales over different customers: 5 left gives place 35, then 27, 19, 11
    // and 3. A shorter list caps the place at its last customer, so there must be at least one.
    if (left <= 5)
        sale.customer = m_customers[std::min(8 * left - 5, int(m_customers.size()) - 1)];
    if (left == 5)
        sale.items = {newItem(placeOf(oddGoods[0].name))};
    else if (left == 4)
        sale.items = {newItem(placeOf(oddGoods[1].name))};
    else if (left == 3)
        sale.dueDate = m_company.now.addDays(-1);
    else if (left == 2)
        sale.dueDate = m_company.now;
    // A draft gives up the number that newDocument() has assigned.
    if (story == Story::Draft) {
        sale.isDraft = true;
        sale.invoiceNumber.reset();
    }
    if (story == Story::Abroad) {
        sale.currencyCode = "USD";
        sale.currencySymbol = "$";
        sale.taxMode = TaxMode::none;
    }
    sell(sale);
    // Acts on the stored sale, so it has to follow sell(). Stories that leave the switch by break
    // have cancelled the sale and go on to the removal at the end; the others return and stay
    // remembered.
    switch (story) {
    case Story::Paid:
    case Story::Receipt:
    case Story::Abroad:
        // Credit comes before money, since pay() works out afresh what is still open.
        payWithCredit(sale);
        return pay(sale, 1);
    case Story::PaidLater:
        // Sometimes the customer pays in two parts: of 1000, 300 on the day of the sale and the
        // remaining 700 later. If the later day is still to come, the rest stays open.
        if (oneIn(3))
            pay(sale, 0.3);
        return pay(sale, 1, 5 + random(50));
    case Story::PartlyPaid:
        return pay(sale, 0.4);
    case Story::Voided:
        InvoiceService::declineInvoice(m_db, sale.id, !oneIn(3));
        break;
    case Story::Trashed:
        InvoiceService::softDeleteInvoice(m_db, sale.id);
        break;
    default:
        return;
    }
    // The sale is the newest entry, as sell() has just appended it. Removing it keeps later notes
    // from referring to a voided or trashed sale.
    m_sales.removeLast();
}

Invoice SampleShop::newDocument(const QString &type, const Customer &customer) {
    Invoice document{.id = InvoiceService::generateNextId(m_db),
                     .invoiceNumber = InvoiceService::generateNextInvoiceNumber(m_db, type),
                     .customer = customer,
                     .date = AppDate::now(),
                     .taxRate = 0.18,
                     .type = type,
                     .taxMode = oneIn(3) ? TaxMode::global : TaxMode::perItem,
                     .isInterstate = !customer.gstin.isEmpty() && !customer.gstin.startsWith("27"),
                     .upiId = "sunrise@example",
                     .bankAccountId = "001234567890"};
    if (oneIn(12))
        document.notes = "Goods once sold are exchanged within 7 days with this bill.";
    return document;
}

Invoice SampleShop::newSale(const QString &type) {
    Invoice sale = newDocument(type, pick(m_customers));
    sale.items = newItems(1 + random(7));
    // Gives 0, 15, 30 or 45 days; receipts and quotations get no due date here.
    if (type == DocumentType::invoice)
        sale.dueDate = sale.date.addDays(15 * random(4));
    if (oneIn(10))
        sale.additionalCosts = {{"Delivery", 50. + 10 * random(10)}};
    if (oneIn(14))
        sale.invoiceDiscountValue = 5;
    return sale;
}

// The count is an upper limit. Repeated products and those priced at 100,000 or more are skipped
// without another draw, so three draws of places 4, 9 and 4 give at most two items. If nothing is
// left, the first product stands in, so the list is never empty.
QList<InvoiceItem> SampleShop::newItems(int count) {
    QList<InvoiceItem> items;
    for (int i = 0; i < count; ++i) {
        const int place = random(int(m_products.size()));
        const bool known = std::any_of(items.begin(), items.end(), [&](const InvoiceItem &item) {
            return item.product.id == m_products[place].id;
        });
        if (!known && m_products[place].price < 100'000)
            items.append(newItem(place));
    }
    return items.isEmpty() ? QList({newItem(0)}) : items;
}

void SampleShop::sell(const Invoice &sale) {
    InvoiceService::insertInvoice(m_db, sale);
    // Drafts are remembered like other sales but move no goods.
    if (!sale.isDraft)
        countGoods(sale.items);
    m_sales.append(sale);
    // Drops the oldest sale beyond sixty, so notes refer to fairly recent sales.
    if (m_sales.size() > rememberedSales)
        m_sales.removeFirst();
}

/// Pays this part of what is open, unless that day is still to come.
void SampleShop::pay(const Invoice &sale, double share, int daysLater) {
    static constexpr const char *methods[] = {"Cash", "UPI",           "UPI",   "Cash",   "Cash",
                                              "UPI",  "Bank Transfer", "Check", "Online", "Other"};
    const QDate date = sale.date.date().addDays(daysLater);
    // What is open is asked for anew on each call, so earlier payments lower the base for the
    // share.
    const double open =
        InvoiceCalculator::balance(PaymentService::getTotalPaidForInvoice(m_db, sale.id), sale.total());
    if (open == 0 || date > m_company.now.date())
        return;
    // A part is rounded to whole units, a full payment to hundredths so that it settles the
    // balance: of 1234.56 open, a share of 0.4 pays 494 and a share of 1 pays 1234.56. A small
    // part can round to 0, and then no payment is added.
    const double amount = share < 1 ? std::round(open * share) : std::round(open * 100) / 100;
    if (amount > 0)
        PaymentService::addPayment(m_db, sale, {.amount = amount, .date = date, .method = pick(methods)});
}

void SampleShop::payWithCredit(const Invoice &sale) {
    const auto sameCustomer = [&](const Customer &customer) { return customer.id == sale.customer.id; };
    // Removes every entry of this customer, who may have been noted several times, so the credit
    // is used on one sale and not tried again on the next.
    if (m_creditors.removeIf(sameCustomer) > 0)
        ReturnService::applyCustomerCreditToInvoice(m_db, sale, sale.total());
}

void SampleShop::quote() {
    Invoice quotation = newSale(DocumentType::quotation);
    // States 3 and 4 leave the status as newDocument() made it.
    if (const int state = random(5); state < 3) {
        static constexpr const char *states[] = {DocumentStatus::sent, DocumentStatus::accepted,
                                                 DocumentStatus::declined};
        quotation.status = states[state];
    }
    InvoiceService::insertInvoice(m_db, quotation);
    // Declined quotations are stored but not remembered, so sellQuoted() can't turn them into a
    // sale.
    if (quotation.status != DocumentStatus::declined)
        m_quotations.append(quotation);
}

void SampleShop::sellQuoted() {
    if (m_quotations.isEmpty())
        return tell(Story::Paid, m_company.documents);
    // Taking the newest quotation out of the list means it is sold only once.
    const Invoice quotation = m_quotations.takeLast();
    Invoice sale = newDocument(DocumentType::invoice, quotation.customer);
    sale.items = quotation.items;
    // The items are copies, and the quotation keeps its own under the old ids, so each copy needs
    // a new one.
    for (InvoiceItem &item : sale.items)
        item.id = id();
    sale.convertedFromInvoiceId = quotation.id;
    sale.dueDate = sale.date.addDays(15);
    sell(sale);
    pay(sale, 1, random(20));
}

void SampleShop::takeBack() {
    if (m_sales.isEmpty())
        return tell(Story::Paid, m_company.documents);
    // Taking the sale out of the list limits it to one credit note. A draft is taken out as well,
    // though it gets no note.
    const Invoice sale = m_sales.takeAt(random(int(m_sales.size())));
    if (sale.isDraft)
        return tell(Story::Paid, m_company.documents);
    Invoice note = newDocument(DocumentType::creditNote, sale.customer);
    note.taxMode = sale.taxMode;
    note.currencyCode = sale.currencyCode;
    note.currencySymbol = sale.currencySymbol;
    note.originalInvoiceId = sale.id;
    note.originalInvoiceNumber = sale.invoiceNumber;
    note.originalInvoiceDate = sale.date;
    note.returnReason = oneIn(3) ? "Billing correction" : "Goods returned";
    InvoiceItem item = pick(sale.items);
    item.id = id();
    // Takes back half, rounded down, but at least one: 5 gives 2, and 1 gives 1.
    item.quantity = std::max(1., std::floor(item.quantity / 2));
    item.restocked = !oneIn(6);
    note.items = {item};
    static constexpr CreditSettlement settlements[] = {
        CreditSettlement::reduceInvoice, CreditSettlement::refund, CreditSettlement::customerCredit};
    const bool isOpen =
        !InvoiceCalculator::isPaid(PaymentService::getTotalPaidForInvoice(m_db, sale.id), sale.total());
    // While the sale is unpaid the note lowers what is owed; only a paid one can lead to a refund
    // or to credit.
    note.creditSettlement = isOpen ? CreditSettlement::reduceInvoice : pick(settlements);
    std::optional<PaymentEntry> refund;
    // The items have to be in the note by now, since the refund is its total. With the other
    // settlements the entry stays empty.
    if (note.creditSettlement == CreditSettlement::refund)
        refund = {.amount = note.total(), .date = note.date.date(), .method = "Cash"};
    ReturnService::createCreditNote(m_db, note, refund);
    // Some of the credits are voided at once. Those customers aren't noted as creditors, so
    // payWithCredit() won't look for credit they no longer have.
    if (note.creditSettlement == CreditSettlement::customerCredit && oneIn(6))
        ReturnService::voidCreditNote(m_db, note.id);
    else if (note.creditSettlement == CreditSettlement::customerCredit)
        m_creditors.append(sale.customer);
}

void SampleShop::chargeMore() {
    if (m_sales.isEmpty() || m_sales.last().isDraft)
        return tell(Story::Paid, m_company.documents);
    // The sale is only read and stays in the list, so it can be charged again or credited later.
    const Invoice sale = m_sales.last();
    Invoice note = newDocument(DocumentType::debitNote, sale.customer);
    note.originalInvoiceId = sale.id;
    note.originalInvoiceNumber = sale.invoiceNumber;
    note.originalInvoiceDate = sale.date;
    note.returnReason = "Price revision";
    note.items = {
        {.id = id(),
         .product = {.id = "custom-" + id(), .name = "Price difference", .price = 45, .taxRate = 18}}};
    ReturnService::createDebitNote(m_db, note);
}
