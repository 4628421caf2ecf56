#pragma once

#include "core/records/invoice.h"

/// A page's copy of a document may be minutes old, and the program may be open twice. A job that writes takes
/// the document from here, or is refused with a sentence that says what has become of it.
namespace StoredDocument {

/// As lists show it; none when it is gone or in the trash.
std::optional<Invoice> find(Database &db, const QString &id);
/// None too when its id belongs to another document by now, or to another customer, date or currency.
std::optional<Invoice> findAgain(Database &db, const Invoice &known);

/// Refuses where `findAgain` has none.
Invoice require(Database &db, const Invoice &known);
/// Refuses unless it is still the same document, and still in the trash.
void requireInTrash(Database &db, const Invoice &known);
/// Refuses a void one too.
Invoice requireInForce(Database &db, const Invoice &known);
/// Refuses whatever has happened to it since, but for payments.
void requireUnchanged(Database &db, const Invoice &opened);

bool isVoid(const Invoice &document);
/// As a refusal names it: "Invoice #00000012", "The draft".
QString nameOf(const Invoice &document);

} // namespace StoredDocument
