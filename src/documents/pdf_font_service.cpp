#include "documents/pdf_font_service.h"

#include <QCoreApplication>
#include <QFile>
#include <QFontDatabase>
#include <QThreadPool>
#include <QtEndian>

#include <stdexcept>

namespace {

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

/// Documents embed the names of their fonts as they stand in the file. The licence among them is longer than
/// the letters of a page; as zeros it takes no room.
void blankLicence(QByteArray &font) {
    constexpr quint16 licence = 13;
    const auto number = [&font](qsizetype place, auto kind) {
        const bool inside = place + qsizetype(sizeof(kind)) <= font.size();
        return inside ? qFromBigEndian<decltype(kind)>(font.constData() + place) : 0;
    };
    for (int table = 0; table < number(4, quint16()); ++table) {
        const qsizetype entry = 12 + 16 * table;
        if (font.mid(entry, 4) != "name")
            continue;
        const qsizetype names = number(entry + 8, quint32());
        const qsizetype texts = names + number(names + 4, quint16());
        for (int i = 0; i < number(names + 2, quint16()); ++i) {
            const qsizetype name = names + 6 + 12 * i;
            const qsizetype text = texts + number(name + 10, quint16());
            const qsizetype length = number(name + 8, quint16());
            if (number(name + 6, quint16()) == licence && text + length <= font.size())
                std::fill_n(font.begin() + text, length, '\0');
        }
    }
}

/// Answers the number of the font, or -1.
int registerFont(const QString &path) {
    QFile file(path);
    if (!file.open(QIODevice::ReadOnly))
        return -1;
    QByteArray font = file.readAll();
    blankLicence(font);
    return QFontDatabase::addApplicationFontFromData(font);
}

} // namespace

namespace PdfFontService {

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
        const int font = registerFont(path);
        if (font < 0)
            throw std::runtime_error("The font file \"" + path.toStdString() + "\" can't be read.");
        families += QFontDatabase::applicationFontFamilies(font);
    }
    families.removeDuplicates();
    return families;
}

} // namespace PdfFontService
