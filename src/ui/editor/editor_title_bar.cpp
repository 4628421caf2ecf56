/*
 * Keeps the editor's heading in step with the model's state. The constructor builds the widgets
 * once and registers a callback with FormBinding; it settles which number hint is visible, then
 * calls showForm for the texts. A resize calls showForm too, since the wording depends on the
 * width. No copy of the state is kept, so each showForm reads it afresh.
 */
#include "ui/editor/editor_title_bar.h"

#include "core/records/labels.h"
#include "core/text/formatters.h"
#include "ui/editor/model/form_binding.h"
#include "ui/editor/numbers/document_numbers.h"
#include "ui/editor/numbers/number_dialog.h"
#include "ui/theme/icons.h"
#include "ui/widgets/controls/button.h"
#include "ui/widgets/controls/mark.h"

namespace {

/// Below this width the date is hidden and texts are short.
constexpr int compactWidth = 640;

// The check for a hidden form comes before the mode, so the title then tells of the created
// document in any mode.
QString titleFor(const EditorState &state) {
    const AppLocalizations &texts = AppLocalizations::of();
    const QString type = invoiceTypeLabel(texts, state.form.invoiceType);
    if (!state.isFormShown())
        return texts.createInvoiceCreatedTitleShort(type);
    switch (state.mode) {
    case EditorMode::Edit:
        return texts.createInvoiceEditTitle(type);
    case EditorMode::Convert:
        return texts.createInvoiceConvertTitle();
    case EditorMode::Duplicate:
        return texts.createInvoiceDuplicateAsTitle(type);
    case EditorMode::New:
        break;
    }
    return texts.createInvoiceAppBarTitle(type);
}

// A typed number gets its prefix here, while currentNumber is shown as it stands. With the type
// "Invoice", the prefix "A-" and "7" typed, the line reads "Invoice Number : #[A-7]". An empty
// typed text still counts as typed.
QString numberLine(const EditorState &state) {
    const std::optional<QString> &typed = state.form.manualNumber;
    return state.form.invoiceType + " Number : #[" +
           (typed ? state.numberPrefix + *typed : state.currentNumber) + "]";
}

} // namespace

EditorTitleBar::EditorTitleBar(EditorModel *model)
    : PageHeader({}),
      m_model(model),
      m_new(new Button(Button::Kind::Outlined, {}, "add")),
      m_date(new Label({}, Text::Control, Weight::Regular, &QvPalette::inkMuted)),
      m_number(new Label({}, Text::Heading, Weight::Regular, &QvPalette::inkText)),
      m_manual(new MarkView(Marks::pill(AppLocalizations::of().invoiceNumberManualBadge(), Tone::Grey))) {
    m_new->setSmall();
    m_new->setOnInk();
    addBesideTitle(m_new);
    connect(m_new, &Button::clicked, this, &EditorTitleBar::newRequested);
    addInMiddle(m_date);
    add(m_number->elided());
    add(m_manual);
    auto *type = new Button(Button::Kind::Icon, AppLocalizations::of().invoiceNumberEditTooltip(), "edit");
    type->setOnInk();
    add(type);
    connect(type, &Button::clicked, this, [this] { (new NumberDialog(this, m_model))->open(); });
    auto *about = new QLabel;
    about->setPixmap(Icons::icon("info_outline", &QvPalette::inkMuted).pixmap(IconSize::text));
    about->setToolTip("Invoice numbers are generated automatically.\n"
                      "An admin can allow typing your own number in\n"
                      "Settings → Accessibility → Custom invoice numbers.");
    about->setContentsMargins(Gap::inner, 0, Gap::inner, 0);
    add(about);
    // The lambda outlives the constructor, so it has to copy the local pointers `type` and
    // `about`.
    FormBinding::follow(this, model, [=, this] {
        type->setVisible(canTypeNumber(m_model->state()));
        // There is no number before the first load.
        about->setVisible(!canTypeNumber(m_model->state()) && !m_model->state().currentNumber.isEmpty());
        m_number->setVisible(!m_model->state().currentNumber.isEmpty());
        showForm();
    });
}

void EditorTitleBar::resizeEvent(QResizeEvent *event) {
    PageHeader::resizeEvent(event);
    // A new width changes no state, so the texts are redone here: at 639 they are compact, at 640
    // they are not.
    showForm();
}

void EditorTitleBar::showForm() {
    const AppLocalizations &texts = AppLocalizations::of();
    const EditorState &state = m_model->state();
    const bool compact = width() < compactWidth;
    setTitle(titleFor(state));
    m_new->setVisible(state.isEditing);
    m_new->setText(compact ? texts.createInvoiceNewShortLabel()
                           : texts.createInvoiceNewInvoiceShortcutLabel());
    m_date->setVisible(!compact);
    m_date->setText(AppFormatters::formatShortDate(AppDate::now(), state.settings.dateFormatPattern));
    QFont font = Fonts::font(compact ? Text::Control : Text::Heading);
    font.setBold(false);
    m_number->setFont(font);
    m_number->setText(numberLine(state));
    // Shown for a number typed in the form now, and also when the edited invoice already has a
    // manual one. editingInvoice may be empty, so it is tested first.
    m_manual->setVisible(state.form.manualNumber ||
                         (state.editingInvoice && state.editingInvoice->manualNumber));
}
