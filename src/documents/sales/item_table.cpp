/*
 * Lays out the items of a sales document as a grid. The constructor of ItemTable works out the
 * list of columns from the settings and the look; build then walks that list for the head, the sum
 * row and each item, so the place of a cell follows from its column. A column makes its cell from
 * a Line, which pairs an item with its tax. With a border the table is a full grid; without one,
 * shaded rows and closing rules take the place of the lines.
 */
#include "documents/sales/item_table.h"

#include "core/records/product_type.h"
#include "core/text/formatters.h"
#include "core/text/quantities.h"
#include "documents/paper_colors.h"
#include "documents/sales/document_texts.h"

#include <cmath>

using namespace Kit;

namespace {

const QColor serviceTag("#9A5530");
const QColor productTag("#55585F");
const QColor unitDiscount("#55702A");
const QColor closingRule("#BDBDBD");

// One item with what the columns need beyond it. tax is the amount for the whole line, and
// taxPercent is in percent, 18 rather than 0.18. The item is held by reference and must outlive
// the Line.
struct Line {
    const InvoiceItem &item;
    int place;
    double tax;
    double taxPercent;
};

// How one column is titled, sized and filled. Either text or block must be set, and addLines
// prefers block. Columns are made from brace lists by position, so a new field belongs at the end.
struct Column {
    QString title;
    qreal weight;
    /// Figures stay in one line each; a line break begins the next.
    std::function<QString(const Line &)> text;
    Align align = Align::Start;
    // When false, the text wraps at whole words instead. The flag also goes into the grid's firm
    // list.
    bool figures = true;
    /// In place of the text.
    std::function<Block(const Line &)> block = nullptr;
    /// Below all lines, when the quantities are added up.
    QString sum = {};
};

struct MetadataColumn {
    // The key under which the settings switch the column on.
    const char *name;
    const char *title;
    const char *shortTitle;
    qreal weight;
    // Points to the member that holds the text, so that one function can read all these columns.
    std::optional<QString> ProductMetadata::*value;
    // A date is printed with the pattern of the settings and counts as a figure.
    bool isDate = false;
};

// The order here is the order in which the chosen columns are printed.
const MetadataColumn metadataColumns[] = {
    {"storageLocation", "Storage", "Storage", 1.4, &ProductMetadata::storageLocation},
    {"containerNumber", "Container No.", "Container No.", 1.4, &ProductMetadata::containerNumber},
    {"batchNumber", "Batch No.", "Batch No.", 1.4, &ProductMetadata::batchNumber},
    {"manufactureName", "Mfr. Name", "Mfr.", 1.4, &ProductMetadata::manufactureName},
    {"manufactureDate", "Mfg. Date", "Mfg. Date", 1.6, &ProductMetadata::manufactureDate, true},
    {"expiryDate", "Expiry", "Expiry", 1.6, &ProductMetadata::expiryDate, true},
    {"supplierName", "Supplier", "Supplier", 1.4, &ProductMetadata::supplierName},
    {"skuCode", "SKU", "SKU", 1.4, &ProductMetadata::skuCode},
    {"notes", "Notes", "Notes", 2.2, &ProductMetadata::notes},
};

/// The picture as wide as the table, repeated down the rows.
std::shared_ptr<const StripPaint> watermarkStrip(const QImage &picture, qreal opacity) {
    // A null picture has a width of 0, by which the height below would be divided.
    if (picture.isNull())
        return nullptr;
    // Captures by value, so the painter still has the picture after this function has returned.
    return std::make_shared<StripPaint>([=](QPainter &painter, const QRectF &area, qreal offset) {
        // Keeps the proportions: a picture of 400 by 200 on an area 500 wide becomes 250 high.
        const qreal height = area.width() * picture.height() / picture.width();
        painter.setClipRect(area);
        painter.setOpacity(opacity);
        // Starts above the area by the part of a picture that the offset has used up. With an
        // offset of 620 and a height of 250 that is 120, so the pattern runs on from one area to
        // the next; the clip cuts off what sticks out.
        for (qreal y = area.top() - std::fmod(offset, height); y < area.bottom(); y += height)
            painter.drawImage(QRectF(area.left(), y, area.width(), height), picture);
    });
}

class ItemTable {
public:
    // m_columns comes last because columns() already reads the document, the settings, the look
    // and m_isGrid. The members must stay declared in this order.
    ItemTable(const DocumentContext &document, const ItemTableLook &look)
        : m_document(document),
          m_settings(document.settings),
          m_look(look),
          m_isGrid(look.border.thickness > 0),
          m_columns(columns()) {}

    Block build() const {
        GridLook look{
            .edges = Edges::all(m_look.border), .columnLines = m_look.border, .rowLines = m_look.border};
        GridRow head{.fill = m_look.headFill};
        GridRow sum;
        // One pass fills the weights, the firm flags and both title rows, so they have equally
        // many entries in the same order.
        for (const Column &column : m_columns) {
            look.weights.append(column.weight);
            look.firm.append(column.figures);
            head.cells.append(titleCell(column, column.title, m_look.headSize, m_look.headColor));
            sum.cells.append(column.sum.isEmpty() ? Block() : titleCell(column, column.sum, m_look.size));
        }
        QList<GridRow> rows{head};
        addLines(rows);
        // Right after addLines the row at 1 is the first item. It is tied to the head, so that the
        // head isn't left alone at the foot of a page; a rule added earlier would take its place.
        if (rows.size() > 1)
            rows[1].keepsWithPrevious = true;
        addRule(rows);
        // The look must ask for the sum, and the settings too, as totalQuantity has a value just
        // when they show it.
        if (m_look.totalQuantity && m_document.totalQuantity) {
            rows.append(sum);
            addRule(rows);
        }
        return grid(look, rows);
    }

private:
    // A table with borders has its lines already. joined lets one cell stand for the whole row.
    void addRule(QList<GridRow> &rows) const {
        if (!m_isGrid)
            rows.append(
                {.cells = {rule({.thickness = m_look.ruleThickness, .color = closingRule})}, .joined = true});
    }

    BoxLook cellLook() const {
        return {.padding = padding(m_look.cellPaddingH, m_look.cellPaddingV), .middle = true};
    }

    Block titleCell(const Column &column, const QString &title, qreal size,
                    const QColor &color = Qt::black) const {
        return box(cellLook(), fittedText(title, {.size = size, .color = color, .bold = true}, column.align));
    }

    QList<Column> columns() const {
        const auto money = [this](double amount) { return m_document.plainMoney(amount); };
        // Details appear when the look allows them and the settings switch them on by name.
        QList<MetadataColumn> details;
        if (m_look.metadata)
            std::copy_if(
                std::begin(metadataColumns), std::end(metadataColumns), std::back_inserter(details),
                [this](const auto &column) { return m_settings.metadataColumns.value(column.name); });
        // A look that asks for short titles still gets the long ones when no detail column takes
        // up room.
        const bool shortTitles = m_look.shortTitles && !details.isEmpty();
        const Align middle = m_isGrid ? Align::Center : Align::Start;
        const Align end = m_isGrid ? Align::End : Align::Start;
        const qreal scale = m_look.columnScale;

        QList<Column> columns;
        if (m_settings.showSlNoInPdf)
            columns.append({"Sl No", m_look.serialWeight * scale,
                            [](const Line &line) { return QString::number(line.place + 1); }, middle});
        // This weight isn't multiplied by the scale, so a smaller columnScale leaves the name a
        // larger part of the width. The column has a block instead of a text, and the word "Total"
        // is its cell in the sum row.
        columns.append({"Item Name", m_settings.showGstFields ? 3.0 : 4.0, nullptr, Align::Start, false,
                        [this](const Line &line) { return nameCell(line.item); }, "Total"});
        if (m_settings.showGstFields)
            columns.append({"HSN/SAC", 1.4 * scale,
                            [](const Line &line) { return line.item.product.hsncode; }, Align::Start, false});
        // The function copies the column, because details is gone by the time the cells are made.
        for (const MetadataColumn &column : std::as_const(details))
            columns.append({shortTitles ? column.shortTitle : column.title, column.weight * scale,
                            [this, column](const Line &line) { return metadata(line.item, column); },
                            Align::Start, column.isDate});
        // The 0 for an absent total isn't printed, since build leaves out the sum row in that
        // case.
        if (m_settings.showQuantity)
            columns.append({m_document.quantityLabel, scale,
                            [](const Line &line) { return quantity(line.item); }, middle, true, nullptr,
                            Quantities::text(m_document.totalQuantity.value_or(0))});
        columns.append({m_settings.showQuantity ? "Price" : "Rate", 1.5 * scale,
                        [=, this](const Line &line) { return money(price(line.item)); }, middle});
        if (m_settings.showTaxColumn && m_document.invoice.taxMode != TaxMode::none)
            addTaxColumns(columns, middle);
        if (m_settings.showDiscount)
            columns.append({shortTitles ? "Disc." : "Discount", 1.2 * scale,
                            [=](const Line &line) {
                                // A discount in percent has its rate in brackets on a second line,
                                // below the amount.
                                const InvoiceItem &item = line.item;
                                const QString amount = money(item.totalDiscount());
                                return item.discountIsPercent && item.discount > 0
                                           ? amount + "\n(" + Quantities::text(item.discount) + "%)"
                                           : amount;
                            },
                            end});
        columns.append(
            {"Total", 1.5 * scale, [=](const Line &line) { return money(line.item.total()); }, end});
        return columns;
    }

    // parts is the number of equal columns that share the tax. A line with a tax of 18 at 18%
    // shows 9.00 and 9.0% under both CGST and SGST, but the full amount under IGST.
    void addTaxColumns(QList<Column> &columns, Align align) const {
        const auto add = [&](const char *title, qreal weight, int parts) {
            const auto text = [this, parts](const Line &line) {
                // Halved rates and a rate made from a fraction go through withDecimal, which
                // rounds them: 0.07 times 100 isn't exactly 7 in a double. An item's own undivided
                // rate is printed like a quantity.
                const auto percent = parts > 1 || m_document.invoice.taxMode == TaxMode::global
                                         ? withDecimal
                                         : Quantities::text;
                return m_document.plainMoney(line.tax / parts) + "\n(" + percent(line.taxPercent / parts) +
                       "%)";
            };
            columns.append({title, weight * m_look.columnScale, text, align});
        };
        if (m_document.igst) {
            add("IGST", 1.2, 1);
        } else if (m_document.cgstSgst) {
            add("CGST", 1.2, 2);
            add("SGST", 1.2, 2);
        } else {
            add("Tax", 1, 1);
        }
    }

    // Adds a row for each item, and a second one when its description goes on a new line.
    void addLines(QList<GridRow> &rows) const {
        const Invoice &invoice = m_document.invoice;
        const bool global = invoice.taxMode == TaxMode::global;
        const InvoiceTotals &totals = m_document.totals;
        // With one tax for the whole document, each line shows a share by its taxable value. A tax
        // of 180 on a subtotal of 1,000 is 0.18 for each unit, so a line of 400 shows 72. A
        // subtotal of 0 gives no tax instead of a division by zero.
        const double taxOfOne = totals.subtotal > 0 ? totals.tax / totals.subtotal : 0;
        // One calculator takes the items in their order and gives the taxable value of each under
        // the terms of the invoice.
        InvoiceTotalsCalculator calculator(invoice.terms());
        // The item rows share this one painter; with a full-page watermark they have none.
        const auto strip = m_settings.watermarkFullPage
                               ? nullptr
                               : watermarkStrip(m_settings.watermark, m_settings.watermarkOpacity);
        for (int i = 0; i < invoice.items.size(); ++i) {
            const InvoiceItem &item = invoice.items[i];
            const double taxable = calculator.add(item.values()).taxable;
            // invoice.taxRate is a fraction and is multiplied by 100, while product.taxRate is
            // used as a percentage already.
            const Line line{item, i, global ? taxOfOne * taxable : item.taxAmount(),
                            global ? invoice.taxRate * 100 : item.product.taxRate};
            // Without borders the second, fourth and further even lines are shaded, to tell the
            // rows apart.
            GridRow row{.fill = i % 2 && !m_isGrid ? PaperColor::panel : QColor(Qt::transparent),
                        .strip = strip};
            for (const Column &column : m_columns)
                row.cells.append(column.block ? column.block(line) : textCell(column, column.text(line)));
            rows.append(row);
            if (m_settings.descriptionNewLineInPdf && hasDescription(item)) {
                // The item's row is already copied into the list, so it can be reused: the
                // description keeps the same fill and strip.
                row.cells.clear();
                // An empty cell under the serial number makes the description begin below the
                // name. The condition must match the one in columns().
                if (m_settings.showSlNoInPdf)
                    row.cells.append(Block());
                row.cells.append(descriptionRowCell(item));
                row.joined = true;
                rows.append(row);
            }
        }
    }

    Block textCell(const Column &column, const QString &text) const {
        const TextStyle style{.size = m_look.size};
        if (!column.figures)
            return box(cellLook(), wholeWords(text, style, column.align));
        QList<Block> lines;
        // A text such as "9.00\n(9.0%)" gives two fitted lines, one above the other.
        for (const QString &line : text.split('\n'))
            lines.append(fittedText(line, style, column.align));
        // Kit:: is needed because the parameter hides the function of that name.
        return box(cellLook(), lines.size() == 1 ? lines.first() : Kit::column(lines));
    }

    // Asked for both places of a description, the name cell and the row below, so that they agree
    // on when there is one.
    bool hasDescription(const InvoiceItem &item) const {
        return m_settings.showDescriptionInPdf && !item.printedDescription().isEmpty();
    }

    Block nameCell(const InvoiceItem &item) const {
        const qreal size = m_look.size;
        const auto money = [this](double amount) { return m_document.plainMoney(amount); };
        QList<Block> lines{
            wholeWords(item.product.displayName(m_settings.showAliasNameInPdf), {.size = 0.9 * size})};
        if (hasDescription(item) && !m_settings.descriptionNewLineInPdf)
            lines.append(text(item.printedDescription(),
                              {.size = 0.75 * size, .color = PaperColor::detail, .italic = true}));
        if (m_settings.showTypeTag && m_settings.businessType == BusinessType::both) {
            const bool isService = item.product.type == ProductType::service;
            lines.append(text(isService ? "Service" : "Product",
                              {.size = 0.7 * size, .color = isService ? serviceTag : productTag}));
        }
        // Spells out an amount taken off each unit, such as "(100.00 - 10.00 = 90.00/item)".
        // Percentages and discounts that aren't per unit are left to the discount column.
        if (m_settings.showDiscount && item.discountPerUnit && !item.discountIsPercent && item.discount > 0) {
            const double price = item.effectivePrice();
            lines.append(text("(" + money(price) + " - " + money(item.discount) + " = " +
                                  money(price - item.discount) + "/item)",
                              {.size = 0.7 * size, .color = unitDiscount}));
        }
        BoxLook look = cellLook();
        // Several lines get half the padding above and below, which keeps the row from growing too
        // high.
        if (lines.size() > 1)
            look.padding = padding(m_look.cellPaddingH, m_look.cellPaddingV / 2);
        return box(look, column(lines));
    }

    Block descriptionRowCell(const InvoiceItem &item) const {
        const qreal across = m_look.cellPaddingH;
        // Inside a grid the text gets half the padding above it; otherwise none, as the cells of
        // the item already leave room below them.
        return box({.padding{across, m_isGrid ? m_look.cellPaddingV / 2 : 0, across, m_look.cellPaddingV},
                    .edges{.top = m_look.border}},
                   text(item.printedDescription(),
                        {.size = 0.85 * m_look.size, .color = PaperColor::detail, .italic = true}));
    }

    // The item's own unit wins over that of the product, even when it is empty; the number then
    // stands alone.
    static QString quantity(const InvoiceItem &item) {
        const QString unit = item.unit.value_or(item.product.unit).trimmed();
        const QString number = Quantities::text(item.quantity);
        return unit.isEmpty() ? number : number + ' ' + unit;
    }

    /// Without a column for discounts the price is what was paid for one.
    double price(const InvoiceItem &item) const {
        // With the discount column hidden, 2 pieces with a total of 180 show a price of 90. A
        // quantity of 0 can't be divided by, so it falls back to the effective price.
        return m_settings.showDiscount || item.quantity == 0 ? item.effectivePrice()
                                                             : item.total() / item.quantity;
    }

    QString metadata(const InvoiceItem &item, const MetadataColumn &column) const {
        const QString text = item.metadata ? ((*item.metadata).*column.value).value_or(QString()) : QString();
        // A date that can't be parsed is printed as it is stored. Unlike formatPdfDate, this
        // follows the language of the settings.
        const std::optional<QDateTime> date = column.isDate ? AppDate::parse(text) : std::nullopt;
        return date ? AppFormatters::formatShortDate(date, m_settings.datePattern, m_settings.language)
                    : text;
    }

    // The document and the look belong to the caller and must live as long as this object.
    const DocumentContext &m_document;
    const PdfGenerationSettings &m_settings;
    const ItemTableLook &m_look;
    const bool m_isGrid;
    // Some of the functions in here capture this, so a copy of the object would have columns that
    // still point to the first one.
    const QList<Column> m_columns;
};

} // namespace

Block buildInvoiceTable(const DocumentContext &document, const ItemTableLook &look) {
    // The temporary lives until build has returned. The cells are made within build, so the
    // captured this is still valid then, and the watermark painter holds copies of its own.
    return ItemTable(document, look).build();
}
