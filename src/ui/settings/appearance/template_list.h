#pragma once

#include "core/records/enumerations.h"

#include <QWidget>

class SettingControls;
class TemplateListTile;

/// The choice of the paper, and below it a tile for each template that prints on it. The chosen template
/// always fits the chosen paper.
class TemplateList : public QWidget {
public:
    explicit TemplateList(SettingControls &controls);

    /// Marks the template that is used now.
    void setActive(InvoiceTemplate invoiceTemplate);

private:
    QList<TemplateListTile *> m_tiles;
};
