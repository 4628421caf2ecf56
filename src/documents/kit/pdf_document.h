#pragma once

#include "documents/kit/block.h"

#include <QMarginsF>
#include <QPageLayout>

#include <mutex>

class QPagedPaintDevice;

namespace Kit {

/// Something over the whole page, margins included; made by `stamp` and `pagePicture`.
using PageLayer = std::function<void(Fonts &fonts, const QRectF &page, QList<Mark> &marks)>;

/// A turned text in the middle of the page, rising to the right (in radians). It shrinks on small paper.
PageLayer stamp(const QString &text, const TextStyle &style, qreal opacity, qreal turn);

/// The whole picture in the middle of the page, with a distance to its edges.
PageLayer pagePicture(const QImage &image, qreal distance, qreal opacity);

inline constexpr QSizeF a4(595.28, 841.89);
inline constexpr QSizeF a5(419.53, 595.28);
inline constexpr QSizeF a6(297.64, 419.53);

/// Pages of one size with their own margins, header and footer.
struct Section {
    /// A height of 0 makes a roll that is as high as its content.
    QSizeF pageSize = a4;
    QMarginsF margins;
    /// Stands at the top of the section's page 1, 2 ...; a header of more than half a page is printed once.
    std::function<Block(int page)> header;
    /// Stands at the bottom of each page; pages are counted through the whole document.
    std::function<Block(int page, int count)> footer;
    PageLayer behind;
    PageLayer front;
    Block content;
};

} // namespace Kit

/// A finished paper: sections go in, pages come out, the same in the preview, on paper and in the file.
/// It may be made on any thread and painted on others.
class PdfDocument {
public:
    /// What a page says, for tests and searches; one entry for each look in each line.
    struct Text {
        int page;
        QRectF area;
        QString text;
        qreal size;
        bool bold;
        bool italic;
        QColor color;
    };

    explicit PdfDocument(const QList<Kit::Section> &sections);

    int pageCount() const { return int(m_pages.size()); }
    /// The page's size and orientation without margins; the first page is 0.
    QPageLayout pageLayout(int page = 0) const;

    /// Paints one page with its top left corner at the painter's origin.
    void paintPage(int page, QPainter &painter, qreal pixelsPerPoint) const;
    /// Paints the device's page ranges, or all pages without any, on a printer or a PDF writer; throws when
    /// the device refuses.
    void paintTo(QPagedPaintDevice &device) const;
    QByteArray toPdf() const;
    /// Replaces the file as a whole, or throws with the system's reason and leaves it as it was.
    void save(const QString &path) const;

    QList<Text> texts() const;

private:
    /// Answers false when a footer needs more height than was kept free, and notes how much.
    bool layOut(Kit::Fonts &fonts, const QList<Kit::Section> &sections, QList<qreal> &footerHeights);

    QList<Kit::Page> m_pages;
    /// Shaped texts can be painted on one thread at a time.
    std::shared_ptr<std::mutex> m_painting = std::make_shared<std::mutex>();
};
