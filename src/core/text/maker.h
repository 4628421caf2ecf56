#pragma once

#include <QString>

/// Who makes the program, as documents and pages name it.
namespace Maker {

inline const QString webDomain = "www.quorvanite.example";
/// Stands at the foot of documents.
inline const QString brandingLine = "Powered by Quorvanite · " + webDomain;

} // namespace Maker
