/*
 * Tests the help search as a function, the help texts themselves, and the dialog that brings both
 * together. The function is given small made-up entries so that its ranking can be read off. The
 * real entries are checked for completeness and against the section labels of the settings, so
 * renaming a section without its help text fails here. The dialog is used with the keyboard and
 * one click.
 */
#include "support/company_page.h"
#include "ui/dialogs/help_search_dialog.h"
#include "ui/settings/settings_hub.h"

namespace {

// Joins the titles into one text, so a single comparison covers which entries were found and in
// what order.
QString titlesOf(const QList<HelpEntry> &entries) {
    QStringList titles;
    for (const HelpEntry &entry : entries)
        titles.append(entry.title);
    return titles.join('|');
}

TEST(HelpSearchTest, EveryWordMustOccurAndTitlesComeFirst) {
    const QList<HelpEntry> entries{
        {"Paper", "Print a bill", {"size"}}, {"Stock", "Count it", {"bill"}}, {"Bills", "Sell", {}}};
    // A blank search returns all entries in their own order. "BILL" finds a title first, then a
    // keyword, then a text, regardless of case. The words of "size  print paper?" sit in three
    // different parts of one entry, while "sold" occurs nowhere and empties the result. Words such
    // as "where is the" do not count, and the star is no wildcard.
    const std::pair<const char *, const char *> cases[] = {
        {" ", "Paper|Stock|Bills"}, {"BILL", "Bills|Stock|Paper"},    {"size  print paper?", "Paper"},
        {"bill sold", ""},          {"where is the stock?", "Stock"}, {"b*", ""}};
    for (const auto &[typed, found] : cases)
        EXPECT_EQ(titlesOf(searchHelp(entries, typed)), found) << typed;
}

TEST(HelpSearchTest, TheEntriesAreWholeAndNameTheSectionsThatThereAre) {
    const QString way = "Settings → ";
    QSet<QString> named;
    for (const HelpEntry &entry : helpEntries()) {
        EXPECT_FALSE(entry.title.isEmpty() || entry.text.isEmpty() || entry.keywords.isEmpty())
            << qPrintable(entry.title);
        // The piece before the first mention is dropped, so an entry without one is passed over.
        // Each remaining piece begins with the name of a section.
        for (const QString &rest : entry.text.split(way).mid(1)) {
            QStringList sections = SettingsHub::sectionLabels();
            sections.removeIf([&](const QString &section) { return !rest.startsWith(section); });
            // Exactly one label may fit: none means that the section does not exist, two that one
            // label begins with the other.
            ASSERT_EQ(sections.size(), 1) << qPrintable(way + rest);
            named.insert(sections.first());
        }
    }
    // The other direction: there is no section that the help leaves out.
    EXPECT_EQ(named.size(), SettingsHub::sectionLabels().size());
}

TEST(HelpSearchTest, AShopkeepersWordsFindSomething) {
    for (const char *typed : {"bill", "udhaar", "printer", "GST", "forgot", "old invoices", "new phone",
                              "where do I change the logo", "How do I change the currency?",
                              "forgot password.", "due date", "delete customer", "day closing", "round off"})
        EXPECT_FALSE(searchHelp(helpEntries(), typed).isEmpty()) << typed;
}

using HelpSearchDialogTest = CompanyPage;

TEST_F(HelpSearchDialogTest, AnswersWhileOneTypes) {
    showHelpSearchDialog(&page);
    finish();
    UserInput::type(page, "forgot");
    // The entry on backups has been filtered out while typing, before Return is pressed.
    EXPECT_FALSE(findButton(page, "Backups"));
    UserInput::press(page, Qt::Key_Return);
    EXPECT_TRUE(shows(page, "recovery code"));
    // Return opens the first answer but leaves the focus in the search field, from where Down
    // moves on to the found entry.
    QWidget *search = QApplication::focusWidget();
    UserInput::press(page, Qt::Key_Down);
    EXPECT_EQ(QApplication::focusWidget(), findButton(page, "I forgot my password or PIN"));
    UserInput::click(search);
    UserInput::type(page, "xyz");
    EXPECT_TRUE(shows(page, "Nothing found"));
}

} // namespace
