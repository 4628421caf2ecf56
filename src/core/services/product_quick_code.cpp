/*
 * Builds the filter and the ranking for a product search from one trimmed text.
 */
#include "core/services/product_quick_code.h"

ProductQuickCode::Match ProductQuickCode::match(const QString &search) {
    const QString text = search.trimmed();
    const QString beginning = escapedForLike(text) + "%";
    Condition filter("TRUE");
    filter.addSearch({"quick_code", "name", "alias_name", "hsncode", "description"}, text);
    // For "ab", the code "AB" ranks 0, the code "abc" 1, the name "Abacus" 2 and other matches 3.
    // The values follow the order of the placeholders.
    return {filter,
            "CASE WHEN lower(COALESCE(quick_code, '')) = lower(?) THEN 0 "
            "WHEN COALESCE(quick_code, '') LIKE ? ESCAPE '\\' THEN 1 "
            "WHEN name LIKE ? ESCAPE '\\' THEN 2 ELSE 3 END",
            {text, beginning, beginning}};
}
