/*
 * Runs credit and debit notes through the editor page, from opening a sale as a note to the
 * figures in the database afterwards. The helpers store a sale, openNote clones it into the
 * editor, and the tests then change lines through the model or with keys and save with Ctrl+S.
 * Notes on the same sale build on each other: what an earlier one gave back is no longer offered
 * by the next. The remaining tests cover the link between a note and its sale, which can be
 * picked, kept in a draft or cleared.
 */
#include "core/sales/document_saving.h"
#include "core/sales/notes/return_service.h"
#include "ui/editor/editor_test.h"
#include "ui/editor/notes/corrected_document_field.h"
#include "ui/widgets/fields/choices/drop_down.h"
#include "ui/widgets/lists/table_view.h"
#include "ui/widgets/overlays/overlay.h"

#include <QLabel>
#include <QTest>

namespace {

class NotesTest : public EditorTest {
protected:
    /// Sells 3 for 100 each, with freight for 50.
    Invoice sell(const QString &type = "Invoice") {
        return inDatabase([type](Database &db) {
            const Customer asha{.id = "asha", .name = "Asha"};
            // One test sells twice, and Asha may be inserted only the first time.
            if (!db.value<int>("SELECT 1 FROM customers"))
                insertRecord(db, asha);
            return saveDocument(
                db, {.document = {.customer = asha,
                                  .items = {{.product = {.id = "tea", .name = "Tea", .price = 100},
                                             .quantity = 3}},
                                  .date = AppDate::now(),
                                  .type = type,
                                  .additionalCosts = {{"Freight", 50}}},
                     .sellsMissingStock = true});
        });
    }

    /// Tea for 935 and salt for 64, with 12 % tax and 75 off: 1043.88.
    Invoice sellWithDiscount() {
        // The discount comes off after the tax: 999 with 12 % is 1118.88, less 75 is 1043.88. A
        // part of the sale therefore gets its taxed share of the 75.
        return inDatabase([](Database &db) {
            return saveDocument(
                db, {.document = {.customer = {.id = "asha", .name = "Asha"},
                                  .items = {{.product = {.id = "tea", .name = "Tea", .price = 93.5},
                                             .quantity = 10},
                                            {.product = {.id = "salt", .name = "Salt", .price = 64}}},
                                  .date = AppDate::now(),
                                  .taxRate = 0.12,
                                  .type = "Invoice",
                                  .invoiceDiscountType = InvoiceDiscountType::amount,
                                  .invoiceDiscountValue = 75},
                     .sellsMissingStock = true});
        });
    }

    void openNote(const Invoice &sale, const QString &type = "Credit Note") {
        open({.cloneFrom = sale, .cloneAsType = type});
    }

    void setQuantity(double quantity) {
        // Goes to the first line through the model and not through its dialog, so the note must
        // already have a line.
        model->edit([&](EditorState &state) { state.form.items[0].quantity = quantity; });
    }

    void save() { key(Qt::Key_S, Qt::ControlModifier); }

    int stock() {
        // Reads the first product without naming it, so it suits tests with a single product and
        // needs at least one to exist.
        return inDatabase([](Database &db) { return *db.value<int>("SELECT stock FROM products"); });
    }

    // Fetches the stored state by id, since a document held by a test does not follow later
    // changes in the database.
    Invoice reload(const Invoice &document) {
        return inDatabase(
            [id = document.id](Database &db) { return *InvoiceService::getInvoiceById(db, id); });
    }
};

TEST_F(NotesTest, TheReasonThatIsShownFirstCanBeChosen) {
    openNote(sell(), "Debit Note");
    for (DropDown *reason : page.findChildren<DropDown *>())
        if (reason->accessibleName() == "Reason")
            QTest::keyClick(reason, Qt::Key_Space);
    // The list is open, but the entry it shows first is not yet the form's reason. Only Return
    // writes "Other" into the form.
    EXPECT_EQ(model->form().returnReason, "");
    UserInput::press(page, Qt::Key_Return);
    EXPECT_EQ(model->form().returnReason, "Other");
}

TEST_F(NotesTest, TheLineThatReturnsTooMuchGetsTheCursor) {
    openNote(sell());
    // The added product was not on the sale, so none of it can be returned, and the refusal
    // concerns row 1 and not the tea in row 0.
    model->edit([](EditorState &state) {
        state.form.items.append(
            {.id = "other", .product = {.id = "other-tea", .name = "Tea"}, .quantity = 1});
    });
    save();
    // The cast gives null when the focus is on any other kind of widget, and the assertion then
    // ends the test before the row is read.
    const auto *lines = dynamic_cast<TableView *>(page.focusWidget());
    ASSERT_TRUE(lines);
    EXPECT_EQ(lines->currentRow(), 1);
}

TEST_F(NotesTest, TheRefusalLeavesTheLinesInSight) {
    // A fixed size makes the layout, and with it the comparison of positions below, repeatable.
    page.resize(1154, 650);
    openNote(sell());
    // Four are more than the three sold, which brings up the refusal.
    setQuantity(4);
    save();
    const QWidget *lines = page.findChild<TableView *>();
    const MessageBars &bars = MessageBars::of(&page);
    ASSERT_TRUE(bars.isVisible());
    // The table's corner is mapped into the page so that both heights are measured alike. The bars
    // must end above the point where the lines begin.
    EXPECT_LT(bars.geometry().bottom(), lines->mapTo(&page, QPoint()).y());
}

TEST_F(NotesTest, ACreditNoteTakesBackWhatIsLeft) {
    const Invoice sale = sell();
    openNote(sale);
    EXPECT_EQ(model->form().items.value(0).quantity, 3);
    EXPECT_EQ(model->form().additionalCosts.size(), 1);
    EXPECT_EQ(model->form().settlement, CreditSettlement::reduceInvoice);
    // What the note takes over from the sale is its starting point and not yet work that could be
    // lost.
    EXPECT_FALSE(model->hasUnsavedChanges());

    setQuantity(4);
    save();
    EXPECT_TRUE(says("Tea: cannot return more than 3."));
    // The refused note left nothing behind: only the sale is stored.
    EXPECT_EQ(stored().size(), 1);
    setQuantity(2);
    save();
    ASSERT_EQ(stored().size(), 2);
    EXPECT_FALSE(model->state().isFormShown());
    const Invoice note = *model->state().editingInvoice;
    EXPECT_EQ(note.originalInvoiceNumber, sale.invoiceNumber);
    EXPECT_EQ(note.returnReason, "Goods returned");
    EXPECT_EQ(note.invoiceTitle, "Credit Note (Sales Return)");
    EXPECT_EQ(stock(), 4);
    // Of 350, two teas for 200 and the freight for 50 were given back, which leaves 100.
    EXPECT_EQ(reload(sale).outstandingBalance(), 100);

    // The freight has been given back already.
    openNote(sale);
    // Two of three were returned before, so one is left to offer. After that one is saved too, the
    // next note opens without lines and says why.
    EXPECT_EQ(model->form().items.value(0).quantity, 1);
    EXPECT_TRUE(model->form().additionalCosts.isEmpty());
    save();
    openNote(sale);
    EXPECT_TRUE(says("Everything on invoice #00000001 has already been returned."));
    EXPECT_TRUE(model->form().items.isEmpty());
}

TEST_F(NotesTest, ADiscountByAmountFollowsTheLinesUntilOneIsTyped) {
    const auto removeLine = [this](int line) {
        model->edit([=](EditorState &state) { state.form.items.removeAt(line); });
    };
    const Invoice sale = sellWithDiscount();
    openNote(sale);
    EXPECT_EQ(model->form().invoiceDiscount, "75.00");
    removeLine(0);
    // Salt for 64 is 71.68 with tax, and 75 * 71.68 / 1118.88 is 4.80.
    EXPECT_EQ(model->form().invoiceDiscount, "4.80");
    press("Save Draft");
    // The reopened draft must show the same share and count as unchanged, so following the lines
    // may not itself look like an edit.
    open({.invoice = *model->state().editingInvoice});
    EXPECT_EQ(model->form().invoiceDiscount, "4.80");
    EXPECT_FALSE(model->hasUnsavedChanges());

    openNote(sale);
    setQuantity(5);
    // Five teas and the salt are 595.28 with tax, and 75 * 595.28 / 1118.88 is 39.90.
    EXPECT_EQ(model->form().invoiceDiscount, "39.90");
    press("Save Draft");
    open({.invoice = *model->state().editingInvoice});
    removeLine(1);
    // The draft still knows the sale's proportions: five teas alone are 523.60 with tax, which
    // gives 35.10.
    EXPECT_EQ(model->form().invoiceDiscount, "35.10");
    // From here on the discount belongs to the user. It stays 20 when the quantity changes, and
    // also after the draft is reopened, where it merely reads "20.00".
    type("Invoice Discount", "20");
    setQuantity(4);
    EXPECT_EQ(model->form().invoiceDiscount, "20");
    press("Save Draft");
    open({.invoice = *model->state().editingInvoice});
    setQuantity(3);
    EXPECT_EQ(model->form().invoiceDiscount, "20.00");
}

TEST_F(NotesTest, ALineThatWasSetTo0GetsItsOwnDiscountBack) {
    const InvoiceItem plain{.product = {.id = "tea", .name = "Tea", .price = 100}, .quantity = 5};
    InvoiceItem reduced = plain;
    // The line was copied from the other one and would otherwise share its id.
    reduced.id = newId();
    reduced.discount = 50;
    openNote(inDatabase([=](Database &db) {
        return saveDocument(db, {.document = {.customer = {.id = "asha", .name = "Asha"},
                                              .items = {reduced, plain},
                                              .date = AppDate::now(),
                                              .type = "Invoice"},
                                 .sellsMissingStock = true});
    }));
    // Leaves just the line with the discount of 50 on five pieces.
    model->edit([](EditorState &state) { state.form.items.removeLast(); });
    // The discount is worked out from the sale's line, 10 for each piece, so 2 pieces get 20.
    // Scaling the previous discount instead would lose it for good at quantity 0.
    for (const char *quantity : {"4", "0", "0", "2"}) {
        act(AppLocalizations::of().tooltipEditItem());
        type("Quantity", quantity);
        press("Update");
    }
    EXPECT_EQ(model->form().items[0].quantity, 2);
    EXPECT_EQ(model->form().items[0].discount, 20);
}

TEST_F(NotesTest, TheDiscountOfADraftStillFollowsTheLines) {
    const Invoice sale = inDatabase([](Database &db) {
        return saveDocument(db,
                            {.document = {.customer = {.id = "asha", .name = "Asha"},
                                          .items = {{.product = {.id = "tea", .price = 100}, .quantity = 3}},
                                          .date = AppDate::now(),
                                          .taxRate = 0.12,
                                          .type = "Invoice",
                                          .additionalCosts = {{"Rebate", -10}},
                                          .invoiceDiscountValue = 10},
                             .sellsMissingStock = true});
    });
    // The discount is a percentage here: 300 with 12 % tax is 336, less the rebate of 10 is 326,
    // and less 10 % is 293.40.
    EXPECT_NEAR(sale.total(), 293.4, 1e-6);
    openNote(sale);
    press("Save Draft");
    open({.invoice = *model->state().editingInvoice});
    setQuantity(1);
    save();
    // One piece of three gives back a third, 97.80. The rebate has to shrink with the line as
    // well, even after the note went through a draft.
    EXPECT_NEAR(model->state().editingInvoice->total(), 97.8, 1e-6);
}

TEST_F(NotesTest, TheLastReturnGivesBackWhatIsLeftOfTheSale) {
    // Of the salt, which cost 71.68: its part, none, too much, and more than there was to give back.
    for (const double discount : {4.8, 0.0, 50.0, 75.0}) {
        const Invoice sale = sellWithDiscount();
        // The first note returns the salt with a discount of its own choosing, stored directly and
        // not through the editor.
        const Invoice first = inDatabase([=](Database &db) {
            Invoice note = sale;
            note.id = InvoiceService::generateNextId(db);
            note.type = "Credit Note";
            note.items = {sale.items[1]};
            // The line is a copy of the sale's line and needs its own id.
            note.items[0].id = newId();
            note.originalInvoiceId = sale.id;
            note.invoiceDiscountValue = discount;
            ReturnService::createCreditNote(db, note);
            return note;
        });
        openNote(sale);
        save();
        ASSERT_FALSE(model->state().isFormShown()) << discount << messages().join(' ').toStdString();
        // The second note makes up for whatever the first one did. With 4.80 off, the salt gave
        // back 66.88, so the teas give back 977.00.
        EXPECT_NEAR(first.total() + model->state().editingInvoice->total(), 1043.88, 1e-6) << discount;
    }
}

TEST_F(NotesTest, ASaleWithACreditNoteIsLocked) {
    const Invoice sale = sell("Receipt");
    openNote(sale);
    // A receipt starts with a refund, where an invoice starts with a reduction of what is owed.
    EXPECT_EQ(model->form().settlement, CreditSettlement::refund);
    save();
    EXPECT_TRUE(findButton(page, "Refund voucher"));

    open({.invoice = reload(sale)});
    EXPECT_TRUE(model->state().lockedByCreditNote);
    const QWidget *focus = page.focusWidget();
    // On a locked sale these shortcuts may neither open an overlay nor move the focus.
    for (const Qt::Key key : {Qt::Key_M, Qt::Key_F}) {
        UserInput::press(page, key, Qt::ControlModifier);
        EXPECT_FALSE(Overlay::top(&page));
        EXPECT_EQ(page.focusWidget(), focus);
    }
    // The lock leaves the notes open to change, and they can still be saved.
    model->edit([](EditorState &state) { state.form.notes = "Returned"; });
    save();
    EXPECT_EQ(reload(sale).notes, "Returned");
}

TEST_F(NotesTest, ADraftKeepsItsLinkUntilItIsCleared) {
    openNote(sell());
    press("Save Draft");
    const Invoice draft = *model->state().editingInvoice;
    // Renames the customer on the sale alone. The draft's own row keeps "Asha", so the new name
    // below can only come from the linked sale.
    run("UPDATE invoices SET customer_name = 'Asha Rao' WHERE type = 'Invoice'");
    open({.invoice = draft});
    ASSERT_TRUE(model->form().againstInvoice);
    EXPECT_EQ(model->form().customer.name, "Asha Rao");
    EXPECT_EQ(model->form().settlement, CreditSettlement::reduceInvoice);

    auto *field = screen->findChild<CorrectedDocumentField *>();
    QTest::keyClick(field, Qt::Key_Delete);
    EXPECT_TRUE(model->hasUnsavedChanges());
    // Without an invoice there is nothing to reduce, so the amount becomes credit for the
    // customer.
    EXPECT_EQ(model->form().settlement, CreditSettlement::customerCredit);
    press("Save Draft");
    EXPECT_EQ(reload(draft).originalInvoiceId, std::nullopt);

    save();
    EXPECT_FALSE(model->state().isFormShown());
    const double credit = inDatabase(
        [](Database &db) { return ReturnService::getRemainingCustomerCredit(db, "INR", "asha", "Asha"); });
    // The whole note counts as credit, three teas for 300 and the freight for 50, although it no
    // longer names a sale.
    EXPECT_EQ(credit, 350);
}

TEST_F(NotesTest, PicksTheCustomersInvoice) {
    const Invoice sale = sell();
    // This receipt is the later sale of the two, and yet Return must pick the invoice.
    sell("Receipt");
    for (const char *type : {"Credit Note", "Debit Note"}) {
        open({.initialType = type});
        fill(1);
        auto *field = screen->findChild<CorrectedDocumentField *>();
        QTest::keyClick(field, Qt::Key_Space);
        // As long as no customer is selected, there is no list to open.
        EXPECT_FALSE(Overlay::top(&page));

        model->edit([&](EditorState &state) { state.form.selectedCustomer = sale.customer; });
        QTest::keyClick(field, Qt::Key_Space);
        finish();
        key(Qt::Key_Return);
        ASSERT_TRUE(model->form().againstInvoice) << type;
        EXPECT_EQ(model->form().againstInvoice->id, sale.id);
        // A credit note takes over the three teas of the sale, while a debit note keeps its own
        // single line.
        EXPECT_EQ(model->form().items.value(0).quantity, type[0] == 'C' ? 3 : 1);
    }
}

} // namespace
