/*
 * Hands out copies of sample companies from a folder of finished ones, making a company first if
 * it isn't there yet. The caller gets a copy to change at will, while the kept file stays as it
 * was made.
 */
#include "support/kept_company.h"

#include "core/storage/schema/company_file.h"
#include "core/text/app_date.h"

#include <QDir>
#include <QStandardPaths>
#include <QTemporaryDir>

void copyKeptCompany(SampleCompany company, const QString &path) {
    if (!company.now.isValid())
        company.now = QDateTime(QDate(2026, 11, 26), QTime(18, 30), Qt::UTC);
    AppDate::setNow(company.now);
    const QDir folder(qEnvironmentVariable(
        "QUORVANITE_SAMPLES",
        QStandardPaths::writableLocation(QStandardPaths::GenericCacheLocation) + "/quorvanite-samples"));
    // The name holds what tells one company from another, so different counts, seeds or days never
    // share a file.
    const QString kept = folder.filePath(QString("%1-documents-%2-products-%3-customers-%4-%5.db")
                                             .arg(company.documents)
                                             .arg(company.products)
                                             .arg(company.customers)
                                             .arg(company.seed)
                                             .arg(AppDate::dateKey(company.now)));
    if (!QFile::exists(kept)) {
        // It gets its name only when it is whole.
        folder.mkpath(".");
        // Made inside the same folder, so the rename stays on one file system and needn't copy.
        const QTemporaryDir making(folder.filePath("making"));
        // The database is a temporary that closes at the end of this statement, before the file is
        // renamed.
        fillSampleCompany(*openCompanyFile(making.filePath("company.db")), company);
        QFile::rename(making.filePath("company.db"), kept);
    }
    // QFile::copy doesn't overwrite: a file already at `path` ends the program.
    if (!QFile::copy(kept, path))
        qFatal("%s can't be copied to %s", qPrintable(kept), qPrintable(path));
}
