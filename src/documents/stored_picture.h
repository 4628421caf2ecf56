#pragma once

#include <QImage>

/// A picture from the Base64 text in which settings keep it, turned upright. No picture for an empty text and
/// for one that holds something else; a damaged text throws. The thread remembers its latest pictures.
QImage storedPicture(const QString &base64);
