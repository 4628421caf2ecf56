#pragma once

#include "core/records/product.h"
#include "core/records/product_columns_config.h"
#include "core/text/app_localizations.h"

#include <span>

/// A field that a company can do without. Forms, lists and settings are drawn from these.
struct ProductField {
    enum class Entry { Text, Lines, Date, Number };

    /// How it stands in the product list.
    struct InList {
        /// Until the company chooses otherwise.
        bool isShown;
        /// Of the width; 0 for what stands below the name.
        int share;
        /// Details are shown as they are.
        QString (*text)(const Product &product, const QString &currencySymbol) = nullptr;
    };

    /// The name by which settings refer to it.
    const char *key;
    QString (AppLocalizations::*label)() const;
    bool ProductColumnsConfig::*isOn;
    InList list;
    Entry entry = Entry::Text;
    /// Where it stands among the details; none for what belongs to the product itself.
    std::optional<QString> ProductMetadata::*detail = nullptr;
    /// Of a detail in the product form.
    QString (AppLocalizations::*formLabel)() const = nullptr;

    bool isColumn() const { return list.share > 0; }

    /// Details also need the switch that they share.
    bool isOffered(const ProductColumnsConfig &columns) const {
        return columns.*isOn && (!detail || columns.productMetadata);
    }
};

namespace ProductFields {

/// In the order of lists.
std::span<const ProductField> all();
const ProductField &alias();
/// The batch and storage details.
std::span<const ProductField> details();

} // namespace ProductFields
