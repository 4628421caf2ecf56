#include "documents/stored_picture.h"

#include <QBuffer>
#include <QImageReader>

#include <stdexcept>

QImage storedPicture(const QString &base64) {
    const auto decoded = QByteArray::fromBase64Encoding(
        base64.toLatin1(), QByteArray::Base64Encoding | QByteArray::AbortOnBase64DecodingErrors);
    if (!decoded)
        throw std::runtime_error("A stored picture is damaged. Choose it again in the settings.");
    QBuffer buffer;
    buffer.setData(*decoded);
    QImageReader reader(&buffer);
    reader.setAutoTransform(true);
    return reader.read();
}
