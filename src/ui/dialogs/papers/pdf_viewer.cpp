/*
 * Draws a document's pages in one scrollable column and keeps rendered pictures of the pages in
 * view. A resize or a zoom step calls arrange, which drops the pictures, works out the top of each
 * page and sets the scroll ranges. paintEvent then places the pages through pageArea and renders
 * those it has no picture for. All sizes start in points and pass through scale, so anything that
 * changes its result must be followed by arrange.
 */
#include "ui/dialogs/papers/pdf_viewer.h"

#include "ui/theme/palette.h"
#include "ui/theme/sizes.h"

#include <QKeyEvent>
#include <QPageLayout>
#include <QScrollBar>
#include <QWheelEvent>

namespace {

QSizeF sizeOf(const PdfDocument &document, int page) {
    return document.pageLayout(page).fullRect(QPageLayout::Point).size();
}

} // namespace

PdfViewer::PdfViewer(std::shared_ptr<const PdfDocument> document) : m_document(std::move(document)) {
    setFrameShape(QFrame::NoFrame);
    setFocusPolicy(Qt::StrongFocus);
    // The greatest width and the greatest height are kept separately, so they may come from
    // different pages.
    for (int page = 0; page < m_document->pageCount(); ++page)
        m_widest = m_widest.expandedTo(sizeOf(*m_document, page));
}

qreal PdfViewer::scale() const {
    constexpr qreal largest = 2;
    // The widest page fills the room between the margins. At 600 points and 900 free pixels this
    // gives 1.5; 1500 pixels would give 2.5, held at 2. The user's zoom multiplies the result
    // afterwards.
    const qreal fitting = (viewport()->width() - 2 * Gap::cards) / m_widest.width();
    return std::clamp(fitting, 0.1, largest) * m_zoom;
}

QRectF PdfViewer::pageArea(int page) const {
    const QSizeF size = sizeOf(*m_document, page) * scale();
    // Narrower pages are centred. One too wide for the viewport still keeps a margin on both
    // sides, which matches the width that arrange gives to the scroll range.
    const qreal free = std::max<qreal>(2 * Gap::cards, viewport()->width() - size.width());
    return {QPointF(free / 2 - horizontalScrollBar()->value(), m_tops[page] - verticalScrollBar()->value()),
            size};
}

void PdfViewer::arrange() {
    // The pictures were rendered at the former scale and would no longer fit their areas.
    m_pictures.clear();
    m_tops.clear();
    qreal height = Gap::cards;
    for (int page = 0; page < m_document->pageCount(); ++page) {
        m_tops.append(height);
        height += sizeOf(*m_document, page).height() * scale() + Gap::cards;
    }
    const int width = int(m_widest.width() * scale()) + 2 * Gap::cards;
    horizontalScrollBar()->setRange(0, std::max(0, width - viewport()->width()));
    horizontalScrollBar()->setPageStep(viewport()->width());
    verticalScrollBar()->setRange(0, std::max(0, int(height) - viewport()->height()));
    verticalScrollBar()->setPageStep(viewport()->height());
    verticalScrollBar()->setSingleStep(Height::bar);
    viewport()->update();
}

void PdfViewer::zoom(qreal factor) {
    const qreal before = scale();
    m_zoom = std::clamp(m_zoom * factor, 0.5, 4.0);
    // At a zoom limit m_zoom does not change, so this is 1 and the position stays.
    const qreal grown = scale() / before;
    const int middle = viewport()->height() / 2;
    // Keeps the middle of the view in place. With a value of 100, a middle of 300 and growth of
    // 1.25, the target is 400 * 1.25 - 300 = 200. It is set after arrange, because a scroll bar
    // cuts values to its current range.
    const int target = int((verticalScrollBar()->value() + middle) * grown) - middle;
    arrange();
    verticalScrollBar()->setValue(target);
}

void PdfViewer::paintEvent(QPaintEvent *) {
    QPainter painter(viewport());
    painter.fillRect(viewport()->rect(), BrenkTokens::of().quietFill);
    const qreal pixels = devicePixelRatioF();
    for (int page = 0; page < m_document->pageCount(); ++page) {
        const QRect area = pageArea(page).toRect();
        if (!area.intersects(viewport()->rect())) {
            // Pages out of view give up their picture, so memory use follows what is visible, not
            // the page count.
            m_pictures.remove(page);
            continue;
        }
        QPixmap &picture = m_pictures[page];
        if (picture.isNull()) {
            // Rendered in device pixels to stay sharp: an area 400 wide at a ratio of 1.5 needs
            // 600 pixels.
            picture = QPixmap((QSizeF(area.size()) * pixels).toSize());
            picture.fill(Qt::white);
            QPainter pagePainter(&picture);
            m_document->paintPage(page, pagePainter, scale() * pixels);
            pagePainter.end();
            // Set only after painting. The scale given to paintPage already includes the ratio,
            // and a painter on a picture with a ratio would apply it again.
            picture.setDevicePixelRatio(pixels);
        }
        painter.drawPixmap(area.topLeft(), picture);
        painter.setPen(BrenkTokens::of().thinLine);
        painter.drawRect(area.adjusted(-1, -1, 0, 0));
    }
}

void PdfViewer::resizeEvent(QResizeEvent *event) {
    QAbstractScrollArea::resizeEvent(event);
    arrange();
}

void PdfViewer::wheelEvent(QWheelEvent *event) {
    if (event->modifiers() & Qt::ControlModifier)
        zoom(event->angleDelta().y() > 0 ? 1.25 : 0.8);
    else
        QAbstractScrollArea::wheelEvent(event);
}

void PdfViewer::keyPressEvent(QKeyEvent *event) {
    QScrollBar &bar = *verticalScrollBar();
    switch (event->key()) {
    case Qt::Key_Plus:
        return zoom(1.25);
    case Qt::Key_Minus:
        return zoom(0.8);
    case Qt::Key_Home:
        return bar.setValue(bar.minimum());
    case Qt::Key_End:
        return bar.setValue(bar.maximum());
    case Qt::Key_PageUp:
        return bar.triggerAction(QScrollBar::SliderPageStepSub);
    case Qt::Key_PageDown:
    case Qt::Key_Space:
        return bar.triggerAction(QScrollBar::SliderPageStepAdd);
    default:
        QAbstractScrollArea::keyPressEvent(event);
    }
}
