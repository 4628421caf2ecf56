/*
 * Speaks through the Windows speech interface, SAPI. Speech runs in the background, and a timer
 * looks for its end. That timer is also the state: while it runs, the voice counts as speaking.
 */
#include "platform/voice.h"

#include <QTimer>

#include <wrl/client.h>

#include <sapi.h>

using Microsoft::WRL::ComPtr;

namespace {

constexpr int lookEveryMs = 100;

template <class Interface>
ComPtr<Interface> create(REFCLSID name) {
    // Stays null if the object can't be created, so callers have to check.
    ComPtr<Interface> made;
    CoCreateInstance(name, nullptr, CLSCTX_ALL, IID_PPV_ARGS(made.GetAddressOf()));
    return made;
}

/// A voice names its languages by their numbers, in hexadecimal digits: "409;9".
bool speaks(ISpObjectToken &voice, const QString &language) {
    ComPtr<ISpDataKey> attributes;
    wchar_t *numbers = nullptr;
    if (FAILED(voice.OpenKey(L"Attributes", attributes.GetAddressOf())) ||
        FAILED(attributes->GetStringValue(L"Language", &numbers)))
        return false;
    // Takes the first number: "409;9" gives 0x409, which is US English and yields "en" below.
    const LCID locale = QString::fromWCharArray(numbers).section(';', 0, 0).toUInt(nullptr, 16);
    // The string was allocated for the caller, who has to free it.
    CoTaskMemFree(numbers);
    wchar_t code[LOCALE_NAME_MAX_LENGTH];
    // Compares bare language codes, so "en" can match but "en-US" can't.
    return GetLocaleInfoW(locale, LOCALE_SISO639LANGNAME, code, int(std::size(code))) &&
           language == QString::fromWCharArray(code);
}

/// None stands for the voice that the user has chosen in Windows.
ComPtr<ISpObjectToken> voiceOf(const QString &language) {
    const auto category = create<ISpObjectTokenCategory>(CLSID_SpObjectTokenCategory);
    ComPtr<IEnumSpObjectTokens> voices;
    if (!category.Get() || FAILED(category->SetId(SPCAT_VOICES, FALSE)) ||
        FAILED(category->EnumTokens(nullptr, nullptr, voices.GetAddressOf())))
        return {};
    // Releases the previous voice before fetching the next.
    for (ComPtr<ISpObjectToken> voice; voices->Next(1, voice.ReleaseAndGetAddressOf(), nullptr) == S_OK;)
        if (speaks(*voice.Get(), language))
            return voice;
    return {};
}

/// Qt has prepared the window's thread for COM.
class WindowsVoice : public Voice {
public:
    explicit WindowsVoice(std::function<void()> changed)
        : m_changed(std::move(changed)), m_voice(create<ISpVoice>(CLSID_SpVoice)) {
        m_watch.setInterval(lookEveryMs);
        m_watch.callOnTimeout([this] {
            // Waiting for 0 ms returns at once, with S_FALSE while speech is still going on.
            if (m_voice->WaitUntilDone(0) != S_FALSE)
                ended();
        });
    }

    void say(const QString &text, const QString &language) override {
        if (!m_voice.Get())
            return;
        m_voice->SetVoice(voiceOf(language).Get());
        m_voice->SetRate(-1);
        // Returns at once and drops what was being said. The text isn't read as XML, so a "<" in
        // it does no harm.
        if (FAILED(m_voice->Speak(text.toStdWString().c_str(),
                                  SPF_ASYNC | SPF_PURGEBEFORESPEAK | SPF_IS_NOT_XML, nullptr)))
            return;
        // Started before the callback, which may ask isSpeaking().
        m_watch.start();
        m_changed();
    }

    void stop() override {
        if (!isSpeaking())
            return;
        // No text, but the purge flag silences what is being said.
        m_voice->Speak(nullptr, SPF_ASYNC | SPF_PURGEBEFORESPEAK, nullptr);
        ended();
    }

    bool isSpeaking() const override { return m_watch.isActive(); }

private:
    void ended() {
        // Stopped first, so that the callback finds isSpeaking() false.
        m_watch.stop();
        m_changed();
    }

    const std::function<void()> m_changed;
    const ComPtr<ISpVoice> m_voice;
    QTimer m_watch;
};

} // namespace

std::unique_ptr<Voice> Voice::make(std::function<void()> changed) {
    return std::make_unique<WindowsVoice>(std::move(changed));
}
