#pragma once

#include <QString>

/// Who makes the program, as documents and pages name it. Addresses that end in ".example" are still to be
/// replaced before a release.
namespace Maker {

inline const QString webDomain = "www.quorvanite.example";
inline constexpr const char *supportMail = "support@quorvanite.example";
inline constexpr const char *enquiryMail = "hello@quorvanite.example";
inline constexpr const char *businessMail = "business@quorvanite.example";
/// Stands at the foot of documents.
inline const QString brandingLine = "Powered by Quorvanite · " + webDomain;

} // namespace Maker
