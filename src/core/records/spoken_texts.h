#pragma once

#include "core/records/invoice.h"
#include "core/text/app_localizations.h"

/// What the program says aloud.
namespace SpokenTexts {

QString total(const AppLocalizations &texts, double total, const QString &currencyCode);

/// `number` is the document's number as it is shown; its prefix and leading zeros aren't read.
QString invoiceSentence(const AppLocalizations &texts, const Invoice &invoice, const QString &number);

} // namespace SpokenTexts
