/*
 * Supplies the sheet with controls that take an answer, as functions that build a control and not
 * as finished widgets. fieldStates() lists them; field() derives the wrong and busy variants from
 * one builder, so that each state is a separate widget and none alters another. openFields()
 * returns a row of three cards for what needs more room, one of which opens its menu once the
 * event loop runs.
 */
#include "gallery_sheet.h"
#include "ui/theme/sizes.h"
#include "ui/widgets/chip.h"
#include "ui/widgets/drop_down.h"
#include "ui/widgets/label.h"
#include "ui/widgets/menu.h"
#include "ui/widgets/number_field.h"
#include "ui/widgets/password_field.h"
#include "ui/widgets/search_field.h"
#include "ui/widgets/segments.h"
#include "ui/widgets/text_area.h"
#include "ui/widgets/toggles.h"

#include <QBoxLayout>
#include <QStackedWidget>

namespace {

// Shared by field() and the segments, so that these controls line up whatever width they would ask
// for themselves.
constexpr int fieldWidth = 144;

// Wraps a builder so that every control it makes is altered before it is handed out. Both
// functions are captured by value, because the result is called long after this one has returned.
// Callers have to name Control, as it can't be deduced from a lambda passed for a std::function.
template <class Control>
std::function<QWidget *()> changed(std::function<Control *()> make, std::function<void(Control *)> change) {
    return [=] {
        Control *control = make();
        change(control);
        return control;
    };
}

/// A field in all states.
template <class Control>
States field(const char *name, std::function<Control *()> make, const char *error = nullptr,
             bool busy = false) {
    // The other states are built on this one, so they have the same width. It copies `make`, which
    // is a parameter and gone by the time a control is built.
    const auto sized = [make] {
        Control *control = make();
        control->setFixedWidth(fieldWidth);
        return control;
    };
    States states{name, sized};
    // Without an error text `wrong` stays an empty function, and likewise `busy` below, which
    // tells the sheet that there is no such state. Only the pointer to the text is captured, so it
    // must outlive the list; the literals in fieldStates() do.
    if (error)
        states.wrong = changed<Control>(sized, [error](Control *control) { control->setError(error); });
    if (busy)
        states.busy = changed<Control>(sized, [](Control *control) { control->setBusy(true); });
    return states;
}

QWidget *sideBySide(const QList<QWidget *> &controls) {
    auto *row = new QWidget;
    auto *layout = new QHBoxLayout(row);
    layout->setContentsMargins(0, 0, 0, 0);
    layout->setSpacing(Gap::controls);
    for (QWidget *control : controls)
        layout->addWidget(control);
    // The stretch takes up the spare width, so the controls stay at the left and are not pulled
    // apart.
    layout->addStretch(1);
    return row;
}

/// A card with a heading; what `open` does happens once it is shown.
QWidget *card(const char *title, QWidget *control, std::function<void()> open = {}) {
    // The content is a page of a stack, as with the side panel among the lists. The stretch
    // further down keeps heading and control at the top when the row is higher than they are.
    auto *page = new QStackedWidget;
    auto *inside = new QWidget;
    page->addWidget(inside);
    auto *rows = new QVBoxLayout(inside);
    rows->setContentsMargins(Gap::cards, Gap::cards, Gap::cards, Gap::cards);
    rows->setSpacing(Gap::controls);
    rows->addWidget(new Label(title, Text::Control, Weight::Bold));
    rows->addWidget(control);
    rows->addStretch(1);
    // Queued, so that it runs from the event loop and not while the card is still being built.
    // With `page` as context it is dropped if the card is gone by then.
    if (open)
        QMetaObject::invokeMethod(page, std::move(open), Qt::QueuedConnection);
    return page;
}

} // namespace

// Each builder returns a new widget without a parent, and whoever calls it takes it over. Entries
// made by field() get the common width; those written out in braces have neither a wrong nor a
// busy state.
QList<States> fieldStates() {
    return {
        field<TextField>(
            "Text field", [] { return new TextField("Phone", "98000 00417"); }, "Enter 10 digits", true),
        field<NumberField>(
            "Money field",
            [] {
                auto *made = new NumberField("Unit Price");
                made->setBefore("₹");
                made->setText("1,850.00");
                return made;
            },
            "Enter valid price"),
        field<PasswordField>(
            "Password field",
            [] {
                auto *made = new PasswordField("Password");
                made->setText("passwort");
                return made;
            },
            "Use at least 8 characters"),
        field<DropDown>(
            "Drop-down",
            [] {
                auto *made = new DropDown("Date Format", {{"dd/MM/yyyy"}, {"yyyy-MM-dd"}});
                made->setCurrentIndex(0);
                return made;
            },
            "Choose one"),
        field<TextField>("Empty field", [] { return new TextField("Due date"); }),
        field<TextField>("Fixed field",
                         [] {
                             // The number stands here twice, which gives a fixed field more text
                             // than the one in the first entry at the same width.
                             auto *made = new TextField("Phone", "98000 00417 98000 00417");
                             made->setFixed(true);
                             return made;
                         }),
        field<SearchField>(
            "Search field", [] { return new SearchField("Search"); }, nullptr, true),
        {"Segments",
         [] {
             // This entry doesn't go through field() and so has to set the width itself.
             auto *made = new Segments("Payment", {{"Paid"}, {"Unpaid"}});
             made->setCurrentIndex(0);
             made->setFixedWidth(fieldWidth);
             return made;
         }},
        {"Chip with count",
         [] {
             auto *made = new Chip("All", 186);
             made->setChecked(true);
             return made;
         }},
        {"Switch, on", [] { return new Switch("Time", true); }},
        {"Switch, off", [] { return new Switch("Time"); }},
        {"Check box, ticked", [] { return new CheckBox({}, {}, true); }},
        {"Check box", [] { return new CheckBox; }},
    };
}

QWidget *openFields() {
    auto *row = new QWidget;
    // The height is fixed, and the three cards share the width equally through their stretch of 1.
    // An opened menu has to find its room within these 400 pixels.
    row->setFixedHeight(400);
    auto *layout = new QHBoxLayout(row);
    layout->setContentsMargins(0, 0, 0, 0);
    layout->setSpacing(Gap::cards);

    // The entries come from a function, so the list is built when the button asks for it. Together
    // they show a plain, a disabled, a red and a divided entry.
    auto *more = new MenuButton(Button::Kind::Outlined, "More", "more_horiz", [] {
        return QList<ListEntry>{{.text = "Duplicate", .icon = "content_copy"},
                                {.text = "Share on WhatsApp", .icon = "chat"},
                                {.text = "Return Items", .icon = "assignment_return", .enabled = false},
                                {.text = "Cancel / Void", .icon = "block", .red = true, .divided = true},
                                {.text = "Move to Trash", .icon = "delete_outline", .red = true}};
    });
    // The captured button becomes a child of the card, whose stack is the context of the call, so
    // the pointer can't be used after the button is gone.
    layout->addWidget(card("Menu", more, [more] { more->click(); }), 1);

    auto *notes =
        new TextArea("Additional Information", 3, "Goods once sold can be exchanged within 7 days.");
    // The sample text has 47 characters and stays well below the limit.
    notes->setLimit(1000);
    notes->setCounted();
    notes->setHelp("Printed below the items of every invoice. Leave it empty for none.");
    notes->addButton("open_in_full", "Edit in larger view");
    layout->addWidget(card("Several lines", notes), 1);

    // Wrapped in sideBySide() so that the check box isn't stretched to the width of the card.
    auto *boxes =
        sideBySide({new CheckBox("Unlimited stock", "Track infinite stock for this product", true)});
    layout->addWidget(card("Check box with a line", boxes), 1);
    return row;
}
