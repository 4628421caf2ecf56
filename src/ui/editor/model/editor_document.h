#pragma once

#include "ui/editor/model/editor_state.h"

/// What the editor's form says, worked out anew each time. Nothing here looks at the database.

/// The charges that count: with a label and an amount.
QList<AdditionalCost> additionalCostsOf(const EditorForm &form);
TaxMode taxModeOf(const EditorForm &form);
/// None for a text that is no number.
std::optional<double> readDiscount(const QString &text, bool isPercent);
double invoiceDiscountOf(const EditorForm &form);
InvoiceTotals totalsOf(const EditorForm &form);
/// The company's own fields that are filled in.
QList<CustomFieldValue> customFieldsOf(const EditorState &state);
/// How much of the customer's credit is put against the document, at most.
double creditToUse(const EditorState &state);
/// An amount or a percentage; the field stays empty without any.
void setInvoiceDiscount(EditorForm &form, double discount);
/// As a fraction, and as it is typed in percent.
void setTaxRate(EditorForm &form, double fraction);
/// A due date stays as many days away.
void moveTo(EditorForm &form, const QDateTime &date);

/// Lines, charges, discount, tax and currency as in the document.
void takeAmounts(EditorForm &form, const Invoice &document);

/// The form as a document. What the form doesn't show is that of the stored one.
Invoice documentOf(const EditorState &state);

/// Whether the details are still those of the customer, apart from the address.
bool sameCustomer(const Customer &typed, const Customer &stored);

/// The form of a stored document.
EditorForm formOf(const Invoice &document);
/// A copy to sell again: today's date, fresh lines, no number.
EditorForm copyOf(const Invoice &source, const QString &type);

/// The form without what a user wouldn't miss: two forms with the same work in them are equal.
EditorForm workIn(EditorForm form);
