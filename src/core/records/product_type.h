#pragma once

/// The stored names of what is sold. The settings say with `BusinessType` which of them a company has.
namespace ProductType {

inline constexpr const char *product = "product";
inline constexpr const char *service = "service";

} // namespace ProductType
