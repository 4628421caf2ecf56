#pragma once

#include "documents/kit/pdf_document.h"

#include <QPageSize>

/// What a PDF costs at least: Qt's writer alone paints the texts where they are known to stand.
QByteArray paintBare(const QList<PdfDocument::Text> &texts, const QPageSize &size = QPageSize(QPageSize::A4));
