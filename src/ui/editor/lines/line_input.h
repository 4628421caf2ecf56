#pragma once

#include "ui/editor/model/editor_state.h"

enum class LineMode {
    Add,    ///< a product of the catalogue
    Custom, ///< something that isn't in it
    Change  ///< a line of either kind
};

/// A line as it is typed.
struct LineInput {
    LineMode mode = LineMode::Custom;
    /// The product that is sold. A new custom line makes its own.
    Product product;

    QString type = "product";
    QString name;
    QString alias;
    QString hsncode;
    QString price;
    QString quantity;
    QString unit;
    QString discount = "0";
    bool discountIsPercent = false;
    bool discountPerUnit = true;
    QString extraCost;
    QString taxRate = "0";
    bool priceIncludesTax = false;
    QString description;
    /// From 1; a new line goes to the end.
    int position = 1;

    static LineInput adding(const Product &product, const EditorState &state);
    static LineInput custom(const EditorState &state);
    static LineInput changing(const InvoiceItem &item);

    /// Whether the product isn't from the catalogue, so that its name and code can be edited.
    bool isByHand() const;
};

enum class LineField {
    Type,
    Name,
    Alias,
    Hsncode,
    Price,
    Quantity,
    Unit,
    Discount,
    ExtraCost,
    Tax,
    Description,
    Position
};

/// The fields that the dialog shows, from top to bottom.
QList<LineField> fieldsOf(const LineInput &input, const EditorState &state);

/// Errors that keep the dialog open; empty for valid fields.
struct LineErrors {
    QString name;
    QString price;

    bool any() const { return !name.isEmpty() || !price.isEmpty(); }
};

LineErrors errorsIn(const LineInput &input);

/// Makes the line. An empty discount is none, and an empty quantity is one.
InvoiceItem lineOf(const LineInput &input, const EditorState &state, const InvoiceItem &before = {});

/// Whether the document has a line with this product already and the company doesn't allow several.
bool isDuplicate(const InvoiceItem &item, const EditorState &state);
