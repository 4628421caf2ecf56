/*
 * Lists every setting the screen for new documents works with and says for each how its text is
 * read, limited and prepared for storing. `read` picks the values of the wanted rows out of all
 * stored settings, and `store` writes edited values back; both go through `lockUsedNumbers`, so
 * the starting number is checked against the database on each way. The conversions at the end turn
 * stored JSON text into lists and back. Two of them also serve the rows, so that a value read from
 * storage has the same form as one made by the editing widgets.
 */
#include "ui/settings/invoices/invoice_settings.h"

#include "core/records/product_fields.h"
#include "core/sales/invoice_service.h"
#include "core/storage/json.h"

namespace InvoiceSettings {

namespace {

using Row = SettingRow;
using Saved = std::optional<QString>;

constexpr int prefixLimit = 25;
constexpr double highestStartingNumber = 99'999'999;

// The result always holds a text, so input of spaces alone becomes an empty text and not a missing
// one.
Saved trimmed(const QString &text) {
    return text.trimmed();
}

/// The prefix of notes can't be empty.
template <const Setting<QString> &setting>
Row notePrefix() {
    // Reading and saving share this fallback: with an initial text of CN, an empty prefix becomes
    // "CN-". Being static, it can be used in the two lambdas below without a capture.
    static constexpr auto orUsual = [](const QString &text) {
        return text.isEmpty() ? QString(setting.initial) + '-' : text;
    };
    // A missing stored value is treated like an empty one. On saving, the text is trimmed before
    // the fallback, so that spaces alone also give the usual prefix.
    return {
        .key = setting.key,
        .read = [](const StoredSettings &stored) { return orUsual(stored.text(setting.key).value_or("")); },
        .saved = [](const QString &text) -> Saved { return orUsual(text.trimmed()); },
        .limit = prefixLimit};
}

QString currencyCode(const StoredSettings &stored) {
    return SettingsService::getCurrency(stored).code;
}

// Passing the stored columns through `printedDetailsText` gives an entry for each product detail,
// also for those that the stored value doesn't mention.
QString detailColumns(const StoredSettings &stored) {
    return printedDetailsText(
        SettingsService::getSetting(stored, SettingKey::invoicePdfMetadataColumns).keys(true));
}

/// An unreadable stored list is shown as empty, but only overwritten once the user has changed it.
Row definitions(SettingName setting, QList<CustomFieldDef> (*read)(const StoredSettings &)) {
    return {.key = setting.key,
            .read =
                [=](const StoredSettings &stored) {
                    // A missing setting is tried as `[]` and so counts as readable. Only text that
                    // can't be parsed takes the other branch.
                    const bool readable =
                        TextForm<QList<CustomFieldDef>>::read(stored.text(setting.key).value_or("[]"))
                            .has_value();
                    return readable ? fieldDefsText(read(stored)) : QString();
                },
            .saved = SettingRow::unlessEmpty};
}

QList<Row> allRows() {
    using namespace SettingKey;
    using TypedNumbers::Kind;
    // The invoice prefix is passed without `trimmed`, unlike the quotation and receipt prefixes.
    // The starting number has no decimals and runs from 1 to 99,999,999; the tax rate ends at 100
    // and can't be left out.
    QList<Row> all{
        Row::text(invoicePrefix, prefixLimit),
        Row::text(quotationPrefix, prefixLimit, trimmed),
        Row::text(receiptPrefix, prefixLimit, trimmed),
        notePrefix<creditNotePrefix>(),
        notePrefix<debitNotePrefix>(),
        Row::number(invoiceStartingNumber,
                    {.kind = Kind::Quantity, .decimals = 0, .least = 1, .most = highestStartingNumber}),
        {.key = currency.key, .read = currencyCode},
        Row::text(rupeeSymbol).notSaved(),
        Row::knownChoice(dateFormat),
        Row::knownChoice(amountSeparator),
        Row::text(pdfTimeFormat),
        Row::text(quantityLabel, 30, trimmed),
        Row::text(additionalInfo, 1000),
        Row::text(thankYouNote, 300),
        Row::choice(logoSize),
        Row::choice(logoPosition),
        Row::text(signatureImage).notSaved(),
        Row::choice(signaturePosition),
        Row::choice(signatureSize),
        Row::text(watermarkImage).notSaved(),
        Row{watermarkOpacity.key}.notSaved(),
        Row::flag(watermarkFullPage).notSaved(),
        Row::number(
            defaultTaxRate,
            {.kind = Kind::Rate, .decimals = TypedNumbers::mostDecimals, .most = 100, .isRequired = true}),
        Row::text(defaultTaxMode),
        Row::text(defaultInvoiceTitle).notSaved(),
        {.key = invoicePdfMetadataColumns.key, .read = detailColumns},
        definitions(customFieldDefs, SettingsService::readCustomFieldDefs),
        definitions(customerCustomFieldDefs, SettingsService::getCustomerCustomFieldDefs),
    };
    // clang-format off
    for (const Setting<bool> &flag : {
             // Switches on the settings screen work on values that were read with these rows, so
             // the setting of a new switch has to be added here.
             invoiceLeadingZeros, showTimeInPdf, hideInvoiceNumberByDefault,
             showTaxButtonInInvoicePage, showGstFields, showRoundOff,
             showAliasNameInPdf, fractionalQuantity, showTypeTag, allowDuplicateInvoiceItems, showPreviousBalance,
             showCustomerBusinessNameInPdf, showCustomerAddressInPdf, showCustomerPhoneInPdf,
             showCustomerEmailInPdf, showCustomerGstinInPdf,
             customerAgeEnabled, showCustomerAgeInPdf, customerDobEnabled, showCustomerDobInPdf,
             customerGenderEnabled, showCustomerGenderInPdf, shippingAddressEnabled, showShipToInPdf,
             showSlNoInPdf, showDescriptionInPdf, descriptionNewLineInPdf, showQuantity, showTaxColumn,
             showCgstSgst, showDiscount, customFieldsEnabled, customerCustomFieldsEnabled})
        all.append(Row::flag(flag));
    // clang-format on
    return all;
}

// Invoices in the trash count too: moving the only invoice there doesn't unlock the starting
// number.
void lockUsedNumbers(Database &db, SettingTexts &values) {
    if (InvoiceService::getTotalInvoiceCountIncludingTrashed(db) > 0)
        values.lock(SettingKey::invoiceStartingNumber);
}

} // namespace

// The list is built at the first call and then kept, so the reference stays valid for callers.
const QList<SettingRow> &rows() {
    static const QList<Row> all = allRows();
    return all;
}

SettingTexts read(Database &db, const QList<SettingRow> &which) {
    SettingTexts values(which, StoredSettings::all(db));
    lockUsedNumbers(db, values);
    return values;
}

// `values` is a copy, so the lock doesn't reach the caller's object. It has to be set before the
// values are written.
void store(Database &db, SettingTexts values) {
    lockUsedNumbers(db, values);
    values.store(db);
}

// `keys(true)` returns the keys whose value is true, in key order: {"a": true, "b": false} gives
// just "a". Unreadable text gives an empty list.
QStringList printedDetails(const QString &text) {
    using Columns = QMap<QString, bool>;
    return TextForm<Columns>::read(text).value_or(Columns()).keys(true);
}

// Starts from the known details, so keys that aren't among them are dropped. With details a and b,
// the list [b, x] gives a as false and b as true.
QString printedDetailsText(const QStringList &printed) {
    Json columns = Json::object();
    for (const ProductField &field : ProductFields::details())
        columns[field.key] = printed.contains(field.key);
    return JsonForm::toText(columns);
}

QList<CustomFieldDef> fieldDefs(const QString &text) {
    return TextForm<QList<CustomFieldDef>>::read(text).value_or(QList<CustomFieldDef>());
}

QString fieldDefsText(const QList<CustomFieldDef> &definitions) {
    return TextForm<QList<CustomFieldDef>>::write(definitions);
}

} // namespace InvoiceSettings
