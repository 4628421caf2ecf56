#pragma once

#include "core/company/company_registry_service.h"

/// Makes, renames and deletes companies. `actorId` is who is signed in; a no is a `Refusal`.
namespace CompanyAdministration {

struct NewCompany {
    QString name;
    /// Of its first administrator.
    QString username;
    QString password;
};

/// Whatever the letter case and the blanks around it.
bool isNameTaken(const QList<CompanyProfile> &companies, const QString &name);

/// Switches to it when it is complete. After a failure nothing of it is left.
void createCompany(DatabaseHelper &helper, const NewCompany &company);

/// In its details and in the list of companies.
void renameOpenCompany(Database &db, const QString &actorId, const QString &name);

/// Switches to the first of the others before, and stays there even when the deletion fails.
void deleteOpenCompany(DatabaseHelper &helper, const QString &actorId);

} // namespace CompanyAdministration
