#include "ui/dialogs/sales/invoice_details.h"

#include "core/records/document_type.h"
#include "core/records/labels.h"
#include "core/sales/stored_document.h"
#include "core/text/amount_format.h"
#include "core/text/formatters.h"
#include "core/text/numbers.h"
#include "core/text/quantities.h"
#include "documents/return_info.h"
#include "documents/sales/document_texts.h"
#include "ui/dialogs/papers/invoice_pdf_services.h"
#include "ui/dialogs/papers/paper_output.h"
#include "ui/widgets/cards/figure_row.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/lists/table.h"
#include "ui/widgets/overlays/app_error.h"
#include "ui/widgets/overlays/dialog_frame.h"
#include "ui/widgets/overlays/menu.h"

#include <QClipboard>
#include <QGuiApplication>

namespace {

constexpr int dialogWidth = 648;

/// The minus stands before the currency.
QString signedMoney(const Invoice &invoice, double amount) {
    return amount < 0 ? '-' + AmountFormat::withSymbol(invoice.currencySymbol, -amount)
                      : AmountFormat::withSymbol(invoice.currencySymbol, amount);
}

QString titleOf(const Invoice &invoice) {
    const QString title = invoice.invoiceTitle.value_or(QString());
    return (title.isEmpty() ? invoice.type : title) +
           (invoice.isDraft ? " · " + AppLocalizations::of().invoiceDraftBadge()
                            : " #" + invoice.displayNumber());
}

QString taxLabel(const Invoice &invoice) {
    switch (invoice.taxMode) {
    case TaxMode::global:
        return "Tax (" + Quantities::text(invoice.taxRate * 100) + "%):";
    case TaxMode::perItem:
        return "Tax (per item):";
    default:
        return "Tax:";
    }
}

QList<Figure> sumsOf(const Invoice &invoice) {
    const InvoiceTotals totals = invoice.totals();
    const bool discounted = totals.totalDiscount > 0;
    QList<Figure> sums{
        {"Subtotal:", AmountFormat::withSymbol(invoice.currencySymbol,
                                               discounted ? totals.grossSubtotal : totals.subtotal)}};
    if (discounted)
        sums.append(
            {"Discount:", '-' + AmountFormat::withSymbol(invoice.currencySymbol, totals.taxableDiscount())});
    sums.append({taxLabel(invoice), AmountFormat::withSymbol(invoice.currencySymbol, totals.tax)});
    for (const AdditionalCost &cost : invoice.additionalCosts)
        sums.append(
            {(cost.label.isEmpty() ? "Extra Cost" : cost.label) + ':', signedMoney(invoice, cost.amount)});
    if (totals.invoiceDiscountAmount > 0) {
        const bool percent = invoice.invoiceDiscountType == InvoiceDiscountType::percent;
        sums.append({percent ? "Extra Discount (" + Numbers::toFixed(invoice.invoiceDiscountValue, 1) + "%):"
                             : QString("Extra Discount:"),
                     '-' + AmountFormat::withSymbol(invoice.currencySymbol, totals.invoiceDiscountAmount)});
    }
    sums.append({"Total:", AmountFormat::withSymbol(invoice.currencySymbol, totals.total()), {}, true});
    return sums;
}

TableCell itemCell(const Invoice &invoice, const InvoiceItem &item) {
    QList<QList<Mark>> lines{
        {Marks::text(item.product.name), Marks::text('x' + Quantities::text(item.quantity)).uncut()}};
    if (const double discount = item.totalDiscount(); discount > 0) {
        QString text = "Discount: -" + AmountFormat::withSymbol(invoice.currencySymbol, discount);
        if (item.discountIsPercent)
            text += " (" + Quantities::text(item.discount) + "%)";
        lines.append({Marks::smallText(text)});
    }
    return lines;
}

Label *heading(const QString &text) {
    return new Label(text, Text::Body, Weight::Bold);
}

Button *copyButton(QWidget *context, const QString &text, const QString &tooltip, const QString &copied) {
    auto *button = new Button(Button::Kind::Icon, tooltip, "content_copy");
    QObject::connect(button, &QPushButton::clicked, context, [=] {
        QGuiApplication::clipboard()->setText(text);
        AppError::showPlain(context, copied);
    });
    return button;
}

/// Menu entries for preview, download and printing.
QList<ListEntry> paperEntries(std::function<void()> preview, std::function<void()> download,
                              std::function<void()> print) {
    const AppLocalizations &texts = AppLocalizations::of();
    return {{.text = texts.actionPdfPreview(), .icon = "picture_as_pdf", .run = std::move(preview)},
            {.text = texts.actionDownloadPdf(), .icon = "download", .run = std::move(download)},
            {.text = texts.actionPrint(), .icon = "print", .run = std::move(print)}};
}

/// Menu entries for the voucher of each refund, under its receipt number if there are several.
QList<ListEntry> voucherEntries(const Invoice &note, const NotesOfDocument &notes) {
    QList<ListEntry> entries;
    for (const Refund &refund : note.refunds) {
        const bool divided = !entries.isEmpty();
        if (note.refunds.size() > 1)
            entries.append(
                {.text = refund.receiptNumber + "  ·  " +
                         AmountFormat::withSymbol(note.currencySymbol, refund.amount, SymbolGap::None),
                 .enabled = false,
                 .divided = divided});
        const auto action = [&](VoucherAction chosen) {
            return [=, run = notes.onVoucherAction] { run(refund, chosen); };
        };
        entries += paperEntries(action(VoucherAction::Preview), action(VoucherAction::Download),
                                action(VoucherAction::Print));
    }
    return entries;
}

QString noteLine(const Invoice &note) {
    const AppLocalizations &texts = AppLocalizations::of();
    QStringList parts{AppFormatters::formatShortDate(note.date)};
    if (const QString reason = note.returnReason.value_or(QString()); !reason.isEmpty())
        parts.append(returnReasonLabel(texts, reason));
    if (note.type == DocumentType::creditNote && note.creditSettlement)
        parts.append(creditSettlementLabel(texts, *note.creditSettlement));
    return parts.join(" · ");
}

class InvoiceDetails : public DialogFrame {
public:
    InvoiceDetails(QWidget *context, const Invoice &invoice, const NotesOfDocument &notes)
        : DialogFrame(context, titleOf(invoice), dialogWidth),
          m_page(context),
          m_invoice(invoice),
          m_notes(notes) {
        content()->setSpacing(Gap::tight);
        addHead();
        addItems();
        addSums();
        if (!notes.notes.isEmpty())
            addSection(AppLocalizations::of().returnNotesSectionTitle());
        for (const Invoice &note : notes.notes)
            addNote(note);
        if (const QString text = invoice.notes.value_or(QString()); !text.isEmpty()) {
            addSection("Notes:");
            content()->addWidget((new Label(text))->wrapped());
        }
        m_close = addButton(Button::Kind::Outlined, "Close");
    }

protected:
    QWidget *firstFocus() override { return m_close; }

private:
    /// nullptr stands for a stretch.
    void addRow(const QList<QWidget *> &widgets) {
        auto *row = new QHBoxLayout;
        row->setSpacing(Gap::inner);
        for (QWidget *widget : widgets)
            if (widget)
                row->addWidget(widget);
            else
                row->addStretch(1);
        content()->addLayout(row);
    }

    void addSection(const QString &title) {
        content()->addSpacing(Gap::controls);
        content()->addWidget(heading(title));
    }

    void addHead() {
        const AppLocalizations &texts = AppLocalizations::of();
        if (m_invoice.status == DocumentStatus::declined)
            content()->addWidget(new Label("DECLINED", Text::Body, Weight::Bold, Tone::Red));
        content()->addWidget((new Label("Customer: " + m_invoice.customer.name))->wrapped());
        content()->addWidget(new Label("Date: " + AppFormatters::formatShortDate(m_invoice.date)));
        if (const QString number = m_invoice.originalInvoiceNumber.value_or(QString()); !number.isEmpty()) {
            const QString text = m_invoice.originalDocumentType == DocumentType::receipt
                                     ? texts.returnAgainstReceiptFull(number)
                                     : texts.returnAgainstInvoiceFull(number);
            addRow({new Label(text, Text::Body, Weight::Bold, &QvPalette::primary),
                    copyButton(m_page, number, texts.returnCopyInvoiceNumberTooltip(),
                               texts.returnInvoiceNumberCopiedMessage()),
                    nullptr});
        }
        if (const QString reason = m_invoice.returnReason.value_or(QString()); !reason.isEmpty())
            content()->addWidget((new Label(texts.returnReasonLabel() + ": " + reason))->wrapped());
    }

    void addItems() {
        addSection("Items:");
        auto *table = new Table<InvoiceItem>(TableView::Header::None);
        table->setColumns(
            {{.share = 1,
              .cell = [invoice = m_invoice](const InvoiceItem &item) { return itemCell(invoice, item); }},
             {.width = 120,
              .cell =
                  [invoice = m_invoice](const InvoiceItem &item) {
                      return Marks::amount(AmountFormat::withSymbol(invoice.currencySymbol, item.total()));
                  },
              .alignment = Qt::AlignRight}});
        table->setRowHeight(Height::small);
        table->setFocusPolicy(Qt::NoFocus);
        table->setRows(m_invoice.items);
        content()->addWidget(table);
        content()->addSpacing(Gap::inner);
    }

    void addSums() {
        // Aligned with the text of the table above.
        auto *rows = new QVBoxLayout;
        rows->setContentsMargins(Gap::controls, 0, Gap::controls, 0);
        for (const Figure &sum : sumsOf(m_invoice))
            rows->addWidget(new FigureRow(sum));
        content()->addLayout(rows);
    }

    void addNote(const Invoice &note) {
        const AppLocalizations &texts = AppLocalizations::of();
        const bool credit = note.type == DocumentType::creditNote;
        const QString type = credit ? texts.docTypeCreditNote() : texts.docTypeDebitNote();
        QList<QWidget *> row{new Label(type + " #" + note.displayNumber()),
                             copyButton(m_page, note.displayNumber(), texts.returnCopyNoteNumberTooltip(),
                                        texts.returnNoteNumberCopiedMessage()),
                             nullptr,
                             new Label((credit ? QString("−") : QString("+")) +
                                           AmountFormat::withSymbol(note.currencySymbol, note.total()),
                                       Text::Body, Weight::Bold, credit ? Tone::Amber : Tone::Green)};
        row.append(new MenuButton(
            Button::Kind::Icon, texts.returnNotePdfTooltip(), "picture_as_pdf", [note, page = m_page] {
                return paperEntries([=] { InvoicePdfServices::previewPDF(page, note); },
                                    [=] { PDFService::downloadPDF(page, note); },
                                    [=] { InvoicePdfServices::generatePDF(page, note); });
            }));
        if (m_notes.onVoucherAction && !note.refunds.isEmpty())
            row.append(new MenuButton(Button::Kind::Icon, texts.returnPrintVoucher(), "receipt_long",
                                      [note, notes = m_notes] { return voucherEntries(note, notes); }));
        if (credit && m_notes.onVoidNote) {
            auto *button = new Button(Button::Kind::Icon, texts.returnVoidNoteTooltip(), "block");
            button->setTone(Tone::Red);
            connect(button, &QPushButton::clicked, this, [this, note] {
                close();
                m_notes.onVoidNote(note);
            });
            row.append(button);
        }
        addRow(row);
        content()->addWidget(Label::note(noteLine(note)));
    }

    QWidget *m_page;
    QWidget *m_close;
    const Invoice m_invoice;
    const NotesOfDocument m_notes;
};

} // namespace

void InvoicePdfServices::showInvoiceDetails(QWidget *context, const Invoice &invoice,
                                            const NotesOfDocument &notes) {
    const ActionGuard::Token token = PaperOutput::start(context);
    if (!token)
        return;
    ask(
        context,
        [documents = QList<Invoice>{invoice} + notes.notes](Database &db) {
            QList<Invoice> complete = documents;
            complete.first() = StoredDocument::require(db, documents.first());
            for (Invoice &document : complete)
                attachReturnInfo(db, document);
            return complete;
        },
        [context, shown = notes, token](QList<Invoice> complete) mutable {
            const Invoice document = complete.takeFirst();
            shown.notes = complete;
            (new InvoiceDetails(context, document, shown))->open();
        });
}
