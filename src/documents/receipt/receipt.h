#pragma once

#include "documents/sales/document_context.h"

/// A sales document as a roll prints it: lines from top to bottom. One writer turns them into characters for
/// a receipt printer, another into the boxes of a PDF.

struct ReceiptLine {
    enum class Kind {
        Left,
        Centered,
        /// Short facts in as few centred lines as they need.
        Packed,
        /// One text at the left and one at the right.
        Pair,
        Rule,
        DashedRule,
        /// Only on paper that can be fed by less than a line.
        Gap,
        /// The place of the items, from their head to their last rule.
        Items
    };

    /// What a text is; each writer knows what that looks like.
    enum class Role {
        Detail,
        Heading,
        Plain,
        Strong,
        CompanyName,
        Stamp,
        Sum,
        StrongSum,
        TaxSum,
        Words,
        Notes,
        Thanks,
        Branding
    };

    Kind kind;
    QStringList texts = {};
    Role role = Role::Detail;
    /// Of a gap, in points.
    qreal height = 0;
};

struct ReceiptItem {
    QString serial;
    QString name;
    /// Whole, or with two decimals.
    QString quantity;
    QString unit;
    QString rate;
    QString taxRate;
    QString total;
    /// The code and the description.
    QStringList details;
    /// "-12.00 (10%)"; empty without one.
    QString discount;

    QString quantityWithUnit() const { return unit.isEmpty() ? quantity : quantity + ' ' + unit; }
};

/// In what the two kinds of roll differ, apart from their look.
struct ReceiptOptions {
    bool stampAboveName;
    /// Then it has a rule, and so has the payment after it.
    bool taxSummaryBeforePayment;
    bool aliasNames;
    QString customerFactSeparator;
    QString branding;
};

struct Receipt {
    Receipt(const DocumentContext &document, const ReceiptOptions &options);

    QList<ReceiptLine> lines;

    QList<ReceiptItem> items;
    /// Two lines for each item in place of a table.
    bool detailed;
    bool showsSerials;
    bool showsQuantities;
    bool showsTaxRates;
    QString quantityLabel;
    /// Empty when it isn't printed.
    QString totalQuantity;
};
