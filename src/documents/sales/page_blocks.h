#pragma once

#include "documents/kit/kit.h"
#include "documents/sales/document_context.h"

/// The text sizes and distances of a layout; those of classic unless it has its own. Distances never grow
/// with the text.
struct PdfTemplateStyle {
    qreal companyNameSize = 14;
    qreal companyDetailSize = 8;
    qreal sectionLabelSize = 8;
    qreal bodySize = 8;
    qreal tableFontSize = 8;
    qreal totalsFontSize = 9;
    qreal titleSize = 10;
    qreal cellPaddingH = 6;
    qreal cellPaddingV = 6;
    qreal blockPadding = 4;
    qreal blockGap = 2;

    PdfTemplateStyle scaled(qreal factor) const;
};

/// Over each page of a void document.
Kit::PageLayer buildDeclinedStamp();

/// The whole picture behind each page.
Kit::PageLayer buildFullPageWatermark(const QImage &image, qreal opacity);

/// The notes of the document, and what it corrects; nothing without either.
Kit::Block buildAdditionalNotes(const DocumentContext &document, const QColor &accent, qreal size);

/// The logo in a place that is neither very wide nor very narrow; nothing when it isn't shown.
Kit::Block buildCompanyLogo(const DocumentContext &document, qreal scale = 1);

/// The picture of the signature over its caption.
Kit::Block buildSignatureWidget(const PdfGenerationSettings &settings, qreal height, qreal captionSize,
                                qreal labelGap = 4);
