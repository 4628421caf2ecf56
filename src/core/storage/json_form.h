#pragma once

#include "core/storage/record.h"

#include <nlohmann/json.hpp>

/// The same table that stores a record in columns makes it a JSON object. A missing key or null leaves a
/// member at its initial value; a value of the wrong kind throws.

using Json = nlohmann::ordered_json;

namespace JsonForm {

inline Json write(const QString &text) {
    return text.toStdString();
}

template <class T>
requires std::is_arithmetic_v<T> Json write(T value) {
    return value;
}

template <class T>
Json write(const std::optional<T> &value) {
    return value ? write(*value) : Json();
}

template <class T>
void read(const Json &json, T &value) {
    if (json.is_null())
        return;
    if constexpr (std::is_same_v<T, QString>)
        value = QString::fromStdString(json.get_ref<const std::string &>());
    else
        json.get_to(value);
}

template <class T>
void read(const Json &json, std::optional<T> &value) {
    if (!json.is_null())
        read(json, value.emplace());
}

template <class Record>
Json fromRecord(const Record &record) {
    Json object = Json::object();
    std::apply([&](const auto &...columns) { ((object[columns.name] = write(columns.at(record))), ...); },
               recordTable<Record>.columns);
    return object;
}

template <class Record>
Record toRecord(const Json &object) {
    if (!object.is_object())
        throw Json::type_error::create(302, "an object was expected", &object);
    Record record;
    const auto readMember = [&](const auto &column) {
        if (const auto found = object.find(column.name); found != object.end())
            read(*found, column.at(record));
    };
    std::apply([&](const auto &...columns) { (readMember(columns), ...); }, recordTable<Record>.columns);
    return record;
}

/// Never fails: what no one wrote as UTF-16 is replaced.
inline QString toText(const Json &json) {
    return QString::fromStdString(json.dump(-1, ' ', false, Json::error_handler_t::replace));
}

template <class Record>
QString listToText(const QList<Record> &records) {
    Json list = Json::array();
    for (const Record &record : records)
        list.push_back(fromRecord(record));
    return toText(list);
}

/// All or nothing: one damaged record throws.
template <class Record>
QList<Record> listFromText(const QString &text) {
    QList<Record> records;
    const Json list = Json::parse(text.toStdString());
    if (!list.is_array())
        throw Json::type_error::create(302, "a list was expected", &list);
    for (const Json &object : list)
        records.append(toRecord<Record>(object));
    return records;
}

} // namespace JsonForm

/// A list of records inside a row is a JSON text. A damaged one can't be read at all.
template <class Record>
requires requires {
    recordTable<Record>.columns;
}
struct TextForm<QList<Record>> {
    static QString write(const QList<Record> &records) { return JsonForm::listToText(records); }
    static std::optional<QList<Record>> read(const QString &text) {
        try {
            return JsonForm::listFromText<Record>(text);
        } catch (const Json::exception &) {
            return std::nullopt;
        }
    }
};
