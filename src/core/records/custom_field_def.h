/*
 * Describes a custom field and maps its members to the names under which they are stored.
 */
#pragma once

#include "core/storage/json_form.h"

/// A field that the shop added to its documents or customers.
struct CustomFieldDef {
    QString id;
    QString label;
    int sortOrder = 0;
    bool showInPdf = true;

    // Compares all four members, so two definitions that differ just in `sortOrder` are unequal.
    bool operator==(const CustomFieldDef &) const = default;
};

template <>
inline constexpr auto recordTable<CustomFieldDef> = table("", column("id", &CustomFieldDef::id),
                                                          column("label", &CustomFieldDef::label),
                                                          column("sortOrder", &CustomFieldDef::sortOrder),
                                                          column("showInPdf", &CustomFieldDef::showInPdf));
