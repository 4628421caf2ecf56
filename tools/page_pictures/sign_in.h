#pragma once

#include "pictures.h"

/// The way into the program, each page and dialog in its states.
QList<Picture> signInPictures();
