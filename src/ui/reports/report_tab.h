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

/// Base of all report tabs: it scrolls, loads its data, shows the progress ring or the error in place of the
/// figures, and exports them.
class ReportTab : public QWidget {
public:
    /// Loads the tab unless its figures are up to date or being loaded.
    void open();
    void invalidate();

    Loader &loader() { return m_loader; }

protected:
    /// Functions that create the export of the shown figures. They run on another thread, so they must
    /// capture only values. Nothing is saved for an empty one.
    using MakeCsv = std::function<QString()>;
    using MakePdf = std::function<PdfDocument(const Letterhead &)>;

    explicit ReportTab(ReportsState &state);

    /// Loads the figures by calling `read`.
    virtual void load(ReportQuestion question) = 0;
    /// Call after a change of the tab's own choices.
    void reload();

    /// `job` gets the database and the question; `show` gets its result, with `asked()` set to that question.
    /// If the stored settings or rights have changed, the page reloads them and starts again.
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

    /// The amount as text for the screen.
    QString money(double amount) const { return m_asked.format().screenMoney(amount); }

    /// Adds a control above the figures, which stays visible while they load.
    void addChoice(QWidget *widget) { m_column->insertWidget(m_column->count() - 1, widget); }

    /// Adds a widget below the previous ones.
    template <class Widget>
    Widget *add(Widget *widget) {
        m_figures->insertWidget(m_figures->count() - 1, widget);
        return widget;
    }

    struct Export {
        /// The start of the suggested file name, such as "tax_report".
        QString name;
        std::function<MakeCsv()> csv;
        std::function<MakePdf()> pdf;
        /// Only if it differs from `name`.
        QString pdfName = {};
    };

    /// "Export CSV" and "Export PDF".
    QWidget *exportButtons(const Export &files);
    static MakeCsv csvOf(const ReportTable &table);
    MakePdf pdfOf(const ReportPaper &paper) const;

    ReportsState &m_state;

private:
    void take(const ReportQuestion &question);
    /// No token while the figures load or another export is running.
    ActionGuard::Token startExport();
    void saveCsv(const Export &files, const ActionGuard::Token &token);
    void savePdf(const Export &files, const ActionGuard::Token &token);
    /// Saves only if the user's rights are still those with which the figures were loaded.
    void save(const FileToSave &file, std::function<QByteArray(const Letterhead &)> bytes);
    void giveWayToNewSettings();

    Loader m_loader;
    ActionGuard m_exporting;
    ReportQuestion m_asked;
    bool m_upToDate = false;
    /// The time when the figures were loaded, for file names.
    qint64 m_stamp = 0;
    QVBoxLayout *m_column;
    QVBoxLayout *m_figures;
};
