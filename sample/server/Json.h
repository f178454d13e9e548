#pragma once

#include <nlohmann/json.hpp>

#include <filesystem>
#include <fstream>
#include <sstream>

namespace sample {

using Json = nlohmann::json;

// An object on the wire: its fields, and its type id.
inline Json wire(const char* typeId, Json fields = Json::object())
{
    fields["$"] = typeId;
    return fields;
}

// "" when there is no such file.
inline std::string readFile(const std::filesystem::path& path)
{
    std::ostringstream content;
    content << std::ifstream(path, std::ios::binary).rdbuf();
    return std::move(content).str();
}

} // namespace sample
