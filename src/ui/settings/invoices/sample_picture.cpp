/*
 * Paints the top strip of a picture as a button and, at a press, opens the whole picture in a
 * dialog. Both work from the same pixmap, which is loaded once in the constructor. In the dialog,
 * the wheel, the keys and every resize end in `Viewer::zoom`, which keeps the zoom relative to the
 * width of the view.
 */
#include "ui/settings/invoices/sample_picture.h"

#include "core/storage/disk/folders.h"
#include "ui/theme/draw.h"
#include "ui/widgets/overlays/dialog_frame.h"

#include <QGraphicsPixmapItem>
#include <QGraphicsView>
#include <QPainterPath>
#include <QWheelEvent>

namespace {

constexpr int shownHeight = 140;
constexpr int viewerWidth = 1000;

/// Dragging and the arrow keys move the picture; the wheel, plus and minus zoom it.
class Viewer : public QGraphicsView {
public:
    explicit Viewer(const QPixmap &picture) {
        // A view doesn't take ownership of its scene, so the scene gets the view as its parent.
        setScene(new QGraphicsScene(this));
        scene()->addPixmap(picture)->setTransformationMode(Qt::SmoothTransformation);
        setFrameShape(NoFrame);
        setDragMode(ScrollHandDrag);
        setTransformationAnchor(AnchorUnderMouse);
        // Hidden scroll bars still hold the position, so dragging and the arrow keys go on
        // working.
        setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
        setVerticalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
        setAccessibleName(AppLocalizations::of().createInvoicePreviewLabel());
        // The height that the picture has when it fills the dialog's width between the two
        // margins.
        setFixedHeight(picture.scaledToWidth(viewerWidth - 2 * Gap::sections).height());
    }

protected:
    void resizeEvent(QResizeEvent *event) override {
        QGraphicsView::resizeEvent(event);
        // A factor of 1 keeps the user's zoom and only fits the scale to the new width.
        zoom(1);
    }

    // A usual wheel notch is 120 units and zooms by 1.25. Finer devices send less: 60 units zoom
    // by about 1.12, and negative values zoom out.
    void wheelEvent(QWheelEvent *event) override { zoom(std::pow(step, event->angleDelta().y() / 120.0)); }

    void keyPressEvent(QKeyEvent *event) override {
        if (event->key() == Qt::Key_Plus || event->key() == Qt::Key_Minus)
            zoom(event->key() == Qt::Key_Plus ? step : 1 / step);
        else
            QGraphicsView::keyPressEvent(event);
    }

private:
    static constexpr double step = 1.25;

    // At 1 the picture fills the width, and 4 is the closest. With a view of 900 and a picture of
    // 1800 pixels, zoom 1 gives a scale of 0.5 and zoom 2 gives 1. The lower bound for the scene's
    // width prevents a division by zero for an empty picture.
    void zoom(double by) {
        m_zoom = std::clamp(m_zoom * by, 1.0, 4.0);
        const double factor = m_zoom * viewport()->width() / std::max(1.0, sceneRect().width());
        setTransform(QTransform::fromScale(factor, factor));
    }

    double m_zoom = 1;
};

} // namespace

SamplePicture::SamplePicture(const QString &asset) : m_picture(Folders::asset(asset)) {
    setFixedHeight(shownHeight);
    setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Fixed);
    setText(AppLocalizations::of().createInvoicePreviewLabel());
    setCursor(Qt::PointingHandCursor);
    connect(this, &QAbstractButton::clicked, this, &SamplePicture::openViewer);
}

void SamplePicture::openViewer() {
    auto *dialog = new DialogFrame(this, text(), viewerWidth);
    dialog->setClosesOnPressBeside(true);
    dialog->content()->addWidget(new Viewer(m_picture));
    dialog->open();
}

void SamplePicture::paintEvent(QPaintEvent *) {
    QPainter painter(this);
    painter.setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform);
    QPainterPath outline;
    outline.addRoundedRect(rect(), Corner::control, Corner::control);
    painter.setClipPath(outline);
    // The source has the button's proportions, so nothing is distorted: for a button of 700 by 140
    // and a picture 1400 wide, the top 280 rows are drawn.
    const double whole = m_picture.width();
    painter.drawPixmap(rect(), m_picture, QRectF(0, 0, whole, whole * height() / width()));
    Draw::box(painter, rect(), Corner::control, Qt::transparent, BrenkTokens::of().thinLine);
    if (hasFocus())
        Draw::focusRing(painter, rect(), Corner::control);
}
