/*
 * Measures two bulk jobs against their bare counterparts: writing a hundred invoices as PDFs into
 * a ZIP file, and importing 500 products from CSV. The export is also watched for its peak memory
 * and for how long it holds the window. The bare ZIP paints texts that were laid out beforehand,
 * and the bare import runs one prepared insert. Import runs are rolled back, so they all meet the
 * same catalogue.
 */
#include "core/exchange/product_csv.h"
#include "core/products/product_service.h"
#include "core/records/document_type.h"
#include "core/records/new_id.h"
#include "core/sales/invoice_service.h"
#include "core/storage/disk/files.h"
#include "core/storage/disk/zip_writer.h"
#include "documents/sales/document_context.h"
#include "documents/sales/invoice_pdf.h"
#include "support/bare_pdf.h"
#include "support/floor.h"
#include "support/program.h"
#include "ui/invoices/exports/pdf_batch.h"

#include <QTemporaryDir>
#include <QThreadPool>

// A hundred PDFs into a ZIP file, and 500 products into a catalogue of 100,000.

namespace {

QList<Invoice> firstInvoices(int count) {
    QList<Invoice> invoices;
    onFile([&](Database &db) {
        // The company needs at least `count` invoices, because QList::first may not be asked for
        // more than there are.
        invoices = InvoiceService::getInvoicesForExport(db, {.type = DocumentType::invoice}).first(count);
    });
    return invoices;
}

void exportZip(const QList<Invoice> &invoices) {
    const QTemporaryDir folder;
    // Owner of the export, which goes on after writePdfs returns. It and the folder have to live
    // until settle() below is through.
    QObject asker;
    writePdfs(&asker, {invoices, PdfBatch::Target::Zip, folder.filePath("all.zip"), [](int) {}, [] {},
                       [](const Failure &failure) { qFatal("%s", qPrintable(failure.text)); }});
    settle();
}

// It has to run first.
void zipMemory(benchmark::State &state) {
    const QList<Invoice> invoices = firstInvoices(100);
    for (auto _ : state) {
        exportZip(invoices.first(10));
        // Ten PDFs first raise the peak by what any export costs. The ratio then shows the growth
        // with the number: 80 MB after ten and 100 MB after a hundred give 1.25.
        const double few = state.counters["MB for 10"] = peakMegabytes();
        state.counters["gap ms"] = 1000 * longestGap([&] { exportZip(invoices); });
        state.counters["ratio"] = peakMegabytes() / few;
    }
}

void zipTime(benchmark::State &state) {
    const QList<Invoice> invoices = firstInvoices(100);
    // Laid out once before the measuring, so that the floor only paints, writes and packs.
    QList<QList<PdfDocument::Text>> texts;
    onFile([&](Database &db) {
        for (const Invoice &invoice : invoices)
            texts.append(
                PDFService::generateInvoicePDFWithSettings(SalesDocument::read(db, invoice)).texts());
    });
    QThreadPool pool;
    const auto bare = [&] {
        const QTemporaryDir folder;
        QList<ZipEntry> entries;
        for (const auto &document : texts) {
            // The size before the append serves as the name, which gives 0, 1, 2 and so on without
            // a repeat.
            const QString name = QString::number(entries.size());
            entries.append({name, folder.filePath(name)});
            // The task owns its path, as the next append may move the entries while it runs.
            pool.start([document, path = entries.last().path] { Files::write(path, paintBare(document)); });
        }
        // The files have to be complete before they are packed.
        pool.waitForDone();
        writeZip(folder.filePath("all.zip"), entries);
    };
    measureInTurns(
        state, [&] { return processorSecondsOf(bare); },
        [&] { return processorSecondsOf([&] { exportZip(invoices); }); });
}

/// What `work` writes is taken back.
double secondsInTransaction(Database &db, const std::function<void()> &work) {
    // A type of its own, so that the catch below takes only this exception and a real error still
    // gets out.
    struct TakenBack {};
    double seconds = 0;
    try {
        db.transaction([&] {
            // Measured inside the transaction, so neither its start nor the rollback counts.
            seconds = processorSecondsOf(work);
            throw TakenBack();
        });
    } catch (const TakenBack &) {
    }
    return seconds;
}

// Inserts products with one statement that is prepared once. For "New" and 7 it stores "New
// article 7" with the quick code "New7".
void insertBare(Database &db, const QString &prefix, int count) {
    sqlite3_stmt *insert = nullptr;
    sqlite3_prepare_v2(
        db.handle(),
        "INSERT INTO products (id, name, description, price, stock, hsncode, tax_rate, quick_code) "
        "VALUES (?1, ?2 || ' article ' || ?3, '', 10, 5, '', 0, ?2 || ?3)",
        -1, &insert, nullptr);
    for (int number = 0; number < count; ++number) {
        // SQLITE_TRANSIENT makes SQLite copy the text at once. The buffer of qPrintable is gone at
        // the end of the line, before the step reads it.
        sqlite3_bind_text(insert, 1, qPrintable(newId()), -1, SQLITE_TRANSIENT);
        sqlite3_bind_text(insert, 2, qPrintable(prefix), -1, SQLITE_TRANSIENT);
        sqlite3_bind_int(insert, 3, number);
        if (sqlite3_step(insert) != SQLITE_DONE)
            qFatal("%s", sqlite3_errmsg(db.handle()));
        // A statement that has run must be reset before it can take new values.
        sqlite3_reset(insert);
    }
    sqlite3_finalize(insert);
}

void importProducts(benchmark::State &state) {
    // The rows match those of insertBare for "New", such as "New article 7,10,5,New7", so both
    // sides store the same names, prices, stocks and codes.
    QByteArray file = "name,price,stock,quick_code";
    for (int number = 0; number < 500; ++number)
        file += QString("\nNew article %1,10,5,New%1").arg(number).toUtf8();
    onFile([&](Database &db) {
        // Stored for good, outside secondsInTransaction, so that the catalogue stays full for all
        // runs that follow.
        db.transaction([&] { insertBare(db, "Old", 100'000); });
        const Floor names = floorOf(db, {"SELECT name FROM products"});
        const auto import = [&] {
            ProductCsv::check(db, CsvTable(file, ProductCsv::format()), {}).write(db, {});
        };
        measureInTurns(
            state,
            [&] { return names.run() + secondsInTransaction(db, [&] { insertBare(db, "New", 500); }); },
            [&] { return secondsInTransaction(db, import); });
    });
}

BENCHMARK(zipMemory)->Iterations(1)->Unit(benchmark::kMillisecond);
BENCHMARK(zipTime)->Apply(fewRuns);
BENCHMARK(importProducts)->Apply(fewRuns);

} // namespace

int main(int argc, char **argv) {
    return runBenchmarksIn({.documents = 300}, argc, argv);
}
