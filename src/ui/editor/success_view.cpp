/*
 * Builds the page shown once a document exists: its type and number, tiles to view, preview,
 * download or print it, an offer to save the customer and a button for the next document. The
 * constructor creates the widgets once, and callbacks given to FormBinding::follow() fill in texts
 * and enable the tiles from the model's state. A tile gets its icon and availability from
 * editorActions and runs through runEditorAction(). The last button only emits newRequested(); the
 * view itself resets nothing.
 */
#include "ui/editor/success_view.h"

#include "core/records/labels.h"
#include "ui/editor/caption_button.h"
#include "ui/editor/customer/save_customer_offer.h"
#include "ui/editor/editor_actions.h"
#include "ui/editor/model/form_binding.h"
#include "ui/theme/icons.h"
#include "ui/widgets/cards/flow_layout.h"
#include "ui/widgets/cards/scroll_area.h"
#include "ui/widgets/cards/section_card.h"

namespace {

struct Tile {
    EditorAction::Kind kind;
    QString caption;
    QString tip;
};

// Holds just the texts and their order on screen. View and Download use one text as both caption
// and tip, while Preview and Print have a separate tip.
QList<Tile> tiles() {
    const AppLocalizations &texts = AppLocalizations::of();
    return {
        {EditorAction::View, texts.createInvoiceViewDetailsLabel(), texts.createInvoiceViewDetailsLabel()},
        {EditorAction::Preview, texts.createInvoicePreviewPdfLabel(), texts.createInvoicePreviewPdfTooltip()},
        {EditorAction::Download, texts.actionDownloadPdf(), texts.actionDownloadPdf()},
        {EditorAction::Print, texts.createInvoicePrintPdfLabel(), texts.createInvoicePrintPdfTooltip()}};
}

} // namespace

SuccessView::SuccessView(EditorModel *model) {
    const AppLocalizations &texts = AppLocalizations::of();
    auto *card = new SectionCard({}, Gap::sections);
    auto *page = new QWidget;
    auto *around = new QGridLayout(page);
    around->setContentsMargins(Gap::inner, Gap::inner, Gap::inner, Gap::inner);
    around->addWidget(card, 0, 0, Qt::AlignCenter);
    auto *whole = new QVBoxLayout(this);
    whole->setContentsMargins(0, 0, 0, 0);
    whole->addWidget(new ScrollArea(page));

    QVBoxLayout *rows = card->content();
    rows->setSpacing(Gap::cards);
    auto *mark = new QLabel;
    mark->setPixmap(Icons::icon("check_circle", Tone::Green).pixmap(2 * IconSize::state));
    rows->addWidget(mark, 0, Qt::AlignHCenter);
    // Both labels start empty; the callback at the end of the constructor writes them.
    auto *headline = new Label({}, Text::Title, Weight::Bold);
    rows->addWidget(headline, 0, Qt::AlignHCenter);
    auto *number = new Label({}, Text::Control, Weight::Bold, &QvPalette::mutedText);
    rows->addWidget(number, 0, Qt::AlignHCenter);

    auto *actions = new FlowLayout(Gap::controls, Qt::AlignHCenter);
    rows->addLayout(actions);
    for (const Tile &tile : tiles()) {
        const EditorAction &action = editorActions[tile.kind];
        auto *button = new CaptionButton(action.icon, tile.caption, tile.tip, CaptionButton::Look::Tile);
        actions->addWidget(button);
        // Preview gets the focus: it changes nothing, and Tab leads on to Download and Print.
        if (tile.kind == EditorAction::Preview)
            setFocusProxy(button);
        // The kind is copied because the list that tile belongs to is gone after the loop. The
        // invoice is read on the click, so the action works on the one the state holds then.
        connect(button, &QAbstractButton::clicked, this, [this, model, kind = tile.kind] {
            runEditorAction(kind, this, model->state().editingInvoice);
        });
        // Capturing action by reference relies on editorActions handing out elements that outlive
        // the button, whereas button is a local pointer and has to be copied.
        FormBinding::follow(button, model, [=, &action] {
            button->setEnabled(action.isOffered(model->state().editingInvoice));
        });
    }

    // Centred by stretches: an alignment flag would make it narrower than the width used for
    // heightForWidth().
    auto *offer = new QHBoxLayout;
    offer->addStretch();
    // Factor 1 against the spacers' 0 gives the offer the width first; the spacers share what it
    // can't use.
    offer->addWidget(new SaveCustomerOffer(model, this), 1);
    offer->addStretch();
    rows->addLayout(offer);

    auto *next =
        new Button(Button::Kind::Filled, texts.createInvoiceCreateNewInvoiceButton(), "add_circle_outline");
    next->setMinimumHeight(Height::bar);
    rows->addWidget(next, 0, Qt::AlignHCenter);
    connect(next, &Button::clicked, this, &SuccessView::newRequested);

    // Fetches the texts again inside, because [=] would copy the whole object behind the
    // constructor's reference.
    FormBinding::follow(this, model, [=] {
        const AppLocalizations &texts = AppLocalizations::of();
        const EditorState &state = model->state();
        const QString type = invoiceTypeLabel(texts, state.form.invoiceType);
        headline->setText(texts.createInvoiceCreatedHeadline(type));
        number->setText(texts.createInvoiceIdLabel(type, state.currentNumber));
    });
}
