/*
 * Turns a document and its notes into one list row, and describes the columns that draw such rows.
 * The InvoiceRow constructor works out total, balance, payment state and due state once, and the
 * cell helpers only read these results. invoiceColumns picks the columns by document type and
 * wraps the helpers in lambdas, which read the look through a pointer each time they run. When the
 * look isn't wide, the date column is hidden and documentCell shows the dates instead.
 */
#include "ui/invoices/invoice_row.h"

#include "core/records/document_type.h"
#include "core/records/labels.h"
#include "core/text/amount_format.h"
#include "core/text/formatters.h"
#include "ui/dialogs/customers/customer_info_button.h"
#include "ui/dialogs/sales/payment_pill.h"

namespace {

/// The total of all notes of one type, such as "CN −₹150.00".
std::optional<Mark> notesPill(const InvoiceRow &row, const QString &type) {
    // Notes of 100 and 50 give one pill for 150, with both numbers in its tip. Nothing here
    // negates the sum, so a minus sign has to come from the localized text.
    double sum = 0;
    QStringList numbers;
    for (const Invoice &note : row.notes)
        if (note.type == type) {
            sum += note.total();
            numbers.append('#' + note.displayNumber());
        }
    // The list of numbers decides, not the sum, so notes that add up to zero still get their pill.
    if (numbers.isEmpty())
        return {};
    const AppLocalizations &texts = AppLocalizations::of();
    const QString amount = AmountFormat::withSymbol(row.invoice.currencySymbol, sum, SymbolGap::None);
    // Every type other than a credit note gets the debit note text, so call this with one of these
    // two types only.
    return Marks::pill(type == DocumentType::creditNote ? texts.returnBadgeCreditNote(amount)
                                                        : texts.returnBadgeDebitNote(amount),
                       Tone::Grey)
        .withTip(numbers.join(", "));
}

/// The date, and below it the day when the payment is due.
QList<QList<Mark>> dateLines(const InvoiceRow &row, const QString &pattern) {
    const auto shown = [&](const QDateTime &date) { return AppFormatters::formatShortDate(date, pattern); };
    const Shade shade = row.isVoid ? &QvPalette::mutedText : &QvPalette::text;
    const Invoice &invoice = row.invoice;
    // This return also guards the dereference of dueDate below. The constructor sets a state other
    // than None only if there is a due date, and code that changes `due` has to keep to that.
    if (row.due == InvoiceRow::Due::None)
        return {{Marks::text(shown(invoice.date), shade).uncut()}};
    const AppLocalizations &texts = AppLocalizations::of();
    const QString dueText = shown(*invoice.dueDate);
    QList<Mark> due;
    // Overdue and due today differ only in tone and badge. The lambda replaces the whole of `due`,
    // which it captures by reference.
    const auto marked = [&](Tone tone, const QString &badge) {
        due = {Marks::text(dueText, tone, Weight::Bold, Text::Smallest).uncut(), Marks::badge(badge, tone)};
    };
    if (row.due == InvoiceRow::Due::Overdue)
        marked(Tone::Red, texts.invoiceMgmtOverdueBadge());
    else if (row.due == InvoiceRow::Due::Today)
        marked(Tone::Amber, texts.dashboardDueTodayBadge());
    else
        due = {Marks::text(dueText, &QvPalette::mutedText, Weight::Regular, Text::Smallest).uncut()};
    // With a second line below it, the document's date is drawn in small text. A void row arrives
    // here as Due::Later, so its due date is muted and has no badge.
    return {{Marks::smallText(shown(invoice.date), shade).uncut()}, due};
}

TableCell documentCell(QWidget *page, const InvoiceRow &row, const InvoiceListLook &look) {
    const AppLocalizations &texts = AppLocalizations::of();
    const Invoice &invoice = row.invoice;
    QList<QList<Mark>> lines;
    // A draft shows its badge in place of a number.
    if (invoice.isDraft)
        lines.append({Marks::pill(texts.invoiceDraftBadge(), Tone::Amber)});
    else
        lines.append(
            {Marks::text('#' + invoice.displayNumber(), row.isVoid ? &QvPalette::mutedText : &QvPalette::text,
                         row.isVoid ? Weight::Regular : Weight::Bold)
                 .uncut()});
    lines.append({Marks::icon("person"), Marks::smallText(invoice.customer.name),
                  customerInfoButton(page, invoice.customer)});
    // Receipts get neither of the status columns from invoiceColumns, so a declined one is marked
    // in this cell.
    if (invoice.type == DocumentType::receipt && row.isDeclined)
        lines.append({Marks::pill(texts.invoiceStatusDeclinedBadge(), Tone::Red)});
    // A missing original number and an empty one are treated alike: the line is left out, and the
    // optional is dereferenced only when it holds text.
    const bool corrects = DocumentType::isNote(invoice.type);
    if (corrects && !invoice.originalInvoiceNumber.value_or(QString()).isEmpty())
        lines.append({Marks::smallText(texts.returnAgainstInvoiceShort(*invoice.originalInvoiceNumber))});
    QList<Mark> notes;
    // The order of this list puts the credit note pill before the debit note pill. Each type gives
    // at most one pill, however many notes there are.
    for (const char *type : {DocumentType::creditNote, DocumentType::debitNote})
        if (const std::optional<Mark> pill = notesPill(row, type))
            notes.append(*pill);
    if (!notes.isEmpty())
        lines.append(notes);
    // The wide layout has its own date column, so adding the lines there too would show the dates
    // twice.
    if (!look.wide)
        lines += dateLines(row, look.datePattern);
    return lines;
}

Mark statusPill(const InvoiceRow &row) {
    const AppLocalizations &texts = AppLocalizations::of();
    // Declined wins over the payment state, so a declined invoice doesn't appear as paid or
    // unpaid.
    if (row.isDeclined)
        return Marks::pill(texts.invoiceStatusDeclinedBadge(), Tone::Red);
    return paymentPill(row.payment);
}

Mark quotationPill(const InvoiceRow &row) {
    // A quotation without a status counts as a draft and turns amber. A status that isn't
    // accepted, declined or draft turns grey.
    const QString status = row.invoice.status.value_or(DocumentStatus::draft);
    const Tone tone = status == DocumentStatus::accepted   ? Tone::Green
                      : status == DocumentStatus::declined ? Tone::Red
                      : status == DocumentStatus::draft    ? Tone::Amber
                                                           : Tone::Grey;
    return Marks::pill(quotationStatusLabel(AppLocalizations::of(), status), tone);
}

TableCell outstandingCell(const InvoiceRow &row) {
    // A declined document shows a dash even if its computed balance isn't zero, because
    // `outstanding` is calculated without regard to the status.
    if (row.isDeclined || row.payment == PaymentStatus::paid)
        return Marks::textOrDash({});
    return Marks::amount(AmountFormat::withSymbol(row.invoice.currencySymbol, row.outstanding),
                         row.payment == PaymentStatus::partial ? Tone::Amber : Tone::Red, Weight::Regular);
}

} // namespace

// Members are initialized in the order of their declaration, and isVoid reads isDeclined, so
// isDeclined must stay declared before it. A document without a status compares unequal to
// declined and is therefore neither declined nor void.
InvoiceRow::InvoiceRow(const Invoice &document, const QList<Invoice> &notesOfIt, QDate today)
    : invoice(document),
      notes(notesOfIt),
      total(document.total()),
      isDeclined(document.status == DocumentStatus::declined),
      isVoid(isDeclined && DocumentType::takesGoods(document.type)) {
    // The same paid amount feeds both the balance and the payment state, so the two can't disagree
    // about what was paid. Both are set before the early return below, because documents without a
    // due date need them as well.
    const double paid = document.amountPaid();
    outstanding = InvoiceCalculator::balance(paid, total);
    payment = InvoiceCalculator::paymentStatus(paid, total);
    if (!document.dueDate)
        return;
    // Void is tested first so that a cancelled sale gets no overdue or due today badge. For the
    // others, isOverdue decides before the day is compared: with today at 10 May and nothing
    // overdue, a due date of 10 May gives Today and 12 May gives Later.
    if (isVoid)
        due = Due::Later;
    else if (InvoiceCalculator::isOverdue(document.dueDate, outstanding, today))
        due = Due::Overdue;
    else
        due = document.dueDate->date() == today ? Due::Today : Due::Later;
}

// The lambdas keep the pointers `page` and `look`, not copies of what they point to, so both
// objects must outlive the returned columns.
QList<TableColumn<InvoiceRow>> invoiceColumns(QWidget *page, const QString &type,
                                              const InvoiceListLook *look) {
    const AppLocalizations &texts = AppLocalizations::of();
    // Evaluated when the table asks whether a column is shown, so a change of `look->wide` needs
    // no new columns.
    const auto wide = [look] { return look->wide; };
    const auto muted = [](const InvoiceRow &row) {
        return row.isVoid ? Shade(&QvPalette::mutedText) : Shade();
    };
    // The serial number continues across pages: with firstRow 51, the row with index 2 shows 53.
    QList<TableColumn<InvoiceRow>> columns{
        {.title = texts.invoiceMgmtColSlNo(),
         .width = 60,
         .cell = [look](const InvoiceRow &,
                        int row) { return TableCell(Marks::box(QString::number(look->firstRow + row))); },
         .alignment = Qt::AlignHCenter},
        {.title = texts.invoiceMgmtColInvoiceCustomer(),
         .share = 3,
         .cell = [page, look](const InvoiceRow &row) { return documentCell(page, row, *look); }},
    };
    // Added at this point because the order of appending is the order of the columns: the title
    // belongs between the customer and the date.
    if (type == DocumentType::invoice)
        columns.append({.title = texts.invoiceMgmtColTitle(),
                        .share = 1,
                        .cell =
                            [](const InvoiceRow &row) {
                                return Marks::textOrDash(row.invoice.invoiceTitle.value_or(QString()),
                                                         &QvPalette::mutedText);
                            },
                        .shown = wide});
    // The date and the number of items appear only in the wide layout, while the total has no
    // `shown` condition.
    columns += {
        {.title = texts.invoiceMgmtColDate(),
         .width = 110,
         .cell = [look](const InvoiceRow &row) { return TableCell(dateLines(row, look->datePattern)); },
         .shown = wide},
        {.title = texts.invoiceMgmtColItems(),
         .width = 56,
         .cell =
             [](const InvoiceRow &row) {
                 // Counts the entries of the document, not the quantities in them.
                 return TableCell(Marks::box(QString::number(row.invoice.items.size())));
             },
         .alignment = Qt::AlignHCenter,
         .shown = wide},
        {.title = texts.fieldTotalLabel(),
         .share = 1,
         .cell =
             [muted](const InvoiceRow &row) {
                 return TableCell(
                     Marks::amount(AmountFormat::withSymbol(row.invoice.currencySymbol, row.total),
                                   muted(row), row.isVoid ? Weight::Regular : Weight::Bold));
             },
         .alignment = Qt::AlignRight},
    };
    const QString status = texts.invoiceMgmtColStatus();
    // Invoices and quotations share the title of the status column but not its meaning: payment
    // here, the quotation's own status below. Other types get neither column, and only invoices
    // show an outstanding amount.
    if (type == DocumentType::invoice)
        columns += {{.title = status,
                     .width = 76,
                     .cell = [](const InvoiceRow &row) { return TableCell(statusPill(row)); },
                     .alignment = Qt::AlignHCenter},
                    {.title = texts.invoiceMgmtColOutstanding(),
                     .share = 1,
                     .cell = outstandingCell,
                     .alignment = Qt::AlignRight}};
    if (type == DocumentType::quotation)
        columns.append({.title = status,
                        .width = 96,
                        .cell = [](const InvoiceRow &row) { return TableCell(quotationPill(row)); },
                        .alignment = Qt::AlignHCenter});
    return columns;
}
