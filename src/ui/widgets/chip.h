#pragma once

#include <QAbstractButton>

#include <optional>

/// A filter over a list and how many rows it leaves: "All (186)".
class Chip : public QAbstractButton {
    Q_OBJECT

public:
    explicit Chip(const QString &text, std::optional<qint64> count = {});

    void setCount(std::optional<qint64> count);

    QSize sizeHint() const override;
    QSize minimumSizeHint() const override { return sizeHint(); }

protected:
    void keyPressEvent(QKeyEvent *event) override;
    void paintEvent(QPaintEvent *event) override;

private:
    QString m_text;
    QString m_shown;
};
