/*
 * Pins down what a newly created company file contains: the number of tables and indexes, the
 * schema version and the first rows. A change to the schema or to the starting data has to be
 * matched here.
 */
#include "core/storage/schema.h"
#include "support/test_company.h"

namespace {

TEST(NewCompanyFile, HasItsTablesAndFirstRows) {
    TestCompany company;
    EXPECT_EQ(company->value<int>("SELECT count(*) FROM sqlite_master WHERE type = 'table' "
                                  "AND name NOT LIKE 'sqlite_%'"),
              21);
    EXPECT_EQ(company->value<int>("SELECT count(*) FROM sqlite_master WHERE name LIKE 'idx_%'"), 33);
    EXPECT_EQ(company->value<int>("PRAGMA user_version"), 62);
    // Joining with || gives NULL as soon as one part is NULL, so this also shows that an unset
    // column holds an empty text instead.
    EXPECT_EQ(company->values<QString>("SELECT name || '|' || pan_number || '|' || country || '|' || id "
                                       "FROM company_info"),
              QStringList("Your Company Name||India|1"));
    EXPECT_EQ(company->values<QString>("SELECT key || '=' || value FROM settings ORDER BY rowid"),
              QStringList({"invoice_template=classic", "currency=INR", "credit_note_prefix=CN-",
                           "debit_note_prefix=DN-"}));
    EXPECT_EQ(company->values<QString>("SELECT password FROM users WHERE username = 'admin' "
                                       "AND salt IS NULL AND password_changed = 0"),
              QStringList(""));
}

} // namespace
