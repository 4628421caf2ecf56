#include "core/customers/customer_service.h"
#include "core/products/product_service.h"
#include "core/records/document_type.h"
#include "core/sales/document_saving.h"
#include "core/sales/invoice_service.h"
#include "core/storage/ask.h"
#include "core/storage/folders.h"
#include "core/text/app_localizations.h"
#include "sample_company.h"
#include "support/floor.h"
#include "ui/editor/create_invoice_screen.h"
#include "ui/editor/customer/customer_section.h"
#include "ui/editor/lines/items_section.h"
#include "ui/theme/theme.h"
#include "ui/widgets/fields/text_field.h"

#include <QApplication>
#include <QElapsedTimer>
#include <QKeyEvent>
#include <QTimer>

#include <benchmark/benchmark.h>

// The editor in a company with 20,000 products, customers and documents. Two of its jobs beside their bare
// statements, and the longest time for which each action stops the window.

namespace {

constexpr int many = 20'000;

void settle() {
    do
        QCoreApplication::processEvents();
    while (!DatabaseJobs::idle());
    QCoreApplication::processEvents();
    // Outside an event loop nobody else does.
    QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
}

/// Runs on the database's thread.
void onFile(const std::function<void(Database &)> &work) {
    static QObject asker;
    changeFile(
        &asker, [work](DatabaseHelper &helper) { work(helper.database()); }, [] {},
        [](const Failure &failure) { qFatal("%s", qPrintable(failure.text)); });
    settle();
}

DocumentToSave invoiceOf(Database &db, int lines) {
    static int next = 0;
    DocumentToSave save{.document = {.customer = {.id = "asha", .name = "Asha"},
                                     .date = AppDate::now(),
                                     .type = DocumentType::invoice},
                        .payment = {.status = PaymentStatus::paid},
                        .sellsMissingStock = true};
    static const QStringList products = db.values<QString>("SELECT id FROM products");
    for (int i = 0; i < lines; ++i)
        save.document.items.append({.product = {.id = products[(next += 977) % products.size()],
                                                .name = "Basmati rice",
                                                .price = 90,
                                                .taxRate = 5},
                                    .quantity = 2});
    return save;
}

void findProducts(Database &db) {
    QStringList ids;
    for (const Product &product : ProductService::getProductsPaginated(db, "ri", "both"))
        ids.append(product.id);
    benchmark::DoNotOptimize(ProductService::getProductMetadataForIds(db, ids));
}

void findCustomers(Database &db) {
    benchmark::DoNotOptimize(CustomerService::getCustomersPaginated(db, "mee"));
}

void saveInvoice(Database &db) {
    saveDocument(db, invoiceOf(db, 20));
}

template <void (*work)(Database &)>
void job(benchmark::State &state) {
    onFile([&](Database &db) {
        for (auto _ : state)
            work(db);
    });
}

template <void (*work)(Database &)>
void bare(benchmark::State &state) {
    onFile([&](Database &db) {
        const Floor floor = floorOf(db, [&] { work(db); });
        for (auto _ : state)
            state.SetIterationTime(floor.run());
    });
}

/// The longest gap between two beats of a timer while the work runs and its answers arrive, in seconds.
double longestGap(const std::function<void()> &work) {
    QElapsedTimer clock;
    qint64 last = 0;
    qint64 longest = 0;
    QTimer beat;
    beat.setTimerType(Qt::PreciseTimer);
    const auto tick = [&] {
        const qint64 now = clock.nsecsElapsed();
        longest = std::max(longest, now - last);
        last = now;
    };
    QObject::connect(&beat, &QTimer::timeout, tick);
    clock.start();
    beat.start(5);
    work();
    settle();
    // Painting follows the answers.
    while (last < clock.nsecsElapsed() - 5'000'000)
        QCoreApplication::processEvents();
    tick();
    return double(longest) / 1e9;
}

class Window : public QWidget {
public:
    Window() {
        resize(1366, 768);
        show();
        settle();
    }

    void open(const EditorArguments &arguments) {
        delete m_screen;
        m_screen = new CreateInvoiceScreen(arguments);
        m_screen->setParent(this);
        m_screen->resize(size());
        m_screen->show();
    }

    template <class Part>
    Part *part() {
        return m_screen->findChild<Part *>();
    }

private:
    CreateInvoiceScreen *m_screen = nullptr;
};

Invoice longInvoice() {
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
    return {.cloneFrom = longInvoice(), .cloneAsType = DocumentType::creditNote};
}

template <EditorArguments (*document)()>
void openLong(benchmark::State &state) {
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
            window.part<EditorModel>()->edit([](EditorState &editor) { editor.form.notes += 'x'; });
        }));
}

void addLineToLongInvoice(benchmark::State &state) {
    Window window;
    window.open({.invoice = longInvoice()});
    settle();
    for (auto _ : state)
        state.SetIterationTime(longestGap([&] {
            window.part<EditorModel>()->edit([](EditorState &editor) {
                editor.form.items.append({.product = {.id = "custom-1", .name = "Fitting", .price = 5}});
            });
        }));
}

void saveLongInvoice(benchmark::State &state) {
    Window window;
    window.open({.invoice = longInvoice()});
    settle();
    for (auto _ : state)
        state.SetIterationTime(longestGap([&] { window.part<EditorSaving>()->finish(); }));
}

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
        window.findChild<RecordPicker *>()->close();
        settle();
    }
}

void chooseCustomer(benchmark::State &state) {
    Window window;
    window.open({});
    settle();
    const auto *model = window.part<EditorModel>();
    int next = 0;
    for (auto _ : state) {
        openCustomerPicker(window);
        settle();
        // Another one than before.
        next = 1 - next;
        auto *list = window.findChild<RecordPicker *>()->findChild<EntryList *>();
        state.SetIterationTime(longestGap([&] { Q_EMIT list->chosen(next); }));
        if (!model->form().selectedCustomer)
            qFatal("Nobody was chosen.");
    }
}

void typeCustomerName(benchmark::State &state) {
    Window window;
    window.open({});
    settle();
    QWidget *name = window.part<CustomerSection>()->findChild<TextField *>()->focusProxy();
    for (auto _ : state)
        state.SetIterationTime(longestGap([&] {
            QKeyEvent letter(QEvent::KeyPress, Qt::Key_A, Qt::NoModifier, "a");
            QCoreApplication::sendEvent(name, &letter);
        }));
    if (window.part<EditorModel>()->form().customer.name.isEmpty())
        qFatal("Nothing was typed.");
}

BENCHMARK(job<findProducts>)
    ->Name("findProducts")
    ->Unit(benchmark::kMillisecond)
    ->Iterations(100)
    ->UseRealTime();
BENCHMARK(bare<findProducts>)
    ->Name("findProductsBare")
    ->Unit(benchmark::kMillisecond)
    ->Iterations(100)
    ->UseManualTime();
BENCHMARK(job<findCustomers>)
    ->Name("findCustomers")
    ->Unit(benchmark::kMillisecond)
    ->Iterations(100)
    ->UseRealTime();
BENCHMARK(bare<findCustomers>)
    ->Name("findCustomersBare")
    ->Unit(benchmark::kMillisecond)
    ->Iterations(100)
    ->UseManualTime();
BENCHMARK(job<saveInvoice>)
    ->Name("saveInvoice")
    ->Unit(benchmark::kMillisecond)
    ->Iterations(100)
    ->UseRealTime();
BENCHMARK(bare<saveInvoice>)
    ->Name("saveInvoiceBare")
    ->Unit(benchmark::kMillisecond)
    ->Iterations(100)
    ->UseManualTime();
BENCHMARK(openEditor)->Unit(benchmark::kMillisecond)->Iterations(20)->UseManualTime();
BENCHMARK(openLong<invoice>)
    ->Name("openLongInvoice")
    ->Unit(benchmark::kMillisecond)
    ->Iterations(20)
    ->UseManualTime();
BENCHMARK(openLong<creditNote>)
    ->Name("openLongCreditNote")
    ->Unit(benchmark::kMillisecond)
    ->Iterations(20)
    ->UseManualTime();
BENCHMARK(typeInLong<invoice>)
    ->Name("typeInLongInvoice")
    ->Unit(benchmark::kMillisecond)
    ->Iterations(20)
    ->UseManualTime();
BENCHMARK(typeInLong<creditNote>)
    ->Name("typeInLongCreditNote")
    ->Unit(benchmark::kMillisecond)
    ->Iterations(20)
    ->UseManualTime();
BENCHMARK(addLineToLongInvoice)->Unit(benchmark::kMillisecond)->Iterations(20)->UseManualTime();
BENCHMARK(saveLongInvoice)->Unit(benchmark::kMillisecond)->Iterations(20)->UseManualTime();
BENCHMARK(openPicker)->Unit(benchmark::kMillisecond)->Iterations(20)->UseManualTime();
BENCHMARK(chooseCustomer)->Unit(benchmark::kMillisecond)->Iterations(20)->UseManualTime();
BENCHMARK(typeCustomerName)->Unit(benchmark::kMillisecond)->Iterations(20)->UseManualTime();

} // namespace

int main(int argc, char **argv) {
    if (!qEnvironmentVariableIsSet("QT_QPA_PLATFORM"))
        qputenv("QT_QPA_PLATFORM", "offscreen");
    benchmark::Initialize(&argc, argv);
    const QApplication app(argc, argv);
    const QTemporaryDir folder;
    Folders::setRoot(folder.path());
    Theme::install();
    onFile([](Database &db) {
        fillSampleCompany(db, {.documents = many,
                               .now = QDateTime(QDate(2026, 11, 26), QTime(11, 42), Qt::UTC),
                               .products = many,
                               .customers = many});
    });
    benchmark::RunSpecifiedBenchmarks();
    return 0;
}
