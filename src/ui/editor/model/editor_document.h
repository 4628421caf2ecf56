#pragma once

#include "ui/editor/model/editor_state.h"

/// Values computed from the editor's form. Nothing here is cached, and nothing reads the database.

/// Not when none was chosen, or when the name or phone number was changed to another.
bool isForChosenCustomer(const EditorState &state);
/// The charges that have both a label and an amount.
QList<AdditionalCost> additionalCostsOf(const EditorForm &form);
TaxMode taxModeOf(const EditorForm &form);
/// std::nullopt if the text isn't a number.
std::optional<double> readDiscount(const QString &text, bool isPercent);
double invoiceDiscountOf(const EditorForm &form);
InvoiceTotals totalsOf(const EditorForm &form);
/// The company's own fields that are filled in.
QList<CustomFieldValue> customFieldsOf(const EditorState &state);
/// The customer's credit that is used for this document, at most.
double creditToUse(const EditorState &state);
/// `discount` is an amount or a percentage; for 0 the field stays empty.
void setInvoiceDiscount(EditorForm &form, double discount);
/// Sets both the fraction and the text in percent.
void setTaxRate(EditorForm &form, double fraction);
/// Changes the document's date, and moves the due date by as many days.
void moveTo(EditorForm &form, const QDateTime &date);

/// Copies lines, charges, discount, tax and currency from the document.
void takeAmounts(EditorForm &form, const Invoice &document);

/// The form as a document. Values that the form doesn't have come from the stored document.
Invoice documentOf(const EditorState &state);

/// Whether the typed details are those of the stored customer. The address isn't compared.
bool sameCustomer(const Customer &typed, const Customer &stored);

/// The form of a stored document.
EditorForm formOf(const Invoice &document);
/// A copy to sell again: today's date, fresh lines, no number.
EditorForm copyOf(const Invoice &source, const QString &type);

/// The form without ids and surrounding spaces, to compare two forms for unsaved changes.
EditorForm workIn(EditorForm form);
