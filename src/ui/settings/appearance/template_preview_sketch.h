#pragma once

#include "core/records/enumerations.h"

#include <QColor>
#include <QSizeF>

class QPainter;

/// A template's layout drawn as blocks, without text.
struct TemplatePreviewSketch {
    InvoiceTemplate invoiceTemplate;
    QColor accent;
    /// Only for receipt rolls: each item's name has a line of its own.
    bool detailedItems = false;
    bool large = false;
    bool landscape = false;

    /// The size of the page.
    QSizeF size() const;
    /// Paints the page with its top left corner at (0, 0).
    void paint(QPainter &painter) const;

    bool operator==(const TemplatePreviewSketch &) const = default;
};
