#pragma once

#include "ui/widgets/controls/mark.h"

namespace Marks {

/// In capitals, or "?". A letter as a person sees it may consist of several characters.
QString firstLetter(const QString &text);

/// A user's picture: the first letter on a colour that always goes with the name.
Mark userAvatar(const QString &username, int radius);

} // namespace Marks
