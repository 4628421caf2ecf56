/*
 * Tests the page checker itself: it must stay silent on a sound page and name each fault once the
 * page is spoiled. Both tests therefore check for an empty list first and only then break
 * something. The page has to be shown, active and settled before each check, as the checker works
 * on real geometry and keyboard focus.
 */
#include "page_check.h"
#include "support/settle.h"
#include "ui/widgets/controls/button.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/fields/choices/choice_field.h"
#include "ui/widgets/fields/dates/date_field.h"
#include "ui/widgets/fields/number_field.h"
#include "ui/widgets/fields/search_field.h"
#include "ui/widgets/fields/text_area.h"
#include "ui/widgets/overlays/dialog_frame.h"

#include <QBoxLayout>

using testing::ContainsRegex;

namespace {

TEST(PageCheckTest, NamesEachFaultOfAPageThatIsMadeWrong) {
    QWidget page;
    page.setFixedSize(600, 400);
    auto *rows = new QVBoxLayout(&page);
    const auto button = [&](const QString &text) {
        return new Button(Button::Kind::Outlined, text, {}, &page);
    };
    Button *narrow = button("Record Payment");
    Button *passed = button("Print");
    auto *amount = new Label("Rs. 12,34,567.00");
    auto *pair = new QHBoxLayout;
    pair->addWidget(button("First"));
    pair->addWidget(button("Second"));
    // The list type is spelled out because the widgets have different classes and need a common
    // pointer type.
    for (QWidget *widget : std::initializer_list<QWidget *>{narrow, passed, amount})
        rows->addWidget(widget);
    rows->addLayout(pair);
    rows->addStretch();
    page.show();
    page.activateWindow();
    settle();
    EXPECT_EQ(faultsOfPage(page), QStringList());

    narrow->setFixedWidth(60);
    amount->setFixedWidth(30);
    passed->setFocusPolicy(Qt::NoFocus);
    // The two buttons swap places on screen while Tab still visits them in the order they were
    // made.
    pair->setDirection(QBoxLayout::RightToLeft);
    const auto put = [](Button *control, const QPoint &place) {
        control->move(place);
        control->show();
    };
    put(new Button(Button::Kind::Icon, {}, "delete", &page), {10, 250});
    put(button("Below"), {200, 250});
    put(button("Above"), {220, 260});
    put(button("I agree"), {400, 385});
    settle();
    const std::string faults = faultsOfPage(page).join('\n').toStdString();
    // [^\n]* keeps a match within one line, so the name and its fault must come from the same
    // entry.
    for (const char *fault :
         {"Record Payment[^\n]*less room", "12,34,567.00[^\n]*less room", "Print[^\n]*Tab doesn't reach",
          "Second[^\n]*against the order", "\"\" at 10,250: has no name", "Above[^\n]*overlaps[^\n]*Below",
          "I agree[^\n]*lies outside"})
        EXPECT_THAT(faults, ContainsRegex(fault));
}

// The fields reformat, limit or complete their input in their own ways, and none of that may be
// reported, such as the limit of three characters.
TEST(PageCheckTest, NamesTheFieldThatDropsWhatIsTyped) {
    QWidget page;
    page.setFixedSize(600, 700);
    page.show();
    page.activateWindow();
    auto *dialog = new DialogFrame(&page, "New Product");
    auto *name = new ChoiceField("Name", {{.text = "Tea 12"}, {.text = "Rice"}});
    auto *tax = new NumberField("Tax");
    tax->setValue(18);
    auto *code = new TextField("Code", "T");
    code->setLimit(3);
    for (QWidget *field : std::initializer_list<QWidget *>{name, new DateField("Expiry"), tax, code,
                                                           new SearchField("Search"), new TextArea("Notes")})
        dialog->content()->addWidget(field);
    dialog->open();
    settle();
    // The check types into the fields, so the lines after it make sure that it left the dialog
    // open and the tax at 18.
    EXPECT_EQ(faultsOfPage(page), QStringList());
    EXPECT_EQ(Overlay::top(&page), dialog);
    EXPECT_EQ(tax->text(), "18");

    // Each edit is overwritten with "18.0", so typing has no effect. MatchesRegex compares the
    // whole text, so no other field may be reported.
    QObject::connect(tax, &TextField::edited, tax, [tax] { tax->setText("18.0"); });
    EXPECT_THAT(
        faultsOfPage(page).join('\n').toStdString(),
        testing::MatchesRegex("NumberField \"Tax\" at [0-9,]+: shows \"18.0\" when \"12ab\" is typed"));
}

} // namespace
