#pragma once

#include "ui/widgets/fields/text_field.h"

/// The short code of a product, with a button that suggests a free one. Whether a code is taken is asked when
/// the product is saved.
class QuickCodeField : public TextField {
    Q_OBJECT

public:
    /// `name` gives the product's name as it is typed. `productId` is the product whose own code doesn't
    /// count.
    explicit QuickCodeField(std::function<QString()> name, const QString &productId = {});

    void setFixed(bool fixed) override;

private:
    std::function<QString()> m_name;
    Button *m_suggest;
};
