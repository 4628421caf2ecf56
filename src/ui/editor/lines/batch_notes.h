#pragma once

#include "ui/editor/model/editor_state.h"
#include "ui/theme/palette.h"

/// Something that a seller should know of the goods: where they lie, or until when they are good.
struct BatchNote {
    QString icon;
    QString text;
    Tone tone;
};

/// As far as the company keeps such notes.
QList<BatchNote> batchNotesOf(const ProductMetadata &details, const EditorSettings &settings);
