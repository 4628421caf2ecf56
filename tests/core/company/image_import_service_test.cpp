/*
 * Checks what prepare makes of an imported picture: its scaled size, PNG or JPEG as its format,
 * its upright position and its refusals. The pictures are drawn and encoded in memory, so no test
 * needs a file on disk. encoded turns a QImage into file bytes, prepare takes them together with a
 * purpose, and describe or errorOf boils the answer down to something comparable. The last test
 * hands bare sizes to outcome, which words the message for the user.
 */
#include "core/company/image_import_service.h"

#include <QBuffer>
#include <QImage>
#include <QRandomGenerator>

#include <gtest/gtest.h>

using namespace ImageImportService;

namespace {

QByteArray encoded(const QImage &image, const char *format) {
    QByteArray bytes;
    QBuffer buffer(&bytes);
    buffer.open(QIODevice::WriteOnly);
    // Where Qt has no plugin that writes the format, WEBP for instance, the failure shows here
    // first and not just as a puzzling answer of prepare.
    EXPECT_TRUE(image.save(&buffer, format));
    return bytes;
}

QImage plain(QSize size, QColor color = Qt::darkGreen) {
    QImage image(size, QImage::Format_ARGB32);
    image.fill(color);
    return image;
}

/// Nothing that a PNG could shrink.
QImage noise(QSize size) {
    QImage image = plain(size);
    // The alpha is forced to 255. Random alpha would make the picture transparent, and the case
    // that expects a JPEG needs an opaque one.
    for (int y = 0; y < size.height(); ++y)
        for (int x = 0; x < size.width(); ++x)
            image.setPixel(x, y, QRandomGenerator::global()->generate() | 0xff000000);
    return image;
}

// The format is told from the signature at the head of the bytes, the size from what prepare
// reports.
QString describe(const ImageImportResult &result) {
    return QString("%1x%2 %3")
        .arg(result.size.width())
        .arg(result.size.height())
        .arg(result.bytes.startsWith("\x89PNG")    ? "PNG"
             : result.bytes.startsWith("\xff\xd8") ? "JPEG"
                                                   : "?");
}

// Empty when the file is accepted. An exception of another type isn't caught and fails the test.
std::optional<ImageImportError> errorOf(const QByteArray &file) {
    try {
        prepare(file, ImageKind::logo);
    } catch (const ImageImportException &exception) {
        return exception.error;
    }
    return std::nullopt;
}

TEST(ImageImport, SizeAndFormatFollowThePurpose) {
    const struct {
        QImage image;
        const char *format;
        ImageKind kind;
        const char *result;
    } cases[] = {{plain({4000, 3000}), "BMP", ImageKind::logo, "1024x768 PNG"},
                 {plain({500, 500}), "PNG", ImageKind::logo, "500x500 PNG"},
                 {plain({5000, 1}), "PNG", ImageKind::signature, "1000x1 PNG"},
                 {noise({700, 700}), "PNG", ImageKind::logo, "700x700 JPEG"},
                 {plain({700, 350}), "WEBP", ImageKind::productPhoto, "400x200 JPEG"},
                 {plain({700, 350}, Qt::transparent), "PNG", ImageKind::productPhoto, "400x200 PNG"},
                 {plain({700, 700}, Qt::transparent).convertToFormat(QImage::Format_Indexed8), "PNG",
                  ImageKind::productPhoto, "400x400 PNG"}};
    // Sides shrink in proportion: 4000x3000 times 1024/4000 gives 1024x768. The signature of
    // 5000x1 would come to a height of 0.2 and is held at 1. Transparent photos stay PNG, since
    // JPEG has no alpha.
    for (const auto &[image, format, kind, expected] : cases)
        EXPECT_EQ(describe(prepare(encoded(image, format), kind)), expected) << format;
}

TEST(ImageImport, APhotoStandsUpright) {
    QImage lying = plain({200, 100}, Qt::blue);
    for (int y = 0; y < 100; ++y)
        for (int x = 0; x < 100; ++x)
            lying.setPixelColor(x, y, Qt::red);
    // Orientation 6: the camera was turned, so the left side is the top.
    const QByteArray orientation("\xff\xe1\x00\x22"
                                 "Exif\0\0MM\0\x2a\0\0\0\x08\0\x01\x01\x12\0\x03\0\0\0\x01\0\x06\0\0\0\0\0\0",
                                 36);
    // The segment goes in behind the two bytes that open a JPEG. Its own length field says 0x22,
    // which is 34, and with the two marker bytes that makes the 36 above.
    const ImageImportResult result =
        prepare(encoded(lying, "JPEG").insert(2, orientation), ImageKind::productPhoto);
    EXPECT_EQ(result.decodedSize, QSize(200, 100));
    EXPECT_EQ(result.size, QSize(100, 200));
    const QImage upright = QImage::fromData(result.bytes);
    // JPEG shifts colours a little, hence a threshold and points far from the border between red
    // and blue.
    EXPECT_GT(upright.pixelColor(50, 20).red(), 200);
    EXPECT_GT(upright.pixelColor(50, 180).blue(), 200);
}

TEST(ImageImport, WhatIsNoPictureIsToldSo) {
    EXPECT_EQ(errorOf({}), ImageImportError::unreadable);
    EXPECT_EQ(errorOf("a text"), ImageImportError::unreadable);
    EXPECT_EQ(errorOf("<svg xmlns='http://www.w3.org/2000/svg' width='9' height='9'/>"),
              ImageImportError::unreadable);
    // Signature and header of a PNG take 33 bytes, so the size can still be read here and the
    // pixel data is what breaks off.
    EXPECT_EQ(errorOf(encoded(plain({300, 300}), "PNG").left(60)), ImageImportError::unreadable);
    const QByteArray picture = encoded(plain({9, 9}), "PNG");
    // A file of exactly largestFile bytes is still accepted, and the blanks behind the picture do
    // no harm. One more byte is too many.
    EXPECT_EQ(errorOf(picture + QByteArray(largestFile - picture.size(), ' ')), std::nullopt);
    EXPECT_EQ(errorOf(picture + QByteArray(largestFile - picture.size() + 1, ' ')),
              ImageImportError::fileTooLarge);
}

TEST(ImageImport, APictureThatUnpacksToGigabytesIsRefusedUnread) {
    QByteArray bomb = encoded(plain({9, 9}), "BMP");
    const qint32 side = 20'000;
    // Width and height stand at bytes 18 and 22 of a BMP. At 4 bytes a point, 20,000 x 20,000
    // would unpack to 1.6 GB.
    for (const int place : {18, 22})
        bomb.replace(place, 4, reinterpret_cast<const char *>(&side), 4);
    EXPECT_EQ(errorOf(bomb), ImageImportError::unreadable);

    // The head of a PNG with 14,000 x 14,000 points of 64 bits.
    const QByteArray deep = QByteArray::fromHex(
        "89504e470d0a1a0a0000000d49484452000036b0000036b01006000000f44b292a0000000049444154");
    // 14,000 x 14,000 points of 8 bytes come to about 1.57 GB.
    EXPECT_EQ(errorOf(deep), ImageImportError::unpacksTooLarge);
}

TEST(ImageImport, TellsWhatBecameOfThePicture) {
    const AppLocalizations &texts = lookupAppLocalizations("en");
    const auto told = [&](QSize decoded, QSize size) {
        return outcome(texts, ImageKind::logo, {{}, decoded, size});
    };
    EXPECT_EQ(told({600, 400}, {600, 400}), "Image added.");
    EXPECT_TRUE(told({4000, 3000}, {1024, 768}).contains("resized from 4000×3000 to 1024×768 px"));
    EXPECT_TRUE(told({500, 500}, {500, 500}).contains("only 500×500 px"));
}

} // namespace
