/*
 * Checks how an invoice becomes an editable form and turns back into a document. formOf fills the
 * form and documentOf reads the whole state, because the customer's id can depend on the selected
 * customer and on the invoice being edited. copyOf starts a new form from an old invoice, and
 * additionalCostsOf turns typed charges into amounts. The last test opens a state in EditorModel,
 * edits it and asks whether that counts as unsaved work.
 */
#include "ui/editor/model/editor_document.h"
#include "ui/editor/model/editor_model.h"

#include <gtest/gtest.h>

namespace {

// The long decimals, the blanks around the notes and the negative charge are there to show
// rounding or trimming on the way through the form.
Invoice storedInvoice() {
    return {.id = "00000007",
            .invoiceNumber = "00000003",
            .customer = {.id = "typed",
                         .name = "Asha",
                         .phone = "98",
                         .shippingSameAsBilling = false,
                         .shippingName = "B"},
            .items = {{.product = {.id = "tea", .name = "Tea", .price = 10.5}, .quantity = 2.5}},
            .date = QDateTime(QDate(2026, 3, 1), QTime(9, 30, 5), Qt::UTC),
            .notes = " as typed ",
            .taxRate = 0.12345,
            .type = "Invoice",
            .invoiceTitle = "Tax Invoice",
            .currencyCode = "USD",
            .currencySymbol = "$",
            .additionalCosts = {{"Freight", -33.333}, {"Insurance", 12.34567891}},
            .invoiceDiscountValue = 33.33333333,
            .customFields = {{.defId = "cf-1", .label = "Delivery Note", .value = "7"}}};
}

TEST(EditorDocumentTest, OpeningAndSavingChangesNothing) {
    const Invoice stored = storedInvoice();
    EditorState state{.form = formOf(stored),
                      .settings = {.customFieldDefs = {{"cf-1", "Delivery Note"}}},
                      .editingInvoice = stored};
    // Without a selected customer the id "typed" still has to come back, or saving would turn the
    // customer into somebody else.
    state.form.selectedCustomer.reset();
    EXPECT_EQ(documentOf(state), stored);
    EXPECT_EQ(totalsOf(state.form).total(), stored.total());
    EXPECT_EQ(state.form.additionalCosts.value(0).amount, "-33.333");
    // The document holds the rate as a fraction and the form as a percentage, so 0.12345 reads
    // 12.345 with no decimal lost.
    EXPECT_EQ(state.form.taxRateText, "12.345");
}

TEST(EditorDocumentTest, DecidesWhoseDocumentItIs) {
    const Customer asha{.id = "asha", .name = "Asha", .phone = "98"};
    EditorState state;
    state.form.customer = {.name = " ASHA ", .phone = "98", .address = "elsewhere"};
    // Nobody is selected and no invoice is being edited, so each call makes up a new id and two
    // calls differ.
    const QString fresh = documentOf(state).customer.id;
    EXPECT_NE(fresh, documentOf(state).customer.id);

    state.form.selectedCustomer = asha;
    // " ASHA " still matches the selected Asha: case, outer blanks and the different address do
    // not matter.
    EXPECT_EQ(documentOf(state).customer.id, "asha");
    state.form.customer.businessName = "Asha & Sons";
    EXPECT_EQ(documentOf(state).customer.id, "asha");
    // "9-8" has the same digits as "98" and keeps the id, while "99" is another number and loses
    // it. The phone itself is kept as typed.
    state.form.customer.phone = "9-8";
    EXPECT_EQ(documentOf(state).customer.id, "asha");
    EXPECT_EQ(documentOf(state).customer.phone, "9-8");
    state.form.customer.phone = "99";
    EXPECT_NE(documentOf(state).customer.id, "asha");

    // Typed by hand, and the document is only being corrected.
    state.form.selectedCustomer.reset();
    state.editingInvoice = storedInvoice();
    state.form.customer.phone = "9 8";
    EXPECT_EQ(documentOf(state).customer.id, "typed");
}

TEST(EditorDocumentTest, CopiesStartAfresh) {
    const Invoice source = storedInvoice();
    const EditorForm same = copyOf(source, "Invoice");
    EXPECT_EQ(same.invoiceTitle, "Tax Invoice");
    EXPECT_NE(same.items[0].id, source.items[0].id);
    EXPECT_NE(same.invoiceDate, source.date);
    EXPECT_TRUE(same.customFieldValues.isEmpty());
}

TEST(EditorDocumentTest, LeavesOutChargesThatAreNone) {
    EditorForm form;
    // Labels are trimmed and "1,200" is read as 1200. A blank label, an amount of zero and "nan"
    // each drop their charge.
    form.additionalCosts = {
        {" Round off ", "-0.40"}, {"Packing", "1,200"}, {" ", "5"}, {"Fee", "0.00"}, {"x", "nan"}};
    EXPECT_EQ(additionalCostsOf(form), QList<AdditionalCost>({{"Round off", -0.4}, {"Packing", 1200}}));
}

TEST(EditorModelTest, KnowsUnsavedWork) {
    struct Case {
        const char *what;
        void (*change)(EditorForm &);
        bool counts;
    };

    const InvoiceItem line{.product = {.id = "tea"}};
    for (const Case &one : {
             // The first entry names its type, from which the type of the whole list is deduced.
             Case{"nothing", [](EditorForm &) {}, false},
             {"blanks", [](EditorForm &form) { form.notes = "  "; }, false},
             {"a line that was opened and closed", [](EditorForm &form) { form.items[0].id = "other"; },
              false},
             {"unit price", [](EditorForm &form) { form.items[0].unitPrice = 3; }, true},
             {"document discount", [](EditorForm &form) { form.invoiceDiscount = "5"; }, true},
             {"title", [](EditorForm &form) { form.invoiceTitle = "Cash Bill"; }, true},
             {"payment", [](EditorForm &form) { form.paymentStatus = PaymentStatus::paid; }, true},
             {"open charges", [](EditorForm &form) { form.showAdditionalCosts = true; }, true},
         }) {
        EditorModel model;
        EditorState opened;
        opened.form.items = {line};
        // Each case gets its own model, since the opened state is what later edits are compared
        // with.
        model.open(opened);
        model.edit([&](EditorState &state) { one.change(state.form); });
        EXPECT_EQ(model.hasUnsavedChanges(), one.counts) << one.what;
    }
}

} // namespace
