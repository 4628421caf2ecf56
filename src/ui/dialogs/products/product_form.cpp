/*
 * Edits one product, new or stored, and saves it after checks and questions. The constructor
 * builds and fills the fields, then loads the settings; apply and arrange turn those into
 * defaults, visible fields and locks. submit takes a ProductDraft from the fields, checks it,
 * looks for clashes in the database, and passes it through askAndStore to store, which writes it
 * in the background. m_shown holds the first state of a stored product, and its presence marks an
 * edit. Changes of state are announced through `changed`, which surrounding dialogs listen to.
 */
#include "ui/dialogs/products/product_form.h"

#include "core/accounts/user_service.h"
#include "core/products/product_photo_service.h"
#include "core/products/product_quick_code.h"
#include "core/records/new_id.h"
#include "core/records/product_type.h"
#include "core/text/amount_format.h"
#include "ui/dialogs/products/product_metadata_section.h"
#include "ui/dialogs/products/product_photo_editor.h"
#include "ui/dialogs/products/quick_code_field.h"
#include "ui/session/session.h"
#include "ui/widgets/cards/hint_box.h"
#include "ui/widgets/cards/layouts.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/controls/toggles.h"
#include "ui/widgets/fields/choices/unit_field.h"
#include "ui/widgets/fields/form.h"
#include "ui/widgets/fields/number_field.h"
#include "ui/widgets/fields/text_area.h"
#include "ui/widgets/overlays/app_error.h"
#include "ui/widgets/pages/loaded_view.h"

namespace {

constexpr int longestText = 100;
constexpr int longestDescription = 500;

// Shared by the stock and the low stock limit. The upper bound keeps both within an int.
const NumberField::Limits wholeNumber{
    .kind = TypedNumbers::Kind::Quantity, .decimals = 0, .most = std::numeric_limits<int>::max()};

} // namespace

ProductForm::ProductForm(const ProductFormOptions &options) : m_options(options) {
    const ProductDraft first = options.stored ? ProductDraft::of(options.stored->product)
                                              : ProductDraft{.name = options.initialName.trimmed()};
    // The kind has no field of its own in the form, so it is kept here and draft() adds it.
    m_type = first.type;
    auto *layout = new QVBoxLayout(this);
    layout->setContentsMargins(0, 0, 0, 0);
    layout->addWidget(new LoadedView(&m_loader, buildFields(first.rules()),
                                     AppLocalizations::of().authSomethingWentWrong()));
    // Loading and failing thus reach the dialog through the same signal as edits to the form's
    // state.
    connect(&m_loader, &Loader::stateChanged, this, &ProductForm::changed);
    setFocusProxy(m_name);
    // The order matters: apply takes m_shown from the fields, so they must be filled first.
    // Applying empty settings gives the form a consistent look until reloadConfig brings the real
    // ones.
    fill(first);
    apply({});
    reloadConfig();
}

QWidget *ProductForm::buildFields(const ProductDraft::Rules &rules) {
    const AppLocalizations &texts = AppLocalizations::of();
    const std::optional<QString> id =
        m_options.stored ? std::optional(m_options.stored->product.id) : std::nullopt;
    m_photo = new ProductPhotoEditor(id);
    // The rules hold pointers to member functions of the texts, so the label depends on the kind
    // of the draft.
    m_name = new TextField((texts.*rules.name)());
    // The field gets a function, not a text, so it sees the name as it stands at the moment it
    // asks. A new product passes an empty id.
    m_quickCode = new QuickCodeField([this] { return m_name->text(); }, id.value_or(QString()));
    m_alias = new TextField(texts.productMgmtAliasNameLabel());
    m_alias->setHelp(texts.productMgmtAliasHelperText());
    m_description = new TextArea(texts.productMgmtDescriptionLabel(), 2);
    m_description->setLimit(longestDescription);
    m_hsncode = new TextField((texts.*rules.hsncode)());
    for (TextField *field : {m_name, m_alias, m_hsncode})
        field->setLimit(longestText);
    m_price = new NumberField((texts.*rules.price)());
    m_purchasePrice = new NumberField(texts.productColumnsPurchasePriceLabel());
    m_discount = new NumberField(texts.productMgmtDefaultDiscountLabel());
    m_tax = new NumberField((texts.*rules.taxRate)(),
                            {.kind = TypedNumbers::Kind::Rate, .decimals = 0, .most = 100});
    m_tax->setHelp(texts.productMgmtPerItemTaxModeOnlyLabel());
    m_includesTax = new CheckBox(texts.fieldPriceIncludesTaxLabel());
    m_taxRow = sideBySide({m_tax, m_includesTax});
    m_taxRow->layout()->setAlignment(m_includesTax, Qt::AlignTop);
    m_inventory = Label::groupHeading(texts.productMgmtSectionInventory());
    m_stock = new NumberField(texts.labelStock(), wholeNumber);
    m_stock->setHelp(m_options.stockHelp);
    m_unit = new UnitField(texts.fieldUnitLabel());
    m_unlimited =
        new CheckBox(texts.productMgmtUnlimitedStockLabel(), texts.productMgmtTrackInfiniteStockSubtitle());
    m_lowStockLimit = new NumberField(texts.productMgmtLowStockLimitLabel(), wholeNumber);
    m_lowStockLimit->setHelp(texts.productMgmtLowStockLimitHelper());
    m_details = new ProductMetadataSection;

    auto *fields = new QWidget;
    QVBoxLayout *rows = rowsIn(fields);
    // Some rows are kept in members while the list is built, because arrange has to hide the row
    // as well as the fields in it.
    const QList<QWidget *> all{
        Label::groupHeading(texts.productMgmtSectionDetails()),
        m_photo,
        m_name,
        sideBySide({m_quickCode, m_alias}),
        m_descriptionRow = sideBySide({m_description, m_hsncode}),
        Label::groupHeading(texts.productMgmtSectionPricing()),
        sideBySide({m_price, m_purchasePrice}),
        m_discount,
        m_taxRow,
        m_inventory,
        m_stockRow = sideBySide({m_stock, m_unit}),
        m_unlimited,
        m_lowStockLimit,
        m_details,
        m_tip = new HintBox("lightbulb_outline", texts.productMgmtTipEnableCustomFieldsMessage())};
    for (QWidget *row : all)
        rows->addWidget(row);

    // The box is also ticked by fill, apply and setItemType, so the stock fields follow those
    // changes too.
    connect(m_unlimited, &QCheckBox::toggled, this, &ProductForm::arrange);
    return fields;
}

// Only a new product names submit fields; for a stored one the list is empty.
QList<QWidget *> ProductForm::submitFields() const {
    return m_options.stored ? QList<QWidget *>() : QList<QWidget *>{m_name, m_price};
}

void ProductForm::reloadConfig() {
    // The role is read from the session before the job starts, so the job itself needs nothing but
    // the database.
    m_loader.load([isAdmin = Session::instance().user().isAdmin()](
                      Database &db) { return ProductSettings::read(db, isAdmin); },
                  [this](const ProductSettings &settings) { apply(settings); });
}

void ProductForm::setFixed(bool fixed) {
    m_fixed = fixed;
    const QList<Field *> fields{m_name,  m_quickCode,     m_alias,    m_description, m_hsncode,
                                m_price, m_purchasePrice, m_discount, m_tax};
    // The stock fields are missing here because they can also be locked by the settings. arrange
    // combines both reasons and therefore runs after m_fixed is set.
    for (Field *field : fields)
        field->setFixed(fixed);
    m_photo->setFixed(fixed);
    m_unit->setFixed(fixed);
    m_details->setFixed(fixed);
    m_includesTax->setEnabled(!fixed);
    m_tip->setVisible(!fixed);
    arrange();
    Q_EMIT changed();
}

void ProductForm::apply(const ProductSettings &settings) {
    m_settings = settings;
    // A stored product keeps its own kind, stock choice and tax rate. For a new one each call sets
    // the defaults from the settings, so a service business starts with a service unless only
    // products are allowed.
    if (!m_options.stored) {
        m_type = settings.businessType == BusinessType::service && !m_options.productOnly
                     ? ProductType::service
                     : ProductType::product;
        // Services have no stock, and without the stock column nobody could enter one.
        if (m_type == ProductType::service || !settings.columns.stock)
            m_unlimited->setChecked(true);
        // Nobody has typed it, so a press beside the form still closes it.
        const QSignalBlocker blocker(m_tax);
        m_tax->setText(settings.taxRate);
    }
    for (NumberField *amount : {m_price, m_purchasePrice, m_discount})
        amount->setBefore(settings.currencySymbol);
    m_details->setDatePattern(settings.datePattern);
    // Taken once, during construction, before the user can type. It comes from the fields, not
    // from the record, so later drafts have passed through the same controls. Loading the settings
    // again must not replace it, or edits made by then would count as the original state.
    if (m_options.stored && !m_shown)
        m_shown = {draft(), m_details->details()};
    arrange();
    Q_EMIT changed();
}

// Sets visibility and locks from m_settings, m_fixed and the unlimited box alone, so it can run at
// any time and as often as needed.
void ProductForm::arrange() {
    const ProductColumnsConfig &columns = m_settings.columns;
    m_alias->setVisible(columns.aliasName);
    m_description->setVisible(columns.description);
    m_hsncode->setVisible(columns.hsncode);
    // The row goes only when both of its fields are hidden; left visible and empty, it would still
    // take up spacing.
    m_descriptionRow->setVisible(columns.description || columns.hsncode);
    m_purchasePrice->setVisible(columns.purchasePrice);
    m_discount->setVisible(columns.defaultDiscount);
    m_taxRow->setVisible(columns.taxRate);
    m_inventory->setVisible(columns.stock || columns.unit);
    m_stockRow->setVisible(columns.stock || columns.unit);
    m_stock->setVisible(columns.stock);
    const bool stockFixed = m_fixed || m_settings.stockLocked;
    m_stock->setFixed(stockFixed);
    // With unlimited stock the field stays visible but cannot be used, whereas the low stock limit
    // disappears.
    m_stock->setEnabled(!m_unlimited->isChecked());
    m_unit->setVisible(columns.unit);
    m_unlimited->setVisible(columns.stock);
    m_unlimited->setEnabled(!stockFixed);
    m_lowStockLimit->setVisible(columns.stock && !m_unlimited->isChecked());
    m_lowStockLimit->setFixed(stockFixed);
    m_details->setColumns(columns);
}

bool ProductForm::showTypeToggle() const {
    return !m_options.productOnly && m_settings.showsKinds();
}

void ProductForm::setItemType(const QString &type) {
    m_type = type;
    // A service ticks the box. A product clears it if there is a stock column and ticks it if
    // there is none. A stored product keeps its stock choice when its kind changes.
    if (!m_options.stored)
        m_unlimited->setChecked(type == ProductType::service || !m_settings.columns.stock);
    Q_EMIT changed();
}

// Copies the fields as typed, numbers included. Checking and converting them is left to
// ProductDraft.
ProductDraft ProductForm::draft() const {
    return {.name = m_name->text(),
            .aliasName = m_alias->text(),
            .quickCode = m_quickCode->text(),
            .description = m_description->text(),
            .hsncode = m_hsncode->text(),
            .price = m_price->text(),
            .purchasePrice = m_purchasePrice->text(),
            .defaultDiscount = m_discount->text(),
            .taxRate = m_tax->text(),
            .stock = m_stock->text(),
            .lowStockLimit = m_lowStockLimit->text(),
            .unit = m_unit->unit(),
            .type = m_type,
            .unlimitedStock = m_unlimited->isChecked(),
            .priceIncludesTax = m_includesTax->isChecked(),
            .isStored = m_options.stored.has_value()};
}

// Does not touch m_type, so callers that want another kind must set it themselves. The custom
// fields come from the stored product, not from the draft, and are emptied for a new one.
void ProductForm::fill(const ProductDraft &draft) {
    m_name->setText(draft.name);
    m_alias->setText(draft.aliasName);
    m_quickCode->setText(draft.quickCode);
    m_description->setText(draft.description);
    m_hsncode->setText(draft.hsncode);
    m_price->setText(draft.price);
    m_purchasePrice->setText(draft.purchasePrice);
    m_discount->setText(draft.defaultDiscount);
    m_tax->setText(draft.taxRate);
    m_stock->setText(draft.stock);
    m_lowStockLimit->setText(draft.lowStockLimit);
    m_unit->setUnit(draft.unit);
    m_unlimited->setChecked(draft.unlimitedStock);
    m_includesTax->setChecked(draft.priceIncludesTax);
    m_details->setDetails(m_options.stored ? m_options.stored->details : ProductMetadata());
    // An empty set clears the messages left from earlier input.
    showErrors({});
}

void ProductForm::reset() {
    // The kind stays the same, so a service is followed by another one, which has no stock.
    fill({.taxRate = m_settings.taxRate,
          .unlimitedStock = m_type == ProductType::service || !m_settings.columns.stock});
    m_name->setFocus();
}

void ProductForm::showErrors(const ProductDraft::Errors &errors) {
    using Field = ProductDraft::Field;
    // Listed in the order of the form, as the first field with an error gets the focus. If both
    // name and price are wrong, the cursor goes to the name.
    const std::pair<Field, TextField *> fields[] = {{Field::Name, m_name},
                                                    {Field::QuickCode, m_quickCode},
                                                    {Field::Price, m_price},
                                                    {Field::PurchasePrice, m_purchasePrice},
                                                    {Field::DefaultDiscount, m_discount},
                                                    {Field::TaxRate, m_tax},
                                                    {Field::Stock, m_stock}};
    TextField *firstWrong = nullptr;
    for (const auto &[field, control] : fields) {
        // A field without an error gets an empty text, which removes its former message.
        control->setError(errors.value(field));
        if (!firstWrong && errors.contains(field))
            firstWrong = control;
    }
    if (firstWrong)
        firstWrong->setFocus();
}

void ProductForm::submit(std::function<void(const Product &)> saved) {
    // Stops if no token is given or the loader is not idle, since the checks below depend on the
    // loaded settings. The callbacks carry the token on through the questions to the write.
    const ActionGuard::Token token = m_submit.start();
    if (!token || m_loader.state() != Loader::State::Idle)
        return;
    // One copy serves the checks, the questions and the write, so typing in between cannot slip in
    // unchecked values.
    const ProductDraft draft = this->draft();
    const ProductDraft::Errors errors =
        draft.errors(AppLocalizations::of(), m_settings.columns, m_settings.stockLocked,
                     m_shown ? &m_shown->draft : nullptr);
    showErrors(errors);
    // areNumbersRight stands first, so it also runs when the draft already has errors.
    if (!areNumbersRight(this) || !errors.isEmpty())
        return;

    struct Taken {
        bool quickCode;
        bool name;
    };
    const auto look = [code = draft.quickCode, name = draft.name,
                       id = m_options.stored ? m_options.stored->product.id : QString()](Database &db) {
        // The id is empty for a new product, and only then is the name looked up. Renaming a
        // stored product therefore never asks about duplicates.
        return Taken{ProductQuickCode::isTaken(db, code, id),
                     id.isEmpty() && ProductService::findDuplicateByName(db, name).has_value()};
    };
    ask(this, look, [=, this](Taken taken) {
        // A taken quick code ends the attempt, while a taken name only leads to a question.
        if (taken.quickCode)
            showErrors({{ProductDraft::Field::QuickCode, AppLocalizations::of().productQuickCodeTaken()}});
        else
            askAndStore(draft, taken.name, [=, this] { store(draft, token, saved); });
    });
}

// Asks about a duplicate name first, then about selling at a loss. Each question gets the next
// step as its callback, so `store` runs only at the end of the chain.
void ProductForm::askAndStore(const ProductDraft &draft, bool nameExists, std::function<void()> store) {
    const AppLocalizations &texts = AppLocalizations::of();
    // Built without an id, because it only supplies the name and the prices for the questions.
    const Product product = draft.product({}, m_settings.stockLocked);
    const auto askAboutLoss = [=, this] {
        // With the purchase price column hidden, the user could neither see nor correct the price
        // in question.
        if (m_settings.columns.purchasePrice)
            confirmSellingAtLoss(this, m_settings.currencySymbol, product.price, product.purchasePrice,
                                 store);
        else
            store();
    };
    if (!nameExists) {
        askAboutLoss();
        return;
    }
    AppError::confirm(this,
                      {.title = texts.productFormDuplicateTitle(),
                       .message = texts.productFormDuplicateMessage(product.name),
                       .confirmLabel = texts.productFormCreateAnywayButton(),
                       .tone = Tone::Blue},
                      askAboutLoss);
}

void ProductForm::store(const ProductDraft &draft, const ActionGuard::Token &token,
                        std::function<void(const Product &)> saved) {
    const std::optional<DetailedProduct> stored = m_options.stored;
    // A new product gets its id here, before the write, so the details and the photo can refer to
    // it and `saved` can be given the finished product.
    const Product product = draft.product(stored ? stored->product.id : newId(), m_settings.stockLocked);
    ProductMetadata details = m_details->details();
    details.productId = product.id;
    // The photo, the first state and the user's id are copied now, so the write does not need the
    // form, which may be closed meanwhile.
    const auto write = [=, shown = m_shown, photo = m_photo->photo(),
                        userId = Session::instance().user().id](Database &db) {
        // The role and the settings are read again within the write, so a change made since the
        // form was loaded applies to the save.
        const bool isAdmin = UserService::isAdmin(db, userId);
        const ProductSettings now = ProductSettings::read(db, isAdmin);
        // Set only for a stored product. The edit receives the first state together with the new
        // one, and returns before the part for new products.
        if (shown)
            return saveProductEdit(db, {product.id, *shown, {draft, details}}, now.columns, now.stockLocked);
        // The product goes in first, as the photo is stored under its id.
        saveNewProduct(db, {product, details}, now.stockLocked);
        if (photo)
            ProductPhotoService::set(db, product.id, *photo);
    };
    setSaving(true);
    // The window is the context, so a failure is shown even if the form has been closed.
    const QPointer<ProductForm> form(this);
    change(
        window(), write,
        [=] {
            // If the form is gone, the product is stored all the same, but `saved` is not called.
            if (!form)
                return;
            // Comes before `saved`, which may close the dialog around the form.
            form->setSaving(false);
            // Takes the product as it was built from the draft; it is not read back from the
            // database.
            saved(product);
        },
        [form, token, isNew = !stored, window = window()](const Failure &failure) {
            const AppLocalizations &texts = AppLocalizations::of();
            // The code can be taken by someone else between the check in submit and this write.
            // The error then appears at the field, or as a message if the form is gone.
            const bool isTaken = failure.as<QuickCodeTaken>().has_value();
            const QString reason = isTaken ? texts.productQuickCodeTaken() : failure.text;
            if (form)
                form->setSaving(false);
            if (form && isTaken)
                form->showErrors({{ProductDraft::Field::QuickCode, reason}});
            else
                AppError::show(window, isNew ? texts.productMgmtAddErrorMessage(reason) : reason);
        });
}

// Changes the flag and announces it together, so the Save button cannot miss the start or the end
// of a save.
void ProductForm::setSaving(bool saving) {
    m_saving = saving;
    Q_EMIT changed();
}

void confirmSellingAtLoss(QWidget *context, const QString &currencySymbol, double salePrice,
                          double purchasePrice, std::function<void()> goOn) {
    // A purchase price of zero or less counts as none. Buying at 10 and selling at 10 goes on
    // without a question; buying at 10 and selling at 8 asks first.
    if (purchasePrice <= 0 || purchasePrice <= salePrice) {
        goOn();
        return;
    }
    const AppLocalizations &texts = AppLocalizations::of();
    AppError::confirm(context,
                      {.title = texts.productMgmtSellingAtLossTitle(),
                       .message = texts.productMgmtSellingAtLossMessage(
                           AmountFormat::withSymbol(currencySymbol, purchasePrice, SymbolGap::None),
                           AmountFormat::withSymbol(currencySymbol, salePrice, SymbolGap::None)),
                       .confirmLabel = texts.actionSaveAnyway(),
                       .tone = Tone::Amber},
                      std::move(goOn));
}
