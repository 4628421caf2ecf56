#pragma once

#include <QObject>
#include <QPointer>

#include <memory>

/// Lets one action run at a time. Each callback of the action holds the token, so the guard falls with the
/// last of them.
class ActionGuard : public QObject {
    Q_OBJECT

public:
    using Token = std::shared_ptr<void>;
    using QObject::QObject;

    /// A token, or nothing while one lives.
    Token start();

    bool isActive() const { return !m_token.expired(); }

Q_SIGNALS:
    void activeChanged(bool active);

private:
    std::weak_ptr<void> m_token;
};
