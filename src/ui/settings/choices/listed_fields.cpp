/*
 * Turns fixed tables of currencies, countries, date formats and page sizes into fields for the
 * settings pages. Each function builds entries that pair a shown text with the value to store,
 * then returns a new field that the caller has to place. Texts are looked up while a field is
 * being built, so another language needs newly built fields.
 */
#include "ui/settings/choices/listed_fields.h"

#include "core/records/labels.h"
#include "core/text/countries.h"
#include "core/text/supported_currencies.h"

namespace {

/// Shows only the pattern while closed; the list has an example beside each.
class PatternField : public DropDown {
public:
    using DropDown::DropDown;

protected:
    QString shownValue() const override { return value().toString(); }
};

// Enum is deduced from the label function, and that picks the storedTexts table to walk. The
// entries keep the table's order.
template <class Enum>
QList<ListEntry> entriesOf(QString (*label)(const AppLocalizations &, Enum)) {
    QList<ListEntry> entries;
    for (const auto &[member, text] : storedTexts<Enum>)
        entries.append({label(AppLocalizations::of(), member), QString(text)});
    return entries;
}

} // namespace

ChoiceField *currencyField() {
    QList<ListEntry> entries;
    for (const auto &[code, symbol, name] : SupportedCurrencies::all())
        entries.append({.text = name, .value = code, .before = symbol, .after = code});
    auto *field = new ChoiceField(AppLocalizations::of().onboardingCurrencyLabel(), entries);
    field->setIcon("payments");
    return field;
}

ChoiceField *countryField(const QString &country) {
    QList<ListEntry> entries;
    for (const QString &name : countries())
        entries.append({name, name});
    auto *field = new ChoiceField(AppLocalizations::of().onboardingCountryLabel(), entries);
    field->setIcon("public");
    // The same string serves as text and value without a search in the entries, so a name that
    // isn't listed stays chosen.
    field->setChosen({country, country});
    return field;
}

DropDown *dateFormatField() {
    return new PatternField(AppLocalizations::of().onboardingDateFormatLabel(),
                            entriesOf(&dateFormatOptionLabel));
}

DropDown *pageSizeField() {
    return new DropDown(AppLocalizations::of().onboardingPageSizeLabel(), entriesOf(&pageSizeLabel));
}
