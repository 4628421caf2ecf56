/*
 * Shows the listed days and entry type and, when the page has figures, the balances at both ends
 * of the period. showPage works out the texts and hands the balances to two blocks, then arrange
 * sets what is visible from two flags: m_hasFigures, set by showPage, and m_showsBalances, flipped
 * by the toggle button. While the blocks are folded away, one line with the closing total stands
 * in for them. The button for other dates only emits a signal and changes nothing here.
 */
#include "ui/cash_desk/period_summary.h"

#include "ui/cash_desk/cash_texts.h"
#include "ui/widgets/cards/flow_layout.h"
#include "ui/widgets/cards/inset_box.h"
#include "ui/widgets/controls/button.h"
#include "ui/widgets/controls/label.h"

namespace {

using Texts = AppLocalizations;

constexpr int leastBlockWidth = 420;

// Returns a plain shade for amounts that aren't negative, because the labels are reused: a balance
// that goes from -50 to 20 must lose its red.
Shade shadeOf(double amount) {
    return isNegative(amount) ? Shade(Tone::Red) : Shade();
}

} // namespace

/// Both balances and their sum at one point in time.
class PeriodSummary::Block : public InsetBox {
public:
    // A grid of three columns: the title spans the top row, the names stand below it and the
    // amounts at the bottom. The amount labels stay empty until showBalances fills them.
    explicit Block(Look look)
        : InsetBox(look), m_title((new Label({}, Text::Body, Weight::Bold))->wrapped()) {
        auto *cells = new QGridLayout(this);
        cells->setContentsMargins(Gap::controls, Gap::inner, Gap::controls, Gap::inner);
        cells->setVerticalSpacing(0);
        cells->addWidget(m_title, 0, 0, 1, 3);
        const QString names[] = {accountLabel(CashAccount::cash), accountLabel(CashAccount::upiBank),
                                 Texts::of().cashExchangeTotalLabel()};
        for (int i = 0; i < 3; ++i) {
            cells->addWidget(Label::muted(names[i], Text::Small), 1, i);
            cells->addWidget(
                m_amounts[i] = new Label({}, Text::Control, i == 2 ? Weight::Bold : Weight::Regular), 2, i);
        }
    }

    void showBalances(const QString &title, std::optional<QDate> day, const CashBalances &balances,
                      const CashMoney &money) {
        m_title->setText(day ? title + " · " + dayText(*day) : title);
        // Must have the same order as the names in the constructor, since only the column index
        // links an amount to its name.
        const double amounts[] = {balances.cash, balances.upiBank, balances.total()};
        for (int i = 0; i < 3; ++i) {
            m_amounts[i]->setText(money.amount(amounts[i]));
            m_amounts[i]->setShade(shadeOf(amounts[i]));
        }
    }

private:
    Label *m_title;
    std::array<Label *, 3> m_amounts;
};

PeriodSummary::PeriodSummary()
    : SectionCard({}, Gap::controls),
      m_showing((new Label({}, Text::Body, Weight::Bold))->wrapped()),
      m_changeDates(new Button(Button::Kind::Text, Texts::of().cashExchangeChangeDates())),
      m_closingLine((new Label({}, Text::Body, Weight::Bold))->wrapped()),
      m_toggle(new Button(Button::Kind::Text, {})),
      m_blocks(new QWidget),
      m_opening(new Block(InsetBox::Look::Quiet)),
      m_closing(new Block(InsetBox::Look::Tinted)) {
    // The widgets were created without a parent. They get one when their layouts become part of
    // the card, which then owns them.
    auto *line = new QHBoxLayout;
    line->setSpacing(Gap::inner);
    line->addWidget(m_showing, 1);
    line->addWidget(m_changeDates);
    line->addWidget(m_toggle);
    auto *both = new FlowLayout;
    both->setEqualWidths(leastBlockWidth);
    m_blocks->setLayout(both);
    both->addWidget(m_opening);
    both->addWidget(m_closing);
    content()->setSpacing(Gap::tight);
    content()->addLayout(line);
    content()->addWidget(m_closingLine);
    content()->addWidget(m_blocks);

    m_changeDates->setSmall();
    m_changeDates->hide();
    m_toggle->setSmall();
    connect(m_changeDates, &QPushButton::clicked, this, &PeriodSummary::otherDatesWanted);
    connect(m_toggle, &QPushButton::clicked, this, [this] {
        // showPage leaves this flag alone, so the user's choice holds when another period or type
        // is shown.
        m_showsBalances = !m_showsBalances;
        arrange();
    });
    // There are no figures yet, so this hides the toggle, the blocks and the closing line until
    // showPage brings some.
    arrange();
}

void PeriodSummary::showPage(const CashDeskPage &page, const CashDeskChoice &choice) {
    const Texts &texts = Texts::of();
    // A period without a start begins on the opening day. If that is missing too, the line says
    // that the whole period is shown.
    const std::optional<QDate> first = page.range.from ? page.range.from : page.openingDay();
    // An open end means today, or the first day if that lies in the future: a start five days
    // ahead gives that same day as the end. Without a first day the null date takes its place,
    // which sorts before today, so today wins.
    const QDate last = page.range.to.value_or(std::max(AppDate::now().date(), first.value_or(QDate())));
    const QString days = first ? dayText(*first) + " – " + dayText(last) : texts.cashExchangePeriodAll();
    const QString type =
        choice.type.isEmpty() ? texts.cashExchangeAllTypes() : CashEntryLook::of(choice.type).label();
    m_showing->setText(texts.cashExchangeShowingLabel() + ": " + bulleted({days, type}));
    m_changeDates->setVisible(choice.period == CashPeriod::custom);
    m_hasFigures = page.figures.has_value();
    // Without figures the labels keep the numbers of the previous page, but arrange hides them.
    if (const std::optional<CashDeskFigures> &figures = page.figures) {
        const CashMoney money{page.currencySymbol};
        m_opening->showBalances(texts.cashExchangeOpeningBalance(), first, figures->atStart, money);
        m_closing->showBalances(texts.cashExchangeClosingBalance(), last, figures->atEnd, money);
        m_closingLine->setText(texts.cashExchangeClosingBalance() + ": " +
                               money.amount(figures->atEnd.total()));
        m_closingLine->setShade(shadeOf(figures->atEnd.total()));
    }
    arrange();
}

// With figures, either the blocks or the closing line is visible, never both. Without figures,
// both and the toggle are hidden, whatever the user chose.
void PeriodSummary::arrange() {
    m_toggle->setVisible(m_hasFigures);
    m_toggle->setText(m_showsBalances ? Texts::of().cashExchangeHideBalances()
                                      : Texts::of().cashExchangeShowBalances());
    m_toggle->setArrow(m_showsBalances ? "expand_less" : "expand_more");
    m_blocks->setVisible(m_hasFigures && m_showsBalances);
    m_closingLine->setVisible(m_hasFigures && !m_showsBalances);
}
