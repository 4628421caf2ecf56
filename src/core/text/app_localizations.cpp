/*
 * Holds the texts of eight languages and fills in their parameters. The compiler builds a table
 * for each language: english() lists the texts by position, and the others start as a copy of it
 * and overwrite entries through translate(), which checks them. all() wraps the tables as
 * catalogues. use() stores which one is in force, of() reads it and falls back on English, and
 * lookupAppLocalizations() finds one by locale or throws. fill() then picks the form that suits
 * the count and puts the parameters in place.
 */
#include "core/text/app_localizations.h"

#include <QLocale>

#include <array>
#include <atomic>
#include <stdexcept>

struct Catalogues {
    using Key = AppLocalizations::Key;
    using Table = std::array<AppLocalizations::Text, size_t(Key::count)>;

    /// The placeholders of a text, one bit for each, so that a translation can be held against the English.
    static consteval unsigned placeholders(std::u16string_view text) {
        // A placeholder is four characters long. {n1} sets bit 11, while another letter before the
        // 1 sets bit 1. Order and repetition leave no trace, so a translation may move its
        // placeholders.
        unsigned found = 0;
        for (size_t i = 0; i + 3 < text.size(); ++i)
            if (text[i] == '{' && text[i + 3] == '}')
                found |= 1u << (text[i + 2] - '0' + (text[i + 1] == 'n' ? 10 : 0));
        return found;
    }

    static consteval Table english() {
        // Entries land by position, so messages_en.def has to follow the order of Key.
        return {{
#define MESSAGE(key, text) {{}, u"" text},
#define PLURAL(key, one, other) {u"" one, u"" other},
#include "core/text/messages/messages_en.def"
#undef PLURAL
#undef MESSAGE
        }};
    }

    /// Replaces one English text by its translation. This runs in the compiler, so what it throws is a
    /// compile error.
    static consteval void translate(Table &table, Key key, std::u16string_view one,
                                    std::u16string_view other) {
        AppLocalizations::Text &text = table[size_t(key)];
        if (other.empty())
            throw "The text is empty.";
        if (placeholders(other) != placeholders(text.other))
            throw "The placeholders differ from those of the English text.";
        // A translation may leave the form for one empty, and fill() then uses the other form. It
        // may not add one where English has none.
        if (!one.empty() && (text.one.empty() || placeholders(one) != placeholders(text.one)))
            throw "The form for one differs from that of the English text.";
        text = {one, other};
    }

// From here a line of a .def file is a call of translate() on a local variable that must be named
// `table`. Keys that a language leaves out keep the English text.
#define MESSAGE(key, text) translate(table, Key::key, {}, u"" text);
#define PLURAL(key, one, other) translate(table, Key::key, u"" one, u"" other);

    static consteval Table tibetan() {
        Table table = english();
#include "core/text/messages/messages_bo.def"
        return table;
    }

    static consteval Table spanish() {
        Table table = english();
#include "core/text/messages/messages_es.def"
        return table;
    }

    static consteval Table french() {
        Table table = english();
#include "core/text/messages/messages_fr.def"
        return table;
    }

    static consteval Table gujarati() {
        Table table = english();
#include "core/text/messages/messages_gu.def"
        return table;
    }

    static consteval Table hindi() {
        Table table = english();
#include "core/text/messages/messages_hi.def"
        return table;
    }

    static consteval Table nepali() {
        Table table = english();
#include "core/text/messages/messages_ne.def"
        return table;
    }

    static consteval Table chinese() {
        Table table = english();
#include "core/text/messages/messages_zh.def"
        return table;
    }

#undef PLURAL
#undef MESSAGE

    static const std::array<AppLocalizations, 8> &all();
};

const std::array<AppLocalizations, 8> &Catalogues::all() {
    // Static, because the catalogues are built on pointers into these tables and last as long as
    // the program.
    static constexpr Table bo = tibetan(), en = english(), es = spanish(), fr = french(), gu = gujarati(),
                           hi = hindi(), ne = nepali(), zh = chinese();
    static const std::array<AppLocalizations, 8> catalogues{{{"bo", bo.data()},
                                                             {"en", en.data()},
                                                             {"es", es.data()},
                                                             {"fr", fr.data()},
                                                             {"gu", gu.data()},
                                                             {"hi", hi.data()},
                                                             {"ne", ne.data()},
                                                             {"zh", zh.data()}}};
    return catalogues;
}

namespace {

// Null until use() is called.
std::atomic<const AppLocalizations *> inUse = nullptr;

const AppLocalizations *find(const QString &locale) {
    // Only the language counts: es_MX and es-MX both find es.
    const QString language = locale.section('_', 0, 0).section('-', 0, 0);
    for (const AppLocalizations &catalogue : Catalogues::all())
        if (catalogue.localeName == language)
            return &catalogue;
    return nullptr;
}

} // namespace

const AppLocalizations &AppLocalizations::of() {
    const AppLocalizations *catalogue = inUse;
    return catalogue ? *catalogue : lookupAppLocalizations("en");
}

void AppLocalizations::use(const AppLocalizations &catalogue) {
    // Only the address is kept, so the catalogue must outlive its use; those from all() do.
    inUse = &catalogue;
}

bool isSupported(const QString &locale) {
    return find(locale);
}

const AppLocalizations &lookupAppLocalizations(const QString &locale) {
    if (const AppLocalizations *catalogue = find(locale))
        return *catalogue;
    throw std::invalid_argument(QString("AppLocalizations.delegate failed to load unsupported locale \"%1\".")
                                    .arg(locale)
                                    .toStdString());
}

QStringList supportedLanguages() {
    QStringList codes;
    for (const AppLocalizations &catalogue : Catalogues::all())
        codes.append(catalogue.localeName);
    return codes;
}

QString AppLocalizations::fill(Key key, std::initializer_list<MessageParameter> parameters) const {
    const Text &message = m_texts[size_t(key)];
    // The first parameter is the count, so a message with a form for one needs at least one
    // parameter.
    const bool one = !message.one.empty() && takesOneForm(parameters.begin()->number);
    const std::u16string_view text = one ? message.one : message.other;
    const QStringView view(text.data(), qsizetype(text.size()));
    if (parameters.size() == 0)
        return view.toString();

    QString result;
    qsizetype copied = 0;
    // Copies the text between placeholders in pieces. In English, "a {n1} b" with 1234 matches at
    // 2, adds "a " and "1,234", goes on from 6 and ends with " b".
    for (qsizetype i = 0; i + 3 < view.size(); ++i) {
        if (view[i] != '{' || view[i + 3] != '}')
            continue;
        // The digit counts from 1, so {n3} needs at least three parameters.
        const MessageParameter &parameter = parameters.begin()[view[i + 2].unicode() - '1'];
        result += view.mid(copied, i - copied);
        result += view[i + 1] == 'n' ? grouped(parameter.number) : parameter.text;
        copied = i + 4;
        i += 3;
    }
    return result += view.mid(copied);
}

bool AppLocalizations::takesOneForm(qint64 count) const {
    // French, Gujarati and Hindi use the form for one with 0 too.
    return count == 1 || (count == 0 && (localeName == "fr" || localeName == "gu" || localeName == "hi"));
}

/// The separators of the language, but the figures 0 to 9, as in amounts.
QString AppLocalizations::grouped(qint64 number) const {
    const QLocale locale(localeName);
    QString text = locale.toString(number);
    if (localeName == "es" && qAbs(number) >= 10000) {
        // Qt groups Spanish numbers wrongly from a million on.
        text = QString::number(number);
        // 1234567 becomes 1234.567 and then 1.234.567. For a negative number the loop stops at 1,
        // so that no dot follows the sign.
        for (qsizetype i = text.size() - 3; i > (number < 0 ? 1 : 0); i -= 3)
            text.insert(i, '.');
    }
    return withPlainDigits(text);
}

QString withPlainDigits(QString text) {
    // Digits of other scripts, such as Devanagari, become ASCII; separators and signs stay.
    for (QChar &letter : text)
        if (letter.isDigit())
            letter = QChar('0' + letter.digitValue());
    return text;
}
