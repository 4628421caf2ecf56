#pragma once

#include "core/storage/jobs/loader.h"
#include "ui/widgets/fields/choices/choice_field.h"

#include <QTimer>

/// Looks up records while somebody types, and offers what was found. Enter takes the first one, even when it
/// is pressed before the answer has come, as by a barcode reader. The text stays until it is cleared.
class LookUpField : public ChoiceField {
    Q_OBJECT

public:
    /// Entries with a value can be chosen. Runs on the database's thread, so it captures by value.
    using Job = std::function<QList<ListEntry>(Database &db, const QString &typed)>;

    /// `job` is called before each search and returns what to run.
    LookUpField(const QString &hint, const QString &nothingFound, std::function<Job()> job);

    /// Takes the focus, scrolls into view and shows the last results again.
    void resume();

protected:
    bool eventFilter(QObject *watched, QEvent *event) override;

private:
    void typed();
    void lookUp();
    void showFound();
    void showFailure();

    std::function<Job()> m_job;
    QString m_nothingFound;
    QTimer m_pause;
    Loader *m_loader;
    QList<ListEntry> m_found;
    /// The text that `m_found` was found for.
    std::optional<QString> m_foundFor;
    bool m_takesFirst = false;
};
