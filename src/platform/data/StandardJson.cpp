#include "platform/data/StandardJson.h"

#include "platform/data/JsonTree.h"

Value StandardJson::parse(const Text& text)
{
    try {
        return fromJsonTree(nlohmann::ordered_json::parse(text.view()));
    } catch (const nlohmann::json::exception& error) {
        throw Error(Text("this is no JSON: ") + error.what());
    }
}

Text StandardJson::write(const Value& value, int indent)
{
    // A text from outside may hold bytes that are no letters.
    return toJsonTree(value).dump(indent, ' ', false, nlohmann::json::error_handler_t::replace);
}
