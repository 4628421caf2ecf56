/*
 * Checks that an action on a document held in memory is decided by what the database holds at that
 * moment. The main test works in three steps: store a document, change it behind the back of the
 * copy in hand, then act on that old copy and compare the refusal text, where an empty text stands
 * for success. The small functions at the top share the signature of Action, so a table can pair
 * them freely as the earlier change or as the later action. The amounts rest on the shop's
 * ready-made document, which comes to 100.
 */
#include "core/purchases/purchase_bill_service.h"
#include "core/purchases/supplier_service.h"
#include "core/sales/document_saving.h"
#include "core/sales/payments/paying.h"
#include "core/sales/trashing.h"
#include "support/shop.h"
#include "support/stored_records.h"

#include <gmock/gmock.h>

namespace {

using Action = void (*)(Shop &shop, const Invoice &document);

PaymentEntry entry(double amount) {
    return {.amount = amount, .date = AppDate::now().date()};
}

// SQLite's counter covers the whole connection and only grows, so two equal readings mean that no
// row was written in between.
qint64 rowsWritten(Shop &shop) {
    return *shop->value<qint64>("SELECT total_changes()");
}

void trash(Shop &shop, const Invoice &document) {
    InvoiceService::softDeleteInvoice(shop, document.id);
}

void decline(Shop &shop, const Invoice &document) {
    InvoiceService::declineInvoice(shop, document.id, true);
}

void destroy(Shop &shop, const Invoice &document) {
    InvoiceService::permanentDeleteInvoice(shop, document.id);
}

// Frees the id by deleting the document for good, then stores one of another customer that must
// get the same id. The assert guards this premise: with a new id, the cases built on it would only
// test a plain deletion.
void giveIdAgain(Shop &shop, const Invoice &document) {
    destroy(shop, document);
    Invoice other = shop.document();
    other.customer = {.id = "ravi", .name = "Ravi"};
    ASSERT_EQ(shop.stored(other).id, document.id);
}

// Writes straight to the table, so the number is all that differs from the copy in hand.
void renumber(Shop &shop, const Invoice &document) {
    shop->run("UPDATE invoices SET invoice_number = 'A7' WHERE id = ?", document.id);
}

// Only the side to be saved gets the new price, while opened keeps the document as it was read.
// The total falls from 100 to 50, so a later payment of 100 is too much.
void lowerPrice(Shop &shop, const Invoice &document) {
    DocumentToSave save{.document = document, .opened = document, .step = SaveStep::Change};
    save.document.items[0].unitPrice = 50;
    saveDocument(shop, save);
}

void payPart(Shop &shop, const Invoice &document) {
    Paying::payInvoice(shop, document, entry(40));
}

void payAll(Shop &shop, const Invoice &document) {
    Paying::payInvoice(shop, document, entry(100));
}

// Pays one document twice in a single call, so the parts have to be added up: after payPart 60 is
// left, and 50 would fit alone but 50 + 50 doesn't.
void payTwoParts(Shop &shop, const Invoice &document) {
    Paying::payInvoices(shop, {{document, 50}, {document, 50}}, AppDate::now().date(), {}, {});
}

void payWithCredit(Shop &shop, const Invoice &document) {
    Paying::payWithCredit(shop, document, 100);
}

void update(Shop &shop, const Invoice &document) {
    saveDocument(shop, {.document = document, .opened = document, .step = SaveStep::Change});
}

void saveDraft(Shop &shop, const Invoice &document) {
    saveDocument(shop, {.document = document, .opened = document, .step = SaveStep::Draft});
}

void finishPaid(Shop &shop, const Invoice &document) {
    saveDocument(shop,
                 {.document = document, .opened = document, .payment = {.status = PaymentStatus::paid}});
}

// The cleared id makes the note a new document, and corrected passes on the copy of the invoice in
// hand. The note returns the only tea that was sold, so a second one finds 0 left to return.
void takeBack(Shop &shop, const Invoice &document) {
    Invoice note = shop.creditNote(document, {Shop::item("tea", 1, 100)}, CreditSettlement::refund);
    note.id.clear();
    saveDocument(shop, {.document = note, .corrected = document});
}

constexpr const char *owner = "user-001";

void restore(Shop &shop, const Invoice &document) {
    Trashing::restore(shop, owner, document);
}

void erase(Shop &shop, const Invoice &document) {
    Trashing::deleteFromTrash(shop, owner, document);
}

void moveToTrash(Shop &shop, const Invoice &document) {
    Trashing::moveToTrash(shop, owner, document);
}

// Leaves a different document in the trash under the old id. Finding the id there is then not
// enough to know that it is the same document.
void trashAnotherWithItsId(Shop &shop, const Invoice &document) {
    giveIdAgain(shop, document);
    trash(shop, document);
}

// Without a WHERE clause this turns every stored user into a plain one, the owner included.
void demoteOwner(Shop &shop, const Invoice &) {
    shop->run("UPDATE users SET user_type = 'user'");
}

void changeCurrency(Shop &shop, const Invoice &document) {
    shop->run("UPDATE invoices SET currency_code = 'USD' WHERE id = ?", document.id);
}

// The quotation is handed on as the caller holds it, so the save can tell whether it was converted
// after that copy was read.
void convert(Shop &shop, const Invoice &quotation) {
    Invoice invoice = shop.document();
    invoice.id.clear();
    invoice.convertedFromInvoiceId = quotation.id;
    saveDocument(shop, {.document = invoice, .quotation = quotation});
}

TEST(StoredDocumentTest, AnOldCopyIsJudgedByWhatIsStored) {
    const QString since = "Invoice #00000001 has been %1 in the meantime.";
    const QString finalized = "The draft has been finalized as #00000001 in the meantime.";
    const QString tooMuch = "Amount for 00000001 exceeds its outstanding balance.";
    // Each row reads: after meanwhile, then is refused with this text, or goes through if the text
    // is empty. What counts as a change depends on the action: a new number stops an update but
    // neither a payment nor a credit note, and a payment doesn't stop an update. Payments are
    // measured against the stored balance: 40 + 40 fits into 100, 40 + 100 doesn't.
    const struct {
        Action meanwhile;
        Action then;
        QString refusal;
        bool isDraft = false;
    } cases[] = {{trash, update, since.arg("moved to the trash")},
                 {destroy, update, since.arg("deleted")},
                 {giveIdAgain, update, since.arg("changed or replaced")},
                 {decline, update, since.arg("voided")},
                 {renumber, update, since.arg("given the number A7")},
                 {lowerPrice, update, since.arg("changed")},
                 {payAll, update, ""},
                 {finishPaid, saveDraft, finalized, true},
                 {finishPaid, finishPaid, finalized, true},
                 {update, saveDraft, "Invoice #00000001 is final already."},
                 {payAll, payPart, "00000001 is already paid in full."},
                 {payPart, payAll, tooMuch},
                 {payPart, payTwoParts, tooMuch},
                 {payPart, payPart, ""},
                 {lowerPrice, payAll, tooMuch},
                 {decline, payAll, since.arg("voided")},
                 {decline, payWithCredit, since.arg("voided")},
                 {trash, payTwoParts, since.arg("moved to the trash")},
                 {destroy, payAll, since.arg("deleted")},
                 {giveIdAgain, payAll, since.arg("changed or replaced")},
                 {renumber, payAll, ""},
                 {decline, takeBack, since.arg("voided")},
                 {trash, takeBack, since.arg("moved to the trash")},
                 {lowerPrice, takeBack, since.arg("changed")},
                 {takeBack, takeBack, "tea: cannot return more than 0"},
                 {renumber, takeBack, ""},
                 {changeCurrency, payAll, since.arg("changed or replaced")},
                 {trash, erase, ""},
                 {update, erase, since.arg("restored")},
                 {giveIdAgain, erase, since.arg("deleted")},
                 {trashAnotherWithItsId, erase, since.arg("deleted")},
                 {trashAnotherWithItsId, restore, since.arg("deleted")},
                 {giveIdAgain, moveToTrash, since.arg("changed or replaced")}};
    for (const auto &one : cases) {
        SCOPED_TRACE(&one - cases);
        Shop shop;
        Invoice document = shop.document();
        // Without an id it is saved as a new document. The returned copy has its id and isn't read
        // again, so it is out of date once meanwhile has run.
        document.id.clear();
        document = saveDocument(
            shop, {.document = document, .step = one.isDraft ? SaveStep::Draft : SaveStep::Finish});
        one.meanwhile(shop, document);
        const qint64 before = rowsWritten(shop);
        EXPECT_EQ(refusalOf([&] { one.then(shop, document); }), one.refusal);
        // A refusal has to come before the first write. A rollback doesn't set the counter back,
        // so even writes that were undone would show here.
        EXPECT_EQ(rowsWritten(shop) == before, !one.refusal.isEmpty());
    }
}

TEST(StoredDocumentTest, RightsAreThoseThatAreStored) {
    // The user passed in claims to be an admin, which must not help once the stored user is no
    // longer one.
    const Action typeNumber = [](Shop &shop, const Invoice &) {
        Invoice next = shop.document();
        next.id.clear();
        saveDocument(shop,
                     {.document = next, .manualNumber = "A7", .user = {.id = owner, .userType = "admin"}});
    };
    for (const bool isDemoted : {false, true})
        for (const Action action : {moveToTrash, restore, erase, typeNumber}) {
            Shop shop;
            InvoiceNumberService::setAccess(shop, CustomNumberAccess::admins);
            const Invoice document = shop.stored(shop.document());
            // Restoring and erasing need a document that is in the trash. It gets there before the
            // demotion, so the refusal can only come from the action under test.
            if (action != moveToTrash)
                trash(shop, document);
            if (isDemoted)
                demoteOwner(shop, document);
            EXPECT_EQ(refusalOf([&] { action(shop, document); }).isEmpty(), !isDemoted);
        }
}

TEST(StoredDocumentTest, AQuotationIsConvertedAgainOnlyByWhoKnowsThatItWas) {
    Shop shop;
    Invoice quotation = shop.document();
    quotation.type = "Quotation";
    quotation = shop.stored(quotation);
    convert(shop, quotation);
    EXPECT_THAT(refusalOf([&] { convert(shop, quotation); }).toStdString(),
                testing::EndsWith("has been converted in the meantime."));
    // The copy read again knows of the first conversion, so converting once more is a deliberate
    // choice and goes through.
    quotation = InvoiceService::getInvoiceById(shop, quotation.id).value();
    EXPECT_EQ(refusalOf([&] { convert(shop, quotation); }), "");
}

TEST(StoredDocumentTest, NotesTogetherGiveBackNoMoreThanTheSaleCost) {
    Shop shop;
    Invoice sale = shop.document();
    // The sale comes to 2 x 100 + 10 = 210. The first note gives back 100 + 10 and leaves 100, so
    // a second one with the delivery charge asks for 110 and is refused, while 100 without it just
    // fits.
    sale.items = {Shop::item("tea", 2, 100)};
    sale.additionalCosts = {{"Delivery", 10}};
    sale = shop.stored(sale);
    const auto takeBackOne = [&](const QList<AdditionalCost> &charges) {
        Invoice note = shop.creditNote(sale, {Shop::item("tea", 1, 100)}, CreditSettlement::refund);
        note.id.clear();
        note.additionalCosts = charges;
        return refusalOf([&] { saveDocument(shop, {.document = note, .corrected = sale}); });
    };
    EXPECT_EQ(takeBackOne(sale.additionalCosts), "");
    EXPECT_EQ(takeBackOne(sale.additionalCosts),
              "This note gives back more than the sale cost. At most ₹ 100.00 is left of #00000001.");
    EXPECT_EQ(takeBackOne({}), "");
}

TEST(StoredDocumentTest, MarkingAsPaidPassesOverWhatIsNoLongerOpen) {
    Shop shop;
    QList<Invoice> ticked;
    // Doubles the quantity, so the invoice now costs more than the ticked copy shows.
    const Action raisePrice = [](Shop &other, const Invoice &document) {
        other->run("UPDATE invoice_items SET quantity = 2 WHERE invoice_id = ?", document.id);
    };
    for (const Action meanwhile : {trash, decline, payAll, lowerPrice, raisePrice, giveIdAgain}) {
        // The list keeps each copy from before the change, as a page would that was opened
        // earlier.
        ticked.append(shop.stored(shop.document()));
        meanwhile(shop, ticked.last());
    }
    // Only the invoice with the lowered price is still open and no dearer than its copy. It is
    // paid with the stored 50, not the 100 of the copy; the other payment of 100 comes from
    // payAll.
    EXPECT_EQ(Paying::markAsPaid(shop, ticked, AppDate::now().date()), 1);
    EXPECT_EQ(shop->values<double>("SELECT amount_paid FROM invoice_payments ORDER BY rowid"),
              QList({100., 50.}));
}

TEST(StoredDocumentTest, APaymentCountsWhenItsDateCantBeRead) {
    Shop shop;
    const Invoice invoice = shop.stored(shop.document());
    shop.pay(invoice, 100);
    // A date that can't be read must not drop the payment from the sum, or the invoice would seem
    // unpaid again.
    shop->run("UPDATE invoice_payments SET date_paid = 'soon'");
    EXPECT_EQ(allInvoices(shop).first().outstandingBalance(), 0);
}

TEST(StoredDocumentTest, ASupplierIsPaidAtMostWhatIsStillOwed) {
    Shop shop;
    PurchaseBillService::insertPurchaseBill(
        shop, {.id = "b", .billNumber = "B-1", .items = {{.quantity = 1, .costPerUnit = 100}}});
    const auto pay = [&](double amount) {
        return refusalOf([&] {
            SupplierPaymentService::payBill(shop, "b", {.amount = amount, .datePaid = AppDate::now().date()});
        });
    };
    EXPECT_EQ(pay(60), "");
    // 60 of 100 is paid, so 40 is left and a single paisa more is refused.
    EXPECT_EQ(pay(40.01), "Amount for B-1 exceeds its outstanding balance.");
    EXPECT_EQ(pay(0), "Enter a valid amount");
    PurchaseBillService::softDeletePurchaseBill(shop, "b");
    // 40 would fit the balance, so this refusal is due to the trash alone. The total of 60 below
    // shows that no refused payment was kept.
    EXPECT_EQ(pay(40), "This purchase bill has been moved to the trash in the meantime.");
    EXPECT_EQ(SupplierPaymentService::getTotalPaidForBill(shop, "b"), 60);
}

} // namespace
