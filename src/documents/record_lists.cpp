/*
 * Prints products and customers as numbered tables on A4 paper turned on its side. The two public
 * functions turn their records into rows of text and name the columns; a shared helper adds the
 * numbers, a title with the count and a footer with the page number. Cells are matched to columns
 * by position, so both lists have to keep the same order.
 */
#include "documents/record_lists.h"

#include "core/text/maker.h"
#include "documents/kit/kit.h"
#include "documents/paper_colors.h"
#include "documents/report_document.h"

using namespace Kit;

namespace {

/// `kind` is "Product" or "Customer". The rows get their numbers here.
PdfDocument listDocument(const QString &kind, QList<TableColumn> columns, QList<QStringList> rows) {
    // The number column and the numbers in the rows are added together, so that the other cells
    // stay under their headings. Both lists are copies.
    columns.prepend({"#", Align::End});
    for (qsizetype index = 0; index < rows.size(); ++index)
        rows[index].prepend(QString::number(index + 1));
    // One row gives "Product Export - 1 product"; none gives "Product Export - 0 products".
    const QString title = QString("%1 Export - %2 %3%4")
                              .arg(kind)
                              .arg(rows.size())
                              .arg(kind.toLower(), rows.size() == 1 ? "" : "s");
    const Block head = column({text(title, {.size = 14, .bold = true}), gap(8)});
    const auto foot = [](int page, int count) {
        const TextStyle style{.size = 9, .color = PaperColor::label};
        return column({gap(8), row({}, {share(1, text(Maker::brandingLine, style)),
                                        text(pageText(page, count, false), style)})});
    };
    return PdfDocument(
        {{.pageSize = a4.transposed(),
          .margins = QMarginsF(24, 20, 24, 20),
          .header = [head](int) { return head; },
          .footer = foot,
          .content = textTable({.head{.size = 10, .bold = true}, .cell{.size = 10}}, columns, rows)}});
}

} // namespace

// Unlimited stock hides the stored count, and a default discount of zero or less is shown as "-".
// A tax rate of 18 reads "18%".
PdfDocument productListDocument(const QList<Product> &products, AmountSeparator separator) {
    QList<QStringList> rows;
    for (const Product &product : products)
        rows.append(
            {product.name, product.hsncode, product.description,
             AmountFormat::money(product.price, separator), QString::number(product.taxRate) + '%',
             product.unlimitedStock ? "Unlimited" : QString::number(product.stock), product.type,
             product.defaultDiscount > 0 ? AmountFormat::money(product.defaultDiscount, separator) : "-",
             product.unit});
    return listDocument("Product",
                        {{"Name"},
                         {"HSN/SAC"},
                         {"Description"},
                         {"Price", Align::End},
                         {"Tax Rate", Align::End},
                         {"Stock", Align::End},
                         {"Type"},
                         {"Discount", Align::End},
                         {"Unit"}},
                        rows);
}

// The six cells follow the order of the headings below; a new field has to go into both at the
// same place.
PdfDocument customerListDocument(const QList<Customer> &customers) {
    QList<QStringList> rows;
    for (const Customer &customer : customers)
        rows.append({customer.name, customer.businessName, customer.email, customer.phone, customer.gstin,
                     customer.address});
    return listDocument(
        "Customer", {{"Name"}, {"Business Name"}, {"Email"}, {"Phone"}, {"Tax/VAT No"}, {"Address"}}, rows);
}
