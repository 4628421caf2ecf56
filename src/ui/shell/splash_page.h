#pragma once

#include <QWidget>

/// What is seen while the company's file is opened: the program's name and a ring.
class SplashPage : public QWidget {
public:
    SplashPage();
};
