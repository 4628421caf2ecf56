/*
 * Runs the card where the customer of a document is typed, picked, reloaded or saved to the list.
 * Fields and buttons meet in the shared model: they edit it and follow its state, which decides
 * what is visible or locked. Saving goes round between save() and follow(): the database job
 * returns an outcome, and if that is a question, the user's answer starts save() again with the
 * same token. A customer picked or saved ends up in the form and is announced by customerChosen().
 */
#include "ui/editor/customer/customer_section.h"

#include "core/customers/customer_service.h"
#include "ui/editor/customer/customer_balance.h"
#include "ui/editor/customer/customer_fields.h"
#include "ui/editor/customer/customer_rules.h"
#include "ui/editor/model/form_binding.h"
#include "ui/editor/notes/credit_note_lock.h"
#include "ui/theme/draw.h"
#include "ui/theme/icons.h"
#include "ui/widgets/cards/flow_layout.h"
#include "ui/widgets/cards/layouts.h"
#include "ui/widgets/cards/scroll_area.h"
#include "ui/widgets/controls/mark.h"
#include "ui/widgets/overlays/app_error.h"
#include "ui/widgets/overlays/choice_dialog.h"

namespace {

/// Fits the hint, two rows of fields and the start of what follows, which shows that there is more.
constexpr int scrolledHeight = 152;
/// The same without the hint, for when the buttons need a row of their own.
constexpr int lowScrolledHeight = 124;
/// From this width on, the longest row of buttons fits beside the heading.
constexpr int actionsBesideFrom = 600;
constexpr int detailsWidth = 760 + 2 * Gap::sections;

// A chosen customer with a blank id has no list entry to look up, so editing, refreshing and
// clearing aren't offered for them.
bool isFromList(const EditorState &state) {
    return state.form.selectedCustomer && !state.form.selectedCustomer->id.trimmed().isEmpty();
}

// The second line holds business and phone: "Bakery" and "555" give "Bakery  •  555", and a blank
// business leaves the phone alone. The check mark goes to the entry whose id is chosenId.
ListEntry entryOf(const Customer &customer, const QString &chosenId) {
    const QString business = customer.businessName.trimmed();
    return {.text = customer.name,
            .value = QVariant::fromValue(customer),
            .icon = customer.id == chosenId ? "check_circle" : "",
            .line = business.isEmpty() ? customer.phone : business + "  •  " + customer.phone};
}

void paintCustomer(QPainter &painter, const QRect &row, const ListEntry &entry) {
    const QvPalette &colors = BrenkTokens::of();
    const int side = Height::small;
    const QRect inside = row.adjusted(Gap::controls, 0, -Gap::controls, 0);
    const Mark circle = Marks::circle(Marks::initials(entry.text), Tone::Grey, side);
    circle.paint(painter, QRectF(inside.x(), row.y() + (row.height() - side) / 2.0, side, side), false);
    QRect text = inside.adjusted(side + Gap::controls, 0, 0, 0);
    if (!entry.icon.isEmpty()) {
        // Keeps a long name from running under the icon.
        text.setRight(text.right() - IconSize::frame - Gap::inner);
        Icons::paint(painter, entry.icon,
                     QRect(text.right() + Gap::inner, row.y() + (row.height() - IconSize::frame) / 2,
                           IconSize::frame, IconSize::frame),
                     colors[Tone::Green].text);
    }
    const int first = Fonts::lineHeight(Text::Body);
    const int second = entry.line.isEmpty() ? 0 : Fonts::lineHeight(Text::Small);
    // Centres the lines as one block: in a row 60 high, lines of 20 and 16 start at 12. With no
    // second line its height is 0, and the name starts at 20.
    text.setTop(row.y() + (row.height() - first - second) / 2);
    text.setHeight(first);
    Draw::elided(painter, text, entry.text, Fonts::font(Text::Body, Weight::Bold), colors.text);
    Draw::elided(painter, text.translated(0, first), entry.line, Fonts::font(Text::Small), colors.mutedText);
}

} // namespace

CustomerSection::CustomerSection(EditorModel *model)
    : FoldingCard("Customer details"), m_model(model), m_content(new QWidget) {
    const AppLocalizations &texts = AppLocalizations::of();
    QWidget *actions = makeActions();
    setActions(actions, actionsBesideFrom);
    lockWhile(actions, model, isCustomerLocked);
    if (model->settings().customerFields.any()) {
        auto *larger = new Button(Button::Kind::Icon, texts.tooltipEditInLargerView(), "open_in_full");
        connect(larger, &QPushButton::clicked, this, &CustomerSection::openDetails);
        addToHeading(larger);
        lockWhile(larger, model, isCustomerLocked);
    }

    // Hint and fields share m_content, so that setScrolls() can move them in and out of a scroll
    // area as one widget.
    QVBoxLayout *rows = rowsIn(m_content, Gap::inner);
    auto *hint = Label::note("New or walk-in customer — enter their details below.");
    rows->addWidget(hint);
    FormBinding::follow(hint, model, [=] { hint->setVisible(!model->form().selectedCustomer); });
    auto *fields = new CustomerFields(model, CustomerFields::Room::Card);
    rows->addWidget(fields);
    body()->addWidget(m_content);
    lockWhile(m_content, model, isCustomerLocked);

    // The QPointer covers a card that is gone by the time of the call, which then counts as right.
    // If the fields are wrong, a folded card is opened so that the user sees the errors.
    model->setCustomerCheck([here = QPointer(this), fields] {
        // Nobody could correct a locked field.
        if (!here || isCustomerLocked(here->m_model->state()) || fields->validate())
            return true;
        if (!here->isOpen()) {
            here->setOpen(true);
            // Again, since a hidden field can't take the focus.
            fields->validate();
        }
        return false;
    });
    new CustomerBalance(model, this);
}

void CustomerSection::setScrolls(bool scrolls) {
    // Without extra fields the content doesn't scroll, whatever the caller asks.
    scrolls = scrolls && m_model->settings().customerFields.any();
    if (scrolls == (m_scroll != nullptr))
        return;
    if (scrolls) {
        m_scroll = new ScrollArea(m_content);
        m_scroll->setEndsBetweenControls();
        fitScroll();
        body()->addWidget(m_scroll);
    } else {
        // takeWidget() hands m_content back first; otherwise deleting the scroll area would delete
        // the fields too.
        body()->addWidget(m_scroll->takeWidget());
        delete std::exchange(m_scroll, nullptr);
    }
    // Qt hides a widget when its parent changes.
    m_content->show();
}

void CustomerSection::resizeEvent(QResizeEvent *event) {
    FoldingCard::resizeEvent(event);
    // The width decides whether the buttons get a row of their own, and with it the height: 124
    // with that row, 152 without.
    fitScroll();
}

void CustomerSection::fitScroll() {
    if (m_scroll)
        m_scroll->setFixedHeight(hasActionsBelow() ? lowScrolledHeight : scrolledHeight);
}

QWidget *CustomerSection::makeActions() {
    const AppLocalizations &texts = AppLocalizations::of();
    auto *actions = new QWidget;
    auto *row = new FlowLayout(Gap::tight, Qt::AlignRight);
    actions->setLayout(row);

    auto *saveButton = new Button(Button::Kind::Text, texts.createInvoiceSaveCustomerLabel(), "person_add");
    saveButton->setSmall();
    row->addWidget(saveButton);
    connect(saveButton, &QPushButton::clicked, this, [this] {
        // The token comes first: without one the click does nothing, not even check the fields.
        if (const ActionGuard::Token token = m_saving.start(); token && m_model->isCustomerRight())
            save(token, CustomerAnswer::NotAsked);
    });
    connect(&m_saving, &ActionGuard::activeChanged, saveButton, [saveButton](bool active) {
        const AppLocalizations &texts = AppLocalizations::of();
        saveButton->setBusy(active);
        saveButton->setText(active ? texts.createInvoiceSavingEllipsisLabel()
                                   : texts.createInvoiceSaveCustomerLabel());
    });

    auto *pick = new Button(Button::Kind::Outlined, texts.createInvoiceSelectExistingCustomerButton(),
                            "person_search");
    pick->setSmall();
    row->addWidget(pick);
    connect(pick, &QPushButton::clicked, this, &CustomerSection::openPicker);

    const auto add = [&](const QString &icon, const QString &tooltip, auto action) {
        auto *button = new Button(Button::Kind::Icon, tooltip, icon);
        row->addWidget(button);
        connect(button, &QPushButton::clicked, this, action);
        return button;
    };
    const auto focusName = [this] {
        // Takes the first text field under m_content for the name, so CustomerFields has to keep
        // the name at the front. Selecting the text lets typing replace it.
        auto *name = m_content->findChild<TextField *>();
        name->setFocus();
        name->selectAll();
    };
    Button *edit = add("edit", "Edit customer details", [this, focusName] {
        // The edit comes before the focus, because editingCustomerDetails is what lifts the
        // read-only state of a chosen customer's fields.
        m_model->edit([](EditorState &state) { state.editingCustomerDetails = true; });
        focusName();
    });
    Button *refreshButton =
        add("refresh", texts.createInvoiceRefreshCustomerTooltip(), [this] { refresh(); });
    Button *clear = add("close", texts.createInvoiceClearCustomerTooltip(), [this, focusName] {
        // An empty choice also clears the typed details, the extra fields and the choice to use
        // credit.
        m_model->edit([](EditorState &state) { chooseCustomer(state, {}); });
        focusName();
    });
    // Save depends on the typed details, the three icon buttons on a customer from the list; edit
    // also goes once editing has begun.
    FormBinding::follow(actions, m_model, [=, this] {
        const EditorState &state = m_model->state();
        saveButton->setVisible(canSaveCustomer(state));
        edit->setVisible(isFromList(state) && !state.editingCustomerDetails);
        refreshButton->setVisible(isFromList(state));
        clear->setVisible(isFromList(state));
    });
    return actions;
}

void CustomerSection::openDetails() {
    const AppLocalizations &texts = AppLocalizations::of();
    auto *dialog = new DialogFrame(this, texts.createInvoiceCustomerDetailsDialogTitle(), detailsWidth);
    // These fields are bound to the same model as the card, so what is typed here changes the
    // document at once and has to be undone if it isn't applied.
    auto *fields = new CustomerFields(m_model, CustomerFields::Room::Dialog);
    dialog->content()->addWidget(fields);
    closeOnPressBesideUntilTyped(dialog);
    // Shared, since the two handlers below copy their captures and have to see the same flag.
    const auto applied = std::make_shared<bool>(false);
    dialog->addButton(Button::Kind::Outlined, texts.actionCancel());
    dialog->addButton(Button::Kind::Filled, texts.actionApply(), [=] {
        *applied = fields->validate();
        if (*applied)
            dialog->close();
    });
    // Hooked to closing rather than to Cancel, so that a press beside the dialog restores too.
    // before is copied ahead of open(), and just the customer and the extra fields are put back
    // from it.
    connect(dialog, &Overlay::closed, this, [this, applied, before = m_model->form()] {
        if (*applied)
            return;
        m_model->edit([&](EditorState &state) {
            state.form.customer = before.customer;
            state.form.extraFields = before.extraFields;
        });
    });
    dialog->open();
}

void CustomerSection::openPicker() {
    const AppLocalizations &texts = AppLocalizations::of();
    const std::optional<Customer> &chosen = m_model->form().selectedCustomer;
    auto *picker =
        new RecordPicker(this,
                         {texts.createInvoiceChooseCustomerTitle(), texts.createInvoiceSearchCustomerLabel(),
                          texts.createInvoiceNoCustomersFoundMessage()},
                         m_search, {.height = Height::bar, .paint = paintCustomer},
                         [chosenId = chosen ? chosen->id : QString(),
                          savedLast = m_savedLast](Database &db, const QString &text) {
                             QList<Customer> customers = CustomerService::getCustomersPaginated(db, text);
                             // The list is read in pages, so the customer just saved may be
                             // missing from it and is then put on top. If their record is gone,
                             // nothing is added. A search text turns this off, as they might not
                             // match it.
                             if (text.isEmpty() && !std::ranges::count(customers, savedLast, &Customer::id))
                                 if (const auto saved = CustomerService::getCustomerById(db, savedLast))
                                     customers.prepend(*saved);
                             QList<ListEntry> entries;
                             for (const Customer &customer : customers)
                                 entries.append(entryOf(customer, chosenId));
                             return entries;
                         });
    connect(picker, &RecordPicker::left, this,
            [this](const RecordPicker::Search &search) { m_search = search; });
    connect(picker, &RecordPicker::chosen, this, [this](const QVariant &value) {
        m_model->edit([&](EditorState &state) { chooseCustomer(state, value.value<Customer>()); });
        Q_EMIT customerChosen();
    });
    picker->open();
}

void CustomerSection::refresh() {
    // selectedCustomer is read without a check: the refresh button shows just for a customer from
    // the list, so there is one.
    ask(
        this,
        [id = m_model->form().selectedCustomer->id](Database &db) {
            return CustomerService::getCustomerById(db, id);
        },
        [this](const std::optional<Customer> &customer) {
            const AppLocalizations &texts = AppLocalizations::of();
            if (!customer)
                return AppError::showPlain(this, texts.createInvoiceCustomerRecordGoneMessage());
            // The stored record replaces unsaved edits. With the same id still chosen, the choice
            // to use credit survives.
            m_model->edit([&](EditorState &state) { chooseCustomer(state, customer); });
            AppError::showPlain(this, texts.createInvoiceCustomerRefreshedMessage());
        });
}

void CustomerSection::save(const ActionGuard::Token &token, CustomerAnswer answer) {
    // The job works on a copy of the state made by customerToSave(). After a question that copy is
    // made anew, with the new answer.
    change(
        this,
        [save = customerToSave(m_model->state(), answer)](Database &db) { return saveCustomer(db, save); },
        [this, token](const CustomerSaveResult &result) { follow(result, token); });
}

void CustomerSection::follow(const CustomerSaveResult &result, const ActionGuard::Token &token) {
    const AppLocalizations &texts = AppLocalizations::of();
    const QString &name = result.customer.name;
    // Makes the handler for one answer. It holds a copy of the token, which thus lives on while
    // the question is open.
    const auto again = [this, token](CustomerAnswer answer) {
        return [this, token, answer] { save(token, answer); };
    };
    const Choice cancel{Button::Kind::Outlined, texts.actionCancel()};
    const auto take = [&](const QString &message) {
        m_savedLast = result.customer.id;
        // Entries remembered from the last search were read before this save, so they are dropped.
        m_search.listed.clear();
        m_model->edit([&](EditorState &state) {
            // Form and choice become equal, which leaves canSaveCustomer() nothing to save and
            // hides the button.
            state.form.selectedCustomer = state.form.customer = result.customer;
            state.form.extraFields.load(result.customer);
        });
        Q_EMIT customerChosen();
        AppError::showSuccess(this, message);
    };
    // Questions and a taken phone number leave the form as typed; the other outcomes put a
    // customer into it.
    switch (result.outcome) {
    case CustomerSaveResult::AskAboutPhone:
        return askToChoose(
            this, texts.createInvoicePhoneChangedTitle(), texts.createInvoicePhoneChangedMessage(name),
            {cancel,
             {Button::Kind::Outlined, texts.createInvoiceSaveAsNewButton(), again(CustomerAnswer::SaveAsNew)},
             {Button::Kind::Filled, texts.createInvoiceUpdateExistingButton(),
              again(CustomerAnswer::UpdateChosen)}});
    case CustomerSaveResult::AskAboutFound:
        return askToChoose(
            this, texts.createInvoiceCustomerAlreadyExistsTitle(),
            texts.createInvoiceCustomerAlreadyExistsMessage(name),
            {{Button::Kind::Outlined, texts.createInvoiceUseExistingButton(),
              again(CustomerAnswer::UseFound)},
             {Button::Kind::Filled, texts.actionUpdate(), again(CustomerAnswer::UpdateFound)}});
    case CustomerSaveResult::PhoneTaken:
        return AppError::tell(this, texts.createInvoicePhoneAlreadyInUseTitle(),
                              texts.createInvoicePhoneAlreadyInUseMessage(name));
    case CustomerSaveResult::Added:
        return take(texts.createInvoiceCustomerSavedMessage(name));
    case CustomerSaveResult::Updated:
        return take(texts.createInvoiceCustomerUpdatedMessage(name));
    case CustomerSaveResult::Found:
        // The typed details give way to the record found, editing ends, and for another id the
        // choice to use credit is reset.
        m_model->edit([&](EditorState &state) { chooseCustomer(state, result.customer); });
        Q_EMIT customerChosen();
        return AppError::showSuccess(this, texts.createInvoiceUsingExistingCustomerMessage(name));
    }
}
