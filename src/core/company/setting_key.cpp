/*
 * Turns a map of column names and switches into the text of a JSON object and back; text that
 * yields no object gives no map at all.
 */
#include "core/company/setting_key.h"

QString TextForm<QMap<QString, bool>>::write(const QMap<QString, bool> &columns) {
    JsonForm::Object object;
    for (auto column = columns.begin(); column != columns.end(); ++column)
        object.add(column.key().toStdString(), column.value());
    return JsonForm::toText(object);
}

std::optional<QMap<QString, bool>> TextForm<QMap<QString, bool>>::read(const QString &text) {
    const auto object = JsonForm::objectFromText(text);
    if (!object)
        return std::nullopt;
    QMap<QString, bool> columns;
    // A member that isn't a boolean, such as 1, keeps its name but reads as off.
    for (const auto &[name, value] : object->members)
        columns[QString::fromStdString(name)] = std::holds_alternative<bool>(value) && std::get<bool>(value);
    return columns;
}
