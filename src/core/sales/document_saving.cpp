/*
 * Stores a document as a draft, as a change or as final, within one transaction. saveDocument
 * compares it with what is stored, then checks discounts, total and stock, then settles number and
 * payment, and only after that writes it. Payment, customer credit and the log of typed numbers
 * come last, because they refer to the stored document. Each check refuses by throwing, so no
 * later step runs on a document that failed an earlier one.
 */
#include "core/sales/document_saving.h"

#include "core/accounts/user_service.h"
#include "core/records/document_type.h"
#include "core/records/payment_limit.h"
#include "core/sales/invoice_service.h"
#include "core/sales/notes/credit_note_rules.h"
#include "core/sales/notes/return_service.h"
#include "core/sales/payments/payment_service.h"
#include "core/sales/stored_document.h"
#include "core/text/app_localizations.h"
#include "core/text/quantities.h"
#include "core/text/typed_numbers.h"

namespace {

/// Quantities of each product in the order of the lines.
QList<std::pair<QString, double>> neededOf(const QList<InvoiceItem> &items) {
    QList<std::pair<QString, double>> needed;
    for (const InvoiceItem &item : items) {
        // Lines of one product are added up, because each alone could pass: 2 and 3 pieces both
        // fit a stock of 4, but together they need 5. A list instead of a hash keeps the order of
        // the lines for the message.
        const auto same = std::ranges::find(needed, item.product.id, &std::pair<QString, double>::first);
        if (same == needed.end())
            needed.append({item.product.id, item.quantity});
        else
            same->second += item.quantity;
    }
    return needed;
}

/// A final document has taken its goods already and gives them back when it changes.
void refuseMissingStock(Database &db, const Invoice &document) {
    QList<StockShortage> shortages;
    for (const auto &[id, needed] : neededOf(document.items)) {
        // What this document already took counts as available: with 1 in stock and 4 in its stored
        // final version, 5 are available, so 5 pass and 6 are 1 short. A stored draft took
        // nothing, so its lines are not added.
        Query product =
            db.query("SELECT name, COALESCE(unit, ''), COALESCE(stock, 0) + COALESCE((SELECT SUM(quantity) "
                     "FROM invoice_items JOIN invoices ON invoices.id = invoice_id WHERE invoice_id = ? "
                     "AND product_id = products.id AND is_draft = 0), 0) "
                     "FROM products WHERE id = ? AND unlimited_stock IS NOT 1",
                     document.id, id);
        // No row means that the product is not on the list or has unlimited stock, so it cannot
        // run short.
        if (!product.next())
            continue;
        const auto available = product.get<double>(2);
        if (needed > available + zeroAmount)
            shortages.append({.product = product.get<QString>(0),
                              .unit = product.get<QString>(1).trimmed(),
                              .available = Quantities::rounded(available),
                              .needed = Quantities::rounded(needed),
                              .missing = Quantities::rounded(needed - available)});
    }
    // Thrown after the loop, so that the user learns of all shortages at once.
    if (!shortages.isEmpty())
        throw NotEnoughStock(shortages);
}

bool takesGoods(const Invoice &document) {
    return !document.isDraft && DocumentType::takesGoods(document.type);
}

void requireRightToType(Database &db, const QString &userId) {
    // A user who is not found is judged as a default User.
    const User user = UserService::getUserById(db, userId).value_or(User());
    if (!InvoiceNumberService::canSetOnNew(user, InvoiceNumberService::access(db)))
        throw Refusal(AppLocalizations::of().refusalTypedNumber());
}

void refuseSecondConversion(Database &db, const Invoice &quotation) {
    const Invoice stored = StoredDocument::require(db, quotation);
    // A conversion that the caller's copy already shows is let through; one that was stored since
    // then is refused.
    if (stored.convertedToInvoiceId && stored.convertedToInvoiceId != quotation.convertedToInvoiceId)
        throw Refusal(AppLocalizations::of().refusalConverted(StoredDocument::nameOf(stored)));
}

/// Answers the automatic number, which a typed one takes the place of.
QString giveNumber(Database &db, Invoice &document, const std::optional<QString> &typed) {
    const QString prefix = InvoiceNumberService::prefixFor(db, document.type);
    if (typed)
        if (const auto issue = InvoiceNumberService::validate(db, document.type, *typed, prefix))
            throw InvoiceNumberValidationException(*issue);
    // Made even when a number was typed, because the log records both.
    const QString automatic = InvoiceService::generateNextInvoiceNumber(db, document.type);
    document.manualNumber = typed.has_value();
    document.invoiceNumber = typed.value_or(automatic);
    return automatic;
}

/// Refuses when the sale that the note corrects has changed since the user saw it, and gives the note the
/// sale's present number.
void followCorrected(Database &db, Invoice &note, const std::optional<Invoice> &known) {
    if (!note.originalInvoiceId)
        return;
    // Without a copy from the caller the stored sale stands in for it, and the totals below then
    // have nothing to differ by.
    const std::optional<Invoice> meant = known ? known : StoredDocument::find(db, *note.originalInvoiceId);
    if (!meant)
        throw Refusal(AppLocalizations::of().refusalCorrectedGone());
    const Invoice sale = StoredDocument::requireInForce(db, *meant);
    if (std::abs(sale.total() - meant->total()) > zeroAmount)
        throw Refusal(AppLocalizations::of().refusalChanged(StoredDocument::nameOf(sale)));
    note.originalInvoiceNumber = sale.displayNumber();
}

/// Writes a final note, in place of its draft if it had one.
void insertNote(Database &db, const Invoice &note, const QString &refundMethod, bool replacesDraft) {
    // Debit notes leave here, since the limits below concern what is given back.
    if (note.type == DocumentType::debitNote)
        return ReturnService::createDebitNote(db, note, replacesDraft);
    if (note.originalInvoiceId)
        if (const auto sale = InvoiceService::getInvoiceById(db, *note.originalInvoiceId)) {
            // Checked against the notes stored by now, as others may have been added since this
            // one was begun.
            refuseTooMuchReturned(note, *sale, ReturnService::getReturnedQtyByLine(db, sale->id));
            refuseTooMuchCredited(note, *sale, ReturnService::getNotesForInvoice(db, sale->id));
        }
    std::optional<PaymentEntry> refund;
    // Other settlements hand out no money, and the note is then created without a refund.
    if (note.creditSettlement == CreditSettlement::refund)
        refund = {.amount = note.total(), .date = note.date.date(), .method = refundMethod};
    ReturnService::createCreditNote(db, note, refund, replacesDraft);
}

/// More than price and quantity make.
bool isLineDiscountTooHigh(const InvoiceItem &item) {
    // At an effective price of 50, 2 pieces make 100, so a discount of 120 is 20 too high.
    // Rounding first keeps tiny remainders of the arithmetic from counting.
    return Quantities::rounded(item.totalDiscount() - item.effectivePrice() * item.quantity) > zeroAmount;
}

/// More than lines, tax and charges make.
bool isOwnDiscountTooHigh(const Invoice &document) {
    const InvoiceTotals sums = document.totals();
    // With lines of 100, tax of 18 and charges of 10 the limit is 128. The test for a discount
    // above 0 matters when these sums are negative, as even no discount would then exceed them.
    const double takenFrom = sums.subtotal + sums.tax + sums.additionalCostsTotal;
    return sums.invoiceDiscountAmount > 0 &&
           Quantities::rounded(sums.invoiceDiscountAmount - takenFrom) > zeroAmount;
}

bool hasDiscountTooHigh(const Invoice &document) {
    return isOwnDiscountTooHigh(document) || std::ranges::any_of(document.items, isLineDiscountTooHigh);
}

/// Documents that are stored with too high a discount keep it until they become final, and notes follow the
/// sale that they correct.
void refuseTooHighDiscounts(const DocumentToSave &save) {
    const Invoice &document = save.document;
    if (document.items.isEmpty() || (save.corrected && hasDiscountTooHigh(*save.corrected)))
        return;
    // An empty invoice has no discounts to keep, so finishing excuses nothing. For a draft or a
    // change, a line passes if a line in the opened version had the same product and discount and
    // was too high already.
    const Invoice stored = save.step == SaveStep::Finish ? Invoice() : save.opened;
    for (const InvoiceItem &item : document.items)
        if (!isDiscountRight(item, InvoiceItem()) &&
            std::ranges::none_of(stored.items,
                                 [&](const InvoiceItem &before) { return isDiscountRight(item, before); }))
            throw DiscountTooHigh(item.product.id);
    // Without lines there was nothing yet to judge it by.
    const bool isKept = !stored.items.isEmpty() && isOwnDiscountTooHigh(stored) &&
                        stored.invoiceDiscountValue == document.invoiceDiscountValue &&
                        stored.invoiceDiscountType == document.invoiceDiscountType;
    // No product is named, which tells the caller that the document's own discount is meant and
    // not that of a line.
    if (isOwnDiscountTooHigh(document) && !isKept)
        throw DiscountTooHigh(std::nullopt);
}

/// A bar code typed as a price would spoil every sum of the company.
void refuseImpossibleTotal(const Invoice &document) {
    const AppLocalizations &texts = AppLocalizations::of();
    if (document.total() > TypedNumbers::largest)
        throw Refusal(texts.fieldTotalLabel() + ": " + texts.paymentDialogInvalidAmountError());
}

} // namespace

DiscountTooHigh::DiscountTooHigh(const std::optional<QString> &productId)
    : Refusal(AppLocalizations::of().discountTooHighMessage()), productId(productId) {}

bool isDiscountRight(const InvoiceItem &line, const InvoiceItem &stored) {
    const auto discountOf = [](const InvoiceItem &item) {
        return std::tuple(item.product.id, item.discount, item.discountIsPercent, item.discountPerUnit);
    };
    // The quantity is left out of the comparison, so a stored discount that was too high stays
    // accepted when only the quantity changes.
    return !isLineDiscountTooHigh(line) ||
           (isLineDiscountTooHigh(stored) && discountOf(line) == discountOf(stored));
}

double paymentAmount(const PaymentChoice &choice, const QString &type, double total) {
    // Other documents take no payment here. For a paid invoice of 500 with a credit of 120 shown,
    // the payment is 380; a partial one is taken as typed.
    if (type != DocumentType::invoice || choice.status == PaymentStatus::unpaid)
        return 0;
    // The total less the credit that the form showed. If less credit is left by now, the difference stays
    // open.
    if (choice.status == PaymentStatus::paid)
        return InvoiceCalculator::balance(choice.credit, total);
    // A partial payment must be above 0 and within the total. The exception carries which of the
    // two limits was broken.
    const bool exceedsTotal = exceedsBalance(choice.amount, total);
    if (choice.amount <= 0 || exceedsTotal)
        throw PaymentAmountRefused(exceedsTotal);
    return choice.amount;
}

Invoice saveDocument(Database &db, const DocumentToSave &save) {
    return db.transaction([&] {
        Invoice document = save.document;
        // Read once, before a new document gets its id below; afterwards an insert could not be
        // told from an update.
        const bool isStored = !document.id.isEmpty();
        std::optional<QString> automaticNumber;
        double payment = 0;

        if (isStored) {
            StoredDocument::requireUnchanged(db, save.opened);
            // A final document can only be changed; it can neither become a draft again nor be
            // finished twice.
            if (!save.opened.isDraft && save.step != SaveStep::Change)
                throw Refusal(
                    AppLocalizations::of().refusalFinalAlready(StoredDocument::nameOf(save.opened)));
        }
        if (!isStored && save.quotation)
            refuseSecondConversion(db, *save.quotation);
        followCorrected(db, document, save.corrected);
        // Draft and Finish drop any number that the document came with. A draft stays without one,
        // Finish gets one below, and Change keeps what it has.
        if (save.step != SaveStep::Change) {
            document.isDraft = save.step == SaveStep::Draft;
            document.manualNumber = false;
            document.invoiceNumber.reset();
        }
        if (!save.keepsDiscounts)
            refuseTooHighDiscounts(save);
        // Drafts may hold such a total until they are finished.
        if (!document.isDraft)
            refuseImpossibleTotal(document);
        // Must come before the document is written, because the check counts the stored lines as
        // goods given back.
        if (!save.sellsMissingStock && takesGoods(document))
            refuseMissingStock(db, document);
        // Numbers are given out only here, after the checks above, so a draft uses none up.
        if (save.step == SaveStep::Finish) {
            if (save.manualNumber)
                requireRightToType(db, save.user.id);
            automaticNumber = giveNumber(db, document, save.manualNumber);
            payment = paymentAmount(save.payment, document.type, document.total());
        }

        if (!isStored)
            document.id = InvoiceService::generateNextId(db);
        // Only finishing a note goes through the return service; its drafts and later changes are
        // stored like other documents.
        if (save.step == SaveStep::Finish && DocumentType::isNote(document.type))
            insertNote(db, document, save.refundMethod, isStored);
        else if (isStored)
            InvoiceService::updateInvoice(db, document);
        else
            InvoiceService::insertInvoice(db, document);
        // Logged only for a typed number, together with the automatic one it replaced.
        if (automaticNumber && document.manualNumber)
            InvoiceNumberService::logSetOnCreate(db, document.id, document.type, *document.invoiceNumber,
                                                 automaticNumber, save.user);
        if (payment > 0)
            PaymentService::addPayment(
                db, document,
                {.amount = payment, .date = AppDate::now().date(), .method = save.payment.method});
        // Credit covers at most what the payment leaves open: of 500 with 450 paid, a credit of
        // 120 gives only 50.
        if (save.step == SaveStep::Finish && document.type == DocumentType::invoice)
            ReturnService::applyCustomerCreditToInvoice(
                db, document, std::min(save.payment.credit, Quantities::rounded(document.total() - payment)));
        // Read back, so the caller gets the document as it is stored after payment and credit.
        return InvoiceService::getInvoiceById(db, document.id).value();
    });
}
