/*
 * Pins down how documents get their ids and visible numbers: how the next one is chosen, when a
 * number counts as taken, which form and prefix it has and how it may be changed. The counting
 * tests write bare rows into the invoices table and then ask the services what comes next. The
 * last test goes through a sale, a payment and a note, because a changed number has to reach the
 * copies kept there.
 */
#include "core/accounts/password_utils.h"
#include "core/company/settings_service.h"
#include "support/shop.h"

#include <gtest/gtest.h>

namespace {

// The row is written without InvoiceService, so a test can choose ids and numbers that the normal
// counting would not give.
void remember(Database &db, const QString &id, const std::optional<QString> &number,
              const QString &type = "Invoice", bool manual = false) {
    insertRecord<Invoice>(
        db,
        {.id = id, .invoiceNumber = number, .date = AppDate::now(), .type = type, .manualNumber = manual});
}

TEST(DocumentIdTest, FollowsTheHighestWholeId) {
    struct Case {
        QStringList ids;
        QString next;
    };

    // Ids compare as numbers, not as text, or 20260001 would beat 100000003. Eight digits are a
    // minimum width, so 99999999 is followed by nine digits. An id of 23 digits is passed over
    // like draft-9, as no 64-bit integer can hold it.
    const Case cases[] = {
        {{}, "00000500"},
        {{"00000007", "00000041", "draft-9"}, "00000042"},
        {{"99999999", "00000001"}, "100000000"},
        {{"20260001", "100000003", "7"}, "100000004"},
        {{"99999999999999999999999", "00000003"}, "00000004"},
    };
    for (const auto &[ids, next] : cases) {
        TestCompany db;
        // The starting number counts only while there is no id to go on from: after 3 comes 4, not
        // 500.
        SettingsService::setSetting(db, SettingKey::invoiceStartingNumber, 500);
        for (const QString &id : ids)
            remember(db, id, std::nullopt);
        EXPECT_EQ(InvoiceService::generateNextId(db), next) << ids.join(", ").toStdString();
    }
}

TEST(DocumentIdTest, IsNeverThatOfADeletedDocumentWithATrace) {
    TestCompany db;
    InvoiceNumberService::logSetOnCreate(db, "00000002", "Invoice", "A-1", "00000002", {.username = "admin"});
    // A note keeps the id of its draft, which may be older than its document.
    insertRecord<Invoice>(db, {.id = "00000001", .type = "Credit Note", .originalInvoiceId = "00000003"});
    // What is left are traces: 1 as the note's own id, 2 in the log, 3 as the document that the
    // note corrects. The highest, 3, leads to 4.
    db->run("UPDATE invoices SET deleted_at = '2026-01-01'");
    EXPECT_EQ(InvoiceService::generateNextId(db), "00000004");
}

TEST(DocumentNumberTest, GoesOnForEachType) {
    TestCompany db;
    const auto next = [&](const QString &type) {
        return InvoiceService::generateNextInvoiceNumber(db, type);
    };
    SettingsService::storeText(db, SettingKey::invoiceStartingNumber.key, "abc");
    EXPECT_EQ(next("Invoice"), "00000001");
    SettingsService::setSetting(db, SettingKey::invoiceStartingNumber, 500);
    EXPECT_EQ(next("Invoice"), "00000500");
    EXPECT_EQ(next("Quotation"), "00000001");

    // Without a number the id counts instead, so 41 leads to 42.
    remember(db, "00000041", std::nullopt, "Quotation");
    EXPECT_EQ(next("Quotation"), "00000042");

    // The automatic number 5 counts although its row is deleted. Manual numbers do not move the
    // count, so 900 is ignored, but they are stepped over: 6 is taken, which leaves 7.
    remember(db, "00000050", "00000005");
    db->run("UPDATE invoices SET deleted_at = '2026-01-01' WHERE id = '00000050'");
    remember(db, "00000051", "6", "Invoice", true);
    remember(db, "00000052", "900", "Invoice", true);
    EXPECT_EQ(next("Invoice"), "00000007");
}

TEST(DocumentNumberTest, IsTakenInAnySpelling) {
    TestCompany db;
    remember(db, "1", "00000007");
    remember(db, "2", "Inv-7 ");
    remember(db, "3", "8", "Receipt");
    const auto taken = [&](const QString &number, const QString &except = {}) {
        return InvoiceNumberService::isTaken(db, "Invoice", number, except);
    };
    EXPECT_TRUE(taken("7"));
    EXPECT_TRUE(taken(" 0007"));
    EXPECT_TRUE(taken("INV-7"));
    // Leading zeros are dropped only from a number made of digits alone, so INV-07 is not INV-7.
    EXPECT_FALSE(taken("INV-07"));
    EXPECT_FALSE(taken("7", "1"));
    EXPECT_FALSE(taken("8"));
    // Here a deleted document frees its number, though it still counts when the next one is
    // chosen.
    db->run("UPDATE invoices SET deleted_at = '2026-01-01'");
    EXPECT_FALSE(taken("7"));
}

TEST(DocumentNumberTest, MustFitOnTaxForms) {
    using enum InvoiceNumberIssue;
    const auto issue = [](const QString &number) {
        return InvoiceNumberService::checkFormat(number, "INV-");
    };
    EXPECT_EQ(issue("  "), empty);
    EXPECT_EQ(issue("12 3"), invalidCharacters);
    EXPECT_EQ(issue("४२"), invalidCharacters);
    // These 12 characters and the 4 of the prefix make 16, which fits; the 13 below make 17, which
    // does not.
    EXPECT_EQ(issue(" 2026/27-0001 "), std::nullopt);
    EXPECT_EQ(issue("1234567890123"), tooLong);
    EXPECT_EQ(InvoiceNumberService::normalize(" inv-07 "), "INV-07");
    EXPECT_EQ(InvoiceNumberService::normalize("000"), "0");
}

TEST(DocumentNumberTest, HasThePrefixOfItsType) {
    struct Case {
        Setting<QString> setting;
        const char *stored;
        const char *type;
        const char *prefix;
    };

    // An invoice prefix gets a dash even after one of its own, while quotations and notes lose
    // trailing dashes before one is added. If nothing is left of them, there is no prefix.
    const Case cases[] = {
        {SettingKey::invoicePrefix, "INV-", "Invoice", "INV--"},
        {SettingKey::invoicePrefix, "", "Invoice", ""},
        {SettingKey::quotationPrefix, " QT-- ", "Quotation", "QT-"},
        {SettingKey::quotationPrefix, "--", "Quotation", ""},
        {SettingKey::receiptPrefix, "  ", "Receipt", "INV-"},
        {SettingKey::creditNotePrefix, "CN-", "Credit Note", "CN-"},
        {SettingKey::debitNotePrefix, "-", "Debit Note", ""},
    };
    for (const Case &one : cases) {
        TestCompany db;
        SettingsService::setSetting(db, one.setting, one.stored);
        EXPECT_EQ(InvoiceNumberService::prefixFor(db, one.type), one.prefix) << one.type << one.stored;
    }
}

TEST(DocumentNumberTest, ChangesInPaymentsAndNotesAndIsLogged) {
    Shop shop;
    const QString salt = PasswordUtils::generateSalt();
    const User admin{.id = "u",
                     .username = "meera",
                     .password = PasswordUtils::hashWithSalt("secret", salt),
                     .userType = "admin",
                     .salt = salt};
    insertRecord(*shop, admin);
    const Invoice invoice = shop.stored(shop.document());
    shop.pay(invoice, 10);
    insertRecord<Invoice>(*shop, {.id = "note", .type = "Credit Note", .originalInvoiceId = invoice.id});
    const auto change = [&](const QString &number, const QString &reason = "typo",
                            const QString &password = "secret") {
        InvoiceNumberService::changeNumber(shop, invoice.id, number, "INV-", reason, admin, password);
    };

    EXPECT_THROW(change("A/7"), InvoiceNumberPermissionException);
    InvoiceNumberService::setAccess(shop, CustomNumberAccess::everyone);
    EXPECT_THROW(change("A/7", " no "), InvoiceNumberReasonException);
    EXPECT_THROW(change("A/7", "typo", "guess"), InvoiceNumberPasswordException);
    EXPECT_THROW(change("A 7"), InvoiceNumberValidationException);
    // This is 00000001 in another spelling, so nothing changes and nothing is logged.
    change("1");
    EXPECT_TRUE(InvoiceNumberService::history(shop, invoice.id).isEmpty());

    change(" A/7 ");
    EXPECT_EQ(shop.reload(invoice).invoiceNumber, "A/7");
    EXPECT_TRUE(shop.reload(invoice).manualNumber);
    EXPECT_EQ(shop.reload(invoice).payments[0].invoiceNumber, "A/7");
    EXPECT_EQ(shop->value<QString>("SELECT original_invoice_number FROM invoices WHERE id = 'note'"), "A/7");
    const QList<InvoiceNumberChange> history = InvoiceNumberService::history(shop, invoice.id);
    ASSERT_EQ(history.size(), 1);
    EXPECT_EQ(history[0].oldNumber, "00000001");
    EXPECT_EQ(history[0].newNumber, "A/7");
    EXPECT_EQ(history[0].changedBy, "meera");
    EXPECT_EQ(history[0].reason, "typo");
}

} // namespace
