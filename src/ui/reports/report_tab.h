#pragma once

#include "core/reports/tables/report_table.h"
#include "core/storage/jobs/action_guard.h"
#include "core/storage/jobs/loader.h"
#include "documents/kit/pdf_document.h"
#include "documents/letterhead.h"
#include "ui/reports/reports_state.h"

#include <QBoxLayout>
#include <QWidget>

struct FileToSave;

/// What every report tab does: it scrolls, loads its one answer, shows the ring or the failure in place of
/// its figures, and saves them.
class ReportTab : public QWidget {
public:
    /// Loads it, unless its figures are up to date or on their way.
    void open();
    void invalidate();

    Loader &loader() { return m_loader; }

protected:
    /// How the file of the figures that are shown is made. The functions run on another thread, so they
    /// capture values alone; an empty one saves nothing.
    using MakeCsv = std::function<QString()>;
    using MakePdf = std::function<PdfDocument(const Letterhead &)>;

    explicit ReportTab(ReportsState &state);

    /// Asks through `read`.
    virtual void load(ReportQuestion question) = 0;
    /// After a choice of the tab's own.
    void reload();

    /// `job` gets the database and the question; `show` gets its answer, and `asked()` is that question then.
    /// When the stored settings or rights are others by now, the page starts again with those.
    template <class Job, class Show>
    void read(const ReportQuestion &question, Job job, Show show) {
        using Answer = std::optional<std::invoke_result_t<Job, Database &, const ReportQuestion &>>;
        m_loader.load(
            [question, job, userId = m_state.userId](Database &db) {
                return ReportSettings::read(db, userId) == question.settings ? Answer(job(db, question))
                                                                             : Answer();
            },
            [this, question, show](const Answer &answer) {
                if (!answer)
                    return giveWayToNewSettings();
                take(question);
                show(*answer);
            });
    }

    const ReportQuestion &asked() const { return m_asked; }

    /// As the screen writes it.
    QString money(double amount) const { return m_asked.format().screenMoney(amount); }

    /// Above the figures; it stays while they load.
    void addChoice(QWidget *widget) { m_column->insertWidget(m_column->count() - 1, widget); }

    /// Below the figures added so far.
    template <class Widget>
    Widget *add(Widget *widget) {
        m_figures->insertWidget(m_figures->count() - 1, widget);
        return widget;
    }

    struct Export {
        /// What the suggested name begins with: "tax_report".
        QString name;
        std::function<MakeCsv()> csv;
        std::function<MakePdf()> pdf;
        /// Where it differs from `name`.
        QString pdfName = {};
    };

    /// "Export CSV" and "Export PDF".
    QWidget *exportButtons(const Export &files);
    static MakeCsv csvOf(const ReportTable &table);
    MakePdf pdfOf(const ReportPaper &paper) const;

    ReportsState &m_state;

private:
    void take(const ReportQuestion &question);
    /// Nothing while the figures load or another file is on its way.
    ActionGuard::Token startExport();
    void saveCsv(const Export &files, const ActionGuard::Token &token);
    void savePdf(const Export &files, const ActionGuard::Token &token);
    /// Only when the stored rights are still those that the figures were shown with.
    void save(const FileToSave &file, std::function<QByteArray(const Letterhead &)> bytes);
    void giveWayToNewSettings();

    Loader m_loader;
    ActionGuard m_exporting;
    ReportQuestion m_asked;
    bool m_upToDate = false;
    /// When the figures came, for the names of files.
    qint64 m_stamp = 0;
    QVBoxLayout *m_column;
    QVBoxLayout *m_figures;
};
