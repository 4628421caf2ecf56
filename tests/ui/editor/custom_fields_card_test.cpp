/*
 * Drives the custom fields dialog from a page that holds only the card, typing into inputs found
 * by their accessible names. After Cancel the model's form must equal the starting one. After Save
 * the form and the document built from it are compared separately, because they treat spaces
 * differently.
 */
#include "support/controls.h"
#include "ui/editor/custom_fields/custom_fields_card.h"
#include "ui/editor/model/editor_document.h"
#include "ui/editor/model/editor_model.h"
#include "ui/widgets/overlays/overlay.h"

#include <QLineEdit>

#include <gtest/gtest.h>

namespace {

TEST(CustomFieldsCardTest, OnlySavingTheDialogChangesTheFields) {
    EditorState state;
    state.settings.customFieldDefs = {{"note", "Delivery Note"}, {"car", "Vehicle"}};
    state.form.customFieldValues = {{"note", "7"}, {"deleted", "x"}};
    EditorModel model(state);
    QWidget page;
    (new QVBoxLayout(&page))->addWidget(new CustomFieldsCard(&model));
    page.show();
    const auto type = [&page](const QString &label, const QString &text) {
        for (QLineEdit *edit : Overlay::top(&page)->findChildren<QLineEdit *>())
            if (edit->accessibleName() == label)
                edit->setText(text);
    };
    const auto press = [&page](const QString &text) { findButton(*Overlay::top(&page), text)->click(); };

    findButton(page, "Edit")->click();
    type("Vehicle", "GJ 06");
    press("Cancel");
    EXPECT_EQ(model.form(), state.form);

    findButton(page, "Edit")->click();
    type("Delivery Note", "  ");
    type("Vehicle", " GJ 06 ");
    press("Save");
    // The form keeps the text as typed, but "deleted", which has no definition, is gone after
    // Save.
    EXPECT_EQ(model.form().customFieldValues, (QMap<QString, QString>{{"note", "  "}, {"car", " GJ 06 "}}));
    // Two spaces trim to nothing, so "note" is left out here.
    EXPECT_EQ(documentOf(model.state()).customFields, (QList<CustomFieldValue>{{"car", "Vehicle", "GJ 06"}}));
}

} // namespace
