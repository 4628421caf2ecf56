/*
 * Lays out a sales document as one section of roll paper for a PDF. The writer builds the Receipt,
 * sets the column widths in points from the paper and the columns shown, and turns the receipt's
 * lines into blocks that flow from top to bottom. The items become table rows or, when the receipt
 * asks for detail, a name with its figures below. Which form a table row takes depends on the
 * widths of its texts, so that choice is left to a callback. The head, the rows and the total
 * quantity share one set of column widths.
 */
#include "documents/receipt/thermal_template.h"

#include "core/text/maker.h"
#include "documents/receipt/receipt.h"

using namespace Kit;

namespace {

using Kind = ReceiptLine::Kind;
using Role = ReceiptLine::Role;

// In points, 72 to an inch of 25.4 mm: 58 mm is about 164.4 points and the margin about 11.3.
constexpr qreal millimetre = 72 / 25.4;
constexpr qreal margin = 4 * millimetre;

const TextStyle regular{.size = 5.5};
const TextStyle bold{.size = 5.5, .bold = true};

Block divider(bool dashed = false) {
    return rule({.thickness = 0.5, .height = 3, .dashed = dashed});
}

/// One row of the item table.
struct Cells {
    QString serial;
    QString name;
    QString quantity;
    QString rate;
    QString taxRate;
    QString total;
};

/// The widths of the item table, the same for all its rows. The figures give way until a name has room.
struct Columns {
    Columns(const Receipt &receipt, bool isNarrow)
        : page((isNarrow ? 58 : 80) * millimetre),
          serial(!receipt.showsSerials ? 0
                 : receipt.detailed    ? 12
                                       : 14),
          quantity(receipt.showsQuantities ? 36 : 0),
          tax(receipt.showsTaxRates ? 18 : 0),
          total(isNarrow ? 28 : 40) {
        constexpr qreal leastName = 36;
        const qreal room = page - 2 * margin;
        const qreal wished = serial + quantity + rate + tax + total;
        // With all columns in a table, narrow paper has room for 141.7 points and the figures wish
        // for 126, so the name gets its least width of 36 and the others shrink by 105.7 / 126,
        // about 0.84. On wide paper 204.1 - 138 leaves the name 66.1, and the factor is 1.
        name = std::max(leastName, room - wished);
        // Detailed items don't set their figures in these columns, so the serial keeps its full
        // width, which is also their indent.
        if (!receipt.detailed)
            for (qreal *width : {&serial, &quantity, &rate, &tax, &total})
                *width *= (room - name) / wished;
    }

    qreal page;
    qreal serial;
    qreal name;
    qreal quantity;
    qreal rate = 30;
    qreal tax;
    qreal total;
};

class RollWriter {
public:
    explicit RollWriter(const DocumentContext &document)
        : m_settings(document.settings),
          m_receipt(document, {.stampAboveName = true,
                               .taxSummaryBeforePayment = false,
                               .aliasNames = true,
                               .customerFactSeparator = " · ",
                               .branding = Maker::brandingLine}),
          m_columns(m_receipt, m_settings.pageSize == PageSize::thermal58) {}

    Section page() const {
        QList<Block> blocks;
        for (const ReceiptLine &line : m_receipt.lines)
            blocks.append(blockOf(line));
        // The height is 0 because a roll has no fixed length.
        return {.pageSize = {m_columns.page, 0}, .margins = padding(margin, margin), .content = flow(blocks)};
    }

private:
    TextStyle styleOf(Role role) const {
        // Indexed by the number of the enumerator, so it needs one factor for each size, in the
        // same order. After the division by 0.9 the first gives about 6.6 points, the third 8.5,
        // as large as the stamp, and the last about 10.4.
        constexpr qreal nameFactors[] = {0.7, 0.8, 0.9, 1.1};
        switch (role) {
        case Role::Detail:
        case Role::TaxSum:
            return regular;
        case Role::Heading:
            return bold;
        case Role::Plain:
        case Role::Sum:
            return {.size = 6};
        case Role::Strong:
        case Role::StrongSum:
        case Role::Thanks:
            return {.size = 6, .bold = true};
        case Role::CompanyName:
            return {.size = 8.5 * nameFactors[int(m_settings.thermalCompanyNameSize)] / 0.9, .bold = true};
        case Role::Stamp:
            return {.size = 8.5, .bold = true};
        case Role::Words:
            return {.size = 5, .italic = true};
        case Role::Notes:
            return {.size = 5.5, .italic = true};
        case Role::Branding:
            break;
        }
        return {.size = 4.5};
    }

    Block blockOf(const ReceiptLine &line) const {
        const TextStyle style = styleOf(line.role);
        switch (line.kind) {
        case Kind::Left:
            return text(line.texts[0], style);
        case Kind::Centered:
            return text(line.texts[0], style, Align::Center);
        case Kind::Packed:
            return packedText(line.texts, " | ", style);
        case Kind::Pair:
            return pair(line, style);
        case Kind::Rule:
        case Kind::DashedRule:
            return divider(line.kind == Kind::DashedRule);
        case Kind::Gap:
            return gap(line.height);
        case Kind::Items:
            break;
        }
        return items();
    }

    // Role::Strong alone makes the label bold. With StrongSum the figure at the right is bold and
    // its label is regular.
    static Block pair(const ReceiptLine &line, const TextStyle &style) {
        const QString &left = line.texts[0];
        // The document's number stays beside its label.
        const Block label = line.role == Role::Plain
                                ? fittedText(left, style)
                                : text(left, {.size = style.size, .bold = line.role == Role::Strong});
        // An empty block stands in for a missing label, so that the figure remains the second
        // child, at the right end.
        return row({.spread = Spread::Ends, .gap = 4},
                   {left.isEmpty() ? Block() : label, fittedText(line.texts[1], style)});
    }

    // The head is built by the same helpers as the rows, so a column that isn't shown drops out of
    // both.
    Block items() const {
        const Receipt &receipt = m_receipt;
        QList<Block> blocks{
            receipt.detailed
                ? row({}, {serial("#", bold), share(1, text("Item", bold)), text("Total", bold)})
                : tableRow({"Sl", "Description", receipt.quantityLabel, "Rate", "GST%", "Total"}, bold),
            divider()};
        for (const ReceiptItem &item : receipt.items)
            blocks.append(box({.padding = padding(0, 1.5)}, itemRows(item)));
        blocks.append(divider(true));
        if (!receipt.totalQuantity.isEmpty())
            blocks += {totalQuantity(), divider(true)};
        return flow(blocks);
    }

    // Details and discount are indented by the serial column, so that they start below the name.
    // Without serials that indent is 0.
    Block itemRows(const ReceiptItem &item) const {
        QList<Block> rows;
        if (m_receipt.detailed)
            rows = {row({}, {serial(item.serial, regular), share(1, text(item.name, bold))}),
                    indented(figures(item, bold))};
        else
            rows = {itemInTable(item)};
        for (const QString &detail : item.details)
            rows.append(indented(text(detail, regular)));
        if (!item.discount.isEmpty())
            rows.append(
                indented(text((m_receipt.detailed ? "Disc: " : "Discount: ") + item.discount, regular)));
        return column(rows);
    }

    /// A name that is too long for a narrow column takes the whole width, with the figures below it. Figures
    /// that their columns would make too small to read get a line with their labels.
    Block itemInTable(const ReceiptItem &item) const {
        constexpr qreal narrowName = 50;
        constexpr qreal leastFactor = 0.8;
        Cells cells{item.serial, item.name, item.quantityWithUnit(), item.rate, item.taxRate, item.total};
        const Block oneRow = tableRow(cells, regular);
        const Block name = row({}, {serial(item.serial, regular), share(1, wholeWords(item.name, regular))});
        // oneRow is already built with both texts. Blanking them now leaves a row of figures in
        // their usual columns, to stand below a name with a row of its own.
        cells.serial = cells.name = QString();
        const Block twoRows = column({name, tableRow(cells, regular)});
        const Block labelled = column({name, indented(figures(item, regular))});
        // The blocks and the columns are captured as copies and `this` is not, because the writer
        // is a temporary in buildThermalTemplate() and the callback may outlive it.
        return byTextWidths([=, columns = m_columns](const WidthOf &widthOf) {
            // Figures may shrink to 0.8 of their size. A rate column of 25.2 points, as on narrow
            // paper with all columns, takes texts of up to about 31.5; a wider one calls for the
            // labelled form.
            if (leastFactor * widthOf(item.rate, regular) > columns.rate ||
                leastFactor * widthOf(item.total, regular) > columns.total)
                return labelled;
            // With all columns, narrow paper gives the name 36 points, so a wider name moves above
            // its figures. Wide paper gives it 66, which is not below the limit, and the item
            // stays in one row.
            return columns.name < narrowName && widthOf(item.name, regular) > columns.name ? twoRows : oneRow;
        });
    }

    // Hidden figures become empty blocks, and the rate takes the share of the width that the
    // others leave. The total is bold for detailed items and regular below a table name.
    Block figures(const ReceiptItem &item, const TextStyle &total) const {
        const QString quantity = m_receipt.quantityLabel + ':' + item.quantityWithUnit();
        return row({.gap = 4}, {m_receipt.showsQuantities ? wholeWords(quantity, regular) : Block(),
                                share(1, fittedText("Rate:" + item.rate, regular)),
                                m_receipt.showsTaxRates ? fittedText(item.taxRate, regular) : Block(),
                                fittedText(item.total, total)});
    }

    Block totalQuantity() const {
        const QString label = "Total " + m_receipt.quantityLabel;
        if (m_receipt.detailed)
            return indented(text(label + ':' + m_receipt.totalQuantity, bold));
        // The label spans the serial and name columns. The rate, tax and total cells are left
        // empty, which keeps the number in the quantity column.
        return row({}, QList{fixed(m_columns.serial + m_columns.name, text(label, bold))} +
                           figureCells({.quantity = m_receipt.totalQuantity}, bold));
    }

    // In a table these widths add up to the room between the margins, since the figures were
    // scaled to what the name left.
    Block tableRow(const Cells &cells, const TextStyle &style) const {
        return row({},
                   QList{serial(cells.serial, style), fixed(m_columns.name, wholeWords(cells.name, style))} +
                       figureCells(cells, style));
    }

    QList<RowChild> figureCells(const Cells &cells, const TextStyle &style) const {
        // 1.5 points at the right of a figure keep it from touching the next. The total is the
        // last one and goes without, so it ends at the margin.
        const auto apart = [](const Block &figure) { return box({.padding = {0, 0, 1.5, 0}}, figure); };
        QList<RowChild> children;
        if (m_receipt.showsQuantities)
            children.append(
                fixed(m_columns.quantity, apart(wholeWords(cells.quantity, style, Align::Center))));
        children.append(fixed(m_columns.rate, apart(fittedText(cells.rate, style))));
        if (m_receipt.showsTaxRates)
            children.append(fixed(m_columns.tax, apart(fittedText(cells.taxRate, style))));
        children.append(fixed(m_columns.total, fittedText(cells.total, style, Align::End)));
        return children;
    }

    // Without serials both the width and the block are empty, so callers add this cell in either
    // case.
    RowChild serial(const QString &number, const TextStyle &style) const {
        return fixed(m_columns.serial, m_receipt.showsSerials ? fittedText(number, style) : Block());
    }

    Block indented(const Block &content) const {
        return box({.padding = {m_columns.serial, 0, 0, 0}}, content);
    }

    // A reference, so the settings have to outlive the writer. The receipt is declared before the
    // columns because they are measured from it.
    const PdfGenerationSettings &m_settings;
    const Receipt m_receipt;
    const Columns m_columns;
};

} // namespace

Section buildThermalTemplate(const DocumentContext &document) {
    return RollWriter(document).page();
}
