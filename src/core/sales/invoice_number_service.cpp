/*
 * Finds ids and numbers for new documents, judges the numbers that users type, and changes the
 * number of a stored document together with its copies and a log entry. Both generators start
 * after the highest value that they find and step upwards until one is free. Typed numbers go
 * through `validate`, which looks at the form first and then asks `isTaken`; that compares by
 * `normalize`, so "7" and "007" collide. `changeNumber` validates inside its transaction, just
 * before it writes. Who may set or change numbers depends on one stored setting, which callers
 * read with `access` and pass on.
 */
#include "core/sales/invoice_number_service.h"

#include "core/accounts/user_service.h"
#include "core/company/settings_service.h"
#include "core/records/document_type.h"
#include "core/records/invoice.h"
#include "core/sales/document_is.h"
#include "core/storage/condition.h"
#include "core/text/app_date.h"

#include <QRegularExpression>

// Only what `history` shows is mapped. `addToLog` also fills invoice_id, doc_type and action,
// which have no field in the record.
template <>
inline constexpr auto recordTable<InvoiceNumberChange> = table(
    "invoice_number_log", column("old_number", &InvoiceNumberChange::oldNumber),
    column("new_number", &InvoiceNumberChange::newNumber),
    column("changed_by", &InvoiceNumberChange::changedBy), column("reason", &InvoiceNumberChange::reason),
    column("changed_at", &InvoiceNumberChange::changedAt));

namespace {

// `highestId` relies on this width too: texts of equal length sort in the order of their numbers.
constexpr int automaticLength = 8;
/// What tax offices allow, with the prefix.
constexpr int longestNumber = 16;
constexpr int shortestReason = 3;

// An empty text is not whole, as the pattern needs at least one digit.
bool isWhole(const QString &text) {
    static const QRegularExpression digits(QRegularExpression::anchoredPattern("[0-9]+"));
    return digits.match(text).hasMatch();
}

/// What the digits in the text say; 0 when that is no number.
qint64 numberIn(const std::optional<QString> &text) {
    // Everything but digits is dropped and the rest is read as one number: "A-0012" gives 12. A
    // text without digits, or with too many for 64 bits, gives 0, which `firstNumber` treats as
    // nothing found.
    static const QRegularExpression others("[^0-9]");
    return text ? QString(*text).remove(others).toLongLong() : 0;
}

// 12 becomes "00000012". A number with more than eight digits is kept whole, not cut.
QString padded(qint64 number) {
    return QString::number(number).rightJustified(automaticLength, '0');
}

// A setting of zero or less counts as 1, so no sequence starts below 1.
qint64 startingNumber(Database &db) {
    return std::max<qint64>(1, SettingsService::getSetting(db, SettingKey::invoiceStartingNumber));
}

/// Usually the last id in the order of texts is the highest number, and the index knows it.
std::optional<qint64> highestId(Database &db) {
    // The GLOB leaves out ids with any character that isn't a digit. Rows in the trash count too,
    // so their ids are not given out again.
    const std::optional<QString> last =
        db.value<QString>("SELECT id FROM invoices WHERE id NOT GLOB '*[^0-9]*' ORDER BY id DESC LIMIT 1");
    // If the last text starts with 0, no id starts with a higher digit, and among ids of eight
    // digits the last is the highest: "00000012" comes after "00000009". But "9" also comes after
    // "00000012", so any other result needs the query below, which compares values.
    if (last && last->size() == automaticLength && last->startsWith('0'))
        return last->toLongLong();
    // Eighteen digits always fit into 64 bits, nineteen may not, so longer ids are left out before
    // they could spoil the maximum. Zeros at the start don't count towards the length, and an id
    // of nothing but zeros is passed over.
    return db.value<qint64>("SELECT MAX(CAST(id AS INTEGER)) FROM invoices "
                            "WHERE id NOT GLOB '*[^0-9]*' AND LENGTH(LTRIM(id, '0')) BETWEEN 1 AND 18");
}

/// A deleted document's id may still stand in the history of numbers, or in notes that lie in the trash.
bool isRemembered(Database &db, const QString &id) {
    // Log entries and notes refer to a document by its id alone, so a new document with such an id
    // would inherit them. EXISTS always gives one row, which is why the result is read without a
    // check.
    return *db.value<bool>("SELECT EXISTS (SELECT 1 FROM invoice_number_log WHERE invoice_id = ?1) OR "
                           "EXISTS (SELECT 1 FROM invoices WHERE " +
                               DocumentIs::note + " AND deleted_at IS NOT NULL AND original_invoice_id = ?1)",
                           id);
}

// The number from which the search for a free one starts. It may be taken already;
// `generateNextInvoiceNumber` tests that.
qint64 firstNumber(Database &db, const QString &type) {
    // Typed numbers are left out, so a typed "90000000" doesn't make the sequence jump there.
    // Documents in the trash do count.
    const qint64 highest = numberIn(
        db.value<QString>("SELECT invoice_number FROM invoices WHERE type = ? AND invoice_number IS NOT NULL "
                          "AND COALESCE(manual_number, 0) = 0 ORDER BY invoice_number DESC LIMIT 1",
                          type));
    if (highest > 0)
        return highest + 1;
    // Old documents have no number of their own and are known by their id.
    const qint64 id = numberIn(db.value<QString>(
        "SELECT id FROM invoices WHERE type = ? AND is_draft = 0 ORDER BY id DESC LIMIT 1", type));
    if (id > 0)
        return id + 1;
    // Only invoices begin at the number from the settings. The first document of another type gets
    // 1.
    return type.toLower() == "invoice" ? startingNumber(db) : 1;
}

void addToLog(Database &db, const QString &invoiceId, const QString &type, const QString &action,
              const std::optional<QString> &oldNumber, const QString &newNumber, const User &user,
              const std::optional<QString> &reason) {
    db.run("INSERT INTO invoice_number_log (invoice_id, doc_type, action, old_number, new_number, "
           "changed_by, reason, changed_at) VALUES (?, ?, ?, ?, ?, ?, ?, ?)",
           invoiceId, type, action, oldNumber, newNumber, user.username, reason, AppDate::now());
}

// The prefix is taken as it stands, and an empty one gets no dash, so that numbers don't begin
// with one.
QString withDash(const QString &prefix) {
    return prefix.isEmpty() ? QString() : prefix + "-";
}

QString withOneDash(const QString &prefix) {
    // "CN--" and "CN" both end up as "CN-", and a prefix of dashes alone becomes empty. `\z`
    // matches only at the very end, where `$` would also match before a final line break.
    static const QRegularExpression lastDashes("-+\\z");
    return withDash(QString(prefix).remove(lastDashes));
}

} // namespace

// The starting number matters only while `highestId` finds nothing. If the highest id is 12 and
// the log still knows "00000013", the result is "00000014".
QString InvoiceService::generateNextId(Database &db) {
    const std::optional<qint64> highest = highestId(db);
    qint64 next = highest ? *highest + 1 : startingNumber(db);
    while (isRemembered(db, padded(next)))
        ++next;
    return padded(next);
}

// With 12 as the highest automatic number and a live document on which a user typed "13",
// "00000013" counts as taken and the result is "00000014".
QString InvoiceService::generateNextInvoiceNumber(Database &db, const QString &type) {
    qint64 next = firstNumber(db, type);
    while (InvoiceNumberService::isTaken(db, type, padded(next)))
        ++next;
    return padded(next);
}

// " 007 " becomes "7" and "inv-007" becomes "INV-007": zeros are removed only if the whole text is
// digits.
QString InvoiceNumberService::normalize(const QString &number) {
    QString same = number.trimmed().toUpper();
    if (!isWhole(same))
        return same;
    // The lookahead demands one more character after the zeros, so "000" becomes "0" and not an
    // empty text.
    static const QRegularExpression zerosBefore("^0+(?=.)");
    return same.remove(zerosBefore);
}

bool InvoiceNumberService::isTaken(Database &db, const QString &type, const QString &number,
                                   const QString &excludeInvoiceId) {
    const QString wanted = normalize(number);
    // The plus signs leave the choice of the index to the number.
    Condition same("type = ? AND +deleted_at IS NULL AND +id <> ?", type, excludeInvoiceId);
    // "12" is looked for as "12", "012" and so on up to sixteen characters. Comparing the bare
    // column with a list lets SQLite use an index on it, which a function around the column would
    // prevent.
    if (isWhole(wanted)) {
        QStringList spellings{wanted};
        while (spellings.last().size() < longestNumber)
            spellings.append('0' + spellings.last());
        same.addIn("invoice_number", spellings);
    } else {
        // The same steps as in `normalize`, done in SQL. SQLite's own UPPER changes only ASCII
        // letters, and `checkFormat` lets no others through.
        same.add("UPPER(TRIM(invoice_number)) = ?", wanted);
    }
    return *db.value<bool>("SELECT EXISTS (SELECT 1 FROM invoices WHERE " + same.text() + ")", same.values());
}

// Judges the text alone, without the database. Spaces around the number are ignored, but one
// inside it is an invalid character.
std::optional<InvoiceNumberIssue> InvoiceNumberService::checkFormat(const QString &number,
                                                                    const QString &prefix) {
    static const QRegularExpression allowed(QRegularExpression::anchoredPattern("[A-Za-z0-9/-]+"));
    const QString typed = number.trimmed();
    // Must come before the pattern, which an empty text would fail too, and the user would be told
    // of invalid characters.
    if (typed.isEmpty())
        return InvoiceNumberIssue::empty;
    if (!allowed.match(typed).hasMatch())
        return InvoiceNumberIssue::invalidCharacters;
    // The prefix counts with its dash: "INV-" leaves twelve characters for the number.
    if (prefix.size() + typed.size() > longestNumber)
        return InvoiceNumberIssue::tooLong;
    return std::nullopt;
}

// Reports the first issue found, so the database is asked only about a number of valid form.
std::optional<InvoiceNumberIssue> InvoiceNumberService::validate(Database &db, const QString &type,
                                                                 const QString &number, const QString &prefix,
                                                                 const QString &excludeInvoiceId) {
    if (const std::optional<InvoiceNumberIssue> issue = checkFormat(number, prefix))
        return issue;
    if (isTaken(db, type, number, excludeInvoiceId))
        return InvoiceNumberIssue::duplicate;
    return std::nullopt;
}

// The automatic number goes into the column for old numbers, though the document never had it. The
// action differs from that of `changeNumber`, so `deletePaymentOfCreditNote` doesn't take this
// entry for a change.
void InvoiceNumberService::logSetOnCreate(Database &db, const QString &invoiceId, const QString &type,
                                          const QString &number,
                                          const std::optional<QString> &automaticNumber, const User &user) {
    addToLog(db, invoiceId, type, "set_on_create", automaticNumber, number.trimmed(), user, std::nullopt);
}

void InvoiceNumberService::changeNumber(Database &db, const QString &invoiceId, const QString &newNumber,
                                        const QString &prefix, const QString &reason, const User &user,
                                        const QString &password) {
    // Rights, reason and password are checked in this order before the transaction starts, and
    // each failure has its own exception.
    if (!canChangeExisting(user, access(db)))
        throw InvoiceNumberPermissionException();
    // Spaces around the reason don't count: " ab " has two characters and is refused.
    if (reason.trimmed().size() < shortestReason)
        throw InvoiceNumberReasonException();
    // The account that the password confirms must itself be an administrator; the `user` that was
    // passed in doesn't settle it.
    const std::optional<User> confirmed = UserService::getUser(db, user.username, password);
    if (!confirmed || !confirmed->isAdmin())
        throw InvoiceNumberPasswordException();

    db.transaction([&] {
        Query row = db.query("SELECT type, invoice_number, is_draft FROM invoices WHERE id = ?", invoiceId);
        if (!row.next())
            throw Refusal("Invoice " + invoiceId + " not found");
        const auto type = row.get<QString>(0);
        const auto oldNumber = row.get<std::optional<QString>>(1);
        if (row.get<bool>(2))
            throw Refusal("Drafts get their number when finalized");
        // The document's own id is excluded. Otherwise its present number would be reported as a
        // duplicate instead of reaching the comparison below.
        if (const auto issue = validate(db, type, newNumber, prefix, invoiceId))
            throw InvoiceNumberValidationException(*issue);
        const QString number = newNumber.trimmed();
        // Typing "007" over "7" changes nothing: the stored spelling stays, and neither the log
        // nor `manual_number` is touched. This leaves only the lambda.
        if (oldNumber && normalize(*oldNumber) == normalize(number))
            return;
        // `manual_number` takes the number out of the sequence that `firstNumber` continues.
        // Payments and notes hold copies of the number, so the three updates belong in one
        // transaction.
        db.run("UPDATE invoices SET invoice_number = ?, manual_number = 1 WHERE id = ?", number, invoiceId);
        db.run("UPDATE invoice_payments SET invoice_number = ? WHERE invoice_id = ?", number, invoiceId);
        db.run("UPDATE invoices SET original_invoice_number = ? WHERE original_invoice_id = ?", number,
               invoiceId);
        // `deletePaymentOfCreditNote` looks for the action "changed" to learn a note's first
        // number, so this word must stay the same in both places.
        addToLog(db, invoiceId, type, "changed", oldNumber, number, user, reason.trimmed());
    });
}

QList<InvoiceNumberChange> InvoiceNumberService::history(Database &db, const QString &invoiceId) {
    return readPage<InvoiceNumberChange>(db, Condition("invoice_id = ?", invoiceId), "id DESC");
}

// Notes use their own prefix even when it is empty. Quotations and receipts borrow that of
// invoices when theirs is empty or only spaces: with "INV" for invoices, such a quotation gets
// "INV-".
QString InvoiceNumberService::prefixFor(Database &db, const QString &type) {
    const auto setting = [&](const Setting<QString> &key) { return SettingsService::getSetting(db, key); };
    if (type == DocumentType::creditNote)
        return withOneDash(setting(SettingKey::creditNotePrefix));
    if (type == DocumentType::debitNote)
        return withOneDash(setting(SettingKey::debitNotePrefix));
    QString own;
    if (type == DocumentType::quotation)
        own = setting(SettingKey::quotationPrefix).trimmed();
    else if (type == DocumentType::receipt)
        own = setting(SettingKey::receiptPrefix).trimmed();
    return own.isEmpty() ? withDash(setting(SettingKey::invoicePrefix)) : withOneDash(own);
}

std::optional<QString> InvoiceNumberService::printedNumber(Database &db, const Invoice &document) {
    return document.pdfNumberText(prefixFor(db, document.type),
                                  SettingsService::getSetting(db, SettingKey::invoiceLeadingZeros));
}

CustomNumberAccess InvoiceNumberService::access(Database &db) {
    return SettingsService::getSetting(db, SettingKey::customInvoiceNumberAccess);
}

void InvoiceNumberService::setAccess(Database &db, CustomNumberAccess access) {
    SettingsService::setSetting(db, SettingKey::customInvoiceNumberAccess, access);
}

// With `admins` the user's role decides, with `everyone` it doesn't matter, and with `off` nobody
// may.
bool InvoiceNumberService::canSetOnNew(const User &user, CustomNumberAccess access) {
    return access == CustomNumberAccess::everyone || (access == CustomNumberAccess::admins && user.isAdmin());
}

// Stricter than for new documents: even with `everyone`, only an administrator may change a stored
// number.
bool InvoiceNumberService::canChangeExisting(const User &user, CustomNumberAccess access) {
    return access != CustomNumberAccess::off && user.isAdmin();
}
