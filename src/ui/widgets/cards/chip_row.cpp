/*
 * Builds one chip for each entry and keeps values and chips in parallel lists, so an index found
 * in one fits the other. A click runs setValue() before it emits, so a receiver already reads the
 * new value.
 */
#include "ui/widgets/cards/chip_row.h"

#include "ui/widgets/cards/flow_layout.h"
#include "ui/widgets/controls/chip.h"

ChipRow::ChipRow(const QList<Entry> &entries) {
    setLayout(new FlowLayout(Gap::inner));
    for (const Entry &entry : entries) {
        auto *chip = new Chip(entry.text);
        m_values.append(entry.value);
        m_chips.append(chip);
        layout()->addWidget(chip);
        connect(chip, &Chip::clicked, this, [this, value = entry.value] {
            setValue(value);
            Q_EMIT chosen(value);
        });
    }
    // Without entries, value(0) gives an invalid QVariant instead of reading past the end.
    setValue(m_values.value(0));
}

void ChipRow::setValue(const QVariant &value) {
    m_value = value;
    for (int i = 0; i < m_chips.size(); ++i)
        m_chips[i]->setChecked(m_values[i] == value);
}

Chip *ChipRow::chip(const QVariant &value) const {
    // An unknown value has index -1, for which value() returns null.
    return m_chips.value(m_values.indexOf(value));
}
