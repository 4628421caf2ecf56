#pragma once

#include "ui/editor/model/editor_state.h"
#include "ui/widgets/fields/choices/look_up_field.h"

/// A search result.
struct FoundProduct {
    Product product;
    std::optional<ProductMetadata> metadata;

    bool operator==(const FoundProduct &) const = default;
};

class EditorModel;
class ProductThumbs;

/// Finds products of the catalogue by name or code. It is cleared when one is chosen.
class ProductSearch : public LookUpField {
    Q_OBJECT

public:
    explicit ProductSearch(EditorModel *model);

Q_SIGNALS:
    void found(const FoundProduct &product);

private:
    void paintRow(QPainter &painter, const QRect &row, const FoundProduct &found);

    EditorModel *m_model;
    ProductThumbs *m_thumbs;
};
