#include "ui/session/speech.h"

#include "platform/platform.h"
#include "ui/session/state/state_cells.h"
#include "ui/widgets/fields/text_field.h"

#include <QTimer>

ReadAloudButton::ReadAloudButton(std::function<QString()> text)
    : Button(Kind::Icon, AppLocalizations::of().speakReadAloud(), "volume_up") {
    connect(this, &Button::clicked, this, [text = std::move(text)] {
        if (Platform::instance().isSpeaking())
            Platform::instance().stopSpeaking();
        else
            speakAloud(text());
    });
}

void addVoiceTyping(TextField *field) {
    if (!Platform::instance().hasVoiceTyping())
        return;
    Button *button = field->addButton("mic", AppLocalizations::of().voiceTypingTooltip(), [field] {
        field->setFocus();
        // The system types into whatever has the focus by then.
        QTimer::singleShot(150, field, [] { Platform::instance().startVoiceTyping(); });
    });
    QObject::connect(field, &TextField::textChanged, button,
                     [button](const QString &text) { button->setVisible(text.isEmpty()); });
}

void speakAloud(const QString &text) {
    Platform::instance().speak(text, stateCells().localeProvider.value());
}

void playSavedSound() {
    if (stateCells().successSoundProvider.value())
        Platform::instance().playAlertSound();
}
