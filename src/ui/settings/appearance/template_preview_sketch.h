#pragma once

#include "core/records/enumerations.h"

#include <QColor>
#include <QSizeF>

class QPainter;

/// A layout as blocks without any text.
struct TemplatePreviewSketch {
    InvoiceTemplate invoiceTemplate;
    QColor accent;
    /// For the roll: each item's name on a line of its own.
    bool detailedItems = false;
    bool large = false;
    bool landscape = false;

    /// Of the page.
    QSizeF size() const;
    /// With the page's corner at 0, 0.
    void paint(QPainter &painter) const;

    bool operator==(const TemplatePreviewSketch &) const = default;
};
