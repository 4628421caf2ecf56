/*
 * Shared fixture for tests that need the whole invoice screen, with one product in the database. A
 * test calls open(), changes the form through `model`, and reads the result back with stored().
 * The guard and the flag for a new editor live in the fixture, so they outlast each screen.
 */
#pragma once

#include "core/sales/invoice_service.h"
#include "support/company_page.h"
#include "support/stored_records.h"
#include "ui/editor/create_invoice_screen.h"

#include <QApplication>

/// The editor of a company that sells tea.
class EditorTest : public CompanyPage {
protected:
    EditorTest() {
        inDatabase([](Database &db) {
            insertRecord<Product>(db, {.id = "tea", .name = "Tea", .price = 100, .stock = 5});
        });
        page.resize(1200, 800);
        QApplication::setActiveWindow(&page);
    }

    // May be called repeatedly: the previous screen is deleted first, so a pointer kept from its
    // model is dead afterwards.
    void open(EditorArguments arguments) {
        delete screen;
        arguments.guard = &guard;
        arguments.onCreateNewInvoice = [this] { wantsNewEditor = true; };
        screen = new CreateInvoiceScreen(arguments);
        screen->setParent(&page);
        screen->resize(page.size());
        screen->show();
        screen->setFocus();
        finish();
        model = screen->findChild<EditorModel *>();
    }

    /// A form with everything that an invoice needs.
    void fill(double quantity = 2) {
        model->edit([&](EditorState &state) {
            state.form.customer.name = "Asha";
            state.form.items = {
                {.product = {.id = "tea", .name = "Tea", .price = 100}, .quantity = quantity}};
        });
    }

    QList<Invoice> stored() {
        return inDatabase([](Database &db) { return allInvoices(db); });
    }

    LeaveGuard guard;
    bool wantsNewEditor = false;
    CreateInvoiceScreen *screen = nullptr;
    // A child of `screen`, looked up anew by each open().
    EditorModel *model = nullptr;
};
