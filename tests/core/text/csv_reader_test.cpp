/*
 * Checks that readCsv splits bytes into rows of text cells without turning them into numbers, and
 * that it throws for bytes that are not UTF-8 text.
 */
#include "core/text/csv_reader.h"

namespace {

TEST(CsvReaderTest, KeepsEveryCellAsItIsWritten) {
    // An empty line gives a row with one empty cell, and a quote that never closes stays in its
    // cell as text.
    const std::pair<QByteArray, QList<QStringList>> cases[] = {
        {"", {}},
        {"\xEF\xBB\xBF", {}},
        {"\xEF\xBB\xBF\"a\",007,+91\n", {{"a", "007", "+91"}}},
        {"a,\n\nb", {{"a", ""}, {""}, {"b"}}},
        {"\"a \"\"b\"\", c\",\"x\ny\"\r\nz", {{"a \"b\", c", "x\ny\r"}, {"z"}}},
        {"5\" nail,b", {{"5\" nail", "b"}}},
        {"a,\"3 inch\nb,c", {{"a", "\"3 inch"}, {"b", "c"}}},
        {"\"\"", {{""}}},
        {"चावल,é", {{"चावल", "é"}}}};
    for (const auto &[file, rows] : cases)
        EXPECT_EQ(readCsv(file, 10).rows, rows) << file.constData();
}

TEST(CsvReaderTest, RefusesWhatIsNoUtf8) {
    // The length 4 keeps the zero bytes, at which a plain literal would be cut.
    for (const QByteArray &file : {QByteArray("caf\xE9,1"), QByteArray("\x89PNG\r\n"),
                                   QByteArray("cut \xE0\xA4"), QByteArray("n\0a\0", 4)})
        EXPECT_THROW(readCsv(file, 10), std::runtime_error) << file.toHex().constData();
}

} // namespace
