#pragma once

#include <QWidget>

#include <functional>

/// The terms of use, which must be agreed to once. Who doesn't agree closes the window.
class TermsPage : public QWidget {
public:
    explicit TermsPage(std::function<void()> accepted);

    /// Whether the terms of today have been agreed to on this installation. May be asked from any thread.
    static bool areAccepted();
};
