#pragma once

#include "core/records/invoice.h"

class Database;

/// What a message to a document's customer says and where it goes.
struct CustomerMessage {
    /// Digits with the country's code in front; none when the customer's phone gives none.
    std::optional<QString> phone;
    QString text;

    /// Opens the chat with the text ready to be sent.
    QString whatsAppUri() const;
};

namespace WhatsAppShareService {

std::optional<QString> normalizePhone(const QString &phone, const QString &currencyCode);
/// Goes with the document's PDF.
CustomerMessage buildMessage(Database &db, const Invoice &document);
/// Where PDFs wait to be dragged into a chat.
QString sharedFolder();

} // namespace WhatsAppShareService

namespace PaymentReminder {

CustomerMessage buildMessage(Database &db, const Invoice &invoice);

} // namespace PaymentReminder
