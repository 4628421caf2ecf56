#pragma once

#include "documents/kit/pdf_document.h"

#include <QHash>

namespace Kit {

/// Puts the blocks of one section on pages: pieces that fit on a page whole, others cut at a line of text.
class PageCutter {
public:
    /// `footerHeight` stays free at the foot of each page.
    PageCutter(Fonts &fonts, const Section &section, qreal footerHeight);

    QList<Page> cut();

private:
    /// An empty page: its header, and where the content begins.
    struct Sheet {
        QList<Mark> marks;
        qreal top;
    };

    Sheet sheet(qsizetype number);
    const Sheet &nextSheet();
    void openPage();
    void closePage();

    /// `tail` is the height of what must follow on the same page.
    void add(const Piece &piece, qreal tail = 0);
    void addByLines(const Piece &piece, qreal tail);
    void showHead(const Piece &piece);
    void put(const QList<Mark> &marks, qreal lower);
    void putStrip(Mark mark);

    bool isRoll() const { return m_section.pageSize.height() <= 0; }
    qreal half() const { return m_area.height() / 2; }
    qreal room() const { return m_area.bottom() - m_y + 0.01; }

    Fonts &m_fonts;
    const Section &m_section;
    const qreal m_footerHeight;
    /// Where header and content may stand.
    QRectF m_area;

    QList<Page> m_pages;
    Sheet m_sheet;
    std::optional<Sheet> m_next;
    qreal m_y = 0;
    /// The table head that this page shows above its last piece.
    std::shared_ptr<const Piece> m_head;
    /// The first mark of this page that stands after the expanding gap.
    std::optional<qsizetype> m_afterGap;
    QHash<const StripPaint *, qreal> m_stripHeights;
};

} // namespace Kit
