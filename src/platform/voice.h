#pragma once

#include <QString>

#include <functional>
#include <memory>

/// The system's voice. It is silent where the system has none.
class Voice {
public:
    /// `changed` is called on the window's thread whenever it begins or stops to speak.
    static std::unique_ptr<Voice> make(std::function<void()> changed);
    virtual ~Voice() = default;

    /// Instead of whatever is being said, and in a voice of that language if there is one.
    virtual void say(const QString &text, const QString &language) = 0;
    virtual void stop() = 0;
    virtual bool isSpeaking() const = 0;
};
