/*
 * Makes the blocks and page layers that don't depend on one layout: stamp, watermark, notes, logo
 * and signature, together with the scaling of a layout's text sizes. Colours, sizes and scales
 * come from the caller or the settings. Notes, logo and signature return an empty Block when they
 * have nothing to show, which callers test or pass on.
 */
#include "documents/sales/page_blocks.h"

#include "documents/paper_colors.h"
#include "documents/sales/document_texts.h"

using namespace Kit;

// Works on a copy, so the constexpr sizes of a layout can be scaled and still be used unscaled
// elsewhere.
PdfTemplateStyle PdfTemplateStyle::scaled(qreal factor) const {
    PdfTemplateStyle style = *this;
    // The list holds the text sizes only. At a factor of 1.5 a body size of 8 becomes 12, while a
    // blockGap of 2 stays 2. A new text size has to be added here to follow the font scale.
    for (qreal *size : {&style.companyNameSize, &style.companyDetailSize, &style.sectionLabelSize,
                        &style.bodySize, &style.tableFontSize, &style.totalsFontSize, &style.titleSize})
        *size *= factor;
    return style;
}

PageLayer buildDeclinedStamp() {
    return stamp("DECLINED", {.size = 72, .color = "#F44336", .bold = true}, 0.25, 0.6);
}

PageLayer buildFullPageWatermark(const QImage &image, qreal opacity) {
    return pagePicture(image, 48, opacity);
}

Block buildAdditionalNotes(const DocumentContext &document, const QColor &accent, qreal size) {
    const QString notes = document.invoice.notes.value_or(QString());
    QList<Block> lines;
    // What the document corrects comes before the notes. Each line brings a gap of 2 after it, and
    // the notes add 4 more, so 6 lie between the two parts.
    for (const QString &line : returnInfoLines(document.invoice, document.settings.amountSeparator))
        lines += {text(line, {.size = size, .color = PaperColor::label, .bold = true}), gap(2)};
    if (notes.isEmpty() && lines.isEmpty())
        return {};
    if (!notes.isEmpty()) {
        if (!lines.isEmpty())
            lines.append(gap(4));
        lines += {text("NOTES", {.size = size - 1, .color = accent, .bold = true, .spacing = 0.8}), gap(3),
                  text(notes, {.size = size, .color = PaperColor::detail, .italic = true})};
    }
    // The bar's left edge is in line with the table.
    constexpr qreal bar = 2.5;
    return box({.padding = {bar / 2, 0, 0, 0}},
               box({.padding = padding(8, 8), .fill = PaperColor::panel, .edges = {.left = {bar, accent}}},
                   column(lines)));
}

Block buildCompanyLogo(const DocumentContext &document, qreal scale) {
    const PdfGenerationSettings &settings = document.settings;
    const QImage &logo = settings.logo;
    // A null image has no height, so this test also keeps the division below from dividing by
    // zero.
    if (!settings.showLogo || logo.isNull())
        return {};
    // The width follows the picture's shape within limits, while the height is fixed. At a height
    // of 60, a logo of 1200 by 200 has a ratio of 6, which is cut to 3.5 and gives a place of 210
    // by 60; one of 100 by 400 is raised from 0.25 to 0.6 and gets 36 by 60.
    const qreal ratio = qreal(logo.width()) / logo.height();
    const qreal height = settings.logoSizePx * scale;
    return picture(logo, {height * std::clamp(ratio, 0.6, 3.5), height});
}

Block buildSignatureWidget(const PdfGenerationSettings &settings, qreal height, qreal captionSize,
                           qreal labelGap) {
    const QImage &image = settings.signature;
    if (image.isNull())
        return {};
    // The width keeps the picture's own ratio, without the limits of the logo: 300 by 100 pixels
    // at a height of 50 give 150 by 50. Picture and caption line up at the side where the
    // signature stands.
    return column({picture(image, {height * image.width() / image.height(), height}), gap(labelGap),
                   text("Authorised Signature", {.size = captionSize, .color = PaperColor::label})},
                  settings.signaturePosition == LogoPosition::right ? Across::End : Across::Start);
}
