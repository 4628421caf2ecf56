#pragma once

#include "sample_company.h"

/// Writes the file of a sample company to `path`, and lets the program's clock stand at its last document:
/// on 26 November 2026, unless `now` is given.
///
/// A big one takes a minute to make, so each is made once and kept: in the folder that QUORVANITE_SAMPLES
/// names, else in the user's cache. Empty that folder when the sample company has changed.
void copyKeptCompany(SampleCompany company, const QString &path);
