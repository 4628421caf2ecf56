#include "core/records/product.h"

#include "core/records/new_id.h"

namespace {

const QString customStart = "custom-";

} // namespace

bool Product::isCustom() const {
    return id.startsWith(customStart);
}

QString Product::newCustomId() {
    return customStart + newId();
}

QString Product::displayName(bool showAlias) const {
    return showAlias && aliasName && !aliasName->trimmed().isEmpty() ? *aliasName : name;
}

std::optional<QString> Product::storedQuickCode() const {
    const QString code = quickCode.value_or(QString()).trimmed();
    return code.isEmpty() ? std::nullopt : std::optional(code);
}

bool ProductMetadata::isEmpty() const {
    return std::apply(
        [this](const auto &, const auto &...details) {
            return (details.at(*this).value_or(QString()).isEmpty() && ...);
        },
        recordTable<ProductMetadata>.columns);
}
