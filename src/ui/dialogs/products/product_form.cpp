#include "ui/dialogs/products/product_form.h"

#include "core/company/settings_service.h"
#include "core/products/product_photo_service.h"
#include "core/products/product_quick_code.h"
#include "core/products/product_service.h"
#include "core/records/new_id.h"
#include "core/text/amount_format.h"
#include "ui/dialogs/products/product_metadata_section.h"
#include "ui/dialogs/products/product_photo_editor.h"
#include "ui/dialogs/products/quick_code_field.h"
#include "ui/session/session.h"
#include "ui/widgets/cards/hint_box.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/controls/toggles.h"
#include "ui/widgets/fields/form.h"
#include "ui/widgets/fields/number_field.h"
#include "ui/widgets/fields/text_area.h"
#include "ui/widgets/fields/unit_field.h"
#include "ui/widgets/overlays/app_error.h"
#include "ui/widgets/pages/loaded_view.h"

namespace {

constexpr int longestText = 100;
constexpr int longestDescription = 500;

} // namespace

ProductForm::ProductForm(const ProductFormOptions &options) : m_options(options) {
    auto *layout = new QVBoxLayout(this);
    layout->setContentsMargins(0, 0, 0, 0);
    layout->addWidget(
        new LoadedView(&m_loader, buildFields(), AppLocalizations::of().authSomethingWentWrong()));
    connect(&m_loader, &Loader::stateChanged, this, &ProductForm::changed);
    setFocusProxy(m_name);
    fill({.name = options.initialName.trimmed()});
    // What may be for administrators alone is, until the company's settings say otherwise.
    apply({.columns = {.purchasePriceAdminOnly = true, .stockEditAdminOnly = true}});
    reloadConfig();
}

QWidget *ProductForm::buildFields() {
    const AppLocalizations &texts = AppLocalizations::of();
    m_photo = new ProductPhotoEditor;
    m_name = new TextField(texts.fieldNameLabel());
    m_quickCode = new QuickCodeField([this] { return m_name->text(); });
    m_alias = new TextField(texts.productMgmtAliasNameLabel());
    m_alias->setHelp(texts.productMgmtAliasHelperText());
    m_description = new TextArea(texts.productMgmtDescriptionLabel());
    m_description->setLimit(longestDescription);
    m_hsncode = new TextField(texts.productMgmtHsnSacLabel());
    for (TextField *field : {m_name, m_alias, m_hsncode})
        field->setLimit(longestText);
    m_price = new NumberField(texts.productMgmtSalePriceLabel());
    m_purchasePrice = new NumberField(texts.productColumnsPurchasePriceLabel());
    m_discount = new NumberField(texts.productMgmtDefaultDiscountLabel());
    m_tax = new NumberField(texts.productMgmtTaxPercentLabel(), {.decimals = 0});
    m_includesTax =
        new CheckBox(texts.fieldPriceIncludesTaxLabel(), texts.productMgmtPerItemTaxModeOnlyLabel());
    m_taxRow = sideBySide({m_tax, m_includesTax});
    m_inventory = Label::groupHeading(texts.productMgmtSectionInventory());
    m_stock = new NumberField(texts.labelStock(), {.decimals = 0});
    m_stock->setHelp(m_options.stockHelp);
    m_unit = new UnitField(texts.fieldUnitLabel());
    m_unlimited =
        new CheckBox(texts.productMgmtUnlimitedStockLabel(), texts.productMgmtTrackInfiniteStockSubtitle());
    m_lowStockLimit = new NumberField(texts.productMgmtLowStockLimitLabel(), {.decimals = 0});
    m_lowStockLimit->setHelp(texts.productMgmtLowStockLimitHelper());
    m_details = new ProductMetadataSection;

    auto *fields = new QWidget;
    auto *rows = new QVBoxLayout(fields);
    rows->setContentsMargins(0, 0, 0, 0);
    rows->setSpacing(Gap::controls);
    const QList<QWidget *> all{
        Label::groupHeading(texts.productMgmtSectionDetails()),
        m_photo,
        m_name,
        m_quickCode,
        m_alias,
        m_description,
        m_hsncode,
        Label::groupHeading(texts.productMgmtSectionPricing()),
        sideBySide({m_price, m_purchasePrice}),
        m_discount,
        m_taxRow,
        m_inventory,
        m_stockRow = sideBySide({m_stock, m_unit}),
        m_unlimited,
        m_lowStockLimit,
        m_details,
        new HintBox("lightbulb_outline", texts.productMgmtTipEnableCustomFieldsMessage())};
    for (QWidget *row : all)
        rows->addWidget(row);

    connect(m_unlimited, &QCheckBox::toggled, this, &ProductForm::arrange);
    for (TextField *field : fields->findChildren<TextField *>())
        if (!submitFields().contains(field))
            connect(field, &TextField::submitted, this, &ProductForm::goToNextField);
    return fields;
}

void ProductForm::goToNextField() {
    do
        focusNextChild();
    while (qobject_cast<Field *>(window()->focusWidget()->parentWidget()) &&
           qobject_cast<Button *>(window()->focusWidget()));
}

QList<QWidget *> ProductForm::submitFields() const {
    return {m_name, m_price};
}

void ProductForm::reloadConfig() {
    const auto read = [](Database &db) {
        using namespace SettingsService;
        return Settings{.columns = getSetting(db, SettingKey::productColumnsConfig),
                        .businessType = getSetting(db, SettingKey::businessType),
                        .currencySymbol = getCurrency(db).symbol,
                        .datePattern = toStoredText(getSetting(db, SettingKey::dateFormat))};
    };
    m_loader.load(read, [this](const Settings &settings) { apply(settings); });
}

void ProductForm::apply(const Settings &settings) {
    const bool isAdmin = Session::instance().user().isAdmin();
    m_settings = settings;
    m_settings.columns = settings.columns.seenBy(isAdmin);
    m_stockLocked = settings.columns.isStockLocked(isAdmin);
    m_type = settings.businessType == BusinessType::service && !m_options.productOnly ? "service" : "product";
    if (!settings.columns.stock)
        m_unlimited->setChecked(true);
    for (NumberField *amount : {m_price, m_purchasePrice, m_discount})
        amount->setBefore(settings.currencySymbol);
    m_details->setDatePattern(settings.datePattern);
    arrange();
    Q_EMIT changed();
}

void ProductForm::arrange() {
    const ProductColumnsConfig &columns = m_settings.columns;
    m_alias->setVisible(columns.aliasName);
    m_description->setVisible(columns.description);
    m_hsncode->setVisible(columns.hsncode);
    m_purchasePrice->setVisible(columns.purchasePrice);
    m_discount->setVisible(columns.defaultDiscount);
    m_taxRow->setVisible(columns.taxRate);
    m_inventory->setVisible(columns.stock || columns.unit);
    m_stockRow->setVisible(columns.stock || columns.unit);
    m_stock->setVisible(columns.stock);
    m_stock->setEnabled(!m_unlimited->isChecked() && !m_stockLocked);
    m_unit->setVisible(columns.unit);
    m_unlimited->setVisible(columns.stock);
    m_unlimited->setEnabled(!m_stockLocked);
    m_lowStockLimit->setVisible(columns.stock && !m_unlimited->isChecked());
    m_lowStockLimit->setEnabled(!m_stockLocked);
    m_details->setColumns(columns);
}

bool ProductForm::showTypeToggle() const {
    return !m_options.productOnly && m_settings.businessType == BusinessType::both && m_settings.columns.type;
}

void ProductForm::setItemType(const QString &type) {
    m_type = type;
    m_unlimited->setChecked(type == "service" || !m_settings.columns.stock);
    Q_EMIT changed();
}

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
            .priceIncludesTax = m_includesTax->isChecked()};
}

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
    m_details->setDetails({});
    showErrors({});
}

void ProductForm::reset() {
    // Who enters one service after another goes on with services.
    const bool isChosenService = m_type == "service" && m_settings.businessType != BusinessType::service;
    fill({.unlimitedStock = isChosenService || !m_settings.columns.stock});
    m_name->setFocus();
}

void ProductForm::showErrors(const ProductDraft::Errors &errors) {
    using Field = ProductDraft::Field;
    const std::pair<Field, TextField *> fields[] = {
        {Field::Name, m_name},   {Field::QuickCode, m_quickCode},
        {Field::Price, m_price}, {Field::PurchasePrice, m_purchasePrice},
        {Field::TaxRate, m_tax}, {Field::Stock, m_stock}};
    TextField *firstWrong = nullptr;
    for (const auto &[field, control] : fields) {
        control->setError(errors.value(field));
        if (!firstWrong && errors.contains(field))
            firstWrong = control;
    }
    if (firstWrong)
        firstWrong->setFocus();
}

void ProductForm::submit(std::function<void(const Product &)> saved) {
    const ActionGuard::Token token = m_submit.start();
    if (!token || m_loader.state() != Loader::State::Idle)
        return;
    const ProductDraft draft = this->draft();
    const ProductDraft::Errors errors =
        draft.errors(AppLocalizations::of(), m_settings.columns, m_stockLocked);
    showErrors(errors);
    if (!errors.isEmpty())
        return;

    struct Taken {
        bool quickCode;
        bool name;
    };
    const auto look = [code = draft.quickCode, name = draft.name](Database &db) {
        return Taken{ProductQuickCode::isTaken(db, code),
                     ProductService::findDuplicateByName(db, name).has_value()};
    };
    ask(this, look, [=, this](Taken taken) {
        if (taken.quickCode)
            showErrors({{ProductDraft::Field::QuickCode, AppLocalizations::of().productQuickCodeTaken()}});
        else
            askAndStore(draft, taken.name, [=, this] { store(draft, token, saved); });
    });
}

void ProductForm::askAndStore(const ProductDraft &draft, bool nameExists, std::function<void()> store) {
    const AppLocalizations &texts = AppLocalizations::of();
    const Product product = draft.product({}, m_stockLocked);
    const auto askAboutLoss = [=, this] {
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
                       .tone = Tone::Blue,
                       .cancelLabel = texts.actionCancel()},
                      askAboutLoss);
}

void ProductForm::store(const ProductDraft &draft, const ActionGuard::Token &token,
                        std::function<void(const Product &)> saved) {
    const Product product = draft.product(newId(), m_stockLocked);
    ProductMetadata details = m_details->details();
    details.productId = product.id;
    const auto write = [product, details, photo = m_photo->photo()](Database &db) {
        ProductService::insertProduct(db, product);
        if (photo)
            ProductPhotoService::set(db, product.id, *photo);
        ProductService::upsertProductMetadata(db, details);
    };
    setSaving(true);
    change(
        this, write,
        [=, this] {
            setSaving(false);
            saved(product);
        },
        [this, token](const Failure &failure) {
            setSaving(false);
            AppError::show(this, AppLocalizations::of().productMgmtAddErrorMessage(failure.text));
        });
}

void ProductForm::setSaving(bool saving) {
    m_saving = saving;
    Q_EMIT changed();
}

void confirmSellingAtLoss(QWidget *context, const QString &currencySymbol, double salePrice,
                          double purchasePrice, std::function<void()> goOn) {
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
                       .tone = Tone::Amber,
                       .cancelLabel = texts.actionCancel()},
                      std::move(goOn));
}
