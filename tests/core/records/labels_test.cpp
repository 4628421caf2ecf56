/*
 * Checks the English labels shown for texts kept in records, and which document titles are offered
 * for a current one. A stored text that a label function does not know gets that function's
 * default, so old or foreign values still show something.
 */
#include "core/records/labels.h"

namespace {

TEST(LabelsTest, StoredTextsHaveLabels) {
    // The label functions share one signature, so a single table can run them all. Each has its
    // own list: "UPI" is a payment method but reads "Other" as a refund method. Case matters, as
    // "credit note" falls back to "Invoice".
    const struct {
        QString (*label)(const AppLocalizations &, const QString &);
        const char *stored;
        const char *text;
    } cases[] = {{paymentMethodLabel, "UPI", "UPI"},
                 {paymentMethodLabel, "Bank Transfer", "Bank Transfer"},
                 {paymentMethodLabel, "Customer Credit", "Other"},
                 {refundMethodLabel, "Cash", "Cash"},
                 {refundMethodLabel, "UPI", "Other"},
                 {returnReasonLabel, "Quality issue", "Quality issue"},
                 {returnReasonLabel, "", "Other"},
                 {invoiceTypeLabel, "Credit Note", "Credit Note"},
                 {invoiceTypeLabel, "credit note", "Invoice"},
                 {quotationStatusLabel, "converted", "Converted"},
                 {quotationStatusLabel, "", "Draft"},
                 {genericSizeLabel, "xlarge", "Extra Large"},
                 {genericSizeLabel, "huge", "Large"}};

    for (const auto &[label, stored, text] : cases)
        EXPECT_EQ(label(lookupAppLocalizations("en"), stored), text) << stored;
}

TEST(LabelsTest, TitlesOfNotesStayWithThoseThatHaveThem) {
    const auto stored = [](const QString &current) {
        QStringList titles;
        for (const DocumentTitle &title : documentTitles(AppLocalizations::of(), current))
            titles.append(title.stored);
        return titles;
    };
    EXPECT_EQ(stored("").size(), 6);
    EXPECT_FALSE(stored("Cash Bill").contains("Debit Note"));
    // A document already called "Debit Note" keeps that title in its choices, at index 5, but is
    // not offered "Credit Note".
    EXPECT_EQ(stored("Debit Note").indexOf("Debit Note"), 5);
    EXPECT_FALSE(stored("Debit Note").contains("Credit Note"));
}

} // namespace
