#pragma once

#include "core/records/invoice.h"
#include "documents/kit/pdf_document.h"

/// A printed document as a PDF, and one picture for each of its pages.
struct Paper {
    QString name;
    std::function<PdfDocument()> draw;
};

/// Every paper that has pictures. A new one gets a line here.
const QList<Paper> &papers();

/// Every layout of a sales document with what a shop may print on it.
QList<Paper> salesPapers();

/// The sale that most of them show.
Invoice usualInvoice();

/// Writes the PDF and its pictures; answers whether that worked.
bool drawPaper(const Paper &paper, const QString &folder);
