/*
 * Supplies input controls for the gallery in two ways. fieldStates() lists functions that make a
 * control, because the sheet of states needs a new one for each column. openFields() builds one
 * sheet of cards whose menus, pickers and dialogs open by themselves. That opening is queued by
 * card() and happens when events are next processed, so the sheet has to be in its window by then.
 */
#include "core/text/supported_currencies.h"
#include "gallery.h"
#include "ui/theme/sizes.h"
#include "ui/widgets/controls/chip.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/controls/segments.h"
#include "ui/widgets/controls/switch_row.h"
#include "ui/widgets/controls/toggles.h"
#include "ui/widgets/fields/choices/choice_field.h"
#include "ui/widgets/fields/choices/drop_down.h"
#include "ui/widgets/fields/choices/unit_field.h"
#include "ui/widgets/fields/dates/date_field.h"
#include "ui/widgets/fields/dates/date_range_picker.h"
#include "ui/widgets/fields/dates/time_field.h"
#include "ui/widgets/fields/long_text_dialog.h"
#include "ui/widgets/fields/number_field.h"
#include "ui/widgets/fields/password_field.h"
#include "ui/widgets/fields/search_field.h"
#include "ui/widgets/fields/text_area.h"
#include "ui/widgets/overlays/menu.h"

#include <QBoxLayout>
#include <QCoreApplication>
#include <QKeyEvent>
#include <QStackedWidget>

namespace {

// The same 144 that the sheet of states uses as the least width of its columns.
constexpr int fieldWidth = 144;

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
States field(const char *name, std::function<Control *()> make, const char *error = nullptr) {
    // The error state is built from this maker too, so it gets the same width.
    const auto sized = [make] {
        Control *control = make();
        control->setFixedWidth(fieldWidth);
        return control;
    };
    States states{name, sized};
    // Without an error text `wrong` stays empty, and the sheet leaves that cell blank. The text is
    // shown as given and not the outcome of a check: "passwort" has 8 characters and still gets
    // "Use at least 8 characters".
    if (error)
        states.wrong = changed<Control>(sized, [error](Control *control) { control->setError(error); });
    return states;
}

QWidget *rows(const QList<QWidget *> &controls) {
    auto *whole = new QWidget;
    auto *layout = new QVBoxLayout(whole);
    layout->setContentsMargins(0, 0, 0, 0);
    layout->setSpacing(Gap::controls);
    for (QWidget *control : controls)
        layout->addWidget(control);
    return whole;
}

// Goes straight to the control, whether or not it has the focus. sendEvent() returns after
// delivery, so the event can live on the stack.
void pressSpace(QWidget *control) {
    QKeyEvent key(QEvent::KeyPress, Qt::Key_Space, {}, " ");
    QCoreApplication::sendEvent(control, &key);
}

/// A card with a heading; what `open` does happens once it is shown.
QWidget *card(const char *title, QWidget *control, std::function<void()> open = {}) {
    auto *page = new QStackedWidget;
    auto *inside = new QWidget;
    page->addWidget(inside);
    auto *rows = new QVBoxLayout(inside);
    rows->setContentsMargins(Gap::cards, Gap::cards, Gap::cards, Gap::cards);
    rows->setSpacing(Gap::controls);
    rows->addWidget(new Label(title, Text::Control, Weight::Bold));
    rows->addWidget(control);
    rows->addStretch(1);
    // Queued, because the card has no place on the sheet yet. The card is the context of the call,
    // so the call is dropped if the card is deleted first.
    if (open)
        QMetaObject::invokeMethod(page, std::move(open), Qt::QueuedConnection);
    return page;
}

} // namespace

QList<States> fieldStates() {
    // Entries made with field() get the fixed width and perhaps an error. The ones in plain braces
    // skip both, so Segments sets its width itself.
    return {
        field<TextField>(
            "Text field", [] { return new TextField("Phone", "98000 00417"); }, "Enter 10 digits"),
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
        field<DateField>("Empty field", [] { return new DateField("Due date"); }),
        field<TextField>("Fixed field",
                         [] {
                             // The number is there twice to make the text long for a narrow field.
                             auto *made = new TextField("Phone", "98000 00417 98000 00417");
                             made->setFixed(true);
                             return made;
                         }),
        field<SearchField>("Search field", [] { return new SearchField("Search"); }),
        {"Segments",
         [] {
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
        {"Check box, ticked", [] { return new CheckBox("On", {}, true); }},
        {"Check box", [] { return new CheckBox("Off"); }},
    };
}

QWidget *openFields() {
    auto *sheet = new QWidget;
    auto *grid = new QGridLayout(sheet);
    grid->setContentsMargins(0, 0, 0, 0);
    grid->setSpacing(Gap::cards);
    // The height leaves room below the control for what opens there. It belongs to the whole row
    // and the last call wins, so cards in one row should pass the same value.
    const auto add = [grid](int row, int column, int height, QWidget *made) {
        grid->addWidget(made, row, column);
        grid->setRowMinimumHeight(row, height);
        grid->setColumnStretch(column, 1);
    };

    // The entries cover the looks a menu can have: plain, disabled, red, and red with a divider.
    auto *more = new MenuButton(Button::Kind::Outlined, "More", "more_horiz", [] {
        return QList<ListEntry>{{.text = "Duplicate", .icon = "content_copy"},
                                {.text = "Share on WhatsApp", .icon = "chat"},
                                {.text = "Return Items", .icon = "assignment_return", .enabled = false},
                                {.text = "Cancel / Void", .icon = "block", .red = true, .divided = true},
                                {.text = "Move to Trash", .icon = "delete_outline", .red = true}};
    });
    add(0, 0, 340, card("Menu", more, [more] { more->click(); }));

    auto *due = new DateField("Due date", QDate(2026, 11, 30));
    due->setClearable();
    add(0, 2, 340, card("Date picker", due, [due] { pressSpace(due); }));

    auto *notes =
        new TextArea("Additional Information", 3, "Goods once sold can be exchanged within 7 days.");
    // The sample text has 47 characters, far below the limit of 1000.
    notes->setLimit(1000);
    notes->setCounted();
    notes->setHelp("Printed below the items of every invoice. Leave it empty for none.");
    notes->addButton("open_in_full", "Edit in larger view");
    auto *box = new CheckBox("Unlimited stock", "Track infinite stock for this product", true);
    add(1, 0, 340, card("Several lines", rows({notes, box})));

    auto *time =
        new SwitchRow("schedule", "Show Time on PDF",
                      "Append the invoice creation time next to the date on PDFs and thermal receipts");
    time->setOn(true);
    add(1, 1, 340, card("Settings, units", rows({time, new UnitField("Unit", "thali")})));

    auto *clock = new TimeField("Order time", QTime(11, 42));
    clock->setTwelveHours(true);
    add(1, 2, 340, card("Time picker", clock, [clock] { pressSpace(clock); }));

    auto *wide = new QHBoxLayout;
    wide->setSpacing(Gap::cards);
    // Row 2 has a layout of its own across all three columns, so its two cards share the full
    // width instead of following the columns above.
    grid->addLayout(wide, 2, 0, 1, 3);
    grid->setRowMinimumHeight(2, 520);
    // An empty widget that only gives the picker something to open on.
    auto *period = new QWidget;
    wide->addWidget(card("Period", period, [period] {
        (new DateRangePicker(period, {.help = "Select date range (max 1 year)",
                                      .confirmLabel = "Apply",
                                      .from = {2026, 10, 12},
                                      .to = {2026, 11, 26},
                                      .last = {2026, 11, 26}}))
            ->open();
    }));
    auto *notepad = new QWidget;
    const QString text = "Thank you for your business. Please pay within 7 days.";
    // Captures by value, because the text is a local variable and the dialog opens after this
    // function has returned.
    wide->addWidget(
        card("Long text", notepad, [=] { (new LongTextDialog(notepad, "Notes", text, 1000))->open(); }));

    // Last, as its list closes when the field loses the focus.
    QList<ListEntry> currencies;
    for (const CurrencyOption &currency : SupportedCurrencies::all())
        currencies.append({currency.name, currency.code, {}, currency.symbol, currency.code});
    auto *currency = new ChoiceField("Currency", currencies);
    currency->setIcon("payments");
    // Types "r", "u", "p" as three events, each carrying only its text and no key code. They go to
    // the focus proxy, the widget that takes the keyboard input for the field, so the field must
    // have one.
    const auto type = [currency] {
        currency->setFocus();
        for (const QChar c : QString("rup")) {
            QKeyEvent key(QEvent::KeyPress, 0, {}, c);
            QCoreApplication::sendEvent(currency->focusProxy(), &key);
        }
    };
    // Queued a second time on purpose. The first call is already in line when gallery() goes on to
    // queue the opening of its delete dialog. Queuing again from inside that call puts the typing
    // behind the dialog, which could otherwise take the focus and close the list.
    add(0, 1, 340, card("Choice field", currency, [=] {
            QMetaObject::invokeMethod(currency, type, Qt::QueuedConnection);
        }));

    return sheet;
}
