#pragma once

#include "core/text/app_localizations.h"

/// The English texts, each a third longer and with Devanagari and Tibetan letters: a page that holds them
/// holds every language.
struct TestCatalogue {
    static const AppLocalizations &of();
};
