/*
 * Answers questions about a product that depend on its id, alias, quick code or details.
 */
#include "core/records/product.h"

#include "core/records/new_id.h"
#include "core/text/optional_text.h"

namespace {

// Shared by the test and the maker of custom ids. Changing it would turn custom lines already
// stored into ordinary products.
const QString customStart = "custom-";

} // namespace

bool Product::isCustom() const {
    return id.startsWith(customStart);
}

QString Product::newCustomId() {
    return customStart + newId();
}

// The alias is trimmed just for the test; it is returned as entered.
QString Product::displayName(bool showAlias) const {
    return showAlias && aliasName && !aliasName->trimmed().isEmpty() ? *aliasName : name;
}

std::optional<QString> Product::storedQuickCode() const {
    return unlessBlank(quickCode.value_or(QString()));
}

// Looks at the optional texts alone. The product id is a plain QString and is skipped, so details
// with nothing but an id count as empty, while a single space in a field doesn't.
bool ProductMetadata::isEmpty() const {
    bool empty = true;
    recordTable<ProductMetadata>.forEachColumn([&](const auto &column) {
        if constexpr (std::is_same_v<decltype(column.at(*this)), const std::optional<QString> &>)
            empty = empty && column.at(*this).value_or(QString()).isEmpty();
    });
    return empty;
}
