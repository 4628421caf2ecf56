#pragma once

#include "core/storage/jobs/loader.h"
#include "ui/widgets/fields/choices/choice_field.h"

#include <QTimer>

/// Looks up records while somebody types, and offers what was found. Enter takes the first of them, also when
/// it comes before the answer, as from a barcode reader. The text stays until it is cleared.
class LookUpField : public ChoiceField {
    Q_OBJECT

public:
    /// Entries with a value can be chosen. It captures values alone.
    using Job = std::function<QList<ListEntry>(Database &db, const QString &typed)>;

    /// `job` is asked for before each search.
    LookUpField(const QString &hint, const QString &nothingFound, std::function<Job()> job);

    /// With the focus, and what was found last.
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
    /// The text that belongs to them.
    std::optional<QString> m_foundFor;
    bool m_takesFirst = false;
};
