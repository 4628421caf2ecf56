/*
 * Checks how blocks are measured, split over pages and turned into PDF. The tests build a Section
 * from nested blocks, hand it to PdfDocument and read the result back as words, text positions or
 * file bytes. Pages from tenLines and blocks from line() have round sizes, so the place of a page
 * break can be worked out by hand. faultsOf gives an empty string when a page is in order. The
 * last tests cover printing chosen pages, saving, and documents that move between threads.
 */
#include "documents/kit/kit.h"
#include "documents/paper_checks.h"

#include <QBuffer>
#include <QFile>
#include <QPdfWriter>
#include <QRegularExpression>

#include <thread>

using namespace Kit;
using testing::ElementsAre;

namespace {

const QMarginsF margins(20, 20, 20, 20);

/// A page with room for ten lines of 20 points.
Section tenLines(const Block &content) {
    // 240 less 20 on either side leaves 200 points in width and height, which the sums in the
    // tests below rest on.
    return {.pageSize = {240, 240}, .margins = margins, .content = content};
}

Block line(const QString &name) {
    return box({.leastHeight = 20}, text(name));
}

QStringList pagesOf(const PdfDocument &paper) {
    QStringList pages;
    for (int i = 0; i < paper.pageCount(); ++i)
        pages.append(saidBy(paper, i));
    return pages;
}

QString numbers(int from, int to) {
    QStringList words;
    for (int i = from; i <= to; ++i)
        words.append(QString::number(i));
    return words.join(' ');
}

} // namespace

TEST(Kit, neighboursShareTheWidth) {
    // Small wishes are met first and the rest is split evenly, not in proportion: of 220, the 20
    // is kept and 400 and 300 get 100 each. A second number acts as a least width: even thirds of
    // 220 would be 73, so the two 90s are kept and 40 remains. When the least widths don't fit
    // either, as 150 + 90 in 100, they are ignored and both get 50.
    const struct {
        QList<Widths> wishes;
        qreal available;
        QList<qreal> shares;
    } cases[] = {
        {{{100}, {50}}, 200, {100, 50}},
        {{{400}, {50}}, 200, {150, 50}},
        {{{400}, {300}, {20}}, 220, {100, 100, 20}},
        {{{400}, {90, 90}, {90, 90}}, 220, {40, 90, 90}},
        {{{400, 150}, {90, 90}}, 100, {50, 50}},
    };
    for (const auto &[wishes, available, shares] : cases) {
        const QList<qreal> given = shareWidth(wishes, available);
        ASSERT_EQ(given.size(), shares.size());
        for (int i = 0; i < shares.size(); ++i)
            EXPECT_NEAR(given[i], shares[i], 0.01) << "child " << i << " of " << available;
    }
}

TEST(Kit, longTextsStayInTheirPlace) {
    const QString words = QString("Shree Ganesh Trading Company ").repeated(9);
    const QString oneWord = QString("x").repeated(300);
    const QString script = QString::fromUtf8("श्री गणेश བཀྲ་ཤིས་བདེ་ལེགས། 王小明商店 ").repeated(9);
    for (const QString &one : {words, oneWord, script, QString("a\nb\n\nc")})
        for (const QString &other : {words, oneWord, script, QString()}) {
            const PdfDocument paper({Section{
                .margins = margins,
                .content = flow({
                    row({.spread = Spread::Ends}, {text(one, {.size = 14, .bold = true}), text(other)}),
                    row({.spread = Spread::Ends, .gap = 4},
                        {share(1, text(one)), text("12.00"), text(other)}),
                    row({.middle = true},
                        {fixed(60, text(one)), shareUpTo(2, text(other)), shareUpTo(1, text(one))}),
                    box({.padding = padding(8, 4)}, column({text(one), text(other)}, Across::End)),
                    grid({.weights = {1, 3}}, {{{text(one), text(other)}}, {{text(other), text(one)}}}),
                    textTable({}, {{"Name"}, {"Amount", Align::End}},
                              {{one, "₹ 1,250.00"}, {other, "₹ 5.00"}}),
                })}});
            EXPECT_EQ(faultsOf(paper, margins), "");
            EXPECT_TRUE(saidBy(paper).contains("₹ 1,250.00"));
            QString said = saidBy(paper);
            QString written = one;
            // Wrapping changes the spaces, so both sides are compared without them. The text is
            // placed eight times above, and its last letters show that its end wasn't cut off.
            for (QString *text : {&said, &written})
                text->remove(QRegularExpression("\\s"));
            EXPECT_TRUE(said.startsWith(written.left(20)));
            EXPECT_GE(said.count(written.right(5)), 5);
        }
}

TEST(Kit, pagesEndBetweenBlocks) {
    QList<Block> lines;
    for (int i = 1; i <= 9; ++i)
        lines.append(line(QString::number(i)));
    const QList<GridRow> rows{{{line("10")}}, {{line("11")}}, {{line("12")}}};
    // Nine lines take 180 of the 200 points. A column of two needs 40 and moves on whole, while a
    // grid may break between its rows, so 10 stays. The gap of 30 is more than the 20 left and
    // ends the page.
    const struct {
        const char *what;
        QList<Block> added;
        QStringList pages;
    } cases[] = {
        {"one fits", {line("10")}, {numbers(1, 10)}},
        {"a column stays together", {column({line("10"), line("11")})}, {numbers(1, 9), "10 11"}},
        {"a grid doesn't", {grid({.weights = {1}}, rows)}, {numbers(1, 10), "11 12"}},
        {"a gap ends with the page", {gap(30), line("10")}, {numbers(1, 9), "10"}},
    };
    for (const auto &[what, added, pages] : cases)
        EXPECT_EQ(pagesOf(PdfDocument({tenLines(flow(lines + added))})), pages) << what;
}

TEST(Kit, textHigherThanAPageGoesOn) {
    const QString words = numbers(1, 3000);
    const QList<Block> contents{
        text(words), box({.padding = padding(5, 5), .edges = Edges::all({1})}, text(words)),
        row({}, {share(1, text(words, {.size = 7})), share(1, text("side", {.size = 9}))})};
    for (const Block &content : contents) {
        Section section = tenLines(flow({line("first"), content, line("last")}));
        // Head and foot take at least 90 points each, so 200 − 180 = 20 are left on a page. The
        // text must still go forward and come out complete.
        section.header = [](int) { return box({.leastHeight = 90}, text("head")); };
        section.footer = [](int, int) { return box({.leastHeight = 90}, text("foot")); };
        const PdfDocument paper({section});
        EXPECT_EQ(faultsOf(paper, margins), "");
        QString said = saidBy(paper);
        said.remove("head ").remove("foot").remove("side ");
        EXPECT_EQ(said.simplified(), "first " + words + " last");
    }
}

TEST(Kit, headersAndFootersOfEachPage) {
    QList<Block> lines;
    for (int i = 1; i <= 12; ++i)
        lines.append(line(QString::number(i)));
    Section first = tenLines(flow(lines));
    // Page 1 has 200 − 60 − 20 = 120 points, room for six lines. The empty block on later pages
    // takes no room. Page numbers and the count of 3 run over both sections.
    first.header = [](int page) { return page == 1 ? box({.leastHeight = 60}, text("head")) : Block(); };
    first.footer = [](int page, int count) { return line(QString("%1/%2").arg(page).arg(count)); };
    Section second = tenLines(text("second"));
    second.footer = first.footer;
    EXPECT_EQ(pagesOf(PdfDocument({first, second})),
              QStringList({"head " + numbers(1, 6) + " 1/3", numbers(7, 12) + " 2/3", "second 3/3"}));

    first.header = [](int) { return text(numbers(100, 300)); };
    const PdfDocument tall({first});
    EXPECT_EQ(faultsOf(tall, margins), "");
    EXPECT_EQ(saidBy(tall).count("200"), 1) << "A header that fills the page is printed once.";
}

TEST(Kit, theExpandingGapPushesToTheFootOfTheLastPage) {
    // With three lines the gap opens wide, with nine it shrinks to nothing, and with ten the foot
    // gets a page of its own and is pushed down there too. It begins at 240 − 20 − 20 = 200.
    for (const int count : {3, 9, 10, 12}) {
        QList<Block> lines;
        for (int i = 1; i <= count; ++i)
            lines.append(line("line"));
        const PdfDocument paper({tenLines(flow(lines + QList<Block>{expandingGap(), line("foot")}))});
        const PdfDocument::Text foot = paper.texts().last();
        EXPECT_EQ(foot.page, paper.pageCount() - 1);
        EXPECT_NEAR(foot.area.top(), 200, 0.1) << count;
    }
}

TEST(Kit, aRollIsAsHighAsItsContent) {
    const auto heightOf = [](int lines) {
        // A page height of 0 makes a roll, whose height follows from its content: 5 + 20 + 5 = 30.
        // Gaps of 0 add nothing.
        const PdfDocument roll(
            {Section{.pageSize = {164, 0},
                     .margins = {5, 5, 5, 5},
                     .content = flow(QList<Block>(lines, gap(0)) + QList<Block>{line("a")})}});
        return roll.pageLayout().fullRect(QPageLayout::Point).height();
    };
    EXPECT_EQ(heightOf(1), 30);
    const PdfDocument endless({Section{.pageSize = {164, 0}, .content = text(numbers(1, 20000))}});
    EXPECT_GT(endless.pageCount(), 1) << "Viewers show no page above 14,400 points.";
}

TEST(Kit, tableHeadsAreRepeatedAndFiguresStayWhole) {
    QList<QStringList> rows;
    for (int i = 1; i <= 12; ++i)
        rows.append({"Long words that have to give way", "₹ 12,345.00", "₹ 99,999.00"});
    const TableLook look{.cell = {.size = 8}};
    const PdfDocument paper(
        {tenLines(textTable(look, {{"Name"}, {"Debit", Align::End}, {"Credit", Align::End}}, rows))});
    EXPECT_GT(paper.pageCount(), 1);
    // The long names have to wrap so that both figures stay whole, and the heads must open the
    // later pages too.
    for (const QString &page : pagesOf(paper)) {
        EXPECT_TRUE(page.startsWith("Name Debit Credit"));
        EXPECT_TRUE(page.endsWith("₹ 12,345.00 ₹ 99,999.00"));
    }
    EXPECT_EQ(faultsOf(paper, margins), "");
}

TEST(Kit, weightedColumnsMakeRoomForFiguresAndWords) {
    const Block names = text("Some words that can stand below one another");
    // By weight alone the 200 points would be split into 100, 50 and 50. The columns have to make
    // room for the figure, as the fitted text must keep its size of 10.
    const PdfDocument paper({tenLines(grid({.weights = {2, 1, 1}, .firm = {false, true, false}},
                                           {{{names, fittedText("12,34,567.00"), text("A Pharmacy")}}}))});
    EXPECT_THAT(saidBy(paper).toStdString(), testing::EndsWith("12,34,567.00 A Pharmacy"));
    for (const PdfDocument::Text &text : paper.texts())
        EXPECT_EQ(text.size, 10);
    EXPECT_EQ(faultsOf(paper, margins), "");
}

TEST(Kit, joinedRowsStayWithTheRowAbove) {
    // A row and the one joined to it take 20 + 20 = 40 points, so five pairs fill a page and two
    // go on to the next.
    QList<GridRow> rows;
    for (int i = 0; i < 7; ++i)
        rows += {{{line(QString::number(i)), line("x")}},
                 {.cells = {line("of " + QString::number(i) + " only")}, .joined = true}};
    const PdfDocument paper({tenLines(grid({.weights = {1, 4}}, rows))});
    EXPECT_THAT(pagesOf(paper),
                ElementsAre("0 x of 0 only 1 x of 1 only 2 x of 2 only 3 x of 3 only 4 x of 4 only",
                            "5 x of 5 only 6 x of 6 only"));
}

TEST(Kit, fittedTextShrinksButNeverGrows) {
    const auto sizeIn = [](qreal width) {
        const PdfDocument paper({tenLines(row({}, {fixed(width, fittedText("Item Name", {.size = 9}))}))});
        EXPECT_LE(paper.texts().first().area.width(), width);
        return paper.texts().first().size;
    };
    // A wide column leaves the size as it was asked for; only a narrow one reduces it.
    EXPECT_EQ(sizeIn(200), 9);
    EXPECT_LT(sizeIn(20), 5);
}

TEST(Kit, aStripGoesOnOverRowsAndPagesHoweverOftenItIsPainted) {
    struct Slice {
        qreal height;
        qreal offset;
        bool operator==(const Slice &) const = default;
    };
    QList<Slice> slices;
    // Fifteen separate grids hold this one strip, and it is painted as one slice on a page: 10 ×
    // 20 = 200 points from offset 0, then 5 × 20 = 100 from offset 200. The second toPdf must
    // begin at 0 again, so no offset may be kept between runs.
    const auto strip = std::make_shared<const StripPaint>([&](QPainter &, const QRectF &area, qreal offset) {
        slices.append({area.height(), offset});
    });
    QList<Block> rows;
    for (int i = 0; i < 15; ++i)
        rows.append(grid({.weights = {1}}, {{.cells = {line("item")}, .strip = strip}}));
    const PdfDocument paper({tenLines(flow(rows))});
    paper.toPdf();
    paper.toPdf();
    EXPECT_THAT(slices, ElementsAre(Slice{200, 0}, Slice{100, 200}, Slice{200, 0}, Slice{100, 200}));
}

TEST(Kit, theChosenPagesArePainted) {
    const auto page = [](qreal width) { return Section{.pageSize = {width, 240}, .content = line("item")}; };
    const PdfDocument paper({page(100), page(200), page(200), page(300)});
    // The widths tell which pages were painted. An empty choice means all of them, and the range
    // 3-9 stops at the fourth and last page.
    const struct {
        const char *chosen;
        QStringList widths;
    } cases[] = {{"", {"100", "200", "200", "300"}}, {"3", {"200"}}, {"1,3-9", {"100", "200", "300"}}};
    for (const auto &[chosen, widths] : cases) {
        QBuffer file;
        file.open(QIODevice::ReadWrite);
        QPdfWriter writer(&file);
        writer.setPageRanges(QPageRanges::fromString(chosen));
        paper.paintTo(writer);
        static const QRegularExpression size(R"(/MediaBox \[0 0 (\d+))");
        QStringList painted;
        for (const QRegularExpressionMatch &match : size.globalMatch(QString::fromLatin1(file.data())))
            painted.append(match.captured(1));
        EXPECT_EQ(painted, widths) << chosen;
    }
}

TEST(Kit, savingReplacesTheFileOrThrows) {
    const QTemporaryDir folder;
    const PdfDocument paper({tenLines(text("new"))});
    const QString path = folder.filePath("bill.pdf");
    for (int i = 0; i < 2; ++i) {
        paper.save(path);
        QFile file(path);
        ASSERT_TRUE(file.open(QIODevice::ReadWrite));
        EXPECT_TRUE(file.readAll().startsWith("%PDF"));
        // The next round saves over this emptied file, so finding %PDF again shows that the
        // content was replaced.
        file.resize(0);
    }
    EXPECT_THROW(paper.save(folder.filePath("missing/bill.pdf")), std::runtime_error);
    EXPECT_THROW(paper.save(folder.path()), std::runtime_error);
}

TEST(Kit, aDocumentOutlivesTheThreadThatDrewIt) {
    const auto draw = [] {
        return PdfDocument({tenLines(flow({text("Total"), text("श्री गणेश བཀྲ་ཤིས 王小明")}))});
    };
    for (int i = 0; i < 20; ++i) {
        std::optional<PdfDocument> paper;
        // Qt keeps font caches per thread, and those of this one are gone after join(). The
        // document must still print from the main thread, so it mustn't depend on them.
        std::thread([&] {
            paper = draw();
            paper->toPdf();
        }).join();
        // Another document begins on a thread of its own while this one is printed.
        std::thread other([&] { draw().toPdf(); });
        EXPECT_TRUE(paper->toPdf().startsWith("%PDF"));
        other.join();
    }
}
