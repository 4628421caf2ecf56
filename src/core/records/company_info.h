#pragma once

#include "core/storage/record.h"

/// The company as the head of every document names it.
struct CompanyInfo {
    /// None until it is stored.
    std::optional<qint64> id;
    QString name;
    QString address;
    QString phone;
    QString email;
    QString website;
    /// The tax registration number; the country decides what it is called.
    QString gstin;
    QString panNumber;
    QString fssaiCode;
    QString country = "India";

    bool operator==(const CompanyInfo &) const = default;
};

template <>
inline constexpr auto recordTable<CompanyInfo> =
    table("company_info", column("id", &CompanyInfo::id), column("name", &CompanyInfo::name),
          column("address", &CompanyInfo::address), column("phone", &CompanyInfo::phone),
          column("email", &CompanyInfo::email), column("website", &CompanyInfo::website),
          column("gstin", &CompanyInfo::gstin), column("pan_number", &CompanyInfo::panNumber),
          column("fssai_code", &CompanyInfo::fssaiCode), column("country", &CompanyInfo::country));
