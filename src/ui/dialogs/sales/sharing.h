#pragma once

#include "core/records/invoice.h"

class QWidget;

namespace WhatsAppShareService {

/// Saves the document's PDF, opens the customer's chat with a message, and explains how to attach the file.
void share(QWidget *page, const Invoice &document);

} // namespace WhatsAppShareService

namespace PaymentReminder {

/// A friendly text that can be changed, then sent or copied.
void show(QWidget *page, const Invoice &invoice);

} // namespace PaymentReminder
