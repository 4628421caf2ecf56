#pragma once

#include <QWidget>

#include <optional>

class Button;
class Label;
class MarkView;

/// The photo of a product, with buttons that change it. That of a stored product is stored at once; a new
/// product's waits here until the product is saved.
class ProductPhotoEditor : public QWidget {
    Q_OBJECT

public:
    explicit ProductPhotoEditor(const std::optional<QString> &productId = {});

    /// When fixed, shows only the photo, or nothing if there is none.
    void setFixed(bool fixed);

    const std::optional<QByteArray> &photo() const { return m_photo; }

private:
    void pick();
    void store(const std::optional<QByteArray> &photo);
    void showPhoto(const std::optional<QByteArray> &photo);
    void arrange();

    std::optional<QString> m_productId;
    std::optional<QByteArray> m_photo;
    bool m_loaded = false;
    bool m_fixed = false;
    MarkView *m_box;
    QWidget *m_side;
    Button *m_pick;
    Button *m_remove;
};
