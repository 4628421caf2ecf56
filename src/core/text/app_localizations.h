#pragma once

#include <QString>

#include <concepts>
#include <initializer_list>
#include <string_view>

/// What a message puts in place of {p1}, {p2} ...: a text as it stands, or a whole number.
struct MessageParameter {
    MessageParameter(const QString &text) : text(text) {}

    template <std::integral Number>

    requires(!std::same_as<Number, bool> && !std::same_as<Number, QChar>) MessageParameter(Number number)
        : text(QString::number(number)), number(number) {}

    QString text;
    qint64 number = 0;
};

/// The program's texts in one language. Each line of messages_en.def is a member of this class: a text
/// without placeholders is read as `texts.actionAdd()`, others take their parameters in order.
class AppLocalizations {
public:
    /// The catalogue in use; another language is another catalogue. May be asked on any thread.
    static const AppLocalizations &of();
    static void use(const AppLocalizations &catalogue);

    /// The language's code, such as "hi".
    const QString localeName;

#define MESSAGE(key, text)                                                                                   \
    template <class... Parameters>                                                                           \
    QString key(const Parameters &...parameters) const {                                                     \
        static_assert(sizeof...(Parameters) == parameterCount<Parameters...>(u"" text),                      \
                      "The message takes another number of parameters.");                                    \
        return fill(Key::key, {parameters...});                                                              \
    }
#define PLURAL(key, one, other) MESSAGE(key, other)
#include "core/text/messages/messages_en.def"
#undef PLURAL
#undef MESSAGE

private:
    friend struct Catalogues;

    enum class Key : quint16 {
#define MESSAGE(key, text) key,
#define PLURAL(key, one, other) key,
#include "core/text/messages/messages_en.def"
#undef PLURAL
#undef MESSAGE
        count
    };

    struct Text {
        /// Empty when the message doesn't tell one from many.
        std::u16string_view one;
        std::u16string_view other;
    };

    AppLocalizations(const char *language, const Text *texts) : localeName(language), m_texts(texts) {}

    AppLocalizations(const AppLocalizations &) = delete;

    /// The highest number in a placeholder. (A template, so that only messages in use are looked through.)
    template <class...>
    static consteval size_t parameterCount(std::u16string_view text) {
        size_t highest = 0;
        for (size_t i = 0; i + 3 < text.size(); ++i)
            if (text[i] == '{' && text[i + 3] == '}')
                highest = std::max(highest, size_t(text[i + 2] - '0'));
        return highest;
    }

    QString fill(Key key, std::initializer_list<MessageParameter> parameters) const;
    bool takesOneForm(qint64 count) const;
    QString grouped(qint64 number) const;

    const Text *m_texts;
};

/// True for the languages that the program speaks; country and script play no part: "zh-TW" is Chinese.
bool isSupported(const QString &locale);

/// The catalogue of the locale's language; throws for one that isn't supported.
const AppLocalizations &lookupAppLocalizations(const QString &locale);

/// The codes of all languages.
QStringList supportedLanguages();

/// The figures of any script as 0 to 9, which all languages of the program use.
QString withPlainDigits(QString text);
