/*
 * Lists the company's settings as constants, each pairing the key of a database row with a type
 * and the value that holds while there is no row. Functions such as SettingsService::getSetting
 * and the rows of a settings page take these constants, so key, type and initial value are decided
 * in one place. The key is the only link to what is stored: after renaming one, the old row is no
 * longer found and the setting falls back to its initial value. Changing an initial value likewise
 * affects companies that have no row yet.
 */
#pragma once

#include "core/records/custom_field_def.h"
#include "core/records/enumerations.h"
#include "core/records/payment_details.h"
#include "core/records/product_columns_config.h"

#include <QMap>

/// Names of columns, and which of them are on.
template <>
struct TextForm<QMap<QString, bool>> {
    static QString write(const QMap<QString, bool> &columns);
    // None means damaged text, while an empty object gives an empty map, so callers can tell the
    // two apart.
    static std::optional<QMap<QString, bool>> read(const QString &text);
};

/// A preference of the company: the key of its row, and its value while there is none.
template <class T>
struct Setting {
    /// What isn't a number, a switch or a choice starts as the text that would be stored.
    using Initial = std::conditional_t<std::is_scalar_v<T>, T, const char *>;

    // Only the pointer is kept, so it has to be a literal or other text that lives as long as the
    // program.
    const char *key;
    // Left out, it is zero or a null pointer, and a QString made from a null pointer is empty.
    Initial initial{};
};

/// All settings that there are. A new one is a line here.
namespace SettingKey {

inline constexpr Setting<QString> themeMode{"theme_mode", "system"};
// Without an initial text it is empty until something is stored, which a reader has to expect.
inline constexpr Setting<QString> appLocale{"app_locale"};
inline constexpr Setting<bool> reduceMotion{"reduce_motion", false};
inline constexpr Setting<bool> successSound{"success_sound", false};
inline constexpr Setting<QString> dashboardLayout{"dashboard_layout", "default"};
inline constexpr Setting<bool> onboardingCompleted{"onboarding_completed", false};
inline constexpr Setting<bool> enablePurchaseBillsAndSuppliers{"enable_purchase_bills_and_suppliers", false};
inline constexpr Setting<bool> purchaseBillsAndSuppliersAdminOnly{"purchase_bills_and_suppliers_admin_only",
                                                                  false};
inline constexpr Setting<bool> returnsEnabled{"returns_enabled", false};
inline constexpr Setting<bool> cashUpiExchangeEnabled{"cash_upi_exchange_enabled", false};
inline constexpr Setting<bool> reportsAdminOnly{"reports_admin_only", false};
// These two start on, unlike the switches before them, so a missing row means true here.
inline constexpr Setting<bool> showCustomerStatsCards{"show_customer_stats_cards", true};
inline constexpr Setting<bool> showProductStatsCards{"show_product_stats_cards", true};

/// "1" once the user closed the banner; the support banner notes how many invoices there were.
inline constexpr Setting<QString> layoutBannerDismissed{"layout_banner_dismissed"};
inline constexpr Setting<QString> productColumnsBannerDismissed{"product_columns_banner_dismissed"};
inline constexpr Setting<QString> shortcutsBannerDismissed{"shortcuts_banner_dismissed"};
inline constexpr Setting<QString> purchaseBillsBannerDismissed{"purchase_bills_banner_dismissed"};
inline constexpr Setting<QString> returnsBannerDismissed{"returns_banner_dismissed"};
// Holds a count where the five before it hold "1", so comparing it with "1" doesn't tell whether
// the banner was closed.
inline constexpr Setting<QString> supportBannerDismissed{"support_banner_dismissed"};

/// Without a prefix of their own, quotations and receipts have that of invoices.
inline constexpr Setting<QString> invoicePrefix{"invoice_prefix", "INV"};
// Credit and debit notes start with prefixes of their own and don't fall back to that of invoices.
inline constexpr Setting<QString> creditNotePrefix{"credit_note_prefix", "CN"};
inline constexpr Setting<QString> debitNotePrefix{"debit_note_prefix", "DN"};
// Must stay without an initial text: emptiness is what selects the invoice prefix, and a text here
// would change the numbers of companies that have no row.
inline constexpr Setting<QString> quotationPrefix{"quotation_prefix"};
inline constexpr Setting<QString> receiptPrefix{"receipt_prefix"};
// A page that edits this through SettingRow::number passes it through a double, which is exact for
// whole numbers up to 2^53.
inline constexpr Setting<qint64> invoiceStartingNumber{"invoice_starting_number", 1};
inline constexpr Setting<bool> invoiceLeadingZeros{"invoice_leading_zeros", true};
inline constexpr Setting<bool> hideInvoiceNumberByDefault{"hide_invoice_number_by_default", false};
// For an enum the initial value is an enumerator, not a text; SettingRow::choice makes the text
// from it with `toStoredText`.
inline constexpr Setting<CustomNumberAccess> customInvoiceNumberAccess{"custom_invoice_number_access",
                                                                       CustomNumberAccess::off};

inline constexpr Setting<BusinessType> businessType{"business_type", BusinessType::both};
inline constexpr Setting<QString> defaultInvoiceTitle{"default_invoice_title"};
inline constexpr Setting<QString> additionalInfo{"additional_info"};
inline constexpr Setting<QString> thankYouNote{"thank_you_note"};
// SettingRow::number shows this as "18", without a decimal point, because it writes the shortest
// form.
inline constexpr Setting<double> defaultTaxRate{"default_tax_rate", 18};

/// "global" or "perItem"
inline constexpr Setting<QString> defaultTaxMode{"default_tax_mode", "global"};

inline constexpr Setting<bool> showTaxButtonInInvoicePage{"show_tax_button_in_invoice_page", true};
inline constexpr Setting<bool> fractionalQuantity{"fractional_quantity", false};
inline constexpr Setting<QString> quantityLabel{"quantity_label"};
inline constexpr Setting<bool> allowDuplicateInvoiceItems{"allow_duplicate_invoice_items", false};
inline constexpr Setting<bool> customFieldsEnabled{"custom_fields_enabled", false};
inline constexpr Setting<DateFormatOption> dateFormat{"date_format", DateFormatOption::ddmmyyyy};
inline constexpr Setting<AmountSeparator> amountSeparator{"amount_separator", AmountSeparator::none};

inline constexpr Setting<InvoiceTemplate> invoiceTemplate{"invoice_template", InvoiceTemplate::classic};
inline constexpr Setting<PageSize> pageSize{"page_size", PageSize::a4};
inline constexpr Setting<bool> pdfLandscape{"pdf_landscape", false};
inline constexpr Setting<PdfFontSize> pdfFontSize{"pdf_font_size", PdfFontSize::medium};

/// Empty when the section follows the document's size.
inline constexpr Setting<QString> pdfCompanyNameFontSize{"pdf_company_name_font_size"};
// Texts where `pdfFontSize` is an enum, so that empty can stand for the document's size. Check for
// empty before taking one as a size.
inline constexpr Setting<QString> pdfDocTitleFontSize{"pdf_doc_title_font_size"};
inline constexpr Setting<QString> pdfTableHeaderFontSize{"pdf_table_header_font_size"};
inline constexpr Setting<QString> pdfTableItemsFontSize{"pdf_table_items_font_size"};
inline constexpr Setting<QString> pdfTotalsFontSize{"pdf_totals_font_size"};

/// "table" or "detailed"
inline constexpr Setting<QString> thermalItemLayout{"thermal_item_layout", "table"};

inline constexpr Setting<qint64> thermalWidthMargin{"thermal_width_margin", 1};
inline constexpr Setting<ThermalCompanyNameSize> thermalCompanyNameSize{"thermal_company_name_size",
                                                                        ThermalCompanyNameSize::medium};

/// Pictures are Base64 texts, empty for none.
inline constexpr Setting<QString> companyLogo{"company_logo"};
inline constexpr Setting<LogoPosition> logoPosition{"logo_position", LogoPosition::left};
inline constexpr Setting<LogoSize> logoSize{"logo_size", LogoSize::medium};
// Base64 needs four characters for three bytes, so a PNG of 614,400 bytes becomes a text of
// 819,200 characters. StoredSettings::all loads the pictures along with all other rows.
inline constexpr Setting<QString> signatureImage{"signature_image"};
// Shares its enum with the logo, so an enumerator added for one becomes a value of the other too.
inline constexpr Setting<LogoPosition> signaturePosition{"signature_position", LogoPosition::left};
inline constexpr Setting<SignatureSize> signatureSize{"signature_size", SignatureSize::medium};
inline constexpr Setting<QString> watermarkImage{"watermark_image"};
// SettingRow::number shows it as "0.12", with a point in every locale.
inline constexpr Setting<double> watermarkOpacity{"watermark_opacity", 0.12};
inline constexpr Setting<bool> watermarkFullPage{"watermark_full_page", false};

// The ten switches from here to `showInvoiceFooterBranding` start on. Looking for a stored "true"
// in the table would miss companies that never saved them.
inline constexpr Setting<bool> showLogo{"show_logo", true};
inline constexpr Setting<bool> showCompanyName{"show_company_name", true};
inline constexpr Setting<bool> showAddress{"show_address", true};
inline constexpr Setting<bool> showPhone{"show_phone", true};
inline constexpr Setting<bool> showEmail{"show_email", true};
inline constexpr Setting<bool> showWebsite{"show_website", true};
inline constexpr Setting<bool> showPan{"show_pan", true};
inline constexpr Setting<bool> showFssai{"show_fssai", true};
inline constexpr Setting<bool> showGstFields{"show_gst_fields", true};
inline constexpr Setting<bool> showInvoiceFooterBranding{"show_invoice_footer_branding", true};
// Off while there is no row, like `showUpiQr`; the accounts and ids start empty as well.
inline constexpr Setting<bool> showBankDetails{"show_bank_details", false};
// The whole list is the text of a single row, so changing one account means writing all of them
// again.
inline constexpr Setting<QList<BankAccount>> bankAccounts{"bank_accounts"};
inline constexpr Setting<bool> showUpiQr{"show_upi_qr", false};

inline constexpr Setting<bool> showCustomerBusinessNameInPdf{"show_customer_business_name_in_pdf", true};
inline constexpr Setting<bool> showCustomerAddressInPdf{"show_customer_address_in_pdf", true};
inline constexpr Setting<bool> showCustomerPhoneInPdf{"show_customer_phone_in_pdf", true};
inline constexpr Setting<bool> showCustomerEmailInPdf{"show_customer_email_in_pdf", true};
inline constexpr Setting<bool> showCustomerGstinInPdf{"show_customer_gstin_in_pdf", true};
// Starts off, unlike the five customer switches before it.
inline constexpr Setting<bool> showPreviousBalance{"show_previous_balance", false};

/// "12" or "24"
inline constexpr Setting<QString> pdfTimeFormat{"pdf_time_format", "24"};

inline constexpr Setting<bool> showTimeInPdf{"show_time_in_pdf", true};
inline constexpr Setting<bool> showSlNoInPdf{"show_sl_no_in_pdf", true};
inline constexpr Setting<bool> showTypeTag{"show_type_tag", true};
// This and the next two start off among neighbours that start on, so a new switch here needs its
// own decision about the initial value.
inline constexpr Setting<bool> showAliasNameInPdf{"show_alias_name_in_pdf", false};
inline constexpr Setting<bool> showDescriptionInPdf{"show_description_in_pdf", false};
inline constexpr Setting<bool> descriptionNewLineInPdf{"description_new_line_in_pdf", false};
inline constexpr Setting<bool> showQuantity{"show_quantity", true};
inline constexpr Setting<bool> showTotalQuantity{"show_total_quantity", false};
inline constexpr Setting<bool> showDiscount{"show_discount", true};
inline constexpr Setting<bool> showTaxColumn{"show_tax_column", true};
inline constexpr Setting<bool> showCgstSgst{"show_cgst_sgst", false};
inline constexpr Setting<bool> showRoundOff{"show_round_off", false};

inline constexpr Setting<ProductColumnsConfig> productColumnsConfig{"product_columns_config"};
// The map holds just the names that were stored. QMap gives false for a missing one, so a reader
// that wants a new column to be on has to check whether its name is there.
inline constexpr Setting<QMap<QString, bool>> productListColumnsConfig{"product_list_columns_config"};
inline constexpr Setting<QMap<QString, bool>> invoicePdfMetadataColumns{"invoice_pdf_metadata_columns"};

/// Read together as `CustomerFieldSettings`.
inline constexpr Setting<bool> customerAgeEnabled{"customer_age_enabled", false};
inline constexpr Setting<bool> customerDobEnabled{"customer_dob_enabled", false};
inline constexpr Setting<bool> customerGenderEnabled{"customer_gender_enabled", false};
inline constexpr Setting<bool> shippingAddressEnabled{"shipping_address_enabled", false};
// Doesn't govern the definitions: CustomerFieldSettings::load returns those of
// `customerCustomFieldDefs` even while this is off.
inline constexpr Setting<bool> customerCustomFieldsEnabled{"customer_custom_fields_enabled", false};
// The PDF switches start on while the fields above start off, so this one alone doesn't tell that
// ages are in use.
inline constexpr Setting<bool> showCustomerAgeInPdf{"show_customer_age_in_pdf", true};
inline constexpr Setting<bool> showCustomerDobInPdf{"show_customer_dob_in_pdf", true};
inline constexpr Setting<bool> showCustomerGenderInPdf{"show_customer_gender_in_pdf", true};
inline constexpr Setting<bool> showShipToInPdf{"show_ship_to_in_pdf", true};

/// SettingsService has functions to read these.
inline constexpr Setting<QString> currency{"currency", "INR"};
// "symbol" selects ₹ when the currency is INR. Any other text leaves the currency's own symbol,
// and other currencies ignore this setting.
inline constexpr Setting<QString> rupeeSymbol{"rupee_symbol", "rs"};
// Once its text isn't empty it takes precedence over `upiId`, even if the list in it has no
// entries.
inline constexpr Setting<QList<UpiEntry>> upiIds{"upi_ids"};
// A single id, which `getUpiIds` presents as a list of one default entry while `upiIds` has no
// text.
inline constexpr Setting<QString> upiId{"upi_id"};
// Written as a sign and six uppercase digits, such as "#1A2B3C"; no row means no color.
inline constexpr Setting<QString> pdfThemeColor{"pdf_theme_color"};
// A missing row gives the usual fields, but a damaged or empty list gives none.
inline constexpr Setting<QList<CustomFieldDef>> customFieldDefs{"custom_field_defs"};
inline constexpr Setting<QList<CustomFieldDef>> customerCustomFieldDefs{"customer_custom_field_defs"};

/// Where the first company's file may still hold the id of the installation.
inline constexpr Setting<QString> installationId{"installation_id"};

} // namespace SettingKey
