#pragma once

#include <QImage>
#include <QWidget>

/// Shows a picture that is stored as text in the settings, on white like paper. It is decoded once, on a
/// background thread.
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
