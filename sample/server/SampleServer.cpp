/*
 * Decides what each request gets, independently of the sockets. answer() logs the request, looks
 * for a behaviour that a test has set, and lets answerWell() produce the usual answer unless the
 * behaviour replaces it. Remote calls go to the Game or, if the server was made without one, to
 * JSON files in a folder. The methods that answer or inspect requests lock _mutex, and the helpers
 * behind them rely on that lock. Delays are only described in the Reply and happen outside the
 * lock, so one late answer doesn't block others.
 */
#include "sample/server/SampleServer.h"

#include <zlib.h>

#include <chrono>
#include <iostream>

namespace sample {

namespace fs = std::filesystem;

// How many answers are remembered. If a request is repeated after more calls than this, it is carried out again.
constexpr size_t kAnswersKept = 200;

static uint32_t crcOf(const std::string& bytes)
{
    return uint32_t(crc32(0, reinterpret_cast<const Bytef*>(bytes.data()), uInt(bytes.size())));
}

// Returns a zip archive with a single file, which isn't compressed.
static std::string zipOf(const std::string& name, const std::string& content)
{
    // Writes the lowest byte first, as zip wants: 20 in two bytes becomes hexadecimal 14 00.
    auto number = [](std::string& out, uint32_t value, int bytes) {
        for (int i = 0; i < bytes; ++i)
            out += char(value >> (8 * i));
    };
    // These fields are the same in the file's own header and in its directory entry. The size
    // appears twice because the packed and the unpacked size are equal.
    auto header = [&](std::string& out) {
        for (uint32_t value : {20u, 0u, 0u, 0u, 0x21u}) // Version, flags, compression method, time and date.
            number(out, value, 2);
        for (uint32_t value : {crcOf(content), uint32_t(content.size()), uint32_t(content.size())})
            number(out, value, 4);
        number(out, uint32_t(name.size()), 2);
        number(out, 0, 2);
    };
    std::string zip = "PK\x03\x04", directory = "PK\x01\x02\x14";
    header(zip);
    zip += name + content;
    // The zero is added separately, because the text literal would end there.
    directory += '\0';
    header(directory);
    // The comment length, disk number, attributes and, last, the position of the file, which is 0
    // because it comes first in the archive.
    directory.append(14, '\0');
    directory += name;
    // Must be taken before the directory is added. The file's header has 30 bytes, so a 5-letter
    // name and 100 bytes of content give 135.
    uint32_t start = uint32_t(zip.size());
    zip += directory + "PK\x05\x06" + std::string(4, '\0');
    number(zip, 1, 2);
    number(zip, 1, 2);
    number(zip, uint32_t(directory.size()), 4);
    number(zip, start, 4);
    number(zip, 0, 2);
    return zip;
}

// Draws a player's picture, a head and shoulders, and returns it as a PNG file. The number selects the colours.
static const std::string& portraitOf(uint32_t number)
{
    // Each thread keeps its own pictures. A returned reference stays valid when others are added,
    // because a map doesn't move its entries.
    static thread_local std::map<uint32_t, std::string> drawn;
    if (auto known = drawn.find(number); known != drawn.end())
        return known->second;
    constexpr int kSide = 128;
    constexpr uint32_t kBright[] = {0x4fc3f7, 0xff8a65, 0x81c784, 0xba68c8, 0xffd54f, 0xf06292, 0x4db6ac},
                       kSkin[] = {0xffdbb4, 0xe8b48a, 0xb97d56, 0x8a5a3c},
                       kHair[] = {0x2d2019, 0x6b3e1e, 0xd9a441, 0xa83a1c, 0x55555f};
    // Later discs cover earlier ones. The first has radius 99 and so reaches the corners, which
    // are about 90.5 from the centre. Number 100 selects bright colour 100 % 7 = 2, hair 100 / 7 %
    // 5 = 4 and skin 100 / 35 % 4 = 2. Halving a colour moves bits into the neighbouring channel,
    // which the mask removes.
    const struct {
        double x, y, radius;
        uint32_t colour;
    } discs[] = {{64, 64, 99, kBright[number % 7]}, {64, 150, 56, kBright[(number % 7 + 3) % 7] / 2 & 0x7f7f7f},
        {64, 52, 35, kHair[number / 7 % 5]}, {64, 64, 30, kSkin[number / 35 % 4]}, {64, 72, 12, 0x8c3b32},
        {64, 64, 16, kSkin[number / 35 % 4]}, {52, 59, 3.5, 0x221a1a}, {76, 59, 3.5, 0x221a1a}};
    std::string rows;
    for (int y = 0; y < kSide; ++y) {
        // Each PNG row begins with its filter type, and 0 means no filter.
        rows += '\0';
        for (int x = 0; x < kSide; ++x)
            for (int shift : {16, 8, 0}) {
                double value = 0;
                // A disc covers a pixel fully from 1 inside its edge and by half at 0.5, which
                // smooths the edge.
                for (auto& disc : discs)
                    value = std::lerp(value, double(disc.colour >> shift & 255),
                        std::clamp(disc.radius - std::hypot(x - disc.x, y - disc.y), 0., 1.));
                rows += char(uint8_t(value));
            }
    }
    uLongf size = compressBound(rows.size());
    std::string packed(size, '\0');
    compress(reinterpret_cast<Bytef*>(packed.data()), &size, reinterpret_cast<const Bytef*>(rows.data()), rows.size());
    packed.resize(size);

    // PNG numbers have the highest byte first, unlike those of zip.
    auto word = [](size_t value) {
        return std::string{char(value >> 24), char(value >> 16), char(value >> 8), char(value)};
    };
    // `named` is the four-letter type and the data. The length counts only the data, but the
    // checksum covers both.
    auto chunk = [&](const std::string& named) { return word(named.size() - 4) + named + word(crcOf(named)); };
    return drawn[number] = "\x89PNG\r\n\x1a\n" + chunk("IHDR" + word(kSide) + word(kSide) + std::string{8, 2, 0, 0, 0})
        + chunk("IDAT" + packed) + chunk("IEND");
}

static std::string fieldOf(const Request& request, const std::string& name)
{
    auto at = request.fields.find("OrvixRPC_" + name);
    return at == request.fields.end() ? "" : at->second;
}

static std::string callOf(const Request& request)
{
    return fieldOf(request, "facade") + "." + fieldOf(request, "method");
}

// Replaces invalid UTF-8, for which dump() would otherwise throw an exception.
static std::string textOf(const Json& json) { return json.dump(-1, ' ', false, Json::error_handler_t::replace); }

static std::string failure(const std::string& code, const std::string& message)
{
    return textOf({{"success", false}, {"errorMessage", message}, {"errorCode", code}, {"data", nullptr}});
}

static void toConsole(const std::string& text) { std::cerr << "sample server: " << text << std::endl; }

SampleServer::SampleServer(Game& game, std::vector<fs::path> assetFolders)
    : complain(toConsole), _game(&game), _assetFolders(std::move(assetFolders))
{
    // These functions keep a pointer to this server, so the game must not call them after the
    // server is gone.
    game.publish = [this](auto& name, auto& content) { return publish(name, content.dump()); };
    game.addressOf = [this](auto& path) {
        return address() + "/local-file/" + path + "?v=" + std::to_string(assets().at(path));
    };
    game.assets = [this]() -> auto& { return assets(); };
    _mishaps.seed(uint64_t(game.random(1 << 30)));
}

SampleServer::SampleServer(fs::path answers, fs::path assets)
    : complain(toConsole), _answers(std::move(answers)), _assetFolders{std::move(assets)}
{
}

SampleServer::~SampleServer() { stop(); }

double SampleServer::now() const
{
    using namespace std::chrono;
    return _game ? _game->now() : double(duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count());
}

// ---- Answers that fail because a test wants it ----

void SampleServer::behave(const Json& behaviour)
{
    std::lock_guard lock(_mutex);
    std::string what = behaviour.at("what"), how = behaviour.at("how");
    // "well" removes all behaviours that were set for exactly this name. Others are added at the
    // end, so older ones are found first.
    if (how == "well")
        std::erase_if(_behaviours, [&](auto& other) { return other["what"] == what; });
    else
        _behaviours.push_back(behaviour);
}

static bool isHolding(const Json& behaviour)
{
    return behaviour.is_object() && behaviour["how"].get<std::string>().ends_with("Held");
}

Json SampleServer::takeBehaviour(const std::string& what)
{
    // Takes the first behaviour that matches. Paths also match by their last part: "lobby.starpak"
    // fits "/cloud-assets/lobby.starpak". A chance of 0.25 applies when the random number is below
    // 250,000 of 1,000,000.
    auto at = std::find_if(_behaviours.begin(), _behaviours.end(), [&](const Json& behaviour) {
        std::string meant = behaviour["what"];
        return (meant == "*" || what == meant || (what.starts_with('/') && what.ends_with("/" + meant)))
            && (!behaviour.contains("chance") || double(_mishaps() % 1'000'000) < 1e6 * double(behaviour["chance"]));
    });
    if (at == _behaviours.end())
        return nullptr;
    Json behaviour = *at;
    // Behaviours with a chance and those that hold something stay until "well" removes them.
    if (at->contains("chance") || isHolding(behaviour))
        return behaviour;
    // With "times" 3, the count falls to 2, then to 1, and the third use erases the entry.
    // `behaviour` is a copy, because erasing ends the life of *at.
    int times = at->value("times", 1);
    (*at)["times"] = times - 1;
    if (times <= 1)
        _behaviours.erase(at);
    return behaviour;
}

Reply SampleServer::answer(const Request& request)
{
    std::lock_guard lock(_mutex);
    bool isCall = request.path == "/orvix-rpc";
    // Logged before any failure, so that attemptsOf() also counts attempts that get no answer.
    // Parameters that aren't JSON don't throw here, but give a discarded value.
    if (isCall)
        _asked.push_back(
            {{"call", callOf(request)}, {"parameters", Json::parse(fieldOf(request, "param"), nullptr, false)},
                {"attempt", fieldOf(request, "attemptCount")}, {"requestId", fieldOf(request, "requestId")}});
    else
        _asked.push_back({{"path", request.path}});

    Json behaviour = takeBehaviour(isCall ? callOf(request) : request.path);
    if (behaviour.is_null())
        return answerWell(request);
    // The cases that return before answerWell() is called don't carry the request out, so the game
    // stays unchanged.
    std::string how = behaviour["how"];
    if (how == "never")
        return {.manner = Reply::Never};
    if (how == "requestHeld")
        return {.manner = Reply::Held};
    if (how == "error")
        return {.body = failure(behaviour.value("code", "SAMPLE"),
                    behaviour.value("message", "The sample server was told to fail"))};
    if (how == "rubbish")
        return {.body = behaviour.value("body", "<html>\x01{\"success\": tru")};
    if (how == "status")
        return {behaviour.value("status", 500), "<html>Nothing to see here</html>"};

    // From here on, the request is carried out, and just the way its answer arrives is changed.
    // With "lost", for example, coins may be spent although the client never hears of it.
    Reply reply = answerWell(request);
    static const std::map<std::string, Reply::Manner> manners{{"lost", Reply::Never},
        {"twice", Reply::AfterNextAttempt}, {"cut", Reply::Cut}, {"stall", Reply::Stall}, {"trickle", Reply::Trickle},
        {"answerHeld", Reply::Held}};
    if (manners.contains(how) && !reply.body.empty())
        reply.manner = manners.at(how);
    // Changes one bit in the middle, so the length stays right but a checksum doesn't.
    if (how == "wrong" && !reply.body.empty())
        reply.body[reply.body.size() / 2] ^= 1;
    reply.delay = behaviour.value("ms", how == "late" ? 1000 : 0);
    reply.bytes = behaviour.value("bytes", reply.body.size());
    return reply;
}

// This may ask for the answer twice, but the request is carried out only once: later, its remembered answer is
// returned.
std::optional<Reply> SampleServer::heldAnswer(const Request& request)
{
    std::lock_guard lock(_mutex);
    std::string what = request.path == "/orvix-rpc" ? callOf(request) : request.path;
    auto holding = std::ranges::find_if(
        _behaviours, [&](auto& behaviour) { return isHolding(behaviour) && behaviour["what"] == what; });
    // A request that is held isn't carried out yet. With "answerHeld" it is, but the answer is
    // kept back until "well" removes the behaviour.
    if (holding != _behaviours.end() && (*holding)["how"] == "requestHeld")
        return std::nullopt;
    Reply reply = answerWell(request);
    return holding == _behaviours.end() ? std::optional(reply) : std::nullopt;
}

Json SampleServer::asked()
{
    std::lock_guard lock(_mutex);
    return _asked;
}

int SampleServer::timesAsked(const std::string& what)
{
    std::lock_guard lock(_mutex);
    return int(std::count_if(_asked.begin(), _asked.end(),
        [&](const Json& entry) { return entry.value("call", "") == what || entry.value("path", "").ends_with(what); }));
}

int SampleServer::attemptsOf(const std::string& requestId)
{
    std::lock_guard lock(_mutex);
    return int(std::count_if(
        _asked.begin(), _asked.end(), [&](const Json& entry) { return entry.value("requestId", "") == requestId; }));
}

// ---- Usual answers ----

Reply SampleServer::answerWell(const Request& request)
{
    const std::string& path = request.path;
    if (path == "/orvix-rpc")
        return {.body = answerCall(request)};
    if (path == "/get-server-time")
        return {.body = Json{{"time", int64_t(now())}}.dump()};
    // Cuts off the first folder: "/local-file/lobby/a.png" gives "lobby/a.png". Without a second
    // slash, npos + 1 is 0, so the whole path remains.
    std::string rest = path.substr(path.find('/', 1) + 1);
    if (path.starts_with("/local-file/") || path.starts_with("/cloud-assets/"))
        return answerAsset(rest);
    if (path.starts_with("/zipped/") && _published.contains(rest))
        return {.body = _published[rest]};
    if (path.starts_with("/portrait/"))
        return {.body = portraitOf(crcOf(rest))};
    complain("unknown path " + path);
    return {404};
}

std::string SampleServer::answerCall(const Request& request)
{
    std::string call = callOf(request);
    std::string id = call + " " + fieldOf(request, "requestId");
    // A repeated request gets its old answer, so a client that tries again after a lost answer
    // doesn't pay twice.
    for (auto& [known, text] : _answered)
        if (known == id)
            return text;

    std::string text;
    try {
        std::string parameters = fieldOf(request, "param");
        Json data = dataFor(call, parameters.empty() ? Json() : Json::parse(parameters));
        text = textOf({{"success", true}, {"errorMessage", nullptr}, {"errorCode", nullptr}, {"data", data}});
    } catch (const Refusal& refusal) {
        text = failure(refusal.code, refusal.message);
    } catch (const std::exception& error) {
        complain(call + ": " + error.what());
        text = failure("BAD_REQUEST", call + ": " + error.what());
    }
    if (!_game)
        return text;
    // Requests without an id can't be told apart, so they are carried out each time.
    if (!fieldOf(request, "requestId").empty())
        _answered.emplace_back(id, text);
    if (_answered.size() > kAnswersKept)
        _answered.pop_front();
    changed();
    return text;
}

Json SampleServer::dataFor(const std::string& call, const Json& parameters)
{
    if (_game)
        return _game->call(call, parameters);
    std::string text = readAnswer(call);
    if (text.empty())
        throw std::invalid_argument("the sample server does not know this call");
    return Json::parse(text);
}

std::string SampleServer::readAnswer(const std::string& name)
{
    if (name.find("..") != std::string::npos || name.find('/') != std::string::npos)
        return "";
    if (name == "asset-versions") {
        Json files = Json::array();
        for (auto& [path, crc] : assets())
            files.push_back({{"path", path}, {"crc", crc}});
        return Json{{"files", files}}.dump();
    }
    std::string text = readFile(_answers / (name + ".json"));
    // The quotes around ${now} are part of the mark, so the result is a JSON number, not a text.
    for (auto& [mark, value] :
        {std::pair<std::string, std::string>{"${address}", address()}, {"\"${now}\"", std::to_string(int64_t(now()))}})
        for (size_t at; (at = text.find(mark)) != std::string::npos;)
            text.replace(at, mark.size(), value);
    // ${zipped:items.json} stands for the address of an archive with items.json, whose content is
    // the answer named "items". That answer is read by this same method, so its own marks are
    // replaced, too.
    const std::string mark = "${zipped:";
    for (size_t at; (at = text.find(mark)) != std::string::npos;) {
        size_t start = at + mark.size(), end = text.find('}', start);
        std::string file = text.substr(start, end - start);
        text.replace(at, end + 1 - at, publish(file, readAnswer(file.substr(0, file.rfind('.')))));
    }
    return text;
}

std::string SampleServer::publish(const std::string& name, const std::string& content)
{
    // Empty content withdraws the archive, so its address leads to a 404.
    if (content.empty())
        _published.erase(name);
    else
        _published[name] = zipOf(name, content);
    // The client uses the checksum in the address to check the archive.
    return address() + "/zipped/" + name + "?v=" + std::to_string(content.empty() ? 0 : crcOf(_published[name]));
}

const std::map<std::string, uint32_t>& SampleServer::assets()
{
    // Reading all files takes time. So all servers of this process share the checksums, which are only renewed for
    // files that have changed.
    static std::map<fs::path, std::pair<fs::file_time_type, uint32_t>> counted;
    static std::mutex counting;
    // With a game, the checksums stay as they were first counted. Without one, each call looks
    // through the folders again.
    if (_game && !_assets.empty())
        return _assets;
    std::lock_guard lock(counting);
    _assets.clear();
    for (auto& folder : _assetFolders) {
        std::error_code missing;
        for (auto& file : fs::recursive_directory_iterator(folder, missing)) {
            if (!file.is_regular_file())
                continue;
            // A new entry has a default time, which differs from the file's, so its checksum is
            // counted. exchange() stores the new time and returns the old one.
            auto& [time, crc] = counted[file.path()];
            if (std::exchange(time, file.last_write_time()) != file.last_write_time() || !_game)
                crc = crcOf(readFile(file));
            // emplace() keeps the first entry, so a file in an earlier folder hides one with the
            // same path in a later folder. answerAsset() searches the folders in the same order.
            _assets.emplace(file.path().lexically_relative(folder).generic_string(), crc);
        }
    }
    return _assets;
}

// Finds a file by its path, or by its name in the cloud. The latter has no folders, but contains the checksum:
// lobby_123.starpak.
Reply SampleServer::answerAsset(const std::string& path)
{
    auto& all = assets();
    auto at = all.find(path);
    if (at == all.end())
        at = std::find_if(all.begin(), all.end(), [&](auto& file) {
            // The folders are dropped: "ui/lobby.starpak" with checksum 123 has the cloud name
            // "lobby_123.starpak".
            fs::path name(file.first);
            return path == name.stem().string() + "_" + std::to_string(file.second) + name.extension().string();
        });
    for (auto& folder : _assetFolders)
        if (at != all.end() && fs::exists(folder / at->first))
            return {.body = readFile(folder / at->first)};
    complain("there is no asset " + path);
    return {404};
}

} // namespace sample
