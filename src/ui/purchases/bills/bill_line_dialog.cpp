#include "ui/purchases/bills/bill_line_dialog.h"

#include "core/text/numbers.h"
#include "core/text/quantities.h"
#include "ui/widgets/controls/repeated_clicks.h"
#include "ui/widgets/controls/toggles.h"
#include "ui/widgets/fields/form.h"
#include "ui/widgets/overlays/dialog_frame.h"

namespace {

constexpr int dialogWidth = 420;
/// More would not fit into a product's stock, and sums of such numbers stay finite.
constexpr double largest = 1e9;

FormFieldLook numberLook(const QString &label, bool (*valid)(std::optional<double>)) {
    return {.label = label,
            .rule = TypingRule::allowed([](QChar key) { return key == '.' || (key >= '0' && key <= '9'); }),
            .check = [valid](const QString &text) {
                return valid(Numbers::parse(text))
                           ? QString()
                           : AppLocalizations::of().purchaseBillMgmtInvalidValueMessage();
            }};
}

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
    FormFieldLook cost = numberLook(texts.purchaseBillMgmtCostPerUnitLabel(),
                                    [](std::optional<double> value) { return value && value <= largest; });
    cost.beside = true;
    return fields + QList<FormField<BillLineInput>>{
                        {&BillLineInput::quantity, numberLook(texts.purchaseBillMgmtQuantityLabel(),
                                                              [](std::optional<double> value) {
                                                                  return value > 0.0 && value <= largest;
                                                              })},
                        {&BillLineInput::cost, cost},
                        {&BillLineInput::taxRate,
                         numberLook(texts.fieldTaxRateLabel(),
                                    [](std::optional<double> value) { return value <= largest; })}};
}

QString titleOf(const BillLineInput &input) {
    const AppLocalizations &texts = AppLocalizations::of();
    if (input.line.productId)
        return input.line.productName;
    return input.existing ? texts.purchaseBillMgmtEditItemTitle()
                          : texts.purchaseBillMgmtAddCustomItemTitle();
}

} // namespace

BillLineInput BillLineInput::of(const Product &product) {
    return {.line = {.productId = product.id,
                     .productName = product.name,
                     .productDescription = product.description},
            .cost = Numbers::toFixed(product.purchasePrice > 0 ? product.purchasePrice : product.price, 2),
            .taxRate = QString::number(product.taxRate)};
}

BillLineInput BillLineInput::of(const PurchaseBillItem &line) {
    return {.line = line,
            .existing = true,
            .name = line.productName,
            .description = line.productDescription,
            .quantity = Numbers::toText(line.quantity),
            .cost = Numbers::toText(line.costPerUnit),
            .taxRate = Numbers::toText(line.taxRate)};
}

PurchaseBillItem BillLineInput::written() const {
    PurchaseBillItem item = line;
    if (!item.productId) {
        item.productName = name;
        item.productDescription = description;
    }
    item.quantity = Numbers::parse(quantity).value_or(line.quantity);
    item.costPerUnit = Numbers::parse(cost).value_or(line.costPerUnit);
    item.taxRate = Numbers::parse(taxRate).value_or(line.taxRate);
    return item;
}

QString steppedQuantity(const QString &quantity, int step) {
    const double stepped = Quantities::rounded(Numbers::parse(quantity).value_or(0) + step);
    return stepped > 0 ? Quantities::text(stepped) : quantity;
}

void showBillLineDialog(QWidget *page, const BillLineInput &input,
                        std::function<void(const PurchaseBillItem &)> confirmed) {
    const AppLocalizations &texts = AppLocalizations::of();
    auto *form = new Form<BillLineInput>(fieldsOf(input));
    form->setValues(input);
    auto *quantity = static_cast<TextField *>(form->field(&BillLineInput::quantity));
    const auto addStep = [quantity](const char *icon, const QString &name, int step) {
        RepeatedClicks::allow(quantity->addButton(
            icon, name, [quantity, step] { quantity->setText(steppedQuantity(quantity->text(), step)); }));
    };
    addStep("remove", texts.a11yDecrease(), -1);
    addStep("add", texts.a11yIncrease(), 1);
    auto *includesTax =
        new CheckBox(texts.purchaseBillMgmtCostIncludesTaxLabel(), {}, input.line.costIncludesTax);
    form->rows()->addWidget(includesTax);

    auto *dialog = new DialogFrame(page, titleOf(input), dialogWidth);
    dialog->content()->addWidget(form);
    dialog->addButton(Button::Kind::Outlined, texts.actionCancel());
    dialog->addButton(Button::Kind::Filled, input.existing ? texts.actionSave() : texts.actionAdd(), [=] {
        if (!form->validate())
            return;
        PurchaseBillItem item = form->values(input).written();
        item.costIncludesTax = includesTax->isChecked();
        dialog->close();
        confirmed(item);
    });
    dialog->open();
    if (input.line.productId)
        quantity->selectAll();
}
