#pragma once

#include "core/records/product.h"
#include "core/records/product_columns_config.h"
#include "core/text/app_localizations.h"

#include <span>

/// A field that a company can do without. Forms, lists and settings are drawn from these.
struct ProductField {
    enum class Entry { Text, Lines, Date };

    /// The name by which settings refer to it.
    const char *key;
    QString (AppLocalizations::*label)() const;
    bool ProductColumnsConfig::*isOn;
    /// Where it stands among the details; none for what belongs to the product itself.
    std::optional<QString> ProductMetadata::*detail = nullptr;
    Entry entry = Entry::Text;

    /// Details also need the switch that they share.
    bool isOffered(const ProductColumnsConfig &columns) const {
        return columns.*isOn && (!detail || columns.productMetadata);
    }
};

namespace ProductFields {

/// In the order of lists.
std::span<const ProductField> all();
/// The batch and storage details.
std::span<const ProductField> details();

} // namespace ProductFields
