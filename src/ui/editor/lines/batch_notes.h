#pragma once

#include "ui/editor/model/editor_state.h"
#include "ui/theme/palette.h"

/// A hint about the goods for the seller, such as their storage place or expiry date.
struct BatchNote {
    QString icon;
    QString text;
    Tone tone;
};

/// Only for the details that the company uses.
QList<BatchNote> batchNotesOf(const ProductMetadata &details, const EditorSettings &settings);
