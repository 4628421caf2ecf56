/*
 * Builds one control for each field in ProductFields::details() and keeps the two as pairs, which
 * all other methods walk through. Values travel between ProductMetadata and the controls by the
 * member pointer that each field carries. Dates take a path of their own, since the record holds
 * them as text and the control as a date.
 */
#include "ui/dialogs/products/product_metadata_section.h"

#include "ui/widgets/cards/layouts.h"
#include "ui/widgets/controls/expander.h"
#include "ui/widgets/fields/dates/date_field.h"
#include "ui/widgets/fields/text_area.h"
#include "ui/widgets/fields/text_field.h"

namespace {

// Numbers are typed into a plain text field too, as the record holds text. Each control returned
// must be a DateField or a TypedField, because details() and setDetails() cast to the latter
// without checking.
Field *controlFor(const ProductField &field) {
    const QString label = (AppLocalizations::of().*field.formLabel)();
    switch (field.entry) {
    case ProductField::Entry::Lines:
        return new TextArea(label);
    case ProductField::Entry::Date: {
        auto *date = new DateField(label);
        date->setClearable();
        return date;
    }
    case ProductField::Entry::Text:
    case ProductField::Entry::Number:
        break;
    }
    return new TextField(label);
}

} // namespace

ProductMetadataSection::ProductMetadataSection() {
    QVBoxLayout *rows = rowsIn(this);

    auto *inside = new QWidget;
    QVBoxLayout *fields = rowsIn(inside);
    for (const ProductField &field : ProductFields::details()) {
        m_entries.append({&field, controlFor(field)});
        fields->addWidget(m_entries.last().control);
    }
    rows->addWidget(
        new Expander(AppLocalizations::of().productMgmtAdvancedInformationLabel(), inside, "tune"), 0,
        Qt::AlignLeft);
    rows->addWidget(inside);
}

void ProductMetadataSection::setColumns(const ProductColumnsConfig &columns) {
    // Hiding a control doesn't empty it, so details() still returns the value of a field that is
    // switched off.
    for (const auto &[field, control] : m_entries)
        control->setVisible(field->isOffered(columns));
    setVisible(columns.productMetadata);
}

void ProductMetadataSection::setDatePattern(const QString &pattern) {
    for (const Entry &entry : m_entries)
        if (auto *date = qobject_cast<DateField *>(entry.control))
            date->setPattern(pattern);
}

void ProductMetadataSection::setFixed(bool fixed) {
    for (const Entry &entry : m_entries)
        entry.control->setFixed(fixed);
}

// An empty control gives an empty text, not a missing value, and spaces around typed text are
// dropped.
ProductMetadata ProductMetadataSection::details() const {
    ProductMetadata details;
    for (const auto &[field, control] : m_entries) {
        QString text;
        if (const auto *date = qobject_cast<DateField *>(control))
            text = date->value() ? AppDate::dateKey(*date->value()) : QString();
        else
            text = qobject_cast<TypedField *>(control)->text().trimmed();
        details.*field->detail = text;
    }
    return details;
}

void ProductMetadataSection::setDetails(const ProductMetadata &details) {
    for (const auto &[field, control] : m_entries) {
        // A missing value is treated as an empty text, so nothing of the details shown before
        // remains in a text control.
        const QString text = (details.*field->detail).value_or(QString());
        if (auto *date = qobject_cast<DateField *>(control))
            date->setValue(TextForm<QDate>::read(text));
        else
            qobject_cast<TypedField *>(control)->setText(text);
    }
}
