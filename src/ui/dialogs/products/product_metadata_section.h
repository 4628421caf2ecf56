#pragma once

#include "core/records/product_fields.h"

#include <QWidget>

class Field;

/// The batch and storage details of a product, folded away until somebody wants them.
class ProductMetadataSection : public QWidget {
    Q_OBJECT

public:
    ProductMetadataSection();

    void setColumns(const ProductColumnsConfig &columns);
    void setDatePattern(const QString &pattern);
    void setFixed(bool fixed);

    /// The product's id isn't set.
    ProductMetadata details() const;
    void setDetails(const ProductMetadata &details);

private:
    struct Entry {
        const ProductField *field;
        Field *control;
    };

    QList<Entry> m_entries;
};
