#pragma once

#include "documents/kit/pdf_document.h"

#include <QAbstractScrollArea>
#include <QHash>

/// The pages of a finished document below one another, as wide as there is room. Ctrl with the wheel, "+" and
/// "-" change their size.
class PdfViewer : public QAbstractScrollArea {
    Q_OBJECT

public:
    explicit PdfViewer(std::shared_ptr<const PdfDocument> document);

protected:
    void paintEvent(QPaintEvent *event) override;
    void resizeEvent(QResizeEvent *event) override;
    void wheelEvent(QWheelEvent *event) override;
    void keyPressEvent(QKeyEvent *event) override;

private:
    /// Logical pixels per point.
    qreal scale() const;
    QRectF pageArea(int page) const;
    void zoom(qreal factor);
    void arrange();

    std::shared_ptr<const PdfDocument> m_document;
    /// Width and height in points.
    QSizeF m_widest;
    QList<qreal> m_tops;
    qreal m_zoom = 1;
    QHash<int, QPixmap> m_pictures;
};
