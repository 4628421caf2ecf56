/*
 * Shows the document's lines and carries out each change to them through EditorModel::edit. The
 * model's changed signal leads to follow, which compares a snapshot and updates the table only if
 * something shown there differs. New lines come from the search, a custom item or a new product;
 * each opens a LineDialog, whose `taken` signal leads to addLine, for searched products by way of
 * the stock check. Database work runs through `ask` and `change`, with the results handled in
 * callbacks. Callbacks find lines again by id, since the list may have changed meanwhile.
 */
#include "ui/editor/lines/items_section.h"

#include "core/products/product_service.h"
#include "core/sales/invoice_service.h"
#include "core/text/numbers.h"
#include "ui/dialogs/products/new_product_dialog.h"
#include "ui/editor/lines/line_dialog.h"
#include "ui/editor/lines/line_rows.h"
#include "ui/editor/lines/product_search.h"
#include "ui/editor/model/editor_model.h"
#include "ui/editor/notes/credit_note_lock.h"
#include "ui/theme/draw.h"
#include "ui/widgets/cards/hint_box.h"
#include "ui/widgets/cards/notice.h"
#include "ui/widgets/cards/scroll_area.h"
#include "ui/widgets/cards/turning_row.h"
#include "ui/widgets/controls/mark.h"
#include "ui/widgets/overlays/app_error.h"
#include "ui/widgets/overlays/kept_free.h"

namespace {

constexpr int emptyHeight = 160;
constexpr int narrowBar = 520;

/// The tinted bar with the controls that add lines.
class QuickAddBar : public TurningRow {
public:
    QuickAddBar() : TurningRow(narrowBar) {
        row()->setContentsMargins(Gap::inner, Gap::inner, Gap::inner, Gap::inner);
    }

protected:
    void paintEvent(QPaintEvent *) override {
        const QvPalette &colors = BrenkTokens::of();
        QPainter painter(this);
        Draw::box(painter, rect(), Corner::control, colors.tint, colors.tintLine);
    }
};

// The set holds product ids, not line ids.
bool canBeSaved(const InvoiceItem &item, const EditorState &state) {
    return item.product.isCustom() && !state.savedCustomProductIds.contains(item.product.id);
}

/// The catalogue product made from a custom line.
Product productOf(const InvoiceItem &item, bool countsStock) {
    // The copy gets a new id, so the line's own product id stays different from the catalogue's.
    // Price, unit and description come from the line, as the seller may have changed them there.
    // Stock is unlimited for a service, and for goods too when the company doesn't count stock.
    Product product = item.product;
    product.id = newId();
    product.description = item.description.value_or(QString()).trimmed();
    product.price = item.effectivePrice();
    product.unit = item.unit.value_or(product.unit);
    product.unlimitedStock = product.type == ProductType::service || !countsStock;
    return product;
}

/// False if the catalogue already has a product with this name.
bool storeAsProduct(Database &db, const InvoiceItem &item, const Product &product, const QString &invoiceId) {
    // The name is checked before anything is written, so a duplicate leaves both catalogue and
    // invoice untouched. The invoice is marked by the custom line's old product id, not the new
    // one; an empty invoiceId means that no stored invoice is being edited.
    if (ProductService::findDuplicateByName(db, item.product.name))
        return false;
    ProductService::insertProduct(db, product);
    if (!invoiceId.isEmpty())
        InvoiceItemService::markProductSaved(db, invoiceId, item.product.id);
    return true;
}

// A template, so that a const form gives a const iterator and an editable one gives an iterator to
// write through. An unknown id gives end(), which callers must test for.
template <class State>
auto itemWith(State &form, const QString &id) {
    return std::find_if(form.items.begin(), form.items.end(),
                        [&](const InvoiceItem &item) { return item.id == id; });
}

} // namespace

ItemsSection::ItemsSection(EditorModel *model)
    : SectionCard("ITEMS", Gap::controls),
      m_model(model),
      m_count(new MarkView),
      m_lock(new HintBox("lock", AppLocalizations::of().createInvoiceLockedByCreditNotes(), Tone::Amber)),
      m_table(new Table<InvoiceItem>(TableView::Header::None)),
      m_empty(new Notice({.icon = "shopping_cart",
                          .title = AppLocalizations::of().createInvoiceNoItemsAddedMessage(),
                          .line = AppLocalizations::of().createInvoiceSearchHintMessage()})),
      m_bar(buildBar()) {
    addToTitle(m_count);
    m_table->setScrolling(true);
    // buildBar has already set m_search while m_bar was initialised. m_search and m_newProduct are
    // declared after m_bar, so an initialiser for either would run later and overwrite the
    // pointer.
    m_table->setTypedInto(m_search);
    m_table->setRowHeight(Height::figure);
    m_table->setColumns({{.share = 1, .cell = [this](const InvoiceItem &item, int index) {
                              return lineCell(item, index, m_model->state(),
                                              [this, id = item.id] { toggleRestocked(id); });
                          }}});

    m_empty->setMinimumHeight(emptyHeight);
    content()->addWidget(m_lock);
    content()->addWidget(m_table, 1);
    content()->addWidget(m_empty, 1);
    content()->addWidget(m_bar);
    lockByCreditNote(m_bar, model);
    connect(model, &EditorModel::changed, this, &ItemsSection::follow);
    // The snapshot starts with the opposite lock state, so the first follow can't find it equal
    // and return early, even for an empty document.
    m_shown.locked = !model->state().lockedByCreditNote;
    follow();
}

void ItemsSection::setScrolls(bool scrolls) {
    m_table->setScrolling(scrolls);
}

void ItemsSection::focusSearch() {
    if (m_bar->isEnabled())
        m_search->resume();
}

void ItemsSection::awaitProduct() {
    if (!m_bar->isEnabled())
        return;
    m_search->setFocus();
    m_search->selectAll();
    ScrollArea::reveal(m_search);
}

void ItemsSection::beginSearch(QKeyEvent *key) {
    if (m_bar->isEnabled())
        m_search->begin(key);
}

void ItemsSection::focusLineOf(const QString &productId) {
    const QList<InvoiceItem> &items = m_model->form().items;
    const auto line =
        std::ranges::find_if(items, [&](const InvoiceItem &item) { return item.product.id == productId; });
    if (line == items.end())
        return;
    KeptFree::mark(m_table);
    // The table highlights its current row only after keyboard focus, so focus from a click is renewed.
    m_table->clearFocus();
    m_table->setFocus(Qt::TabFocusReason);
    m_table->setCurrentRow(int(line - items.begin()));
}

void ItemsSection::follow() {
    const EditorState &state = m_model->state();
    const EditorForm &form = state.form;
    // The values stand in the order of Shown's members. Cells are drawn from the whole state, so a
    // further field used there has to be added here too, or a change to it alone wouldn't redraw
    // the rows.
    const Shown now{
        form.items,          form.invoiceType,          form.currencySymbol,      form.quantityLabel,
        form.taxEnabled,     form.perItemTax,           state.lockedByCreditNote, state.savedCustomProductIds,
        form.againstInvoice, state.returnedQtyByProduct};
    if (now == m_shown)
        return;
    m_shown = now;
    const int count = int(form.items.size());
    m_count->setMark(Marks::box(AppLocalizations::of().dashboardItemCountLabel(count)));
    // The button "save as product" takes width from the lines' details, so it exists only while a line needs
    // it.
    const bool canSave =
        std::ranges::any_of(form.items, [&](const InvoiceItem &item) { return canBeSaved(item, state); });
    // m_offersSaving is empty at first and so differs from both true and false, which sets the
    // buttons on the first pass. Later they are set again only when canSave flips: three buttons
    // with saving, or two after mid(1) has dropped the first.
    if (std::exchange(m_offersSaving, canSave) != canSave)
        m_table->setActions({.width = (canSave ? 3 : 2) * Height::control + Gap::tight,
                             .buttons = [this, canSave](const InvoiceItem &item) {
                                 return actionsOf(item).mid(canSave ? 0 : 1);
                             }});
    // Ends the mark set by focusLineOf, now that something shown has changed.
    KeptFree::mark(m_table, false);
    m_table->updateRows(form.items);
    m_table->setVisible(count > 0);
    m_empty->setVisible(count == 0);
    m_lock->setVisible(state.lockedByCreditNote);
    m_newProduct->setVisible(!form.isNote());
}

QWidget *ItemsSection::buildBar() {
    const AppLocalizations &texts = AppLocalizations::of();
    auto *bar = new QuickAddBar;
    QBoxLayout *row = bar->row();
    m_search = new ProductSearch(m_model);
    auto *custom = new Button(Button::Kind::Outlined, texts.createInvoiceCustomItemButton());
    m_newProduct = new Button(Button::Kind::Outlined, texts.productFormNewProductButton());
    row->addWidget(m_search, 1);
    row->addWidget(custom);
    row->addWidget(m_newProduct);
    connect(m_search, &ProductSearch::found, this, [this](const FoundProduct &found) {
        // The details go into the state first, because addProduct hands that state to the dialog.
        if (found.metadata)
            m_model->edit(
                [&](EditorState &state) { state.productMetadata.insert(found.product.id, *found.metadata); });
        addProduct(found.product, false);
    });
    connect(custom, &QPushButton::clicked, this, &ItemsSection::addCustomItem);
    connect(m_newProduct, &QPushButton::clicked, this, &ItemsSection::addNewProduct);
    return bar;
}

QList<RowAction> ItemsSection::actionsOf(const InvoiceItem &item) {
    if (m_model->state().lockedByCreditNote)
        return {};
    const AppLocalizations &texts = AppLocalizations::of();
    // This action must stay first, since follow cuts it off by position. A line that can't be
    // saved keeps the entry but without a `run`, so the list has the same length for each line.
    RowAction save{
        .text = texts.createInvoiceSaveToProductListTooltip(), .icon = "bookmark_add", .writesAtOnce = true};
    if (canBeSaved(item, m_model->state()))
        save.run = [this, item] { saveToProducts(item); };
    return {
        save,
        {.text = texts.tooltipEditItem(), .icon = "edit", .run = [this, id = item.id] { changeLine(id); }},
        {.text = texts.tooltipRemoveItem(),
         .icon = "delete",
         .run = [this, id = item.id] { removeLine(id); },
         .tone = Tone::Red}};
}

void ItemsSection::addProduct(const Product &product, bool isNew) {
    auto *dialog = new LineDialog(this, m_model->state(), LineInput::adding(product, m_model->state()));
    connect(dialog, &LineDialog::taken, this, [this, isNew](const InvoiceItem &item, int position) {
        if (isNew)
            addLine(item, position);
        else
            addIfInStock(item, position);
    });
    dialog->open();
}

void ItemsSection::addCustomItem() {
    if (!m_bar->isEnabled())
        return;
    auto *dialog = new LineDialog(this, m_model->state(), LineInput::custom(m_model->state()));
    connect(dialog, &LineDialog::taken, this, &ItemsSection::addLine);
    dialog->open();
}

void ItemsSection::addNewProduct() {
    showNewProductDialog(this, {.initialName = m_search->text().trimmed()}, [this](const Product &product) {
        m_search->setChosen({});
        const auto details = [id = product.id](Database &db) {
            return ProductService::getProductMetadata(db, id);
        };
        ask(this, details, [this, product](const std::optional<ProductMetadata> &metadata) {
            if (metadata)
                m_model->edit(
                    [&](EditorState &state) { state.productMetadata.insert(product.id, *metadata); });
            // Passing true skips the stock question for a product that was just created.
            addProduct(product, true);
        });
    });
}

void ItemsSection::addIfInStock(const InvoiceItem &item, int position) {
    const AppLocalizations &texts = AppLocalizations::of();
    const Product &product = item.product;
    // With a stock of 5, a quantity of 5 is added at once and 6 asks first. A stock of zero or
    // less gets the out-of-stock question instead.
    if (product.unlimitedStock || (product.stock > 0 && item.quantity <= product.stock)) {
        addLine(item, position);
        return;
    }
    AppError::Question question{.confirmLabel = texts.createInvoiceAddAnywayButton(), .tone = Tone::Amber};
    if (product.stock > 0) {
        question.title = texts.createInvoiceInsufficientStockTitle();
        question.message =
            texts.createInvoiceInsufficientStockMessage(product.stock, Numbers::toText(item.quantity));
    } else {
        question.title = texts.createInvoiceOutOfStockTitle();
        question.message = texts.createInvoiceOutOfStockMessage(product.name);
    }
    AppError::confirm(this, question, [this, item, position] { addLine(item, position); });
}

void ItemsSection::addLine(const InvoiceItem &item, int position) {
    // Checked here, at the end of each way to add a line, because the document may have changed
    // while a dialog or question was open.
    if (isDuplicate(item, m_model->state())) {
        AppError::show(this, AppLocalizations::of().createInvoiceProductAlreadyAddedMessage());
        return;
    }
    // Positions count from 1 and are clamped to what insert accepts. With three lines, position 1
    // gives index 0, and 9 gives 3, which appends.
    const int index = std::clamp(position - 1, 0, int(m_model->form().items.size()));
    m_model->edit([&](EditorState &state) { state.form.items.insert(index, item); });
    m_table->setCurrentRow(index);
    // The new line has pushed the search down.
    awaitProduct();
}

void ItemsSection::changeLine(const QString &id) {
    const auto item = itemWith(m_model->form(), id);
    if (item == m_model->form().items.end())
        return;
    auto *dialog = new LineDialog(this, m_model->state(), LineInput::changing(*item), *item);
    // The line is looked up again by its old id and left alone if it is gone. The changed line may
    // carry a new id, so linesLeftOfCorrected is renamed along with it to keep the two lists
    // matching.
    connect(dialog, &LineDialog::taken, this, [this, id](const InvoiceItem &changed) {
        m_model->edit([&](EditorState &state) {
            if (const auto line = itemWith(state.form, id); line != state.form.items.end())
                *line = changed;
            for (InvoiceItem &left : state.linesLeftOfCorrected)
                if (left.id == id)
                    left.id = changed.id;
        });
    });
    dialog->open();
}

void ItemsSection::removeLine(const QString &id) {
    m_model->edit([&](EditorState &state) {
        state.form.items.removeIf([&](const InvoiceItem &item) { return item.id == id; });
    });
}

void ItemsSection::toggleRestocked(const QString &id) {
    m_model->edit([&](EditorState &state) {
        if (const auto line = itemWith(state.form, id); line != state.form.items.end())
            line->restocked = !line->restocked;
    });
}

void ItemsSection::saveToProducts(const InvoiceItem &item) {
    const auto token = m_saving.start();
    if (!token)
        return;
    const EditorState &state = m_model->state();
    const QString invoiceId = state.isEditing && state.editingInvoice ? state.editingInvoice->id : QString();
    // The job gets copies of all it needs, so it doesn't read the model's state while it runs.
    const auto store = [item, invoiceId, product = productOf(item, state.settings.columnsConfig.stock)](
                           Database &db) { return storeAsProduct(db, item, product, invoiceId); };
    // The callback holds the token too, so it lives on until the result has been handled.
    change(this, store, [this, item, token](bool stored) {
        m_model->edit([&](EditorState &state) {
            // Marked even if the name was already in the catalogue, so the button goes away in
            // both cases. Only a product really stored sets isProductSaved on the line.
            state.savedCustomProductIds.insert(item.product.id);
            if (const auto line = itemWith(state.form, item.id); stored && line != state.form.items.end())
                line->isProductSaved = true;
        });
        const AppLocalizations &texts = AppLocalizations::of();
        AppError::showPlain(this,
                            stored ? texts.createInvoiceProductSavedMessage(item.product.name)
                                   : texts.createInvoiceItemAlreadyInProductListMessage(item.product.name));
    });
}
