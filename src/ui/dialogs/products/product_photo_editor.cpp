/*
 * Shows a product's photo in a square box and lets the user pick or remove it. Both buttons end in
 * store(), which for a product with an id writes to the database and shows the change only after
 * success, and otherwise just keeps the photo in memory for photo() to hand out. showPhoto() is
 * the one place where the photo changes, and arrange() then works out which parts are visible.
 */
#include "ui/dialogs/products/product_photo_editor.h"

#include "core/products/product_photo_service.h"
#include "ui/dialogs/pictures/pick_image.h"
#include "ui/dialogs/products/product_marks.h"
#include "ui/theme/draw.h"
#include "ui/theme/icons.h"
#include "ui/widgets/cards/layouts.h"
#include "ui/widgets/controls/button.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/overlays/app_error.h"

namespace {

// In logical pixels. It sizes the box and the photo in it, and is the height reserved during
// loading. At a pixel ratio of 2 the photo is made 176 pixels wide.
constexpr int side = 88;

Mark photoBox(const QImage &photo) {
    return {.text = AppLocalizations::of().productPhotoLabel(),
            .size = QSizeF(side, side),
            .paint = [photo](QPainter &painter, const QRectF &area, bool) {
                const QvPalette &colors = BrenkTokens::of();
                Draw::box(painter, area, Corner::card, colors.quietFill, colors.thinLine);
                if (photo.isNull()) {
                    QRectF icon(0, 0, IconSize::tile, IconSize::tile);
                    icon.moveCenter(area.center());
                    Icons::paint(painter, "add_a_photo", icon, colors.outline);
                    return;
                }
                painter.drawImage(area.topLeft(), photo);
                // The photo has covered the border of the first box, so the line is drawn once
                // more, without a fill.
                Draw::box(painter, area, Corner::card, Qt::transparent, colors.thinLine);
            }};
}

} // namespace

ProductPhotoEditor::ProductPhotoEditor(const std::optional<QString> &productId)
    : m_productId(productId), m_box(new MarkView(photoBox({}))), m_side(new QWidget) {
    const AppLocalizations &texts = AppLocalizations::of();
    m_pick = new Button(Button::Kind::Outlined, texts.productPhotoAdd(), "photo_library");
    m_remove = new Button(Button::Kind::Text, texts.tooltipRemove());
    m_remove->setTone(Tone::Red);
    connect(m_pick, &QPushButton::clicked, this, &ProductPhotoEditor::pick);
    connect(m_remove, &QPushButton::clicked, this, [this] { store(std::nullopt); });

    auto *buttons = new QHBoxLayout;
    buttons->setSpacing(Gap::controls);
    buttons->addWidget(m_pick);
    buttons->addWidget(m_remove);
    buttons->addStretch(1);
    QVBoxLayout *beside = rowsIn(m_side, Gap::inner);
    beside->addLayout(buttons);
    beside->addWidget(Label::note(ImageImportService::recommendation(texts, ImageKind::productPhoto)));
    beside->addStretch(1);
    QHBoxLayout *columns = columnsIn(this, Gap::cards);
    columns->addWidget(m_box, 0, Qt::AlignTop | Qt::AlignLeft);
    columns->addWidget(m_side, 1);

    // A new product has nothing to load. For a stored one the buttons stay hidden until the photo
    // has been read, so it can't be changed before it is known.
    m_loaded = !productId;
    arrange();
    if (productId)
        ask(
            this, [id = *productId](Database &db) { return ProductPhotoService::get(db, id); },
            [this](const std::optional<QByteArray> &photo) { showPhoto(photo); });
}

void ProductPhotoEditor::setFixed(bool fixed) {
    m_fixed = fixed;
    arrange();
}

void ProductPhotoEditor::pick() {
    ImageImportService::pickAndPrepare(this, ImageKind::productPhoto,
                                       [this](const ImageImportResult &result) { store(result.bytes); });
}

void ProductPhotoEditor::store(const std::optional<QByteArray> &photo) {
    if (!m_productId) {
        showPhoto(photo);
        return;
    }
    // The job takes copies of the id and the photo, since it may still run when the editor is
    // gone.
    const auto write = [id = *m_productId, photo](Database &db) {
        if (photo)
            ProductPhotoService::set(db, id, *photo);
        else
            ProductPhotoService::remove(db, id);
    };
    // The window is the context, so a failure is shown even if the form has been closed.
    change(window(), write, [editor = QPointer(this), photo] {
        if (editor)
            editor->showPhoto(photo);
    });
}

void ProductPhotoEditor::showPhoto(const std::optional<QByteArray> &photo) {
    m_photo = photo;
    m_loaded = true;
    // Only the box gets the small copy; m_photo keeps the full bytes. Bytes that can't be read as
    // an image show the placeholder, but still count as a photo that can be removed.
    m_box->setMark(photoBox(photo ? squarePhoto(*photo, side, Corner::card, devicePixelRatioF()) : QImage()));
    arrange();
}

// Must run after each change of m_loaded, m_fixed or m_photo, as the visibility depends on all
// three. A fixed editor without a photo disappears once loading is done, but until then it keeps
// its place.
void ProductPhotoEditor::arrange() {
    const AppLocalizations &texts = AppLocalizations::of();
    m_pick->setText(m_photo ? texts.productPhotoChange() : texts.productPhotoAdd());
    m_remove->setVisible(m_photo.has_value());
    m_side->setVisible(m_loaded && !m_fixed);
    // Reserves the space while the photo loads.
    m_box->setVisible(m_loaded);
    setMinimumHeight(m_loaded ? 0 : side);
    // Without a parent it would become a window of its own.
    if (parentWidget())
        setVisible(!m_loaded || !m_fixed || m_photo);
}
