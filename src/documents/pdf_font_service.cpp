/*
 * Registers the bundled font files with Qt and answers their families in a fixed order.
 * `loadTheme` does this once and keeps the list. `warmUp` calls it early on a pool thread, so a
 * document that asks meanwhile waits for the same work instead of repeating it.
 */
#include "documents/pdf_font_service.h"

#include <QCoreApplication>
#include <QFontDatabase>
#include <QThreadPool>

#include <stdexcept>

namespace {

// The order counts: it becomes the order of the families, in which a letter's font is looked for.
constexpr const char *files[] = {
    "DejaVuSans.ttf",
    "DejaVuSans-Bold.ttf",
    "DejaVuSans-Oblique.ttf",
    "DejaVuSans-BoldOblique.ttf",
    "NotoSansSymbols2-Regular.ttf",
    "Inter-Regular.otf",
    "NotoSansArabic-Regular.ttf",
    "NotoSansArabic-Bold.ttf",
    "lklug.ttf",
    "NotoSansBengali-Regular.ttf",
    "NotoSansBengali-Bold.ttf",
    "NotoSansMalayalam-Regular.ttf",
    "NotoSansMalayalam-Bold.ttf",
    "NotoSansDevanagari-Regular.ttf",
    "NotoSansDevanagari-Bold.ttf",
    "NotoSansGujarati-Regular.ttf",
    "NotoSansGujarati-Bold.ttf",
    "NotoSansTamil-Regular.ttf",
    "NotoSansTamil-Bold.ttf",
    "NotoSansKannada-Regular.ttf",
    "NotoSansKannada-Bold.ttf",
    "NotoSansTelugu-Regular.ttf",
    "NotoSansTelugu-Bold.ttf",
    "NotoSansThai-Regular.ttf",
    "NotoSansThai-Bold.ttf",
    "NotoSansKhmer-Regular.ttf",
    "NotoSansKhmer-Bold.ttf",
    "NotoSansGeorgian-Regular.ttf",
    "NotoSansGeorgian-Bold.ttf",
    "NotoSansArmenian-Regular.ttf",
    "NotoSansArmenian-Bold.ttf",
    "NotoSansMyanmar-Regular.ttf",
    "NotoSansMyanmar-Bold.ttf",
    "NotoSerifTibetan-Regular.ttf",
    "NotoSerifTibetan-Bold.ttf",
};

} // namespace

namespace PdfFontService {

// One thread fills the static list while others wait. The application object must exist by then,
// as the folder is found through it.
const QStringList &loadTheme() {
    // Begun again by the next call when it throws.
    static const QStringList families =
        registerFonts(QCoreApplication::applicationDirPath() + "/assets/fonts");
    return families;
}

void warmUp() {
    // Qt waits for the pool only after it has taken its fonts down.
    qAddPostRoutine([] { QThreadPool::globalInstance()->waitForDone(); });
    QThreadPool::globalInstance()->start([] {
        // An exception that left a pool task would end the program.
        try {
            loadTheme();
        } catch (const std::exception &) {
            // The first document will say what is missing.
        }
    });
}

QStringList registerFonts(const QString &folder) {
    QStringList families;
    for (const char *file : files) {
        const QString path = folder + '/' + file;
        const int font = QFontDatabase::addApplicationFont(path);
        if (font < 0)
            throw std::runtime_error("The font file \"" + path.toStdString() + "\" can't be read.");
        families += QFontDatabase::applicationFontFamilies(font);
    }
    // Regular and bold files can name the same family; its first mention keeps its place.
    families.removeDuplicates();
    return families;
}

} // namespace PdfFontService
