/*
 * Gives the product and customer lists their CSV import, CSV and PDF export, and the deletion of
 * all customers. An export goes through exportFile: a database job reads the records and returns a
 * function that holds them, and saveFile later calls that function to make the bytes. An import
 * fills a CsvImport with texts, format and check and hands it to the shared importCsv. The PDF
 * exports and the deletion check for an administrator inside the database job, ahead of the
 * reading or deleting that the check protects.
 */
#include "ui/dialogs/exchange/record_exchange.h"

#include "core/accounts/user_administration.h"
#include "core/company/settings_service.h"
#include "core/customers/customer_service.h"
#include "core/exchange/customer_csv.h"
#include "core/exchange/product_csv.h"
#include "core/products/product_service.h"
#include "documents/record_lists.h"
#include "ui/dialogs/exchange/import_flow.h"
#include "ui/session/save_file.h"
#include "ui/widgets/overlays/choice_dialog.h"

namespace {

using Texts = AppLocalizations;

// Product and customer exports share these settings, so callers give just the dialog title and the
// suggested name. The message functions look up their text when they run, not when the export
// starts.
FileToSave csv(const QString &title, const QString &name) {
    return {.title = title,
            .suggestedName = name,
            .extension = "csv",
            .savedMessage = [](const QString &) { return Texts::of().customerMgmtCsvExportedMessage(); },
            .green = true,
            .failedMessage =
                [](const QString &reason) { return Texts::of().customerMgmtCsvExportErrorMessage(reason); }};
}

FileToSave pdf(const QString &title, const QString &name) {
    return {.title = title,
            .suggestedName = name,
            .extension = "pdf",
            .savedMessage = [](const QString &) { return Texts::of().customerMgmtPdfExportedMessage(); },
            .green = true,
            .failedMessage =
                [](const QString &reason) { return Texts::of().customerMgmtPdfExportErrorMessage(reason); }};
}

/// `read` returns a function that makes the file's content on a background thread. The page shows that it is
/// busy until the file is written.
void exportFile(const PageWork &work, const FileToSave &file,
                std::function<std::function<QByteArray()>(Database &)> read) {
    // start() gives an empty token while another action holds the guard of this page, and then the
    // call ends without reading anything.
    if (const ActionGuard::Token token = work.guard->start())
        ask(
            work.page, std::move(read),
            [page = work.page, file, token](const std::function<QByteArray()> &bytes) {
                // The token is captured although the function doesn't use it: the guard stays
                // taken for as long as saveFile keeps this function. Without the capture, the page
                // would be free again while the file is still being written.
                saveFile(page, file, [bytes, token] { return bytes(); });
            },
            [page = work.page, file](const Failure &failure) {
                // A failed read is reported with the same message as a failed write, so the user
                // sees one kind of export error.
                AppError::show(page, file.failedMessage(failure.text));
            });
}

} // namespace

void ProductExchange::importCsv(const PageWork &work, const User &user) {
    // The leading :: below names the shared function of import_flow.h, not this namespace's own
    // importCsv.
    const Texts &texts = Texts::of();
    ::importCsv(work, {.title = texts.productMgmtImportProductsCsvTitle(),
                       .chooseTitle = texts.productMgmtSelectCsvDialogTitle(),
                       .progressTitle = texts.productMgmtImportingTitle(),
                       .duplicatesNote = texts.productMgmtCsvDuplicateNote(),
                       .skippedNote = texts.productMgmtCsvMissingRequiredNote(),
                       .duplicatesHeading = texts.productMgmtDuplicatesMatchedByNameLabel(),
                       .willImport = &Texts::productMgmtWillImportMessage<int>,
                       .imported = &Texts::productMgmtImportedMessage<int>,
                       .sampleName = "products_sample.csv",
                       .sampleFile = ProductCsv::sampleFile,
                       .format = ProductCsv::format(),
                       .check = [id = user.id](Database &db, const CsvTable &table) {
                           // CsvImport::check has room for the database and the table, so the
                           // user's id is bound here. CustomerCsv::check needs no such wrapper.
                           return ProductCsv::check(db, table, id);
                       }});
}

void ProductExchange::exportCsv(const PageWork &work, const User &user) {
    exportFile(work, csv(Texts::of().productMgmtSaveProductsCsvDialogTitle(), "products.csv"),
               [id = user.id](Database &db) {
                   // The catalogue is read while the Database is at hand and moves into the
                   // returned function by value. Building the file therefore needs no database.
                   return [catalogue = ProductCsv::read(db, id)] { return ProductCsv::file(catalogue); };
               });
}

void ProductExchange::exportPdf(const PageWork &work, const User &user, const QList<Product> &shown) {
    const Texts &texts = Texts::of();
    // Copies work, the shown products and the id, because a button of the dialog can call this
    // after exportPdf has returned.
    const auto save = [=, &texts, id = user.id](bool all) {
        exportFile(work, pdf(texts.productMgmtSaveProductsPdfDialogTitle(), "products.pdf"),
                   [all, shown, id](Database &db) {
                       // Its result isn't used, so it can stop the job just by throwing. It has to
                       // come before the products are read.
                       UserAdministration::requireAdmin(db, id);
                       // For the current page, the products are those the caller passed and aren't
                       // read again; for all, they are read now. The separator is read here too,
                       // because the returned function has no Database.
                       return [products = all ? ProductService::getAllProducts(db) : shown,
                               separator = SettingsService::getSetting(db, SettingKey::amountSeparator)] {
                           return productListDocument(products, separator).toPdf();
                       };
                   });
    };
    // The count serves the question alone, for example 20 products shown and 135 in all. Choosing
    // all reads the products anew, so the document can differ from the count if products were
    // added meanwhile. Cancel has no action, so nothing is exported.
    work.read(&ProductService::getTotalProductCount, [=, &texts](int allCount) {
        askToChoose(work.page, texts.productMgmtExportToPdfTitle(),
                    texts.productMgmtExportPdfChoiceMessage(shown.size(), allCount),
                    {{Button::Kind::Outlined, texts.commonCancelLabel()},
                     {Button::Kind::Outlined, texts.productMgmtCurrentPageLabel(), [save] { save(false); }},
                     {Button::Kind::Filled, texts.productMgmtAllProductsLabel(), [save] { save(true); }}});
    });
}

void CustomerExchange::importCsv(const PageWork &work) {
    // The format of a customer file depends on the field settings, so they must be loaded before
    // the CsvImport can be filled in.
    work.read([](Database &db) { return CustomerFieldSettings::load(db); },
              [work](const CustomerFieldSettings &settings) {
                  const Texts &texts = Texts::of();
                  ::importCsv(work, {.title = texts.customerMgmtImportCsvDialogTitle(),
                                     .chooseTitle = texts.customerMgmtSelectCsvDialogTitle(),
                                     .progressTitle = texts.customerMgmtImportingTitle(),
                                     .duplicatesNote = texts.customerMgmtCsvDuplicatesNote(),
                                     .skippedNote = texts.customerMgmtCsvMissingNameNote(),
                                     .duplicatesHeading = texts.customerMgmtDuplicatesMatchedLabel(),
                                     .willImport = &Texts::customerMgmtWillImportMessage<int>,
                                     .imported = &Texts::customerMgmtImportedMessage<int>,
                                     .sampleName = "customers_sample.csv",
                                     .sampleFile = CustomerCsv::sampleFile,
                                     .format = CustomerCsv::format(settings),
                                     .check = CustomerCsv::check});
              });
}

void CustomerExchange::exportCsv(const PageWork &work, Listed listed) {
    exportFile(work, csv(Texts::of().customerMgmtSaveCsvDialogTitle(), "customers.csv"),
               [listed](Database &db) {
                   // The customers are read when the export runs, not taken from the rows on
                   // screen, and the settings come from the same job.
                   return [customers = listed(db), settings = CustomerFieldSettings::load(db)] {
                       return CustomerCsv::file(customers, settings);
                   };
               });
}

void CustomerExchange::exportPdf(const PageWork &work, const User &user, Listed listed) {
    exportFile(work, pdf(Texts::of().customerMgmtSavePdfDialogTitle(), "customers.pdf"),
               [listed, id = user.id](Database &db) {
                   UserAdministration::requireAdmin(db, id);
                   return [customers = listed(db)] { return customerListDocument(customers).toPdf(); };
               });
}

void CustomerExchange::confirmDeleteAll(const PageWork &work, const User &user) {
    const Texts &texts = Texts::of();
    // Runs once the user has confirmed. It copies work and the id because the dialog outlives this
    // call.
    const auto deleteAll = [work, &texts, id = user.id] {
        work.writeAndSay(
            [id](Database &db) {
                // Checked in the writing job, since time can pass between the question and its
                // answer. A throw here leaves deleteAllCustomers uncalled.
                UserAdministration::requireAdmin(db, id);
                CustomerService::deleteAllCustomers(db);
            },
            texts.customerMgmtAllDeletedMessage(),
            [](const QString &reason) { return Texts::of().customerMgmtDeleteAllErrorMessage(reason); });
    };
    work.read(&CustomerService::getTotalCustomerCount, [=, &texts](int count) {
        // With no customers, a message takes the place of the question. With 3, the question names
        // 3, but the deletion doesn't get that number: it covers what is stored when the user
        // confirms.
        if (count == 0)
            return AppError::showSuccess(work.page, texts.customerMgmtNoCustomersToDeleteMessage());
        AppError::confirm(work.page,
                          {.title = texts.customerMgmtDeleteAllTitle(),
                           .message = texts.customerMgmtDeleteAllBody(count),
                           .confirmLabel = texts.customerMgmtDeleteAllButton()},
                          deleteAll);
    });
}
