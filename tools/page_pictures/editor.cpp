/*
 * Makes the pictures of the invoice editor inside the main window, from an empty form to a failed
 * load. Most builders go through editor(), which waits until the editor has loaded and then hands
 * over its model, whose state they overwrite. The window is returned before that happens, so the
 * event loop has to run before the picture is taken. The stock question and the failed load also
 * need changes in the database, made through change().
 */
#include "core/products/product_service.h"
#include "core/records/document_type.h"
#include "frame.h"
#include "pictures.h"
#include "ui/editor/editor_saving.h"
#include "ui/editor/model/editor_model.h"
#include "ui/shell/dashboard_screen.h"
#include "ui/widgets/controls/button.h"
#include "ui/widgets/overlays/app_error.h"

#include <QTimer>

namespace {

// The name doubles as the product's id, so two lines of the same name would count as one product.
// The discount is in percent: two fans at 1850 with 5 come to 3700 - 185 = 3515.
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
    // Goes by position: the bulb and the extension board. Their prices have the 18 percent in
    // them, so 120 is 101.69 before tax. Reordering the lines above moves this to other products.
    form.items[0].product.priceIncludesTax = true;
    form.items[3].product.priceIncludesTax = true;
}

/// Opens the editor in the main window and goes on once it has loaded.
QWidget *editor(std::function<void(DashboardScreen &, EditorModel &)> then) {
    QWidget *window = mainWindowOn(1);
    // Belongs to the window and so ends with it, even if the editor never loads.
    auto *wait = new QTimer(window);
    QObject::connect(wait, &QTimer::timeout, window, [=] {
        // The model may not exist yet, and an empty number means that loading isn't done. Writing
        // to the state earlier would risk having it replaced by what is loaded.
        auto *model = window->findChild<EditorModel *>();
        if (!model || model->state().currentNumber.isEmpty())
            return;
        // Stopped before the callback, so that an event loop started in there can't fire the timer
        // and run the callback a second time.
        wait->stop();
        then(*window->findChild<DashboardScreen *>(), *model);
    });
    wait->start(0);
    return window;
}

// A fixed number keeps the picture the same whatever is stored. The extra step runs after fill(),
// so it can replace anything set there.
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

QWidget *leaving() {
    return editor([](DashboardScreen &window, EditorModel &model) {
        // Filled before the tab is changed, so that the editor is left with unsaved contents.
        model.edit([](EditorState &state) { fill(state.form); });
        window.selectTab(8);
    });
}

QWidget *done() {
    return editor([](DashboardScreen &, EditorModel &model) {
        model.edit([](EditorState &state) {
            state.currentNumber = "413";
            // Sets an invoice but leaves mode and isEditing as they were, unlike paid(), where
            // both say that a stored invoice is being edited.
            state.editingInvoice = Invoice{.id = "413", .type = DocumentType::invoice};
        });
    });
}

QWidget *paid() {
    return editor([](DashboardScreen &, EditorModel &model) {
        model.edit([](EditorState &state) {
            // Has to come first, as the stored invoice takes its items from the form.
            fill(state.form);
            Invoice stored{.id = "413",
                           .invoiceNumber = "00000413",
                           .items = state.form.items,
                           .type = DocumentType::invoice};
            // A part payment: the lines come to 7,715 after the fan's discount, even before tax is
            // added to those priced without it.
            stored.payments = {{.amountPaid = 5000}};
            state.mode = EditorMode::Edit;
            state.isEditing = true;
            state.lockedByCreditNote = true;
            state.currentNumber = "00000413";
            state.editingInvoice = stored;
        });
    });
}

/// More than there is in stock: the question before the save.
QWidget *shortOfStock() {
    return editor([](DashboardScreen &, EditorModel &model) {
        change(
            &model,
            [](Database &db) {
                ProductService::insertProduct(
                    db, {.id = newId(), .name = "Copper wire", .stock = 4, .unit = "coil"});
                // Read back from the database, so the line holds the product as it was stored.
                // This counts on the new product being last in the list.
                return ProductService::getAllProducts(db).last();
            },
            [&model](const Product &product) {
                model.edit([&](EditorState &state) {
                    fill(state.form);
                    // Asks for 6.5 coils where 4 are in stock, 2.5 too many. The line must be in
                    // the state before finish() is called, or there is nothing to ask about.
                    state.form.items.append({.product = product, .quantity = 6.5});
                });
                model.parent()->findChild<EditorSaving *>()->finish();
            },
            {});
    });
}

QWidget *notLoaded() {
    QWidget *window = mainWindowOn(-1);
    // The work keeps only the pointer to the SQL, so pass literals, which outlive it.
    const auto rename = [window](const char *sql, std::function<void()> then) {
        change(window, [sql](Database &db) { db.execute(sql); }, std::move(then), {});
    };
    // With the table renamed, loading the new document's settings fails. The way back is asked for
    // right after the document, which relies on database work running in the order it was
    // requested; without it, later reads would find no settings table.
    rename("ALTER TABLE settings RENAME TO gone", [=] {
        window->findChild<DashboardScreen *>()->createDocumentOfType(DocumentType::invoice);
        rename("ALTER TABLE gone RENAME TO settings", [] {});
    });
    return window;
}

} // namespace

const QList<Picture> &editorPictures() {
    static const QList<Picture> all{
        {"editor-empty", [] { return mainWindowOn(1); }, laptop, true},
        {"editor", [] { return filled(); }, laptop, true},
        {"editor-narrow",
         [] {
             // The costs come to 250.00 - 0.70 = 249.30, so a negative amount is shown as well.
             // They have a switch of their own, which is set along with them.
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
    return all;
}
