#pragma once

#include <QColor>

/// The colours that all papers share.
namespace PaperColor {

inline const QColor ink("#121316");
inline const QColor detail("#616161");
inline const QColor label("#757575");
inline const QColor note("#424242");
inline const QColor line("#E0E0E0");
inline const QColor panel("#F5F5F5");
inline const QColor highlight("#F6F1E7");
inline const QColor green("#388E3C");
/// What is taken off, or still owed.
inline const QColor owed("#A86400");
/// Every second row of a table.
inline const QColor oddRow("#F8FAFC");

} // namespace PaperColor
