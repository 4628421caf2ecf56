#include "pictures.h"

#include "frame.h"
#include "invoices.h"
#include "sign_in.h"
#include "ui/widgets/cards/scroll_area.h"

const QList<Picture> &pictures() {
    static const QList<Picture> all = purchasePictures() +
                                      QList<Picture>{
                                          {"splash", splashPicture, laptop, true},
                                          {"terms", termsPicture, laptop, true},
                                          {"legal-text", legalTextPicture},
                                          {"main-window", [] { return mainWindowOn(-1); }, laptop, true},
                                          {"collapsed-sidebar", collapsedSidebarPicture, laptop, true},
                                          {"company-menu", companyMenuPicture},
                                          {"message-bars", messageBarsPicture, laptop, true},
                                          {"confirm", confirmPicture, laptop, true},
                                          {"gallery", [] { return new ScrollArea(gallery()); }, {1366, 2780}},
                                          {"gallery-lists", galleryOfLists, {1366, 1240}},
                                          {"gallery-charts", galleryOfCharts, {1366, 600}},
                                          {"invoice-preview", invoicePreview},
                                          {"voucher-preview", voucherPreview, laptop, true},
                                          {"receipt-printers", receiptPrinters},
                                          {"receipt-printers-none", noReceiptPrinter},
                                      } +
                                      settingsPictures() + exchangePictures() + administrationPictures() +
                                      dashboardPictures() + productPictures() + productListPictures() +
                                      linePictures() + editorPictures() + notePictures() + signInPictures() +
                                      customerPictures() + customerListPictures() + invoicePictures() +
                                      reportPictures() + cashDeskPictures();
    return all;
}
