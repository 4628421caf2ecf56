#pragma once

#include "ui/widgets/cards/section_card.h"

class SettingControls;
class TextField;

/// The colour of documents: one of a few, a typed one, one from the colour wheel, or the template's own.
class ThemeColorCard : public SectionCard {
public:
    explicit ThemeColorCard(SettingControls &controls);

    /// False while the typed text isn't a colour. The settings then keep the last valid one.
    bool isValid() const { return m_valid; }

    /// Empty for the template's own colour.
    void choose(const QString &hex);

private:
    void takeText(const QString &text);
    void pick();

    SettingControls &m_controls;
    TextField *m_hex;
    bool m_valid = true;
};
