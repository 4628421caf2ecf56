/*
 * Checks that the chosen language changes what is shown and typed, but not what is stored. One
 * sale is made, reopened and saved again in each supported language, and its database rows are
 * compared as text with the English ones. Two smaller tests cover the decimal comma in number
 * fields and the choice between a long and a short label by width.
 */
#include "ui/editor/editor_test.h"
#include "ui/session/language.h"
#include "ui/widgets/cards/figure_row.h"
#include "ui/widgets/fields/number_field.h"

namespace {

/// Documents, lines and payments as the file holds them, but for ids that are made up; then they are deleted.
QString takeRows(Database &db) {
    // Each cell becomes "column=value", so a failed comparison names the column that differs.
    QStringList cells;
    for (const QString table : {"invoices", "invoice_items", "invoice_payments"}) {
        for (Query rows = db.query("SELECT * FROM " + table); rows.next();)
            for (int column = 0; column < rows.columnCount(); ++column)
                if (const QString name = rows.columnName(column); name != "id" && name != "customer_id")
                    cells.append(name + '=' + rows.get<QString>(column));
        // With the tables emptied, stored().value(0) is the next language's own sale.
        db.run("DELETE FROM " + table);
    }
    return cells.join('\n');
}

class LanguagesTest : public EditorTest {
protected:
    // The clock stands still, so dates can't differ between runs: the due date below is 18
    // February 2026 in each.
    LanguagesTest() { AppDate::setNow(QDateTime(QDate(2026, 2, 3), QTime(16, 5), Qt::UTC)); }

    /// Sells, opens the stored sale and stores it once more.
    QString rowsOfASaleIn(const QString &language) {
        useLanguage(language);
        open({});
        model->edit([](EditorState &state) {
            state.form.customer.name = "Asha";
            state.form.dueDate = AppDate::now().addDays(15);
            state.form.items = {
                {.product = {.id = "custom-1", .name = "Fitting", .price = 1234.5}, .quantity = 2.5}};
            state.form.invoiceDiscount = "2.5";
            state.form.paymentStatus = PaymentStatus::partial;
            state.form.paymentAmount = "1000.25";
        });
        key(Qt::Key_S, Qt::ControlModifier);
        // Going through the stored invoice also tests reading: a number misread in one language
        // would be written back wrong.
        open({.invoice = stored().value(0)});
        model->edit([](EditorState &state) { state.form.notes = "Again"; });
        key(Qt::Key_S, Qt::ControlModifier);
        return inDatabase(takeRows);
    }
};

TEST_F(LanguagesTest, ASaleIsStoredTheSameInAllOfThem) {
    const QString english = rowsOfASaleIn("en");
    // Without these checks the comparison would also pass if nothing had been stored in any
    // language.
    for (const char *cell : {"notes=Again", "invoice_discount_value=2.5", "amount_paid=1000.25"})
        ASSERT_TRUE(english.contains(cell)) << cell;
    for (const QString &language : supportedLanguages())
        EXPECT_EQ(rowsOfASaleIn(language), english) << qPrintable(language);
}

TEST_F(LanguagesTest, ACommaIsTheDecimalSignWhereTheLanguageHasIt) {
    // Stands for a field without a value: where the comma is no decimal sign, "1,5" must not turn
    // into 15 or 1.
    constexpr std::optional<double> none;
    for (const auto &[language, number] :
         {std::pair("fr", std::optional(1.5)), {"es", 1.5}, {"hi", none}, {"en", none}}) {
        useLanguage(language);
        NumberField field("Quantity");
        QTest::keyClicks(field.focusProxy(), "1,5");
        EXPECT_EQ(field.value(), number) << language;
    }
}

TEST(FigureRowTest, TakesItsShortLabelWhereTheLongOneHasNoRoom) {
    FigureRow row(
        {.label = "Previous Balance Due:", .amount = "₹ 12,345.00", .shortLabel = "Prev. Balance:"});
    row.show();
    // Narrow comes first, so the long label must also come back when the same row grows.
    for (const auto &[width, label] : {std::pair(200, "Prev. Balance:"), {400, "Previous Balance Due:"}}) {
        row.resize(width, row.height());
        EXPECT_EQ(row.findChild<QLabel *>()->text(), label);
    }
}

} // namespace
