#pragma once

#include "ui/widgets/controls/button.h"

/// Shows and hides a part of a form that few need; at first it is hidden.
class Expander : public Button {
public:
    Expander(const QString &text, QWidget *part, const QString &icon = {});
};
