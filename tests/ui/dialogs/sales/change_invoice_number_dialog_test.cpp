/*
 * Takes a stored invoice through the dialog that changes its number: four refused attempts, then
 * one that succeeds. Each refusal must show its message at the one field that is wrong and keep
 * what was typed. The last part checks that the dialog can't be closed while the change is being
 * saved, and that it reports the new number through its signal and goes away.
 */
#include "core/accounts/user_service.h"
#include "core/sales/document_saving.h"
#include "support/company_page.h"
#include "ui/dialogs/sales/change_invoice_number_dialog.h"

#include <QApplication>
#include <QTest>

namespace {

class ChangeInvoiceNumberDialogTest : public CompanyPage {
protected:
    // Hidden widgets and those that can't take the focus are skipped, so a label with the same
    // name isn't typed into. Returns null if nothing fits.
    QWidget *field(const QString &name) {
        for (QWidget *widget : page.findChildren<QWidget *>())
            if (widget->isVisible() && widget->accessibleName() == name &&
                widget->focusPolicy() != Qt::NoFocus)
                return widget;
        return nullptr;
    }

    void type(const QString &name, const QString &text) {
        ASSERT_TRUE(field(name)) << qPrintable(name);
        field(name)->setFocus();
        // Selects the old text so that the typed keys replace it; the cases below reuse the same
        // fields.
        QTest::keyClick(field(name), Qt::Key_A, Qt::ControlModifier);
        QTest::keyClicks(field(name), text);
    }
};

TEST_F(ChangeInvoiceNumberDialogTest, SaysAtEachFieldWhatIsWrong) {
    const User admin{.id = "meera", .username = "meera", .password = "secret", .userType = "admin"};
    const Invoice invoice = inDatabase([admin](Database &db) {
        UserService::insertUser(db, admin);
        InvoiceNumberService::setAccess(db, CustomNumberAccess::admins);
        const DocumentToSave sale{
            .document = {.customer = {.name = "Asha"}, .date = AppDate::now(), .type = "Invoice"}};
        // Saved twice: the first sale takes number 1, and the second is the one to be renumbered.
        // That makes "1" a number in use.
        saveDocument(db, sale);
        return saveDocument(db, sale);
    });
    QApplication::setActiveWindow(&page);
    auto *dialog = new ChangeInvoiceNumberDialog(&page, invoice, "INV-", admin);
    QString changed;
    QObject::connect(dialog, &ChangeInvoiceNumberDialog::changed, &page,
                     [&](const QString &number) { changed = number; });
    dialog->open();
    finish();

    struct Case {
        const char *number;
        const char *reason;
        const char *password;
        const char *wrong;
        const char *message;
    };

    // Each case has one wrong field. The last number has 17 characters, and 21 with "INV-", which
    // is over the limit of 16.
    for (const Case &one :
         {Case{"7", "no", "secret", "Reason (required)", "Please write a short reason."},
          {"7", "typo", "guess", "Your password", "Wrong password."},
          {"1", "typo", "secret", "New number", "This number is already used. Each number must be unique."},
          {"2026-27/000000123", "typo", "secret", "New number",
           "Too long — with the prefix it must be 16 characters or fewer (GST rule)."}}) {
        type("New number", one.number);
        type("Reason (required)", one.reason);
        type("Your password", one.password);
        key(Qt::Key_Return);
        // The other two fields must have no message, so the one from the previous case has to be
        // gone.
        for (const char *name : {"New number", "Reason (required)", "Your password"})
            EXPECT_EQ(field(name)->accessibleDescription(), name == QString(one.wrong) ? one.message : "");
        EXPECT_EQ(field("New number")->property("text"), one.number);
    }
    // The reason and password of the last case are still in their fields and are valid.
    type("New number", "b/7");
    findButton(page, "Save")->click();
    // Too late: the number is on its way.
    QTest::keyClick(dialog, Qt::Key_Escape);
    // A click in the corner, beside the panel, must close the dialog no more than Escape does.
    QTest::mouseClick(dialog, Qt::LeftButton, {}, {1, 1});
    EXPECT_FALSE(findButton(page, "Cancel")->isEnabled());
    EXPECT_TRUE(dialog->isVisible());
    finish();
    // The signal carries the number without its prefix.
    EXPECT_EQ(changed, "b/7");
    EXPECT_FALSE(Overlay::top(&page));
}

} // namespace
