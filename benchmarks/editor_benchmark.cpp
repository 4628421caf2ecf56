/*
 * Measures the searches of the invoice editor against bare reads, and how long its actions hold
 * the window: opening, typing, adding a line, saving and choosing a customer. The window cases
 * share a small host that shows one editor at a time and finds its parts by type. Preparation is
 * followed by settle() before the loop, so that work still under way isn't counted for the action.
 * The long documents all come from one invoice of 200 lines, which is saved on first use and then
 * kept.
 */
#include "core/customers/customer_service.h"
#include "core/products/product_service.h"
#include "core/records/document_type.h"
#include "core/sales/document_saving.h"
#include "core/sales/invoice_service.h"
#include "core/text/app_localizations.h"
#include "support/floor.h"
#include "support/program.h"
#include "ui/editor/create_invoice_screen.h"
#include "ui/editor/customer/customer_section.h"
#include "ui/editor/lines/items_section.h"
#include "ui/widgets/fields/text_field.h"

#include <QApplication>
#include <QKeyEvent>

#include <benchmark/benchmark.h>

// The editor in a company with 20,000 products, customers and documents. Its searches against a plain read
// of what they look through, and the longest time for which each action stops the window.

namespace {

constexpr int many = 20'000;

// Builds an invoice that is ready to be saved but not yet stored. Its lines refer to real products
// by id, while name, price and tax rate are the same for all of them.
DocumentToSave invoiceOf(Database &db, int lines) {
    static int next = 0;
    DocumentToSave save{.document = {.customer = {.id = "asha", .name = "Asha"},
                                     .date = AppDate::now(),
                                     .type = DocumentType::invoice},
                        .payment = {.status = PaymentStatus::paid},
                        .sellsMissingStock = true};
    // Read by the first call and kept, so later calls have to use the same company. The list may
    // not be empty, as the step below divides by its size.
    static const QStringList products = db.values<QString>("SELECT id FROM products");
    // A step of 977 shares no factor with 20,000, so no product comes twice before all have had
    // their turn. The places run 977, 1954 and so on, and the 21st wraps from 20,517 to 517.
    // `next` carries on across calls.
    for (int i = 0; i < lines; ++i)
        save.document.items.append({.product = {.id = products[(next += 977) % products.size()],
                                                .name = "Basmati rice",
                                                .price = 90,
                                                .taxRate = 5},
                                    .quantity = 2});
    return save;
}

// Includes the second read, which fetches the metadata for the ids just found, so that the search
// is measured with both of its queries.
void findProducts(Database &db) {
    QStringList ids;
    for (const Product &product : ProductService::getProductsPaginated(db, "ri", "both"))
        ids.append(product.id);
    benchmark::DoNotOptimize(ProductService::getProductMetadataForIds(db, ids));
}

void findCustomers(Database &db) {
    benchmark::DoNotOptimize(CustomerService::getCustomersPaginated(db, "mee"));
}

void productSearch(benchmark::State &state) {
    onFile([&](Database &db) {
        measureAgainst(state, floorOf(db, {"SELECT name, alias_name, hsncode, quick_code FROM products"}),
                       [&] { findProducts(db); });
    });
}

void customerSearch(benchmark::State &state) {
    onFile([&](Database &db) {
        measureAgainst(state, floorOf(db, {"SELECT name, phone, email FROM customers"}),
                       [&] { findCustomers(db); });
    });
}

// Hosts the editor under measurement. The empty window is shown and settled first, so that its own
// first painting doesn't fall into a figure.
class Window : public QWidget {
public:
    Window() {
        resize(1366, 768);
        show();
        settle();
    }

    // Replaces the editor that was open, so in a loop the time includes the destruction of the one
    // before. Pointers from part() are dead afterwards.
    void open(const EditorArguments &arguments) {
        delete m_screen;
        m_screen = new CreateInvoiceScreen(arguments);
        m_screen->setParent(this);
        m_screen->resize(size());
        // Needed after setParent, which hides a widget.
        m_screen->show();
    }

    // Looks only inside the current editor, so one has to be open. The answer is null if the
    // editor has no such part.
    template <class Part>
    Part *part() {
        return m_screen->findChild<Part *>();
    }

private:
    CreateInvoiceScreen *m_screen = nullptr;
};

Invoice longInvoice() {
    // Saved once for the whole process, so the cases open the same document. The first call is
    // slow and has to stay outside a measured gap.
    static const Invoice invoice = [] {
        Invoice stored;
        onFile([&](Database &db) { stored = saveDocument(db, invoiceOf(db, 200)); });
        return stored;
    }();
    return invoice;
}

void openEditor(benchmark::State &state) {
    Window window;
    for (auto _ : state)
        state.SetIterationTime(longestGap([&] { window.open({}); }));
}

EditorArguments invoice() {
    return {.invoice = longInvoice()};
}

EditorArguments creditNote() {
    // Starts from the same 200 lines as invoice(), but as a new document of another type.
    return {.cloneFrom = longInvoice(), .cloneAsType = DocumentType::creditNote};
}

template <EditorArguments (*document)()>
void openLong(benchmark::State &state) {
    // Called before the loop, because it may have to save the long invoice first.
    const EditorArguments arguments = document();
    Window window;
    for (auto _ : state)
        state.SetIterationTime(longestGap([&] { window.open(arguments); }));
}

template <EditorArguments (*document)()>
void typeInLong(benchmark::State &state) {
    Window window;
    window.open(document());
    settle();
    for (auto _ : state)
        state.SetIterationTime(longestGap([&] {
            // Changes the notes through the model instead of sending a key, so the figure is for
            // what the editor does after an edit. The notes grow by one letter with each run.
            window.part<EditorModel>()->edit([](EditorState &editor) { editor.form.notes += 'x'; });
        }));
}

void addLineToLongInvoice(benchmark::State &state) {
    Window window;
    window.open({.invoice = longInvoice()});
    settle();
    for (auto _ : state)
        state.SetIterationTime(longestGap([&] {
            // The lines stay, so the document grows while it is measured: after 20 runs it has 20
            // lines more than at the start.
            window.part<EditorModel>()->edit([](EditorState &editor) {
                editor.form.items.append({.product = {.id = "custom-1", .name = "Fitting", .price = 5}});
            });
        }));
}

void saveLongInvoice(benchmark::State &state) {
    Window window;
    window.open({.invoice = longInvoice()});
    settle();
    // The editor stays open between the runs, so each one saves the same document again without
    // loading it anew.
    for (auto _ : state)
        state.SetIterationTime(longestGap([&] { window.part<EditorSaving>()->finish(); }));
}

// Finds the button by its translated text and clicks the first match. Ending the process otherwise
// keeps a renamed button from being measured as an instant opening.
void openCustomerPicker(Window &window) {
    for (auto *button : window.part<CustomerSection>()->findChildren<QAbstractButton *>())
        if (button->text() == AppLocalizations::of().createInvoiceSelectExistingCustomerButton())
            return button->click();
    qFatal("The card offers no picker.");
}

void openPicker(benchmark::State &state) {
    Window window;
    window.open({});
    settle();
    for (auto _ : state) {
        state.SetIterationTime(longestGap([&] { openCustomerPicker(window); }));
        // Closed and settled outside the measured gap, so that the next round opens a fresh picker
        // and finds no old one.
        window.findChild<RecordPicker *>()->close();
        settle();
    }
}

void chooseCustomer(benchmark::State &state) {
    Window window;
    window.open({});
    settle();
    // Stays valid through the loop, since this window doesn't open another editor.
    const auto *model = window.part<EditorModel>();
    int next = 0;
    for (auto _ : state) {
        openCustomerPicker(window);
        settle();
        // Another one than before.
        next = 1 - next;
        auto *list = window.findChild<RecordPicker *>()->findChild<EntryList *>();
        state.SetIterationTime(longestGap([&] { Q_EMIT list->chosen(next); }));
        // A choice that reached nobody would look very fast, so it ends the process.
        if (!model->form().selectedCustomer)
            qFatal("Nobody was chosen.");
    }
}

void typeCustomerName(benchmark::State &state) {
    Window window;
    window.open({});
    settle();
    // Keys go to the widget that takes the focus for the field, as the field itself only passes it
    // on. It is looked up once, outside the measured time.
    QWidget *name = window.part<CustomerSection>()->findChild<TextField *>()->focusProxy();
    for (auto _ : state)
        state.SetIterationTime(longestGap([&] {
            QKeyEvent letter(QEvent::KeyPress, Qt::Key_A, Qt::NoModifier, "a");
            QCoreApplication::sendEvent(name, &letter);
        }));
    // One check at the end is enough, since all keys went to the same field.
    if (window.part<EditorModel>()->form().customer.name.isEmpty())
        qFatal("Nothing was typed.");
}

void twentyRuns(benchmark::internal::Benchmark *benchmark) {
    // The count is set after fewRuns so that 20 holds, whatever was set before.
    benchmark->Apply(fewRuns)->Iterations(20);
}

BENCHMARK(productSearch)->Apply(fewRuns);
BENCHMARK(customerSearch)->Apply(fewRuns);
BENCHMARK(openEditor)->Apply(twentyRuns);
BENCHMARK(openLong<invoice>)->Name("openLongInvoice")->Apply(twentyRuns);
BENCHMARK(openLong<creditNote>)->Name("openLongCreditNote")->Apply(twentyRuns);
BENCHMARK(typeInLong<invoice>)->Name("typeInLongInvoice")->Apply(twentyRuns);
BENCHMARK(typeInLong<creditNote>)->Name("typeInLongCreditNote")->Apply(twentyRuns);
BENCHMARK(addLineToLongInvoice)->Apply(twentyRuns);
BENCHMARK(saveLongInvoice)->Apply(twentyRuns);
BENCHMARK(openPicker)->Apply(twentyRuns);
BENCHMARK(chooseCustomer)->Apply(twentyRuns);
BENCHMARK(typeCustomerName)->Apply(twentyRuns);

} // namespace

int main(int argc, char **argv) {
    return runBenchmarksIn({.documents = many, .products = many, .customers = many}, argc, argv);
}
