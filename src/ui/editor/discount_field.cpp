/*
 * Combines a number field with a narrow choice between percent and amount into one discount input.
 * The choice decides the limits of the number and on which side its sign stands, so a change of
 * kind runs through followKind() and from there to showSign(). Input in either part is reported by
 * the same signal.
 */
#include "ui/editor/discount_field.h"

#include "ui/theme/draw.h"
#include "ui/widgets/cards/layouts.h"
#include "ui/widgets/controls/typed_key.h"
#include "ui/widgets/fields/choices/drop_down.h"
#include "ui/widgets/fields/number_field.h"

namespace {

constexpr int leastKindWidth = 80;

/// The choice between percent and amount. It is narrow, so it shows a short word while closed.
class KindField : public DropDown {
public:
    // The value of the choice is the answer to "is it a percentage?", which isPercent() reads back
    // directly.
    KindField()
        : DropDown({}, {{.text = "%", .value = true},
                        {.text = AppLocalizations::of().labelAmount(), .value = false}}) {
        const int word = Draw::textWidth(Fonts::font(Text::Control), shortWord());
        // The width grows with the translated short word, so a long one still fits beside the
        // arrow; a short one gets the least width of 80.
        setFixedWidth(std::max(leastKindWidth, 2 * Gap::controls + word + Gap::inner + IconSize::control));
    }

protected:
    QString shownValue() const override { return value().toBool() ? "%" : shortWord(); }

private:
    static QString shortWord() { return AppLocalizations::of().discountTypeAmountShortLabel(); }
};

} // namespace

DiscountField::DiscountField(const QString &label, const QString &currencySymbol)
    : m_value(new NumberField(label)), m_kind(new KindField) {
    QHBoxLayout *row = columnsIn(this, Gap::inner);
    row->addWidget(m_value, 1, Qt::AlignTop);
    row->addWidget(m_kind, 0, Qt::AlignTop);
    m_kind->setMinimumHeight(Height::field);
    m_kind->setAccessibleName(label);
    setFocusProxy(m_value);
    // The kind is set before the symbol, because showing the sign depends on it.
    m_kind->setValue(false);
    setCurrencySymbol(currencySymbol);
    connect(m_value, &TextField::edited, this, &DiscountField::edited);
    // Qt calls slots in the order of connection. The limits and the sign therefore fit the new
    // kind before listeners hear of the edit.
    connect(m_kind, &DropDown::chosen, this, &DiscountField::followKind);
    connect(m_kind, &DropDown::chosen, this, &DiscountField::edited);
}

QString DiscountField::text() const {
    return m_value->text();
}

bool DiscountField::isPercent() const {
    return m_kind->value().toBool();
}

void DiscountField::setDiscount(const QString &text, bool isPercent) {
    m_kind->setValue(isPercent);
    // The limits are switched before the text is set, so that a new text meets the limits of its
    // own kind.
    followKind();
    m_value->setText(text);
}

void DiscountField::refuse(const QString &error) {
    m_value->setError(error);
    m_value->setFocus(Qt::OtherFocusReason);
}

/// Figures that are typed after the choice by mouse are the discount, while that is missing.
void DiscountField::keyPressEvent(QKeyEvent *event) {
    // A typed zero counts as missing, too. With "0" in the field and the focus on the choice,
    // pressing 5 starts the number instead of being lost on the choice.
    const bool isMissing = m_value->text().isEmpty() || m_value->value() == 0.0;
    if (m_kind->hasFocus() && isMissing && TypedKey::beginsNumber(*event))
        m_value->begin(event);
    else
        QWidget::keyPressEvent(event);
}

void DiscountField::followKind() {
    using enum TypedNumbers::Kind;
    m_value->setLimits(
        isPercent() ? NumberField::Limits{.kind = Rate, .decimals = TypedNumbers::mostDecimals, .most = 100}
                    : NumberField::Limits{.decimals = TypedNumbers::mostDecimals});
    // An error about the old kind, such as a rate above 100, may not apply to the new one.
    m_value->setError({});
    showSign();
}

void DiscountField::setCurrencySymbol(const QString &symbol) {
    if (symbol == m_symbol)
        return;
    m_symbol = symbol;
    showSign();
}

void DiscountField::showSign() {
    // Both sides are set each time, so the sign of the other kind disappears: the symbol stands
    // before an amount, "%" after a rate.
    m_value->setBefore(isPercent() ? QString() : m_symbol);
    m_value->setAfter(isPercent() ? "%" : "");
}
