#pragma once

#include "ui/theme/sizes.h"
#include "ui/widgets/controls/button.h"

#include <QPointer>

#include <functional>

/// The frame of everything that can be typed into or chosen from: label, icon, texts before and after the
/// value, buttons at the end, and below it a line of help or what is wrong. The label stands in the place of
/// the value while there is none.
class Field : public QWidget {
    Q_OBJECT

public:
    void setLabel(const QString &label);
    /// The placeholder. A field with a label shows it only while the label has moved up.
    void setHint(const QString &hint);
    void setHelp(const QString &help);
    /// Shown in place of the help line; the field scrolls into view. An empty text removes it.
    void setError(const QString &error);
    void setIcon(const QString &name);
    void setBefore(const QString &text);
    void setAfter(const QString &text);
    /// Read-only: the value can be read and copied, and the field has no frame.
    virtual void setFixed(bool fixed);
    bool isFixed() const { return m_fixed; }

    /// The button is no tab stop; F4 in the field presses the last one that is visible.
    Button *addButton(const QString &icon, const QString &tooltip, std::function<void()> action = {});

    QSize sizeHint() const override;
    QSize minimumSizeHint() const override;
    bool hasHeightForWidth() const override { return true; }
    int heightForWidth(int width) const override;

protected:
    explicit Field(const QString &label);

    /// What the value is typed into; without one the value is painted and the field itself has the focus.
    void setEditor(QWidget *editor);
    /// An icon at the end that hints at what a click opens.
    void setEndIcon(const QString &name);
    /// A small text below the end of the field.
    void setCount(const QString &count);
    /// To be called after each change of the value.
    void valueChanged();

    virtual QString shownValue() const = 0;
    /// How many lines of text are shown; the frame grows with the field when it is more than one.
    virtual int lines() const { return 1; }
    bool hasError() const { return !m_error.isEmpty(); }
    /// Whether the keyboard acts on this field.
    virtual bool isActive() const;

    QRect frame() const;

    bool event(QEvent *event) override;
    bool eventFilter(QObject *watched, QEvent *event) override;
    void keyPressEvent(QKeyEvent *event) override;
    void mousePressEvent(QMouseEvent *event) override;
    void paintEvent(QPaintEvent *event) override;
    void resizeEvent(QResizeEvent *event) override;

private:
    int frameHeight() const;
    int belowHeight(int width) const;
    int countWidth() const;
    const QString &below() const { return m_error.isEmpty() ? m_help : m_error; }
    bool isLabelUp() const;
    Button *keyButton() const;
    void revealError();
    void arrange();
    void changed();
    void tellName();

    QString m_label;
    QString m_hint;
    QString m_help;
    QString m_error;
    QString m_icon;
    QString m_endIcon;
    QString m_before;
    QString m_after;
    QString m_count;
    bool m_fixed = false;
    /// Whether an input method shows a text that isn't part of the value yet.
    bool m_composing = false;
    QPointer<QWidget> m_editor;
    QList<Button *> m_buttons;
    QRect m_value;
    int m_end = 0;
};
