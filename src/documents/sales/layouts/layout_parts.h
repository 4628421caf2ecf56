#pragma once

#include "documents/report_document.h"
#include "documents/sales/page_blocks.h"

/// What the layouts on sheets share.

/// An A4 page with its layers and the counter at its foot.
Kit::Section documentPage(const DocumentContext &document, const QMarginsF &margins,
                          const QList<Kit::Block> &content, const PageFooterLook &footer);

/// The company's address, phone, e-mail and website, as far as they are shown.
QStringList companyContacts(const DocumentContext &document, const QString &websiteLabel = {});

/// The company's address and phone, as far as they are shown and known.
QStringList addressAndPhone(const DocumentContext &document, const QString &phoneLabel);

/// The company's name over those lines; nothing when all of them are empty.
QList<Kit::Block> companyLines(const DocumentContext &document, const Kit::TextStyle &nameStyle,
                               qreal distance, const QStringList &details, const Kit::TextStyle &style);

/// One paragraph for each line.
QList<Kit::Block> lines(const QStringList &texts, const Kit::TextStyle &style,
                        Kit::Align align = Kit::Align::Start);

/// The customer: the name in bold, then everything that documents show of them.
QList<Kit::Block> customerLines(const DocumentContext &document, const Kit::TextStyle &style,
                                const Kit::TextStyle &taxIdStyle, Kit::Align align = Kit::Align::Start);

/// The number in bold, the date and the due date, each after its label, at the right.
Kit::Block numberAndDates(const DocumentContext &document, const Kit::TextStyle &number,
                          const Kit::TextStyle &date,
                          const QString &numberLabel = "#: ", const QString &dueLabel = "Due Date: ");

/// The document's own fields in columns of equal width, row after row; nothing without any.
Kit::Block fieldGrid(const DocumentContext &document, int columns, const QMarginsF &padding,
                     const Kit::TextStyle &label, const Kit::TextStyle &value, const Kit::Edge &lines = {});

/// At opposite ends, as the company wants them; nothing when neither is there.
Kit::Block signatureAndPayment(const DocumentContext &document, const Kit::Block &signature,
                               const Kit::Block &payment, qreal gap);

struct BodyLook {
    PdfTemplateStyle style;
    QColor accent;
    QColor tableHeadFill;
    QColor tableHeadColor = Qt::white;
    qreal cellPaddingH = 6;
    qreal cellPaddingV = 8;
    qreal gapAbovePayment = 5;
};

/// The lower half of each layout: the items, notes and sums, signature and payment.
QList<Kit::Block> documentBody(const DocumentContext &document, const BodyLook &look);

/// The note that ends the document, if there is one.
Kit::Block thankYouLine(const DocumentContext &document, const QColor &color, bool italic = false);
