#include "ui/editor/create_invoice_screen.h"

#include "ui/editor/action_bar.h"
#include "ui/editor/document_actions.h"
#include "ui/editor/editor_form_view.h"
#include "ui/editor/editor_opening.h"
#include "ui/editor/editor_title_bar.h"
#include "ui/editor/form_binding.h"
#include "ui/editor/lines/items_section.h"
#include "ui/editor/success_view.h"
#include "ui/widgets/app_error.h"
#include "ui/widgets/choice_dialog.h"
#include "ui/widgets/loaded_view.h"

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
    m_model->edit([&](EditorState &state) { state.form.invoiceType = typeOf(arguments); });
    auto *title = new EditorTitleBar(m_model);
    connect(title, &EditorTitleBar::newRequested, this, &CreateInvoiceScreen::createNew);
    auto *rows = new QVBoxLayout(this);
    rows->setContentsMargins(0, 0, 0, 0);
    rows->setSpacing(0);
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
    // What only the window may use doesn't go to the database's thread.
    EditorArguments opening = m_arguments;
    opening.guard = nullptr;
    opening.onCreateNewInvoice = nullptr;
    m_loader->load([opening](Database &db) { return openEditor(db, opening); },
                   [this](const EditorState &state) {
                       m_model->open(state);
                       showLoaded();
                   });
}

void CreateInvoiceScreen::showLoaded() {
    auto *form = new QWidget;
    auto *rows = new QVBoxLayout(form);
    rows->setContentsMargins(0, 0, 0, 0);
    rows->setSpacing(0);
    auto *sections = new EditorFormView(m_model);
    m_items = sections->items();
    rows->addWidget(sections, 1);
    rows->addWidget(new ActionBar(m_model, m_saving));
    m_views->addWidget(form);

    auto *done = new SuccessView(m_model);
    connect(done, &SuccessView::newRequested, this, &CreateInvoiceScreen::startAnew);
    m_views->addWidget(done);
    FormBinding::follow(this, m_model,
                        [this] { m_views->setCurrentIndex(m_model->state().isFormShown() ? 0 : 1); });
    addShortcuts();
    if (m_arguments.quickBill)
        m_items->focusSearch();
    else if (hasFocus())
        sections->focusFirst();
}

void CreateInvoiceScreen::addShortcuts() {
    const auto add = [this](const char *keys, auto action) {
        connect(new QShortcut(QKeySequence(keys), this), &QShortcut::activated, this, action);
    };
    add("Ctrl+S", [this] {
        if (!m_model->state().isFormShown())
            return;
        if (m_model->form().items.isEmpty())
            AppError::showPlain(this, AppLocalizations::of().createInvoiceAddItemBeforeCreatingMessage());
        else
            m_saving->finish();
    });
    add("Ctrl+Q", [this] {
        if (!m_model->state().isFormShown())
            startAnew();
        else if (m_model->state().isEditing)
            createNew();
    });
    add("Ctrl+F", [this] { m_items->focusSearch(); });
    add("Ctrl+M", [this] { m_items->addCustomItem(); });
    add("Ctrl+O",
        [this] { runDocumentAction(DocumentAction::Preview, this, m_model->state().editingInvoice); });
    add("Ctrl+P",
        [this] { runDocumentAction(DocumentAction::Print, this, m_model->state().editingInvoice); });
}

void CreateInvoiceScreen::askToLeave(LeaveGuard::Answer answer) {
    if (m_saving->isBusy())
        return m_saving->whenEnded(answer);
    if (!m_model->hasUnsavedChanges())
        return answer(true);
    const AppLocalizations &texts = AppLocalizations::of();
    const auto stay = [answer] { answer(false); };
    askToChoose(this, texts.createInvoiceUnsavedChangesTitle(), texts.createInvoiceUnsavedChangesMessage(),
                {{Button::Kind::Text, texts.createInvoiceKeepEditingButton(), stay},
                 {Button::Kind::Text, texts.actionDiscard(), [answer] { answer(true); }},
                 {Button::Kind::Filled, texts.actionSave(),
                  [this, answer] {
                      m_saving->saveToLeave();
                      m_saving->whenEnded(answer);
                  },
                  "save"}},
                stay);
}

void CreateInvoiceScreen::createNew() {
    askToLeave([here = QPointer(this)](bool mayLeave) {
        if (!mayLeave || !here)
            return;
        // The window may put another page in the place of this one.
        if (here->m_arguments.onCreateNewInvoice)
            here->m_arguments.onCreateNewInvoice();
        if (here)
            here->startAnew();
    });
}

void CreateInvoiceScreen::startAnew() {
    ask(this, &NewInvoiceStart::read, [this](const NewInvoiceStart &start) {
        EditorState state = m_model->state();
        startNewInvoice(state, start);
        m_model->open(std::move(state));
    });
}
