/*
 * Turns a product's optional details into hints, the storage place before the expiry date. The
 * productMetadata setting switches off both, and each also has its own setting.
 */
#include "ui/editor/lines/batch_notes.h"

#include "core/text/formatters.h"

QList<BatchNote> batchNotesOf(const ProductMetadata &details, const EditorSettings &settings) {
    const ProductColumnsConfig &columns = settings.columnsConfig;
    QList<BatchNote> notes;
    if (!columns.productMetadata)
        return notes;
    if (const QString place = details.storageLocation.value_or(QString());
        columns.metaStorageLocation && !place.isEmpty())
        notes.append({"place", place, Tone::Grey});
    // A missing or unreadable date gives no note. The parsed value is tested here, before it is
    // dereferenced below.
    if (const auto expiry = AppDate::parse(details.expiryDate.value_or(QString()));
        columns.metaExpiryDate && expiry) {
        const QString date = AppFormatters::formatShortDate(expiry, settings.dateFormatPattern);
        if (*expiry < AppDate::now())
            notes.append({"error", "Expired " + date, Tone::Red});
        else
            notes.append({"event", "Exp " + date, Tone::Amber});
    }
    return notes;
}
