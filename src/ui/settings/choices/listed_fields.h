#pragma once

#include "ui/widgets/fields/choices/choice_field.h"
#include "ui/widgets/fields/choices/drop_down.h"

/// Its value is a currency's code.
ChoiceField *currencyField();
/// Its value is a country's name. `country` is shown also when it isn't in the list.
ChoiceField *countryField(const QString &country);
/// Their values are the stored texts.
DropDown *dateFormatField();
DropDown *pageSizeField();
