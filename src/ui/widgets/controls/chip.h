#pragma once

#include "ui/widgets/controls/painted_button.h"

#include <optional>

/// A filter over a list and how many rows it leaves: "All (186)".
class Chip : public PaintedButton {
    Q_OBJECT

public:
    explicit Chip(const QString &text, std::optional<qint64> count = {});

    void setText(const QString &text);
    void setCount(std::optional<qint64> count);

    QSize sizeHint() const override;
    QSize minimumSizeHint() const override { return sizeHint(); }

protected:
    void paintEvent(QPaintEvent *event) override;

private:
    QString m_text;
    std::optional<qint64> m_count;
    QString m_shown;
};
