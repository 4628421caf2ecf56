#include "ui/session/shortcuts.h"

#include "core/text/app_localizations.h"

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
