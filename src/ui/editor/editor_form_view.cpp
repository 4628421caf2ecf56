/*
 * Creates the sections of the form once and moves them between two arrangements as the window
 * changes its size. resizeEvent() decides when arrange() must run, and arrange() builds a new
 * frame that takes over the existing sections, so their contents survive. The view also leads the
 * focus to the field that needs attention, and turns keys typed outside of text fields into a
 * product search. The model gets a callback through which it can have the numbers in the view
 * checked.
 */
#include "ui/editor/editor_form_view.h"

#include "ui/editor/custom_fields/custom_fields_card.h"
#include "ui/editor/customer/customer_section.h"
#include "ui/editor/discount_field.h"
#include "ui/editor/lines/items_section.h"
#include "ui/editor/model/editor_model.h"
#include "ui/editor/notes/credit_note_lock.h"
#include "ui/editor/side/charges_section.h"
#include "ui/editor/side/details_card.h"
#include "ui/editor/side/panel_sections.h"
#include "ui/editor/side/totals_footer.h"
#include "ui/theme/fonts.h"
#include "ui/widgets/cards/layouts.h"
#include "ui/widgets/cards/scroll_area.h"
#include "ui/widgets/controls/typed_key.h"
#include "ui/widgets/fields/choices/drop_down.h"
#include "ui/widgets/fields/number_field.h"

#include <QResizeEvent>
#include <QScrollBar>

namespace {

constexpr int wideFrom = 980;
/// The least height for columns, in lines of text. They don't scroll as a whole, and some scripts have taller
/// lines.
constexpr int leastLines = 16;
constexpr int sideWidth = 420;

/// The right column of the wide arrangement. A laptop is too low for two scroll areas, so details and panel
/// share one above the totals.
void addSide(QBoxLayout *columns, QWidget *details, QWidget *panel, QWidget *totals) {
    auto *card = new SectionCard({}, 1);
    columns->addWidget(card);
    card->setFixedWidth(sideWidth);
    card->content()->setSpacing(0);
    auto *scroll = new ScrollArea(new QWidget, card);
    scroll->setBarInMargin();
    scroll->setEndsBetweenControls();
    // The scroll area takes all the spare height, while the totals are added to the card below it
    // and so don't scroll away.
    card->content()->addWidget(scroll, 1);
    QVBoxLayout *column = rowsIn(scroll->widget(), 0);
    column->addWidget(details);
    column->addWidget(panel, 1);
    card->content()->addWidget(totals);
}

// The charges come from the caller because the view keeps a pointer to them for its validation.
// The other sections are made here and found later by searching the panel.
QWidget *makePanel(EditorModel *model, ChargesSection *charges) {
    auto *panel = new QWidget;
    auto *rows = new QVBoxLayout(panel);
    rows->setContentsMargins(Gap::controls, Gap::inner, Gap::controls, Gap::controls);
    rows->setSpacing(Gap::inner);
    QWidget *discount = makeInvoiceDiscountSection(model);
    QWidget *tax = makeTaxSection(model);
    for (QWidget *section : std::initializer_list<QWidget *>{
             charges, discount, makePaymentSection(model, panel), makeNotesSection(model), tax})
        rows->addWidget(section);
    rows->addStretch(1);
    // For a credit note, the payment and notes sections are left out of this lock.
    for (QWidget *section : std::initializer_list<QWidget *>{charges, discount, tax})
        lockByCreditNote(section, model);
    return panel;
}

} // namespace

// Members are initialized in the order of their declaration, so m_charges exists when makePanel()
// receives it. Keep it declared before m_panel.
EditorFormView::EditorFormView(EditorModel *model, QWidget *parent)
    : QWidget(parent),
      m_customer(new CustomerSection(model)),
      m_customFields(model->settings().showsCustomFields() ? new CustomFieldsCard(model) : nullptr),
      m_items(new ItemsSection(model)),
      m_details(new DetailsCard(model)),
      m_charges(new ChargesSection(model)),
      m_panel(makePanel(model, m_charges)),
      m_totals(new TotalsFooter(model)) {
    auto *layout = rowsIn(this, Gap::inner);
    layout->setContentsMargins(Gap::inner, Gap::inner, Gap::inner, Gap::inner);
    arrange(true);
    connect(m_customer, &CustomerSection::customerChosen, m_items, &ItemsSection::focusSearch);
    // The model may still call this when the view is gone. The guarded pointer is then null, and
    // the check passes since there are no fields left to be wrong. If the charges fail, the
    // remaining numbers aren't checked.
    model->setNumbersCheck(
        [here = QPointer(this)] { return !here || (here->m_charges->validate() && areNumbersRight(here)); });
}

void EditorFormView::scrollToTop() {
    for (QScrollArea *area : findChildren<QScrollArea *>())
        area->verticalScrollBar()->setValue(0);
}

void EditorFormView::focusFirst() {
    // The section is opened before the focus goes to a field inside it.
    m_customer->setOpen(true);
    auto *name = m_customer->findChild<TextField *>();
    // The customer of a note is locked.
    QWidget *first = name->isEnabled() ? name : m_details->findChild<Field *>();
    first->setFocus(Qt::OtherFocusReason);
    // A product that is typed at once mustn't become a part of the name.
    if (first == name && !name->text().isEmpty())
        m_items->focusSearch();
}

void EditorFormView::focusPaymentAmount() {
    // The field is found by its object name, so the payment section must go on using the same
    // constant.
    auto *amount = m_panel->findChild<TextField *>(paymentAmountName);
    amount->setFocus(Qt::TabFocusReason);
    ScrollArea::reveal(amount);
}

void EditorFormView::showDiscountTooHigh(const std::optional<QString> &productId) {
    // A product's discount is shown at its line. Without a product the only place is the discount
    // field in the panel, which shows the error itself.
    if (productId)
        return m_items->focusLineOf(*productId);
    auto *discount = m_panel->findChild<DiscountField *>();
    discount->refuse(AppLocalizations::of().discountTooHighMessage());
}

/// What is typed on a control that takes no text is the next product, and from a number Enter leads there.
void EditorFormView::keyPressEvent(QKeyEvent *event) {
    // Return and the Enter key of the number pad have different codes in Qt.
    const bool enter = event->key() == Qt::Key_Return || event->key() == Qt::Key_Enter;
    QWidget *focus = window()->focusWidget();
    // Figures on a date may be meant as one.
    const bool mayBeDate = TypedKey::beginsNumber(*event) && qobject_cast<const PickedField *>(focus) &&
                           !qobject_cast<const DropDown *>(focus);
    // The focus is on the input inside a number field, so it is the parent that tells what kind of
    // field this is. Enter is used up here even if the number is wrong; the focus then doesn't
    // move on to the products.
    if (enter && focus && qobject_cast<NumberField *>(focus->parentWidget())) {
        if (areNumbersRight(focus->parentWidget()))
            m_items->awaitProduct();
    } else if (TypedKey::beginsText(*event) && !mayBeDate)
        m_items->beginSearch(event);
    else
        QWidget::keyPressEvent(event);
}

void EditorFormView::resizeEvent(QResizeEvent *event) {
    QWidget::resizeEvent(event);
    const bool wide = width() >= wideFrom && height() >= leastLines * Fonts::lineHeight(Text::Body);
    // The stacked arrangement also depends on the width, which decides where the totals go.
    // Shrinking a view 300 high from 1100 to 900 leaves `wide` false, but the totals must move
    // into the scroll area, so it is arranged again.
    const bool crossed = (event->oldSize().width() >= wideFrom) != (width() >= wideFrom);
    if (wide != m_wide || (!wide && crossed))
        arrange(wide);
}

// Reparenting a widget restyles all its children, so each frame is put in place before it gets its content.
void EditorFormView::arrange(bool wide) {
    // Moving a section to another parent can take the focus from a field in it, so the field is
    // remembered. A focus outside of this view is left alone.
    QWidget *focus = window()->focusWidget();
    if (focus && !isAncestorOf(focus))
        focus = nullptr;
    // The sections are still children of the old frame. It may be deleted only after the new one
    // has adopted them, or they would be destroyed with it.
    QWidget *old = m_arrangement;
    m_wide = wide;
    m_customer->setScrolls(wide);
    m_items->setScrolls(wide);
    m_details->setFramed(!wide);
    m_totals->setLineAbove(wide);
    m_arrangement = wide ? sideBySide() : oneBelowTheOther();
    delete old;
    // Qt hides a widget that gets a new parent. The sections are shown before the focus is given
    // back, as a hidden field couldn't take it at once.
    for (QWidget *section :
         std::initializer_list<QWidget *>{m_customer, m_customFields, m_items, m_details, m_panel, m_totals})
        if (section)
            section->show();
    if (focus)
        focus->setFocus();
}

QWidget *EditorFormView::sideBySide() {
    auto *both = new QWidget(this);
    layout()->addWidget(both);
    QHBoxLayout *columns = columnsIn(both, Gap::inner);
    auto *left = new QVBoxLayout;
    left->setSpacing(Gap::inner);
    columns->addLayout(left, 1);
    auto *top = new QWidget(both);
    left->addWidget(top);
    QHBoxLayout *cards = columnsIn(top, Gap::inner);
    // The customer gets two thirds of the stretch beside the custom fields, or the whole row if
    // there are none.
    cards->addWidget(m_customer, 2);
    if (m_customFields)
        cards->addWidget(m_customFields, 1);
    left->addWidget(m_items, 1);
    addSide(columns, m_details, m_panel, m_totals);
    return both;
}

QWidget *EditorFormView::oneBelowTheOther() {
    auto *all = new QWidget;
    auto *frame = new QWidget(this);
    layout()->addWidget(frame);
    QVBoxLayout *rows = rowsIn(frame, Gap::inner);
    rows->addWidget(new ScrollArea(all, frame), 1);
    QVBoxLayout *column = rowsIn(all, Gap::inner);
    auto *panel = new SectionCard({}, 1);
    auto *totals = new SectionCard({}, 1);
    // Here the details come before the items, unlike in the columns, where they stand at the
    // right.
    for (QWidget *section :
         std::initializer_list<QWidget *>{m_customer, m_customFields, m_details, m_items, panel})
        if (section)
            column->addWidget(section);
    // In a window that is wide but low, the totals stay visible below the scroll area.
    (width() >= wideFrom ? rows : column)->addWidget(totals);
    // Spare height collects at the bottom instead of stretching the cards.
    column->addStretch(1);
    panel->content()->addWidget(m_panel);
    totals->content()->addWidget(m_totals);
    return frame;
}
