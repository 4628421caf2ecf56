#pragma once

#include "core/text/amount_format.h"
#include "core/text/stored_texts.h"

enum class InvoiceTemplate { classic, modern, minimal, executive, compact, thermal, gridClassic };
enum class PageSize { a4, a5, a6, thermal80, thermal58 };
enum class DateFormatOption { ddmmyyyy, mmddyyyy, ddMmmyyyy, yyyymmdd };
enum class BusinessType { product, service, both };
enum class TaxMode { none, global, perItem };
enum class LogoPosition { left, right };
enum class LogoSize { xsmall, small, medium, large };
enum class SignatureSize { small, medium, large };
enum class ThermalCompanyNameSize { xsmall, small, medium, large };
enum class PdfFontSize { small, medium, large, xlarge };
/// Who may type the number of a new document.
enum class CustomNumberAccess { off, admins, everyone };

template <>
inline constexpr StoredText<InvoiceTemplate> storedTexts<InvoiceTemplate>[] = {
    {InvoiceTemplate::classic, "classic"},        {InvoiceTemplate::modern, "modern"},
    {InvoiceTemplate::minimal, "minimal"},        {InvoiceTemplate::executive, "executive"},
    {InvoiceTemplate::compact, "compact"},        {InvoiceTemplate::thermal, "thermal"},
    {InvoiceTemplate::gridClassic, "gridClassic"}};
template <>
inline constexpr StoredText<PageSize> storedTexts<PageSize>[] = {{PageSize::a4, "a4"},
                                                                 {PageSize::a5, "a5"},
                                                                 {PageSize::a6, "a6"},
                                                                 {PageSize::thermal80, "thermal80"},
                                                                 {PageSize::thermal58, "thermal58"}};
template <>
inline constexpr StoredText<DateFormatOption> storedTexts<DateFormatOption>[] = {
    {DateFormatOption::ddmmyyyy, "dd/MM/yyyy"},
    {DateFormatOption::mmddyyyy, "MM/dd/yyyy"},
    {DateFormatOption::ddMmmyyyy, "dd MMM yyyy"},
    {DateFormatOption::yyyymmdd, "yyyy-MM-dd"}};
template <>
inline constexpr StoredText<BusinessType> storedTexts<BusinessType>[] = {
    {BusinessType::product, "product"}, {BusinessType::service, "service"}, {BusinessType::both, "both"}};
template <>
inline constexpr StoredText<TaxMode> storedTexts<TaxMode>[] = {
    {TaxMode::none, "none"}, {TaxMode::global, "global"}, {TaxMode::perItem, "per_item"}};
template <>
inline constexpr StoredText<LogoPosition> storedTexts<LogoPosition>[] = {{LogoPosition::left, "left"},
                                                                         {LogoPosition::right, "right"}};
template <>
inline constexpr StoredText<LogoSize> storedTexts<LogoSize>[] = {{LogoSize::xsmall, "xsmall"},
                                                                 {LogoSize::small, "small"},
                                                                 {LogoSize::medium, "medium"},
                                                                 {LogoSize::large, "large"}};
template <>
inline constexpr StoredText<SignatureSize> storedTexts<SignatureSize>[] = {
    {SignatureSize::small, "small"}, {SignatureSize::medium, "medium"}, {SignatureSize::large, "large"}};
template <>
inline constexpr StoredText<ThermalCompanyNameSize> storedTexts<ThermalCompanyNameSize>[] = {
    {ThermalCompanyNameSize::xsmall, "xsmall"},
    {ThermalCompanyNameSize::small, "small"},
    {ThermalCompanyNameSize::medium, "medium"},
    {ThermalCompanyNameSize::large, "large"}};
template <>
inline constexpr StoredText<PdfFontSize> storedTexts<PdfFontSize>[] = {{PdfFontSize::small, "small"},
                                                                       {PdfFontSize::medium, "medium"},
                                                                       {PdfFontSize::large, "large"},
                                                                       {PdfFontSize::xlarge, "xlarge"}};
template <>
inline constexpr StoredText<CustomNumberAccess> storedTexts<CustomNumberAccess>[] = {
    {CustomNumberAccess::off, "off"},
    {CustomNumberAccess::admins, "admins"},
    {CustomNumberAccess::everyone, "everyone"}};

/// Whether the template can print on that paper.
bool supportsPageSize(InvoiceTemplate invoiceTemplate, PageSize pageSize);
/// The template, or the one that stands in for it on paper that it can't print on.
InvoiceTemplate effectiveInvoiceTemplateForPageSize(InvoiceTemplate invoiceTemplate, PageSize pageSize);

/// By how much a document's text is larger than usual.
double pdfFontScale(PdfFontSize size);
/// The scale of one section: that of the size which `stored` names, else that of the whole document.
double pdfSectionScale(const QString &stored, double documentScale);

/// What is offered to a company that hasn't chosen yet.
AmountSeparator defaultAmountSeparator(const QString &currencyCode);

/// A company without a country counts as Indian.
bool isIndiaCountry(const QString &country);
/// What the company's tax registration number and its taxpayer number are called there.
QString taxLabel(const QString &country);
QString panLabel(const QString &country);
