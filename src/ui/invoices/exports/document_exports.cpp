/*
 * Saves lists of documents as a CSV file or as PDFs in a folder or ZIP, chosen either by a range
 * or by ticks. A CSV is read and turned into bytes in one database job, and only then is the user
 * asked where to save it. For PDFs the documents are loaded first, then the target is chosen, and
 * a progress dialog accompanies the writing. Drafts are dropped from ticked documents before
 * either kind of export.
 */
#include "ui/invoices/exports/document_exports.h"

#include "core/company/settings_service.h"
#include "core/exchange/invoice_csv.h"
#include "core/sales/invoice_service.h"
#include "core/sales/stored_document.h"
#include "core/text/formatters.h"
#include "platform/platform.h"
#include "ui/invoices/exports/pdf_batch.h"
#include "ui/invoices/range_fields.h"
#include "ui/session/save_file.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/controls/segments.h"
#include "ui/widgets/controls/toggles.h"
#include "ui/widgets/fields/number_field.h"
#include "ui/widgets/overlays/choice_dialog.h"
#include "ui/widgets/overlays/progress_dialog.h"

namespace {

using Texts = AppLocalizations;
using Target = PdfBatch::Target;

// The limit for exports by filter, itself still allowed: 100 documents pass and 101 don't.
constexpr int mostPdfs = 100;

QString exportFailed(const QString &reason) {
    return Texts::of().invoiceMgmtExportFailedMessage(reason);
}

// Turns a text function into a failure handler for `ask`, so each export can word its failure in
// its own way.
FailureHandler complain(QWidget *page, PageWork::Describe describe) {
    return [=](const Failure &failure) { AppError::show(page, describe(failure.text)); };
}

// Changes the list in place. Callers pass their own copy, so the ticked documents of the page
// aren't affected.
void dropDrafts(QList<Invoice> &documents) {
    documents.removeIf([](const Invoice &document) { return document.isDraft; });
}

// The caller supplies `read`, which runs inside the job, so ranges and ticked documents share the
// rest of the way. `saved` gets the count and the path, because only saveFile learns the path.
void saveCsv(const PageWork &work, const QString &type, std::function<QList<Invoice>(Database &)> read,
             QString (*saved)(qsizetype count, const QString &path), PageWork::Describe failed) {
    // Without a token another action is still running, and the export is dropped without a
    // message.
    const ActionGuard::Token token = work.guard->start();
    if (!token)
        return;
    ask(
        work.page,
        [read, type](Database &db) {
            QList<Invoice> documents = read(db);
            // Counted first because the list is moved into the file on the next step and is of no
            // use afterwards.
            const qsizetype count = documents.size();
            // Only the bytes go to the window: destroying thousands of documents there would freeze it.
            return std::pair(count,
                             InvoiceCsv::file(std::move(documents), type,
                                              SettingsService::getSetting(db, SettingKey::showGstFields)));
        },
        [=, page = work.page](const std::pair<qsizetype, QByteArray> &file) {
            // The last lambda captures the token without using it. That keeps the guard taken
            // while the user chooses a path, so no second action can start in between.
            saveFile(page,
                     {.title = "Save " + type + " CSV",
                      .suggestedName = InvoiceCsv::suggestedName(type),
                      .extension = "csv",
                      .savedMessage =
                          [saved, count = file.first](const QString &path) { return saved(count, path); },
                      .green = true,
                      .failedMessage = failed,
                      .opens = true},
                     [bytes = file.second, token] { return bytes; });
        },
        complain(work.page, failed));
}

// Defines what happens once a path is known and then asks for one, a file name for a ZIP or a
// folder otherwise.
void savePdfs(const PageWork &work, const QList<Invoice> &documents, Target target,
              PageWork::Describe failed) {
    const Texts &texts = Texts::of();
    const bool zip = target == Target::Zip;
    // Also used for a folder, where only the parts that announce the result matter and the
    // suggested name goes unused.
    const FileToSave file{
        .title = texts.invoiceMgmtSaveZipDialogTitle(),
        .suggestedName = "invoices_" + AppDate::dateKey(AppDate::now()).remove('-') + ".zip",
        .extension = "zip",
        .savedMessage = [&texts](const QString &path) { return texts.invoiceMgmtSavedToMessage(path); },
        .green = true,
        .failedMessage = failed,
        .opens = true};
    // Captures by value, since it runs after savePdfs has returned, when the user has picked a
    // place.
    const auto write = [=, &texts, page = work.page](const QString &path) {
        auto *dialog = new ProgressDialog(
            page, zip ? texts.invoiceMgmtCreatingZipLabel() : texts.invoiceMgmtGeneratingPdfsLabel(),
            texts.invoiceMgmtProcessingPdfsMessage(documents.size()), int(documents.size()));
        dialog->setIcon(zip ? "folder_zip" : "picture_as_pdf", Tone::Amber);
        dialog->open();
        // The progress dialog stays open until one of the two ends is reached. Success closes it
        // through `closing`. The failure handler takes an argument, so it closes the dialog by
        // hand and then shows the error on the page.
        writePdfs(dialog, {.documents = documents,
                           .target = target,
                           .path = path,
                           .progressed = [dialog](int done) { dialog->setDone(done); },
                           .finished = dialog->closing([=] { announceSaved(page, file, path); }),
                           .failed =
                               [=](const Failure &failure) {
                                   dialog->close();
                                   AppError::show(page, failed(failure.text));
                               }});
    };
    if (zip)
        return askWhereToSave(work.page, file, write);
    Platform::instance().chooseFolder(work.page, texts.invoiceMgmtChooseFolderDialogTitle(),
                                      [write](const FileChoice &choice) {
                                          // A cancelled choice counts as false, so nothing is
                                          // written and no message appears.
                                          if (choice)
                                              write(choice.path);
                                      });
}

/// Counts again, since documents may have been added or deleted since the dialog counted them.
void saveRange(const PageWork &work, const InvoiceExportRange &range, Target target) {
    // Counting and loading share one job. Above the limit the documents aren't loaded: 250 matches
    // return the count 250 with an empty list.
    const auto read = [range](Database &db) {
        const int count = InvoiceService::countInvoicesForExport(db, range);
        return std::pair(count, count > mostPdfs ? QList<Invoice>()
                                                 : InvoiceService::getInvoicesForExport(db, range));
    };
    const auto save = [=](const std::pair<int, QList<Invoice>> &found) {
        const Texts &texts = Texts::of();
        // Has to come before the test for an empty list, because too many matches also arrive with
        // an empty list and would be reported as none.
        if (found.first > mostPdfs)
            AppError::show(work.page, texts.invoiceMgmtFilterExceedsLimitMessage(found.first, mostPdfs));
        else if (found.second.isEmpty())
            AppError::show(work.page, texts.invoiceMgmtNoInvoicesForFilterMessage());
        else
            savePdfs(work, found.second, target, exportFailed);
    };
    ask(work.page, read, save, complain(work.page, exportFailed));
}

/// Saving is possible only after the matching documents have been counted.
class PdfFilterDialog : public DialogFrame {
public:
    // Puts the fields together and ends with `forget`, so both save buttons start disabled.
    // Changing the mode or a field leads back to that state, and only a count within the limit
    // enables them.
    PdfFilterDialog(const PageWork &work, const QString &type)
        : DialogFrame(work.page, Texts::of().invoiceMgmtDownloadByFilterTitle(), 520), m_type(type) {
        const Texts &texts = Texts::of();
        setIcon("filter_list", Tone::Blue);
        auto *mode = new Segments(
            texts.invoiceMgmtDownloadByFilterTitle(),
            {{texts.invoiceMgmtByDateLabel(), false}, {texts.invoiceMgmtByInvoiceNumberLabel(), true}});
        mode->setCurrentIndex(0);
        m_numbers = new NumberRangeFields(texts.invoiceMgmtFromInvoiceNumberLabel(),
                                          texts.invoiceMgmtToInvoiceNumberLabel());
        // Whether this widget is hidden is the only record of the mode, and `range` reads it from
        // there.
        m_numbers->hide();
        m_check = new Button(Button::Kind::Outlined, texts.invoiceMgmtCheckCountLabel(), "search");
        m_limit = (new Label(texts.invoiceMgmtMaxPdfsPerDownloadMessage(mostPdfs), Text::Small,
                             Weight::Regular, Tone::Red))
                      ->wrapped();
        auto *counted = new QHBoxLayout;
        counted->addWidget(m_check);
        counted->addWidget(m_count->wrapped(), 1);
        content()->addWidget(mode);
        content()->addWidget(m_dates);
        content()->addWidget(m_numbers);
        content()->addLayout(counted);
        content()->addWidget(m_limit);

        addButton(Button::Kind::Outlined, texts.commonCancelLabel());
        // Makes the handler for one save button. It calls saveRange, which counts again and loads
        // the documents, so the number shown here is never relied on for the export.
        const auto to = [=, this](Target target) {
            return closing([=, this] { saveRange(work, range(), target); });
        };
        m_saves = {
            addButton(Button::Kind::Outlined, texts.invoiceMgmtSaveToFolderLabel(), to(Target::Folder)),
            addButton(Button::Kind::Filled, texts.invoiceMgmtSaveAsZipLabel(), to(Target::Zip))};
        m_saves[0]->setIcon("folder_open");
        m_saves[1]->setIcon("folder_zip");

        // Dates and numbers keep their values when the mode changes, but the count belonged to the
        // other range and is dropped.
        connect(mode, &Segments::chosen, this, [this](const QVariant &byNumber) {
            m_dates->setHidden(byNumber.toBool());
            m_numbers->setVisible(byNumber.toBool());
            forget();
        });
        connect(m_dates, &RangeFields::changed, this, &PdfFilterDialog::forget);
        connect(m_numbers, &RangeFields::changed, this, &PdfFilterDialog::forget);
        connect(m_check, &Button::clicked, this, &PdfFilterDialog::count);
        forget();
    }

private:
    InvoiceExportRange range() const {
        // isHidden tells whether the widget itself was hidden. isVisible would also be false once
        // the dialog has closed and would then choose the dates by mistake. Only the fields of the
        // current mode are filled in.
        if (m_numbers->isHidden())
            return {.type = m_type, .fromDate = m_dates->from(), .toDate = m_dates->to()};
        return {.type = m_type, .fromNumber = m_numbers->from(), .toNumber = m_numbers->to()};
    }

    // Clears the count shown and, by raising m_changes, makes the answer of a count still running
    // out of date.
    void forget() {
        ++m_changes;
        showCount(std::nullopt);
    }

    // Counts in a job and shows the result only if the range is still the same. Invalid numbers
    // end it before the button turns busy.
    void count() {
        if (!areNumbersRight(this))
            return;
        m_check->setBusy(true);
        ask(
            this,
            [asked = range()](Database &db) { return InvoiceService::countInvoicesForExport(db, asked); },
            [this, changes = m_changes](int count) {
                m_check->setBusy(false);
                // If the count began at change 3 and the user then edits a date, m_changes is 4
                // and the late answer is ignored. The button has to be released in either case, so
                // that comes first.
                if (changes == m_changes)
                    showCount(count);
            },
            [this](const Failure &failure) {
                m_check->setBusy(false);
                AppError::show(this, failure.text);
            });
    }

    // Sets the text, its colour, the limit notice and the save buttons from one value, so they
    // can't disagree. No value means not counted yet and shows no text.
    void showCount(std::optional<int> count) {
        const Texts &texts = Texts::of();
        // An optional without a value compares as less than any number, so both tests are false
        // for it. 0 gives the grey text for no matches, 1 to 100 green and 101 red.
        const bool tooMany = count > mostPdfs;
        const bool fits = count > 0 && !tooMany;
        m_count->setText(!count    ? QString()
                         : tooMany ? texts.invoiceMgmtInvoicesExceedLimitMessage(*count, mostPdfs)
                         : fits    ? texts.invoiceMgmtInvoicesMatchMessage(*count)
                                   : texts.invoiceMgmtNoInvoicesForFilterMessage());
        m_count->setShade(fits ? Tone::Green : tooMany ? Tone::Red : Tone::Grey);
        m_limit->setVisible(tooMany);
        for (Button *save : m_saves)
            save->setEnabled(fits);
    }

    const QString m_type;
    DateRangeFields *m_dates = new DateRangeFields(AppFormatters::datePattern());
    NumberRangeFields *m_numbers;
    Button *m_check;
    Label *m_count = new Label({}, Text::Body, Weight::Bold);
    Label *m_limit;
    QList<Button *> m_saves;
    // Counts the edits, so that an answer can be matched to the range it was asked for.
    int m_changes = 0;
};

} // namespace

// Offers one range of dates or everything. Nothing is counted first, since the limit applies to
// PDFs only.
void DocumentExports::askForCsv(const PageWork &work, const QString &type, const QString &datePattern) {
    const Texts &texts = Texts::of();
    auto *dialog = new DialogFrame(work.page, texts.invoiceMgmtExportToCsvTitle(type + 's'), 440);
    dialog->setIcon("download", Tone::Blue);
    auto *all = new CheckBox(texts.invoiceMgmtExportAllRecordsLabel());
    auto *heading = (new Label(texts.invoiceMgmtFilterByDateRangeLabel()))->wrapped();
    auto *dates = new DateRangeFields(datePattern);
    auto *wrong =
        (new Label(texts.invoiceMgmtDateRangeInvalidMessage(), Text::Small, Weight::Regular, Tone::Red))
            ->wrapped();
    for (QWidget *part : QList<QWidget *>{all, heading, dates, wrong})
        dialog->content()->addWidget(part);
    dialog->addButton(Button::Kind::Outlined, texts.commonCancelLabel());
    Button *start = dialog->addButton(Button::Kind::Filled, texts.actionExport(), dialog->closing([=] {
        // With the box for all records ticked, both dates have been cleared, so the same range
        // without ends covers everything and needs no case of its own.
        const InvoiceExportRange range{.type = type, .fromDate = dates->from(), .toDate = dates->to()};
        saveCsv(
            work, type, [range](Database &db) { return InvoiceService::getInvoicesForExport(db, range); },
            [](qsizetype count, const QString &path) {
                return Texts::of().invoiceMgmtExportedRecordsMessage(count, path);
            },
            exportFailed);
    }));
    start->setIcon("download");
    // Brings the dialog in line with its fields after each change: it clears and disables the
    // dates when all records are wanted, and blocks the export while the end lies before the
    // start.
    const auto follow = [=] {
        if (all->isChecked())
            dates->setRange({}, {});
        heading->setDisabled(all->isChecked());
        dates->setDisabled(all->isChecked());
        // The first test is needed because a missing end would compare as earlier than a start. A
        // range with an open end is therefore allowed.
        const bool backwards = dates->to() && dates->to() < dates->from();
        wrong->setVisible(backwards);
        start->setDisabled(backwards);
    };
    QObject::connect(all, &CheckBox::toggled, dialog, follow);
    QObject::connect(dates, &RangeFields::changed, dialog, follow);
    // Run once by hand, as no signal has come yet and the warning would otherwise be visible from
    // the start.
    follow();
    dialog->open();
}

void DocumentExports::askForPdfs(const PageWork &work, const QString &type) {
    (new PdfFilterDialog(work, type))->open();
}

// If only drafts were ticked, nothing is left and the export ends without a message.
void DocumentExports::tickedAsCsv(const PageWork &work, const QString &type, QList<Invoice> ticked) {
    dropDrafts(ticked);
    if (!ticked.isEmpty())
        saveCsv(
            work, type,
            [ticked](Database &db) {
                QList<Invoice> stored;
                // Exports the stored state and not the copies held by the list. If one document
                // can't be found, the whole job fails and no file is offered.
                for (const Invoice &document : ticked)
                    stored.append(StoredDocument::require(db, document));
                return stored;
            },
            [](qsizetype count, const QString &) {
                // The path is ignored here: this message gives only the count, unlike the one for
                // a range.
                return Texts::of().invoiceMgmtBulkExportedCsvMessage(count);
            },
            [](const QString &reason) { return Texts::of().invoiceMgmtCsvExportFailedMessage(reason); });
}

void DocumentExports::tickedAsPdfs(const PageWork &work, QList<Invoice> ticked) {
    dropDrafts(ticked);
    if (ticked.isEmpty())
        return;
    const Texts &texts = Texts::of();
    // The outer lambda is used only within this function and may capture by reference. The inner
    // one runs after the user's choice, so it holds copies of the work, the documents and the
    // target.
    const auto to = [&](Target target) {
        return [=] {
            savePdfs(work, ticked, target, [](const QString &reason) {
                return Texts::of().invoiceMgmtPdfExportFailedMessage(reason);
            });
        };
    };
    // The cancel button has no action, so choosing it starts nothing. The number shown leaves out
    // drafts, which were dropped above.
    askToChoose(
        work.page, texts.invoiceMgmtDownloadPdfsTitle(),
        texts.invoiceMgmtSavePdfsPromptMessage(ticked.size()),
        {{Button::Kind::Outlined, texts.commonCancelLabel()},
         {Button::Kind::Outlined, texts.invoiceMgmtSaveToFolderLabel(), to(Target::Folder), "folder_open"},
         {Button::Kind::Filled, texts.invoiceMgmtSaveAsZipLabel(), to(Target::Zip), "folder_zip"}});
}
