#include "core/customers/customer_service.h"
#include "core/products/product_service.h"
#include "support/company_page.h"
#include "support/files.h"
#include "support/platform_stand_in.h"
#include "ui/dialogs/exchange/record_exchange.h"

#include <QTemporaryDir>

namespace {

// One customer with phone 1 is stored for later imports to collide with. The path is built from
// the folder and the work from the guard, so these members must keep their order of declaration.
// The reload callback only counts.
class RecordExchangeTest : public CompanyPage {
protected:
    RecordExchangeTest() {
        platform.choices = {{FileChoice::Result::Chosen, path}};
        inDatabase([](Database &db) {
            CustomerService::insertCustomer(db, {.id = "1", .name = "Old", .phone = "1"});
        });
    }

    // The file is written first because "Choose File" is answered at once with its path. On return
    // the preview or an error is showing.
    void chooseCustomers(const QByteArray &file) {
        writeFile(path, file);
        CustomerExchange::importCsv(work);
        finish();
        press("Choose File");
    }

    // Sorted, so that comparisons do not depend on the order in which the database returns the
    // customers.
    QStringList names() {
        QStringList all;
        for (const Customer &customer : inDatabase(&CustomerService::getAllCustomers))
            all.append(customer.name);
        all.sort();
        return all;
    }

    PlatformStandIn platform;
    QTemporaryDir folder;
    const QString path = folder.filePath("file");
    ActionGuard guard;
    int reloads = 0;
    const PageWork work{&page, &guard, [this] { ++reloads; }};
    const User admin{.id = "user-001", .userType = "admin"};
};

TEST_F(RecordExchangeTest, ThePreviewAsksAboutWhatExists) {
    chooseCustomers("name,phone\nRenamed,1");
    EXPECT_TRUE(shows(page, "Replaces Old"));
    // The only row matches the stored phone 1 and counts for nothing until the user decides, so
    // there is nothing to import.
    EXPECT_FALSE(findButton(page, "Import 0")->isEnabled());
    press("Cancel");
    chooseCustomers("name,phone\nRenamed,1\nNew,2");
    // Overwriting adds the colliding row to the new one, hence 2. Old is replaced by Renamed, not
    // kept beside it.
    press("Overwrite All");
    press("Import 2");
    EXPECT_EQ(names(), (QStringList{"New", "Renamed"}));
    EXPECT_EQ(messages(), QStringList{"Imported 2 customers successfully!"});
    // Only the finished import reloads; the cancelled one does not.
    EXPECT_EQ(reloads, 1);
}

TEST_F(RecordExchangeTest, AFailedImportLeavesNothing) {
    QByteArray file = "name,price";
    for (int row = 0; row < 120; ++row)
        file += "\nitem" + QByteArray::number(row) + ",1";
    writeFile(path, file);
    inDatabase([](Database &db) {
        // The rows run from item0 to item119, so the very last insert fails. ABORT undoes just
        // that one statement, so a count of 0 means that the import itself takes back the 119
        // before it.
        db.run("CREATE TRIGGER full BEFORE INSERT ON products WHEN new.name = 'item119' "
               "BEGIN SELECT RAISE(ABORT, 'disk is full'); END");
    });
    ProductExchange::importCsv(work, admin);
    press("Choose File");
    press("Import 120");
    EXPECT_TRUE(messages().join("").startsWith("Import error: "));
    EXPECT_EQ(inDatabase(&ProductService::getTotalProductCount), 0);

    // The byte 0x89 cannot begin a character in UTF-8, so the text is refused while reading. The
    // guard must be released after a failure, or later actions would stay blocked.
    chooseCustomers("\x89PNG");
    EXPECT_TRUE(messages().join("").startsWith("Error reading CSV: "));
    EXPECT_FALSE(guard.isActive());
}

TEST_F(RecordExchangeTest, OnlyAStoredAdministratorPrintsTheListOrDeletesAll) {
    // Claims to be an administrator, but no such user is stored. The confirmation still opens for
    // him; the refusal comes after it, and neither a file nor a deletion results.
    const User pretender{.id = "nobody", .userType = "admin"};
    CustomerExchange::exportPdf(work, pretender, CustomerService::getAllCustomers);
    finish();
    CustomerExchange::confirmDeleteAll(work, pretender);
    finish();
    press("Delete All");
    EXPECT_EQ(names().size(), 1);
    EXPECT_FALSE(QFile::exists(path));

    CustomerExchange::exportPdf(work, admin, CustomerService::getAllCustomers);
    finish();
    EXPECT_TRUE(readFile(path).startsWith("%PDF"));
    CustomerExchange::confirmDeleteAll(work, admin);
    finish();
    press("Delete All");
    EXPECT_EQ(names().size(), 0);
}

} // namespace
