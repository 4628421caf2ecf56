#pragma once

#include "core/storage/failure.h"

/// What the call refuses with; empty when it doesn't.
template <class Call>
QString refusalOf(Call call) {
    try {
        call();
        return {};
    } catch (const Refusal &refusal) {
        return refusal.what();
    }
}
