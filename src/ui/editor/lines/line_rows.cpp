/*
 * Builds the table cell that shows one line of the document. lineCell puts together a title row,
 * an optional description and a row of details, for which priceMarks and discountMarks supply the
 * amounts. The parts are Marks, which carry their own size and paint function, so the cell can
 * arrange them without knowing what they show. The line total goes to the end of the cell and the
 * line number in front of it.
 */
#include "ui/editor/lines/line_rows.h"

#include "core/records/document_type.h"
#include "core/records/product_type.h"
#include "core/sales/notes/credit_note_rules.h"
#include "core/text/amount_format.h"
#include "core/text/numbers.h"
#include "core/text/quantities.h"
#include "ui/editor/lines/line_input.h"
#include "ui/theme/draw.h"

namespace {

constexpr int numberSide = 28;
constexpr int gapAfterDetail = Gap::inner;

/// "Price: 100.00", the label muted.
Mark detail(const QString &label, const QString &value, Shade shade = {}) {
    // Label and value are measured separately because they are painted in two colours: the value
    // starts where the label's width ends. The width also includes the gap, so that the next
    // detail doesn't touch this one. Colours are looked up at painting time.
    const QFont &font = Fonts::font(Text::Body);
    const QString before = label + ": ";
    const int labelWidth = Draw::textWidth(font, before);
    return {.text = before + value,
            .size = QSizeF(labelWidth + Draw::textWidth(font, value) + gapAfterDetail,
                           Fonts::lineHeight(Text::Body)),
            .paint = [=, &font](QPainter &painter, const QRectF &area, bool) {
                Draw::text(painter, area, before, font, BrenkTokens::of().mutedText);
                Draw::text(painter, area.adjusted(labelWidth, 0, 0, 0), value, font, shade.color());
            }};
}

/// In up to two rows.
Mark descriptionMark(const QString &text) {
    Mark mark = Marks::text(text, &QvPalette::mutedText);
    mark.rows = 2;
    const auto draw = [text, height = mark.size.height()](QPainter &painter, const QRectF &area, bool) {
        // The captured height is that of a single row, so a taller area means that there is room
        // for the second one.
        const auto paint = area.height() > height ? Draw::elidedInTwoRows : Draw::elided;
        return paint(painter, area, text, Fonts::font(Text::Body), BrenkTokens::of().mutedText,
                     Qt::AlignLeft | Qt::AlignVCenter);
    };
    mark.paint = draw;
    // Runs the same drawing code on a picture of one pixel just for its return value. The answer
    // thus follows the same choice between one and two rows as the real painting.
    mark.isCut = [draw](const QRectF &area) {
        QPixmap nowhere(1, 1);
        QPainter painter(&nowhere);
        return draw(painter, area, false);
    };
    return mark;
}

bool showsTaxRate(const EditorForm &form) {
    return form.taxEnabled && form.perItemTax;
}

QList<Mark> priceMarks(const InvoiceItem &item, const EditorState &state) {
    const Product &product = item.product;
    const auto money = [&](double amount) {
        return AmountFormat::withSymbol(state.form.currencySymbol, amount, SymbolGap::None);
    };
    QList<Mark> marks{item.unitPrice ? detail("Price", money(*item.unitPrice) + " *", Tone::Amber)
                                     : detail("Price", money(product.price))};
    if (showsTaxRate(state.form))
        marks.append(detail("Tax", QString::number(product.taxRate) + '%'));
    // Takes the tax out of a price that includes it: 118 at a rate of 18 is 118 / 1.18 = 100.
    if (product.priceIncludesTax)
        marks.append(
            detail("Net Price", money(item.effectivePrice() / (1 + product.taxRate / 100.0)), Tone::Green));
    return marks;
}

QList<Mark> discountMarks(const InvoiceItem &item, const EditorState &state) {
    const auto money = [&](double amount) {
        return AmountFormat::withSymbol(state.form.currencySymbol, amount, SymbolGap::None);
    };
    QList<Mark> marks;
    // With the column switched on, a discount of 0 is shown too; without it, only a real one.
    if (state.settings.columnsConfig.defaultDiscount || item.discount > 0) {
        const QString discount = item.discountIsPercent
                                     ? Numbers::toFixed(item.discount, 2) + '%'
                                     : money(item.discount) + (item.discountPerUnit ? " ×qty" : "");
        marks.append(detail("Discount", discount));
    }
    // A percentage is ruled out first, because discountPerUnit can still be set from before the
    // switch to a percentage. A price of 100 with 10 off per unit shows 90 per item.
    if (!item.discountIsPercent && item.discountPerUnit && item.discount > 0)
        marks.append(detail("Net", money(item.effectivePrice() - item.discount) + "/item", Tone::Green));
    if (item.extraCost.value_or(0) > 0)
        marks.append(detail("Extra", '+' + money(*item.extraCost), Tone::Green));
    return marks;
}

QString nameOf(const Product &product, const EditorSettings &settings) {
    const QString alias = product.aliasName.value_or(QString());
    // An alias of nothing but spaces counts as none, which avoids empty brackets after the name.
    if (!settings.showAliasNameInPdf || alias.trimmed().isEmpty())
        return product.name;
    return product.name + " (" + alias + ')';
}

} // namespace

QString withUnit(double quantity, const QString &unit) {
    const QString number = Quantities::text(quantity);
    return unit.isEmpty() ? number : number + ' ' + unit;
}

TableCell lineCell(const InvoiceItem &item, int index, const EditorState &state,
                   std::function<void()> toggleRestocked) {
    const AppLocalizations &texts = AppLocalizations::of();
    const EditorSettings &settings = state.settings;
    const ProductColumnsConfig &columns = settings.columnsConfig;

    QList<Mark> title{Marks::text(nameOf(item.product, settings), {}, Weight::Bold, Text::Heading)};
    if (columns.type && settings.businessType == BusinessType::both)
        title.append(
            Marks::badge(item.product.type == ProductType::service ? "Service" : "Product", Tone::Grey));
    // Where the rate is among the details, "Inclusive" is enough. Otherwise the badge itself has
    // to say that it is about tax.
    if (item.product.priceIncludesTax)
        title.append(Marks::badge(showsTaxRate(state.form) ? "Inclusive" : "Tax: Inclusive", Tone::Green));

    QList<Mark> details = priceMarks(item, state);
    if (columns.hsncode)
        details.append(detail("HSN/SAC", item.product.hsncode));
    if (settings.showQuantity) {
        const QString label = state.form.quantityLabel.trimmed();
        details.append(detail(label.isEmpty() ? "Qty" : label,
                              withUnit(item.quantity, item.unit.value_or(item.product.unit).trimmed())));
    }
    details += discountMarks(item, state);
    if (state.form.invoiceType == DocumentType::creditNote) {
        // What is left can be worked out only against a known invoice. The checkbox below doesn't
        // depend on one, so a credit note without an invoice can still offer it.
        if (state.form.againstInvoice)
            details.append(detail(texts.returnColLeft(),
                                  Quantities::text(quantityLeft(*state.form.againstInvoice,
                                                                state.returnedQtyByProduct, item.product.id)),
                                  Tone::Amber));
        if (canRestock(item))
            details.append(
                Marks::checkBox(item.restocked, texts.returnColToStock(), std::move(toggleRestocked)));
    }

    QList<QList<Mark>> lines{title};
    // Line breaks and runs of spaces become single spaces, since the description is painted as
    // running text in at most two rows. One that is blank adds no row.
    const QString description = item.description.value_or(QString()).simplified();
    if (columns.description && !description.isEmpty())
        lines.append({descriptionMark(description)});
    lines.append(details);
    TableCell cell(lines);
    cell.wraps = true;
    // The total is marked as uncut, since a shortened amount could be read as a different one.
    cell.end = Marks::text(AmountFormat::withSymbol(state.form.currencySymbol, item.total()), {},
                           Weight::Bold, Text::Heading)
                   .uncut();
    // The index counts from 0, the number shown from 1.
    return cell.after(Marks::circle(QString::number(index + 1), Tone::Blue, numberSide));
}
