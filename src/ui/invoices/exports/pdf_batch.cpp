/*
 * Saves invoices as PDFs with several chains of jobs running side by side. A chain reads one
 * document, draws and saves it in the background, then comes back to take the next; the chains
 * share the counters of one Run object. After the last drawing the batch is finished, or, for a
 * ZIP target, the files are first packed from a temporary folder. The first failure ends the
 * batch.
 */
#include "ui/invoices/exports/pdf_batch.h"

#include "core/sales/stored_document.h"
#include "core/storage/disk/zip_writer.h"
#include "core/storage/jobs/ask.h"
#include "documents/sales/document_context.h"
#include "documents/sales/invoice_pdf.h"

#include <QDir>
#include <QTemporaryDir>
#include <QThread>

namespace {

/// Kept alive only by the callbacks of its jobs, so it is used and destroyed on the window's thread alone.
class Run : public std::enable_shared_from_this<Run> {
public:
    Run(QObject *asker, PdfBatch batch)
        : m_asker(asker), m_batch(std::move(batch)), m_names(pdfFileNames(m_batch.documents)) {
        // The PDFs of a ZIP file are written to a temporary folder first.
        if (m_batch.target == PdfBatch::Target::Zip)
            m_temporary = std::make_shared<QTemporaryDir>();
    }

    void start() {
        ask(
            m_asker, &PDFService::fetchPdfSettings,
            [run = shared_from_this()](const PdfGenerationSettings &settings) {
                run->m_settings = settings;
                // Starts one chain per core. With 8 cores and 3 documents, the last 5 calls return
                // at once because m_begun has reached 3.
                for (int core = 0; core < QThread::idealThreadCount(); ++core)
                    run->readNext();
            },
            stop());
    }

private:
    FailureHandler stop() {
        // Several chains can fail, but std::exchange lets only the first failure through.
        return [run = shared_from_this()](const Failure &failure) {
            if (!std::exchange(run->m_failed, true))
                run->m_batch.failed(failure);
        };
    }

    // For a ZIP target m_batch.path names the ZIP file itself, so the PDFs need another folder.
    QDir folder() const { return m_temporary ? m_temporary->path() : m_batch.path; }

    void readNext() {
        if (m_failed || m_begun == m_names.size())
            return;
        const int index = m_begun++;
        ask(
            m_asker,
            [document = m_batch.documents[index], settings = m_settings](Database &db) {
                return SalesDocument::read(db, StoredDocument::require(db, document), settings);
            },
            [run = shared_from_this(), index](const SalesDocument &document) { run->draw(document, index); },
            stop());
    }

    void draw(const SalesDocument &document, int index) {
        inBackground(
            m_asker,
            [document, folder = folder(), name = m_names[index], temporary = m_temporary] {
                if (temporary && !temporary->isValid())
                    throw std::runtime_error(temporary->errorString().toStdString());
                folder.mkpath(".");
                PDFService::generateInvoicePDFWithSettings(document).save(folder.filePath(name));
            },
            [run = shared_from_this()] { run->goOn(); }, stop());
    }

    // Drawings already under way when another job failed still arrive here and must not report
    // progress. m_done counts saved documents, so just one call sees it reach the total and
    // finishes the batch.
    void goOn() {
        if (m_failed)
            return;
        m_batch.progressed(++m_done);
        if (m_done < m_names.size())
            return readNext();
        if (!m_temporary)
            return m_batch.finished();
        QList<ZipEntry> entries;
        for (const QString &name : m_names)
            entries.append({name, folder().filePath(name)});
        // The job holds m_temporary without using it: QTemporaryDir deletes its folder on
        // destruction, and writeZip still reads from there even if the Run is gone.
        inBackground(
            m_asker, [path = m_batch.path, entries, temporary = m_temporary] { writeZip(path, entries); },
            [run = shared_from_this()] { run->m_batch.finished(); }, stop());
    }

    QObject *const m_asker;
    // Must be declared before m_names, which is built from its documents.
    const PdfBatch m_batch;
    const QStringList m_names;
    std::shared_ptr<QTemporaryDir> m_temporary;
    PdfGenerationSettings m_settings;
    int m_begun = 0;
    int m_done = 0;
    bool m_failed = false;
};

} // namespace

void writePdfs(QObject *asker, PdfBatch batch) {
    std::make_shared<Run>(asker, std::move(batch))->start();
}

QStringList pdfFileNames(const QList<Invoice> &documents) {
    QHash<QString, int> used;
    QStringList names;
    for (const Invoice &document : documents) {
        // "A.pdf" and "a.pdf" share one lower-case key, so the second becomes "a (2).pdf".
        QString name = PDFService::buildPdfFilename(document);
        // File names on Windows are case-insensitive.
        if (const int times = ++used[name.toLower()]; times > 1)
            name.insert(name.lastIndexOf('.'), QString(" (%1)").arg(times));
        names.append(name);
    }
    return names;
}
