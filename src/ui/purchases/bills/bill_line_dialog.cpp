/*
 * Lets the user type or change one line of a purchase bill in a dialog. A product or an existing
 * line is first turned into texts, the form edits those texts, and a confirmation that passes the
 * checks turns them back into a bill line. Nothing is stored here; the caller's callback decides
 * what becomes of the line.
 */
#include "ui/purchases/bills/bill_line_dialog.h"

#include "core/text/numbers.h"
#include "core/text/quantities.h"
#include "ui/widgets/controls/repeated_clicks.h"
#include "ui/widgets/controls/toggles.h"
#include "ui/widgets/fields/form.h"
#include "ui/widgets/fields/number_field.h"
#include "ui/widgets/overlays/dialog_frame.h"

namespace {

constexpr int dialogWidth = 420;
/// More would not fit into a product's stock, and sums of such numbers stay finite.
constexpr double largest = 1e9;

// `make` captures the limits by value, since the form calls it after this function has returned. A
// rate stops at 100, the other kinds at `largest`.
FormFieldLook numberLook(const QString &label, TypedNumbers::Kind kind, bool isRequired = true) {
    const NumberField::Limits limits{.kind = kind,
                                     .decimals = TypedNumbers::mostDecimals,
                                     .most = kind == TypedNumbers::Kind::Rate ? 100 : largest,
                                     .isRequired = isRequired,
                                     .mayHaveLetters = kind != TypedNumbers::Kind::Quantity};
    return {.label = label, .make = [limits](const QString &text) { return new NumberField(text, limits); }};
}

/// With two decimals, as amounts are written, and two more where the price of one screw needs them.
QString costText(double cost) {
    const QString exact = TypedNumbers::write(Numbers::rounded(cost, 4));
    return exact.leftJustified(exact.indexOf('.') + 3, '0');
}

std::optional<double> readQuantity(const QString &text) {
    return TypedNumbers::read(text, TypedNumbers::Kind::Quantity);
}

// A line with a product keeps the product's name, so name and description can be edited just for
// lines without one. `written()` makes the same distinction, and both must change together.
QList<FormField<BillLineInput>> fieldsOf(const BillLineInput &input) {
    const AppLocalizations &texts = AppLocalizations::of();
    QList<FormField<BillLineInput>> fields;
    if (!input.line.productId) {
        const auto nameIssue = [&texts](const QString &name) {
            return name.isEmpty() ? texts.purchaseBillMgmtEnterItemNameMessage() : QString();
        };
        fields = {{&BillLineInput::name, {.label = texts.fieldItemNameLabel(), .check = nameIssue}},
                  {&BillLineInput::description, {.label = texts.purchaseBillMgmtDescriptionOptionalLabel()}}};
    }
    using TypedNumbers::Kind;
    FormFieldLook quantity = numberLook(texts.purchaseBillMgmtQuantityLabel(), Kind::Quantity);
    quantity.check = [&texts](const QString &text) {
        // An empty optional compares as less than any number, so unreadable text fails here just
        // as 0 does.
        return readQuantity(text) > 0.0 ? QString() : texts.purchaseBillMgmtInvalidValueMessage();
    };
    FormFieldLook cost = numberLook(texts.purchaseBillMgmtCostPerUnitLabel(), Kind::Amount);
    cost.beside = true;
    // The tax rate may stay blank, which `written()` turns into 0.
    return fields + QList<FormField<BillLineInput>>{
                        {&BillLineInput::quantity, quantity},
                        {&BillLineInput::cost, cost},
                        {&BillLineInput::taxRate, numberLook(texts.fieldTaxRateLabel(), Kind::Rate, false)}};
}

QString titleOf(const BillLineInput &input) {
    const AppLocalizations &texts = AppLocalizations::of();
    if (input.line.productId)
        return input.line.productName;
    return input.existing ? texts.purchaseBillMgmtEditItemTitle()
                          : texts.purchaseBillMgmtAddCustomItemTitle();
}

} // namespace

// The quantity keeps its default of "1". With a `purchasePrice` of 0 and a `price` of 80, the cost
// starts from 80.
BillLineInput BillLineInput::of(const Product &product) {
    return {.line = {.productId = product.id,
                     .productName = product.name,
                     .productDescription = product.description},
            .cost = costText(product.purchasePrice > 0 ? product.purchasePrice : product.price),
            .taxRate = QString::number(product.taxRate)};
}

BillLineInput BillLineInput::of(const PurchaseBillItem &line) {
    return {.line = line,
            .existing = true,
            .name = line.productName,
            .description = line.productDescription,
            .quantity = TypedNumbers::write(line.quantity),
            .cost = TypedNumbers::write(line.costPerUnit),
            .taxRate = TypedNumbers::write(line.taxRate)};
}

// Starts from a copy of `line`, so values without a field here, such as the id, survive an edit. A
// quantity or cost that can't be read falls back to the line's old number.
PurchaseBillItem BillLineInput::written() const {
    PurchaseBillItem item = line;
    if (!item.productId) {
        item.productName = name;
        item.productDescription = description;
    }
    item.quantity = readQuantity(quantity).value_or(line.quantity);
    item.costPerUnit = TypedNumbers::read(cost).value_or(line.costPerUnit);
    item.taxRate = TypedNumbers::read(taxRate, TypedNumbers::Kind::Rate).value_or(0);
    return item;
}

// Blank text counts as 0, so a step of 1 makes it "1". From "2.5", a step of -1 leads to 1.5; from
// "1" it would lead to 0, so the text stays "1". Rounding comes before the comparison, so a result
// that rounds to 0 is refused too.
QString steppedQuantity(const QString &quantity, int step) {
    const std::optional<double> before = quantity.trimmed().isEmpty() ? 0 : readQuantity(quantity);
    const double stepped = Quantities::rounded(before.value_or(0) + step);
    return before && stepped > 0 ? Quantities::text(stepped) : quantity;
}

void showBillLineDialog(QWidget *page, const BillLineInput &input,
                        std::function<void(const PurchaseBillItem &)> confirmed) {
    const AppLocalizations &texts = AppLocalizations::of();
    auto *form = new Form<BillLineInput>(fieldsOf(input));
    form->setValues(input);
    // The cast isn't checked at run time. It relies on `numberLook()` making a `NumberField` and
    // on that being a `TextField`.
    auto *quantity = static_cast<TextField *>(form->field(&BillLineInput::quantity));
    const auto addStep = [quantity](const char *icon, const QString &name, int step) {
        RepeatedClicks::allow(quantity->addButton(icon, name, [quantity, step] {
            quantity->setText(steppedQuantity(quantity->text(), step));
            // With the number selected, the user can type over it at once.
            quantity->setFocus();
            quantity->selectAll();
        }));
    };
    addStep("remove", texts.a11yDecrease(), -1);
    addStep("add", texts.a11yIncrease(), 1);
    // The check box isn't one of the form's fields, so its state is added to the line after
    // `written()`.
    auto *includesTax =
        new CheckBox(texts.purchaseBillMgmtCostIncludesTaxLabel(), {}, input.line.costIncludesTax);
    form->rows()->addWidget(includesTax);

    auto *dialog = new DialogFrame(page, titleOf(input), dialogWidth);
    dialog->content()->addWidget(form);
    dialog->addButton(Button::Kind::Outlined, texts.actionCancel());
    // The captures are copies, because the click comes after `input` and `confirmed` may be gone.
    // A failed validation leaves the dialog open. The line is read before the dialog closes, as
    // the form lives inside it.
    dialog->addButton(Button::Kind::Filled, input.existing ? texts.actionSave() : texts.actionAdd(), [=] {
        if (!form->validate())
            return;
        PurchaseBillItem item = form->values(input).written();
        item.costIncludesTax = includesTax->isChecked();
        dialog->close();
        confirmed(item);
    });
    dialog->open();
}
