#pragma once

#include "core/storage/condition.h"

/// The short codes under which a shopkeeper knows the products.
namespace ProductQuickCode {

struct Match {
    Condition filter;
    /// Orders the best match first; its values are bound after those of the condition.
    QString rank;
    SqlValues rankValues;
};

/// 1 to 12 letters, digits and "-". An empty code stands for none.
inline constexpr int maxLength = 12;

enum class Issue { tooLong, invalid };

std::optional<Issue> formatIssue(const QString &code);
/// What is kept of typed text.
QString typed(const QString &text);

/// Codes that differ only in case are the same. `excludedId` names the product whose own code doesn't count.
bool isTaken(Database &db, const QString &code, const QString &excludedId = {});
/// A free code that begins like the words of the name.
QString suggest(Database &db, const QString &name, const QString &excludedId = {});

/// Products that the text may mean, by their code, name or one of their other texts.
Match match(const QString &search);

} // namespace ProductQuickCode
