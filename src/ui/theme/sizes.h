#pragma once

/// Every distance and size of the program, in logical pixels. Heights are minimums: text may need more.

namespace Gap {
inline constexpr int tight = 4;     ///< inside a control
inline constexpr int inner = 8;     ///< inside a control, table cells
inline constexpr int controls = 12; ///< between controls; padding of fields and buttons
inline constexpr int cards = 16;    ///< padding of pages and cards
inline constexpr int sections = 24; ///< between sections; padding of dialogs
inline constexpr int halo = 4;      ///< around switches and check boxes, to the outside of their focus ring
} // namespace Gap

namespace Corner {
inline constexpr int pill = 4;
inline constexpr int small = 8;    ///< icon buttons, chips
inline constexpr int control = 10; ///< fields, buttons, sidebar entries, message bars
inline constexpr int card = 12;    ///< cards and pop-ups
} // namespace Corner

namespace Height {
inline constexpr int pill = 20;
inline constexpr int small = 32;    ///< icon buttons, chips, buttons in card headings
inline constexpr int control = 36;  ///< buttons, fields without a label, segments
inline constexpr int field = 40;    ///< fields with a label, sidebar entries, menu rows
inline constexpr int row = 44;      ///< table headers and rows
inline constexpr int bar = 48;      ///< message bars, sign-in button, dashboard rows
inline constexpr int titleBar = 56; ///< the bar over a page
inline constexpr int pager = 60;
inline constexpr int figure = 64; ///< key figures, item lines
} // namespace Height

namespace IconSize {
inline constexpr int text = 16;
inline constexpr int control = 18; ///< buttons and fields
inline constexpr int frame = 20;   ///< sidebar, title bar, menus
inline constexpr int tile = 24;
inline constexpr int state = 40; ///< empty and failed states
} // namespace IconSize
