#pragma once

class EditorModel;
class QWidget;

/// The smaller sections at the side of the editor.

QWidget *makeInvoiceDiscountSection(EditorModel *model);
/// The payment that is recorded with the document. Only invoices that aren't final yet show it.
QWidget *makePaymentSection(EditorModel *model, QWidget *parent);
QWidget *makeNotesSection(EditorModel *model);
/// Tax, and the accounts that the document prints.
QWidget *makeTaxSection(EditorModel *model);

/// The object name of the field for a part payment.
inline constexpr char paymentAmountName[] = "paymentAmount";
