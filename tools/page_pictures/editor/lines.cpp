/*
 * Shows the item lines of the editor, and the dialog for a single line, without the rest of the
 * editor around them. filled() makes a sample state, section() puts an ItemsSection with a model
 * of that state into a window, and dialog() opens a LineDialog on top of such a window. Each call
 * of filled() builds a new state with the same values, so the section and the dialog agree without
 * sharing one.
 */
#include "steps.h"
#include "ui/editor/lines/items_section.h"
#include "ui/editor/lines/line_dialog.h"
#include "ui/editor/model/editor_model.h"

namespace {

const Product bulb{.id = "bulb",
                   .name = "LED bulb 9 W, warm white",
                   .price = 120,
                   .stock = 48,
                   .hsncode = "8539",
                   .taxRate = 18,
                   .unit = "pcs"};

EditorState filled() {
    EditorState state;
    state.settings.showDescriptionInPdf = true;
    // The key has to equal the id of the bulb, or the shelf and the expiry date belong to no line.
    state.productMetadata["bulb"] = {
        .productId = "bulb", .storageLocation = "Shelf 4", .expiryDate = "2026-12-24"};
    // Three different cases: a plain line, one with a percentage discount and a unit price
    // (1799.5) that differs from the product's 1850, and a service with a discount per unit and an
    // extra cost.
    state.form.items = {
        {.product = bulb, .quantity = 10, .unit = "pcs"},
        {.product = {.id = "fan", .name = "Ceiling fan 1200 mm, brown", .price = 1850, .hsncode = "8414"},
         .quantity = 2,
         .discount = 5,
         .discountIsPercent = true,
         .unitPrice = 1799.5,
         .description = "With regulator and two years of warranty"},
        {.product = {.id = "custom-1",
                     .name = "Fitting of two ceiling fans on the upper floor, with new hooks and wiring",
                     .price = 250,
                     .hsncode = "9987",
                     .taxRate = 18,
                     .type = "service",
                     .priceIncludesTax = true},
         .quantity = 2.5,
         .discount = 10,
         .discountPerUnit = true,
         .extraCost = 30,
         .unit = "hrs"}};
    return state;
}

QWidget *section(const EditorState &state) {
    return windowWith([=] {
        auto *page = new QWidget;
        auto *rows = new QVBoxLayout(page);
        // The page is the parent of the model, so the model goes when the page does.
        auto *lines = new ItemsSection(new EditorModel(state, page));
        lines->setScrolls(true);
        rows->addWidget(lines);
        return page;
    });
}

QWidget *dialog(const LineInput &input) {
    return after(section(filled()), [input](QWidget &window) {
        (new LineDialog(pageIn(window), filled(), input, filled().form.items[1]))->open();
    });
}

} // namespace

QList<Picture> linePictures() {
    return {
        {"lines", [] { return section(filled()); }, {1000, 600}, true},
        {"lines-empty", [] { return section({}); }, {1000, 600}},
        {"line-add", [] { return dialog(LineInput::adding(bulb, filled())); }, laptopPage, true},
        {"line-custom", [] { return dialog(LineInput::custom(filled())); }, laptopPage},
        {"line-change", [] { return dialog(LineInput::changing(filled().form.items[1])); }, laptopPage},
    };
}
