/*
 * Checks the cash ledger against a small in-memory style of daily business: expenses, exchanges
 * and invoice payments are entered under a clock the tests set themselves, then read back as
 * balances, pages, periods and history. CashBook is built anew after entries change and merges
 * stored ledger entries with payments. The opening entry decides from which day balances count, so
 * many tests save one first. Others cover who may change an entry, and what remains of it after a
 * change or deletion.
 */
#include "core/accounts/user_service.h"
#include "core/cash_desk/cash_desk_page.h"
#include "core/cash_desk/cash_ledger_service.h"
#include "core/cash_desk/daily_net.h"
#include "support/shop.h"

#include <gtest/gtest.h>

namespace {

using namespace CashLedgerService;

const QString owner = "user-001";

QDate may(int day) {
    return {2026, 5, day};
}

class CashLedgerTest : public testing::Test {
protected:
    CashLedgerTest() {
        goTo(10);
        for (const char *id : {"clerk", "other"})
            insertRecord<User>(shop, {.id = id, .username = id, .userType = "user"});
    }

    // The clock is shared by everything that asks AppDate, so the constructor resets it to noon on
    // 10 May for each test.
    static void goTo(int day, QTime time = {12, 0}) { AppDate::setNow(QDateTime(may(day), time, Qt::UTC)); }

    CashLedgerEntry spend(double amount, const QString &user = owner) {
        return addMovement(shop, user, buildMovement(CashEntryType::expense, amount, CashAccount::cash));
    }

    CashLedgerEntry exchange() {
        return addExchange(shop, owner, buildExchange(true, 100, 5, CashAccount::cash));
    }

    Invoice takeIn(double amount, const QString &method) {
        const Invoice invoice = shop.stored(shop.document());
        shop.pay(invoice, amount, method);
        return invoice;
    }

    Shop shop;
};

TEST_F(CashLedgerTest, EachTypeMovesTheTwoBalances) {
    using namespace CashAccount;
    using namespace CashEntryType;
    // An exchange moves the amount between the two balances and adds the fee to the named account.
    // Paying out 1000 with a fee of 10 in cash gives -1000 + 10 = -990 in cash and 1000 in the
    // bank.
    const std::pair<CashLedgerEntry, CashBalances> cases[] = {
        {buildExchange(true, 1000, 10, cash), {-990, 1000}},
        {buildExchange(true, 1000, 10, upiBank), {-1000, 1010}},
        {buildExchange(false, 1000, 10, cash), {1010, -1000}},
        {buildExchange(false, 1000, 10, upiBank), {1000, -990}},
        {buildMovement(expense, 50, cash), {-50, 0}},
        {buildMovement(withdrawal, 50, upiBank), {0, -50}},
        {buildMovement(bankDeposit, 50, upiBank), {-50, 50}},
        {buildAdjustment({-3, 4}), {-3, 4}}};
    for (const auto &one : cases) {
        SCOPED_TRACE(&one - cases);
        addMovement(shop, owner, one.first);
        EXPECT_EQ(CashBook(shop).getBalances(), one.second);
        // Without this the next case would start from the balances of this one.
        deleteEntry(shop, owner, one.first.id);
    }
}

TEST_F(CashLedgerTest, BalancesCountFromTheOpeningDayAndPaymentsOnlyThen) {
    spend(7);
    takeIn(9, "Cash");
    // With no opening saved, the payment of 9 is left out and only the expense counts.
    EXPECT_EQ(CashBook(shop).getBalances(), CashBalances(-7, 0));
    // Midnight is the first moment of the later opening day, so the expense of 1 tests that this
    // boundary is included.
    goTo(11, {0, 0});
    spend(1);
    for (const char *method : {"Cash", "UPI", "Bank Transfer", "Online", "Check"})
        takeIn(20, method);
    InvoiceService::softDeleteInvoice(shop, takeIn(40, "Cash").id);
    goTo(12);
    spend(2);
    saveOpening(shop, owner, may(1), {1, 1});
    saveOpening(shop, owner, may(11), {500, 900});

    const CashBook book(shop);
    // The second opening replaces the first. Cash is 500 + 20 - 1 - 2 = 517; the bank is 900 + 3 *
    // 20 = 960 from UPI, transfer and online. The check and the deleted invoice add nothing.
    EXPECT_EQ(book.getBalances(), CashBalances(517, 960));
    EXPECT_EQ(book.balancesAtStart({may(11)}), CashBalances(500, 900));
    EXPECT_EQ(book.balancesAtStart({may(12)}), CashBalances(519, 960));
    // Totals of a period also include expenses from before the opening: 7 + 1.
    EXPECT_EQ(book.getPeriodTotals(may(1), may(11)).expenses, 8);
    // Three expenses, the opening and four payments; the check, the deleted invoice and the
    // payment before the opening are not listed.
    EXPECT_EQ(book.countEntries({}, {}), 8);
    // When an entry is edited, its own effect is given back first. The oldest expense lies before
    // the opening and never reduced the balance, so it stays at 517; the newest gives back its 2,
    // making 519.
    EXPECT_EQ(availableFor(true, book.getBalances(), may(11), book.getEntries({}, {}, {}).last()), 517);
    EXPECT_EQ(availableFor(true, book.getBalances(), may(11), book.getEntries({}, {}, {}).first()), 519);
}

TEST_F(CashLedgerTest, PaymentsInAnotherCurrencyStayOutAsInTheDailyFigures) {
    saveOpening(shop, owner, may(10), {});
    takeIn(20, "Cash");
    shop->run("UPDATE invoices SET currency_code = 'USD' WHERE id = ?", takeIn(30, "Cash").id);
    // A missing currency counts as the shop's own, so 20 + 5 = 25 remain while the 30 in USD stay
    // out.
    shop->run("UPDATE invoices SET currency_code = NULL WHERE id = ?", takeIn(5, "Cash").id);

    const CashBook book(shop);
    EXPECT_EQ(book.getBalances(), CashBalances(25, 0));
    EXPECT_EQ(book.getEntries({}, CashEntryType::invoicePayment, {}).size(), 2);
    EXPECT_EQ(book.countEntries({}, CashEntryType::invoicePayment), 2);
    EXPECT_EQ(getDailyNet(shop, may(10), may(10), "INR").first().payCash, 25);
}

TEST_F(CashLedgerTest, PagesMergeLedgerAndPaymentsNewestFirst) {
    saveOpening(shop, owner, may(10), {});
    for (int day = 10; day < 14; ++day) {
        goTo(day);
        takeIn(day, "Cash");
        spend(day);
    }
    QList<double> listed;
    for (int page = 0; page < 3; ++page)
        for (const CashLedgerEntry &entry : CashBook(shop).getEntries({}, {}, {page, 3}))
            listed.append(entry.cashDelta);
    // Nine entries fill three pages of three. The page breaks fall between the expense and the
    // payment of 12 and of 11 or 10, so entries of the same day need a fixed order, or one could
    // appear twice and another not at all.
    EXPECT_EQ(listed, QList<double>({-13, 13, -12, 12, -11, 11, -10, 10, 0}));
    EXPECT_EQ(CashBook(shop).countEntries({may(11), may(12)}, CashEntryType::invoicePayment), 2);
}

TEST_F(CashLedgerTest, NoPeriodBeginsBeforeTheOpeningDay) {
    using enum CashPeriod;
    // Today is 10 May. A start before the opening day moves up to it, and so does an end that
    // would otherwise lie before the start; an empty range has no bounds.
    const std::tuple<CashDeskChoice, std::optional<QDate>, CashRange> cases[] = {
        {{today}, {}, {may(10), may(10)}},
        {{month}, {}, {may(1), may(10)}},
        {{month}, may(4), {may(4), may(10)}},
        {{all}, may(4), {}},
        {{custom, {may(2), may(6)}}, may(4), {may(4), may(6)}},
        {{custom, {may(1), may(2)}}, may(4), {may(4), may(4)}}};
    for (const auto &[choice, opened, expected] : cases)
        EXPECT_EQ(choice.range(opened), expected) << int(choice.period);
}

TEST_F(CashLedgerTest, AnOpeningForTomorrowHidesNothingOfToday) {
    saveOpening(shop, owner, may(11), {500, 900});
    const CashLedgerEntry spent = spend(77);
    const CashDeskPage page = CashDeskPage::read(shop, {}, {}, true);
    // Moving the start to the opening day here would give a range beginning tomorrow and hide the
    // expense just made.
    EXPECT_EQ(page.range, CashRange(may(10), may(10)));
    EXPECT_EQ(page.rows, QList{spent});
    EXPECT_EQ(page.figures->atEnd, CashBalances(500, 900));
}

TEST_F(CashLedgerTest, ItsCreatorMayChangeAnEntryForADay) {
    // The entry is made at noon on 10 May, so its creator has until just before noon on the 11th:
    // 11:59 passes, 12:00 doesn't. The owner has no such limit, and an unknown user is refused.
    const struct {
        QString user;
        QTime nextDay;
        bool may;
    } cases[] = {{"clerk", {11, 59}, true},
                 {"clerk", {12, 0}, false},
                 {"other", {9, 0}, false},
                 {"gone", {9, 0}, false},
                 {owner, {23, 0}, true}};
    for (const auto &one : cases) {
        SCOPED_TRACE(&one - cases);
        goTo(10);
        const CashLedgerEntry first = spend(5, "clerk");
        CashLedgerEntry entry = first;
        // Its date doesn't start the day anew.
        entry.dateTime = entry.dateTime.addDays(1);
        updateEntry(shop, "clerk", first, entry);
        goTo(11, one.nextDay);
        EXPECT_EQ(refusalOf([&] { deleteEntry(shop, one.user, entry.id); }).isEmpty(), one.may);
        EXPECT_EQ(getEntry(shop, entry.id).has_value(), !one.may);
    }
    EXPECT_THROW(addAdjustment(shop, "clerk", buildAdjustment({1, 0})), Refusal);
    EXPECT_THROW(saveOpening(shop, "clerk", may(1), {}), Refusal);
    saveOpening(shop, owner, may(1), {});
    // Not even the owner can delete the opening entry.
    EXPECT_THROW(deleteEntry(shop, owner, getOpening(shop)->id), CashEntryLocked);
}

TEST_F(CashLedgerTest, AChangeKeepsWhatTheEntryWasAndNoChangeWritesNothing) {
    const QString id = exchange().id;
    // QDateTime holds milliseconds only, so writing this time back after reading it would lose its
    // last digits.
    const QString fineTime = "2026-05-10T12:00:00.123456";
    shop->run("UPDATE cash_ledger SET date_time = ?", fineTime);
    const CashLedgerEntry before = getEntry(shop, id).value();
    // A fee of 5 equals what is stored and must record no change; 8 is a real one. The count is
    // therefore compared with false, then true, as 0 and 1.
    for (const double fee : {5, 8}) {
        CashLedgerEntry typed = buildExchange(true, 100, fee, CashAccount::cash);
        typed.dateTime = before.dateTime;
        updateEntry(shop, owner, before, typed);
        EXPECT_EQ(countChanges(shop, {}), fee == 8);
    }
    EXPECT_EQ(shop->value<QString>("SELECT date_time FROM cash_ledger"), fineTime);
    EXPECT_EQ(getEntry(shop, id)->receiptNumber, "EXC-0001");
    EXPECT_TRUE(CashBook(shop).getEntries({}, {}, {}).first().edited);

    deleteEntry(shop, owner, id);
    const QList<CashLedgerChange> history = getHistory(shop, id);
    // The newest change comes first, and each holds the entry as it was before: the deletion has
    // the fee of 8, the edit the original.
    ASSERT_EQ(history.size(), 2);
    EXPECT_EQ(history[0].entry.serviceFee, 8);
    EXPECT_EQ(history[1].entry, before);
    EXPECT_EQ(getChanges(shop, CashLedgerChange::deletion, 0).size(), 1);
}

TEST_F(CashLedgerTest, NoWayStoresABarcodeAsAnAmount) {
    const double barcode = 8901234567890;
    const CashLedgerEntry stored = exchange();
    EXPECT_THROW(spend(barcode), Refusal);
    EXPECT_THROW(saveOpening(shop, owner, may(1), {0, barcode}), Refusal);
    EXPECT_THROW(updateEntry(shop, owner, stored, buildExchange(true, 1, barcode, CashAccount::cash)),
                 Refusal);
    EXPECT_EQ(CashBook(shop).getBalances(), CashBalances(-95, 100));
}

TEST_F(CashLedgerTest, ReceiptNumbersGrowBeyondFourDigits) {
    exchange();
    shop->run("UPDATE cash_ledger SET receipt_number = 'EXC-9999'");
    // The second number shows that the highest is found by value: compared as text, "EXC-9999"
    // would stay above "EXC-10000" and the same number would be given out twice.
    EXPECT_EQ(exchange().receiptNumber, "EXC-10000");
    EXPECT_EQ(exchange().receiptNumber, "EXC-10001");
}

} // namespace
