#pragma once

#include <QStringList>

namespace Kit {

/// The faces of all papers: a letter is drawn with the first that has it, else with one of the system.
const QStringList &fontFamilies();

} // namespace Kit
