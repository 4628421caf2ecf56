#include "pictures.h"

#include "frame.h"
#include "invoices.h"
#include "sign_in.h"

const QList<Picture> &pictures() {
    static const QList<Picture> all =
        QList<Picture>{
            {"splash", splashPicture, {1366, 768}, true},
            {"terms", termsPicture, {1366, 768}, true},
            {"legal-text", legalTextPicture},
            {"main-window", [] { return mainWindowOn(-1); }, {1366, 768}, true},
            {"collapsed-sidebar", collapsedSidebarPicture, {1366, 768}, true},
            {"company-menu", companyMenuPicture},
            {"message-bars", messageBarsPicture, {1366, 768}, true},
            {"confirm", confirmPicture, {1366, 768}, true},
            {"gallery", gallery, {1366, 2780}},
            {"gallery-lists", galleryOfLists, {1366, 1240}},
            {"gallery-charts", galleryOfCharts, {1366, 600}},
            {"invoice-preview", invoicePreview},
            {"voucher-preview", voucherPreview, {1366, 768}, true},
            {"receipt-printers", receiptPrinters},
            {"receipt-printers-none", noReceiptPrinter},
        } +
        settingsPictures() + administrationPictures() + dashboardPictures() + productPictures() +
        productListPictures() + linePictures() + editorPictures() + notePictures() + signInPictures() +
        customerPictures() + invoicePictures() + reportPictures();
    return all;
}
