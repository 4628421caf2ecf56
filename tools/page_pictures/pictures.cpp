/*
 * Joins the picture lists of the single areas into one, in the order of the sum, from the frame to
 * the gallery.
 */
#include "pictures.h"

QList<Picture> pictures() {
    return framePictures() + signInPictures() + dashboardPictures() + invoicePictures() + previewPictures() +
           exchangePictures() + customerPictures() + productPictures() + productFormPictures() +
           purchasePictures() + cashDeskPictures() + reportPictures() + settingsPictures() +
           administrationPictures() + editorPictures() + editorCustomerPictures() + linePictures() +
           notePictures() + galleryPictures();
}
