/*
 * Adds a test against a list of texts to a condition, and builds patterns for LIKE.
 */
#include "core/services/condition.h"

#include "core/storage/json_form.h"

Condition &Condition::addIn(const QString &column, const QStringList &texts) {
    Json list = Json::array();
    for (const QString &text : texts)
        list.push_back(text.toStdString());
    // The list is bound as one JSON text, so its length doesn't change the number of placeholders.
    // An empty list matches no row.
    return add(column + " IN (SELECT value FROM json_each(?))", JsonForm::toText(list));
}

QString searchPattern(const QString &text) {
    return "%" + text + "%";
}
