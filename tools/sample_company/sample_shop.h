#pragma once

#include "core/records/invoice.h"
#include "core/records/purchases.h"
#include "sample_company.h"

#include <QHash>
#include <QRandomGenerator>

/// The shop while it is being written. Each function adds one kind of record.
class SampleShop {
public:
    SampleShop(Database &db, const SampleCompany &company);

    void addCompany();
    void addSuppliers();
    void addProducts();
    void addCustomers();
    void addDocuments();

private:
    enum class Story;

    void addDocument(int number);
    /// Writes a document and what becomes of it; `left` counts down to the last one.
    void tell(Story story, int left);
    void addPurchaseBill();
    void addCashEntry(int number);

    Invoice newDocument(const QString &type, const Customer &customer);
    Invoice newSale(const QString &type);
    /// Stores a sale and keeps it in mind for notes.
    void sell(const Invoice &sale);
    void pay(const Invoice &sale, double share, int daysLater = 0);
    void payWithCredit(const Invoice &sale);
    void quote();
    void sellQuoted();
    void takeBack();
    void chargeMore();
    QList<InvoiceItem> newItems(int count);
    InvoiceItem newItem(int place);
    int placeOf(const QString &productName) const;
    /// Notes what is sold, and what has to be bought soon.
    void countGoods(const QList<InvoiceItem> &items);

    int random(int below) { return int(m_random.bounded(below)); }

    /// True once in so many times.
    bool oneIn(int times) { return random(times) == 0; }

    template <class List>
    const auto &pick(const List &list) {
        return list[random(int(std::size(list)))];
    }

    QString id();

    Database &m_db;
    SampleCompany m_company;
    QRandomGenerator m_random;
    QList<Supplier> m_suppliers;
    QList<Product> m_products;
    /// Of each product, by its id.
    QHash<QString, int> m_places;
    QList<Customer> m_customers;
    /// Places of products that run out.
    QList<int> m_shortages;
    /// Sales of the last time without notes, and quotations nobody has bought yet.
    QList<Invoice> m_sales;
    QList<Invoice> m_quotations;
    /// Customers who have credit.
    QList<Customer> m_creditors;
    int m_exchanges = 0;
};
