#include "core/cash_desk/cash_ledger_service.h"
#include "support/company_page.h"
#include "support/rows.h"
#include "ui/cash_desk/cash_exchange_screen.h"

namespace {

class CashDeskTest : public CompanyPage {
protected:
    void open(const char *userType) {
        inDatabase([=](Database &db) { db.run("UPDATE users SET user_type = ?", userType); });
        auto *screen = new CashExchangeScreen({.id = "user-001", .userType = userType});
        screen->setParent(&page);
        screen->resize(page.size());
        screen->show();
        finish();
    }

    const QList<CashLedgerEntry> &listed() {
        return static_cast<Table<CashLedgerEntry> *>(page.findChild<TableView *>())->rows();
    }

    void beginExchange() {
        press(texts.cashExchangeUpiToCash());
        type(texts.cashExchangeAmountLabel(), "500");
        type(texts.cashExchangeFeeLabel(), "10");
    }

    void act(const QString &action) {
        runRowAction(page, 0, action);
        finish();
    }

    const AppLocalizations &texts = AppLocalizations::of();
};

TEST_F(CashDeskTest, AnExchangeIsRecordedOnceAndCorrected) {
    open("admin");
    beginExchange();
    QAbstractButton *save = findButton(*Overlay::top(&page), "Save");
    save->click();
    save->click();
    finish();
    ASSERT_EQ(listed().size(), 1);
    EXPECT_EQ(listed()[0].upiDelta, 510);

    for (const char *fee : {"10", "15"}) {
        EXPECT_FALSE(listed()[0].edited);
        act("Edit");
        type(texts.cashExchangeFeeLabel(), fee);
        press("Save");
    }
    EXPECT_TRUE(listed()[0].edited);
    EXPECT_EQ(listed()[0].upiDelta, 515);
}

TEST_F(CashDeskTest, AFailedSaveKeepsTheDialogAndARefusedOneRenewsTheList) {
    open("user");
    EXPECT_FALSE(findButton(page, texts.cashExchangeChangeLog()));
    inDatabase([](Database &db) {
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

} // namespace
