#pragma once

#include "ui/widgets/controls/button.h"

class TextField;

/// A loudspeaker: reads a text in the language of the page; pressed again, it stops.
class ReadAloudButton : public Button {
    Q_OBJECT

public:
    /// The text is asked for when it is to be read.
    explicit ReadAloudButton(std::function<QString()> text);
};

/// A microphone at the end of the field while that is empty: it opens the system's voice typing for it.
/// Nothing where the system has none.
void addVoiceTyping(TextField *field);

/// Reads in the language of the pages.
void speakAloud(const QString &text);

/// Call it after something was saved. Silent unless the company's settings have the sound on.
void playSavedSound();
