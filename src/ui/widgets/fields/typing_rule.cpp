/*
 * Filters typed text first and cuts it to the limit afterwards, so refused characters use up no
 * room.
 */
#include "ui/widgets/fields/typing_rule.h"

TypingRule TypingRule::allowed(bool (*character)(QChar), int limit) {
    return {limit, [character](const QString &, QString typed, const QString &) {
                typed.removeIf([character](QChar c) { return !character(c); });
                return typed;
            }};
}

QString TypingRule::apply(const QString &before, const QString &typed, const QString &after) const {
    QString kept = keep ? keep(before, typed, after) : typed;
    if (limit == 0)
        return kept;
    // With a limit of 10 and 8 units around the gap, 2 fit. Longer surroundings would give a
    // negative room, hence the 0.
    qsizetype room = std::max<qsizetype>(0, limit - before.size() - after.size());
    // A character that needs two units is kept whole or not at all.
    if (room < kept.size() && room > 0 && kept[room - 1].isHighSurrogate())
        --room;
    return kept.left(room);
}
