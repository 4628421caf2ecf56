#pragma once

#include <QString>

#include <nlohmann/json.hpp>

/// JSON of any shape. Its header takes seconds to compile, so no other header includes this one.
using Json = nlohmann::ordered_json;

namespace JsonForm {

/// Never fails: what no one wrote as UTF-16 is replaced.
inline QString toText(const Json &json) {
    return QString::fromStdString(json.dump(-1, ' ', false, Json::error_handler_t::replace));
}

} // namespace JsonForm
