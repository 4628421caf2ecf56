#pragma once

#include "documents/kit/pdf_document.h"

/// All that one page says, or the whole document, with one blank between its parts.
QString saidBy(const PdfDocument &paper, std::optional<int> page = {});

/// What no paper may have: a text outside the margins of its page, or on another text. Empty for a sound one.
std::string faultsOf(const PdfDocument &paper, const QMarginsF &margins);
