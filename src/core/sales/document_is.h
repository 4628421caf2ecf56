#pragma once

#include "core/records/document_type.h"

/// What a row of `invoices` is, as SQL. The texts stand in the statement, since many of these are columns of
/// a result or parts of a longer statement; they are the program's own, never a user's.
namespace DocumentIs {

inline const QString invoice = QString("type = '%1'").arg(DocumentType::invoice);
inline const QString quotation = QString("type = '%1'").arg(DocumentType::quotation);
inline const QString creditNote = QString("type = '%1'").arg(DocumentType::creditNote);
inline const QString debitNote = QString("type = '%1'").arg(DocumentType::debitNote);
inline const QString note =
    QString("type IN ('%1', '%2')").arg(DocumentType::creditNote, DocumentType::debitNote);
inline const QString notVoid = QString("status IS NOT '%1'").arg(DocumentStatus::declined);

} // namespace DocumentIs
