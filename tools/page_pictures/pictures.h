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

/// Every page that has a picture: all that follow.
QList<Picture> pictures();

/// Each stands in the file of its name, in pages/.
QList<Picture> framePictures();
QList<Picture> signInPictures();
QList<Picture> dashboardPictures();
QList<Picture> invoicePictures();
QList<Picture> previewPictures();
QList<Picture> exchangePictures();
QList<Picture> customerPictures();
QList<Picture> productPictures();
QList<Picture> productFormPictures();
QList<Picture> purchasePictures();
QList<Picture> cashDeskPictures();
QList<Picture> reportPictures();
QList<Picture> settingsPictures();
QList<Picture> administrationPictures();

/// In editor/.
QList<Picture> editorPictures();
QList<Picture> editorCustomerPictures();
QList<Picture> linePictures();
QList<Picture> notePictures();

/// Every shared control in each of its states.
QList<Picture> galleryPictures();
