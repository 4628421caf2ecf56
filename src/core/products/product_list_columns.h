#pragma once

#include "core/records/product_fields.h"

/// Which fields the company has chosen for its product list. A choice counts only while its field is offered.
class ProductListColumns {
public:
    /// A limit for switching on, not for showing.
    static constexpr int most = 10;

    /// From the stored text; what that doesn't say, or says unreadably, is as by default.
    explicit ProductListColumns(const QString &stored = {});

    bool isShown(const ProductField &field, const ProductColumnsConfig &offered) const;
    bool canToggle(const ProductField &field, const ProductColumnsConfig &offered) const;
    void choose(const ProductField &field, bool isChosen);

    /// In the order of the table; keys that aren't known stay, after the others.
    QString toText() const;

private:
    using Choice = std::pair<QString, bool>;

    /// Of each field at its place among all fields, then of the unknown keys.
    QList<Choice> m_choices;
};
