/*
 * Shows the page on which a supplier's bill is entered or edited, with the lines in one card and
 * the other details and the totals in a second. `entered()` lays the fields over a copy of the
 * opened bill, and both the check for unsaved changes and saving work on that result. Totals are
 * computed again when the lines change or the currency symbol arrives. Saving runs as a job that
 * can outlive the page, so its callbacks must not rely on the page still being there.
 */
#include "ui/purchases/bills/purchase_bill_form_screen.h"

#include "core/company/settings_service.h"
#include "core/purchases/purchase_bill_service.h"
#include "core/text/app_localizations.h"
#include "core/text/optional_text.h"
#include "ui/purchases/bills/bill_items_card.h"
#include "ui/purchases/bills/bill_supplier_field.h"
#include "ui/purchases/purchase_texts.h"
#include "ui/widgets/cards/figure_row.h"
#include "ui/widgets/cards/layouts.h"
#include "ui/widgets/cards/scroll_area.h"
#include "ui/widgets/fields/dates/date_field.h"
#include "ui/widgets/fields/text_area.h"
#include "ui/widgets/fields/text_field.h"
#include "ui/widgets/overlays/app_error.h"
#include "ui/widgets/overlays/choice_dialog.h"
#include "ui/widgets/pages/page_header.h"

namespace {

constexpr int wideFrom = 900;
constexpr int detailsWidth = 360;
constexpr int farthestDay = 365;

} // namespace

// A new bill gets its id here and not on saving, so a retry after a failed save uses the same id.
PurchaseBillFormScreen::PurchaseBillFormScreen(const QString &userId, const std::optional<PurchaseBill> &bill,
                                               std::function<void()> onClose)
    : m_isEditing(bill),
      m_bill(bill.value_or(PurchaseBill{.id = newId()})),
      m_onClose(std::move(onClose)),
      m_items(new BillItemsCard(m_bill.items, userId)) {
    m_details = makeDetails();
    // Taken from the fields and not from `m_bill`, because `entered()` trims the name and treats
    // blank texts as missing, which could look like a change by the user. The fields must exist by
    // now.
    m_untouched = entered();
    auto *body = new QWidget;
    m_cards = new QBoxLayout(QBoxLayout::LeftToRight, body);
    m_cards->setContentsMargins(Gap::cards, Gap::cards, Gap::cards, Gap::cards);
    m_cards->setSpacing(Gap::controls);
    m_cards->addWidget(m_items, 1);
    m_cards->addWidget(m_details);
    QVBoxLayout *page = rowsIn(this, 0);
    page->addWidget(makeHeader());
    page->addWidget(new ScrollArea(body), 1);
    setFocusProxy(m_supplier);

    connect(m_items, &BillItemsCard::itemsChanged, this, &PurchaseBillFormScreen::showTotals);
    showTotals();
    ask(
        this, [](Database &db) { return SettingsService::getCurrency(db).symbol; },
        [this](const QString &symbol) {
            m_symbol = symbol;
            m_items->setCurrencySymbol(symbol);
            showTotals();
        });
}

QWidget *PurchaseBillFormScreen::makeHeader() {
    const AppLocalizations &texts = AppLocalizations::of();
    auto *header = m_isEditing ? new PageHeader(texts.purchaseBillMgmtEditPurchaseBillTitle(),
                                                texts.purchaseBillMgmtUpdateSubtitle())
                               : new PageHeader(texts.purchaseBillMgmtNewBillButton(),
                                                texts.purchaseBillMgmtCreateSubtitle());
    // The answer can come after a question or a save, when the page may be deleted, hence the
    // `QPointer`.
    header->addBackArrow([this] {
        askToLeave([form = QPointer(this)](bool mayLeave) {
            // Saving has closed it already.
            if (mayLeave && form && !form->isHidden())
                form->m_onClose();
        });
    });
    const auto addButton = [&](Button::Kind kind, const QString &text, bool asDraft) {
        auto *button = new Button(kind, text, "save");
        connect(button, &Button::clicked, this, [this, asDraft] { save(asDraft); });
        header->add(button);
        return button;
    };
    // A finished bill can't go back to being a draft, so it has no draft button. Both buttons
    // follow the same guard, whichever of them started the save.
    if (!m_isEditing || m_bill.isDraft)
        connect(&m_guard, &ActionGuard::activeChanged,
                addButton(Button::Kind::Outlined, texts.purchaseBillMgmtSaveDraftButton(), true),
                &Button::setDisabled);
    connect(&m_guard, &ActionGuard::activeChanged,
            addButton(Button::Kind::Filled, texts.purchaseBillMgmtSavePurchaseBillButton(), false),
            &Button::setBusy);
    return header;
}

QWidget *PurchaseBillFormScreen::makeDetails() {
    const AppLocalizations &texts = AppLocalizations::of();
    m_supplier = new BillSupplierField(m_bill, !m_isEditing);
    m_number =
        new TextField(texts.purchaseBillMgmtBillNumberOptionalLabel(), m_bill.billNumber.value_or(QString()));
    m_number->setHint(texts.purchaseBillMgmtAutoGenerateHint());
    m_number->setIcon("tag");
    m_date = new DateField(texts.purchaseBillMgmtBillDateRequiredLabel(), m_bill.billDate.date());
    m_date->setToolTip(texts.purchaseBillMgmtPickDateTooltip());
    m_date->setLimits({2000, 1, 1}, AppDate::now().date().addDays(farthestDay));
    m_notes = new TextArea(texts.createInvoiceNotesOptionalLabel(), 3, m_bill.notes.value_or(QString()));
    m_notes->setHint(texts.purchaseBillMgmtAddAnyNotesHint());
    m_notes->setIcon("notes");
    m_subtotal = new FigureRow;
    m_tax = new FigureRow;
    m_total = new FigureRow({.total = true});

    auto *card = new SectionCard(texts.purchaseBillMgmtBillDetailsTitle());
    for (QWidget *field : QList<QWidget *>{m_supplier, m_number, m_date, m_notes})
        card->content()->addWidget(field);
    card->content()->addStretch(1);
    for (QWidget *figure : {m_subtotal, m_tax, m_total})
        card->content()->addWidget(figure);
    return card;
}

// Equal minimum and maximum fix the width of the details: 360 on a page 1200 wide, where a quarter
// would be just 300, and 400 on one 1600 wide. Below `wideFrom` the cards are stacked, these
// limits are lifted, and the lines no longer scroll inside their card, which leaves scrolling to
// the page.
void PurchaseBillFormScreen::resizeEvent(QResizeEvent *event) {
    QWidget::resizeEvent(event);
    const bool wide = width() >= wideFrom;
    m_cards->setDirection(wide ? QBoxLayout::LeftToRight : QBoxLayout::TopToBottom);
    m_items->setScrolling(wide);
    m_details->setMinimumWidth(wide ? std::max(detailsWidth, width() / 4) : 0);
    m_details->setMaximumWidth(wide ? m_details->minimumWidth() : QWIDGETSIZE_MAX);
}

PurchaseBill PurchaseBillFormScreen::entered() const {
    PurchaseBill bill = m_bill;
    bill.supplierId = m_supplier->supplierId();
    bill.supplierName = m_supplier->supplierName();
    bill.billNumber = unlessBlank(m_number->text());
    // While the day is the same, the stored date keeps its time of day. A newly picked day is
    // stored as midnight UTC.
    if (const QDate day = m_date->value().value(); day != bill.billDate.date())
        bill.billDate = day.startOfDay(Qt::UTC);
    bill.notes = unlessBlank(m_notes->text());
    bill.items = m_items->items();
    return bill;
}

void PurchaseBillFormScreen::showTotals() {
    const AppLocalizations &texts = AppLocalizations::of();
    // A temporary bill with just the lines, so the amounts come from the record's own calculation.
    const PurchaseBill bill{.items = m_items->items()};
    const auto money = [this](double amount) { return AmountFormat::withSymbol(m_symbol, amount); };
    m_subtotal->setFigure({texts.fieldSubtotalLabel(), money(bill.subtotal())});
    m_tax->setFigure({texts.fieldTaxLabel(), money(bill.tax())});
    m_total->setFigure({texts.purchaseBillMgmtGrandTotalLabel(), money(bill.total()), {}, true});
}

// Answers at once if the page is closed, a save is running or nothing differs from `m_untouched`.
// If the user chooses to save and a check or the save itself fails, `answer` isn't called and they
// stay on the page.
void PurchaseBillFormScreen::askToLeave(LeaveGuard::Answer answer) {
    // A running save doesn't hold the user back, since its result is shown on any page.
    if (isHidden() || m_guard.isActive() || entered() == m_untouched)
        return answer(true);
    const AppLocalizations &texts = AppLocalizations::of();
    // A new bill is saved as a draft here, since that works without lines too. A finished one
    // stays finished.
    const bool asDraft = !m_isEditing || m_bill.isDraft;
    const auto leave = [answer] { answer(true); };
    askAboutUnsaved(
        this, texts.purchaseBillMgmtUnsavedChangesMessage(),
        asDraft ? texts.purchaseBillMgmtSaveDraftButton() : texts.actionSave(),
        [=, this] { save(asDraft, leave); }, answer);
}

// Drafts need a supplier too, but may lack lines. Both checks come before the guard starts, so a
// refused save doesn't occupy it.
void PurchaseBillFormScreen::save(bool asDraft, std::function<void()> saved) {
    const AppLocalizations &texts = AppLocalizations::of();
    if (const QString issue = m_supplier->issue(); !issue.isEmpty()) {
        m_supplier->setFocus();
        return AppError::show(this, issue);
    }
    if (!asDraft && m_items->items().isEmpty()) {
        m_items->setFocus();
        return AppError::show(this, texts.purchaseBillMgmtAddAtLeastOneItemMessage());
    }
    // A second click during a save gets no token and does nothing. Both callbacks below hold the
    // token, so it lasts beyond this function.
    const ActionGuard::Token token = m_guard.start();
    if (!token)
        return;
    PurchaseBill bill = entered();
    bill.isDraft = asDraft;
    const QString message = asDraft       ? texts.purchaseBillMgmtDraftSavedMessage()
                            : m_isEditing ? texts.purchaseBillMgmtUpdatedMessage()
                                          : texts.purchaseBillMgmtCreatedMessage();
    // The window is the context, so the result is shown even if the user has left this page.
    QWidget *top = window();
    change(
        top,
        [bill, opened = m_bill, editing = m_isEditing](Database &db) {
            // The job works on copies of the bill and the mode, as the page may be gone while it
            // runs.
            if (!editing)
                return PurchaseBillService::insertPurchaseBill(db, bill);
            // Comes before the update in the same job, so a failed check keeps the update from
            // overwriting the stored bill.
            PurchaseBillService::requireUnchanged(db, opened);
            PurchaseBillService::updatePurchaseBill(db, bill);
        },
        [top, token, message, saved, form = QPointer(this)] {
            // Closing comes before `saved()`, so that the back arrow's answer finds the page
            // hidden and doesn't call `m_onClose` a second time.
            if (form && !form->isHidden())
                form->m_onClose();
            AppError::showSuccess(top, message);
            saved();
        },
        [top, token](const Failure &failure) {
            AppError::show(top, AppLocalizations::of().purchaseBillMgmtSaveErrorMessage(failure.text));
        });
}
