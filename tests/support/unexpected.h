#pragma once

#include "core/storage/jobs/ask.h"

#include <gtest/gtest.h>

/// For a job that must not fail.
inline const FailureHandler unexpected = [](const Failure &failure) {
    ADD_FAILURE() << qPrintable(failure.text);
};
