#pragma once

#include "core/company/image_import_service.h"

#include <functional>

class QWidget;

namespace ImageImportService {

/// Lets the user pick a picture, makes it ready for its purpose and says what became of it. `picked` runs
/// only when there is one, and only while `page` exists.
void pickAndPrepare(QWidget *page, ImageKind kind, std::function<void(const ImageImportResult &)> picked);

} // namespace ImageImportService
