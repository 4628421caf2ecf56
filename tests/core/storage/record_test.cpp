#include "core/records/customer.h"
#include "core/records/enumerations.h"
#include "core/text/app_date.h"
#include "support/test_database.h"

namespace {

/// A document with its customer inside, as the real ones have it.
struct Paper {
    QString id;
    Customer customer;
    TaxMode taxMode = TaxMode::global;
    std::optional<QDateTime> dueDate;
    int copies = 1;

    bool operator==(const Paper &) const = default;
};

} // namespace

// Closes the unnamed namespace first, because a specialization has to be declared in a namespace
// that encloses its template. The prefix keeps the customer's columns apart from the paper's own,
// such as customer_id from id.
template <>
inline constexpr auto
    recordTable<Paper> = table("papers", column("id", &Paper::id),
                               embedded("customer_", recordTable<Customer>, &Paper::customer),
                               column("tax_mode", &Paper::taxMode), column("due_date", &Paper::dueDate),
                               column("copies", &Paper::copies, Written::Once));

namespace {

class RecordTest : public testing::Test {
protected:
    RecordTest() {
        QStringList names;
        recordTable<Paper>.forEachColumn([&](const auto &column) { names.append(column.fullName()); });
        db->execute("CREATE TABLE papers (" + names.join(", ") + ")");
    }

    std::optional<Paper> stored() { return readRecord<Paper>(db->query("SELECT * FROM papers")); }

    TestDatabase db;
    // Clocks in much of Europe skip 2:30 on 29 March 2026, when summer time begins. In UTC that
    // time exists, so a detour through local time could show up as a shifted hour.
    Paper paper{"1",
                {.id = "c",
                 .name = "Shah & Söhne \"नमस्ते\"",
                 .shippingSameAsBilling = false,
                 .age = 41,
                 .customFields = {{"f1", "Route", "100% \"north\"\n"}}},
                TaxMode::perItem,
                QDateTime(QDate(2026, 3, 29), QTime(2, 30), Qt::UTC),
                3};
};

TEST_F(RecordTest, ComesBackAsItWasStored) {
    insertRecord(*db, paper);
    EXPECT_EQ(stored(), paper);
}

TEST_F(RecordTest, AnUpdateLeavesWhatIsWrittenOnce) {
    insertRecord(*db, paper);
    Paper changed = paper;
    changed.customer.name = "Shah";
    changed.dueDate.reset();
    changed.copies = 9;
    EXPECT_TRUE(updateRecord(*db, changed));
    // The update wrote the name and the empty date but left copies at the 3 from the insert, so
    // the expected record goes back to it.
    changed.copies = 3;
    EXPECT_EQ(stored(), changed);
    changed.id = "2";
    // No row has the id 2, and the update reports this by returning false instead of inserting
    // one.
    EXPECT_FALSE(updateRecord(*db, changed));
}

TEST_F(RecordTest, MissingAndDamagedValuesKeepTheirDefaults) {
    // The columns not named here are NULL. The label 5 isn't a text, and that one bad entry makes
    // the whole list of custom fields fall back to empty.
    db->run(
        "INSERT INTO papers (id, tax_mode, due_date, customer_custom_fields) VALUES ('1', 'odd', 'soon', ?)",
        R"([{"label": "Route"}, {"label": 5}])");
    EXPECT_EQ(stored(), Paper{.id = "1"});
}

} // namespace
