/*
 * Keeps an on/off choice for each field, made of the defaults with the stored text laid over them,
 * and writes the choices back as JSON. Whether a field is shown depends on its choice and on what
 * is offered.
 */
#include "core/products/product_list_columns.h"

#include "core/storage/json.h"

namespace {

// `field` must be a reference into ProductFields::all(), not a copy, since its address gives its
// place.
qsizetype placeOf(const ProductField &field) {
    return &field - ProductFields::all().data();
}

} // namespace

ProductListColumns::ProductListColumns(const QString &stored) {
    Json choices = Json::object();
    for (const ProductField &field : ProductFields::all())
        choices[field.key] = field.list.isShown;
    // Unreadable text gives a discarded value instead of an exception, and the defaults stand.
    if (const Json own = Json::parse(stored.toStdString(), nullptr, false); own.is_object())
        choices.update(own);
    for (const auto &[key, value] : choices.items())
        m_choices.append({QString::fromStdString(key), value == true});
}

bool ProductListColumns::isShown(const ProductField &field, const ProductColumnsConfig &offered) const {
    return field.isOffered(offered) && m_choices[placeOf(field)].second;
}

// Switching off is possible at any time. With ten offered columns shown, an eleventh can't be
// switched on.
bool ProductListColumns::canToggle(const ProductField &field, const ProductColumnsConfig &offered) const {
    const auto isColumn = [&](const ProductField &one) { return one.isColumn() && isShown(one, offered); };
    return !field.isColumn() || isShown(field, offered) ||
           std::ranges::count_if(ProductFields::all(), isColumn) < most;
}

void ProductListColumns::choose(const ProductField &field, bool isChosen) {
    m_choices[placeOf(field)].second = isChosen;
}

QString ProductListColumns::toText() const {
    Json choices = Json::object();
    for (const auto &[key, isChosen] : m_choices)
        choices[key.toStdString()] = isChosen;
    return JsonForm::toText(choices);
}
