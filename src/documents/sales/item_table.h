#pragma once

#include "documents/kit/kit.h"
#include "documents/sales/document_context.h"

struct ItemTableLook {
    qreal headSize = 8;
    QColor headFill = Qt::transparent;
    QColor headColor = Qt::black;
    qreal size = 8;
    qreal cellPaddingH = 6;
    qreal cellPaddingV = 8;
    /// All columns but the item's name grow by it, as larger text needs more room.
    qreal columnScale = 1;
    /// Of the column "Sl No".
    qreal serialWeight = 0.9;
    /// Batch and storage details have their columns only on large pages.
    bool metadata = true;
    /// Short titles where columns are many.
    bool shortTitles = true;
    /// A line below the rows.
    qreal ruleThickness = 1;
    /// With lines between all cells there are no fills and no rule, and figures stand centred or at the
    /// right.
    Kit::Edge border;
    /// A row with the sum of the quantities, where the company wants one.
    bool totalQuantity = false;
};

/// The lines of a document. Which columns there are follows from the document and the settings.
Kit::Block buildInvoiceTable(const DocumentContext &document, const ItemTableLook &look);
