#pragma once

#include "ui/widgets/fields/text_field.h"

/// The short code of a product, with a button that suggests a free one. Whether a code is taken is asked when
/// the product is saved.
class QuickCodeField : public TextField {
    Q_OBJECT

public:
    /// `name` returns the product's name as typed. The code of `productId` doesn't count as taken.
    explicit QuickCodeField(std::function<QString()> name, const QString &productId = {});

    void setFixed(bool fixed) override;

private:
    std::function<QString()> m_name;
    Button *m_suggest;
};
