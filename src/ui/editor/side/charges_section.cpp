/*
 * Builds the foldable list of extra charges and deductions and keeps it in step with the form. The
 * form in the model holds the data: typing, adding, removing and folding all go through
 * m_model->edit(). showForm(), registered with FormBinding, then brings the rows, their texts, the
 * count and the fold state in line with form.additionalCosts. Rows and charges are matched by
 * position alone, so both lists must keep the same order. validate() works on the fields instead
 * and leaves its errors in them.
 */
#include "ui/editor/side/charges_section.h"

#include "ui/editor/model/form_binding.h"
#include "ui/theme/draw.h"
#include "ui/widgets/cards/layouts.h"
#include "ui/widgets/cards/scroll_area.h"
#include "ui/widgets/controls/mark.h"
#include "ui/widgets/fields/number_field.h"
#include "ui/widgets/overlays/menu.h"

#include <QMouseEvent>

namespace {

// The menu entries in addRow() keep these bare pointers, which works because string literals live
// as long as the program.
constexpr const char *usualCharges[] = {"Advance adjustment", "Charges",
                                        "Courier charges",    "Delivery charges",
                                        "Deposit adjustment", "Forwarding charges",
                                        "Freight charges",    "Freight paid by buyer",
                                        "Handling charge",    "Installation charge",
                                        "Insurance charges",  "Late fee",
                                        "Loading charge",     "Packing charges",
                                        "Round off",          "TDS deducted",
                                        "Unloading charge"};

} // namespace

ChargesSection::ChargesSection(EditorModel *model)
    : m_model(model), m_heading(makeHeading()), m_body(new QWidget) {
    QVBoxLayout *parts = rowsIn(this, 0);
    parts->addWidget(m_heading);
    parts->addWidget(m_body);

    auto *body = new QVBoxLayout(m_body);
    body->setContentsMargins(Gap::controls, Gap::inner, Gap::controls, Gap::controls);
    body->setSpacing(Gap::inner);
    body->addWidget(Label::note("Use a minus sign for deductions (e.g. freight paid by buyer)."));
    m_rowsLayout = new QVBoxLayout;
    m_rowsLayout->setSpacing(Gap::inner);
    body->addLayout(m_rowsLayout);
    auto *add = new Button(Button::Kind::Text, AppLocalizations::of().createInvoiceAddRowButton(),
                           "add_circle_outline");
    add->setSmall();
    body->addWidget(add, 0, Qt::AlignLeft);
    // m_rows.last() is the new row only because edit() has showForm(), and so addRow(), run before
    // it returns. With a later refresh, these lines would reach the previous last row or, with no
    // charges yet, an empty list.
    connect(add, &Button::clicked, this, [this] {
        m_model->edit([](EditorState &state) { state.form.additionalCosts.append(ChargeInput()); });
        m_rows.last().widget->show();
        m_rows.last().label->setFocus();
        ScrollArea::reveal(m_rows.last().widget);
    });
    FormBinding::follow(this, model, [this] { showForm(); });
}

// Runs in the constructor's initialiser list and also sets m_count and m_arrow, which are declared
// after m_heading. Giving either of them a default initialiser in the class would overwrite the
// pointer set here.
QWidget *ChargesSection::makeHeading() {
    auto *heading = new QWidget;
    auto *row = new QHBoxLayout(heading);
    row->setContentsMargins(Gap::controls, Gap::tight, Gap::tight, Gap::tight);
    row->setSpacing(Gap::inner);
    row->addWidget(new MarkView(Marks::icon("add_box", &QvPalette::mutedText, IconSize::control)));
    row->addWidget(new Label("Charges & Adjustments", Text::Body, Weight::Bold, &QvPalette::mutedText));
    m_count = new Label({}, Text::Small, Weight::Bold, &QvPalette::mutedText);
    row->addWidget(m_count, 1);
    m_arrow = new Button(Button::Kind::Icon, {}, "expand_more");
    m_arrow->setAccessibleName("Charges & Adjustments");
    row->addWidget(m_arrow);
    connect(m_arrow, &Button::clicked, this, &ChargesSection::toggleOpen);
    return heading;
}

void ChargesSection::toggleOpen() {
    m_model->edit(
        [](EditorState &state) { state.form.showAdditionalCosts = !state.form.showAdditionalCosts; });
}

// The heading is a direct child, so its geometry and event->pos() are in the same coordinates. A
// release over the body does nothing.
void ChargesSection::mouseReleaseEvent(QMouseEvent *event) {
    if (m_heading->geometry().contains(event->pos()))
        toggleOpen();
}

// Adds empty widgets for the charge at the next index; showForm() fills them in. The handlers keep
// that index for good, which holds because rows are only taken off the end. With three charges,
// removing index 1 moves the third charge there in the form; showForm() then drops the last row
// and rewrites the texts of row 1.
void ChargesSection::addRow() {
    const AppLocalizations &texts = AppLocalizations::of();
    const int place = int(m_rows.size());
    const auto edit = [this, place](QString ChargeInput::*part) {
        return [this, place, part](const QString &typed) {
            // Stops the circle between field and form: a text that the form already has, such as
            // one set by showForm(), causes no further edit.
            if (m_model->form().additionalCosts.value(place).*part != typed)
                m_model->edit([&](EditorState &state) { state.form.additionalCosts[place].*part = typed; });
        };
    };

    // The negative lower bound is what lets a deduction be typed.
    Row row{new QWidget, new TextField(texts.fieldLabelLabel()),
            new NumberField(texts.labelAmount(),
                            {.decimals = TypedNumbers::mostDecimals, .least = -TypedNumbers::largest})};
    QHBoxLayout *layout = columnsIn(row.widget, Gap::inner);

    row.label->setHint(texts.hintLabelExample());
    connect(row.label, &TextField::edited, this, edit(&ChargeInput::label));
    row.label->addButton("arrow_drop_down", texts.commonMoreLabel(),
                         [label = row.label, take = edit(&ChargeInput::label)] {
                             // A picked name is written to the form by the same function as typed
                             // text and reaches the field through showForm().
                             QList<ListEntry> entries;
                             for (const char *charge : usualCharges)
                                 entries.append({.text = charge, .run = [take, charge] { take(charge); }});
                             (new Menu(label, entries))->open();
                         });
    layout->addWidget(row.label, 3);

    row.amount->setBefore(m_model->form().currencySymbol);
    connect(row.amount, &TextField::edited, this, edit(&ChargeInput::amount));
    // The error for a missing name also depends on the amount, so it is out of date once the
    // amount changes.
    connect(row.amount, &TextField::edited, row.label, [label = row.label] { label->setError({}); });
    layout->addWidget(row.amount, 2);

    auto *remove = new Button(Button::Kind::Icon, texts.tooltipRemove(), "remove_circle_outline");
    remove->setTone(Tone::Red);
    connect(remove, &Button::clicked, this, [this, place] {
        m_model->edit([&](EditorState &state) { state.form.additionalCosts.removeAt(place); });
    });
    layout->addWidget(remove);
    m_rowsLayout->addWidget(row.widget);
    m_rows.append(row);
}

bool ChargesSection::validate() {
    TextField *firstWrong = nullptr;
    for (const Row &row : m_rows) {
        // A name is needed only where the amount counts: a blank label with 50 is an error, but
        // with 0 or no value it isn't.
        const bool isNameless = row.label->text().trimmed().isEmpty() && row.amount->value().value_or(0) != 0;
        row.label->setError(isNameless ? AppLocalizations::of().chargeLabelMissingMessage() : QString());
        row.amount->setError(row.amount->problem());
        if (!firstWrong && (isNameless || !row.amount->problem().isEmpty()))
            firstWrong = isNameless ? row.label : row.amount;
    }
    // A disabled section doesn't hold up the caller, even if a field has an error.
    if (!firstWrong || !isEnabled())
        return true;
    // Unfold first, so that the field and its error are in sight when it gets the focus.
    if (!m_model->form().showAdditionalCosts)
        toggleOpen();
    firstWrong->setFocus(Qt::OtherFocusReason);
    return false;
}

void ChargesSection::showForm() {
    const EditorForm &form = m_model->form();
    while (m_rows.size() < form.additionalCosts.size())
        addRow();
    while (m_rows.size() > form.additionalCosts.size()) {
        // The click that led here may come from the remove button inside this very row, so the row
        // is hidden now and deleted only once control is back in the event loop.
        QWidget *surplus = m_rows.takeLast().widget;
        surplus->hide();
        surplus->deleteLater();
    }
    for (int i = 0; i < m_rows.size(); ++i) {
        const ChargeInput &charge = form.additionalCosts[i];
        if (m_rows[i].label->text() != charge.label)
            m_rows[i].label->setText(charge.label);
        if (m_rows[i].amount->text() != charge.amount)
            m_rows[i].amount->setText(charge.amount);
    }
    m_count->setText(m_rows.isEmpty() ? QString() : QString::number(m_rows.size()));
    m_body->setVisible(form.showAdditionalCosts);
    m_arrow->setIcon(form.showAdditionalCosts ? "expand_less" : "expand_more");
}

void ChargesSection::paintEvent(QPaintEvent *) {
    QPainter painter(this);
    const QvPalette &colors = BrenkTokens::of();
    Draw::box(painter, rect(), Corner::control, colors.surface,
              isEnabled() ? colors.controlLine : colors.thinLine);
    // isHidden() asks about the body's own fold state; isVisible() would also depend on whether
    // the parents are shown.
    if (!m_body->isHidden())
        painter.fillRect(QRect(1, m_heading->height(), width() - 2, 1), colors.thinLine);
}
