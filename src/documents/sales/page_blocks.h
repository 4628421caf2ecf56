#pragma once

#include "documents/kit/kit.h"
#include "documents/sales/document_context.h"

/// The text sizes and distances of a layout. Distances never grow with the text.
struct PdfTemplateStyle {
    qreal companyNameSize;
    qreal companyDetailSize;
    qreal sectionLabelSize;
    qreal bodySize;
    qreal tableFontSize;
    qreal totalsFontSize;
    qreal cellPaddingH;
    qreal cellPaddingV;
    qreal blockPadding;
    qreal blockGap;
    qreal titleSize;

    PdfTemplateStyle scaled(qreal factor) const;
};

/// Over each page of a void document.
Kit::PageLayer buildDeclinedStamp();

/// The whole picture behind each page.
Kit::PageLayer buildFullPageWatermark(const QImage &image, qreal opacity);

/// The notes of the document, and what it corrects; nothing without either.
Kit::Block buildAdditionalNotes(const DocumentContext &document, const QColor &accent, qreal size);

/// The logo in a place that is neither very wide nor very narrow; nothing when it isn't shown.
Kit::Block buildCompanyLogo(const DocumentContext &document);

/// The picture of the signature over its caption.
Kit::Block buildSignatureWidget(const PdfGenerationSettings &settings, qreal height, qreal captionSize,
                                qreal labelGap = 4);
