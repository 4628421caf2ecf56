#pragma once

#include "core/text/typed_numbers.h"
#include "ui/widgets/fields/text_field.h"

/// A number or an amount. It accepts every character, since leaving one out would make another number of the
/// text. Check `problem` before using the value.
class NumberField : public TextField {
    Q_OBJECT

public:
    using Limits = TypedNumbers::Limits;

    explicit NumberField(const QString &label = {}, const Limits &limits = {});

    /// They apply also to a text that was set before.
    void setLimits(const Limits &limits);

    /// None while there is no text, or one that can't be used.
    std::optional<double> value() const;
    /// With as many decimals as it has.
    void setValue(std::optional<double> value);

    /// A text that was set by code is valid whatever the limits are, so that every old record can be edited.
    void setText(const QString &text) override;
    /// By hand, since a text was set by code.
    bool isTyped() const { return m_isTyped && !text().isEmpty(); }
    /// Why the text can't be used, as its field says it; empty when it can.
    QString problem() const;

private:
    Limits m_limits;
    QString m_filledIn;
    bool m_isTyped = false;
};

/// Says at each number field in `part` why its text can't be used, and puts the cursor into the first of
/// them. True when all can. What is hidden, fixed or disabled isn't asked.
bool areNumbersRight(QWidget *part);
