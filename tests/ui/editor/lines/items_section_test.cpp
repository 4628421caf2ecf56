/*
 * Works the items section mostly by keyboard, the way a cashier or a barcode reader would. A
 * search leads to a dialog for one product, and confirming it puts a line into the model's form,
 * which the tests read through items(). Answers from the database come later, so settle() stands
 * between a search and what depends on it. Rice has stock 5 and flour none, which decides whether
 * adding asks a question first.
 */
#include "core/products/product_service.h"
#include "support/company_page.h"
#include "ui/editor/lines/items_section.h"
#include "ui/editor/model/editor_model.h"
#include "ui/session/language.h"
#include "ui/theme/draw.h"

namespace {

class ItemsSectionTest : public CompanyPage {
protected:
    ItemsSectionTest() {
        auto *rows = new QVBoxLayout(&page);
        rows->addWidget(section);
        // Flour's name holds markup, an ampersand and a placeholder, so it only comes out right
        // where names are treated as plain text.
        inDatabase([](Database &db) {
            ProductService::insertProduct(db, {.id = "rice", .name = "Rice", .price = 60, .stock = 5});
            ProductService::insertProduct(
                db, {.id = "flour", .name = "<b>Flour</b> & %1", .price = 40, .stock = 0});
        });
    }

    /// As fast as a barcode reader: Enter comes before any answer.
    void find(const QString &text) {
        // The search must remember the Enter and act on it once the results arrive, since settle()
        // runs only after both were sent.
        section->focusSearch();
        QTest::keyClicks(page.focusWidget(), text);
        QTest::keyClick(page.focusWidget(), Qt::Key_Return);
        settle();
    }

    const QList<InvoiceItem> &items() const { return model.form().items; }

    // Must be declared before `section`, whose initializer takes its address.
    EditorModel model;
    ItemsSection *section = new ItemsSection(&model);
};

TEST_F(ItemsSectionTest, ALineByKeyboardAlone) {
    find("ric");
    ASSERT_TRUE(Overlay::top(&page));
    // The dialog opens with the quantity ready to be typed over, so "3" needs no click first.
    UserInput::type(page, "3");
    UserInput::press(page, Qt::Key_Return);
    ASSERT_EQ(items().size(), 1);
    EXPECT_EQ(items()[0].product.id, "rice");
    EXPECT_EQ(items()[0].quantity, 3);

    find("nothing like this");
    EXPECT_FALSE(Overlay::top(&page));

    find("rice");
    UserInput::press(page, Qt::Key_Return);
    EXPECT_EQ(items().size(), 1) << "a product stands in the document once";
}

TEST_F(ItemsSectionTest, WhatIsTypedOnALineIsTheNextProduct) {
    find("rice");
    press("Add");
    auto *lines = section->findChild<TableView *>();
    UserInput::click(lines, lines->rowArea(0).center());
    // The table has the focus here, yet the letters must end up in the search. The "4" is then the
    // quantity, and as flour has no stock, the question has to be confirmed.
    UserInput::type(page, "flour");
    UserInput::press(page, Qt::Key_Return);
    settle();
    UserInput::type(page, "4");
    UserInput::press(page, Qt::Key_Return);
    press("Add Anyway");
    ASSERT_EQ(items().size(), 2);
    EXPECT_EQ(items()[0].quantity, 1);
    EXPECT_EQ(items()[1].quantity, 4);

    // Lines are still corrected by arrows and Enter.
    UserInput::click(lines, lines->rowArea(0).center());
    // Enter opens the line, the digit replaces its quantity and Enter confirms. Down only reaches
    // the second line if the focus has returned to the table, so the second round tests that as
    // well.
    for (const char *quantity : {"2", "3"}) {
        UserInput::press(page, Qt::Key_Return);
        UserInput::type(page, quantity);
        UserInput::press(page, Qt::Key_Return);
        UserInput::press(page, Qt::Key_Down);
    }
    EXPECT_EQ(items()[0].quantity, 2);
    EXPECT_EQ(items()[1].quantity, 3);
}

TEST_F(ItemsSectionTest, EnterLeadsFromTheUnitToTheButton) {
    const auto press = [this](std::initializer_list<Qt::Key> keys) {
        for (const Qt::Key key : keys)
            UserInput::press(page, key);
    };
    find("rice");
    UserInput::type(page, "2");
    // Tab leaves the quantity for the unit, and the rest of the keys lead to where a unit of one's
    // own, "sack", can be typed.
    press({Qt::Key_Tab, Qt::Key_Space, Qt::Key_End, Qt::Key_Return, Qt::Key_Return});
    UserInput::type(page, "sack");
    press({Qt::Key_Return});
    // The next product's code, scanned too early, changes nothing.
    UserInput::type(page, "101");
    // Enter after "sack" has moved on to the button. The stray digits go nowhere and the Enter
    // that follows them is swallowed; only the next one adds the line.
    press({Qt::Key_Return});
    EXPECT_TRUE(items().isEmpty());
    press({Qt::Key_Return});
    ASSERT_EQ(items().size(), 1);
    EXPECT_EQ(items()[0].quantity, 2);
    EXPECT_EQ(items()[0].unit, "sack");
    // Together with quantity 2 this shows that "101" didn't land in another input.
    EXPECT_EQ(items()[0].discount, 0);
}

TEST_F(ItemsSectionTest, ADescriptionTakesTwoRowsAndNoMore) {
    const auto heightWith = [this](int words) {
        model.edit([words](EditorState &state) {
            state.form.items = {
                {.product = {.name = "Rice"}, .description = QString("Basmati ").repeated(words)}};
        });
        return section->findChild<TableView *>()->rowArea(0).height();
    };
    const int oneRow = heightWith(1);
    // Thirty words wrap, which makes the row exactly one text line higher than a single word does.
    // Sixty words get no further line.
    EXPECT_EQ(heightWith(30), oneRow + Fonts::lineHeight(Text::Body));
    EXPECT_EQ(heightWith(60), heightWith(30));
}

TEST_F(ItemsSectionTest, TheSameSearchFindsTheNewPrice) {
    find("rice");
    press("Cancel");
    // The price changes behind the section's back, through change() on the same page. A result
    // remembered from the first search would still say 60.
    change(
        &page, [](Database &db) { db.run("UPDATE products SET price = 70 WHERE id = 'rice'"); }, [] {}, {});
    settle();
    find("rice");
    press("Add");
    ASSERT_EQ(items().size(), 1);
    EXPECT_EQ(items()[0].product.price, 70);
}

TEST_F(ItemsSectionTest, FoundProductsStandApartAndTheirNamesAtOneEdge) {
    // Only Rice gets a code, so the left edges compare a row that has one with a row that hasn't.
    run("UPDATE products SET quick_code = 'RICE-25' WHERE id = 'rice'");
    for (const char *language : {"en", "bo"}) {
        SCOPED_TRACE(language);
        useLanguage(language);
        section->focusSearch();
        UserInput::type(page, "r");
        settle();
        QList<QRectF> names;
        // Records where the two names are painted while grab() draws the page. The watcher is
        // removed right after, because it refers to `names`, which ends with this round.
        Draw::watchTexts([&](const QPainter &, const QRectF &place, const QString &text, bool) {
            if (text == "Rice" || text.contains("Flour"))
                names.append(place);
        });
        page.grab();
        Draw::watchTexts({});
        ASSERT_EQ(names.size(), 2);
        EXPECT_EQ(names[0].left(), names[1].left());
        // From one name to the next there must be room for a normal and a small line of text.
        EXPECT_GE(names[1].top() - names[0].top(),
                  Fonts::lineHeight(Text::Control) + Fonts::lineHeight(Text::Small));
    }
}

TEST_F(ItemsSectionTest, AsksBeforeSellingWhatIsNotThere) {
    find("flour");
    press("Add");
    // Add alone isn't enough at stock 0: the line only comes into being with "Add Anyway".
    EXPECT_TRUE(items().isEmpty());
    press("Cancel");
    EXPECT_TRUE(items().isEmpty());
    find("flour");
    press("Add");
    press("Add Anyway");
    EXPECT_EQ(items().size(), 1);
}

TEST_F(ItemsSectionTest, ACustomLineBecomesAProductOnce) {
    // Price and unit of the line differ from those of its product, 25 against 20 and "m" against
    // "pcs", so the checks below can tell which were stored: the line's.
    InvoiceItem wrap{.product = {.id = "custom-1", .name = "Gift wrap", .price = 20, .unit = "pcs"},
                     .unitPrice = 25.0,
                     .unit = "m"};
    model.edit([&](EditorState &state) { state.form.items = {wrap}; });
    // Runs the action if the row offers it and tells whether it did. An action without a function
    // counts as not offered.
    const auto save = [&] {
        auto *table = section->findChild<TableView *>();
        for (const RowAction &action : table->allActions(0))
            if (action.text == "Save to product list" && action.run)
                return action.run(), settle(), true;
        return false;
    };
    EXPECT_TRUE(save());
    EXPECT_FALSE(save()) << "it is in the list by now";
    EXPECT_TRUE(items()[0].isProductSaved);
    // The lookup ignores case, and the product is found under an id of its own instead of the
    // line's "custom-1".
    const std::optional<Product> stored =
        inDatabase([](Database &db) { return ProductService::findDuplicateByName(db, "gift WRAP"); });
    ASSERT_TRUE(stored);
    EXPECT_EQ(stored->price, 25);
    EXPECT_EQ(stored->unit, "m");
    EXPECT_FALSE(stored->id.startsWith("custom-"));
    EXPECT_FALSE(stored->unlimitedStock);

    model.edit([](EditorState &state) {
        state.form.items = {
            {.product = {.id = "custom-2", .name = "Repair", .price = 20, .type = "service"}}};
    });
    EXPECT_TRUE(save());
    EXPECT_TRUE(inDatabase([](Database &db) {
        return ProductService::findDuplicateByName(db, "Repair")->unlimitedStock;
    })) << "nobody counts services";
}

} // namespace
