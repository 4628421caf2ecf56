#pragma once

/// What mouse and keyboard do on every page, without any page asking for it:
///
/// - the second click of a double click and a held Enter do nothing;
/// - Tab follows the order of reading;
/// - the focus is always on a control;
/// - what a choice opens scrolls into sight.
namespace WindowInput {

/// Once, before the first window.
void install();

} // namespace WindowInput
