/*
 * Defines which settings the appearance page reads and writes, and works out what follows from
 * their combination. rows() describes each setting, and SettingTexts uses that description to load
 * and save; store() adds the theme colour, which has its own path through SettingsService.
 * fittingTemplate() and sketch() turn the current texts into the template and colours to draw.
 */
#include "ui/settings/appearance/pdf_appearance.h"

#include "core/storage/failure.h"
#include "ui/settings/appearance/template_catalog.h"

namespace PdfAppearance {

using namespace SettingKey;

namespace {

constexpr qint64 widestMargin = 10;

QList<SettingRow> allRows() {
    using Row = SettingRow;
    // The theme colour is marked notSaved() because store() writes it through SettingsService. A
    // missing colour is read as empty text.
    QList<Row> all{Row::knownChoice(invoiceTemplate),
                   Row::knownChoice(pageSize),
                   Row{.key = pdfThemeColor.key,
                       .read =
                           [](const StoredSettings &stored) {
                               return SettingsService::getPdfThemeColor(stored).value_or("");
                           }}
                       .notSaved(),
                   Row::flag(pdfLandscape),
                   Row::flag(showTotalQuantity),
                   {.key = thermalWidthMargin.key,
                    .initial = "1",
                    .saved = [](const QString &text) -> std::optional<QString> {
                        // Text that isn't a whole number becomes the default, and others are
                        // limited to -10 to 10: 25 is saved as 10, -12 as -10.
                        const qint64 margin = Numbers::parseWhole(text).value_or(thermalWidthMargin.initial);
                        return QString::number(std::clamp(margin, -widestMargin, widestMargin));
                    }},
                   Row::text(thermalItemLayout),
                   Row::choice(thermalCompanyNameSize),
                   Row::choice(pdfFontSize)};
    for (const Setting<QString> &section : sectionSizes)
        all.append(Row::text(section));
    return all;
}

} // namespace

const QList<SettingRow> &rows() {
    static const QList<SettingRow> all = allRows();
    return all;
}

// The general rows go first, then the colour that they leave out. Empty text removes the stored
// colour, so the template's own applies again.
void store(Database &db, const SettingTexts &values) {
    values.store(db);
    if (const QString color = values.text(pdfThemeColor); color.isEmpty())
        SettingsService::clearPdfThemeColor(db);
    else
        SettingsService::setPdfThemeColor(db, color);
}

InvoiceTemplate fittingTemplate(const SettingTexts &values) {
    return effectiveInvoiceTemplateForPageSize(values.choice(invoiceTemplate), values.choice(pageSize));
}

// Only a Refusal means that the text isn't a colour; other exceptions pass through to the caller.
std::optional<QColor> colorFromHex(const QString &text) {
    try {
        return QColor(SettingsService::normalizePdfThemeColor(text));
    } catch (const Refusal &) {
        return std::nullopt;
    }
}

// HexRgb leaves out the alpha value, so the result has six digits, such as #C8231C.
QString colorToHex(const QColor &color) {
    return color.name(QColor::HexRgb).toUpper();
}

// Works from the fitting template, not the stored choice, so both the drawing and the fallback
// colour belong to a template that suits the paper. Any item layout other than "table" counts as
// detailed.
TemplatePreviewSketch sketch(const SettingTexts &values) {
    const InvoiceTemplate chosen = fittingTemplate(values);
    const QString color = values.text(pdfThemeColor);
    return {chosen, color.isEmpty() ? templateColor(chosen) : QColor(color),
            values.text(thermalItemLayout) != "table"};
}

} // namespace PdfAppearance
