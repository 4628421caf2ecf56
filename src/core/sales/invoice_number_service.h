#pragma once

#include "core/records/enumerations.h"
#include "core/records/user.h"
#include "core/storage/failure.h"
#include "core/text/app_date.h"

#include <QDateTime>

struct Invoice;

/// Ids and numbers of new documents. Nothing is reserved: the document must be written in the same job.
namespace InvoiceService {

/// One sequence for all types: "00000012".
QString generateNextId(Database &db);
/// One sequence for each type, which steps over numbers that users typed.
QString generateNextInvoiceNumber(Database &db, const QString &type);

} // namespace InvoiceService

/// Why a typed number is refused.
enum class InvoiceNumberIssue { empty, invalidCharacters, tooLong, duplicate };

/// The user may not change numbers.
struct InvoiceNumberPermissionException : Refusal {
    InvoiceNumberPermissionException() : Refusal("You may not change document numbers") {}
};

/// The reason has fewer than 3 characters.
struct InvoiceNumberReasonException : Refusal {
    InvoiceNumberReasonException() : Refusal("A reason is needed") {}
};

/// The password is not that of an administrator.
struct InvoiceNumberPasswordException : Refusal {
    InvoiceNumberPasswordException() : Refusal("Incorrect password") {}
};

struct InvoiceNumberValidationException : Refusal {
    explicit InvoiceNumberValidationException(InvoiceNumberIssue why)
        : Refusal("This number can't be used"), issue(why) {}

    InvoiceNumberIssue issue;
};

/// One entry of a document's number history.
struct InvoiceNumberChange {
    std::optional<QString> oldNumber;
    QString newNumber;
    QString changedBy;
    std::optional<QString> reason;
    QDateTime changedAt;

    bool operator==(const InvoiceNumberChange &) const = default;
};

/// Numbers that users type. They are stored without the prefix that is shown before them.
namespace InvoiceNumberService {

/// Two numbers are the same when this is: letter case doesn't count, nor do zeros before a number.
QString normalize(const QString &number);
/// Whether another live document of the type has the number.
bool isTaken(Database &db, const QString &type, const QString &number, const QString &excludeInvoiceId = {});
std::optional<InvoiceNumberIssue> checkFormat(const QString &number, const QString &prefix);
std::optional<InvoiceNumberIssue> validate(Database &db, const QString &type, const QString &number,
                                           const QString &prefix, const QString &excludeInvoiceId = {});

/// `automaticNumber` is what the document would have got.
void logSetOnCreate(Database &db, const QString &invoiceId, const QString &type, const QString &number,
                    const std::optional<QString> &automaticNumber, const User &user);
/// Changes the number of a final document, and with it the number in its payments and notes. `password` is
/// the user's own, typed again.
void changeNumber(Database &db, const QString &invoiceId, const QString &newNumber, const QString &prefix,
                  const QString &reason, const User &user, const QString &password);
/// Newest first.
QList<InvoiceNumberChange> history(Database &db, const QString &invoiceId);

/// Shown before every number of the type: empty, or with a dash at its end.
QString prefixFor(Database &db, const QString &type);
/// The number that the customer sees; none when it is hidden and nothing stands in for it.
std::optional<QString> printedNumber(Database &db, const Invoice &document);

CustomNumberAccess access(Database &db);
void setAccess(Database &db, CustomNumberAccess access);
bool canSetOnNew(const User &user, CustomNumberAccess access);
bool canChangeExisting(const User &user, CustomNumberAccess access);

} // namespace InvoiceNumberService
