#pragma once

#include "ui/theme/palette.h"

#include <QWidget>

/// A tip that stays until its user has seen it: icon, title, text, one action and a close button.
class DiscoveryBanner : public QWidget {
    Q_OBJECT

public:
    struct Content {
        QString icon;
        QString title;
        QString text;
        QString action;
        Tone tone = Tone::Blue;
    };

    explicit DiscoveryBanner(const Content &content);

Q_SIGNALS:
    void actionPressed();
    void dismissed();

protected:
    void paintEvent(QPaintEvent *event) override;
};
