#pragma once

#include "core/company/image_import_service.h"

#include <functional>

class QWidget;

namespace ImageImportService {

/// Lets the user pick a picture, prepares it for its purpose and reports the result. `picked` runs only after
/// success, and only while `page` exists.
void pickAndPrepare(QWidget *page, ImageKind kind, std::function<void(const ImageImportResult &)> picked);

} // namespace ImageImportService
