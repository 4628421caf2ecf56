#include "ui/dialogs/customers/customer_extra_fields.h"

#include "core/text/app_date.h"
#include "core/text/phone_numbers.h"
#include "ui/widgets/cards/flow_layout.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/controls/toggles.h"
#include "ui/widgets/fields/choices/drop_down.h"
#include "ui/widgets/fields/dates/date_field.h"
#include "ui/widgets/fields/number_field.h"
#include "ui/widgets/fields/text_area.h"

namespace {

constexpr int leastFieldWidth = 160;
constexpr int longestCustomValue = 200;
constexpr int longestName = 100;
constexpr int longestAddress = 500;
constexpr int usualAge = 30;

} // namespace

CustomerExtraFields::CustomerExtraFields(const CustomerFieldSettings &settings,
                                         const CustomerExtraFieldsOptions &options)
    : m_settings(settings), m_options(options), m_rows(new QVBoxLayout(this)) {
    m_rows->setContentsMargins(0, 0, 0, 0);
    m_rows->setSpacing(Gap::controls);
    if (!settings.any())
        hide();
    if (settings.dobEnabled || settings.ageEnabled || settings.genderEnabled)
        addPersonalDetails();
    if (settings.customFieldsEnabled && !settings.customDefs.isEmpty())
        addCustomFields();
    if (settings.shippingEnabled)
        addShipping();
    showValues();
}

void CustomerExtraFields::setValues(const Values &values) {
    if (values == m_values)
        return;
    m_values = values;
    m_givenPhone = values.shippingPhone;
    showValues();
}

void CustomerExtraFields::setFixed(bool fixed) {
    m_fixed = fixed;
    for (Field *field : findChildren<Field *>())
        field->setFixed(fixed);
    showValues();
}

bool CustomerExtraFields::validate() {
    const AppLocalizations &texts = AppLocalizations::of();
    Field *wrong = nullptr;
    if (m_values.isShippingAddressMissing(m_settings)) {
        wrong = m_address;
        wrong->setError(texts.customerFieldShippingAddressRequiredMessage());
    }
    if (isPhoneWrong()) {
        wrong = m_phone;
        wrong->setError(PhoneNumbers::problemOf(m_values.shippingPhone));
    }
    if (m_values.isAgeWrong(m_settings)) {
        wrong = m_age;
        wrong->setError(texts.customerFieldAgeInvalidMessage());
    }
    if (wrong)
        wrong->setFocus();
    return !wrong;
}

bool CustomerExtraFields::isPhoneWrong() const {
    return m_phone && !m_values.shippingSameAsBilling && m_values.shippingPhone != m_givenPhone &&
           !PhoneNumbers::problemOf(m_values.shippingPhone).isEmpty();
}

void CustomerExtraFields::edit(const std::function<void(Values &)> &change) {
    Values changed = m_values;
    change(changed);
    if (changed == m_values)
        return;
    m_values = changed;
    showValues();
    Q_EMIT edited();
}

void CustomerExtraFields::showValues() {
    for (const auto &show : m_shows)
        show();
    if (m_age && !m_values.isAgeWrong(m_settings))
        m_age->setError({});
    if (m_address && !m_values.isShippingAddressMissing(m_settings))
        m_address->setError({});
    if (m_phone && !isPhoneWrong())
        m_phone->setError({});
}

TypedField *CustomerExtraFields::joined(TypedField *field, QString Values::*text) {
    m_shows.append([this, field, text] {
        if (const QString &now = m_values.*text; field->text() != now)
            field->setText(now);
    });
    connect(field, &TypedField::textChanged, this,
            [this, text](const QString &typed) { edit([&](Values &values) { values.*text = typed; }); });
    return field;
}

void CustomerExtraFields::addGroup(const QString &title, QLayout *atItsEnd) {
    m_rows->addSpacing(m_options.compact ? Gap::tight : Gap::controls);
    auto *row = new QHBoxLayout;
    row->setSpacing(Gap::controls);
    row->addWidget(Label::groupHeading(title));
    if (atItsEnd)
        row->addLayout(atItsEnd, 1);
    m_rows->addLayout(row);
}

void CustomerExtraFields::addFields(const QList<QWidget *> &fields, int columns) {
    auto *row = new FlowLayout;
    row->setColumns(leastFieldWidth, m_options.compact ? columns : 1);
    for (QWidget *field : fields)
        row->addWidget(field);
    m_rows->addLayout(row);
}

void CustomerExtraFields::addPersonalDetails() {
    const AppLocalizations &texts = AppLocalizations::of();
    addGroup(texts.customerFieldPersonalDetailsHeader());
    QList<QWidget *> fields;
    if (m_settings.dobEnabled)
        fields.append(makeBirthday());
    if (m_settings.ageEnabled)
        fields.append(makeAge());
    if (m_settings.genderEnabled)
        fields.append(makeGender());
    addFields(fields, 3);
}

QWidget *CustomerExtraFields::makeBirthday() {
    const AppLocalizations &texts = AppLocalizations::of();
    const QDate today = AppDate::now().date();
    auto *birthday = new DateField(texts.customerFieldDobLabel());
    birthday->setIcon("cake");
    birthday->setClearable(texts.customerFieldClearDobTooltip());
    birthday->setLimits(QDate(1900, 1, 1), today);
    birthday->setStart(QDate(today.year() - usualAge, 1, 1));
    m_shows.append([this, birthday] { birthday->setValue(m_values.birthday()); });
    connect(birthday, &DateField::chosen, this, [this](std::optional<QDate> day) {
        edit([&](Values &values) { values.dob = day ? AppDate::dateKey(*day) : QString(); });
    });
    return birthday;
}

QWidget *CustomerExtraFields::makeAge() {
    const AppLocalizations &texts = AppLocalizations::of();
    auto *age =
        new NumberField(texts.customerFieldAgeLabel(),
                        {.kind = TypedNumbers::Kind::Quantity, .decimals = 0, .most = Customer::highestAge});
    Button *explanation = age->addButton("info", texts.customerFieldAgeFromDobHelper());
    m_age = age;
    // With a date of birth, the calculated age is shown. The typed one is kept and shown again when the date
    // is removed.
    m_shows.append([this, age, explanation] {
        const std::optional<int> counted = Customer::ageFromDob(m_values.dob, AppDate::now().date());
        const QString text = counted ? QString::number(*counted) : m_values.age;
        if (age->text() != text)
            age->setText(text);
        age->setFixed(m_fixed || counted);
        explanation->setVisible(counted.has_value());
    });
    connect(age, &TextField::edited, this,
            [this](const QString &typed) { edit([&](Values &values) { values.age = typed; }); });
    return age;
}

QWidget *CustomerExtraFields::makeGender() {
    const AppLocalizations &texts = AppLocalizations::of();
    auto *gender = new DropDown(texts.customerFieldGenderLabel(),
                                {{.text = texts.customerFieldGenderNotSpecified(), .value = ""},
                                 {.text = texts.customerFieldGenderMale(), .value = "male"},
                                 {.text = texts.customerFieldGenderFemale(), .value = "female"},
                                 {.text = texts.customerFieldGenderOther(), .value = "other"}});
    m_shows.append([this, gender] {
        gender->setValue(m_values.gender.isEmpty() ? QVariant() : QVariant(m_values.gender));
    });
    connect(gender, &DropDown::chosen, this, [this](const QVariant &chosen) {
        edit([&](Values &values) { values.gender = chosen.toString(); });
        showValues();
    });
    return gender;
}

void CustomerExtraFields::addCustomFields() {
    addGroup(AppLocalizations::of().customerFieldAdditionalDetailsHeader());
    QList<QWidget *> fields;
    for (const CustomFieldDef &definition : m_settings.customDefs) {
        auto *field = new TextField(definition.label);
        field->setLimit(longestCustomValue);
        fields.append(field);
        m_shows.append([this, field, id = definition.id] {
            if (const QString now = m_values.customTexts.value(id); field->text() != now)
                field->setText(now);
        });
        connect(field, &TextField::edited, this, [this, id = definition.id](const QString &typed) {
            edit([&](Values &values) { values.setCustomText(id, typed); });
        });
    }
    addFields(fields, 3);
}

void CustomerExtraFields::addShipping() {
    const AppLocalizations &texts = AppLocalizations::of();
    auto *same = new CheckBox(texts.customerFieldShippingSameAsBillingLabel());
    auto *copy = new Button(Button::Kind::Text, texts.customerFieldCopyFromBillingButton(), "content_copy");
    copy->setSmall();
    auto *choice = new FlowLayout(Gap::controls, Qt::AlignRight);
    choice->addWidget(copy);
    choice->addWidget(same);
    addGroup(texts.customerFieldShipToHeader(), choice);
    auto *hint = Label::note(texts.customerFieldShipToNotPrintedHint());
    m_rows->addWidget(hint);

    auto *name = joined(new TextField(texts.customerFieldRecipientNameLabel()), &Values::shippingName);
    name->setLimit(longestName);
    auto *phone = joined(new TextField(texts.customerFieldRecipientPhoneLabel()), &Values::shippingPhone);
    m_phone = phone;
    auto *address = joined(new TextArea(texts.customerFieldShippingAddressLabel(), m_options.compact ? 2 : 3),
                           &Values::shippingAddress);
    address->setLimit(longestAddress);
    m_address = address;
    addFields({name, phone}, 2);
    m_rows->addWidget(address);

    m_shows.append([=, this] {
        const bool isSame = m_values.shippingSameAsBilling;
        same->setChecked(isSame);
        same->setEnabled(!m_fixed);
        copy->setVisible(!isSame && !m_fixed && m_options.billing);
        hint->setVisible(isSame && m_settings.showShipToInPdf);
        for (QWidget *field : {name, phone, address})
            field->setVisible(!isSame);
    });
    connect(same, &QAbstractButton::clicked, this,
            [this](bool ticked) { edit([&](Values &values) { values.shippingSameAsBilling = ticked; }); });
    connect(copy, &QPushButton::clicked, this, [this] {
        const Customer billing = m_options.billing();
        edit([&](Values &values) {
            values.shippingName = billing.name;
            values.shippingPhone = billing.phone;
            values.shippingAddress = billing.address;
        });
    });
}
