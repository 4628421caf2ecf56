#include "ui/theme/fonts.h"

#include <QCoreApplication>
#include <QFontDatabase>
#include <QFontMetrics>

#include <array>

namespace {

struct Line {
    int size;
    int height;
    bool bold;
    qreal spacing;
};

constexpr Line lines[] = {{20, 28, true, 0},  {16, 24, true, 0},  {14, 20, false, 0}, {13, 20, false, 0},
                          {12, 16, false, 0}, {11, 16, false, 0}, {11, 16, true, 0.6}};

/// One for each script: left to itself, Qt draws Chinese with Japanese forms and Gujarati with serifs.
/// Chinese comes from the system, the others stand beside the program.
constexpr const char *shippedFamilies[] = {"Noto Sans", "Noto Sans Devanagari", "Noto Sans Gujarati",
                                           "Noto Serif Tibetan"};
#ifdef Q_OS_WIN
constexpr const char *chineseFamily = "Microsoft YaHei UI";
#else
constexpr const char *chineseFamily = "Noto Sans CJK SC";
#endif

/// Hides the warning that Qt prints for each font that it tries while looking for one that has a script.
void keepFontSearchQuiet() {
    static const QtMessageHandler usual =
        qInstallMessageHandler([](QtMsgType type, const QMessageLogContext &context, const QString &text) {
            if (!text.startsWith("  OpenType support missing"))
                usual(type, context, text);
        });
}

QFont makeFont(const Line &line, Weight weight) {
    QFont font(QStringList(std::begin(shippedFamilies), std::end(shippedFamilies)) << chineseFamily);
    font.setPixelSize(line.size);
    font.setBold(line.bold || weight == Weight::Bold);
    font.setLetterSpacing(QFont::AbsoluteSpacing, line.spacing);
    font.setHintingPreference(QFont::PreferNoHinting);
    return font;
}

} // namespace

namespace Fonts {

void install() {
    const QString folder = QCoreApplication::applicationDirPath() + "/assets/fonts/";
    for (const char *family : shippedFamilies)
        for (const char *weight : {"-Regular.ttf", "-Bold.ttf"})
            QFontDatabase::addApplicationFont(folder + QString(family).remove(' ') + weight);
    keepFontSearchQuiet();
}

const QFont &font(Text size, Weight weight) {
    static const auto fonts = [] {
        std::array<std::array<QFont, 2>, std::size(lines)> all;
        for (size_t i = 0; i < std::size(lines); ++i)
            all[i] = {makeFont(lines[i], Weight::Regular), makeFont(lines[i], Weight::Bold)};
        return all;
    }();
    return fonts[size_t(size)][size_t(weight)];
}

int lineHeight(Text size) {
    const QString sample = AppLocalizations::of().actionSave();
    const int needed = QFontMetrics(font(size)).boundingRect(QRect(), 0, sample).height();
    return std::max(needed, lines[size_t(size)].height);
}

} // namespace Fonts
