#pragma once

/// The layout kit: every paper of the program is drawn with it. Blocks stand in blocks; a parent hands a
/// width down, a child answers with its height, and the flow of a section is cut into pages:
///
///     using namespace Kit;
///     const TextStyle grey{.size = 9, .color = "#616161"};
///     const PdfDocument paper({Section{
///         .margins = QMarginsF(40, 40, 40, 40),
///         .content = flow({
///             row({.spread = Spread::Ends}, {text("Total", {.bold = true}), text("12.00")}),
///             gap(10),
///             notes.isEmpty() ? Block() : text(notes, grey),
///         })}});
///     paper.save("total.pdf");
///
/// All measures are points (1/72 inch), all text is plain text, and an empty `Block()` is left out.
#include "documents/kit/box.h"
#include "documents/kit/grid.h"
#include "documents/kit/pdf_document.h"
#include "documents/kit/shapes.h"
#include "documents/kit/stacks.h"
#include "documents/kit/text.h"
