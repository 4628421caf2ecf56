#pragma once

#include "ui/widgets/controls/button.h"

/// What stands where there is nothing to show: an icon, a sentence, perhaps a second line and one button.
struct NoticeText {
    /// Without one, the notice is a muted line.
    QString icon = {};
    QString title;
    QString line = {};
    QString button = {};
    QString buttonIcon = {};
    Button::Kind buttonKind = Button::Kind::Filled;
    std::function<void()> pressed = {};
};

class Notice : public QWidget {
public:
    explicit Notice(const NoticeText &text, QWidget *parent = nullptr);
};
