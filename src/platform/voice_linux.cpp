/*
 * Speaks through Qt's text-to-speech, passing each change of its state on to the callback.
 */
#include "platform/voice.h"

#include <QLocale>
#include <QTextToSpeech>

namespace {

class QtVoice : public Voice {
public:
    explicit QtVoice(std::function<void()> changed) {
        // Slightly slower than normal, which is 0 in a range from -1 to 1.
        m_speech.setRate(-0.1);
        QObject::connect(&m_speech, &QTextToSpeech::stateChanged, &m_speech, std::move(changed));
    }

    // Keeps the callback from running while m_speech is being destroyed.
    ~QtVoice() override { m_speech.disconnect(); }

    void say(const QString &text, const QString &language) override {
        m_speech.stop();
        const QLocale locale(language);
        for (const QLocale &known : m_speech.availableLocales()) {
            // Compares the language alone, so "en" takes the first English locale whatever its
            // country.
            if (known.language() == locale.language()) {
                m_speech.setLocale(known);
                break;
            }
        }
        m_speech.say(text);
    }

    void stop() override { m_speech.stop(); }
    bool isSpeaking() const override { return m_speech.state() == QTextToSpeech::Speaking; }

private:
    QTextToSpeech m_speech;
};

} // namespace

std::unique_ptr<Voice> Voice::make(std::function<void()> changed) {
    return std::make_unique<QtVoice>(std::move(changed));
}
