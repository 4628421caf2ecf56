/*
 * Times how long an invoice takes from its records to the bytes of a PDF, for several lengths, two
 * formats and a hundred at once. Each has a bare partner that lays the document out once before
 * its loop, keeps the placed texts and then only paints them, so the distance between the two is
 * the cost of the layout and the rest. The records are made up in memory, so no company file is
 * needed. The application and the fonts have to be ready before the benchmarks run.
 */
#include "core/records/document_type.h"
#include "documents/pdf_font_service.h"
#include "documents/sales/invoice_pdf.h"
#include "support/bare_pdf.h"

#include <QGuiApplication>
#include <QThreadPool>

#include <benchmark/benchmark.h>

// Makes the file of an invoice from its records. The floor paints the same texts where they are known to
// stand.

namespace {

// Gives the same records for the same number of lines, so that a case and its floor draw the same
// invoice.
SalesDocument invoiceOf(int lines) {
    SalesDocument document;
    CompanyInfo &company = document.settings.companyInfo.emplace();
    company.name = "Blue Lotus Traders";
    company.address = "4 Market Road, Near Clock Tower, Pune 411001";
    company.phone = "+91 98765 43210";
    company.gstin = "27ABCDE1234F1Z5";
    document.settings.thankYouNote = "Thank you for your business!";
    document.settings.showRoundOff = true;

    Invoice &invoice = document.invoice;
    invoice.id = "00000407";
    invoice.type = DocumentType::invoice;
    invoice.date = QDateTime(QDate(2026, 11, 26), QTime(11, 42), Qt::UTC);
    invoice.taxRate = 0.18;
    invoice.customer.name = "Asha Kulkarni";
    invoice.customer.address = "12 Hill Street, Nashik 422001";
    for (int i = 0; i < lines; ++i) {
        InvoiceItem &item = invoice.items.emplace_back();
        item.product.name = QString("Cotton shirt number %1").arg(i);
        item.product.hsncode = "6109";
        item.product.price = 249.5 + i;
        item.quantity = i % 4 + 1;
    }
    return document;
}

// Covers the layout as well as the writing of the bytes. The size is handed back so that a caller
// can report it.
qsizetype draw(const SalesDocument &document) {
    return PDFService::generateInvoicePDFWithSettings(document).toPdf().size();
}

void drawInvoice(benchmark::State &state) {
    const SalesDocument document = invoiceOf(int(state.range(0)));
    qsizetype size = 0;
    for (auto _ : state)
        size = draw(document);
    state.counters["bytes"] = double(size);
}

void drawInvoiceBare(benchmark::State &state) {
    // Made before the loop, as the floor may not pay for the layout that it is compared with.
    const auto texts = PDFService::generateInvoicePDFWithSettings(invoiceOf(int(state.range(0)))).texts();
    for (auto _ : state)
        paintBare(texts);
}

SalesDocument inFormat(InvoiceTemplate layout, PageSize size, int lines, bool branding = true) {
    SalesDocument document = invoiceOf(lines);
    document.settings.invoiceTemplate = layout;
    document.settings.pageSize = size;
    document.settings.showInvoiceFooterBranding = branding;
    return document;
}

SalesDocument grid(int lines, bool branding = true) {
    return inFormat(InvoiceTemplate::gridClassic, PageSize::a4, lines, branding);
}

SalesDocument roll() {
    return inFormat(InvoiceTemplate::thermal, PageSize::thermal80, 30);
}

void drawFormat(benchmark::State &state, const SalesDocument &document) {
    for (auto _ : state)
        draw(document);
}

void drawFormatBare(benchmark::State &state, const SalesDocument &document) {
    // The paper is kept for its page size too: a roll differs from a sheet, and the floor has to
    // paint on the same size.
    const PdfDocument paper = PDFService::generateInvoicePDFWithSettings(document);
    const auto texts = paper.texts();
    for (auto _ : state)
        paintBare(texts, paper.pageLayout().pageSize());
}

// One round is a hundred tasks and ends when the last is done, so a round of 400 ms means 4 ms for
// each document. The pool lives across the rounds, which keeps its creation out of the time.
void onAllThreads(benchmark::State &state, const std::function<void()> &work) {
    QThreadPool pool;
    for (auto _ : state) {
        for (int i = 0; i < 100; ++i)
            pool.start(work);
        pool.waitForDone();
    }
}

void drawHundredInvoices(benchmark::State &state) {
    // The function owns the document, so the tasks read their invoice without a reference into
    // this call.
    onAllThreads(state, [document = invoiceOf(30)] { draw(document); });
}

void drawHundredInvoicesBare(benchmark::State &state) {
    const auto texts = PDFService::generateInvoicePDFWithSettings(invoiceOf(30)).texts();
    onAllThreads(state, [texts] { paintBare(texts); });
}

BENCHMARK(drawInvoice)->Arg(30)->Arg(100)->Arg(1000)->Unit(benchmark::kMillisecond);
BENCHMARK(drawInvoiceBare)->Arg(30)->Arg(100)->Arg(1000)->Unit(benchmark::kMillisecond);
// The argument is evaluated when the benchmark is called, ahead of its loop, so building the
// records isn't timed.
BENCHMARK_CAPTURE(drawFormat, grid, grid(30))->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(drawFormatBare, grid, grid(30))->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(drawFormat, roll, roll())->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(drawFormatBare, roll, roll())->Unit(benchmark::kMillisecond);
// With the branding a grid of several pages is laid out twice.
BENCHMARK_CAPTURE(drawFormat, gridTwice, grid(100))->Unit(benchmark::kMillisecond);
// The same 100 lines as in gridTwice without the branding, so the difference between the two shows
// what the second layout costs.
BENCHMARK_CAPTURE(drawFormat, gridOnce, grid(100, false))->Unit(benchmark::kMillisecond);
// Real time is needed, because the work happens on the threads of the pool while the calling
// thread mostly waits.
BENCHMARK(drawHundredInvoices)->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK(drawHundredInvoicesBare)->Unit(benchmark::kMillisecond)->UseRealTime();

} // namespace

int main(int argc, char **argv) {
    // Has to be set before the application is constructed, as Qt chooses its platform then. It
    // lets the benchmark run without a display.
    qputenv("QT_QPA_PLATFORM", "offscreen");
    const QGuiApplication app(argc, argv);
    // Comes after the application, which Qt's font database needs, and before the first document
    // is drawn.
    PdfFontService::loadTheme();
    benchmark::Initialize(&argc, argv);
    benchmark::RunSpecifiedBenchmarks();
}
