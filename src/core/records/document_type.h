#pragma once

#include <QString>

/// The stored names of the kinds of sales document. They stay texts, so that an unknown stored one survives.
namespace DocumentType {

inline constexpr const char *invoice = "Invoice";
inline constexpr const char *quotation = "Quotation";
inline constexpr const char *receipt = "Receipt";
inline constexpr const char *creditNote = "Credit Note";
inline constexpr const char *debitNote = "Debit Note";

/// It corrects another document.
inline bool isNote(const QString &type) {
    return type == creditNote || type == debitNote;
}

/// It is a sale: once it is final, its goods have left the shop.
inline bool takesGoods(const QString &type) {
    return type == invoice || type == receipt;
}

} // namespace DocumentType

/// The stored states of a quotation. A declined invoice or receipt is void.
namespace DocumentStatus {

/// Never stored: what a quotation without a status is called.
inline constexpr const char *draft = "draft";
inline constexpr const char *sent = "sent";
inline constexpr const char *accepted = "accepted";
inline constexpr const char *declined = "declined";
inline constexpr const char *converted = "converted";

} // namespace DocumentStatus
