/*
 * Builds the columns of the customer table, each with a title, its share of the width and a
 * function that makes a cell from a customer. These functions keep the row numbering and the
 * pointer to the balances, and use them only when a cell is made. Amounts that arrive later
 * therefore show up once the table makes its cells again, without new columns. The balances
 * pointed to must outlive the columns.
 */
#include "ui/customers/customer_columns.h"

#include "core/text/amount_format.h"

namespace {

constexpr int numberWidth = 56;
/// Wide enough for the 15 characters of a GSTIN.
constexpr int taxNumberWidth = 148;

/// Gives a name the same colour on every computer; qHash() doesn't guarantee that.
Tone toneOf(const QString &name) {
    // The order and number of tones are part of the result: changing either gives many names
    // another colour.
    constexpr Tone tones[] = {Tone::Blue, Tone::Green, Tone::Amber, Tone::Red, Tone::Grey};
    // For "AB" the hash is 31 * 65 + 66 = 2081, and 2081 % 5 = 1 picks Green. An empty name keeps
    // 0 and gets Blue. Long names overflow, which for an unsigned number just wraps around.
    quint32 hash = 0;
    for (const QChar letter : name)
        hash = 31 * hash + letter.unicode();
    return tones[hash % std::size(tones)];
}

TableCell nameCell(const Customer &customer) {
    // Many share their first name.
    constexpr qreal leastName = 96;
    TableCell cell = TableCell::named(customer.name, customer.businessName);
    cell.lines.first().first().least = leastName;
    return cell.after(Marks::circle(Marks::initials(customer.name), toneOf(customer.name)));
}

// Keeps two cases apart: blank means that the amounts aren't loaded yet, a dash that they are and
// the customer owes nothing.
TableCell owedCell(const std::optional<CustomerBalances> &balances, const QString &id) {
    if (!balances)
        return {};
    if (!balances->amounts.isOwing(id))
        return Marks::textOrDash({});
    // The symbol comes from the balances themselves, so it fits the amount even while another
    // currency is being loaded.
    const QString symbol = SupportedCurrencies::fromCode(balances->currency).symbol;
    return Marks::amount(AmountFormat::withSymbol(symbol, balances->amounts.of(id)), Tone::Red);
}

} // namespace

QList<CustomerColumn> customerColumns(const QString &taxWord, std::function<int(int)> number,
                                      const std::optional<CustomerBalances> *balances) {
    const AppLocalizations &texts = AppLocalizations::of();
    // The inner function copies the member pointer and the shade, since it is called long after
    // this one has returned.
    const auto text = [](QString Customer::*member, Shade shade = {}) {
        return [=](const Customer &customer) { return Marks::textOrDash(customer.*member, shade); };
    };
    const auto numberCell = [number](const Customer &, int row) {
        return Marks::box(QString::number(number(row)));
    };
    // The screen remembers hidden columns by their index in this list, so the order must be the
    // same on every call.
    return {
        {{},
         {.title = texts.customerMgmtColSlNo(),
          .width = numberWidth,
          .cell = numberCell,
          .alignment = Qt::AlignHCenter}},
        {{}, {.title = texts.customerMgmtColNameBusiness(), .share = 4, .cell = nameCell}},
        {texts.fieldPhoneLabel(),
         {.title = texts.customerMgmtColPhone(),
          .share = 2,
          .cell = [](const Customer &customer) { return Marks::textOrDash(customer.phone).uncut(); }}},
        {texts.fieldEmailLabel(),
         {.title = texts.customerMgmtColEmail(), .share = 3, .cell = text(&Customer::email)}},
        {texts.customerMgmtTaxVatNoColumnLabel(taxWord),
         {.title = texts.customerMgmtColTaxVatNo(taxWord.toUpper()),
          .width = taxNumberWidth,
          .share = 2,
          .cell = text(&Customer::gstin)}},
        {texts.fieldAddressLabel(),
         {.title = texts.customerMgmtColAddress(),
          .share = 3,
          .cell = text(&Customer::address, &QvPalette::mutedText)}},
        {texts.invoiceMgmtColOutstanding(),
         {.title = texts.invoiceMgmtColOutstanding().toUpper(),
          .share = 2,
          .cell = [balances](const Customer &customer) { return owedCell(*balances, customer.id); },
          .alignment = Qt::AlignRight}},
    };
}
