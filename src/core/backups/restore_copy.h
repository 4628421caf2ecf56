#pragma once

#include <QLockFile>

/// The copy beside a company's file on which a restore works. While this lives no other window touches it;
/// afterwards it is gone.
class RestoreCopy {
public:
    /// Waits while another window restores the same company.
    explicit RestoreCopy(const QString &companyFile);
    ~RestoreCopy();

    QString path() const;

    /// Removes the copies that killed programs have left.
    static void removeAbandoned();

private:
    const QString m_companyFile;
    QLockFile m_lock;
};
