/*
 * Turns a sales document into the bytes for a receipt printer. A writer builds the Receipt,
 * measures the item table against the usable width and then sends the receipt's lines from top to
 * bottom to one encoder. Names and labels are put into their printed form before they are
 * measured, because the layout counts characters. Items go into a table if its columns fit, and
 * otherwise into a few lines for each item. The encoder collects everything, so its bytes are
 * taken last, after the cut.
 */
#include "documents/receipt/receipt_bytes.h"

#include "core/text/maker.h"
#include "documents/receipt/esc_pos_encoder.h"
#include "documents/receipt/receipt.h"

#include <QRegularExpression>

namespace {

using Kind = ReceiptLine::Kind;
using Role = ReceiptLine::Role;

constexpr qsizetype quantityWidth = 4;
constexpr qsizetype taxWidth = 4;
constexpr qsizetype leastNameWidth = 3;
/// A name may lose its end in a column from this width on.
constexpr qsizetype usefulNameWidth = 12;
// In characters, in either direction: paper of 32 characters can be laid out with 22 to 42.
constexpr qint64 widestMargin = 10;
constexpr EscMode bold{.bold = true};

QStringList linesOf(const QString &text) {
    // The pair comes first in the pattern, so that it counts as one break and doesn't leave an
    // empty line between its two characters.
    static const QRegularExpression lineBreak("\\r\\n|[\\r\\n\\x{2028}\\x{2029}]");
    return text.split(lineBreak);
}

/// As it will stand in one line of the paper, so that its characters can be counted.
QString printed(const QString &text) {
    // Reading the bytes as Latin-1 gives one QChar for each byte, so size() counts what the
    // encoder makes of the text and not its Unicode characters.
    return QString::fromLatin1(EscPosEncoder::encodeText(linesOf(text).join(' ')));
}

/// Joined in as few lines as the width allows. A piece is never broken; one that is too long has its own
/// line.
QStringList packed(const QStringList &pieces, const QString &separator, qsizetype width) {
    QStringList lines;
    // With a width of 10 and a space between, "abcd" and "efgh" share a line, as 4 + 1 + 4 is 9.
    // "ij" starts the next one, as 9 + 1 + 2 is 12.
    for (const QString &piece : pieces)
        if (!lines.isEmpty() && lines.last().size() + separator.size() + piece.size() <= width)
            lines.last() += separator + piece;
        else
            lines.append(piece);
    return lines;
}

/// The words of a line. One that is wider than the paper is split, or the printer would break it anywhere.
QStringList wordsOf(const QString &line, qsizetype width) {
    QStringList words;
    // Two spaces in a row give an empty word here, which packed() joins again, so the spacing
    // within a line survives.
    for (QString word : line.split(' ')) {
        // The width must be above zero, or this loop would not end. A word of 70 characters at a
        // width of 32 gives 32, 32 and 6; one of exactly 32 isn't split.
        for (; word.size() > width; word.remove(0, width))
            words.append(word.left(width));
        words.append(word);
    }
    return words;
}

// Cuts what is longer, so that a cell can't push the ones after it out of their columns.
QString padRight(const QString &text, qsizetype width) {
    return printed(text).leftJustified(width, ' ', true);
}

/// What is longer stays whole.
QString padCenter(const QString &text, qsizetype width) {
    // An odd space goes to the right: "5" in a width of 4 gets one space before it and two after.
    return (QString(std::max<qsizetype>(0, width - text.size()) / 2, ' ') + text).leftJustified(width);
}

/// As short as it can be written.
QString bareQuantity(const ReceiptItem &item) {
    // Takes away one zero: "12.50" becomes "12.5", which fits the quantity column, and "2.00"
    // becomes "2.0". "10" has no decimals and stays.
    static const QRegularExpression lastZero("(?<=\\.\\d)0$");
    return QString(item.quantity).remove(lastZero);
}

// Relies on the order of the enumerators, as medium and whatever follows it get double height. The
// small font and the double width exclude each other, which writeText() counts on when it works
// out its width.
EscMode companyNameMode(ThermalCompanyNameSize size) {
    using enum ThermalCompanyNameSize;
    return {.bold = true,
            .fontB = size == xsmall,
            .height = size >= medium ? 2 : 1,
            .width = size == large ? 2 : 1};
}

/// The widths of the item table in characters.
struct Columns {
    Columns(const Receipt &receipt, qsizetype lineWidth) {
        bool quantitiesFit = true;
        for (const ReceiptItem &item : receipt.items) {
            serial = std::max(serial, item.serial.size());
            rate = std::max(rate, item.rate.size());
            total = std::max(total, item.total.size());
            quantitiesFit = quantitiesFit && bareQuantity(item).size() <= quantityWidth;
        }
        // A shown column costs its width and the space that writeRow() joins it with. With 48
        // characters, all columns and the least widths, the name gets 48 - 7 - 8 - 3 - 5 - 5 = 20;
        // with 32 it gets 4.
        name = lineWidth - (rate + 1) - (total + 1) - (receipt.showsSerials ? serial + 1 : 0) -
               (receipt.showsQuantities ? quantityWidth + 1 : 0) - (receipt.showsTaxRates ? taxWidth + 1 : 0);
        // tellsApart() cuts at `name`, so that width has to be set and found large enough first.
        fit = name >= leastNameWidth && (quantitiesFit || !receipt.showsQuantities) && tellsApart(receipt);
    }

    /// Whether the names still say what was sold when they are cut.
    bool tellsApart(const Receipt &receipt) const {
        QHash<QString, QString> wholeNames;
        for (const ReceiptItem &item : receipt.items) {
            const QString whole = printed(item.name).trimmed();
            const QString cut = whole.left(name);
            // At a width of 12, "Cotton shirt blue" and "Cotton shirt red" would both read "Cotton
            // shirt", so the table is given up. The same name twice passes, because the whole
            // names are equal.
            if ((cut != whole && name < usefulNameWidth) || wholeNames.value(cut, whole) != whole)
                return false;
            wholeNames.insert(cut, whole);
        }
        return true;
    }

    // Serial, rate and total start from their least widths and grow with the longest entry.
    qsizetype serial = 2;
    qsizetype name;
    qsizetype rate = 6;
    qsizetype total = 7;
    bool fit;
};

// The members are initialised in the order of their declaration, and they need it: the columns are
// measured from the receipt and the width, and the width comes from the paper. m_settings is a
// reference, so the settings have to outlive the writer.
class CharacterWriter {
public:
    explicit CharacterWriter(const DocumentContext &document)
        : m_settings(document.settings),
          m_receipt(document, {.stampAboveName = false,
                               .taxSummaryBeforePayment = true,
                               .aliasNames = false,
                               .customerFactSeparator = " | ",
                               .branding = QString(Maker::brandingLine).replace("·", "-")}),
          m_paperWidth(m_settings.pageSize == PageSize::thermal58 ? 32 : 48),
          m_width(m_paperWidth - std::clamp(m_settings.thermalWidthMargin, -widestMargin, widestMargin)),
          m_columns(m_receipt, m_width),
          m_encoder(m_paperWidth) {}

    // For a writer that is about to be discarded: the lines are added to the encoder, so a second
    // call would add them all again.
    QByteArray bytes() && {
        for (const ReceiptLine &line : m_receipt.lines)
            write(line);
        m_encoder.reverseFeed();
        m_encoder.cut();
        return m_encoder.bytes();
    }

private:
    EscMode modeOf(const ReceiptLine &line) const {
        constexpr Role strong[] = {Role::Heading, Role::Strong, Role::Stamp, Role::StrongSum, Role::Thanks};
        EscMode mode = line.role == Role::CompanyName
                           ? companyNameMode(m_settings.thermalCompanyNameSize)
                           : EscMode{.bold = std::ranges::count(strong, line.role) > 0};
        // Centring is left to the encoder, so these texts get no padding of their own.
        if (line.kind == Kind::Centered || line.kind == Kind::Packed)
            mode.align = EscAlign::center;
        return mode;
    }

    void write(const ReceiptLine &line) {
        switch (line.kind) {
        case Kind::Left:
        case Kind::Centered:
            return writeText(line.texts[0], modeOf(line));
        case Kind::Packed:
            return writePacked(line.texts, modeOf(line));
        case Kind::Pair:
            return writePair(line.texts[0], line.texts[1], modeOf(line));
        case Kind::Rule:
        case Kind::DashedRule:
            return m_encoder.hr();
        case Kind::Items:
            return writeItems();
        case Kind::Gap:
            break;
        }
    }

    void writeText(const QString &text, const EscMode &mode = {}, const QString &indent = {}) {
        // An empty text prints nothing, while an empty line inside a longer text does give a blank
        // line.
        if (text.isEmpty())
            return;
        // A wide letter takes the place of two, and the smaller font has a third more of them.
        const qsizetype width = (mode.fontB ? m_width * 4 / 3 : m_width / mode.width) - indent.size();
        // At a width of 48 the small font has 64 characters and the double width 24, less the
        // indent. No-break spaces hold their words together during packing and become plain spaces
        // afterwards.
        for (const QString &line : linesOf(text))
            for (QString part : packed(wordsOf(printed(line), width), " ", width))
                m_encoder.text(indent + part.replace(QChar::Nbsp, ' '), mode);
    }

    void writePacked(const QStringList &facts, const EscMode &mode) {
        QStringList texts;
        for (const QString &fact : facts)
            texts.append(printed(fact));
        // Whole facts are spread over the lines first; writeText() then breaks a fact that is
        // wider than a line.
        for (const QString &line : packed(texts, " | ", m_width))
            writeText(line, mode);
    }

    void writePair(const QString &first, const QString &second, const EscMode &mode) {
        const QString left = printed(first);
        const QString right = printed(second);
        // On 32 characters, texts of 20 and 11 leave a gap of 1 and share the line. With 20 and 12
        // they would touch, so the second goes to the right edge of the next line.
        const qsizetype gap = m_width - left.size() - right.size();
        if (gap > 0 || left.isEmpty() || right.isEmpty())
            return m_encoder.text(left + QString(std::max<qsizetype>(0, gap), ' ') + right, mode);
        writeText(left, mode);
        m_encoder.text(right.rightJustified(m_width), mode);
    }

    void writeItems() {
        // Decided once for the whole list, so that the head, the rows and the total quantity
        // agree.
        const bool inTable = !m_receipt.detailed && m_columns.fit;
        if (inTable)
            writeRow({.serial = "Sl",
                      .name = "Description",
                      .quantity = printed(m_receipt.quantityLabel).left(quantityWidth),
                      .rate = "Rate",
                      .taxRate = "GST%",
                      .total = "Total"},
                     bold);
        else
            writePair(m_receipt.showsSerials ? "# Item" : "Item", "Total", bold);
        m_encoder.hr();
        for (const ReceiptItem &item : m_receipt.items) {
            if (inTable)
                writeRow(withShortQuantity(item));
            else
                writeInDetail(item);
            for (const QString &detail : item.details)
                writeText(detail, {}, "  ");
            if (!item.discount.isEmpty())
                writeText("Disc: " + item.discount, {}, "  ");
        }
        m_encoder.hr();
        if (m_receipt.totalQuantity.isEmpty())
            return;
        const QString label = printed("Total " + m_receipt.quantityLabel);
        // The serial and name columns with the space between them, for example 2 + 1 + 20 = 23. A
        // label of that width puts the number under the quantities.
        const qsizetype room = m_columns.name + (m_receipt.showsSerials ? m_columns.serial + 1 : 0);
        if (inTable)
            m_encoder.text(padRight(label.size() > room ? "Total" : label, room) + ' ' +
                               padCenter(m_receipt.totalQuantity, quantityWidth),
                           bold);
        else
            writeText(label + ':' + m_receipt.totalQuantity, bold, "  ");
        m_encoder.hr();
    }

    // The unit stays if the column can hold it: "2 kg" has four characters and is kept, "10 kg"
    // has five and becomes "10".
    static ReceiptItem withShortQuantity(ReceiptItem item) {
        item.quantity = bareQuantity(item);
        if (const QString whole = printed(item.quantityWithUnit()); whole.size() <= quantityWidth)
            item.quantity = whole;
        return item;
    }

    // Serves the head as well, so headings and figures share their columns. The name is cut to its
    // column, while the rate and total columns are already as wide as their longest entries.
    void writeRow(const ReceiptItem &item, const EscMode &mode = {}) {
        QStringList cells;
        if (m_receipt.showsSerials)
            cells.append(padRight(item.serial, m_columns.serial));
        cells.append(padRight(item.name, m_columns.name));
        if (m_receipt.showsQuantities)
            cells.append(padCenter(item.quantity, quantityWidth));
        cells.append(item.rate.rightJustified(m_columns.rate));
        if (m_receipt.showsTaxRates)
            cells.append(item.taxRate.rightJustified(taxWidth));
        cells.append(item.total.rightJustified(m_columns.total));
        m_encoder.text(cells.join(' '), mode);
    }

    void writeInDetail(const ReceiptItem &item) {
        writeText(printed(m_receipt.showsSerials ? item.serial + ' ' + item.name : item.name), bold);
        QStringList figures{"Rate:" + item.rate, item.total};
        // Inserted before the quantity is prepended, which gives the order quantity, rate, tax
        // rate, total.
        if (m_receipt.showsTaxRates)
            figures.insert(1, item.taxRate);
        if (m_receipt.showsQuantities)
            figures.prepend(printed(m_receipt.quantityLabel + ':' + item.quantityWithUnit()));
        const QString gap = "  ";
        // On 32 characters the indent leaves 30. "Qty:2 pcs", "Rate:1,250.00" and "18%" take 9 + 2
        // + 13 + 2 + 3 = 29, so a total of "2,500.00" moves to a second line, at the right edge.
        QStringList lines = packed(figures, gap, m_width - gap.size());
        writeText(lines.takeFirst(), {}, gap);
        for (const QString &line : lines)
            m_encoder.text(line.rightJustified(m_width));
    }

    const PdfGenerationSettings &m_settings;
    const Receipt m_receipt;
    const int m_paperWidth;
    /// Of every line that is laid out.
    const qsizetype m_width;
    const Columns m_columns;
    EscPosEncoder m_encoder;
};

} // namespace

// The document is a copy, so the caller keeps its currency symbol. The symbol is replaced before
// the context is built from the document.
QByteArray buildReceiptBytes(SalesDocument document) {
    if (document.invoice.currencySymbol == "₹")
        document.invoice.currencySymbol = "Rs.";
    const DocumentContext context(document);
    return CharacterWriter(context).bytes();
}
