/*
 * Edits the items of a purchase bill in a table with a product search below it. The products are
 * loaded into memory together with whether this user may see costs, and the search filters that
 * list. Picking a match, creating a product, adding a custom item and editing a row all open the
 * line dialog, whose result goes to put(). Both put() and the remove action build a changed list
 * and pass it to showItems(), the one place that updates the table and announces the change.
 */
#include "ui/purchases/bills/bill_items_card.h"

#include "core/accounts/user_service.h"
#include "core/company/settings_service.h"
#include "core/products/product_service.h"
#include "core/records/product_type.h"
#include "core/text/amount_format.h"
#include "core/text/numbers.h"
#include "core/text/quantities.h"
#include "ui/dialogs/products/new_product_dialog.h"
#include "ui/purchases/bills/bill_line_dialog.h"
#include "ui/widgets/cards/notice.h"
#include "ui/widgets/cards/scroll_area.h"
#include "ui/widgets/fields/choices/choice_field.h"
#include "ui/widgets/overlays/kept_free.h"

namespace {

constexpr int mostMatches = 8;
constexpr int actionsWidth = 80;

// Finds the typed text anywhere in the name, quick code, alias or HSN code, ignoring case, so "ab"
// finds "Cable". An empty text would match every product; matches() returns before that can
// happen.
bool isFoundBy(const Product &product, const QString &typed) {
    const auto holds = [&](const QString &text) { return text.contains(typed, Qt::CaseInsensitive); };
    return holds(product.name) || holds(product.quickCode.value_or(QString())) ||
           holds(product.aliasName.value_or(QString())) || holds(product.hsncode);
}

} // namespace

BillItemsCard::BillItemsCard(const QList<PurchaseBillItem> &items, const QString &userId)
    : SectionCard(AppLocalizations::of().purchaseBillMgmtItemsLabel()),
      m_userId(userId),
      m_table(new Table<PurchaseBillItem>(TableView::Header::None)),
      m_count(new MarkView),
      m_empty(new Notice({"shopping_cart", AppLocalizations::of().purchaseBillMgmtNoItemsAddedMessage()})) {
    addToTitle(m_count);
    addToHeading(makeButtons());
    m_table->setAccessibleName(AppLocalizations::of().purchaseBillMgmtItemsLabel());
    m_table->setRowHeight(Height::figure);
    m_table->setColumns(
        {{.share = 1,
          .cell = [this](const PurchaseBillItem &item, int index) { return nameCell(item, index); }},
         {.width = 64,
          .cell =
              [this](const PurchaseBillItem &item) { return TableCell(Marks::amount(money(item.total()))); },
          .alignment = Qt::AlignRight}});
    m_table->setActions(
        {.width = actionsWidth, .buttons = [this](const PurchaseBillItem &item) { return actionsOf(item); }});
    // Creates m_search, so it must come before the lines that use it: the table's typing target,
    // the layout and the focus proxy.
    makeSearch();
    m_table->setTypedInto(m_search);
    content()->addWidget(m_table, 1);
    content()->addWidget(m_empty, 1);
    content()->addWidget(m_search);
    setFocusProxy(m_search);
    // This already emits itemsChanged(), at a time when nobody can be connected to the card yet.
    // An owner that depends on the items has to read the first ones itself.
    showItems(items);
    loadProducts();
}

QWidget *BillItemsCard::makeButtons() {
    const AppLocalizations &texts = AppLocalizations::of();
    auto *buttons = new QWidget;
    auto *row = new QHBoxLayout(buttons);
    row->setContentsMargins(0, 0, 0, 0);
    // Captures by reference, which is fine as it is used only within this method; the handler is
    // moved into the connection.
    const auto add = [&](const QString &text, const char *icon, std::function<void()> run) {
        auto *button = new Button(Button::Kind::Text, text, icon);
        button->setSmall();
        connect(button, &Button::clicked, this, std::move(run));
        row->addWidget(button);
    };
    add(texts.productFormNewProductButton(), "inventory_2", [this] { addNewProduct(); });
    add(texts.purchaseBillMgmtAddCustomItemTitle(), "add",
        [this] { showBillLineDialog(this, {}, [this](const PurchaseBillItem &item) { put(item); }); });
    return buttons;
}

void BillItemsCard::makeSearch() {
    const AppLocalizations &texts = AppLocalizations::of();
    m_search = new ChoiceField;
    m_search->setHint(texts.purchaseBillMgmtSearchProductsHint());
    m_search->setIcon("search");
    KeptFree::mark(m_search);
    m_search->setTakesAnyText();
    // Looks up the present text of the field and ignores the argument, as loadProducts() does when
    // it offers matches.
    m_search->setLookUp([this](const QString &) { m_search->offer(matches(m_search->text())); });
    Button *clear = m_search->addButton("close", texts.actionClear(), [this] {
        m_search->clear();
        m_search->offer({});
    });
    // Hidden by hand at first, because textChanged comes only with the first change of the text.
    clear->hide();
    connect(m_search, &TextField::textChanged, clear,
            [clear](const QString &text) { clear->setVisible(!text.isEmpty()); });
}

QString BillItemsCard::money(double amount) const {
    return AmountFormat::withSymbol(m_symbol, amount, SymbolGap::None);
}

// The cells call money() when they are built, so refreshing the table is enough to show the new
// symbol.
void BillItemsCard::setCurrencySymbol(const QString &symbol) {
    m_symbol = symbol;
    m_table->refresh();
}

// Puts the name on the first line and the details on a second one that may wrap, with the row
// number in front. Index 0 is shown as 1.
TableCell BillItemsCard::nameCell(const PurchaseBillItem &item, int index) const {
    const AppLocalizations &texts = AppLocalizations::of();
    QList<Mark> details;
    // An item without a product was typed in by hand and gets a badge to tell it apart.
    if (!item.productId)
        details.append(Marks::pill(texts.purchaseBillMgmtCustomBadgeLabel(), Tone::Grey));
    const auto add = [&](const QString &label, const QString &value, Shade shade = &QvPalette::mutedText) {
        Mark &detail =
            details.emplaceBack(Marks::text(label + ": " + value, shade, Weight::Regular, Text::Small));
        // Widens the mark itself, which leaves a gap before the next detail.
        detail.size.rwidth() += Gap::inner;
    };
    add(texts.purchaseBillMgmtQtyDetailLabel(), Quantities::text(item.quantity));
    add(texts.purchaseBillMgmtUnitCostDetailLabel(), money(item.costPerUnit));
    const QString rate = Quantities::text(item.taxRate);
    // Three cases: a rate of 18 included in the cost shows the inclusive label and also the net
    // cost, which differs from the cost entered; a rate of 18 on top shows "18%"; a rate of 0
    // shows no tax at all.
    if (item.taxRate > 0 && item.costIncludesTax) {
        add(texts.fieldTaxLabel(), texts.purchaseBillMgmtTaxInclusiveLabel(rate), Tone::Green);
        add(texts.purchaseBillMgmtNetCostDetailLabel(), money(item.netCostPerUnit()), Tone::Green);
    } else if (item.taxRate > 0) {
        add(texts.fieldTaxLabel(), rate + '%');
    }
    TableCell cell({{Marks::text(item.productName, {}, Weight::Bold)}, details});
    cell.wraps = true;
    return cell.after(Marks::circle(QString::number(index + 1), Tone::Blue, Height::small));
}

QList<RowAction> BillItemsCard::actionsOf(const PurchaseBillItem &item) {
    const AppLocalizations &texts = AppLocalizations::of();
    // Copies the item as it was when the actions were made. put() replaces the row by its id, so
    // the dialog has to return the item with the id unchanged.
    const auto edit = [this, item] {
        showBillLineDialog(this, BillLineInput::of(item),
                           [this](const PurchaseBillItem &changed) { put(changed); });
    };
    // Keeps only the id and takes the list at the time of the press, so changes made to other rows
    // since then are not lost.
    const auto remove = [this, id = item.id] {
        QList<PurchaseBillItem> left = items();
        left.removeIf([&](const PurchaseBillItem &other) { return other.id == id; });
        showItems(left);
    };
    return {{texts.purchaseBillMgmtEditItemTooltip(), "edit", edit},
            {texts.purchaseBillMgmtRemoveItemTooltip(), "delete", remove, Tone::Red}};
}

// Reads the products and the user's right to see costs in one step, so that both arrive together
// and no price is offered before the right is known. Also runs for a retry and after a new product
// was created.
void BillItemsCard::loadProducts() {
    const auto read = [userId = m_userId](Database &db) {
        const ProductColumnsConfig columns =
            SettingsService::getSetting(db, SettingKey::productColumnsConfig);
        return std::pair(ProductService::getAllProducts(db),
                         columns.areCostsHidden(UserService::isAdmin(db, userId)));
    };
    m_loader.load(read, [this](const std::pair<QList<Product>, bool> &found) {
        std::tie(m_products, m_costsHidden) = found;
        // The user may have typed before the products arrived, so the matches are worked out again
        // for the text now in the field.
        m_search->offer(matches(m_search->text()));
    });
}

// An empty field offers nothing, even after a failed load. With text in it, a failure shows the
// reason and an entry to try again; otherwise the products are searched in their loaded order.
QList<ListEntry> BillItemsCard::matches(const QString &typed) {
    const AppLocalizations &texts = AppLocalizations::of();
    if (typed.isEmpty())
        return {};
    if (m_loader.state() == Loader::State::Failed)
        return {{.text = m_loader.failureText(), .icon = "error", .enabled = false},
                {.text = texts.actionRetry(), .icon = "refresh", .run = [this] { loadProducts(); }}};
    QList<ListEntry> entries;
    for (const Product &product : std::as_const(m_products)) {
        // Services are left out: only items of the product type can be picked for a bill.
        if (product.type != ProductType::product || !isFoundBy(product, typed))
            continue;
        entries.append({.text = product.name,
                        .icon = "inventory_2",
                        .line = m_costsHidden
                                    ? QString()
                                    : texts.purchaseBillMgmtLastCostLabel(money(product.purchasePrice)),
                        .run = [this, product] { addProduct(product); }});
        // Stops at the limit, so with 20 fitting products the first 8 are offered and typing more
        // narrows them down.
        if (entries.size() == mostMatches)
            break;
    }
    if (entries.isEmpty())
        entries.append({.text = texts.createInvoiceNoProductsFoundMessage(), .enabled = false});
    return entries;
}

// The text typed so far becomes the name suggested in the form, so a failed search leads straight
// to the new product.
void BillItemsCard::addNewProduct() {
    const ProductFormOptions options{.initialName = m_search->text(),
                                     .productOnly = true,
                                     .stockHelp = AppLocalizations::of().productFormPurchaseStockHelper()};
    showNewProductDialog(this, options, [this](const Product &product) {
        // The new product is taken straight from the dialog, so its line can be added without
        // waiting for the reload, which only makes it available to later searches.
        m_search->clear();
        loadProducts();
        addProduct(product);
    });
}

void BillItemsCard::addProduct(const Product &product) {
    BillLineInput input = BillLineInput::of(product);
    // The product carries its purchase price, which would otherwise appear in the line dialog of a
    // user who may not see costs.
    if (m_costsHidden)
        input.cost.clear();
    showBillLineDialog(this, input, [this](const PurchaseBillItem &item) { put(item); });
}

// Replaces the item with the same id, or appends it if there is none.
void BillItemsCard::put(const PurchaseBillItem &item) {
    QList<PurchaseBillItem> all = items();
    // When the id is not found, this is the number of items, which is also the index the new item
    // gets. With 3 items a new one has place 3, is appended and becomes row 3. The subtraction
    // relies on items() returning a reference to the same list both times.
    const qsizetype place = std::ranges::find(items(), item.id, &PurchaseBillItem::id) - items().begin();
    if (place < all.size())
        all[place] = item;
    else {
        all.append(item);
        // The new line pushes it down.
        ScrollArea::reveal(m_search);
        // The text is selected, so that typing the next name replaces it.
        m_search->setFocus();
        m_search->selectAll();
    }
    showItems(all);
    // Comes after showItems(), because a new row does not exist in the table before that.
    m_table->setCurrentRow(int(place));
}

// The parameter hides the method of the same name. The table and the notice share one place, so
// exactly one of them is made visible. The signal comes last, so that a listener calling items()
// gets the new list.
void BillItemsCard::showItems(const QList<PurchaseBillItem> &items) {
    m_table->updateRows(items);
    m_table->setVisible(!items.isEmpty());
    m_empty->setVisible(items.isEmpty());
    m_count->setMark(Marks::box(QString::number(items.size())));
    Q_EMIT itemsChanged();
}
