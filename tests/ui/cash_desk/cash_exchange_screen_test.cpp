/*
 * Drives the cash desk screen through a real window and a company's database, and checks what the
 * list shows and the ledger holds. The fixture stores the user's type and opens the screen with
 * the same one; tests then press, type by label and save. Several change the database behind an
 * open dialog, to see how the screen deals with what it read earlier. The helpers wait for
 * database answers, so a check may follow an action at once.
 */
#include "core/cash_desk/cash_ledger_service.h"
#include "core/customers/customer_service.h"
#include "core/text/app_localizations.h"
#include "support/company_page.h"
#include "ui/cash_desk/cash_exchange_screen.h"
#include "ui/cash_desk/cash_texts.h"
#include "ui/widgets/controls/segments.h"
#include "ui/widgets/fields/dates/calendar.h"
#include "ui/widgets/fields/dates/date_field.h"

#include <QClipboard>
#include <QGuiApplication>
#include <QScrollArea>
#include <QScrollBar>

namespace {

class CashDeskTest : public CompanyPage {
protected:
    // The type goes into the users table as well as to the screen, so both agree at the start. A
    // test that takes rights away later changes the table alone.
    void open(const char *userType) {
        inDatabase([=](Database &db) { db.run("UPDATE users SET user_type = ?", userType); });
        show(new CashExchangeScreen({.id = "user-001", .userType = userType}));
    }

    // The cast isn't checked: the first table found in the window has to be the one with ledger
    // entries.
    const QList<CashLedgerEntry> &listed() {
        return static_cast<Table<CashLedgerEntry> *>(page.findChild<TableView *>())->rows();
    }

    // Leaves the dialog open and unsaved. Once saved, the entry adds 500 + 10 = 510 to the UPI
    // side.
    void beginExchange() {
        press(texts.cashExchangeUpiToCash());
        type(texts.cashExchangeAmountLabel(), "500");
        type(texts.cashExchangeFeeLabel(), "10");
    }

    const AppLocalizations &texts = AppLocalizations::of();
};

TEST_F(CashDeskTest, AnExchangeIsRecordedOnceAndCorrected) {
    open("admin");
    beginExchange();
    QAbstractButton *save = findButton(*Overlay::top(&page), "Save");
    // No events are handled between the two clicks, so the second comes before the answer to the
    // first. press() would wait for that answer.
    save->click();
    save->click();
    finish();
    ASSERT_EQ(listed().size(), 1);
    EXPECT_EQ(listed()[0].upiDelta, 510);

    // Saving the old fee of 10 must not mark the entry, which the second round checks first. Then
    // 15 makes 500 + 15 = 515.
    for (const char *fee : {"10", "15"}) {
        EXPECT_FALSE(listed()[0].edited);
        act("Edit");
        type(texts.cashExchangeFeeLabel(), fee);
        press("Save");
    }
    EXPECT_TRUE(listed()[0].edited);
    EXPECT_EQ(listed()[0].upiDelta, 515);
}

TEST_F(CashDeskTest, OnlyAChosenSuggestionBringsACustomerAndTheirNumber) {
    inDatabase([](Database &db) {
        CustomerService::insertBatch(
            db, {{.id = "d", .name = "Dorjee Ansari", .phone = "98"}, {.id = "m", .name = "Mira"}});
    });
    open("admin");
    // The keys go to the name field, then one more Return saves. The entry is read from row 0, so
    // the newest has to come first.
    const auto book = [this](const QString &typed, const QList<Qt::Key> &keys) {
        beginExchange();
        type(texts.cashExchangeCustomerNameLabel(), typed);
        for (const Qt::Key pressed : keys)
            key(pressed);
        key(Qt::Key_Return);
        EXPECT_FALSE(Overlay::top(&page));
        const CashLedgerEntry &entry = listed()[0];
        return QStringList{entry.customerName.value_or(""), entry.customerPhone.value_or(""),
                           entry.customerId.value_or("")};
    };
    EXPECT_EQ(book("Dorjee", {Qt::Key_Return}), QStringList({"Dorjee", "", ""}));
    EXPECT_EQ(book("Dorjee", {Qt::Key_Down, Qt::Key_Return}), QStringList({"Dorjee Ansari", "98", "d"}));
    EXPECT_EQ(book("Dorjee", {Qt::Key_Down, Qt::Key_Return, Qt::Key_Backspace, Qt::Key_Return}),
              QStringList({"Dorjee Ansar", "", ""}));
    // Key_I without Shift types a small i. The text is the customer's name again, but typing it
    // doesn't bring back the link that Backspace cut.
    EXPECT_EQ(book("Dorjee", {Qt::Key_Down, Qt::Key_Return, Qt::Key_Backspace, Qt::Key_I, Qt::Key_Return}),
              QStringList({"Dorjee Ansari", "", ""}));

    // Mira has no phone. The 98 that came with the first customer has to go again, whereas a 77
    // typed by hand stays.
    for (const char *typed : {"", "77"}) {
        book("Dorjee", {Qt::Key_Down, Qt::Key_Return});
        act("Edit");
        // type() with an empty text would delete the phone, and nothing would show that choosing
        // Mira removes it.
        if (*typed)
            type(texts.cashExchangeCustomerPhoneLabel(), typed);
        type(texts.cashExchangeCustomerNameLabel(), "Mira");
        key(Qt::Key_Down);
        key(Qt::Key_Return);
        press("Save");
        EXPECT_EQ(listed()[0].customerId, "m");
        EXPECT_EQ(listed()[0].customerPhone.value_or(""), typed);
    }
}

TEST(CashTexts, ADayIsWrittenInTheOrderOfItsLanguage) {
    // The language outlasts the loop, so English comes last.
    for (const auto &[language, day] : {std::pair("zh", "2026年12月26日"), {"en", "26 Dec 2026"}}) {
        AppLocalizations::use(lookupAppLocalizations(language));
        EXPECT_EQ(dayText({2026, 12, 26}), day);
    }
}

TEST_F(CashDeskTest, APressBesideDropsNothingThatWasEntered) {
    open("admin");
    const auto pressBeside = [this] {
        QTest::mouseClick(page.windowHandle(), Qt::LeftButton, {}, {5, 5});
        finish();
    };
    press(texts.cashExchangeExpense());
    pressBeside();
    EXPECT_FALSE(Overlay::top(&page));
    press(texts.cashExchangeExpense());
    // A day chosen in the calendar counts as input too, though no text was typed.
    UserInput::click(Overlay::top(&page)->findChild<DateField *>());
    key(Qt::Key_Left);
    key(Qt::Key_Return);
    pressBeside();
    ASSERT_TRUE(Overlay::top(&page));
    press("Cancel");
    beginExchange();
    pressBeside();
    ASSERT_TRUE(Overlay::top(&page));
    EXPECT_EQ(field(texts.cashExchangeAmountLabel())->text(), "500");
}

TEST_F(CashDeskTest, AFailedSaveKeepsTheDialogAndARefusedOneRenewsTheList) {
    open("user");
    EXPECT_FALSE(findButton(page, texts.cashExchangeChangeLog()));
    inDatabase([](Database &db) {
        // Makes inserts into the ledger fail while reading still works. Once the trigger is gone,
        // Save succeeds without any new typing, so the dialog must have kept its fields.
        db.execute("CREATE TRIGGER full BEFORE INSERT ON cash_ledger BEGIN SELECT RAISE(ABORT, 'full'); END");
    });
    beginExchange();
    press("Save");
    EXPECT_TRUE(messages().value(0).contains("full"));
    inDatabase([](Database &db) { db.execute("DROP TRIGGER full"); });
    press("Save");
    ASSERT_EQ(listed().size(), 1);

    act("Edit");
    inDatabase([](Database &db) { db.run("DELETE FROM cash_ledger"); });
    press("Save");
    EXPECT_EQ(messages(), QStringList(texts.cashExchangeChangeFailed()));
    EXPECT_TRUE(listed().isEmpty());
}

TEST_F(CashDeskTest, AnEditDoesNotUndoWhatWasCorrectedMeanwhile) {
    open("admin");
    beginExchange();
    press("Save");
    act("Edit");
    // The stored fee becomes 20, and 500 + 20 = 520. The open dialog still holds 10 and would
    // bring back 510 if it were saved as a whole.
    inDatabase([](Database &db) { db.run("UPDATE cash_ledger SET service_fee = 20, upi_delta = 520"); });
    type(texts.cashExchangeCustomerPhoneLabel(), "98");
    press("Save");
    EXPECT_TRUE(messages().value(0).contains("changed in the meantime"));
    EXPECT_EQ(listed()[0].upiDelta, 520);

    // The second round would be refused if the list still held the entry as it was before the
    // first.
    for (const char *phone : {"98", "99"}) {
        act("Edit");
        type(texts.cashExchangeCustomerPhoneLabel(), phone);
        press("Save");
        EXPECT_EQ(listed()[0].customerPhone, phone);
    }
    EXPECT_EQ(listed()[0].upiDelta, 520);
}

TEST_F(CashDeskTest, AFeeThatIsTooLongIsRefusedAtItsField) {
    open("admin");
    beginExchange();
    // 320 nines exceed the largest double, about 1.8e308, so they have no finite value; 13 are
    // still an ordinary number. The dialog has to stay open for the next round.
    for (const int digits : {13, 320}) {
        type(texts.cashExchangeFeeLabel(), QString(digits, '9'));
        press("Save");
        ASSERT_TRUE(listed().isEmpty()) << digits;
        EXPECT_TRUE(messages().isEmpty());
    }
}

TEST_F(CashDeskTest, WhoIsNoAdministratorAnyMoreSeesNoBalancesAndNoLog) {
    open("admin");
    beginExchange();
    press("Save");
    EXPECT_TRUE(shows(page, texts.cashExchangeClosingBalance()));
    // The screen was opened for an administrator, so what it hides now has to follow from the
    // stored type. The deletion gives the log something it could show.
    inDatabase([](Database &db) {
        CashLedgerService::deleteEntry(db, "user-001", *db.value<QString>("SELECT id FROM cash_ledger"));
        db.run("UPDATE users SET user_type = 'user'");
    });
    press(texts.cashExchangePeriodMonth());
    EXPECT_FALSE(shows(page, texts.cashExchangeClosingBalance()));
    press(texts.cashExchangeChangeLog());
    EXPECT_FALSE(shows(*Overlay::top(&page), "EXC-0001"));
}

TEST_F(CashDeskTest, TheOpeningAnExpenseAndAnAdjustmentMakeTheBalances) {
    open("admin");
    press(texts.cashExchangeOpeningBalance());
    type(texts.cashExchangeCashLabel(), "900");
    type(texts.cashExchangeUpiBankLabel(), "400");
    press("Save");
    press(texts.cashExchangeExpense());
    type(texts.cashExchangeAmountLabel(), "30");
    press("Save");
    press(texts.cashExchangeAdjustment());
    // An adjustment of nothing isn't stored: the opening and the expense stay the two rows, and
    // the dialog waits for the -150.
    press("Save");
    EXPECT_EQ(listed().size(), 2);
    type(texts.cashExchangeUpiDeltaLabel(), "-150");
    press("Save");
    // Cash is 900 - 30 = 870, UPI is 400 - 150 = 250.
    EXPECT_EQ(inDatabase([](Database &db) { return CashBook(db).getBalances(); }), CashBalances(870, 250));
    // Copied from the list.
    press(texts.cashExchangeAdjustment());
    // The plus, the currency sign and the typographic minus have to be understood: 870 + 20 = 890
    // and 250 - 20 = 230, together 1,120.
    for (const auto &[label, amount] : {std::pair(texts.cashExchangeCashDeltaLabel(), "+₹20.00"),
                                        {texts.cashExchangeUpiDeltaLabel(), "−₹20.00"}}) {
        QGuiApplication::clipboard()->setText(amount);
        field(label)->setFocus();
        key(Qt::Key_V, Qt::ControlModifier);
    }
    press("Save");
    EXPECT_EQ(inDatabase([](Database &db) { return CashBook(db).getBalances(); }), CashBalances(890, 230));
    EXPECT_TRUE(shows(page, "1,120.00"));
}

TEST_F(CashDeskTest, AnAmountTypedIntoAnOpenedEntryTakesThePlaceOfTheOldOne) {
    open("admin");
    for (const char *amount : {"900", "125"}) {
        press(texts.cashExchangeOpeningBalance());
        // Unlike type(), this selects nothing and goes to whatever has the focus. The dialog
        // itself has to focus the amount and mark the old one for replacement.
        UserInput::type(page, amount);
        press("Save");
    }
    press(texts.cashExchangeExpense());
    UserInput::type(page, "25.40");
    press("Save");
    act("Edit");
    UserInput::type(page, "50");
    key(Qt::Key_Return);
    // The second opening replaced the first, and 50 replaced 25.40: 125 - 50 = 75.
    EXPECT_EQ(inDatabase([](Database &db) { return CashBook(db).getBalances(); }), CashBalances(75, 0));
}

TEST_F(CashDeskTest, APickedRangeListsItsDaysAndTheLogHasPages) {
    // Taken once, so that midnight can't fall between storing the entries and picking their days.
    const QDateTime now = AppDate::now();
    inDatabase([=](Database &db) {
        using namespace CashLedgerService;
        for (int daysAgo = 0; daysAgo < 15; ++daysAgo) {
            CashLedgerEntry entry = buildMovement(CashEntryType::expense, 1, CashAccount::cash);
            entry.dateTime = now.addDays(-daysAgo);
            entry.notes = QString("Tea %1.").arg(daysAgo);
            addMovement(db, "user-001", entry);
            // Tea 4. is deleted first and so stands last among the deletions in the log, which
            // begins with the latest. The first page has to end before it, the second to begin
            // with it.
            if (daysAgo >= 4)
                deleteEntry(db, "user-001", entry.id);
        }
    });
    open("admin");
    press(texts.cashExchangePeriodCustom());
    for (const int daysAgo : {2, 1})
        Q_EMIT Overlay::top(&page)->findChild<Calendar *>()->picked(now.date().addDays(-daysAgo));
    press(texts.actionApply());
    ASSERT_EQ(listed().size(), 2);
    EXPECT_EQ(listed()[0].notes, "Tea 1.");

    press(texts.cashExchangeChangeLog());
    EXPECT_FALSE(shows(*Overlay::top(&page), "Tea 4."));
    press(texts.actionNext());
    EXPECT_TRUE(shows(*Overlay::top(&page), "Tea 4."));
    EXPECT_FALSE(shows(*Overlay::top(&page), "Tea 5."));
}

TEST_F(CashDeskTest, OnALaptopThePageScrollsAsAWholeAndNextPagesBeginAtTheirTop) {
    inDatabase([](Database &db) {
        using namespace CashLedgerService;
        // 50 entries remain for the list and 20 deletions go to the log; both need a second page.
        for (int i = 0; i < 70; ++i) {
            const QString id = addExchange(db, "user-001", buildExchange(true, 100, 1, CashAccount::cash)).id;
            if (i < 20)
                deleteEntry(db, "user-001", id);
        }
    });
    page.resize(1154, 600);
    open("admin");
    const auto turnPageAtTheEnd = [this](QScrollArea *area) {
        QScrollBar *bar = area->verticalScrollBar();
        ASSERT_GT(bar->maximum(), 0);
        bar->setValue(bar->maximum());
        press(texts.actionNext());
    };
    auto *table = page.findChild<TableView *>();
    turnPageAtTheEnd(page.findChild<QScrollArea *>());
    // The new page shows from its top edge. The table is taller than the window, so it is the page
    // around it that scrolls.
    EXPECT_GT(table->visibleRegion().boundingRect().height(), 200);
    EXPECT_EQ(table->visibleRegion().boundingRect().top(), 0);
    EXPECT_GT(table->height(), page.height());
    // A button of the lowest row has to stay under the pointer until it is released.
    const QRect inSight = table->visibleRegion().boundingRect();
    // UserInput::click() would scroll by itself here: ensureVisible() keeps a margin of 50 pixels
    // by default, and this place is 4 from the edge.
    QTest::mouseClick(table, Qt::LeftButton, {}, {100, inSight.bottom() - 4});
    EXPECT_EQ(table->visibleRegion().boundingRect(), inSight);

    press(texts.cashExchangeChangeLog());
    auto *log = Overlay::top(&page)->findChild<QScrollArea *>();
    turnPageAtTheEnd(log);
    const auto *filter = log->findChild<Segments *>();
    EXPECT_EQ(filter->visibleRegion().boundingRect(), filter->rect());
}

} // namespace
