/*
 * Keeps a report tab's figures fresh and saves them as CSV or PDF. Opening a stale tab builds a
 * question from the shared state and hands it to the subclass, whose read stores that question and
 * the time just before the figures are shown. Exports work from this stored question, not from the
 * current choices, so a file matches the screen. Before a file is written, the stored settings are
 * compared with those of the question, and a difference makes the page start again instead of
 * saving.
 */
#include "ui/reports/report_tab.h"

#include "core/text/app_date.h"
#include "core/text/csv.h"
#include "documents/report_paper_pdf.h"
#include "ui/session/save_file.h"
#include "ui/widgets/cards/layouts.h"
#include "ui/widgets/cards/scroll_area.h"
#include "ui/widgets/overlays/app_error.h"
#include "ui/widgets/pages/loaded_view.h"

namespace {

constexpr int widest = 1600;

QVBoxLayout *columnIn(QWidget *widget, int margin) {
    auto *column = new QVBoxLayout(widget);
    column->setContentsMargins(margin, margin, margin, margin);
    column->setSpacing(Gap::controls);
    return column;
}

QString exportFailed(const QString &reason) {
    return AppLocalizations::of().invoiceMgmtExportFailedMessage(reason);
}

/// Shows the button as busy while the guard is active. The focus waits on the button's parent: a disabled
/// button would pass it on, and the page would scroll there.
void showBusy(Button *button, const ActionGuard &guard) {
    QWidget *row = button->parentWidget();
    if (button->hasFocus())
        row->setFocus();
    button->setBusy(true);
    // Gives the focus back only if it still waits on the row, so a user who has moved on in the
    // meantime isn't pulled back.
    const auto done = [button, row] {
        button->setBusy(false);
        if (row->hasFocus())
            button->setFocus();
    };
    // Must be connected while the guard is already active: the connection fires once, and the next
    // change has to be the end of the export. With the button as context, it also ends when the
    // button is deleted.
    QObject::connect(&guard, &ActionGuard::activeChanged, button, done, Qt::SingleShotConnection);
}

// The stamp keeps names of different loads apart: "tax_report", 1700000000000 and "csv" give
// "tax_report_1700000000000.csv".
FileToSave reportFile(const QString &title, const QString &name, qint64 stamp, const QString &extension) {
    return {.title = title,
            .suggestedName = QString("%1_%2.%3").arg(name).arg(stamp).arg(extension),
            .extension = extension,
            .messageStays = true,
            .failedMessage = exportFailed,
            .fallsBackToDocuments = true};
}

} // namespace

ReportTab::ReportTab(ReportsState &state) : m_state(state) {
    auto *figures = new QWidget;
    m_figures = columnIn(figures, 0);
    // Stays the last item. Later widgets are inserted before it, which keeps them at the top of a
    // tall page.
    m_figures->addStretch(1);

    auto *column = new QWidget;
    column->setMaximumWidth(widest);
    m_column = columnIn(column, Gap::cards);
    m_column->addWidget(new LoadedView(&m_loader, figures, AppLocalizations::of().authSomethingWentWrong()),
                        1);

    auto *page = new QWidget;
    auto *middle = new QHBoxLayout(page);
    middle->setContentsMargins(0, 0, 0, 0);
    middle->addWidget(column);
    columnIn(this, 0)->addWidget(new ScrollArea(page));
}

// A failed load counts as up to date too, since the flag is set when loading starts, so the
// failure is checked separately to let opening the tab try again.
void ReportTab::open() {
    if (!m_upToDate || m_loader.state() == Loader::State::Failed)
        reload();
}

void ReportTab::invalidate() {
    m_upToDate = false;
    // Hidden until the new figures are there, so that the old ones don't flash up when the tab is opened
    // again.
    if (!isVisible())
        m_figures->parentWidget()->hide();
}

void ReportTab::reload() {
    m_upToDate = true;
    // Read once, so that the period and the question's own date can't fall on different days
    // around midnight.
    const QDate today = AppDate::now().date();
    load({m_state.settings, periodOf(m_state.preset, m_state.custom, today), m_state.allCurrencies, today});
}

void ReportTab::take(const ReportQuestion &question) {
    m_asked = question;
    m_stamp = AppDate::now().toMSecsSinceEpoch();
}

QWidget *ReportTab::exportButtons(const Export &files) {
    const AppLocalizations &texts = AppLocalizations::of();
    auto *buttons = new QWidget;
    QHBoxLayout *row = columnsIn(buttons, Gap::tight);
    for (const auto &[label, save] :
         {std::pair(texts.reportsExportCsvLabel(), &ReportTab::saveCsv),
          std::pair(texts.customerMgmtExportPdfMenuLabel(), &ReportTab::savePdf)}) {
        auto *button = new Button(Button::Kind::Text, label, "download");
        button->setSmall();
        row->addWidget(button);
        // The handler keeps its own copy of the export functions, as it runs long after this
        // method has returned. Without a token nothing happens, not even the busy display.
        connect(button, &QPushButton::clicked, this, [this, button, files, save = save] {
            if (const ActionGuard::Token token = startExport()) {
                showBusy(button, m_exporting);
                (this->*save)(files, token);
            }
        });
    }
    return buttons;
}

ReportTab::MakeCsv ReportTab::csvOf(const ReportTable &table) {
    return [table] { return table.toCsv(); };
}

// Copies the paper and the branding choice out now, because the result runs on another thread and
// mustn't reach into the tab.
ReportTab::MakePdf ReportTab::pdfOf(const ReportPaper &paper) const {
    return [paper, branding = m_asked.settings.showBranding](const Letterhead &letterhead) {
        return drawReportPaper(letterhead, paper, branding);
    };
}

ActionGuard::Token ReportTab::startExport() {
    return m_loader.state() == Loader::State::Idle ? m_exporting.start() : nullptr;
}

// The outer function runs here at the click and collects the values; the inner one makes the text
// later. The unused token is captured so that it lives as long as the work, and an empty inner
// function saves nothing.
void ReportTab::saveCsv(const Export &files, const ActionGuard::Token &token) {
    if (const MakeCsv make = files.csv())
        save(reportFile(AppLocalizations::of().reportsSaveCsvReportTitle(), files.name, m_stamp, "csv"),
             [make, token](const Letterhead &) { return csvFile(make()); });
}

void ReportTab::savePdf(const Export &files, const ActionGuard::Token &token) {
    const QString name = files.pdfName.isEmpty() ? files.name : files.pdfName;
    // Created, drawn and destroyed on the background thread: even freeing a thousand pages would block the
    // window.
    if (const MakePdf make = files.pdf())
        save(reportFile(AppLocalizations::of().reportsSavePdfReportTitle(), name, m_stamp, "pdf"),
             [make, token](const Letterhead &letterhead) { return make(letterhead).toPdf(); });
}

// Rights and letterhead are read in the same job, so the letterhead is only fetched when the
// settings still match. An empty result means they have changed, while a failed read is reported
// like a failed export.
void ReportTab::save(const FileToSave &file, std::function<QByteArray(const Letterhead &)> bytes) {
    ask(
        this,
        [userId = m_state.userId, shown = m_asked.settings](Database &db) {
            return ReportSettings::read(db, userId) == shown ? std::optional(Letterhead::read(db))
                                                             : std::nullopt;
        },
        [this, file, bytes](const std::optional<Letterhead> &letterhead) {
            if (!letterhead)
                return giveWayToNewSettings();
            saveFile(this, file, [bytes, letterhead] { return bytes(*letterhead); });
        },
        [this](const Failure &failure) { AppError::show(this, exportFailed(failure.text)); });
}

// Hides the figures first, as they may show costs that the user may no longer see. The page's
// callback then reads the settings and reloads the tabs.
void ReportTab::giveWayToNewSettings() {
    m_figures->parentWidget()->hide();
    m_state.readSettings();
}
