#pragma once

#include <QImage>
#include <QWidget>

/// A picture that the settings keep as text, on white as on paper. It is decoded once, beside other work.
class StoredPictureView : public QWidget {
public:
    explicit StoredPictureView(Qt::Alignment alignment = Qt::AlignCenter) : m_alignment(alignment) {}

    void setPicture(const QString &base64);

protected:
    void paintEvent(QPaintEvent *event) override;

private:
    const Qt::Alignment m_alignment;
    QString m_base64;
    QImage m_picture;
};
