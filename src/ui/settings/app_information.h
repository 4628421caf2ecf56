#pragma once

#include <QWidget>

/// Which program this is, who made it, and its legal texts.
class AppInformation : public QWidget {
public:
    AppInformation();
};
