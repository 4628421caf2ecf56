/*
 * Table tests for lookups that take a stored choice and settle what is printed: the invoice
 * template for a paper size, the text scale of a section, and the tax labels for a country. Input
 * that a lookup does not recognise ends in a fallback and not in an error.
 */
#include "core/records/enumerations.h"

namespace {

TEST(EnumerationsTest, EveryPaperGetsATemplateThatFits) {
    using enum InvoiceTemplate;
    // A template that suits the paper stays, as executive does on A4. Others are swapped: compact
    // becomes classic on A4, minimal becomes compact on A6, and both thermal widths end in
    // thermal.
    const struct {
        InvoiceTemplate chosen;
        PageSize pageSize;
        InvoiceTemplate printed;
    } cases[] = {{executive, PageSize::a4, executive},   {compact, PageSize::a4, classic},
                 {modern, PageSize::a5, gridClassic},    {gridClassic, PageSize::a6, gridClassic},
                 {minimal, PageSize::a6, compact},       {gridClassic, PageSize::thermal80, thermal},
                 {classic, PageSize::thermal58, thermal}};

    for (const auto &[chosen, pageSize, printed] : cases)
        EXPECT_EQ(effectiveInvoiceTemplateForPageSize(chosen, pageSize), printed)
            << qPrintable(toStoredText(pageSize));
}

TEST(EnumerationsTest, ASectionWithoutASizeFollowsTheDocument) {
    EXPECT_EQ(pdfSectionScale("", 1.2), 1.2);
    // Size names are matched with their case, so "XLARGE" is unknown and the document's 1.2
    // applies.
    EXPECT_EQ(pdfSectionScale("XLARGE", 1.2), 1.2);
    EXPECT_EQ(pdfSectionScale("small", 1.2), 0.9);
}

TEST(EnumerationsTest, NumbersAreCalledByCountry) {
    // The country check ignores case but not a trailing space.
    const struct {
        const char *country;
        bool india;
        const char *tax;
        const char *pan;
    } cases[] = {{"", true, "GSTIN", "PAN"},
                 {"India", true, "GSTIN", "PAN"},
                 {"INDIA", true, "Tax/VAT No", "TIN"},
                 {"India ", false, "Tax/VAT No", "TIN"},
                 {"Nepal", false, "VAT Registration Number", "PAN"}};

    for (const auto &[country, india, tax, pan] : cases) {
        EXPECT_EQ(isIndiaCountry(country), india) << country;
        EXPECT_EQ(taxLabel(country), tax) << country;
        EXPECT_EQ(panLabel(country), pan) << country;
    }
}

} // namespace
