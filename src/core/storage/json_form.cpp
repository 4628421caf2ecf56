/*
 * Converts between JSON texts and flat objects of plain values. Writing goes from `Object` through
 * `toJson` to text; reading parses without throwing, checks the outer shape and turns each member
 * into a `Value`. A text of another shape gives no result instead of an exception.
 */
#include "core/storage/json_form.h"

#include "core/storage/json.h"

namespace JsonForm {

namespace {

Json toJson(const Object &object) {
    Json json = Json::object();
    for (const Object::Member &member : object.members)
        std::visit(
            [&]<class T>(const T &value) {
                // A nested value carries no content, so its key is left out of the text.
                if constexpr (std::is_same_v<T, QString>)
                    json[member.key] = value.toStdString();
                else if constexpr (!std::is_same_v<T, Nested>)
                    json[member.key] = value;
            },
            member.value);
    return json;
}

Value toValue(const Json &json) {
    if (json.is_null())
        return nullptr;
    if (json.is_boolean())
        return json.get<bool>();
    // Asked before `is_number`, which is true for integers too: 3 becomes a qint64, 3.0 a double.
    if (json.is_number_integer())
        return json.get<qint64>();
    if (json.is_number())
        return json.get<double>();
    if (json.is_string())
        return QString::fromStdString(json.get_ref<const std::string &>());
    // Records only that something was nested; `read` finds no plain value in it and returns false.
    return Nested();
}

std::optional<Object> toObject(const Json &json) {
    if (!json.is_object())
        return std::nullopt;
    Object object;
    for (const auto &[key, value] : json.get_ref<const Json::object_t &>())
        object.add(key, toValue(value));
    return object;
}

/// A damaged text gives neither an object nor a list.
Json parse(const QString &text) {
    return Json::parse(text.toStdString(), nullptr, false);
}

} // namespace

void Object::add(std::string key, Value value) {
    members.push_back({std::move(key), std::move(value)});
}

const Value &Object::operator[](std::string_view key) const {
    // A default `Value` holds its first alternative, null; it is static because a reference to it
    // is returned.
    static const Value null;
    for (const Member &member : members)
        if (member.key == key)
            return member.value;
    return null;
}

QString toText(const Object &object) {
    return toText(toJson(object));
}

QString toText(const std::vector<Object> &objects) {
    Json list = Json::array();
    for (const Object &object : objects)
        list.push_back(toJson(object));
    return toText(list);
}

std::optional<Object> objectFromText(const QString &text) {
    return toObject(parse(text));
}

std::optional<std::vector<Object>> objectsFromText(const QString &text) {
    const Json list = parse(text);
    if (!list.is_array())
        return std::nullopt;
    std::vector<Object> objects;
    for (const Json &json : list) {
        std::optional<Object> object = toObject(json);
        // One element that is no object rejects the whole list: `[{"a":1},2]` gives none, while
        // `[]` gives an empty list.
        if (!object)
            return std::nullopt;
        objects.push_back(std::move(*object));
    }
    return objects;
}

} // namespace JsonForm
