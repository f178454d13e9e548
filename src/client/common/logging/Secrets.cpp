#include "common/logging/Secrets.h"

// A name that ends like one of these belongs to a secret value. The comparison ignores case.
constexpr std::string_view kSecretNames[] = {"token", "signed_request", "signedrequest", "receipt", "signature",
    "secret", "password", "apikey", "apikey.android", "apikey.ios", "applicationkey", "developerkey", "scramblingkey",
    // The server recognises a guest by these ids alone.
    "deviceuuid", "device_uuid", "devicenativeid", "deviceid", "device.id", "device.native_id",
    // These ids identify the player elsewhere. Some editions of the game even open an account by such an id alone.
    "email", "fbuserid", "fbuserids", "facebookid", "appleuserid"};

static bool isNameCharacter(char c) { return std::isalnum(uint8_t(c)) || c == '_' || c == '.'; }

bool namesSecret(std::string_view name)
{
    // Rule out most names quickly, because an answer of the server has thousands of them.
    if (name.size() < 5 || !std::strchr("ntedysl", name.back() | 0x20))
        return false;
    return std::ranges::any_of(kSecretNames, [&](std::string_view secret) {
        return name.size() >= secret.size()
            && std::equal(secret.rbegin(), secret.rend(), name.rbegin(),
                [](char a, char b) { return a == b || a == (b | 0x20); });
    });
}

// Returns the end of the value at `from`, and moves `from` behind its opening quote or bracket.
static size_t endOfValue(std::string_view line, size_t& from)
{
    // A whole list, such as a list of friends, counts as one value.
    if (from < line.size() && line[from] == '[')
        return std::min(line.find(']', ++from), line.size());
    // If a JSON text contains another one as a string, the inner quotes are escaped, possibly several times.
    size_t quote = std::min(line.find_first_not_of('\\', from), line.size());
    if (quote == line.size() || line[quote] != '"') {
        size_t end = line.find_first_of(" \t\r\n&,;}\"", from);
        return std::min(end, line.size());
    }
    size_t depth = quote - from;
    from = quote + 1;
    for (size_t end = from; (end = line.find('"', end)) != std::string_view::npos; ++end) {
        size_t escapes = 0;
        while (end - escapes > from && line[end - escapes - 1] == '\\')
            ++escapes;
        if (escapes <= depth)
            return end - escapes;
    }
    return line.size();
}

// Returns whether the colon belongs to the "value" of a pair such as {"key": "client.accessToken", "value": ...}.
static bool isOfSecretKey(std::string_view line, size_t colon)
{
    // Limit the search, which would take minutes for a line that is made to slow it down.
    constexpr size_t kFarthest = 1000;
    size_t begin = colon - std::min(colon, kFarthest), open = line.substr(begin, colon - begin).rfind('{');
    if (open == line.npos)
        return false;
    open += begin;
    size_t from = std::min(line.find_first_not_of(' ', colon + 1), line.size());
    size_t behind = endOfValue(line, from);
    auto rest = line.substr(behind, kFarthest);
    // The line was cut off, so the missing key might have been that of a secret.
    if (size_t close = rest.find('}'); close != rest.npos)
        rest = rest.substr(0, close);
    else if (behind + rest.size() == line.size())
        return true;
    for (auto part : {line.substr(open, colon - open), rest}) {
        size_t key = part.find("\"key"), itsColon = part.find(':', key);
        if (itsColon == part.npos)
            continue;
        size_t start = std::min(part.find_first_not_of(' ', itsColon + 1), part.size());
        size_t end = endOfValue(part, start);
        if (namesSecret(part.substr(start, end - start)))
            return true;
    }
    return false;
}

Text withoutSecrets(const Text& line)
{
    std::string_view all = line.orEmpty();
    std::string result;
    size_t copied = 0;
    for (size_t at = 0; at < all.size(); ++at) {
        if (all[at] != '=' && all[at] != ':')
            continue;
        size_t nameEnd = at;
        while (nameEnd > copied && (all[nameEnd - 1] == ' ' || all[nameEnd - 1] == '"' || all[nameEnd - 1] == '\\'))
            --nameEnd;
        size_t nameStart = nameEnd;
        while (nameStart > copied && isNameCharacter(all[nameStart - 1]))
            --nameStart;
        auto name = all.substr(nameStart, nameEnd - nameStart);
        if (!namesSecret(name) && !(name == "value" && all[at] == ':' && isOfSecretKey(all, at)))
            continue;
        size_t from = std::min(all.find_first_not_of(' ', at + 1), all.size());
        size_t end = endOfValue(all, from);
        if (end == from || all.substr(from, end - from) == "null")
            continue;
        result.append(all.substr(copied, from - copied)).append("***");
        copied = end;
        at = end - 1;
    }
    return copied == 0 ? line : Text(result.append(all.substr(copied)));
}
