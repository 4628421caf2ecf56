#include "pictures.h"

const QList<Picture> &pictures() {
    static const QList<Picture> all{
        {"gallery", gallery, {1366, 2780}},
        {"gallery-lists", galleryOfLists, {1366, 1240}},
        {"voucher-preview", voucherPreview, {1366, 768}, true},
    };
    return all;
}
