#pragma once

#include "ui/widgets/fields/text_field.h"

/// A number or an amount: digits and one point. A key that would break it is refused; of what is pasted the
/// number is kept.
class NumberField : public TextField {
    Q_OBJECT

public:
    struct Form {
        int decimals = 2; ///< 0 for whole numbers
        bool negative = false;
        /// For amounts that are checked when they are used. With a key left out, "12,50" would count as 1250.
        bool anyKeys = false;
    };

    explicit NumberField(const QString &label = {}) : NumberField(label, Form()) {}

    NumberField(const QString &label, Form form);

    /// None while the text is no number.
    std::optional<double> value() const;
    /// With as many decimals as it has.
    void setValue(std::optional<double> value);
};
