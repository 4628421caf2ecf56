/*
 * Paints a square button that shows either a picture view or a drawn hint; whether the view is
 * hidden decides which. A click opens the image picker, and its result is only emitted as base64.
 * The box doesn't show that picture by itself: whoever listens to picked() has to call setLogo().
 */
#include "ui/settings/choices/logo_box.h"

#include "ui/dialogs/pictures/pick_image.h"
#include "ui/settings/stored_picture_view.h"
#include "ui/theme/draw.h"
#include "ui/theme/icons.h"
#include "ui/theme/sizes.h"

LogoBox::LogoBox(int side) : m_picture(new StoredPictureView) {
    setFixedSize(side, side);
    setAccessibleName(AppLocalizations::of().companyInfoUploadLogoLabel());
    setCursor(Qt::PointingHandCursor);
    m_picture->setParent(this);
    // The view is in no layout. Setting its geometry once is enough because the size was fixed
    // above.
    m_picture->setGeometry(rect().adjusted(Gap::inner, Gap::inner, -Gap::inner, -Gap::inner));
    m_picture->hide();
    connect(this, &QAbstractButton::clicked, this, [this] {
        ImageImportService::pickAndPrepare(this, ImageKind::logo, [this](const ImageImportResult &result) {
            Q_EMIT picked(result.base64());
        });
    });
}

void LogoBox::setLogo(const QString &base64) {
    m_picture->setPicture(base64);
    m_picture->setVisible(!base64.isEmpty());
    // The hint is painted by this widget and not by the view, so it must be redrawn when a picture
    // comes or goes.
    update();
}

void LogoBox::paintEvent(QPaintEvent *) {
    const QvPalette &colors = BrenkTokens::of();
    QPainter painter(this);
    Draw::box(painter, rect(), Corner::card, underMouse() ? colors.hover : colors.field, colors.controlLine);
    if (hasFocus())
        Draw::focusRing(painter, rect(), Corner::card);
    // isHidden() asks for the view's own state; isVisible() would also be false while a parent
    // isn't shown.
    if (!m_picture->isHidden())
        return;
    const AppLocalizations &texts = AppLocalizations::of();
    const int middle = height() / 2;
    // The icon ends at the middle and the text starts below it: with a side of 180, the icon's
    // lower edge is at 90.
    Icons::paint(
        painter, "add_photo_alternate",
        QRect((width() - IconSize::state) / 2, middle - IconSize::state, IconSize::state, IconSize::state),
        colors.mutedText);
    QRect line(Gap::tight, middle + Gap::tight, width() - 2 * Gap::tight, Fonts::lineHeight(Text::Body));
    Draw::text(painter, line, texts.companyInfoUploadLogoLabel(), Fonts::font(Text::Body, Weight::Bold),
               colors.text, Qt::AlignCenter);
    Draw::text(painter, line.translated(0, line.height()), texts.companyInfoClickToBrowseLabel(),
               Fonts::font(Text::Small), colors.mutedText, Qt::AlignCenter);
}
