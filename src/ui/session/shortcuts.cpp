#include "ui/session/shortcuts.h"

#include "core/text/app_localizations.h"
#include "ui/theme/sizes.h"
#include "ui/widgets/controls/label.h"

#include <QGridLayout>

QList<AppShortcuts::Row> AppShortcuts::all() {
    const AppLocalizations &texts = AppLocalizations::of();
    return {
        {"Ctrl + Q", texts.shortcutNewInvoiceDescription()},
        {"Ctrl + S", texts.shortcutSaveInvoiceDescription()},
        {"Ctrl + F", texts.shortcutAddProductDescription()},
        {"Ctrl + M", texts.shortcutAddCustomItemDescription()},
        {"Ctrl + O", texts.shortcutPreviewPdfDescription()},
        {"Ctrl + P", texts.shortcutPrintPdfDescription()},
    };
}

QLayout *AppShortcuts::table() {
    auto *grid = new QGridLayout;
    grid->setHorizontalSpacing(Gap::sections);
    grid->setVerticalSpacing(Gap::inner);
    grid->setColumnStretch(1, 1);
    for (const Row &row : all()) {
        const int line = grid->rowCount();
        grid->addWidget(new Label(row.keys, Text::Body, Weight::Bold), line, 0);
        grid->addWidget((new Label(row.description))->wrapped(), line, 1);
    }
    return grid;
}
