#pragma once

#include <QLockFile>

/// The file beside a company's own in which a restore or a new company is made ready, before it takes the
/// place of the other. While this lives no other window touches it; afterwards it is gone.
class DraftFile {
public:
    /// Waits while another window restores the same company.
    explicit DraftFile(const QString &companyFile);
    ~DraftFile();

    QString path() const;

    /// Removes what killed programs have left.
    static void removeAbandoned();

private:
    const QString m_companyFile;
    QLockFile m_lock;
};
