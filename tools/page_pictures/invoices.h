#pragma once

#include "pictures.h"

/// The lists of documents with what is opened from them.
const QList<Picture> &invoicePictures();
