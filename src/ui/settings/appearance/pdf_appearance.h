#pragma once

#include "core/company/setting_texts.h"
#include "ui/settings/appearance/template_preview_sketch.h"

/// The settings for paper, template, colour and text sizes, and the rules between them.
namespace PdfAppearance {

/// Text sizes of the company's name, the title, the table's head, its items and the totals.
inline constexpr std::array sectionSizes{SettingKey::pdfCompanyNameFontSize, SettingKey::pdfDocTitleFontSize,
                                         SettingKey::pdfTableHeaderFontSize,
                                         SettingKey::pdfTableItemsFontSize, SettingKey::pdfTotalsFontSize};

const QList<SettingRow> &rows();
void store(Database &db, const SettingTexts &values);

/// The chosen template, or its substitute if it can't be printed on the chosen paper.
InvoiceTemplate fittingTemplate(const SettingTexts &values);
/// std::nullopt if the text isn't a colour.
std::optional<QColor> colorFromHex(const QString &text);
QString colorToHex(const QColor &color);
/// The small sketch of the chosen template, in the chosen colour or else the template's own.
TemplatePreviewSketch sketch(const SettingTexts &values);

} // namespace PdfAppearance
