/*
 * Paints a list of placed texts with QPdfWriter and QPainter alone and returns the bytes of the
 * PDF, with no layout work. The texts must come in the order of their pages, since pages are only
 * ever added.
 */
#include "support/bare_pdf.h"

#include "documents/pdf_font_service.h"

#include <QBuffer>
#include <QPainter>
#include <QPdfWriter>

QByteArray paintBare(const QList<PdfDocument::Text> &texts, const QPageSize &size) {
    QByteArray bytes;
    QBuffer buffer(&bytes);
    buffer.open(QIODevice::WriteOnly);
    QPdfWriter writer(&buffer);
    writer.setPageSize(size);
    writer.setPageMargins({});
    QPainter painter(&writer);
    // Turns points into the writer's units: at 1200 dpi a point is 1200 / 72 = 16.67 units.
    const qreal unit = writer.logicalDpiX() / 72.0;
    int page = 0;
    for (const PdfDocument::Text &text : texts) {
        // The writer begins on page 0. A step from page 0 to page 2 adds two pages and leaves one
        // blank.
        while (page < text.page) {
            writer.newPage();
            ++page;
        }
        QFont font(PdfFontService::loadTheme());
        font.setPointSizeF(text.size);
        font.setBold(text.bold);
        font.setItalic(text.italic);
        painter.setFont(font);
        painter.setPen(text.color);
        painter.drawText(text.area.bottomLeft() * unit, text.text);
    }
    // The document is complete only once the painter has ended; before that `bytes` lacks its
    // closing part.
    painter.end();
    return bytes;
}
