/*
 * Builds the sales documents that the receipt and PDF tests start from. bill() gives the plain
 * one, and fullBill() extends it with the details that make optional parts of a paper appear.
 * Tests change the result further, and their expected sums depend on the figures here, so a new
 * price or rate breaks many of them.
 */
#pragma once

#include "documents/sales/document_context.h"

inline InvoiceItem item(const QString &name, double price, double quantity) {
    InvoiceItem item;
    item.product.name = name;
    item.product.price = price;
    item.product.taxRate = 18;
    item.quantity = quantity;
    return item;
}

/// One line of 2 x 500 with 18% tax.
inline SalesDocument bill() {
    SalesDocument document;
    // emplace() creates the company, and fullBill() relies on that when it dereferences
    // companyInfo.
    document.settings.companyInfo.emplace().name = "Sunrise Traders & Co";
    Invoice &invoice = document.invoice;
    invoice.id = "00000042";
    invoice.invoiceNumber = "00000007";
    invoice.type = "Invoice";
    invoice.date = *AppDate::parse("2026-03-05T16:07:00");
    invoice.customer.name = "Asha";
    // The invoice holds its rate as a fraction, whereas the product's 18 is in percent.
    invoice.taxRate = 0.18;
    invoice.items = {item("Shirt", 500, 2)};
    return document;
}

inline void pay(Invoice &invoice, double amount) {
    // The list is cut to one payment, so a second call replaces the amount instead of adding to
    // it.
    invoice.payments.resize(1);
    invoice.payments[0].amountPaid = amount;
}

/// With contacts, a split tax, an old balance, a payment and notes.
inline SalesDocument fullBill(InvoiceTemplate layout, PageSize size) {
    SalesDocument document = bill();
    PdfGenerationSettings &settings = document.settings;
    settings.invoiceTemplate = layout;
    settings.pageSize = size;
    settings.showCgstSgst = settings.showRoundOff = settings.showPreviousBalance = true;
    settings.showTotalQuantity = settings.showAliasNameInPdf = true;
    settings.thankYouNote = "Come again";
    CompanyInfo &company = *settings.companyInfo;
    company.address = "12 Main St\nDelhi";
    company.phone = "111";
    company.email = "shop@sunrise.example";
    company.website = "sunrise.example";
    company.gstin = "07AB";
    document.previousBalance = 20.4;
    Invoice &invoice = document.invoice;
    invoice.customer.phone = "555";
    invoice.notes = "Fragile";
    invoice.items.append(item("Rice", 40, 2.5));
    // The reference is taken after append(), which may move the items. The line comes to 40 x 2.5
    // = 100, less 10%, so 90.
    InvoiceItem &rice = invoice.items.last();
    rice.product.aliasName = "Chawal";
    rice.product.hsncode = "1006";
    rice.unit = "kg";
    rice.discount = 10;
    rice.discountIsPercent = true;
    // The bill is 1090 plus 196.20 tax, and with the old 20.40 it comes to 1306.60. This payment
    // leaves 1020.40.
    pay(invoice, 286.2);
    return document;
}
