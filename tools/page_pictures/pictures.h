#pragma once

#include <QSize>
#include <QWidget>

#include <functional>

/// What a laptop of 1366 x 768 leaves a maximised window, and its page beside the sidebar. Pictures of these
/// sizes are also drawn as on a full-HD laptop at 150 %, which leaves 1280 x 650.
inline constexpr QSize laptop(1364, 697);
inline constexpr QSize laptopPage(1154, 697);

/// One page or dialog of the program as a picture.
struct Picture {
    const char *name;
    std::function<QWidget *()> build;
    QSize size = laptop;
    /// Also in the smallest window.
    bool alsoSmall = false;
};

/// Every page that has a picture. A new page gets a line here.
const QList<Picture> &pictures();

/// Every shared control in each of its states.
QWidget *gallery();

/// Tables, cards and what stands around them.
QWidget *galleryOfLists();
QWidget *galleryOfCharts();
/// Printed papers in the window, with their buttons.
QWidget *invoicePreview();
QWidget *voucherPreview();
QWidget *receiptPrinters();
QWidget *noReceiptPrinter();

/// Imports, exports and messages to customers.
const QList<Picture> &exchangePictures();

/// The settings hub with its pages.
const QList<Picture> &settingsPictures();

/// The four layouts of the home page.
const QList<Picture> &dashboardPictures();
/// Purchase bills and suppliers.
const QList<Picture> &purchasePictures();
/// Users, companies and backups.
const QList<Picture> &administrationPictures();

/// The form for a new product and the choice of its fields.
const QList<Picture> &productPictures();
/// The catalogue, its panel and its dialog.
const QList<Picture> &productListPictures();

/// The cash desk and its dialogs.
const QList<Picture> &cashDeskPictures();

/// The lines of a document and what asks for one.
const QList<Picture> &linePictures();
const QList<Picture> &editorPictures();
/// Credit notes, and numbers that users type.
const QList<Picture> &notePictures();

/// The customer of a document, and the details that a company may ask for.
const QList<Picture> &customerPictures();
/// The page of customers and what opens from it.
const QList<Picture> &customerListPictures();

/// Every report: full, empty, and as those see it from whom costs are hidden.
const QList<Picture> &reportPictures();
