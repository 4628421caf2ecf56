#pragma once

#include "documents/kit/kit.h"
#include "documents/letterhead.h"

/// A list on A4: the company and the title on every page, a table, and figures below it.
struct Report {
    /// In capitals, such as "TAX REPORT".
    QString title;
    /// Below the head of each page, such as a period.
    Kit::Block subtitle;
    /// Between head and table of the first page, such as key figures.
    Kit::Block figures;
    QList<Kit::TableColumn> columns;
    QList<QStringList> rows;
    /// Lines of a grey panel below the table; they break only where three blanks stand.
    QStringList summary;
    qreal margin = 24;
    qreal headSize = 9;
    qreal cellSize = 9;
    qreal leastRowHeight = 22;
};

/// The table alone, to stand among the figures of another report.
Kit::Block reportTable(const Report &report);

/// Each report begins on a new page; pages are counted through all of them.
PdfDocument reportDocument(const Letterhead &letterhead, const QList<Report> &reports, bool showBranding);

/// "Page 2 of 3" with the program's own line after it.
QString pageText(int page, int count, bool showBranding);

struct PageFooterLook {
    qreal size = 8;
    qreal gapAbove = 16;
    /// For pages without margins.
    qreal gapBelow = 0;
    qreal indent = 0;
};

/// The page text at the right end of a page's foot.
Kit::Block pageFooter(int page, int count, bool showBranding, const PageFooterLook &look = {});
/// Another text in its place.
Kit::Block pageFooter(const QString &line, const PageFooterLook &look);

namespace PdfReportHeader {

/// The company at the left, title and date at the right.
Kit::Block build(const std::optional<CompanyInfo> &company, const QString &dateText, const QString &title);

} // namespace PdfReportHeader
