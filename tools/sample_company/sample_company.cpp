#include "sample_company.h"

#include "core/text/app_date.h"
#include "sample_shop.h"

#include <QUuid>

namespace {

/// The services give rows random ids; nothing refers to those of these tables.
void numberRows(Database &db) {
    for (const char *table :
         {"invoice_payments", "customer_credits", "refunds", "stock_transactions", "supplier_payments"})
        db.run(QString("UPDATE %1 SET id = PRINTF('%s-%08d', '%1', rowid)").arg(table));
    db.run("UPDATE cash_ledger SET id = entry_type WHERE entry_type = 'opening'");
}

} // namespace

SampleShop::SampleShop(Database &db, const SampleCompany &company)
    : m_db(db), m_company(company), m_random(company.seed) {}

QString SampleShop::id() {
    quint32 words[4];
    m_random.fillRange(words);
    const QByteArray bytes(reinterpret_cast<const char *>(words), sizeof words);
    return QUuid::fromRfc4122(bytes).toString(QUuid::WithoutBraces);
}

void fillSampleCompany(Database &db, const SampleCompany &company) {
    SampleShop shop(db, company);
    AppDate::setNow(company.now);
    db.transaction([&] {
        shop.addCompany();
        shop.addSuppliers();
        shop.addProducts();
        shop.addCustomers();
    });
    // Three years of a shop are written at once: what a look at all documents costs would add up.
    for (const QString column : {"original_invoice_id", "converted_to_invoice_id"})
        db.execute(QString("CREATE INDEX filling_%1 ON invoices (%1)").arg(column));
    shop.addDocuments();
    for (const QString column : {"original_invoice_id", "converted_to_invoice_id"})
        db.execute("DROP INDEX filling_" + column);
    db.transaction([&] { numberRows(db); });
    AppDate::setNow(company.now);
}
