#pragma once

class EditorModel;
class QWidget;

/// The parts of the side card that are a few controls each.

QWidget *makeInvoiceDiscountSection(EditorModel *model);
/// What the customer pays at once. Only an invoice that isn't final yet shows it.
QWidget *makePaymentSection(EditorModel *model, QWidget *parent);
QWidget *makeNotesSection(EditorModel *model);
/// Tax, and the accounts that the document prints.
QWidget *makeTaxSection(EditorModel *model);

/// The object name of the field for a part payment.
inline constexpr char paymentAmountName[] = "paymentAmount";
