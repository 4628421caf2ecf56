/*
 * Offers catalogue products while the user types, and paints each as a row of two lines. A job
 * reads the products together with their metadata, and each pair travels as a FoundProduct inside
 * the QVariant of its list entry. The painter and the handler for a chosen entry unpack it from
 * there, so neither has to read the database again. Choosing an entry empties the field and emits
 * `found`; what happens with the product is up to the listener.
 */
#include "ui/editor/lines/product_search.h"

#include "core/products/product_service.h"
#include "core/text/amount_format.h"
#include "ui/dialogs/products/product_marks.h"
#include "ui/editor/lines/batch_notes.h"
#include "ui/editor/model/editor_model.h"
#include "ui/session/speech.h"
#include "ui/theme/draw.h"

namespace {

constexpr int rowHeight = 56;
constexpr int rowWidth = 640;
constexpr int thumbSide = 36;

// One call fetches the metadata of all found products. A product without metadata is still
// offered, with an empty optional, and the products keep their order.
QList<ListEntry> findProducts(Database &db, const QString &typed, const QString &type) {
    const QList<Product> products = ProductService::getProductsPaginated(db, typed, type);
    QStringList ids;
    for (const Product &product : products)
        ids.append(product.id);
    const QHash<QString, ProductMetadata> metadata = ProductService::getProductMetadataForIds(db, ids);
    QList<ListEntry> entries;
    for (const Product &product : products) {
        FoundProduct found{product, {}};
        if (const auto details = metadata.constFind(product.id); details != metadata.constEnd())
            found.metadata = *details;
        entries.append({.text = product.name, .value = QVariant::fromValue(found)});
    }
    return entries;
}

} // namespace

ProductSearch::ProductSearch(EditorModel *model)
    : LookUpField(AppLocalizations::of().createInvoiceSearchProductLabel(),
                  AppLocalizations::of().createInvoiceNoProductsFoundMessage(),
                  [model]() -> Job {
                      // The business type is copied out of the model when the job is made, so the
                      // inner function needs only the database and the typed text.
                      const QString type = toStoredText(model->settings().businessType);
                      return [type](Database &db, const QString &typed) {
                          return findProducts(db, typed, type);
                      };
                  }),
      m_model(model),
      m_thumbs(new ProductThumbs(this, thumbSide)) {
    addVoiceTyping(this);
    // A photo can arrive after its row was painted, and its width can change the room that
    // paintRow leaves in all rows. So the list is updated, not one row.
    connect(m_thumbs, &ProductThumbs::arrived, this, &ProductSearch::updateList);
    setLook({.height = rowHeight,
             .width = rowWidth,
             .paint = [this](QPainter &painter, const QRect &row, const ListEntry &entry) {
                 paintRow(painter, row, entry.value.value<FoundProduct>());
             }});
    // The field is emptied before `found` goes out, so listeners already meet it ready for the
    // next search.
    connect(this, &ChoiceField::chosen, this, [this](const QVariant &value) {
        setChosen({});
        Q_EMIT found(value.value<FoundProduct>());
    });
}

// `text` is the part of the row that is still free. Each step paints at its left edge and then
// moves that edge to the right.
void ProductSearch::paintRow(QPainter &painter, const QRect &row, const FoundProduct &found) {
    const QvPalette &colors = BrenkTokens::of();
    const Product &product = found.product;
    QRect text = row.adjusted(Gap::controls, 0, -Gap::controls, 0);
    // Each row leaves room for the list's widest photo and code, so that all names begin at one edge.
    const qreal mostRoom = text.width() / 3.0;
    // Paints this row's mark, if it has one, and moves the text by the widest mark of all offered
    // entries, up to mostRoom. With mostRoom at 200, marks 36 and 250 wide give a room of 200: the
    // first is painted 36 wide, the second is narrowed to 200. A row without a mark moves too; if
    // no entry has one, nothing moves.
    const auto before = [&](const auto &markOf) {
        qreal room = 0;
        for (const ListEntry &entry : offered())
            if (const std::optional<Mark> mark = markOf(entry.value.value<FoundProduct>().product))
                room = std::min(std::max(room, mark->size.width()), mostRoom);
        if (const std::optional<Mark> mark = markOf(product))
            mark->paint(painter,
                        {text.x() + 0.0, row.center().y() - mark->size.height() / 2,
                         std::min(room, mark->size.width()), mark->size.height()},
                        false);
        if (room > 0)
            text.setLeft(int(text.x() + room) + Gap::inner);
    };
    before([this](const Product &shown) { return m_thumbs->thumb(shown.id); });
    before([](const Product &shown) {
        const std::optional<QString> code = shown.storedQuickCode();
        return code ? std::optional(Marks::quickCode(*code)) : std::nullopt;
    });
    const int first = Fonts::lineHeight(Text::Control);
    const int second = Fonts::lineHeight(Text::Small);
    text.setTop(row.y() + (row.height() - first - second) / 2);
    text.setHeight(first);
    Draw::elided(painter, text, product.name, Fonts::font(Text::Control),
                 product.isOutOfStock() ? colors[Tone::Red].text : colors.text);

    text.translate(0, first);
    text.setHeight(second);
    QString line = AmountFormat::withSymbol(m_model->form().currencySymbol, product.price, SymbolGap::None) +
                   "  ·  Stock: " + (product.unlimitedStock ? "∞" : QString::number(product.stock));
    if (const QString code = product.hsncode.trimmed(); !code.isEmpty())
        line += "  ·  HSN " + code;
    const QFont &font = Fonts::font(Text::Small);
    Draw::elided(painter, text, line, font, colors.mutedText);
    // The next piece begins where this one ends. Each width is measured in the font the piece was
    // drawn in, since bold text measured as normal would be overlapped.
    text.setLeft(text.left() + Draw::textWidth(font, line));
    for (const BatchNote &note :
         batchNotesOf(found.metadata.value_or(ProductMetadata()), m_model->settings())) {
        Draw::elided(painter, text, "  ·  ", font, colors.mutedText);
        text.setLeft(text.left() + Draw::textWidth(font, "  ·  "));
        const QFont &bold = Fonts::font(Text::Small, Weight::Bold);
        Draw::elided(painter, text, note.text, bold, colors[note.tone].text);
        text.setLeft(text.left() + Draw::textWidth(bold, note.text));
    }
}
