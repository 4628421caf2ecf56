/*
 * Lays out the shared controls on one tall page: a sheet with every control in its different
 * states, the opened fields and a sample dialog. stateSheet() gets its rows from makers, since one
 * widget cannot show several states at once. The helpers focused(), hovered() and disabled() each
 * turn a new control into one of those states. galleryPictures() lists this page next to those for
 * lists and charts.
 */
#include "gallery.h"

#include "pictures.h"
#include "ui/theme/draw.h"
#include "ui/widgets/cards/scroll_area.h"
#include "ui/widgets/controls/button.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/overlays/dialog_frame.h"

#include <QApplication>
#include <QGridLayout>
#include <QStackedWidget>

namespace {

/// A control as it looks while it has the focus. Only one can have it, so the others are pictures.
QWidget *focused(QWidget *control) {
    // Lives on the stack and becomes the parent of the control, so the control is deleted on
    // return and only its picture is left.
    QWidget window;
    window.setPalette(BrenkTokens::of().surface);
    auto *layout = new QHBoxLayout(&window);
    // Leaves room for a focus mark drawn outside the control; the grab below takes in the same 4
    // pixels.
    layout->setContentsMargins(4, 4, 4, 4);
    layout->addWidget(control);
    layout->addStretch(1);
    window.show();
    // A widget only gets the keyboard focus in an active window. The events are processed before
    // the grab so that activation and layout have taken effect.
    window.activateWindow();
    control->setFocus(Qt::TabFocusReason);
    QCoreApplication::processEvents();
    auto *picture = new QLabel;
    picture->setPixmap(window.grab(control->geometry().adjusted(-4, -4, 4, 4)));
    // Takes back the extra edge, so that the control lines up with its neighbours: one 144 wide
    // gives a picture 152 wide.
    picture->setContentsMargins(-4, -4, -4, -4);
    return picture;
}

QWidget *hovered(QWidget *control) {
    // Sets by hand what Qt sets when the pointer enters, so no real pointer is needed.
    control->setAttribute(Qt::WA_UnderMouse);
    return control;
}

QWidget *disabled(QWidget *control) {
    control->setEnabled(false);
    return control;
}

std::function<QWidget *()> button(Button::Kind kind, const char *text, const char *icon, bool busy = false,
                                  bool arrow = false) {
    // Makes a new button on each call, as the sheet asks for up to four of the same kind.
    return [=] {
        auto *made = new Button(kind, text, icon);
        if (arrow)
            made->setArrow();
        made->setBusy(busy);
        return made;
    };
}

QWidget *stateSheet() {
    QList<States> controls{
        {"Filled button",
         button(Button::Kind::Filled, "Save", "save"),
         {},
         button(Button::Kind::Filled, "Saving...", "save", true)},
        {"Outlined button",
         button(Button::Kind::Outlined, "Export", "download"),
         {},
         button(Button::Kind::Outlined, "Export", "download", true)},
        {"Text button",
         button(Button::Kind::Text, "Add Row", "add"),
         {},
         button(Button::Kind::Text, "Add Row", "add", true)},
        {"Menu button", button(Button::Kind::Outlined, "More", "more_horiz", false, true)},
        {"Icon button",
         button(Button::Kind::Icon, "Edit", "edit"),
         {},
         button(Button::Kind::Icon, "Edit", "edit", true)},
    };
    controls += fieldStates();
    auto *sheet = new QWidget;
    auto *grid = new QGridLayout(sheet);
    grid->setContentsMargins(16, 16, 16, 16);
    grid->setHorizontalSpacing(12);
    grid->setVerticalSpacing(12);
    const char *titles[] = {"", "PLAIN", "POINTER OVER IT", "KEYBOARD FOCUS", "DISABLED", "WRONG", "BUSY"};
    for (int column = 0; column < int(std::size(titles)); ++column) {
        grid->addWidget(new Label(titles[column], Text::Capitals, Weight::Bold, &QvPalette::mutedText), 0,
                        column);
        grid->setColumnMinimumWidth(column, column ? 144 : 108);
    }
    // An empty column behind the last one takes the spare width, so the others stay narrow.
    grid->setColumnStretch(int(std::size(titles)), 1);
    int row = 1;
    for (const States &control : controls) {
        grid->addWidget(new Label(control.name), row, 0);
        // The order has to match the titles after the first, empty one. A control without a wrong
        // or busy state leaves a null pointer here, and its cell stays blank.
        QWidget *states[] = {control.make(),
                             hovered(control.make()),
                             focused(control.make()),
                             disabled(control.make()),
                             control.wrong ? control.wrong() : nullptr,
                             control.busy ? control.busy() : nullptr};
        for (int column = 0; column < int(std::size(states)); ++column)
            if (states[column])
                grid->addWidget(states[column], row, column + 1);
        ++row;
    }
    return sheet;
}

QWidget *dialogs() {
    auto *page = new QStackedWidget;
    page->setFixedHeight(300);
    auto *asker = new QWidget;
    page->addWidget(asker);
    auto *dialog = new DialogFrame(asker, "Delete Invoice", 396);
    dialog->setIcon("warning", Tone::Red);
    dialog->content()->addWidget(
        (new Label("Are you sure you want to delete Invoice #407? This action cannot be undone.",
                   Text::Control))
            ->wrapped());
    dialog->addButton(Button::Kind::Outlined, "Cancel");
    dialog->addButton(Button::Kind::Filled, "Delete")->setTone(Tone::Red);
    // Queued, as the page is not in any window yet. The fixed height above keeps room for the
    // opened dialog.
    QMetaObject::invokeMethod(
        dialog, [dialog] { dialog->open(); }, Qt::QueuedConnection);
    return page;
}

QWidget *gallery() {
    auto *page = new QWidget;
    auto *rows = new QVBoxLayout(page);
    rows->setContentsMargins(24, 24, 24, 24);
    rows->setSpacing(16);
    rows->addWidget(new Label("Shared controls", Text::Title));
    // Has to be built before the two below. focused() processes events, which would also run the
    // openings queued by openFields() and dialogs() while their widgets are not yet shown.
    rows->addWidget(stateSheet());
    rows->addWidget(openFields());
    rows->addWidget(dialogs());
    rows->addStretch(1);
    return page;
}

} // namespace

QList<Picture> galleryPictures() {
    return {{"gallery", [] { return new ScrollArea(gallery()); }, {1366, 2780}},
            {"gallery-lists", galleryOfLists, {1366, 1240}},
            {"gallery-charts", galleryOfCharts, {1366, 600}}};
}
