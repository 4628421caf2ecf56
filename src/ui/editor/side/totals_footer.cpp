/*
 * Works out the figures around the document's total and shows them in a footer. Free functions
 * turn the editor's state into lists of figures, for above the total and for below it, and an
 * empty list means that there is nothing to show. TotalsFooter follows the model and hands these
 * lists to reusable rows. The previous balance isn't part of the total itself: it is listed above
 * it and added only in the total due and the amount due.
 */
#include "ui/editor/side/totals_footer.h"

#include "core/records/document_type.h"
#include "core/text/amount_format.h"
#include "core/text/numbers.h"
#include "core/text/quantities.h"
#include "ui/editor/model/editor_document.h"
#include "ui/editor/model/form_binding.h"
#include "ui/session/speech.h"
#include "ui/widgets/controls/mark.h"

namespace {

bool showsPreviousBalance(const EditorState &state) {
    return state.settings.showPreviousBalance && state.form.selectedCustomer &&
           state.form.invoiceType == DocumentType::invoice;
}

/// The total including the previous balance, if that is shown.
double totalDue(const EditorState &state) {
    // While the previous balance is still loading, this sum isn't final, so the callers check
    // loadingPreviousBalance before they show it.
    return totalsOf(state.form).total() + (showsPreviousBalance(state) ? state.previousBalanceDue : 0);
}

} // namespace

// French puts a no-break space before the colon, and Chinese uses the full-width form. The
// comparison is exact, so a name with a region, such as "fr_CA", would get the plain colon. Texts
// whose names end in ColonLabel are used without it.
QString colon() {
    const QString &language = AppLocalizations::of().localeName;
    return language == "fr" ? "\u00a0:" : language == "zh" ? "：" : ":";
}

QList<Figure> figuresAboveTotal(const EditorState &state) {
    const AppLocalizations &texts = AppLocalizations::of();
    const EditorForm &form = state.form;
    const InvoiceTotals totals = totalsOf(form);
    const auto amount = [&](double value) { return AmountFormat::withSymbol(form.currencySymbol, value); };

    const double lineDiscounts = totals.taxableDiscount();
    QList<Figure> figures;
    // With discounts on the lines, the subtotal before them is shown, because they follow as a row
    // of their own. Otherwise they would seem to be taken off twice.
    figures.append({texts.fieldSubtotalLabel() + colon(),
                    amount(lineDiscounts > 0 ? totals.grossSubtotal : totals.subtotal)});
    if (lineDiscounts > 0)
        figures.append({texts.createInvoiceDiscountColonLabel(), '-' + amount(lineDiscounts), Tone::Amber});
    // A single rate can be named only if it holds for the whole document: 0.18 gives " (18%)". In
    // other modes the label stays without a rate.
    const QString rate =
        taxModeOf(form) == TaxMode::global ? " (" + Quantities::text(form.taxRate * 100) + "%)" : QString();
    figures.append({texts.fieldTaxLabel() + rate + colon(), amount(totals.tax)});
    for (const AdditionalCost &cost : additionalCostsOf(form))
        figures.append({cost.label + colon(), amount(cost.amount)});
    if (totals.invoiceDiscountAmount > 0) {
        const bool percent = form.invoiceDiscountType == InvoiceDiscountType::percent;
        figures.append(
            {percent ? texts.createInvoiceDiscountPercentLabel(Numbers::toFixed(invoiceDiscountOf(form), 1))
                     : texts.createInvoiceInvoiceDiscountColonLabel(),
             '-' + amount(totals.invoiceDiscountAmount), Tone::Amber});
    }
    if (showsPreviousBalance(state))
        figures.append({texts.createInvoicePreviousBalanceDueLabel() + colon(),
                        state.loadingPreviousBalance ? "…" : amount(state.previousBalanceDue), Tone::Amber,
                        false, texts.createInvoicePrevBalanceShortLabel() + colon()});
    return figures;
}

QList<Figure> dueFigures(const EditorState &state) {
    // Without a positive previous balance, this row would only repeat the total or fall below it.
    // A total of 1000 and a previous balance of 250 give 1250.
    if (!showsPreviousBalance(state) || state.loadingPreviousBalance || state.previousBalanceDue <= 0)
        return {};
    return {{AppLocalizations::of().createInvoiceTotalDueLabel() + colon(),
             AmountFormat::withSymbol(state.form.currencySymbol, totalDue(state)), Tone::Amber, false,
             AppLocalizations::of().createInvoiceDueShortLabel() + colon()}};
}

// What has been paid comes from the stored invoice, but what is due from the form as it is now, so
// the amount due moves while lines are edited. With 600 paid, a total of 1000 and a previous
// balance of 250, 650 is due. The length of the list has a meaning for showForm(): none without
// payments, one if nothing is due, two otherwise.
QList<Figure> paidFigures(const EditorState &state) {
    const std::optional<Invoice> &stored = state.editingInvoice;
    if (!state.isEditing || !stored || stored->type != DocumentType::invoice || stored->payments.isEmpty())
        return {};
    QList<Figure> figures{
        {"Amount Paid:", AmountFormat::withSymbol(stored->currencySymbol, stored->amountPaid()),
         Tone::Green}};
    const bool isLoading = showsPreviousBalance(state) && state.loadingPreviousBalance;
    const double due = InvoiceCalculator::balance(stored->amountPaid(), totalDue(state));
    // The row is added while loading, too. Without it the list would have one figure, and the
    // invoice would be marked as paid in full before the balance is known.
    if (isLoading || due > 0)
        figures.append(
            {"Amount Due:", isLoading ? "…" : AmountFormat::withSymbol(stored->currencySymbol, due),
             Tone::Amber});
    return figures;
}

TotalsFooter::TotalsFooter(EditorModel *model)
    : m_model(model),
      m_above(new QVBoxLayout),
      m_below(new QVBoxLayout),
      m_total(new FigureRow({.total = true})),
      m_paidInFull(new MarkView(Marks::pill("PAID IN FULL", Tone::Green))) {
    auto *rows = new QVBoxLayout(this);
    rows->setContentsMargins(Gap::controls, Gap::inner, Gap::controls, Gap::inner);
    rows->setSpacing(Gap::inner);
    m_above->setSpacing(Gap::tight);
    m_below->setSpacing(Gap::tight);
    rows->addLayout(m_above);
    rows->addWidget(m_total);
    rows->addLayout(m_below);
    rows->addWidget(m_paidInFull, 0, Qt::AlignRight);
    // Takes a function and not a text, so the total is put into words when it is asked for and not
    // when the footer is built.
    m_total->addToLabel(new ReadAloudButton([this] { return spokenTotal(); }));
    FormBinding::follow(this, model, [this] { showForm(); });
}

void TotalsFooter::setLineAbove(bool line) {
    m_lineAbove = line;
    update();
}

void TotalsFooter::showForm() {
    const EditorForm &form = m_model->form();
    show(m_aboveRows, m_above, figuresAboveTotal(m_model->state()));
    m_total->setFigure({AppLocalizations::of().fieldTotalLabel() + colon(),
                        AmountFormat::withSymbol(form.currencySymbol, totalsOf(form).total())});
    const QList<Figure> paid = paidFigures(m_model->state());
    show(m_belowRows, m_below, dueFigures(m_model->state()) + paid);
    // Exactly one figure means an amount paid with no amount due after it.
    m_paidInFull->setVisible(paid.size() == 1);
}

// Rows are added when needed and never removed. Going from five figures to three hides the last
// two rows, and a later fourth figure uses one of them again.
void TotalsFooter::show(QList<FigureRow *> &rows, QVBoxLayout *layout, const QList<Figure> &figures) {
    while (rows.size() < figures.size()) {
        rows.append(new FigureRow);
        layout->addWidget(rows.last());
    }
    for (int i = 0; i < rows.size(); ++i) {
        rows[i]->setVisible(i < figures.size());
        if (i < figures.size())
            rows[i]->setFigure(figures[i]);
    }
}

void TotalsFooter::paintEvent(QPaintEvent *) {
    if (m_lineAbove)
        QPainter(this).fillRect(0, 0, width(), 1, BrenkTokens::of().thinLine);
}

QString TotalsFooter::spokenTotal() const {
    const AppLocalizations &texts = AppLocalizations::of();
    const EditorForm &form = m_model->form();
    QString total = AmountFormat::money(totalsOf(form).total());
    // Whole amounts are read without decimals: "250.00" becomes "250", while "250.50" stays as it
    // is.
    if (total.endsWith(".00"))
        total.chop(3);
    return texts.speakInvoiceTotal(total,
                                   form.currencyCode == "INR" ? texts.speakRupees() : form.currencyCode);
}
