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

template <HasTextForm T>
Json write(const T &value) {
    return write(TextForm<T>::write(value));
}

template <class T>
Json write(const std::optional<T> &value) {
    return value ? write(*value) : Json();
}

template <class T>
void read(const Json &json, T &value) {
    if (json.is_null())
        return;
    if constexpr (std::is_same_v<T, QString>) {
        value = QString::fromStdString(json.get_ref<const std::string &>());
    } else if constexpr (HasTextForm<T>) {
        QString text;
        read(json, text);
        std::optional<T> known = TextForm<T>::read(text);
        if (!known)
            throw Json::type_error::create(302, "a readable text was expected", &json);
        value = std::move(*known);
    } else {
        json.get_to(value);
    }
}

template <class T>
void read(const Json &json, std::optional<T> &value) {
    if (!json.is_null())
        read(json, value.emplace());
}

template <class Record>
Json fromRecord(const Record &record) {
    Json object = Json::object();
    std::apply(
        [&](const auto &...columns) {
            ((columns.written != Written::Never ? void(object[columns.name] = write(columns.at(record)))
                                                : void()),
             ...);
        },
        recordTable<Record>.columns);
    return object;
}

template <class Record>
Record toRecord(const Json &object) {
    if (!object.is_object())
        throw Json::type_error::create(302, "an object was expected", &object);
    Record record;
    const auto readMember = [&]<class Column>(const Column &column) {
        if constexpr (Column::template canRead<Record>)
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
QList<Record> toList(const Json &list) {
    QList<Record> records;
    if (!list.is_array())
        throw Json::type_error::create(302, "a list was expected", &list);
    for (const Json &object : list)
        records.append(toRecord<Record>(object));
    return records;
}

/// What `convert` makes of the text's JSON, or none when it is damaged.
template <class Convert>
auto fromText(const QString &text, Convert convert) -> std::optional<std::invoke_result_t<Convert, Json>> {
    try {
        return convert(Json::parse(text.toStdString()));
    } catch (const Json::exception &) {
        return std::nullopt;
    }
}

} // namespace JsonForm

template <class T>
concept Record = requires {
    recordTable<T>.columns;
};

/// A record or a list of records inside a row is a JSON text. A damaged one can't be read at all.
template <Record T>
struct TextForm<T> {
    static QString write(const T &record) { return JsonForm::toText(JsonForm::fromRecord(record)); }
    static std::optional<T> read(const QString &text) {
        return JsonForm::fromText(text, JsonForm::toRecord<T>);
    }
};

template <Record T>
struct TextForm<QList<T>> {
    static QString write(const QList<T> &records) { return JsonForm::listToText(records); }
    static std::optional<QList<T>> read(const QString &text) {
        return JsonForm::fromText(text, JsonForm::toList<T>);
    }
};
