#pragma once

#include <QCheckBox>

/// A switch without a text of its own.
class Switch : public QCheckBox {
    Q_OBJECT

public:
    explicit Switch(const QString &accessibleName, bool on = false);

    QSize sizeHint() const override;
    QSize minimumSizeHint() const override { return sizeHint(); }

protected:
    bool hitButton(const QPoint &) const override { return true; }
    void paintEvent(QPaintEvent *event) override;
};

/// A box to tick, its text, and a muted line below where one is given.
class CheckBox : public QCheckBox {
    Q_OBJECT

public:
    explicit CheckBox(const QString &text = {}, const QString &line = {}, bool ticked = false);

    QSize sizeHint() const override;
    QSize minimumSizeHint() const override;
    bool hasHeightForWidth() const override { return true; }
    int heightForWidth(int width) const override;

    /// For rows that are painted: `area` is a square of 18.
    static void paint(QPainter &painter, const QRectF &area, Qt::CheckState state, bool enabled = true);

protected:
    bool hitButton(const QPoint &) const override { return true; }
    void paintEvent(QPaintEvent *event) override;

private:
    QString m_text;
    QString m_line;
};
