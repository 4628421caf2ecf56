#pragma once

#include "documents/kit/pdf_document.h"
#include "documents/letterhead.h"

/// The proof of one movement of money: the company, who it is about, a box of amounts. Everything stands on
/// one page of A4 unless it is too long.
struct Slip {
    struct Entry {
        QString label;
        QString value;
        bool strong = false;
    };

    struct Bar {
        QString label;
        QString amount;
        QColor color;
    };

    QString title;
    qreal titleSize = 18;
    qreal titleSpacing = 2;
    /// Below the company's name. Here and everywhere else, empty texts are left out.
    QStringList companyDetails;
    /// In the grey panel, at its two ends.
    QList<Entry> left;
    QList<Entry> right;
    /// Without a heading there is no party.
    QString partyHeading;
    QString partyName;
    QStringList partyDetails;
    QString summaryHeading;
    QList<Entry> amounts;
    Bar bar;
    QString remark;
    QString notes;
    bool ruleAboveNotes = false;
    /// At the foot of the last page.
    QString foot;
};

PdfDocument drawSlip(const Letterhead &letterhead, const Slip &slip);
