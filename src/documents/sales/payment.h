#pragma once

#include "documents/kit/kit.h"
#include "documents/sales/document_context.h"

struct PaymentLook {
    QColor accent;
    /// Of the texts; the boxes keep their own sizes.
    qreal scale = 1;
    qreal headingSize = 8;
    qreal bankSize = 7.5;
    qreal upiSize = 7;
    qreal gap = 12;
    qreal qrSize = 90;
    qreal sectionPadding = 8;
};

/// The link that a payment program reads from the code.
QString upiLink(const DocumentContext &document);

/// The bank account and the payment code, as far as the document has them.
Kit::Block buildBankUpiRow(const DocumentContext &document, const PaymentLook &look);
