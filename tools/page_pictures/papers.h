#pragma once

#include "documents/kit/pdf_document.h"

/// A printed document as a PDF, and one picture for each of its pages.
struct Paper {
    const char *name;
    std::function<PdfDocument()> draw;
};

/// Every paper that has pictures. A new one gets a line here.
const QList<Paper> &papers();

/// Writes the PDF and its pictures; answers whether that worked.
bool drawPaper(const Paper &paper, const QString &folder);
