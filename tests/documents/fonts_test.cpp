/*
 * Checks that loading the fonts names a missing file, and that the loaded families cover sixteen
 * sample characters in regular and bold.
 */
#include "documents/kit/kit.h"
#include "documents/pdf_font_service.h"

#include <QDir>
#include <QFontDatabase>
#include <QRawFont>

TEST(PdfFonts, aMissingFileIsNamed) {
    const QTemporaryDir folder;
    EXPECT_THAT([&] { PdfFontService::registerFonts(folder.path()); },
                testing::ThrowsMessage<std::runtime_error>(testing::HasSubstr("DejaVuSans.ttf")));
}

TEST(PdfFonts, everyScriptHasALetterInTheTheme) {
    const QStringList &families = PdfFontService::loadTheme();
    EXPECT_EQ(families.first(), "DejaVu Sans");
    for (const QString letter :
         {"₹", "अ", "ગ", "த", "ব", "ക", "ಕ", "తె", "ب", "ก", "ខ", "ა", "Ա", "မ", "བ", "අ"})
        for (const bool bold : {false, true}) {
            const bool known = std::any_of(families.begin(), families.end(), [&](const QString &family) {
                QFont font(family, 10);
                font.setBold(bold);
                // Without this Qt may borrow a glyph from another font, and a family would seem to
                // have a letter it lacks. Only letter[0] is asked for, so of "తె" just the
                // consonant counts.
                font.setStyleStrategy(QFont::NoFontMerging);
                return QRawFont::fromFont(font).supportsCharacter(letter[0]);
            });
            EXPECT_TRUE(known) << letter.toStdString();
        }
}
