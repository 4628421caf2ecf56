/*
 * Builds the row with the bank account and the UPI payment code. The code starts as the link from
 * upiLink, which libqrencode turns into modules; these become one vector path that is painted at
 * the wanted size. A document without a UPI id, or with a link that can't be encoded, gets no code
 * section, and without an account either the whole row is empty.
 */
#include "documents/sales/payment.h"

#include "documents/paper_colors.h"

#include <QPainterPath>
#include <QUrl>

#include <qrencode.h>

using namespace Kit;

namespace {

// Characters in kept pass unescaped, along with the letters, digits and -._~ that
// toPercentEncoding leaves alone. The result is plain ASCII, so Latin-1 loses nothing.
QString encoded(const QString &text, const QByteArray &kept) {
    return QString::fromLatin1(QUrl::toPercentEncoding(text, kept));
}

/// Nothing for a text that is too long for any code.
Block qrCode(const QString &text, qreal size) {
    const QByteArray bytes = text.toUtf8();
    // The version 0 lets the library choose the smallest code that holds the data at level M. It
    // returns null when it can't make one. The pointer frees the code with QRcode_free on each way
    // out.
    const std::unique_ptr<QRcode, decltype(&QRcode_free)> code(
        QRcode_encodeData(int(bytes.size()), reinterpret_cast<const uchar *>(bytes.constData()), 0,
                          QR_ECLEVEL_M),
        QRcode_free);
    if (!code)
        return {};
    // One path, and one rectangle for neighbours: viewers show white lines between separate squares.
    QPainterPath dark;
    dark.setFillRule(Qt::WindingFill);
    // Modules lie row by row, one byte each, and the lowest bit says whether one is dark. The test
    // of x comes first, since the inner loop below runs x up to the width and must stop there
    // without reading the next row.
    const auto isDark = [&code](int x, int y) {
        return x < code->width && (code->data[y * code->width + x] & 1);
    };
    for (int y = 0; y < code->width; ++y)
        for (int x = 0; x < code->width; ++x)
            if (const int start = x; isDark(x, y)) {
                // Runs to the end of the dark stretch. With modules 2, 3 and 4 dark, x stops at 5
                // and the rectangle starts at 2 with a width of 3. The for loop then goes on at 6,
                // which misses nothing, as 5 was just found light.
                while (isDark(x, y))
                    ++x;
                dark.addRect(start, y, x - start, 1);
            }
    // Painting happens after this function has returned and the code is freed, so the lambda owns
    // the path and the number of modules. The path is in units of one module, and the scaling fits
    // it to the area.
    return painted({size, size}, [dark, modules = code->width](QPainter &painter, const QRectF &area) {
        painter.translate(area.topLeft());
        painter.scale(area.width() / modules, area.height() / modules);
        painter.fillPath(dark, Qt::black);
    });
}

BoxLook frame(const PaymentLook &look) {
    return {.padding = padding(look.sectionPadding, look.sectionPadding),
            .edges = Edges::all({0.5, look.accent}),
            .radius = 4};
}

TextStyle heading(const PaymentLook &look) {
    return {.size = look.headingSize * look.scale, .color = look.accent, .bold = true};
}

Block bankDetails(const BankAccount &account, const PaymentLook &look) {
    const std::pair<QString, QString> entries[] = {{"Account Name", account.label},
                                                   {"Bank", account.bankName},
                                                   {"Account No.", account.accountNumber},
                                                   {account.codeLabel, account.ifscCode},
                                                   {"IBAN", account.iban}};
    const qreal size = look.bankSize * look.scale;
    QList<Block> lines{text("Bank Account Details", heading(look)), gap(5)};
    // Entries without a value are left out with their labels, except the account number, whose
    // line is always there.
    for (const auto &[label, value] : entries)
        if (!value.isEmpty() || label == "Account No.")
            lines += {text({{label + ": ", {.size = size, .color = PaperColor::label}},
                            {value, {.size = size, .bold = true}}}),
                      gap(2)};
    return box(frame(look), column(lines));
}

Block upiSection(const DocumentContext &document, const PaymentLook &look) {
    // An empty id and a failed code both end as an empty Block, so one test covers them.
    const Block code = document.upiId.isEmpty() ? Block() : qrCode(upiLink(document), look.qrSize);
    if (!code)
        return {};
    const QString amount =
        document.invoice.currencyCode.toUpper() + ' ' + document.plainMoney(document.balance);
    const qreal size = look.upiSize * look.scale;
    return box(frame(look),
               column({text("Pay via UPI", heading(look)), gap(4), code, gap(4),
                       text(document.upiId, {.size = size, .color = PaperColor::detail}, Align::Center),
                       text(amount, {.size = size, .color = look.accent, .bold = true}, Align::Center)},
                      Across::Center));
}

} // namespace

// The payee's id keeps its @, but the other texts have it escaped. Escaping also keeps a name from
// breaking the link: "A & B" becomes A%20%26%20B, so its & can't start a new parameter. Without a
// document number, trimming leaves "Invoice" with no space at its end.
QString upiLink(const DocumentContext &document) {
    const QByteArray asTheyAre = "!*'()";
    return "upi://pay?pa=" + encoded(document.upiId, asTheyAre + '@') +
           "&pn=" + encoded(document.company.name, asTheyAre) +
           "&am=" + Numbers::toFixed(document.balance, 2) + "&cu=" + document.invoice.currencyCode.toUpper() +
           "&tn=" + encoded(("Invoice " + document.number.value_or(QString())).trimmed(), asTheyAre);
}

Block buildBankUpiRow(const DocumentContext &document, const PaymentLook &look) {
    const Block upi = upiSection(document, look);
    if (!document.bankAccount && !upi)
        return {};
    // With a payment code alone, an empty box stands in for the account, so the row has the same
    // two places in either case.
    const Block bank = document.bankAccount ? bankDetails(*document.bankAccount, look) : box({}, {});
    return row({.spread = Spread::End, .gap = look.gap}, {bank, upi});
}
