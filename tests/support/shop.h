#pragma once

#include "core/sales/invoice_service.h"
#include "core/sales/payments/payment_service.h"
#include "support/refusal.h"
#include "support/test_company.h"

/// A company that sells "tea" and "rice", 100 of each in stock, and the shortest way to its documents.
class Shop : public TestCompany {
public:
    Shop() {
        for (const char *product : {"tea", "rice"})
            insertRecord<Product>(*this, {.id = product, .name = product, .price = 10, .stock = 100});
    }

    int stock(const QString &product) {
        return *(*this)->value<int>("SELECT stock FROM products WHERE id = ?", product);
    }

    static InvoiceItem item(const QString &product, double quantity, double price = 10) {
        return {.product = {.id = product, .name = product, .price = price}, .quantity = quantity};
    }

    /// The next document, not stored yet; without lines it sells one tea for 100.
    Invoice document(const QString &type = "Invoice",
                     const QList<InvoiceItem> &items = {item("tea", 1, 100)}) {
        return {.id = InvoiceService::generateNextId(*this),
                .invoiceNumber = InvoiceService::generateNextInvoiceNumber(*this, type),
                .customer = {.id = "asha", .name = "Asha"},
                .items = items,
                .date = AppDate::now(),
                .type = type};
    }

    /// Takes back what the items say, of a document that is stored.
    Invoice creditNote(const Invoice &corrected, const QList<InvoiceItem> &items,
                       CreditSettlement settlement) {
        Invoice note = document("Credit Note", items);
        note.originalInvoiceId = corrected.id;
        note.originalInvoiceNumber = corrected.invoiceNumber;
        note.creditSettlement = settlement;
        return note;
    }

    Invoice stored(const Invoice &invoice) {
        InvoiceService::insertInvoice(*this, invoice);
        return reload(invoice);
    }

    Invoice reload(const Invoice &invoice) {
        return InvoiceService::getInvoiceById(*this, invoice.id).value();
    }

    InvoicePayment pay(const Invoice &invoice, double amount, const QString &method = "Cash") {
        return PaymentService::addPayment(
            *this, invoice, {.amount = amount, .date = AppDate::now().date(), .method = method});
    }
};
