#pragma once

#include <QObject>

#include <functional>
#include <utility>

class CellSignal : public QObject {
    Q_OBJECT

Q_SIGNALS:
    void changed();
};

/// One value that several pages follow, and a signal when it changes.
template <class T>
class Cell {
public:
    explicit Cell(T value = {}) : m_value(std::move(value)) {}

    const T &value() const { return m_value; }

    void set(T value) {
        if (m_value == value)
            return;
        m_value = std::move(value);
        Q_EMIT m_signal.changed();
    }

    /// Calls `function` now and after each change, while `follower` exists.
    void follow(QObject *follower, std::function<void(const T &)> function) {
        function(m_value);
        QObject::connect(&m_signal, &CellSignal::changed, follower,
                         [this, function = std::move(function)] { function(m_value); });
    }

private:
    T m_value;
    CellSignal m_signal;
};
