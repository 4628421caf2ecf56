/*
 * Turns icon names into vector outlines and fills them in the size and colour asked for. Each
 * outline is taken from the icon font once, scaled to a unit square and cached by name, so all
 * sizes and colours share it. Icons for Qt's controls go the same way, through an icon engine that
 * looks up its colour on each paint.
 */
#include "ui/theme/icons.h"

#include <QFontDatabase>
#include <QGlyphRun>
#include <QHash>
#include <QIconEngine>
#include <QPainterPath>
#include <QRawFont>
#include <QTextLayout>

namespace {

constexpr int drawnSize = 240;

QFont iconFont() {
    static const QString family = [] {
        const int id = QFontDatabase::addApplicationFont(QCoreApplication::applicationDirPath() +
                                                         "/assets/fonts/MaterialIcons-Regular.ttf");
        return QFontDatabase::applicationFontFamilies(id).value(0);
    }();
    QFont font(family);
    font.setPixelSize(drawnSize);
    font.setHintingPreference(QFont::PreferNoHinting);
    // Without this, Qt could take characters that the font lacks from another font.
    font.setStyleStrategy(QFont::NoFontMerging);
    return font;
}

/// The font has a ligature for each icon name. Returns the glyph's outline, scaled to the unit square; empty
/// for an unknown name.
QPainterPath outline(const QString &name) {
    QTextLayout layout(name, iconFont());
    layout.beginLayout();
    layout.createLine();
    layout.endLayout();
    const QList<QGlyphRun> runs = layout.glyphRuns();
    // A known name such as "check_circle" collapses into a single glyph. Otherwise the letters
    // stay separate glyphs, and the count gives the unknown name away.
    if (runs.size() != 1 || runs[0].glyphIndexes().size() != 1)
        return {};
    const QRawFont font = runs[0].rawFont();
    const qreal scale = 1.0 / drawnSize;
    // Glyph paths have their baseline at y = 0 and rise into negative y. Moving them down by the
    // ascent puts the top of the line at 0, and dividing by 240 follows.
    return QTransform::fromScale(scale, scale)
        .map(font.pathForGlyph(runs[0].glyphIndexes()[0]).translated(0, font.ascent()));
}

// Unknown names are cached too, as empty paths. The reference points into the hash, and a later
// insert may move it, so use it at once.
const QPainterPath &cachedOutline(const QString &name) {
    static QHash<QString, QPainterPath> outlines;
    const auto found = outlines.constFind(name);
    return found != outlines.constEnd() ? *found : *outlines.insert(name, outline(name));
}

class GlyphEngine : public QIconEngine {
public:
    GlyphEngine(const QString &name, Shade shade) : m_name(name), m_shade(shade) {}

    void paint(QPainter *painter, const QRect &area, QIcon::Mode mode, QIcon::State) override {
        Icons::paint(*painter, m_name, area,
                     mode == QIcon::Disabled ? BrenkTokens::of().outline : m_shade.color());
    }

    QPixmap pixmap(const QSize &size, QIcon::Mode mode, QIcon::State state) override {
        QPixmap pixmap(size);
        // A new pixmap has undefined contents.
        pixmap.fill(Qt::transparent);
        QPainter painter(&pixmap);
        paint(&painter, QRect(QPoint(), size), mode, state);
        return pixmap;
    }

    QIconEngine *clone() const override { return new GlyphEngine(*this); }

private:
    QString m_name;
    Shade m_shade;
};

} // namespace

namespace Icons {

void paint(QPainter &painter, const QString &name, const QRectF &area, const QColor &color) {
    painter.save();
    painter.setRenderHint(QPainter::Antialiasing);
    painter.translate(area.topLeft());
    painter.scale(area.width(), area.height());
    painter.fillPath(cachedOutline(name), color);
    painter.restore();
}

QIcon icon(const QString &name, Shade shade) {
    // The QIcon takes ownership of the engine.
    return QIcon(new GlyphEngine(name, shade));
}

bool exists(const QString &name) {
    return !cachedOutline(name).isEmpty();
}

} // namespace Icons
