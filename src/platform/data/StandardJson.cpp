#include "platform/data/StandardJson.h"

#include "platform/data/JsonTree.h"

Value StandardJson::parse(const Text& text)
{
    try {
        return fromJsonTree(nlohmann::ordered_json::parse(text.view()));
    } catch (const nlohmann::json::exception& error) {
        // What the parser read last may be a secret.
        std::string_view what = error.what();
        throw Error("this is no JSON: " + Text(what.substr(0, what.find("; last read"))));
    }
}

Text StandardJson::write(const Value& value, int indent)
{
    // A text from outside may hold bytes that are no letters.
    return toJsonTree(value).dump(indent, ' ', false, nlohmann::json::error_handler_t::replace);
}
