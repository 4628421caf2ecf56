#pragma once

#include "core/storage/database.h"

#include <QSet>

/// At most one photo for each product, as it was given. A long list asks for many small pictures at once, so
/// what was read is remembered, "has no photo" too, as long as the file stays open.
namespace ProductPhotoService {

std::optional<QByteArray> get(Database &db, const QString &productId);
const QSet<QString> &idsWithPhoto(Database &db);
void set(Database &db, const QString &productId, const QByteArray &photo);
void remove(Database &db, const QString &productId);

/// Grows with every change. A picture that is shown belongs to a product and a revision; any thread may ask.
int revision();

} // namespace ProductPhotoService
