#pragma once

#include <QCheckBox>
#include <QPointer>

class QFocusFrame;

/// The base of switch and check box. The focus ring is drawn outside the widget's own rectangle.
class Toggle : public QCheckBox {
    Q_OBJECT

public:
    ~Toggle() override;

protected:
    explicit Toggle(bool on);

    /// What the ring lies around.
    virtual QRect mark() const = 0;
    virtual int corner() const = 0;

    bool hitButton(const QPoint &place) const override { return rect().contains(place); }

    void focusInEvent(QFocusEvent *event) override;
    void focusOutEvent(QFocusEvent *event) override;

private:
    QPointer<QFocusFrame> m_ring;
};

/// A switch without a text of its own.
class Switch : public Toggle {
    Q_OBJECT

public:
    explicit Switch(const QString &accessibleName, bool on = false);

    QSize sizeHint() const override;
    QSize minimumSizeHint() const override { return sizeHint(); }

protected:
    QRect mark() const override;
    int corner() const override;
    void paintEvent(QPaintEvent *event) override;
};

/// A box to tick, its text, and a muted line below where one is given.
class CheckBox : public Toggle {
    Q_OBJECT

public:
    explicit CheckBox(const QString &text = {}, const QString &line = {}, bool ticked = false);

    void setLine(const QString &line);

    QSize sizeHint() const override;
    QSize minimumSizeHint() const override;
    bool hasHeightForWidth() const override { return true; }
    int heightForWidth(int width) const override;

    /// For rows that are painted: `area` is a square of 18.
    static void paint(QPainter &painter, const QRectF &area, Qt::CheckState state, bool enabled = true);

protected:
    QRect mark() const override;
    int corner() const override;
    void paintEvent(QPaintEvent *event) override;

private:
    QString m_text;
    QString m_line;
};
