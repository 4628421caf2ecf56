#pragma once

#include "ui/widgets/controls/mark.h"

namespace Marks {

/// A user's picture: the first letter on a colour that always goes with the name.
Mark userAvatar(const QString &username, int radius);

} // namespace Marks
