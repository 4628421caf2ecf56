/*
 * Makes one picture with the section for extra customer details four times side by side: wide and
 * narrow, each with a full customer and with none. Each card loads its values, puts them into the
 * section and then has them validated, so messages about bad input are in the picture too.
 */
#include "pictures.h"
#include "ui/dialogs/customer_extra_fields.h"
#include "ui/widgets/section_card.h"

namespace {

// Three fields are defined here but sunita() has a value for "route" alone, so the other two show
// how a field without a value looks.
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

// Shipping differs from billing, so the shipping fields have contents of their own to show.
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
    const auto add = [columns](bool compact, const std::optional<Customer> &customer, int width) {
        auto *card = new SectionCard({}, Gap::controls);
        card->setFixedWidth(width);
        auto *section =
            new CustomerExtraFields(everyField(), {.compact = compact, .billing = [] { return sunita(); }});
        CustomerExtraFieldsController values;
        values.load(customer);
        if (!customer) {
            // Set after load(), so these two hold whatever loading an absent customer leaves
            // behind. The wide card gets shipping same as billing, the narrow one gets it switched
            // off with no address given.
            values.age = "151";
            values.shippingSameAsBilling = compact;
        }
        section->setValues(values);
        section->validate();
        card->content()->addWidget(section);
        // The row makes all cards as tall as the tallest; the stretch takes up the spare height
        // below the section.
        card->content()->addStretch(1);
        columns->addWidget(card);
    };
    // The widths add up to 2144, which leaves 80 of the picture's 2224 for two margins and three
    // gaps. Change them together.
    add(true, sunita(), 692);
    add(false, sunita(), 380);
    add(false, {}, 380);
    add(true, {}, 692);
    return window;
}

} // namespace

const QList<Picture> &customerPictures() {
    static const QList<Picture> all{{"customer-details", extraFields, {2224, 900}}};
    return all;
}
