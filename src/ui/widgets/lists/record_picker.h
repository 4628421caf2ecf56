#pragma once

#include "core/storage/jobs/loader.h"
#include "ui/widgets/controls/entry_list.h"
#include "ui/widgets/overlays/dialog_frame.h"

class LoadedView;
class SearchField;

/// A dialog that finds one record by a few letters of it. Enter takes the highlighted one.
class RecordPicker : public DialogFrame {
    Q_OBJECT

public:
    /// What was looked for last, so that the picker can open with it again.
    struct Search {
        QString text;
        /// The rows belong to this text.
        QString listed;
    };

    struct Texts {
        QString title;
        QString search;
        QString nothingFound;
    };

    /// Runs on the database's thread, so it captures by value.
    using Job = std::function<QList<ListEntry>(Database &db, const QString &text)>;

    RecordPicker(QWidget *asker, const Texts &texts, const Search &last, const EntryLook &look, Job job,
                 int pauseMilliseconds = 400);

Q_SIGNALS:
    /// The last search. Emitted however the dialog was closed.
    void left(const RecordPicker::Search &search);
    /// After it closed.
    void chosen(const QVariant &value);

protected:
    QRect place(const QSize &page) override;
    bool eventFilter(QObject *watched, QEvent *event) override;

private:
    void search(const QString &text);
    void choose(int index);

    Job m_job;
    Loader m_loader;
    SearchField *m_search;
    EntryList *m_list;
    LoadedView *m_view;
    QString m_nothingFound;
    /// The text that the rows belong to.
    std::optional<QString> m_listed;
    bool m_takesFirst = false;
    /// A letter came after the last arrow key.
    bool m_typedLast = false;
};
