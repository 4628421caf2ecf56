/*
 * Checks who may type a document number and what becomes of it. The access setting is stored
 * before the editor opens, and together with the user's role, the document type and whether the
 * document is already saved it decides if the button is offered. A typed number stays in the form
 * until the final save, which can still refuse it.
 */
#include "core/sales/document_saving.h"
#include "ui/editor/editor_test.h"

#include <QTest>

namespace {

class DocumentNumbersTest : public EditorTest {
protected:
    void openFor(const char *role, CustomNumberAccess access, const EditorArguments &arguments = {}) {
        inDatabase([access](Database &db) {
            InvoiceNumberService::setAccess(db, access);
            return true;
        });
        EditorArguments complete = arguments;
        complete.currentUser = {.id = "user-001", .username = "meera", .userType = role};
        open(complete);
    }

    bool isOffered() { return findButton(page, "Type your own number") != nullptr; }

    void type(const QString &number) {
        press("Type your own number");
        UserInput::type(page, number);
        key(Qt::Key_Return);
    }
};

TEST_F(DocumentNumbersTest, AreTypedByThoseWhoMay) {
    using enum CustomNumberAccess;
    // The comma opens the editor first and then yields whether the button is there. The extra
    // parentheses keep the macro from taking the comma as its own.
    EXPECT_TRUE((openFor("user", everyone), isOffered()));
    EXPECT_FALSE((openFor("user", admins), isOffered()));
    EXPECT_TRUE((openFor("admin", admins), isOffered()));
    EXPECT_FALSE((openFor("admin", off), isOffered()));
    EXPECT_FALSE((openFor("admin", admins, {.initialType = "Credit Note"}), isOffered()));

    openFor("admin", admins);
    fill(1);
    key(Qt::Key_S, Qt::ControlModifier);
    openFor("admin", admins, {.invoice = stored().value(0)});
    EXPECT_FALSE(isOffered());
}

TEST_F(DocumentNumbersTest, ATypedNumberIsUsedOnce) {
    openFor("admin", CustomNumberAccess::admins);
    fill(1);
    type("A 1");
    EXPECT_EQ(model->form().manualNumber, std::nullopt);
    // Brings back the button that type presses first.
    press("Use automatic");
    type("0042");
    ASSERT_EQ(model->form().manualNumber, "0042");
    press("Save Draft");
    // A draft does not claim its number yet, so another document can take it.
    EXPECT_EQ(stored().value(0).invoiceNumber, std::nullopt);

    // Another document takes the number meanwhile.
    inDatabase([](Database &db) {
        return saveDocument(
            db, {.document = {.customer = {.name = "Ravi"}, .date = AppDate::now(), .type = "Invoice"},
                 .manualNumber = "42",
                 .user = {.id = "user-001"}});
    });
    key(Qt::Key_S, Qt::ControlModifier);
    EXPECT_TRUE(model->state().editingInvoice->isDraft);

    // The cursor is in the refused number.
    UserInput::press(page, Qt::Key_End);
    UserInput::type(page, "0");
    key(Qt::Key_Return);
    key(Qt::Key_S, Qt::ControlModifier);
    // The typed zero was added at the end of "0042", and the leading zeros are kept.
    EXPECT_EQ(model->state().editingInvoice->invoiceNumber, "00420");
    EXPECT_TRUE(model->state().editingInvoice->manualNumber);
}

} // namespace
