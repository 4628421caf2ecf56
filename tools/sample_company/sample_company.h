#pragma once

#include "core/storage/database.h"

#include <QDateTime>

/// A shop that has worked with the program for three years. The same values give the same shop.
struct SampleCompany {
    int documents = 200;
    quint32 seed = 1;
    /// The last document was written then.
    QDateTime now;
    /// As many as such a shop would have, unless they are given.
    int products = 0;
    int customers = 0;
};

/// Fills the file of a new company. The program's clock stands at `now` afterwards.
void fillSampleCompany(Database &db, const SampleCompany &company);
