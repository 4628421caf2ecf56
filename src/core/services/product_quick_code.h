#pragma once

#include "core/services/condition.h"

/// The short codes under which a shopkeeper knows the products.
namespace ProductQuickCode {

struct Match {
    Condition filter;
    /// Orders the best match first; its values are bound after those of the condition.
    QString rank;
    SqlValues rankValues;
};

/// Products that the text may mean, by their code, name or one of their other texts.
Match match(const QString &search);

} // namespace ProductQuickCode
