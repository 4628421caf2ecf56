/*
 * Runs the form in which one line of a sales document is typed. The constructor has addFields ask
 * fieldsOf which fields apply, create them through makeField and pack neighbours into shared rows.
 * The widgets write each edit straight back into m_input, so nothing has to be collected at the
 * end. On the button, submit checks m_input, has lineOf turn it into an InvoiceItem, closes the
 * dialog and emits taken. Name, Price and Quantity are also kept in m_fields for the focus and the
 * errors, and Unit needs Quantity to be there already.
 */
#include "ui/editor/lines/line_dialog.h"

#include "core/records/product_type.h"
#include "core/sales/document_saving.h"
#include "core/text/numbers.h"
#include "ui/dialogs/products/product_marks.h"
#include "ui/editor/discount_field.h"
#include "ui/editor/lines/batch_notes.h"
#include "ui/widgets/cards/flow_layout.h"
#include "ui/widgets/cards/hint_box.h"
#include "ui/widgets/cards/inset_box.h"
#include "ui/widgets/cards/layouts.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/controls/mark.h"
#include "ui/widgets/controls/repeated_clicks.h"
#include "ui/widgets/controls/segments.h"
#include "ui/widgets/controls/toggles.h"
#include "ui/widgets/fields/choices/unit_field.h"
#include "ui/widgets/fields/form.h"
#include "ui/widgets/fields/number_field.h"
#include "ui/widgets/fields/text_area.h"

#include <QKeyEvent>
#include <QLineEdit>

namespace {

constexpr int dialogWidth = 600;

const QString extraCostHelp = "Flat fee added on top of the line total";

/// Whether `field` goes into the same row as the field before it.
bool standsBeside(LineField before, LineField field) {
    using enum LineField;
    // The pairs are ordered and chain up: a custom line can have Price, Quantity and Unit in this
    // order, and the three then share one row. On other lines Price comes after quantity and
    // discount, where it can pair with ExtraCost instead.
    constexpr std::pair<LineField, LineField> neighbours[] = {
        {Alias, Hsncode}, {Price, Quantity}, {Quantity, Unit}, {Price, ExtraCost}};
    return std::ranges::count(neighbours, std::pair(before, field));
}

QString titleOf(const LineInput &input, const QString &symbol) {
    const AppLocalizations &texts = AppLocalizations::of();
    switch (input.mode) {
    case LineMode::Add:
        return input.product.name + " (" + symbol + ' ' + Numbers::toText(input.product.price) + ')';
    case LineMode::Custom:
        return texts.createInvoiceCustomItemTitle();
    case LineMode::Change:
        break;
    }
    return texts.createInvoiceEditItemTitle();
}

HintBox *stockBox(const Product &product) {
    const AppLocalizations &texts = AppLocalizations::of();
    // Has to come before the count, because a product with unlimited stock and a stock of 0 would
    // otherwise be shown as out of stock.
    if (product.unlimitedStock)
        return new HintBox("all_inclusive", texts.createInvoiceUnlimitedStockLabel(), Tone::Green);
    if (product.stock > 0)
        return new HintBox("inventory_2", texts.createInvoiceAvailableStockLabel(product.stock), Tone::Green);
    return new HintBox("warning", texts.createInvoiceOutOfStockTitle(), Tone::Red);
}

/// The heading that shows which product's line is edited.
QWidget *headingOf(const Product &product, const EditorSettings &settings) {
    const bool isService = product.type == ProductType::service;
    auto *box = new InsetBox(InsetBox::Look::Quiet);
    auto *row = new QHBoxLayout(box);
    row->setContentsMargins(Gap::controls, Gap::inner, Gap::controls, Gap::inner);
    row->setSpacing(Gap::controls);
    row->addWidget(new MarkView(
        Marks::icon(isService ? "design_services" : "inventory_2", &QvPalette::mutedText, IconSize::frame)));
    row->addWidget((new Label(product.name, Text::Heading, Weight::Bold))->wrapped(), 1);
    if (settings.businessType == BusinessType::both && settings.columnsConfig.type)
        row->addWidget(new MarkView(Marks::productKind(product.type)));
    return box;
}

} // namespace

// The title is made from the arguments, since the base class is built before m_state and m_input
// exist. The dialog edits its own copy of the input, so the caller's LineInput doesn't change
// while the user types.
LineDialog::LineDialog(QWidget *asker, const EditorState &state, const LineInput &input,
                       const InvoiceItem &before)
    : DialogFrame(asker, titleOf(input, state.form.currencySymbol), dialogWidth),
      m_state(state),
      m_input(input),
      m_before(before) {
    const AppLocalizations &texts = AppLocalizations::of();
    // Two quick presses of Enter in the search add one piece, so the second must not be ignored as a double
    // click.
    if (input.mode == LineMode::Add)
        RepeatedClicks::allow(this);
    if (input.mode == LineMode::Add)
        content()->addWidget(stockBox(input.product));
    if (input.mode == LineMode::Change)
        content()->addWidget(headingOf(before.product, state.settings));
    if (input.mode != LineMode::Custom)
        addNotes();
    addFields();
    closeOnPressBesideUntilTyped(this);

    addButton(Button::Kind::Outlined, texts.actionCancel());
    const bool isChanged = input.mode == LineMode::Change;
    m_take = addButton(Button::Kind::Filled, isChanged ? texts.actionUpdate() : texts.actionAdd(),
                       [this] { submit(); });
    QList<QWidget *> submitFields{m_take};
    if (Field *name = m_fields.value(LineField::Name))
        submitFields.append(name);
    if (m_discount)
        submitFields.append(m_discount);
    // Runs after addFields, when the fields have become children of the dialog. The search covers
    // all levels, so it also reaches number fields inside shared rows, such as the tax rate beside
    // its checkbox. Alias and HSN code are plain text fields and aren't found.
    for (NumberField *number : findChildren<NumberField *>())
        submitFields.append(number);
    setSubmitFields(submitFields);
}

// Takes the first of the preferred fields that is shown. A changed line starts at its quantity, a
// custom one at its name. A catalogue product has no name field and starts at the quantity or, if
// quantities are hidden, at the price, which fieldsOf lists in every mode.
QWidget *LineDialog::firstFocus() {
    const LineField first = m_input.mode == LineMode::Change ? LineField::Quantity : LineField::Name;
    for (const LineField field : {first, LineField::Name, LineField::Quantity, LineField::Price})
        if (auto *widget = m_fields.value(field))
            return widget;
    return DialogFrame::firstFocus();
}

/// From the unit, Enter goes on to the button. In the discount between them, the code of the next product
/// would lower the price of this one.
void LineDialog::keyPressEvent(QKeyEvent *event) {
    const bool enter = event->key() == Qt::Key_Return || event->key() == Qt::Key_Enter;
    const QWidget *focus = window()->focusWidget();
    const auto *ownUnit = m_unit ? m_unit->findChild<QLineEdit *>() : nullptr;
    // While the unit's own text box is visible, Enter moves on only from that box, so the other
    // parts of the unit field keep their handling of the key. While it is hidden, Enter moves on
    // from anywhere inside the unit field. The button just gets the focus here; nothing is
    // submitted yet.
    if (enter && ownUnit && m_unit->isAncestorOf(focus) && (focus == ownUnit || !ownUnit->isVisible()))
        m_take->setFocus(Qt::TabFocusReason);
    else
        DialogFrame::keyPressEvent(event);
}

void LineDialog::addNotes() {
    const QList<BatchNote> notes =
        batchNotesOf(m_state.productMetadata.value(m_input.product.id), m_state.settings);
    if (notes.isEmpty())
        return;
    auto *row = new FlowLayout(Gap::inner);
    for (const BatchNote &note : notes)
        row->addWidget(new MarkView(Marks::pill(note.text, note.tone)));
    content()->addLayout(row);
}

void LineDialog::addFields() {
    // A row grows until the next field doesn't belong beside the last one. Price, Quantity, Unit,
    // Discount gives one row of three and then the discount in the next row.
    const QList<LineField> fields = fieldsOf(m_input, m_state);
    QList<QWidget *> row;
    for (int i = 0; i < fields.size(); ++i) {
        row.append(makeField(fields[i]));
        // The index is tested first because the last field has no successor to read. It then falls
        // through, which places the final row.
        if (i + 1 < fields.size() && standsBeside(fields[i], fields[i + 1]))
            continue;
        content()->addWidget(row.size() == 1 ? row.first() : sideBySide(row));
        row.clear();
    }
}

QWidget *LineDialog::makeField(LineField field) {
    const AppLocalizations &texts = AppLocalizations::of();
    switch (field) {
    case LineField::Type: {
        auto *types = new Segments(texts.labelProduct(),
                                   {{texts.labelProduct(), ProductType::product, "inventory_2"},
                                    {texts.labelService(), ProductType::service, "design_services"}});
        types->setValue(m_input.type);
        connect(types, &Segments::chosen, this,
                [this](const QVariant &type) { m_input.type = type.toString(); });
        return types;
    }
    case LineField::Name:
        // Kept in m_fields because submit puts the name error on it. Alias and HSN code have no
        // error in LineErrors and aren't kept.
        return m_fields[field] = makeText(texts.fieldItemNameLabel(), &LineInput::name);
    case LineField::Alias:
        return makeText(texts.fieldAliasForPdfLabel(), &LineInput::alias);
    case LineField::Hsncode:
        return makeText(texts.productMgmtHsnSacLabel(), &LineInput::hsncode);
    case LineField::Price:
        return m_fields[field] = makePrice();
    case LineField::Quantity:
        return m_fields[field] = makeQuantity();
    case LineField::Unit: {
        auto *unit = new UnitField(texts.fieldUnitOverrideLabel(), m_input.unit);
        m_unit = unit;
        // The lookup finds a field because fieldsOf shows the unit only together with the quantity
        // and lists the quantity first. The cast holds because makeQuantity creates a NumberField.
        // Another order of the fields would pass null here.
        unit->setNumber(static_cast<NumberField *>(m_fields.value(LineField::Quantity)));
        unit->setOwnStartsFromChosen();
        connect(unit, &UnitField::edited, this, [this](const QString &text) { m_input.unit = text; });
        return unit;
    }
    case LineField::Discount:
        return makeDiscount();
    case LineField::ExtraCost: {
        NumberField *extra = makeNumber(texts.fieldExtraCostLabel(), &LineInput::extraCost,
                                        {.decimals = TypedNumbers::mostDecimals});
        extra->setHint("0.00");
        extra->setHelp(extraCostHelp);
        return extra;
    }
    case LineField::Tax:
        return makeTax();
    case LineField::Description: {
        auto *description = new TextArea("Description (optional)", 2, m_input.description);
        description->setHint("Extra detail printed under the item name");
        connect(description, &TextArea::textChanged, this,
                [this](const QString &text) { m_input.description = text; });
        return description;
    }
    case LineField::Position:
        break;
    }
    return makePosition();
}

Field *LineDialog::makeText(const QString &label, QString LineInput::*text) {
    auto *field = new TextField(label, m_input.*text);
    connect(field, &TextField::edited, this, [this, text](const QString &typed) { m_input.*text = typed; });
    return field;
}

// The member pointer says which text of m_input the field edits. The text is kept as typed, not as
// a number, so an unfinished entry survives and is judged in submit.
NumberField *LineDialog::makeNumber(const QString &label, QString LineInput::*text,
                                    const TypedNumbers::Limits &limits) {
    auto *field = new NumberField(label, limits);
    // Filled before the signal is connected, so that the starting value can't come back as an
    // edit.
    field->setText(m_input.*text);
    connect(field, &TextField::edited, this, [this, text](const QString &typed) { m_input.*text = typed; });
    return field;
}

Field *LineDialog::makePrice() {
    const AppLocalizations &texts = AppLocalizations::of();
    const QString &symbol = m_state.form.currencySymbol;
    const bool isCustom = m_input.mode == LineMode::Custom;
    const QString label = !isCustom                       ? texts.fieldUnitPriceOverrideLabel()
                          : m_state.settings.showQuantity ? texts.fieldUnitPriceLabel()
                                                          : texts.fieldRateLabel();
    NumberField *price = makeNumber(label, &LineInput::price, {.decimals = TypedNumbers::mostDecimals});
    price->setBefore(symbol);
    // On a changed line the field starts with the effective price, while this shows the product's
    // own. With a product at 100 and an override of 80, the field holds 80 and the help says 100,
    // which lineOf returns to when it can read no price.
    if (!isCustom)
        price->setHelp("Default: " + symbol + Numbers::toText(m_input.product.price));
    return price;
}

Field *LineDialog::makeQuantity() {
    const QString own = m_state.form.quantityLabel.trimmed();
    const AppLocalizations &texts = AppLocalizations::of();
    NumberField *quantity = makeNumber(
        own.isEmpty() ? "Quantity" : own, &LineInput::quantity,
        {.kind = TypedNumbers::Kind::Quantity,
         .decimals = m_state.settings.fractionalQuantity ? TypedNumbers::mostDecimals : 0,
         .wholeOnly = texts.lineWholeQuantityMessage(texts.invoiceSettingsAllowFractionalQtyLabel()),
         .mayHaveLetters = false});
    // Agrees with quantityOf, which takes 1 when no quantity can be read. LineInput::changing
    // leaves a quantity of 1 empty too.
    quantity->setHint("1");
    return quantity;
}

QWidget *LineDialog::makeDiscount() {
    const AppLocalizations &texts = AppLocalizations::of();
    auto *discount = m_discount = new DiscountField(texts.fieldDiscountLabel(), m_state.form.currencySymbol);
    discount->setDiscount(m_input.discount, m_input.discountIsPercent);
    auto *perUnit = new CheckBox(texts.fieldDiscountPerUnitLabel(), {}, m_input.discountPerUnit);
    const auto showFormula = [perUnit, &texts](bool on) {
        perUnit->setLine(on ? texts.createInvoiceDiscountPerUnitFormulaOn()
                            : texts.createInvoiceDiscountPerUnitFormulaOff());
    };
    showFormula(m_input.discountPerUnit);
    // A percentage hides the checkbox but leaves m_input.discountPerUnit as it was, so going back
    // to an amount finds the earlier choice. A line with a percentage can therefore still have
    // discountPerUnit set, and code that reads it must look at discountIsPercent first.
    connect(discount, &DiscountField::edited, this, [this, discount, perUnit] {
        m_input.discount = discount->text();
        m_input.discountIsPercent = discount->isPercent();
        perUnit->setVisible(!discount->isPercent());
    });
    connect(perUnit, &QCheckBox::toggled, this, [this, showFormula](bool on) {
        m_input.discountPerUnit = on;
        showFormula(on);
    });
    // Hiding the checkbox must not move the percent/amount choice away from the mouse pointer.
    QSizePolicy keepsPlace = perUnit->sizePolicy();
    keepsPlace.setRetainSizeWhenHidden(true);
    perUnit->setSizePolicy(keepsPlace);
    QWidget *row = sideBySide({discount, perUnit});
    // Comes after the row is built, because a Qt widget that is made visible without a parent
    // opens as a window of its own.
    perUnit->setVisible(!m_input.discountIsPercent);
    return row;
}

QWidget *LineDialog::makeTax() {
    const AppLocalizations &texts = AppLocalizations::of();
    NumberField *rate = makeNumber(texts.fieldTaxRateLabel(), &LineInput::taxRate,
                                   {.kind = TypedNumbers::Kind::Rate, .decimals = 0, .most = 100});
    rate->setAfter("%");
    auto *included = new CheckBox(texts.fieldPriceIncludesTaxLabel(), {}, m_input.priceIncludesTax);
    connect(included, &QCheckBox::toggled, this, [this](bool on) { m_input.priceIncludesTax = on; });
    included->setMinimumHeight(Height::field);
    return sideBySide({rate, included});
}

QWidget *LineDialog::makePosition() {
    const AppLocalizations &texts = AppLocalizations::of();
    // A new line may go one place past the existing ones: with 3 lines the range is 1 to 4, and 4
    // appends.
    const int last = int(m_state.form.items.size()) + 1;
    auto *down = new Button(Button::Kind::Icon, texts.a11yDecrease(), "remove");
    auto *up = new Button(Button::Kind::Icon, texts.a11yIncrease(), "add");
    RepeatedClicks::allow(down);
    RepeatedClicks::allow(up);
    auto *number = new Label({}, Text::Heading, Weight::Bold);
    number->setAlignment(Qt::AlignCenter);
    number->setMinimumWidth(Height::small);
    // Doesn't clamp the step. The range holds because each button is disabled at its end, and new
    // lines start at the last position. The pointers and the limit are captured by value, since
    // the connections use them long after this function has returned.
    const auto move = [=, this](int step) {
        m_input.position += step;
        number->setText(QString::number(m_input.position));
        down->setEnabled(m_input.position > 1);
        up->setEnabled(m_input.position < last);
    };
    connect(down, &QPushButton::clicked, this, [move] { move(-1); });
    connect(up, &QPushButton::clicked, this, [move] { move(1); });
    // A step of 0 keeps the position but fills the label and sets both buttons. A new line starts
    // at the end, so its "up" button begins disabled.
    move(0);
    auto *position = new QWidget;
    QHBoxLayout *row = columnsIn(position, Gap::tight);
    row->addWidget(new Label(texts.fieldInsertAtPositionLabel(), Text::Control), 1);
    row->addWidget(down);
    row->addWidget(number);
    row->addWidget(up);
    return position;
}

void LineDialog::submit() {
    const LineErrors errors = errorsIn(m_input);
    // Fields without an error get an empty text, which replaces the message of an earlier attempt.
    if (Field *name = m_fields.value(LineField::Name))
        name->setError(errors.name);
    if (Field *price = m_fields.value(LineField::Price))
        price->setError(errors.price);
    // Called before any return, so the numbers are also checked when the name or price is already
    // known to be wrong.
    const bool isReadable = areNumbersRight(this);
    if (errors.any())
        if (Field *wrong = m_fields.value(errors.name.isEmpty() ? LineField::Price : LineField::Name))
            wrong->setFocus();
    if (errors.any() || !isReadable)
        return;
    // Must not run before the checks above: lineOf replaces what it can't read with a default,
    // such as 0 for the discount or 1 for the quantity, and a typing mistake would silently become
    // a different line.
    const InvoiceItem item = lineOf(m_input, m_state, m_before);
    // Needs the finished line, in which price, quantity and discount are already read. A refusal
    // returns before close(), so the input stays in place.
    if (m_discount && !isDiscountRight(item, m_before))
        return m_discount->refuse(AppLocalizations::of().discountTooHighMessage());
    // The signal and m_input are still used after this call, so closing must not destroy the
    // dialog at once.
    close();
    Q_EMIT taken(item, m_input.position);
}
