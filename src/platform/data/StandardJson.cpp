#include "platform/data/StandardJson.h"

#include "platform/data/JsonTree.h"

Value StandardJson::parse(const Text& text)
{
    try {
        return fromJsonTree(nlohmann::ordered_json::parse(text.view()));
    } catch (const nlohmann::json::exception& error) {
        // Leave out the text that the parser has read last, which may be a secret.
        std::string_view what = error.what();
        throw Error("invalid JSON: " + Text(what.substr(0, what.find("; last read"))));
    }
}

Text StandardJson::write(const Value& value, int indent)
{
    // Text from outside may contain invalid UTF-8, which is replaced.
    return toJsonTree(value).dump(indent, ' ', false, nlohmann::json::error_handler_t::replace);
}
