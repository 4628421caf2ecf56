#pragma once

#include "core/storage/record.h"

#include <vector>

/// The same table that stores a record in columns makes it a JSON object. A missing key or null leaves a
/// member at its initial value; a value of the wrong kind makes the whole text unreadable.
namespace JsonForm {

/// A list or an object where a plain value should be.
struct Nested {};
using Value = std::variant<std::nullptr_t, bool, qint64, double, QString, Nested>;

/// An object of plain values, in the order of its keys.
struct Object {
    struct Member {
        std::string key;
        Value value;
    };

    void add(std::string key, Value value);
    /// Null for a key that it lacks.
    const Value &operator[](std::string_view key) const;

    std::vector<Member> members;
};

QString toText(const Object &object);
QString toText(const std::vector<Object> &objects);
/// None when the text is damaged or has another shape.
std::optional<Object> objectFromText(const QString &text);
std::optional<std::vector<Object>> objectsFromText(const QString &text);

template <class T>
Value write(const T &value) {
    if constexpr (std::is_same_v<T, QString> || std::is_same_v<T, bool> || std::is_floating_point_v<T>)
        return value;
    else if constexpr (std::is_integral_v<T>)
        return qint64(value);
    else
        return TextForm<T>::write(value);
}

template <class T>
Value write(const std::optional<T> &value) {
    return value ? write(*value) : Value();
}

/// False for a value of the wrong kind.
template <class T>
bool read(const Value &json, T &value) {
    const auto take = [&value](const auto *found) {
        if (found)
            value = T(*found);
        return found != nullptr;
    };
    if (std::holds_alternative<std::nullptr_t>(json))
        return true;
    if constexpr (std::is_same_v<T, QString> || std::is_same_v<T, bool>) {
        return take(std::get_if<T>(&json));
    } else if constexpr (std::is_arithmetic_v<T>) {
        return take(std::get_if<qint64>(&json)) || take(std::get_if<double>(&json));
    } else {
        const auto *text = std::get_if<QString>(&json);
        const std::optional<T> known = text ? TextForm<T>::read(*text) : std::nullopt;
        return take(known ? &*known : nullptr);
    }
}

template <class T>
bool read(const Value &json, std::optional<T> &value) {
    return std::holds_alternative<std::nullptr_t>(json) || read(json, value.emplace());
}

template <class Record>
Object fromRecord(const Record &record) {
    Object object;
    recordTable<Record>.forEachColumn([&](const auto &column) {
        if (column.written != Written::Never)
            object.add(column.name, write(column.at(record)));
    });
    return object;
}

template <class Record>
std::optional<Record> toRecord(const Object &object) {
    Record record;
    bool readable = true;
    recordTable<Record>.forEachColumn([&]<class Column>(const Column &column) {
        if constexpr (Column::template canRead<Record>)
            readable = readable && read(object[column.name], column.at(record));
    });
    return readable ? std::optional(std::move(record)) : std::nullopt;
}

} // namespace JsonForm

template <class T>
concept Record = requires {
    recordTable<T>.name;
};

/// A record or a list of records inside a row is a JSON text. A damaged one can't be read at all.
template <Record T>
struct TextForm<T> {
    static QString write(const T &record) { return JsonForm::toText(JsonForm::fromRecord(record)); }
    static std::optional<T> read(const QString &text) {
        const auto object = JsonForm::objectFromText(text);
        return object ? JsonForm::toRecord<T>(*object) : std::nullopt;
    }
};

template <Record T>
struct TextForm<QList<T>> {
    static QString write(const QList<T> &records) {
        std::vector<JsonForm::Object> objects;
        for (const T &record : records)
            objects.push_back(JsonForm::fromRecord(record));
        return JsonForm::toText(objects);
    }

    static std::optional<QList<T>> read(const QString &text) {
        const auto objects = JsonForm::objectsFromText(text);
        if (!objects)
            return std::nullopt;
        QList<T> records;
        for (const JsonForm::Object &object : *objects) {
            std::optional<T> record = JsonForm::toRecord<T>(object);
            if (!record)
                return std::nullopt;
            records.append(std::move(*record));
        }
        return records;
    }
};
