#include "ui/dialogs/customers/customer_info_button.h"

#include "ui/widgets/controls/label.h"
#include "ui/widgets/overlays/dialog_frame.h"

namespace {

void showContacts(QWidget *page, const Customer &customer) {
    const AppLocalizations &texts = AppLocalizations::of();
    auto *dialog = new DialogFrame(page, customer.name, 340);
    dialog->setIcon("person", Tone::Grey);

    struct Contact {
        QString label;
        const char *icon;
        Tone tone;
        const QString &value;
    };

    const Contact contacts[] = {{texts.fieldPhoneLabel(), "phone", Tone::Green, customer.phone},
                                {texts.fieldEmailLabel(), "email", Tone::Grey, customer.email},
                                {texts.fieldAddressLabel(), "location_on", Tone::Amber, customer.address},
                                {"GSTIN", "badge", Tone::Grey, customer.gstin}};
    for (const Contact &contact : contacts) {
        if (contact.value.isEmpty())
            continue;
        auto *row = new QHBoxLayout;
        row->setSpacing(Gap::controls);
        row->addWidget(new MarkView(Marks::icon(contact.icon, contact.tone, IconSize::frame)), 0,
                       Qt::AlignTop);
        auto *lines = new QVBoxLayout;
        lines->setSpacing(0);
        lines->addWidget(Label::muted(contact.label, Text::Smallest));
        auto *value = (new Label(contact.value))->wrapped();
        value->setTextInteractionFlags(Qt::TextSelectableByMouse);
        lines->addWidget(value);
        row->addLayout(lines, 1);
        dialog->content()->addLayout(row);
    }
    if (dialog->content()->isEmpty())
        dialog->content()->addWidget(Label::muted(texts.customerInfoButtonNoContactMessage()));
    dialog->addButton(Button::Kind::Outlined, texts.actionClose());
    dialog->open();
}

} // namespace

Mark customerInfoButton(QWidget *page, const Customer &customer) {
    return Marks::button("info_outline", AppLocalizations::of().customerInfoButtonTooltip(),
                         [=] { showContacts(page, customer); });
}
