#pragma once

#include "ui/widgets/fields/choices/choice_field.h"
#include "ui/widgets/fields/choices/drop_down.h"

/// The value is the currency's code.
ChoiceField *currencyField();
/// The value is the country's name. `country` is shown even if it isn't in the list.
ChoiceField *countryField(const QString &country);
/// The values are the texts to store.
DropDown *dateFormatField();
DropDown *pageSizeField();
