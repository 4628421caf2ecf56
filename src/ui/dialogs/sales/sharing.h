#pragma once

#include "core/records/invoice.h"

class QWidget;

namespace WhatsAppShareService {

/// Puts the document's PDF at hand, opens its customer's chat with a message, and says what is left to do.
void share(QWidget *page, const Invoice &document);

} // namespace WhatsAppShareService

namespace PaymentReminder {

/// A friendly text that can be changed, then sent or copied.
void show(QWidget *page, const Invoice &invoice);

} // namespace PaymentReminder
