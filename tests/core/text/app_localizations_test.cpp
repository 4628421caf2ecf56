/*
 * Checks the translated texts found by lookupAppLocalizations: how values are put into them, which
 * plural form a count takes, how digits are grouped and which language names are accepted. Tables
 * of language, count and expected text drive the middle two tests.
 */
#include "core/text/app_localizations.h"

#include <stdexcept>

namespace {

const AppLocalizations &in(const char *language) {
    return lookupAppLocalizations(language);
}

TEST(AppLocalizationsTest, ParametersComeThroughUnchanged) {
    const AppLocalizations &texts = in("en");
    // The values look like placeholders themselves; filling them in one after another could expand
    // the %1 inside the first value with the second.
    EXPECT_EQ(texts.speakInvoiceIntro(QString("100%1 {p2}"), QString("{p1}"), QString("%2 & <b>Co</b>")),
              "100%1 {p2} {p1} for %2 & <b>Co</b>.");
    EXPECT_EQ(texts.backupSizeLabel(QString()), "Size: ");
    EXPECT_EQ(texts.customerMgmtCsvTooManyRowsMessage(1500, 200).count(","), 0);
}

TEST(AppLocalizationsTest, ChoosesTheFormByLanguageAndCount) {
    // French counts 0 as singular, while English keeps the singular for exactly 1, so -1 gives
    // "items".
    const struct {
        const char *language;
        qint64 count;
        const char *text;
    } cases[] = {
        {"en", 1, "1 item"},      {"en", 0, "0 items"},   {"en", -1, "-1 items"},
        {"es", 0, "0 artículos"}, {"fr", 0, "0 article"}, {"gu", 0, "0 item"},
        {"hi", 0, "0 आइटम"},      {"hi", 1, "1 आइटम"},    {"fr", 1000000, "1000000 articles"},
        {"bo", 1, "རྣམ་གྲངས་ 1"},   {"ne", 0, "0 आइटम"},
    };

    for (const auto &[language, count, text] : cases)
        EXPECT_EQ(in(language).dashboardItemCountLabel(count), text) << language << count;
}

TEST(AppLocalizationsTest, GroupsTheCountsThatAskForIt) {
    // Spanish leaves four digits ungrouped (1250) and groups from five (12.500); Hindi groups by
    // two after the last three digits.
    const struct {
        const char *language;
        int count;
        const char *number;
    } cases[] = {{"en", 1250, "1,250"},        {"en", 1, "1"},
                 {"es", 1250, "1250"},         {"es", 12500, "12.500"},
                 {"es", 1234567, "1.234.567"}, {"hi", 1234567, "12,34,567"}};

    // Splitting at spaces makes the number match as a whole word.
    for (const auto &[language, count, number] : cases)
        EXPECT_THAT(in(language).reportsTotalInvoicesCountLabel(count).split(' '), testing::Contains(number))
            << language;
    EXPECT_THAT(in("ne").reportsTotalInvoicesCountLabel(7).split(' '), testing::Contains("7"));
}

TEST(AppLocalizationsTest, OnlyTheLanguageCodeDecides) {
    EXPECT_EQ(in("zh_Hant-TW").localeName, "zh");
    EXPECT_EQ(in("en-IN").localeName, "en");
    EXPECT_FALSE(isSupported("pt"));
    EXPECT_FALSE(isSupported(""));
    try {
        // The message holds the full name asked for, not the shortened code.
        lookupAppLocalizations("pt_BR");
        FAIL();
    } catch (const std::invalid_argument &error) {
        EXPECT_STREQ(error.what(), "AppLocalizations.delegate failed to load unsupported locale \"pt_BR\".");
    }
}

} // namespace
