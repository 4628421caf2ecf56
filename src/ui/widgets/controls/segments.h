#pragma once

#include <QVariant>
#include <QWidget>

class QAbstractButton;

/// A choice between two to four options, which are all visible side by side.
class Segments : public QWidget {
    Q_OBJECT

public:
    struct Part {
        QString text;
        QVariant value = {};
        QString icon = {};
    };

    Segments(const QString &accessibleName, const QList<Part> &parts);

    QVariant value() const;
    void setValue(const QVariant &value);
    int currentIndex() const;
    void setCurrentIndex(int index);

    template <class T>
    T valueAs() const {
        return value().template value<T>();
    }

Q_SIGNALS:
    /// Not emitted when set by code.
    void chosen(const QVariant &value);

private:
    QList<QAbstractButton *> m_buttons;
    QList<Part> m_parts;
};
