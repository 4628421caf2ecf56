#include "core/customers/customer_service.h"
#include "core/exchange/product_csv.h"
#include "core/products/product_service.h"
#include "core/sales/invoice_service.h"
#include "core/storage/disk/files.h"
#include "core/storage/disk/folders.h"
#include "steps.h"
#include "support/platform_stand_in.h"
#include "ui/dialogs/exchange/record_exchange.h"
#include "ui/dialogs/sales/sharing.h"
#include "ui/invoices/exports/document_exports.h"
#include "ui/invoices/range_fields.h"
#include "ui/widgets/overlays/progress_dialog.h"

namespace {

using Steps = std::function<void(const PageWork &)>;

/// Over an empty page of the sample company.
std::function<QWidget *()> dialog(Steps steps) {
    return [steps] {
        fillShop();
        return after(windowWith([] { return new QWidget; }), [steps](QWidget &window) {
            auto *platform = new PlatformStandIn;
            platform->setParent(&window);
            // This is the path that `preview` writes to; the two have to stay the same.
            platform->choices = {{FileChoice::Result::Chosen, Folders::documents() + "/import.csv"}};
            steps({pageIn(window), new ActionGuard(&window), [] {}});
        });
    };
}

// Picks an invoice that has a due date and more than 1 still owed, so a remainder of 0.40 from
// rounding doesn't count.
Invoice unpaidInvoice() {
    QList<Invoice> all;
    onDatabase([&](Database &db) { all = InvoiceService::getInvoicesForExport(db, {"Invoice"}); });
    return *std::ranges::find_if(
        all, [](const Invoice &invoice) { return invoice.outstandingBalance() > 1 && invoice.dueDate; });
}

// Shows an import that mixes good and bad rows. The file has to be written before the button is
// pressed, because pressing it leads to the file being read.
void preview(const PageWork &work) {
    onDatabase([](Database &db) {
        ProductCsv::Catalogue known = ProductCsv::read(db, {});
        known.rows.resize(3);
        // Three known products come first, then three typed lines: a new name with a number, a
        // line with an empty first field, and a name with markup characters that has a word where
        // the others have a number.
        Files::write(Folders::documents() + "/import.csv",
                     ProductCsv::file(known) + "\nNew,,,12\n,,,1\nTea & <b>,,,free");
    });
    ProductExchange::importCsv(work, {});
    press(*work.page, Texts::of().customerMgmtChooseFileButton());
}

void backwardDates(const PageWork &work) {
    DocumentExports::askForCsv(work, "Invoice", "dd MMM yyyy");
    // The cast isn't checked at run time, so the first range found in this dialog must be the one
    // for dates.
    auto *dates = static_cast<DateRangeFields *>(work.page->findChild<RangeFields *>());
    // The range starts on the 20th and ends on the 2nd of the same month.
    dates->setRange(QDate(2026, 11, 20), QDate(2026, 11, 2));
    // Announces the change by hand, so that whatever listens to the fields looks at the new range.
    Q_EMIT dates->changed();
}

// The choice by number is pressed before the range is filled in, and the count is asked for last,
// so that it covers 10 to 20.
void countedNumbers(const PageWork &work) {
    DocumentExports::askForPdfs(work, "Invoice");
    press(*work.page, Texts::of().invoiceMgmtByInvoiceNumberLabel());
    static_cast<NumberRangeFields *>(work.page->findChildren<RangeFields *>().last())->setRange(10, 20);
    press(*work.page, Texts::of().invoiceMgmtCheckCountLabel());
}

// Passes an empty type where `countedNumbers` passes "Invoice", and counts without narrowing the
// range first.
void tooMany(const PageWork &work) {
    DocumentExports::askForPdfs(work, {});
    press(*work.page, Texts::of().invoiceMgmtCheckCountLabel());
}

// Stops at 31 of 80, a little under two fifths of the bar; no work runs behind it.
void progress(const PageWork &work) {
    auto *shown = new ProgressDialog(work.page, Texts::of().invoiceMgmtCreatingZipLabel(),
                                     Texts::of().invoiceMgmtProcessingPdfsMessage(80), 80);
    shown->setDone(31);
    shown->open();
}

} // namespace

QList<Picture> exchangePictures() {
    // Gives each picture of this list a small version too and leaves the size at its default.
    const auto picture = [](const char *name, Steps steps) {
        return Picture{.name = name, .build = dialog(steps), .alsoSmall = true};
    };
    return {
        picture("exchange-product-help", [](const PageWork &work) { ProductExchange::importCsv(work, {}); }),
        picture("exchange-customer-help", CustomerExchange::importCsv),
        picture("exchange-preview", preview),
        picture("exchange-csv", backwardDates),
        picture("exchange-pdfs-counted", countedNumbers),
        picture("exchange-pdfs-too-many", tooMany),
        picture("exchange-pdfs-ticked",
                [](const PageWork &work) {
                    DocumentExports::tickedAsPdfs(work, {{}, {}});
                }),
        picture("exchange-progress", progress),
        picture("exchange-share",
                [](const PageWork &work) { WhatsAppShareService::share(work.page, unpaidInvoice()); }),
        picture("exchange-reminder",
                [](const PageWork &work) { PaymentReminder::show(work.page, unpaidInvoice()); })};
}
