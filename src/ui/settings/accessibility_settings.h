#pragma once

#include <QWidget>

class QVBoxLayout;

/// Which parts of the program a company uses, who may use them, and how the program behaves.
class AccessibilitySettings : public QWidget {
public:
    AccessibilitySettings();

private:
    void addNumberAccess(QVBoxLayout *rows);
};
