/*
 * Runs the editor page from loading through editing to the result after saving. The loader fills
 * the model, and only then are the form, its action bar and the shortcuts built and connected.
 * From there on the model's changes decide whether the form or the result view is in front. Ways
 * out that could lose work go through askToLeave, which waits for a running save or asks about
 * unsaved changes before it answers.
 */
#include "ui/editor/create_invoice_screen.h"

#include "ui/editor/action_bar.h"
#include "ui/editor/editor_actions.h"
#include "ui/editor/editor_form_view.h"
#include "ui/editor/editor_title_bar.h"
#include "ui/editor/lines/items_section.h"
#include "ui/editor/model/editor_opening.h"
#include "ui/editor/notes/note_section.h"
#include "ui/editor/success_view.h"
#include "ui/widgets/cards/layouts.h"
#include "ui/widgets/overlays/app_error.h"
#include "ui/widgets/overlays/choice_dialog.h"
#include "ui/widgets/pages/loaded_view.h"

#include <QShortcut>
#include <QStackedLayout>

CreateInvoiceScreen::CreateInvoiceScreen(const EditorArguments &arguments)
    : m_arguments(arguments),
      m_model(new EditorModel({}, this)),
      m_saving(new EditorSaving(m_model, this)),
      m_loader(new Loader(this)),
      m_content(new QWidget),
      m_views(new QStackedLayout(m_content)) {
    setFocusPolicy(Qt::ClickFocus);
    // Sets the type before the title bar is built and before loading ends, so the model already
    // has it in the meantime.
    m_model->edit([&](EditorState &state) { state.form.invoiceType = typeOf(arguments); });
    auto *title = new EditorTitleBar(m_model);
    connect(title, &EditorTitleBar::newRequested, this, &CreateInvoiceScreen::createNew);
    QVBoxLayout *rows = rowsIn(this, 0);
    rows->addWidget(title);
    rows->addWidget(
        new LoadedView(m_loader, m_content,
                       AppLocalizations::of().createInvoiceErrorLoadingDataMessage(QString()).trimmed()),
        1);
    if (arguments.guard)
        arguments.guard->set(this, [this](LeaveGuard::Answer answer) { askToLeave(std::move(answer)); });
    load();
}

void CreateInvoiceScreen::load() {
    // These two may only be used on the window's thread, so the job gets a copy without them.
    EditorArguments opening = m_arguments;
    opening.guard = nullptr;
    opening.onCreateNewInvoice = nullptr;
    // The model takes the loaded state before showLoaded connects to it, so this first change
    // can't reach showFormOrResult while m_form is still null.
    m_loader->load([opening](Database &db) { return openEditor(db, opening); },
                   [this](const EditorState &state) {
                       m_model->open(state);
                       showLoaded();
                   });
}

void CreateInvoiceScreen::showLoaded() {
    MessageBars::of(this).clearAboutDocuments();
    auto *page = new QWidget(m_content);
    QVBoxLayout *rows = rowsIn(page, 0);
    m_form = new EditorFormView(m_model, page);
    rows->addWidget(m_form, 1);
    rows->addWidget(new ActionBar(m_model, m_saving));
    m_views->addWidget(page);
    connect(m_model, &EditorModel::changed, this, &CreateInvoiceScreen::showFormOrResult);
    connect(m_saving, &EditorSaving::customerNameMissing, m_form, &EditorFormView::focusFirst);
    connect(m_saving, &EditorSaving::paymentAmountRefused, m_form, &EditorFormView::focusPaymentAmount);
    connect(m_saving, &EditorSaving::discountTooHigh, m_form, &EditorFormView::showDiscountTooHigh);
    connect(m_saving, &EditorSaving::tooMuchReturned, m_form->items(), &ItemsSection::focusLineOf);
    addShortcuts();
    // A quick bill always starts in the search. Otherwise the form takes the focus only if it is
    // already on this page or inside it, so loading doesn't pull it away from another part of the
    // window.
    if (m_arguments.quickBill)
        m_form->items()->focusSearch();
    else if (const QWidget *focus = window()->focusWidget(); focus == this || isAncestorOf(focus))
        m_form->focusFirst();
    if (beginsNote(m_arguments) && !m_model->form().againstInvoice)
        tellNothingLeft(this, *m_arguments.cloneFrom);
}

void CreateInvoiceScreen::showFormOrResult() {
    const bool form = m_model->state().isFormShown();
    // m_result is null exactly while the form is in front. If form and !m_result agree, the right
    // view is already showing and this change of the model needs no switch.
    if (form == !m_result)
        return;
    if (form) {
        // The view may still be handling an event, so it is deleted later. The pointer is cleared
        // at once, because the test above relies on it.
        m_result->deleteLater();
        m_result = nullptr;
        m_views->setCurrentIndex(0);
        m_form->scrollToTop();
        m_form->focusFirst();
        return;
    }
    m_result = new SuccessView(m_model);
    connect(m_result, &SuccessView::newRequested, this, &CreateInvoiceScreen::startAnew);
    // The form page was added first and keeps index 0. It stays in the stack behind the result, so
    // going back needs no rebuilding.
    m_views->setCurrentIndex(m_views->addWidget(m_result));
    m_result->setFocus();
}

void CreateInvoiceScreen::addShortcuts() {
    const auto add = [this](const char *keys, auto action) {
        connect(new QShortcut(QKeySequence(keys), this), &QShortcut::activated, this, action);
    };
    const auto addForForm = [&](const char *keys, auto action) {
        add(keys, [this, action] {
            if (m_model->state().isFormShown())
                action();
        });
    };
    // The shortcut still works when the list of items is empty, unlike the main button, which is
    // then disabled; so it explains what is missing.
    addForForm("Ctrl+S", [this] {
        if (m_model->form().items.isEmpty())
            AppError::showPlain(this, AppLocalizations::of().createInvoiceAddItemBeforeCreatingMessage());
        else
            m_saving->finish();
    });
    add("Ctrl+Q", [this] { leaveStored(); });
    // The lock is checked when the keys are pressed, not when the shortcut is made, since it can
    // change with the state.
    const auto unlessLocked = [this](void (ItemsSection::*action)()) {
        return [this, action] {
            if (!m_model->state().lockedByCreditNote)
                (m_form->items()->*action)();
        };
    };
    addForForm("Ctrl+F", unlessLocked(&ItemsSection::focusSearch));
    addForForm("Ctrl+M", unlessLocked(&ItemsSection::addCustomItem));
    add("Ctrl+O", [this] { runEditorAction(EditorAction::Preview, this, m_model->state().editingInvoice); });
    add("Ctrl+P", [this] { runEditorAction(EditorAction::Print, this, m_model->state().editingInvoice); });
}

// The answer may come at once or much later. A running save is waited for first, because whether
// changes remain unsaved isn't settled until it ends.
void CreateInvoiceScreen::askToLeave(LeaveGuard::Answer answer) {
    if (m_saving->isBusy())
        return m_saving->whenEnded(answer);
    if (!m_model->hasUnsavedChanges())
        return answer(true);
    const AppLocalizations &texts = AppLocalizations::of();
    const auto save = [this, answer] {
        m_saving->saveToLeave();
        // Passes the answer on to the end of the save just begun, so leaving isn't allowed before
        // its outcome is known.
        m_saving->whenEnded(answer);
    };
    askAboutUnsaved(this, texts.createInvoiceUnsavedChangesMessage(), texts.actionSave(), save, answer);
}

// The arguments are tested besides the state because during loading the state doesn't yet tell
// that a stored document is being opened. A new form without changes matches none of these
// conditions and stays as it is.
void CreateInvoiceScreen::leaveStored() {
    if (!m_model->state().isFormShown())
        startAnew();
    else if (m_model->state().isEditing || m_arguments.invoice || m_arguments.cloneFrom ||
             m_model->hasUnsavedChanges())
        createNew();
}

void CreateInvoiceScreen::createNew() {
    // The question can outlast this page, so the pointer is checked before the callback is used.
    askToLeave([here = QPointer(this)](bool mayLeave) {
        if (mayLeave && here && here->m_arguments.onCreateNewInvoice)
            here->m_arguments.onCreateNewInvoice();
    });
}

void CreateInvoiceScreen::startAnew() {
    // States that don't lead to a next sale take the longer way, with the question about unsaved
    // changes and the owner's callback. The others reuse this page and its model.
    if (!leadsToNextSale(m_model->state()))
        return createNew();
    MessageBars::of(this).clearAboutDocuments();
    const auto read = [quickBill = m_arguments.quickBill](Database &db) {
        return NewInvoiceStart::read(db, quickBill);
    };
    ask(this, read, [this](const NewInvoiceStart &start) {
        // Copied when the data arrives, not before the read, so it is current. Whatever
        // startNewInvoice doesn't overwrite carries over into the next invoice.
        EditorState state = m_model->state();
        startNewInvoice(state, start);
        m_model->open(std::move(state));
    });
}
