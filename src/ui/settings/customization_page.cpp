/*
 * Builds a page with a single card: two segments for the kind of customization, an introduction
 * and a mail button. The constructor argument only picks the segment shown first. The button reads
 * the segments when it is clicked, so the message goes to the business channel with whichever
 * option is chosen by then.
 */
#include "ui/settings/customization_page.h"

#include "ui/session/contact.h"
#include "ui/widgets/cards/section_card.h"
#include "ui/widgets/controls/button.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/controls/segments.h"

CustomizationPage::CustomizationPage(Option selected)
    : SettingsPage(AppLocalizations::of().settingsNavCustomizeLabel()) {
    const AppLocalizations &texts = AppLocalizations::of();
    // The translated title is both the shown text and the value, so `value()` gives the contact
    // message readable words.
    const auto option = [](const QString &title, const QString &icon) {
        return Segments::Part{title, title, icon};
    };
    auto *options = new Segments(texts.settingsNavCustomizeLabel(),
                                 {option(texts.customizationCustomFieldsTitle(), "dashboard_customize"),
                                  option(texts.customizationPdfTemplateTitle(), "auto_fix_high")});
    // The enum value is the index, so `Option` and the parts above must keep the same order.
    options->setCurrentIndex(int(selected));
    auto *write = new Button(Button::Kind::Filled, texts.dashboardSupportAction(), "mail");
    connect(write, &Button::clicked, this, [this, options] {
        openContactOrTell(this, ContactChannel::business, options->value().toString());
    });

    auto *card = new SectionCard;
    card->content()->setSpacing(Gap::cards);
    card->content()->addWidget(options);
    card->content()->addWidget((new Label(texts.customizationIntro(), Text::Control))->wrapped());
    card->content()->addWidget(write, 0, Qt::AlignLeft);
    auto *column = new SettingsColumn;
    column->rows()->addWidget(card);
    body()->addWidget(column, 1);
}
