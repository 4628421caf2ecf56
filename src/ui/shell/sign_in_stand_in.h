#pragma once

#include <QWidget>

/// Until the sign-in page exists: one button that goes on as an administrator.
class SignInStandIn : public QWidget {
public:
    SignInStandIn();
};
