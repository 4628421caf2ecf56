/*
 * Expands the English message list into a catalogue on first use and keeps it for the rest of the
 * run.
 */
#include "test_catalogue.h"

#include <deque>
#include <vector>

namespace {

/// Half of what is added is Devanagari, half Tibetan.
std::u16string_view lengthened(std::u16string_view text) {
    static constexpr std::u16string_view devanagari = u" हिन्दी में लिखा हुआ";
    static constexpr std::u16string_view tibetan = u" བོད་ཡིག་གི་ཚིག་གྲུབ";
    // The catalogue holds views into these strings. A deque leaves its elements in place as it
    // grows, so earlier views stay valid.
    static std::deque<std::u16string> made;
    if (text.empty())
        return text;
    // A text of 12 units gets 12 / 6 + 2 = 4 from each script.
    const size_t half = text.size() / 6 + 2;
    made.push_back(std::u16string(text) + std::u16string(devanagari.substr(0, half)) +
                   std::u16string(tibetan.substr(0, half)));
    return made.back();
}

} // namespace

const AppLocalizations &TestCatalogue::of() {
    static const std::vector<AppLocalizations::Text> texts {
#define MESSAGE(key, text) {{}, lengthened(u"" text)},
#define PLURAL(key, one, other) {lengthened(u"" one), lengthened(u"" other)},
#include "core/text/messages/messages_en.def"
#undef PLURAL
#undef MESSAGE
    };
    static const AppLocalizations catalogue("hi", texts.data());
    return catalogue;
}
