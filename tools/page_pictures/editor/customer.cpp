/*
 * Makes the pictures of the editor's customer part: the extra details, the customer card in
 * several states, its dialogs, and the whole form with custom fields. Apart from the extra
 * details, a picture starts from an EditorState made by hand, which cards() or form() puts into a
 * model and shows without the main window. Clicks are added with after(). card() also stores
 * customers first, so that a picker has something to list.
 */
#include "core/customers/customer_service.h"
#include "steps.h"
#include "ui/dialogs/customers/customer_extra_fields.h"
#include "ui/editor/customer/customer_rules.h"
#include "ui/editor/customer/customer_section.h"
#include "ui/editor/editor_form_view.h"
#include "ui/editor/model/editor_model.h"
#include "ui/widgets/cards/scroll_area.h"

namespace {

// The keys tie these definitions to a customer's values: "route" finds one in sunita(), while
// "shop" and "day" stay without.
const CustomerFieldSettings &everyField() {
    static const CustomerFieldSettings all{
        .ageEnabled = true,
        .dobEnabled = true,
        .genderEnabled = true,
        .shippingEnabled = true,
        .customFieldsEnabled = true,
        .customDefs = {{"route", "Delivery route"}, {"shop", "Shop number"}, {"day", "Closed on"}}};
    return all;
}

// card() stores this same customer under the same id, so the one chosen in the state is also in
// the database.
Customer sunita() {
    return {.id = "s",
            .name = "Sunita Varma",
            .email = "sunita@example.in",
            .phone = "9800000417",
            .address = "14 Station Road, Vadodara",
            .businessName = "Varma Book Shop",
            .shippingSameAsBilling = false,
            .shippingName = "Sunita Varma",
            .shippingAddress = "Shop 3, Old Market, Vadodara",
            .dob = "1988-05-14",
            .gender = "female",
            .customFields = {{"route", "Delivery route", "East"}}};
}

/// As wide as in the editor, and as in a side panel.
QWidget *extraFields() {
    auto *window = new QWidget;
    auto *columns = new QHBoxLayout(window);
    columns->setContentsMargins(Gap::cards, Gap::cards, Gap::cards, Gap::cards);
    columns->setSpacing(Gap::cards);
    // Each call has its own values and section, so the cards share nothing but the field settings.
    // The values go in before validate(), which then judges what the card shows.
    const auto add = [columns](bool compact, const std::optional<Customer> &customer, int width) {
        auto *card = new SectionCard({}, Gap::controls);
        card->setFixedWidth(width);
        auto *section =
            new CustomerExtraFields(everyField(), {.compact = compact, .billing = [] { return sunita(); }});
        CustomerExtraFieldsController values;
        values.load(customer);
        if (!customer) {
            values.age = "151";
            values.shippingSameAsBilling = compact;
        }
        section->setValues(values);
        section->validate();
        card->content()->addWidget(section);
        card->content()->addStretch(1);
        columns->addWidget(card);
    };
    add(true, sunita(), 692);
    add(false, sunita(), 380);
    add(false, {}, 380);
    add(true, {}, 692);
    return window;
}

// Without a customer, the state is that of a card where none is chosen yet. The settings are
// filled in before choosing, so chooseCustomer() sees them; with everyDetail off they keep their
// defaults.
EditorState stateWith(const std::optional<Customer> &chosen, bool everyDetail = true) {
    EditorState state;
    if (everyDetail)
        state.settings.customerFields = everyField();
    chooseCustomer(state, chosen);
    return state;
}

/// The customer card, on a page as wide as it is in the editor.
QWidget *cards(const QList<EditorState> &states) {
    // Copies the states, so the builder doesn't depend on the caller's list, which may be a
    // temporary.
    return windowWith([=] {
        auto *page = new QWidget;
        auto *rows = new QVBoxLayout(page);
        for (const EditorState &state : states) {
            // The page owns the model, so it lives as long as the card that uses it.
            auto *card = new CustomerSection(new EditorModel(state, page));
            // Compares addresses within one list, so false goes to the last card alone, even if
            // two states are equal. A single state is its own last, so a lone card gets false.
            card->setScrolls(&state != &states.last());
            rows->addWidget(card);
        }
        rows->addStretch(1);
        return new ScrollArea(page);
    });
}

// Six cards from top to bottom: a name typed without choosing, a chosen customer, one with a
// changed phone being edited, one locked by a credit note, and then, with all details on, none
// chosen and one chosen. The locked card has all details too.
QWidget *everyCard() {
    EditorState typed = stateWith({}, false);
    typed.form.customer.name = "Sunita Varma";
    EditorState edited = stateWith(sunita(), false);
    edited.editingCustomerDetails = true;
    edited.form.customer.phone = "9800000418";
    EditorState locked = stateWith(sunita());
    locked.lockedByCreditNote = true;
    return cards({typed, stateWith(sunita(), false), edited, locked, stateWith({}), stateWith(sunita())});
}

/// With a few customers on the list.
QWidget *card(const EditorState &state, Step step) {
    // Stored before the window is made, so the page finds the customers from the start. The third
    // has only an id and a name, which shows a row without phone or address.
    onDatabase([](Database &db) {
        const Customer ravi{.id = "r", .name = "Ravi Traders", .phone = "9800000418"};
        CustomerService::insertBatch(db, {sunita(), ravi, {.id = "n", .name = "असरानी & सन्स"}});
    });
    return after(cards({state}), step);
}

/// The address has a button of the same name, which comes first.
void openDetails(QWidget &window) {
    // Goes by tool tip and leaves out hidden buttons, which could otherwise be the last. At least
    // one must remain, as last() may not be called on an empty list.
    QList<QAbstractButton *> buttons = window.findChildren<QAbstractButton *>();
    buttons.removeIf([](const QAbstractButton *button) {
        return !button->isVisible() || button->toolTip() != Texts::of().tooltipEditInLargerView();
    });
    buttons.last()->click();
}

// These fields belong to the invoice, not to the customer. Values are matched by key, and a key
// left out means an empty field: with "note", "order" and "car" given, "terms" and "other" stay
// blank.
EditorState withOwnFields(QMap<QString, QString> values) {
    EditorState state = stateWith(sunita());
    state.settings.customFieldsEnabled = true;
    state.settings.customFieldDefs = {{"note", "Delivery Note"},
                                      {"terms", "Mode/Terms of Payment"},
                                      {"other", "Other References"},
                                      {"order", "Buyer's Order No."},
                                      {"car", "Motor Vehicle No."}};
    state.form.customFieldValues = std::move(values);
    return state;
}

/// The whole form of the editor.
QWidget *form(const EditorState &state) {
    return windowWith([=] {
        // The view needs the model in its constructor, so the model starts without a parent and is
        // handed to the view afterwards, which then deletes it.
        auto *model = new EditorModel(state);
        auto *view = new EditorFormView(model, nullptr);
        model->setParent(view);
        return view;
    });
}

} // namespace

QList<Picture> editorCustomerPictures() {
    return {
        {"customer-details", [] { return new ScrollArea(extraFields()); }, {2224, 900}},
        {"customer-card", everyCard, {720, 1500}},
        {"customer-card-narrow", everyCard, {540, 3400}},
        {"customer-dialog", [] { return card(stateWith(sunita()), openDetails); }, laptopPage, true},
        {"customer-picker",
         [] {
             return card(stateWith(sunita(), false),
                         pressing(&Texts::createInvoiceSelectExistingCustomerButton<>));
         },
         laptopPage, true},
        {"custom-fields-empty", [] { return form(withOwnFields({})); }, {1156, 630}},
        {"custom-fields",
         [] {
             // Three of the five fields are filled, so full and empty ones stand together.
             return form(
                 withOwnFields({{"note", "DN-118"}, {"order", "PO 2026/45"}, {"car", "GJ 06 AB 1234"}}));
         },
         {1156, 630}},
        {"custom-fields-beside",
         [] { return after(form(withOwnFields({})), pressing("Customer details")); },
         {1156, 630}},
        {"custom-fields-dialog",
         [] {
             return after(form(withOwnFields({{"note", "DN-118"}})), pressing("Edit"));
         },
         {1156, 630},
         true},
        {"customer-question",
         [] {
             EditorState state = stateWith(sunita(), false);
             // Differs from the stored phone, which ends in 417, so there is a change to save. It
             // is also the number card() gives to Ravi Traders; changing either one alters what
             // the two customers have in common.
             state.form.customer.phone = "9800000418";
             return card(state, pressing(&Texts::createInvoiceSaveCustomerLabel<>));
         },
         laptopPage},
    };
}
