#pragma once

/// Light or dark, for the whole program at once.
namespace Theme {

/// Fonts, style and the light palette; once, before the first window.
void install();

void setDark(bool dark);
bool isDark();

} // namespace Theme

/// Durations of animations.
namespace QvMotion {

void setReduced(bool reduced);

/// 200 ms, or 0 when motion is reduced.
int duration(int milliseconds = 200);

} // namespace QvMotion
