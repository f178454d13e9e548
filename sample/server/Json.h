#pragma once

#include <nlohmann/json.hpp>

#include <filesystem>
#include <fstream>

namespace sample {

using Json = nlohmann::json;

// Returns an object in the form in which the client and the server exchange it: the fields and, as "$", the id of the
// type.
inline Json wire(const char* typeId, Json fields = Json::object())
{
    fields["$"] = typeId;
    return fields;
}

// Returns an empty text if the file doesn't exist.
inline std::string readFile(const std::filesystem::path& path)
{
    std::error_code missing;
    auto size = std::filesystem::file_size(path, missing);
    std::string content(missing ? 0 : size, '\0');
    std::ifstream file(path, std::ios::binary);
    file.read(content.data(), std::streamsize(content.size()));
    content.resize(size_t(file.gcount()));
    return content;
}

} // namespace sample
