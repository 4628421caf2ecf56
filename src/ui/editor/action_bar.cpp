/*
 * Lays out the actions for the stored document on one side and the two saving buttons on the
 * other, and keeps them in step with the editor. Clicks on the saving buttons go to EditorSaving,
 * while the other actions run on the invoice held by the model. Changes of the model, of the busy
 * state and of the width all lead to showForm, which works out the saving buttons afresh from the
 * current state and keeps none of its own.
 */
#include "ui/editor/action_bar.h"

#include "core/records/labels.h"
#include "ui/editor/caption_button.h"
#include "ui/editor/editor_actions.h"
#include "ui/editor/editor_saving.h"
#include "ui/editor/model/form_binding.h"
#include "ui/widgets/cards/flow_layout.h"

namespace {

/// Below this width the buttons stand in two rows, and the main one doesn't name its keys.
constexpr int narrowWidth = 560;

struct Caption {
    QString text;
    QString tip;
};

// Being a draft changes only the tooltip of Print; the other captions are the same for drafts and
// finished documents.
Caption captionOf(EditorAction::Kind kind, bool isDraft) {
    const AppLocalizations &texts = AppLocalizations::of();
    switch (kind) {
    case EditorAction::View:
        return {texts.actionView(), texts.actionView()};
    case EditorAction::Preview:
        return {texts.createInvoicePreviewLabel(), texts.createInvoicePreviewTooltip()};
    case EditorAction::Download:
        return {texts.createInvoiceDownloadLabel(), texts.createInvoiceDownloadLabel()};
    case EditorAction::Print:
        return {texts.actionPrint(),
                isDraft ? texts.createInvoiceDraftPrintTooltip() : texts.createInvoicePrintTooltip()};
    case EditorAction::WhatsApp:
        // Leaves the switch for the return below it, where the caption is a fixed name and only
        // the tooltip is translated.
        break;
    }
    return {"WhatsApp", texts.whatsAppShareAction()};
}

struct MainButton {
    QString icon;
    QString text;
};

// The held invoice decides: none means create, a finished one means update, and a draft means
// finalize. The draft test must come after the test for none, since it reads the invoice.
MainButton mainButtonFor(const EditorState &state) {
    const std::optional<Invoice> &held = state.editingInvoice;
    if (!held)
        return {"save", "Create " + state.form.invoiceType};
    if (!held->isDraft)
        return {"update", "Update " + state.form.invoiceType};
    const AppLocalizations &texts = AppLocalizations::of();
    return {"task_alt", texts.createInvoiceFinalizeButton(invoiceTypeLabel(texts, state.form.invoiceType))};
}

} // namespace

ActionBar::ActionBar(EditorModel *model, EditorSaving *saving)
    : TurningRow(narrowWidth, Gap::tight),
      m_model(model),
      m_saving(saving),
      m_draft(new Button(Button::Kind::Outlined, AppLocalizations::of().createInvoiceSaveDraftButton(),
                         "drafts")),
      m_finish(new Button(Button::Kind::Filled, {}, "save")) {
    row()->setContentsMargins(Gap::controls, Gap::tight, Gap::inner, Gap::tight);
    addActions();
    auto *buttons = new QHBoxLayout;
    buttons->setSpacing(Gap::controls);
    buttons->addStretch(1);
    row()->addLayout(buttons);
    m_finish->setToolTip("Shortcut: Ctrl+s");
    for (Button *button : {m_draft, m_finish}) {
        button->setMinimumHeight(Height::field);
        buttons->addWidget(button);
    }
    connect(m_draft, &Button::clicked, saving, &EditorSaving::saveDraft);
    connect(m_finish, &Button::clicked, saving, &EditorSaving::finish);
    connect(saving, &EditorSaving::busyChanged, this, &ActionBar::showForm);
    FormBinding::follow(this, model, [this] { showForm(); });
}

void ActionBar::addActions() {
    auto *actions = new FlowLayout(Gap::inner);
    row()->addLayout(actions, 1);
    for (const EditorAction &action : editorActions) {
        const Caption caption = captionOf(action.kind, false);
        auto *button = new CaptionButton(action.icon, caption.text, caption.tip);
        actions->addWidget(button);
        // The invoice is looked up at the click, so a document stored after the bar was built is
        // the one that the action gets.
        connect(button, &QAbstractButton::clicked, this,
                [this, kind = action.kind] { runEditorAction(kind, this, m_model->state().editingInvoice); });
        // The lambda keeps a reference into editorActions, not a copy, so that table has to
        // outlive the button. The tooltip set at construction assumed a finished document and is
        // replaced here once a draft is held.
        FormBinding::follow(button, m_model, [this, button, &action] {
            const std::optional<Invoice> &held = m_model->state().editingInvoice;
            button->setEnabled(action.isOffered(held));
            button->setToolTip(captionOf(action.kind, held && held->isDraft).tip);
        });
    }
}

void ActionBar::showForm() {
    const EditorState &state = m_model->state();
    const bool busy = m_saving->isBusy();
    const MainButton main = mainButtonFor(state);
    m_finish->setBusy(busy);
    m_finish->setIcon(main.icon);
    // Busy wins over the width. At 559 pixels the button reads just its main text, at 560 it also
    // names the keys.
    m_finish->setText(busy ? "Processing..." : width() < narrowWidth ? main.text : main.text + " (Ctrl+S)");
    m_finish->setEnabled(!busy && !state.form.items.isEmpty());
    // A converted quotation can't be saved as a draft from here, even while it is unfinished.
    m_draft->setVisible(state.isUnfinished() && !state.convertedQuotation);
    m_draft->setEnabled(!busy);
}

// The caption of the main button depends on the width, so it has to be chosen again after each
// resize.
void ActionBar::resizeEvent(QResizeEvent *event) {
    TurningRow::resizeEvent(event);
    showForm();
}

void ActionBar::paintEvent(QPaintEvent *) {
    QPainter painter(this);
    const QvPalette &colors = BrenkTokens::of();
    painter.fillRect(rect(), colors.surface);
    // Drawn after the background, or the fill would cover this one pixel line along the top edge.
    painter.fillRect(0, 0, width(), 1, colors.thinLine);
}
