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
    /// What is sold; a line by hand gets its own.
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

    /// Whether name and code can be typed.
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

/// What must be corrected before the line can be taken; empty texts for what is right.
struct LineErrors {
    QString name;
    QString price;

    bool any() const { return !name.isEmpty() || !price.isEmpty(); }
};

LineErrors errorsIn(const LineInput &input);

/// The line of texts that can be read. Where there is none a changed line keeps what it had, a new one gets
/// the usual.
InvoiceItem lineOf(const LineInput &input, const EditorState &state, const InvoiceItem &before = {});

/// Whether the line may stand in the document. Lines of one product aren't merged; a company chooses whether
/// there may be several.
bool isDuplicate(const InvoiceItem &item, const EditorState &state);
