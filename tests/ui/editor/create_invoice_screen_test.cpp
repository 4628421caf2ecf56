/*
 * Works the document editor by keys, buttons and typed text, and checks its state, the stored
 * documents and the messages shown. A test usually calls open() for an editor, fill() for a line
 * with the given quantity, and then saves by Ctrl+S or a button. What has no bearing on the test
 * is set directly through model->edit(). Many expectations are about focus and timing: where the
 * cursor goes next, what a second key does during a save, and whether leaving waits, asks or
 * refuses.
 */
#include "core/customers/customer_service.h"
#include "core/sales/document_saving.h"
#include "ui/editor/customer/customer_rules.h"
#include "ui/editor/editor_test.h"
#include "ui/widgets/fields/choices/drop_down.h"
#include "ui/widgets/overlays/message_bars.h"
#include "ui/widgets/overlays/overlay.h"

#include <QScrollArea>
#include <QScrollBar>
#include <QShortcut>
#include <QTest>

namespace {

class CreateInvoiceScreenTest : public EditorTest {
protected:
    /// What leaving would do: 1 and 0 for yes and no, -1 while it isn't decided.
    int leave(const char *answer = nullptr) {
        int result = -1;
        // The answer can come at once, after a button in a question, or after a running save, so
        // the input or the waiting has to follow the call.
        guard.ask([&](bool may) { result = may; });
        if (answer)
            press(answer);
        else
            finish();
        return result;
    }
};

TEST_F(CreateInvoiceScreenTest, OnePressStoresOneInvoice) {
    open({});
    fill();
    model->edit([](EditorState &state) { state.form.paymentStatus = PaymentStatus::paid; });
    // The second Ctrl+S follows without waiting for the first save, and must not store a second
    // invoice.
    UserInput::press(page, Qt::Key_S, Qt::ControlModifier);
    key(Qt::Key_S, Qt::ControlModifier);
    ASSERT_EQ(stored().size(), 1);
    EXPECT_EQ(stored()[0].paymentStatus(), PaymentStatus::paid);
    // The editor must hold the payments as they were stored, or a later save would work from
    // different ones.
    EXPECT_EQ(model->state().editingInvoice->payments, stored()[0].payments);
    EXPECT_FALSE(model->state().isFormShown());
    EXPECT_EQ(leave(), 1);

    // Ctrl+Q goes on to the next invoice: an empty form with the number after 00000001, and
    // nothing in it that leaving would lose.
    key(Qt::Key_Q, Qt::ControlModifier);
    EXPECT_TRUE(model->state().isFormShown());
    EXPECT_EQ(model->state().currentNumber, "00000002");
    EXPECT_TRUE(model->form().items.isEmpty());
    EXPECT_EQ(leave(), 1);
}

TEST_F(CreateInvoiceScreenTest, DownloadAndPrintAreTheNextStopsAfterASale) {
    open({});
    fill();
    key(Qt::Key_S, Qt::ControlModifier);
    // The focus after the save must be just before these two, in this order.
    for (const char *next : {"Download PDF", "Print PDF"}) {
        UserInput::press(page, Qt::Key_Tab);
        EXPECT_EQ(page.focusWidget()->accessibleName(), next);
    }
}

TEST_F(CreateInvoiceScreenTest, TheCursorGoesFromAChosenCustomerToTheProducts) {
    inDatabase([](Database &db) { CustomerService::insertBatch(db, {{.id = "a", .name = "Asha"}}); });
    // The same path has to work for each of these types, whose forms may differ.
    for (const char *type : {DocumentType::invoice, DocumentType::quotation, DocumentType::receipt}) {
        open({.initialType = type});
        press("Select from existing");
        pick("Search customer", "ash");
        EXPECT_EQ(page.focusWidget(), field(AppLocalizations::of().createInvoiceSearchProductLabel()))
            << type;
    }
}

TEST_F(CreateInvoiceScreenTest, OnlyANewSaleHandsItsWayToPayOnToTheNext) {
    // Saves a document with several fields changed, goes on to the next one and returns what was
    // saved. Afterwards wantsNewEditor tells whether the editor asked to be replaced instead of
    // clearing its own form.
    const auto saveAndGoOn = [this](const EditorArguments &arguments) {
        open(arguments);
        fill(1);
        model->edit([](EditorState &state) {
            state.form.invoiceDiscountType = InvoiceDiscountType::amount;
            state.form.invoiceDiscount = "5";
            state.form.paymentMethod = "UPI";
            state.form.invoiceTitle = "Revised Invoice";
            state.form.taxEnabled = false;
            state.form.interState = true;
        });
        key(Qt::Key_S, Qt::ControlModifier);
        const Invoice document = model->state().editingInvoice.value();
        // Reset just before the key, so that the flag speaks of this step alone.
        wantsNewEditor = false;
        key(Qt::Key_Q, Qt::ControlModifier);
        return document;
    };
    open({});
    // The expected next form is an untouched one plus the kind of discount and the payment method.
    // The discount of 5, the title, the tax switch and the inter-state mark must not carry over.
    EditorForm next = model->form();
    next.invoiceDiscountType = InvoiceDiscountType::amount;
    next.paymentMethod = "UPI";
    const Invoice sale = saveAndGoOn({});
    EXPECT_FALSE(wantsNewEditor);
    // The date is taken from the form itself, because it was set at a moment the test can't know.
    next.invoiceDate = model->form().invoiceDate;
    EXPECT_EQ(model->form(), next);

    // An edited sale, a copy, a quotation, a debit note and a credit note: after none of them may
    // the form simply go on to the next sale.
    const EditorArguments others[] = {{.invoice = sale},
                                      {.cloneFrom = sale},
                                      {.initialType = "Quotation"},
                                      {.initialType = "Debit Note"},
                                      {.cloneFrom = sale, .cloneAsType = "Credit Note"}};
    for (const EditorArguments &arguments : others) {
        saveAndGoOn(arguments);
        // The pointer difference is the index of the case, printed if it fails.
        EXPECT_TRUE(wantsNewEditor) << &arguments - others;
    }
}

TEST_F(CreateInvoiceScreenTest, KeepsTheFormWhenItsDocumentWentToTheTrash) {
    open({});
    fill();
    press("Save Draft");
    // Called for its effect: messages up to here are taken away and can't mix with those of the
    // next step.
    messages();
    // The draft is trashed behind the back of the open editor, which still believes that it
    // exists.
    inDatabase([](Database &db) { InvoiceService::softDeleteInvoice(db, "00000001"); });
    fill(3);
    key(Qt::Key_S, Qt::ControlModifier);
    EXPECT_THAT(messages().join(' ').toStdString(),
                testing::HasSubstr("The draft has been moved to the trash in the meantime."));
    // The refused save must cost nothing: the new quantity is still there and still counts as
    // unsaved.
    EXPECT_EQ(model->form().items[0].quantity, 3);
    EXPECT_TRUE(model->hasUnsavedChanges());
}

TEST_F(CreateInvoiceScreenTest, SaysWhatADraftDoesNotKeep) {
    open({});
    fill();
    messages();
    press("Save Draft");
    // A plain draft loses nothing, so the message has no warning.
    EXPECT_EQ(messages(), QStringList{"Draft saved"});
    press("Paid");
    model->edit([](EditorState &state) { state.form.manualNumber = "77"; });
    press("Save Draft");
    // Both things a draft can't keep are named in one message, by the labels the user knows.
    EXPECT_EQ(messages(), QStringList{"Draft saved. It won't keep \"Invoice number\", \"Payment\" once it is "
                                      "closed."});

    open({.initialType = "Credit Note"});
    fill();
    model->edit([](EditorState &state) {
        state.form.settlement = CreditSettlement::refund;
        state.form.refundMethod = "Bank Transfer";
    });
    press("Save Draft");
    EXPECT_EQ(messages(), QStringList{"Draft saved. It won't keep \"Refund method\" once it is closed."});
}

TEST_F(CreateInvoiceScreenTest, SellsByKeyboardAlone) {
    open({});
    // Types into whatever has the focus, unlike the fixture's type(), which looks for a field
    // first. A wrong stop of the cursor therefore shows up in what is stored.
    const auto type = [this](const QString &text) { UserInput::type(page, text); };
    type("Asha");
    for (const char *sought : {"rice", "te"}) {
        // Ctrl+F on a search that already has text must replace it. With "rice" left in place the
        // second word would make "ricete", and Enter would find no tea.
        key(Qt::Key_F, Qt::ControlModifier);
        type(sought);
    }
    key(Qt::Key_Return);
    type("3");
    key(Qt::Key_Return);
    // Ctrl+M starts a line that is typed by hand instead of picked from the products.
    key(Qt::Key_M, Qt::ControlModifier);
    type("Gift wrap");
    // Past its other name and its code to the price.
    for (int i = 0; i < 3; ++i)
        key(Qt::Key_Tab);
    type("20");
    key(Qt::Key_Return);
    key(Qt::Key_S, Qt::ControlModifier);
    ASSERT_EQ(stored().size(), 1);
    EXPECT_EQ(stored()[0].customer.name, "Asha");
    EXPECT_EQ(stored()[0].items.size(), 2);
}

TEST_F(CreateInvoiceScreenTest, TheTaxRateIsTheOneThatWasTyped) {
    open({});
    fill();
    type("Default tax rate", "12");
    EXPECT_EQ(field("Default tax rate")->text(), "12");
    // Saved while the cursor is still in the tax field, so the rate must count without the field
    // being left first.
    QTest::keyClick(screen, Qt::Key_S, Qt::ControlModifier);
    finish();
    ASSERT_EQ(stored().size(), 1);
    // Typed as a percentage, stored as a fraction: 12 becomes 0.12.
    EXPECT_EQ(stored()[0].taxRate, 0.12);
}

TEST_F(CreateInvoiceScreenTest, WhatIsTypedAfterPartialIsItsAmount) {
    open({});
    fill();
    type("Invoice Discount", "100");
    press("Partial");
    // "Partial" has to move the cursor to the amount. If it stayed in the discount, the digits
    // would end up there.
    QTest::keyClicks(QApplication::focusWidget(), "50");
    EXPECT_EQ(model->form().invoiceDiscount, "100");
    EXPECT_EQ(model->form().paymentAmount, "50");
}

TEST_F(CreateInvoiceScreenTest, EnterInANumberAddsNothingThatWasOnlyLookedUp) {
    open({});
    const QString search = AppLocalizations::of().createInvoiceSearchProductLabel();
    // The text stays in the search with its matches, but nothing is chosen.
    type(search, "tea");
    finish();
    type("Invoice Discount", "10");
    // The third press at the latest brings the cursor back to the search, where "tea" still
    // stands. None of the three may be taken as choosing it.
    for (int press = 1; press <= 3; ++press)
        key(Qt::Key_Return);
    EXPECT_TRUE(model->form().items.isEmpty());
    EXPECT_EQ(page.focusWidget(), field(search));
}

TEST_F(CreateInvoiceScreenTest, WhatIsTypedAfterAChoiceByMouseIsNoChoice) {
    open({});
    fill();
    press("Partial");
    // Opens the list with the mouse and picks an entry, which is the case where the focus could
    // stay on the drop-down and later keys would change the choice.
    const auto choose = [this](const char *name) {
        for (DropDown *choice : screen->findChildren<DropDown *>())
            if (choice->accessibleName() == "Payment Method")
                UserInput::click(choice);
        chooseEntry(page, name);
    };
    choose("UPI");
    // After the first choice the cursor goes to the amount, since that is still to be entered.
    UserInput::type(page, "50");
    EXPECT_EQ(model->form().paymentAmount, "50");
    key(Qt::Key_Return);
    UserInput::type(page, "12");
    EXPECT_EQ(field(AppLocalizations::of().createInvoiceSearchProductLabel())->text(), "12");
    // With the amount entered, a choice sends the cursor to the product search. Letters and digits
    // are both tried, as neither may pick another method or change the 50.
    for (const char *next : {"ob", "50"}) {
        choose("UPI");
        UserInput::type(page, next);
        EXPECT_EQ(field(AppLocalizations::of().createInvoiceSearchProductLabel())->text(), next);
    }
    EXPECT_EQ(model->form().paymentMethod, "UPI");
    EXPECT_EQ(model->form().paymentAmount, "50");
}

TEST_F(CreateInvoiceScreenTest, WhatIsDueFollowsTheLinesAndThePreviousBalance) {
    const Invoice sale = inDatabase([](Database &db) {
        const Customer asha{.id = "asha", .name = "Asha"};
        SettingsService::setSetting(db, SettingKey::showPreviousBalance, true);
        insertRecord(db, asha);
        // 5 at 130 make 650; with 210 paid, 440 are due. The sale is itself an open debt of this
        // customer, and must not be added again as a previous balance.
        DocumentToSave save{.document = {.customer = asha,
                                         .items = {{.product = {.name = "Tea", .price = 130}, .quantity = 5}},
                                         .date = AppDate::now(),
                                         .type = "Invoice"},
                            .payment = {.status = PaymentStatus::partial, .amount = 210}};
        return saveDocument(db, save);
    });
    open({.invoice = sale});
    const auto setQuantity = [this](double quantity) {
        model->edit([&](EditorState &state) { state.form.items[0].quantity = quantity; });
    };
    EXPECT_THAT(shown(), testing::HasSubstr("Amount Due:\n₹ 440.00"));
    // 7 at 130 make 910, less 210 paid leaves 700. The previous balance of 45.50 then brings it to
    // 745.50.
    setQuantity(7);
    EXPECT_THAT(shown(), testing::HasSubstr("Amount Due:\n₹ 700.00"));

    model->edit([](EditorState &state) { state.previousBalanceDue = 45.5; });
    EXPECT_THAT(shown(), testing::HasSubstr("Amount Due:\n₹ 745.50"));
    model->edit([](EditorState &state) {
        // 1 at 210 is fully paid, so only the previous balance is left. Once that is 0 too, the
        // whole line disappears instead of showing 0.
        state.form.items[0].quantity = 1;
        state.form.items[0].unitPrice = 210;
    });
    EXPECT_THAT(shown(), testing::HasSubstr("Amount Due:\n₹ 45.50"));
    model->edit([](EditorState &state) { state.previousBalanceDue = 0; });
    EXPECT_THAT(shown(), testing::Not(testing::HasSubstr("Amount Due:")));
}

TEST_F(CreateInvoiceScreenTest, ThePaymentIsInSightOnALaptopWhateverTheCustomerOwes) {
    // What a window leaves for the page on a screen of 1366 x 768.
    page.resize(1156, 643);
    inDatabase([](Database &db) { SettingsService::setSetting(db, SettingKey::showPreviousBalance, true); });
    open({});
    fill();
    // A chosen customer with credit and an old balance brings extra lines above the payment, which
    // makes this the tight case.
    model->edit([](EditorState &state) {
        state.form.selectedCustomer = Customer{.id = "asha", .name = "Asha"};
        state.availableCustomerCredit = 120;
        state.previousBalanceDue = 45.5;
    });
    finish();
    const QWidget *paid = button("Paid");
    // The visible region is cut off by the parents' edges, so it equals the button's own rectangle
    // only if no part is scrolled away.
    EXPECT_EQ(paid->visibleRegion().boundingRect(), paid->rect());
}

TEST_F(CreateInvoiceScreenTest, TheProductSearchIsInSightWhereverItGetsTheCursor) {
    // What a window leaves for the page on a screen of 1366 x 768 at 125 %.
    page.resize(883, 559);
    open({.quickBill = true});
    const QWidget *search = field(AppLocalizations::of().createInvoiceSearchProductLabel());
    // Focus alone isn't enough: the field must also be wholly visible.
    const auto isInSight = [&] {
        return page.focusWidget() == search && search->visibleRegion().boundingRect() == search->rect();
    };
    EXPECT_TRUE(isInSight());
    // Each line makes the page longer and pushes the search further down, so the editor has to
    // scroll after every one.
    for (int line = 1; line <= 4; ++line) {
        key(Qt::Key_M, Qt::ControlModifier);
        UserInput::type(page, "Gift wrap");
        for (int i = 0; i < 3; ++i)
            key(Qt::Key_Tab);
        UserInput::type(page, "20");
        key(Qt::Key_Return);
        ASSERT_EQ(model->form().items.size(), line);
        EXPECT_TRUE(isInSight()) << line;
    }
    // Scrolling to the top leaves the cursor in the search but moves the field out of sight.
    // Ctrl+F then has to scroll by itself, as no change of focus will do it.
    for (const QScrollArea *area : screen->findChildren<QScrollArea *>())
        area->verticalScrollBar()->setValue(0);
    EXPECT_FALSE(isInSight());
    key(Qt::Key_F, Qt::ControlModifier);
    EXPECT_TRUE(isInSight());
}

TEST_F(CreateInvoiceScreenTest, PaidAsksForWhatTheCreditLeaves) {
    open({});
    fill();
    model->edit([](EditorState &state) {
        state.form.taxEnabled = false;
        state.availableCustomerCredit = 120;
    });
    press("Paid");
    press("Apply customer credit to this invoice");
    // The total without tax is 200, of which the credit covers 120, leaving 80 to pay.
    EXPECT_THAT(shown(), testing::HasSubstr("Amount Paid:\nRs. 80.00\nBalance Due:\nRs. 0.00"));
    // More credit than the total: the amount paid stops at 0 and doesn't turn negative.
    model->edit([](EditorState &state) { state.availableCustomerCredit = 900; });
    EXPECT_THAT(shown(), testing::HasSubstr("Amount Paid:\nRs. 0.00\nBalance Due:\nRs. 0.00"));
}

TEST_F(CreateInvoiceScreenTest, ASaleGoesToTheCustomerWhoWasOnTheList) {
    inDatabase([](Database &db) {
        // Both customers share a phone number, so it takes the name to tell them apart.
        insertRecord<Customer>(db, {.id = "ravi", .name = "Ravi", .phone = "98"});
        insertRecord<Customer>(db, {.id = "asha", .name = "Asha", .phone = "98", .address = "Hill Road"});
    });
    const auto sellTo = [this](const QString &name, const QString &phone) {
        open({});
        fill(1);
        model->edit([&](EditorState &state) {
            state.form.customer.name = name;
            state.form.customer.phone = phone;
        });
        key(Qt::Key_S, Qt::ControlModifier);
        messages();
        // Answers the offer to put the customer on the list; what comes of it differs in the three
        // sales below.
        press("Save");
        return model->state().editingInvoice->customer;
    };
    // Case and outer spaces don't matter, so this is Asha.
    Customer customer = sellTo(" asha", "98 ");
    EXPECT_EQ(messages(), QStringList("Using existing customer \"Asha\""));
    EXPECT_EQ(customer.id, "asha");
    EXPECT_EQ(stored().first().customer, customer);
    // The sale gets her id but not the address from the list: the document keeps what was entered
    // on it.
    EXPECT_EQ(customer.address, "");

    // A known number under another name adds the sale to nobody. The message names Ravi, the first
    // of the two who have that number.
    customer = sellTo("Mira", "98");
    EXPECT_EQ(messages(),
              QStringList("This phone number belongs to \"Ravi\". The invoice isn't added to that "
                          "customer."));
    EXPECT_EQ(stored().first().customer, customer);
    EXPECT_FALSE(findButton(page, "Dismiss"));

    customer = sellTo("Mira", "77");
    EXPECT_EQ(messages(), QStringList("Mira saved to customer list"));
    EXPECT_EQ(stored().first().customer, customer);
    // Sorted by rowid, which is the order of insertion: only the third sale may have added a
    // customer.
    EXPECT_EQ(inDatabase(
                  [](Database &db) { return db.values<QString>("SELECT id FROM customers ORDER BY rowid"); }),
              QStringList({"ravi", "asha", customer.id}));
}

TEST_F(CreateInvoiceScreenTest, ASaleThatLeavesTheChosenCustomerSaysSo) {
    const Customer ravi{.id = "ravi", .name = "Ravi", .phone = "98765 43210"};
    inDatabase([=](Database &db) {
        insertRecord(db, ravi);
        insertRecord<CustomerCredit>(db, {.id = "c",
                                          .customerId = "ravi",
                                          .customerName = "Ravi",
                                          .currencyCode = "INR",
                                          .sourceId = "n",
                                          .amount = 50,
                                          .createdAt = AppDate::now()});
    });
    // Chooses Ravi from the list and then overwrites his name and phone. The choice and the text
    // can disagree from there on, and the editor has to decide whether it is still him.
    const auto sellTo = [&](const QString &name, const QString &phone) {
        open({});
        fill(1);
        model->edit([&](EditorState &state) { chooseCustomer(state, ravi); });
        finish();
        model->edit([&](EditorState &state) {
            state.form.customer.name = name;
            state.form.customer.phone = phone;
        });
        finish();
    };
    const QString left = "This document isn't added to \"Ravi\": the name or phone number is different.";
    // A trailing space and a phone number without its gap are still the same person, so his credit
    // of 50 remains on offer.
    sellTo("Ravi ", "9876543210");
    EXPECT_EQ(model->state().availableCustomerCredit, 50);
    key(Qt::Key_S, Qt::ControlModifier);
    EXPECT_FALSE(messages().contains(left));
    EXPECT_EQ(stored().first().customer.id, "ravi");

    // His number was corrected in the list, and then on the old invoice.
    run("UPDATE customers SET phone = '90000 55555'");
    open({.invoice = stored().first()});
    // The new phone number matches the list again apart from the gap, and an added tax number
    // doesn't make him someone else.
    model->edit([](EditorState &state) {
        state.form.customer.phone = "9000055555";
        state.form.customer.gstin = "24ABCDE1234F1Z5";
    });
    finish();
    EXPECT_EQ(model->state().availableCustomerCredit, 50);
    key(Qt::Key_S, Qt::ControlModifier);
    EXPECT_EQ(stored().first().customer.id, "ravi");

    // One digit differs at the end, 9 instead of 0. The choice is dropped, and with it the credit,
    // which belongs to the other customer.
    sellTo("Ravi", "98765 43219");
    EXPECT_EQ(model->state().availableCustomerCredit, 0);
    key(Qt::Key_S, Qt::ControlModifier);
    EXPECT_TRUE(messages().contains(left));
    EXPECT_NE(stored().first().customer.id, "ravi");
    // The message about the customer is no unsaved work and doesn't hold up leaving.
    EXPECT_EQ(leave(), 1);
    // The offer to save him still stands, and makes a second Ravi with the new number.
    press("Save");
    EXPECT_EQ(messages(), QStringList("Ravi saved to customer list"));
}

TEST_F(CreateInvoiceScreenTest, LeavingNeverLosesWork) {
    open({});
    // An untouched form can be left without a question.
    EXPECT_EQ(leave(), 1);
    fill();
    EXPECT_EQ(leave("Keep Editing"), 0);
    EXPECT_EQ(leave("Discard"), 1);
    // What is typed for the next customer answers nothing.
    key(Qt::Key_Q, Qt::ControlModifier);
    // The question starts on the button that keeps the work, so a stray key can't discard it.
    EXPECT_EQ(page.focusWidget(), button("Keep Editing"));
    // The space in the name is a key that presses a focused button in Qt, so it is part of the
    // test, as is the Enter after it.
    UserInput::type(page, "Anil Rao");
    key(Qt::Key_Return);
    EXPECT_TRUE(Overlay::top(&page));
    press("Keep Editing");
    EXPECT_FALSE(wantsNewEditor);
    EXPECT_TRUE(stored().isEmpty());

    press("Save Draft");
    fill(3);
    // Saving from the question updates the same draft: there is still one document, it is still a
    // draft, and it has the new quantity.
    EXPECT_EQ(leave("Save"), 1);
    ASSERT_EQ(stored().size(), 1);
    EXPECT_TRUE(stored()[0].isDraft);
    EXPECT_EQ(stored()[0].items[0].quantity, 3);

    // While a save runs, the answer waits for it.
    fill(4);
    press("Save Draft");
    EXPECT_EQ(leave(), 1);
    EXPECT_EQ(stored()[0].items[0].quantity, 4);

    // Refused: the editor stays.
    model->edit([](EditorState &state) { state.form.customer.name.clear(); });
    // Without a customer name the save fails, and a failed save has to answer no, or the work
    // would be lost.
    EXPECT_EQ(leave("Save"), 0);
}

TEST_F(CreateInvoiceScreenTest, SellsMissingStockOnlyWhenToldTo) {
    open({});
    // More than is in stock, so the save stops at a question. Going back stores nothing, and the
    // next save asks again.
    fill(6);
    key(Qt::Key_S, Qt::ControlModifier);
    EXPECT_TRUE(Overlay::top(&page));
    press("Go back");
    EXPECT_TRUE(stored().isEmpty());

    key(Qt::Key_S, Qt::ControlModifier);
    press("Save anyway");
    EXPECT_EQ(stored().size(), 1);
}

TEST_F(CreateInvoiceScreenTest, FinishesADraftOnTheDayThatIsChosen) {
    // The clock is fixed two days after the date of the draft, which is what raises the question
    // about the day.
    AppDate::setNow(QDateTime(QDate(2026, 3, 10), QTime(18, 0), Qt::UTC));
    for (const char *answer : {"Keep 08/03/2026", "Use today"}) {
        open({});
        fill(1);
        model->edit([](EditorState &state) {
            state.form.invoiceDate = QDateTime(QDate(2026, 3, 8), QTime(9, 30), Qt::UTC);
            state.form.dueDate = QDateTime(QDate(2026, 3, 11), QTime(0, 0), Qt::UTC);
        });
        press("Save Draft");
        UserInput::press(page, Qt::Key_S, Qt::ControlModifier);
        press(answer);
        // "Use today" moves both dates by 2 days, to 10 and 13 March, so the 3 days to pay and the
        // time of 9:30 stay as they were. The other answer moves nothing.
        const int days = answer[0] == 'U' ? 2 : 0;
        const std::optional<Invoice> &held = model->state().editingInvoice;
        EXPECT_FALSE(held->isDraft);
        EXPECT_TRUE(model->state().isFormShown());
        EXPECT_EQ(held->date, QDateTime(QDate(2026, 3, 8 + days), QTime(9, 30), Qt::UTC));
        EXPECT_EQ(held->dueDate->date(), QDate(2026, 3, 11 + days));
    }
}

TEST_F(CreateInvoiceScreenTest, SavesNothingBeforeALoadSucceeded) {
    // Without its settings table the load fails, as on a damaged database.
    inDatabase([](Database &db) { db.execute("ALTER TABLE settings RENAME TO gone"); });
    open({});
    // With no shortcuts in place, Ctrl+S can't save a form that was never loaded.
    EXPECT_EQ(screen->findChildren<QShortcut *>().size(), 0);
    inDatabase([](Database &db) { db.execute("ALTER TABLE gone RENAME TO settings"); });
    // The focused button goes away when the load succeeds; the cursor then has to land in the
    // customer's name, where the typing below arrives.
    findButton(page, "Retry")->setFocus();
    press("Retry");
    EXPECT_EQ(model->state().currentNumber, "00000001");
    UserInput::type(page, "Asha");
    EXPECT_EQ(model->form().customer.name, "Asha");
}

TEST_F(CreateInvoiceScreenTest, AnAdministratorMayTrashTheQuotationThatWasConverted) {
    for (const char *userType : {"admin", "user"}) {
        SCOPED_TRACE(userType);
        open({.initialType = "Quotation"});
        fill(1);
        key(Qt::Key_S, Qt::ControlModifier);
        const Invoice quotation = model->state().editingInvoice.value();
        open({.cloneFrom = quotation,
              .cloneAsType = "Invoice",
              .convertingQuotationId = quotation.id,
              .currentUser = {.id = "user-001", .userType = userType}});
        messages();
        key(Qt::Key_S, Qt::ControlModifier);
        const auto isListed = [&] {
            // Kept in a variable, because the iterators compared in the next line need the list to
            // live on.
            const QList<Invoice> all = stored();
            return std::ranges::find(all, quotation.id, &Invoice::id) != all.end();
        };
        // Converting alone leaves the quotation on the list; removing it is a separate choice.
        EXPECT_TRUE(isListed());
        const bool isAdmin = model->state().currentUser.isAdmin();
        ASSERT_EQ(findButton(page, "Trash quote") != nullptr, isAdmin);
        if (!isAdmin)
            continue;
        // Also from another page.
        delete std::exchange(screen, nullptr);
        press("Trash quote");
        EXPECT_EQ(messages(), QStringList{"Quotation moved to trash"});
        EXPECT_FALSE(isListed());
    }
}

TEST_F(CreateInvoiceScreenTest, ASaleAfterMidnightHasTheNewDayUnlessOneWasChosen) {
    const QDateTime evening(QDate(2027, 3, 31), QTime(23, 55), Qt::UTC);
    // 20 minutes after 23:55 on 31 March is 00:15 on 1 April.
    const QDateTime night = evening.addSecs(20 * 60);
    // A clock set back by a year while the form is open: an untouched date has to follow it
    // backwards as well.
    const QDateTime corrected = evening.addYears(-1);
    for (const auto &[now, chosen] : {std::pair(night, false), {night, true}, {corrected, false}}) {
        AppDate::setNow(evening);
        open({});
        fill(1);
        const QDateTime due = QDate(2027, 4, 7).startOfDay(Qt::UTC);
        model->edit([&](EditorState &state) { state.form.dueDate = due; });
        if (chosen)
            model->edit([&](EditorState &state) { state.form.invoiceDate = evening.addDays(-1); });
        // The clock moves only now, between filling in and saving.
        AppDate::setNow(now);
        key(Qt::Key_S, Qt::ControlModifier);
        const Invoice sold = model->state().editingInvoice.value_or(Invoice());
        // A date the user chose, here 30 March, stays; one that was merely preset becomes the
        // moment of the sale.
        EXPECT_EQ(sold.date, chosen ? evening.addDays(-1) : now);
        // The due date was set by hand, so it doesn't move along with the invoice date.
        EXPECT_EQ(sold.dueDate, due);
    }
}

TEST_F(CreateInvoiceScreenTest, SumsThatCannotBeMeantAreRefused) {
    // A discount of 900 on a line of 100, and a price so high that the total is no valid amount.
    // Each has its own message.
    const std::pair<InvoiceItem, const char *> cases[] = {
        {{.product = {.id = "tea", .name = "Tea", .price = 100}, .quantity = 1, .discount = 900},
         "The discount is more than the amount it is taken from."},
        {{.product = {.id = "tea", .name = "Tea", .price = 8901234567890}, .quantity = 1},
         "Total: Enter a valid amount"}};
    for (const auto &[line, refusal] : cases) {
        open({});
        fill();
        // The line is copied by name because C++17 doesn't let a lambda capture a structured
        // binding directly.
        model->edit([&, line = line](EditorState &state) { state.form.items = {line}; });
        key(Qt::Key_S, Qt::ControlModifier);
        EXPECT_TRUE(messages().join("").contains(refusal)) << refusal;
        // The refusal must come before anything is written.
        EXPECT_TRUE(stored().isEmpty());
    }
}

} // namespace
