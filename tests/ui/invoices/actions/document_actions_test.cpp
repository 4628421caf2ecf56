/*
 * Checks which actions a document offers in its row and in its menu, judged from its flags alone.
 * Actions are written out as one line of text, so a case compares both their choice and their
 * order. The second test looks at a place in the row that stays empty to keep the buttons of
 * several rows aligned.
 */
#include "ui/invoices/actions/document_actions.h"

#include <gtest/gtest.h>

namespace {

QString offered(const QList<RowAction> &actions) {
    QStringList names;
    // An action without run only holds a place and cannot be used, so it is left out.
    for (const RowAction &action : actions)
        if (action.run)
            names.append(action.text);
    return names.join(" | ");
}

// Both texts list names in the order shown, and an empty one means that nothing is offered there.
struct Case {
    const char *name;
    DocumentFlags flags;
    const char *buttons;
    const char *menu;
};

TEST(DocumentActionsTest, AreWhatCanBeDoneNow) {
    // Flags work together, so some are set where they must have no effect: a draft offers no new
    // number although it may be changed, and a void invoice sends no reminder although money is
    // outstanding. A narrow list moves everything from the row into the menu. A paid receipt
    // offers payments only if it has some, and a converted quotation can no longer be accepted or
    // declined.
    const Case cases[] = {
        {"open invoice, administrator",
         {.type = "Invoice",
          .outstanding = true,
          .admin = true,
          .returnsEnabled = true,
          .canChangeNumber = true},
         "View | Edit | Apply Payment | PDF Preview | Download PDF | Print",
         "Cancel / Void | Read aloud | Send payment reminder | Share on WhatsApp | Duplicate | Create Credit "
         "Note (Sales Return) | Create Debit Note | "
         "Apply customer credit | Move to Trash | Change invoice number"},
        {"paid invoice, user, without returns",
         {.type = "Invoice", .paid = true, .hasPayments = true},
         "View | Edit | Apply Payment | PDF Preview | Download PDF | Print",
         "Cancel / Void | Read aloud | Share on WhatsApp | Duplicate | Return Items"},
        {"draft",
         {.type = "Invoice", .draft = true, .outstanding = true, .admin = true, .canChangeNumber = true},
         "View | Edit | PDF Preview",
         "Read aloud | Duplicate | Move to Trash"},
        {"void, with payments",
         {.type = "Invoice", .status = "declined", .isVoid = true, .hasPayments = true, .outstanding = true},
         "View | Payment History | PDF Preview | Download PDF | Print",
         "Read aloud | Duplicate"},
        {"receipt in a narrow list",
         {.type = "Receipt", .paid = true, .admin = true, .wide = false},
         "",
         "View | Edit | Cancel / Void | Read aloud | Share on WhatsApp | Duplicate | Return Items | PDF "
         "Preview | Download PDF | "
         "Print | Move to Trash"},
        {"receipt that was marked as paid",
         {.type = "Receipt", .paid = true, .hasPayments = true},
         "View | Edit | Apply Payment | PDF Preview | Download PDF | Print",
         "Cancel / Void | Read aloud | Share on WhatsApp | Duplicate | Return Items"},
        {"quotation",
         {.type = "Quotation", .status = "sent"},
         "View | Edit | PDF Preview | Download PDF | Print",
         "Convert to Invoice | Mark as accepted | Mark as declined | Read aloud | Share on WhatsApp | "
         "Duplicate"},
        {"converted quotation",
         {.type = "Quotation", .status = "converted"},
         "View | Edit | PDF Preview | Download PDF | Print",
         "Convert to Invoice | Read aloud | Share on WhatsApp | Duplicate"},
        {"final credit note, administrator",
         {.type = "Credit Note", .admin = true, .canChangeNumber = true},
         "View | PDF Preview | Download PDF | Print",
         "Share on WhatsApp | Duplicate | Refund | Refund vouchers | Cancel / Void"},
        {"draft credit note, administrator",
         {.type = "Credit Note", .draft = true, .admin = true},
         "View | Edit | PDF Preview",
         "Duplicate | Move to Trash"},
        {"debit note",
         {.type = "Debit Note"},
         "View | PDF Preview | Download PDF | Print",
         "Share on WhatsApp | Duplicate"},
    };
    // Gives every action something to run, so that a missing run can only come from the functions
    // under test.
    const ListActionRunner run = [](ListAction) { return [] {}; };
    for (const Case &expected : cases) {
        EXPECT_EQ(offered(documentButtons(expected.flags, run, {})), expected.buttons) << expected.name;
        EXPECT_EQ(offered(documentMenu(expected.flags, run)), expected.menu) << expected.name;
    }
}

TEST(DocumentActionsTest, APlaceStaysEmptyOnlyForWhatAnotherRowOffers) {
    const DocumentFlags note{.type = "Credit Note"};
    const DocumentFlags draft{.type = "Credit Note", .draft = true};
    const ListActionRunner run = [](ListAction) { return [] {}; };
    // A final credit note cannot be edited. With no draft in the list there is nothing to align
    // with, and the preview moves up to second place.
    EXPECT_EQ(documentButtons(note, run, {note}).value(1).text, "PDF Preview");
    // The draft in the other row does offer "Edit", so the final note keeps that place with the
    // text but nothing to run.
    const RowAction second = documentButtons(note, run, {note, draft}).value(1);
    EXPECT_EQ(second.text, "Edit");
    EXPECT_FALSE(second.run);
}

} // namespace
