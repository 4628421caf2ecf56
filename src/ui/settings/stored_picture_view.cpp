/*
 * Turns the stored text into an image in a background job and paints it on a framed white sheet.
 * `setPicture` remembers the text, clears the old image and starts the job; `paintEvent` draws
 * nothing until the result has arrived, and then fits it to the widget's current size.
 */
#include "ui/settings/stored_picture_view.h"

#include "core/storage/jobs/ask.h"
#include "documents/stored_picture.h"
#include "ui/theme/draw.h"
#include "ui/theme/icons.h"
#include "ui/theme/sizes.h"

#include <QStyle>

namespace {

constexpr int longestSide = 480;

} // namespace

void StoredPictureView::setPicture(const QString &base64) {
    if (base64 == m_base64)
        return;
    m_base64 = base64;
    m_picture = {};
    update();
    const auto show = [this, base64](const QImage &picture) {
        // The text may have been replaced while this one was being decoded. Its late result is
        // dropped, or it would cover the newer picture.
        if (base64 != m_base64)
            return;
        // A null image stands for text that couldn't be decoded or a job that failed; both show
        // the same icon.
        m_picture =
            picture.isNull() ? Icons::icon("broken_image").pixmap(IconSize::state).toImage() : picture;
        update();
    };
    const auto decode = [base64] {
        const QImage whole = storedPicture(base64);
        // Fits the picture into a square of 480 with its proportions kept: 1920 x 960 becomes 480
        // x 240. A smaller picture is enlarged.
        return whole.isNull()
                   ? whole
                   : whole.scaled(longestSide, longestSide, Qt::KeepAspectRatio, Qt::SmoothTransformation);
    };
    // Without text no job starts, and the widget stays blank instead of showing the broken
    // picture.
    if (!base64.isEmpty())
        inBackground(this, decode, show, [show](const Failure &) { show({}); });
}

void StoredPictureView::paintEvent(QPaintEvent *) {
    if (m_picture.isNull())
        return;
    const QMargins edge(Gap::tight, Gap::tight, Gap::tight, Gap::tight);
    const QSize fitted = m_picture.size().scaled(size().shrunkBy(edge), Qt::KeepAspectRatio);
    const QRect paper = QStyle::alignedRect(layoutDirection(), m_alignment, fitted.grownBy(edge), rect());
    QPainter painter(this);
    Draw::box(painter, paper, Corner::small, Qt::white, BrenkTokens::of().thinLine);
    painter.setRenderHint(QPainter::SmoothPixmapTransform);
    painter.drawImage(paper.marginsRemoved(edge), m_picture);
}
