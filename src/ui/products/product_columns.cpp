/*
 * Describes the columns of the product list and draws their cells. productColumns sets up the
 * number, name and price, then adds one column for each field that can be a column. Those cells go
 * through productCell, which chooses between stock, date, number and plain text. The lambdas read
 * the look and thumbnails through pointers, so changed settings apply the next time a cell is
 * made.
 */
#include "ui/products/product_columns.h"

#include "core/text/amount_format.h"
#include "core/text/formatters.h"
#include "ui/dialogs/products/product_marks.h"

namespace {

constexpr int serialWidth = 56;
constexpr int leastNameWidth = 240;

// simplified() trims the text and joins its whitespace, line breaks included, into single spaces:
// " 12  mm " becomes "12 mm". Text of blanks alone becomes empty and ends up as a dash.
Mark muted(const QString &text) {
    return Marks::textOrDash(text.simplified(), &QvPalette::mutedText);
}

// Unlimited stock is tested first because the stored number doesn't matter then. Out of stock
// comes before low, so red wins if both apply.
Mark stockMark(const Product &product) {
    if (product.unlimitedStock)
        return Marks::amount("∞", {}, Weight::Regular);
    Shade shade;
    if (product.isOutOfStock())
        shade = Tone::Red;
    else if (product.isLowOnStock())
        shade = Tone::Amber;
    return Marks::amount(QString::number(product.stock), shade);
}

TableCell dateCell(const QString &stored, bool isExpiry, const QString &pattern) {
    // Text that can't be read as a date is shown as it was stored, except for an expiry date,
    // which becomes a dash.
    const std::optional<QDateTime> date = AppDate::parse(stored);
    if (!date)
        return muted(isExpiry ? QString() : stored);
    const QString text = AppFormatters::formatShortDate(date, pattern);
    if (!isExpiry)
        return muted(text).uncut();
    // The comparison includes the time of day, and an expiry equal to the present moment already
    // counts as expired.
    if (*date > AppDate::now())
        return Marks::text(text).uncut();
    return TableCell({{Marks::icon("error", Tone::Red), Marks::text(text, Tone::Red, Weight::Bold).uncut()}});
}

TableCell nameCell(const Product &product, const ProductListLook &look, ProductThumbs &thumbs) {
    QList<Mark> first{Marks::text(product.name.simplified(), {}, Weight::Bold)};
    if (const std::optional<QString> code = product.storedQuickCode())
        first.prepend(Marks::quickCode(*code));
    QList<Mark> second;
    if (look.settings.showsKinds())
        second.append(Marks::productKind(product.type, Marks::badge));
    // The alias needs both a text and a visible alias field. It shares the second line with the
    // kind of product.
    if (const QString alias = product.aliasName.value_or(QString());
        !alias.isEmpty() && look.shows(ProductFields::alias()))
        second.append(Marks::smallText('(' + alias + ')'));
    // Without a kind or an alias, the cell has one line instead of an empty second one.
    TableCell cell(second.isEmpty() ? QList<QList<Mark>>{first} : QList<QList<Mark>>{first, second});
    cell.front = thumbs.thumbOrPlace(product.id);
    return cell;
}

} // namespace

// Fields are recognized by their pointers to members, not by their labels. Stock has to be handled
// first because it needs the whole product for its colour, not just a text.
TableCell productCell(const DetailedProduct &row, const ProductField &field,
                      const ProductSettings &settings) {
    if (field.isOn == &ProductColumnsConfig::stock)
        return stockMark(row.product);
    // A field with a `detail` pointer reads an optional from the details, where a missing value
    // becomes empty text. Without that pointer, the field's own function makes the text from the
    // product.
    const QString text = field.detail ? (row.details.*field.detail).value_or(QString())
                                      : field.list.text(row.product, settings.currencySymbol);
    // Only the expiry date can turn red; other date fields are always muted.
    if (field.entry == ProductField::Entry::Date)
        return dateCell(text, field.detail == &ProductMetadata::expiryDate, settings.datePattern);
    return field.entry == ProductField::Entry::Number ? muted(text).uncut() : muted(text);
}

// `look` and `thumbs` are captured as pointers, so both must outlive the columns. With firstRow
// 101, the row with index 4 is numbered 105.
QList<TableColumn<DetailedProduct>> productColumns(const ProductListLook *look, ProductThumbs *thumbs) {
    const AppLocalizations &texts = AppLocalizations::of();
    QList<TableColumn<DetailedProduct>> columns{
        {.title = texts.productMgmtColSlNo(),
         .width = serialWidth,
         .cell = [look](const DetailedProduct &,
                        int row) { return Marks::box(QString::number(look->firstRow + row)); },
         .alignment = Qt::AlignHCenter},
        {.title = texts.productMgmtColNameAlias(),
         .width = leastNameWidth,
         .share = 5,
         .cell = [=](const DetailedProduct &row) { return nameCell(row.product, *look, *thumbs); }},
        {.title = texts.productMgmtColPrice(),
         .share = 2,
         .cell =
             [look](const DetailedProduct &row) {
                 return TableCell(Marks::amount(AmountFormat::withSymbol(
                     look->settings.currencySymbol, row.product.price, SymbolGap::None)));
             },
         .alignment = Qt::AlignRight}};
    // Each lambda keeps a reference to its field, so the entries of ProductFields::all() must live
    // as long as the columns. Hidden fields get a column too, and `shown` decides later, so
    // showing one doesn't require building the list again.
    for (const ProductField &field : ProductFields::all())
        if (field.isColumn())
            columns.append(
                {.title = (texts.*field.label)().toUpper(),
                 .share = field.list.share,
                 .cell = [look, &field](
                             const DetailedProduct &row) { return productCell(row, field, look->settings); },
                 .alignment = field.entry == ProductField::Entry::Number ? Qt::AlignRight : Qt::AlignLeft,
                 .shown = [look, &field] { return look->shows(field); }});
    return columns;
}
