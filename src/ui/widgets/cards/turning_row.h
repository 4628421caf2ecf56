#pragma once

#include "ui/theme/sizes.h"

#include <QBoxLayout>
#include <QWidget>

/// Its parts stand side by side, and one below the other where the width isn't enough for them.
class TurningRow : public QWidget {
public:
    /// It turns below this width.
    explicit TurningRow(int leastWidth, int spacing = Gap::inner);

    QBoxLayout *row() const { return m_row; }

    QSize minimumSizeHint() const override { return {0, QWidget::minimumSizeHint().height()}; }

protected:
    void resizeEvent(QResizeEvent *event) override;

private:
    int m_leastWidth;
    QBoxLayout *m_row;
};
