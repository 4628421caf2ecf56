/*
 * Builds windows that show the invoice editor in several situations: empty, filled in, opened on a
 * stored invoice, and at moments where it has a question or a failure to show. editorPictures()
 * pairs names with the functions that build them, some with a size. Most go through editor(),
 * which opens the main window on the editor page and then hands the dashboard and the model to a
 * step. The step changes the state through EditorModel::edit(); a tab change or a save comes after
 * that.
 */
#include "core/products/product_service.h"
#include "core/records/document_type.h"
#include "steps.h"
#include "ui/editor/editor_saving.h"
#include "ui/editor/model/editor_model.h"
#include "ui/shell/dashboard_screen.h"

namespace {

// The name doubles as the product id, so two lines of the same name would share one id. The
// discount counts as a percentage: 5 for the fans means 5 percent.
InvoiceItem line(const char *name, const char *hsncode, double price, double quantity, const char *unit,
                 double discount = 0) {
    const QString id = name;
    return {.product = {.id = id, .name = name, .price = price, .hsncode = hsncode, .taxRate = 18},
            .quantity = quantity,
            .discount = discount,
            .discountIsPercent = true,
            .unit = unit};
}

void fill(EditorForm &form) {
    form.currencySymbol = "₹";
    form.invoiceTitle = "Tax Invoice";
    form.customer = {.name = "सुनीता वर्मा",
                     .email = "sunita@example.in",
                     .phone = "98000 00417",
                     .address = "14 Station Road, Vadodara 390001",
                     .businessName = "Varma Book Shop"};
    form.items = {line("LED bulb 9 W, warm white", "8539", 120, 10, "pcs"),
                  line("Ceiling fan 1200 mm, brown", "8414", 1850, 2, "pcs", 5),
                  line("Copper wire 1.5 sq mm, 90 m coil", "8544", 1480, 1, "coil"),
                  line("Extension board with 4 sockets and 2 m cord", "8536", 340, 3, "pcs"),
                  line("Fitting of two ceiling fans", "9987", 250, 2, "hrs")};
    // Both positions depend on the order of the list above: the bulb and the extension board get
    // prices that include tax.
    form.items[0].product.priceIncludesTax = true;
    form.items[3].product.priceIncludesTax = true;
}

/// Opens the editor in the main window and goes on once it has loaded.
QWidget *editor(std::function<void(DashboardScreen &, EditorModel &)> step) {
    return after(mainWindowOn(MainPage::Editor), [=](QWidget &window) {
        step(*window.findChild<DashboardScreen *>(), *window.findChild<EditorModel *>());
    });
}

// `more` runs after fill(), so it can replace sample values. The step holds its own copy, as it
// runs after this function has returned.
QWidget *filled(std::function<void(EditorForm &)> more = {}) {
    return editor([=](DashboardScreen &, EditorModel &model) {
        model.edit([&](EditorState &state) {
            state.currentNumber = "413";
            fill(state.form);
            if (more)
                more(state.form);
        });
    });
}

// The form is filled first, so the change of tab meets input that was never saved.
QWidget *leaving() {
    return editor([](DashboardScreen &window, EditorModel &model) {
        model.edit([](EditorState &state) { fill(state.form); });
        window.selectTab(MainPage::Settings);
    });
}

// Sets only the number and the stored invoice. Unlike paid(), it fills no form and leaves the mode
// alone.
QWidget *done() {
    return editor([](DashboardScreen &, EditorModel &model) {
        model.edit([](EditorState &state) {
            state.currentNumber = "413";
            state.editingInvoice = Invoice{.id = "413", .type = DocumentType::invoice};
        });
    });
}

QWidget *paid() {
    return editor([](DashboardScreen &, EditorModel &model) {
        model.edit([](EditorState &state) {
            fill(state.form);
            // Takes its lines from the form, so fill() has to come first.
            Invoice stored{.id = "413",
                           .invoiceNumber = "00000413",
                           .items = state.form.items,
                           .type = DocumentType::invoice};
            // Less than the lines cost: with 5 percent off the fans they come to 1200 + 3515 +
            // 1480 + 1020 + 500 = 7715.
            stored.payments = {{.amountPaid = 5000}};
            state.mode = EditorMode::Edit;
            state.isEditing = true;
            // Set by hand, as this function stores no credit note that could cause it.
            state.lockedByCreditNote = true;
            state.currentNumber = "00000413";
            state.editingInvoice = stored;
        });
    });
}

/// More than there is in stock: the question before the save.
QWidget *shortOfStock() {
    const Product wire{.id = "wire", .name = "Copper wire", .stock = 4, .unit = "coil"};
    // The product has to be stored before the editor opens. The line below asks for 6.5 of 4
    // coils, 2.5 too many.
    onDatabase([=](Database &db) { ProductService::insertProduct(db, wire); });
    return editor([=](DashboardScreen &window, EditorModel &model) {
        model.edit([&](EditorState &state) {
            fill(state.form);
            state.form.items.append({.product = wire, .quantity = 6.5});
        });
        window.findChild<EditorSaving *>()->finish();
    });
}

QWidget *notLoaded() {
    return after(mainWindowOn(MainPage::Dashboard), [](QWidget &window) {
        // Dropped only after the dashboard is up, so that the editor opened next is what misses
        // the table.
        onDatabase([](Database &db) { db.execute("DROP TABLE settings"); });
        window.findChild<DashboardScreen *>()->createDocumentOfType(DocumentType::invoice);
    });
}

} // namespace

QList<Picture> editorPictures() {
    return {
        {"editor-empty", [] { return mainWindowOn(MainPage::Editor); }, laptop, true},
        {"editor", [] { return filled(); }, laptop, true},
        {"editor-narrow",
         [] {
             return filled([](EditorForm &form) {
                 form.paymentStatus = PaymentStatus::partial;
                 form.paymentAmount = "4000";
                 form.additionalCosts = {{"Freight charges", "250.00"}, {"Round off", "-0.70"}};
                 form.showAdditionalCosts = true;
                 form.invoiceDiscount = "10";
             });
         },
         {1000, 2300}},
        {"editor-paid", paid},
        {"editor-leaving", leaving, laptop, true},
        {"editor-stock", shortOfStock},
        {"editor-not-loaded", notLoaded, laptop, true},
        {"editor-done", done, laptop, true},
    };
}
