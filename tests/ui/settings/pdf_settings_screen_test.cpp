/*
 * Drives the PDF settings page over a new company and checks which templates it offers, when its
 * Save button is enabled and which texts reach the database. The fixture opens the page, and its
 * two helpers read it back through the buttons, so the tests see what a user would. Texts are
 * stored before open() where a test needs the page to start from them.
 */
#include "settings_test.h"
#include "ui/settings/appearance/pdf_settings_screen.h"
#include "ui/settings/appearance/template_catalog.h"

namespace {

using namespace SettingKey;

class PdfSettingsScreenTest : public SettingsTest {
protected:
    void open() {
        show(new PdfSettingsScreen([] {}));
    }

    bool canSave() { return findButton(page, "Save Settings")->isEnabled(); }

    /// The chosen one in brackets.
    QString tiles() {
        // Goes through the whole catalog and skips templates without a button, so the text has the
        // catalog's order and shows both what is offered and what is chosen.
        QStringList names;
        for (const InvoiceTemplate listed : templateCatalog())
            if (const QAbstractButton *tile = findButton(page, templateName(listed)))
                names.append(tile->isChecked() ? '[' + tile->text() + ']' : tile->text());
        return names.join(", ");
    }
};

TEST_F(PdfSettingsScreenTest, ThePaperDecidesWhichTemplatesThereAre) {
    open();
    press("Modern");
    // The order of the rows matters, as each choice starts from the one before. Modern does not
    // exist on A6, so Compact replaces it; after A5 the choice is Grid Classic, which A6 also has
    // and therefore keeps.
    const std::pair<const char *, const char *> papers[] = {
        {"Standard A6", "Grid Classic, [Compact]"},
        {"Standard A4", "Grid Classic, [Classic], Modern, Minimal, Executive"},
        {"Thermal Paper 58mm", "[Thermal]"},
        {"Standard A5", "[Grid Classic]"},
        {"Standard A6", "[Grid Classic], Compact"}};
    for (const auto &[paper, listed] : papers) {
        choose("Page Size", paper);
        EXPECT_EQ(tiles(), listed) << paper;
    }
}

TEST_F(PdfSettingsScreenTest, UnsavedIsWhatDiffersFromTheStored) {
    open();
    EXPECT_FALSE(canSave());
    press("Modern");
    EXPECT_TRUE(canSave());
    press("Classic");
    EXPECT_FALSE(canSave());

    press("Minimal");
    findButton(page, "Save Settings")->click();
    press("Modern");
    EXPECT_EQ(stored(invoiceTemplate), "minimal");
    EXPECT_TRUE(canSave());
    press("Minimal");
    EXPECT_FALSE(canSave());
}

TEST_F(PdfSettingsScreenTest, AStoredTemplateThatDoesNotFitIsAChange) {
    store(pageSize, "a5");
    store(thermalWidthMargin, "40");
    store(pdfFontSize, "giant");
    open();
    press("Landscape");
    choose("Page Size", "Thermal Paper 80mm");
    choose("Page Size", "Standard A5");
    press("Portrait");
    press("Save Settings");
    EXPECT_EQ(stored(invoiceTemplate), "gridClassic");
    EXPECT_EQ(stored(thermalWidthMargin), "10");
    EXPECT_EQ(stored(pdfFontSize), "giant");

    press("Reset to Default");
    EXPECT_EQ(stored(pageSize), "a5");
    press("Save Settings");
    // The four texts are joined in this order: a4, classic, medium and 1.
    EXPECT_EQ(stored(pageSize) + stored(invoiceTemplate) + stored(pdfFontSize) + stored(thermalWidthMargin),
              "a4classicmedium1");
}

TEST_F(PdfSettingsScreenTest, OnlyAWholeColourCanBeSaved) {
    open();
    press("Modern");
    // The space and the g are dropped, which leaves five digits. Of "cd" only the c still fits.
    type("#002E78", "#1a g2b3");
    EXPECT_FALSE(canSave());
    UserInput::type(page, "cd");
    EXPECT_EQ(field("#002E78")->text(), "#1a2b3c");
    press("Save Settings");
    EXPECT_EQ(stored(pdfThemeColor), "#1A2B3C");

    press("Open color picker");
    UserInput::press(page, Qt::Key_Up);
    EXPECT_TRUE(canSave());
    press("Cancel");
    EXPECT_FALSE(canSave());
    press("Open color picker");
    UserInput::press(page, Qt::Key_Left);
    press("Apply");
    EXPECT_TRUE(canSave());

    press("Default");
    press("Save Settings");
    EXPECT_EQ(stored(pdfThemeColor), "none");
}

} // namespace
