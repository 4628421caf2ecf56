#pragma once

#include "core/storage/json_form.h"

/// What a user typed into one of the shop's own fields, with the field's label of that day.
struct CustomFieldValue {
    QString defId;
    QString label;
    QString value;

    bool operator==(const CustomFieldValue &) const = default;
};

template <>
inline constexpr auto recordTable<CustomFieldValue> = table("", column("defId", &CustomFieldValue::defId),
                                                            column("label", &CustomFieldValue::label),
                                                            column("value", &CustomFieldValue::value));
