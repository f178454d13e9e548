#include "sample/server/SampleServer.h"

#include <zlib.h>

#include <fstream>
#include <iostream>

static std::string readFile(const std::filesystem::path& path)
{
    std::ifstream file(path, std::ios::binary);
    return {std::istreambuf_iterator<char>(file), {}};
}

static uint32_t crcOf(const std::string& bytes)
{
    return uint32_t(crc32(0, reinterpret_cast<const Bytef*>(bytes.data()), uInt(bytes.size())));
}

static double now()
{
    return double(
        std::chrono::duration_cast<std::chrono::milliseconds>(std::chrono::system_clock::now().time_since_epoch())
            .count());
}

// An archive with one stored entry.
static std::string zipOf(const std::string& name, const std::string& content)
{
    auto number = [](std::string& out, uint32_t value, int bytes) {
        for (int i = 0; i < bytes; ++i)
            out += char(value >> (8 * i));
    };
    auto header = [&](std::string& out) {
        for (uint32_t value : {20u, 0u, 0u, 0u, 0x21u}) // Version, flags, stored, time and date.
            number(out, value, 2);
        for (uint32_t value : {crcOf(content), uint32_t(content.size()), uint32_t(content.size())})
            number(out, value, 4);
        number(out, uint32_t(name.size()), 2);
        number(out, 0, 2);
    };
    std::string zip = "PK\x03\x04", directory = "PK\x01\x02\x14";
    header(zip);
    zip += name + content;
    directory += '\0';
    header(directory);
    directory.append(14, '\0');
    directory += name;
    uint32_t start = uint32_t(zip.size());
    zip += directory + "PK\x05\x06" + std::string(4, '\0');
    number(zip, 1, 2);
    number(zip, 1, 2);
    number(zip, uint32_t(directory.size()), 4);
    number(zip, start, 4);
    number(zip, 0, 2);
    return zip;
}

SampleServer::SampleServer(std::filesystem::path answers, std::filesystem::path assets)
    : _answers(std::move(answers)), _assets(std::move(assets))
{
    _server.new_task_queue = [] { return new httplib::ThreadPool(32); };
    // Else it would wait for more on its open connections before it stops.
    _server.set_keep_alive_max_count(1);
    _server.Post("/orvix-rpc", [this](auto& request, auto& response) { answerCall(request, response); });
    _server.Get("/get-server-time", [this](auto& request, auto& response) {
        note({{"path", request.path}});
        if (!misbehave(request.path, request, response))
            response.set_content(Json{{"time", int64_t(now())}}.dump(), "application/json");
    });
    _server.Get("/(local-file|cloud-assets)/(.+)", [this](auto& request, auto& response) {
        note({{"path", request.path}});
        Json behaviour = takeBehaviour(request.path);
        if (misbehave(behaviour, request, response))
            return;
        answerAsset(request.matches[2], response);
        spoil(behaviour, response);
    });
    _server.Get("/zipped/(.+)", [this](auto& request, auto& response) {
        note({{"path", request.path}});
        Json behaviour = takeBehaviour(request.path);
        if (misbehave(behaviour, request, response))
            return;
        std::string archive = zipped(request.matches[1]);
        if (archive.empty())
            response.status = 404;
        else
            response.set_content(archive, "application/zip");
        spoil(behaviour, response);
    });
    _server.Post("/behave", [this](auto& request, auto&) { behave(Json::parse(request.body)); });
    _server.Get("/asked", [this](auto&, auto& response) { response.set_content(asked().dump(2), "application/json"); });
    _server.set_error_handler([](auto& request, auto& response) {
        std::cerr << request.method << " " << request.path << ": " << response.status << std::endl;
    });
}

int SampleServer::start(int port)
{
    _port = port == 0 ? _server.bind_to_any_port("127.0.0.1") : _server.bind_to_port("127.0.0.1", port) ? port : -1;
    if (_port > 0)
        _thread = std::thread([this] { _server.listen_after_bind(); });
    return _port;
}

void SampleServer::stop()
{
    {
        std::lock_guard lock(_mutex);
        _stopping = true;
    }
    _changed.notify_all();
    _server.stop();
    if (_thread.joinable())
        _thread.join();
}

void SampleServer::behave(const Json& behaviour)
{
    std::lock_guard lock(_mutex);
    if (behaviour["how"] == "well")
        std::erase_if(_behaviours, [&](auto& other) { return other["what"] == behaviour["what"]; });
    else
        _behaviours.push_back(behaviour);
}

SampleServer::Json SampleServer::asked()
{
    std::lock_guard lock(_mutex);
    return _asked;
}

void SampleServer::note(Json entry)
{
    std::lock_guard lock(_mutex);
    _asked.push_back(std::move(entry));
}

bool SampleServer::waitFor(int milliseconds)
{
    std::unique_lock lock(_mutex);
    return !_changed.wait_for(lock, std::chrono::milliseconds(milliseconds), [this] { return _stopping; });
}

SampleServer::Json SampleServer::takeBehaviour(const std::string& what)
{
    std::lock_guard lock(_mutex);
    auto at = std::find_if(
        _behaviours.begin(), _behaviours.end(), [&](auto& b) { return b["what"] == what || b["what"] == "*"; });
    if (at == _behaviours.end())
        return nullptr;
    Json behaviour = *at;
    int times = at->value("times", 1);
    (*at)["times"] = times - 1;
    if (times <= 1)
        _behaviours.erase(at);
    return behaviour;
}

void SampleServer::spoil(const Json& behaviour, Response& response)
{
    if (behaviour.is_null() || response.body.empty())
        return;
    std::string how = behaviour["how"];
    if (how == "wrong")
        response.body[response.body.size() / 2] ^= 1;
    if (how != "cut" && how != "stall" && how != "trickle")
        return;
    auto body = std::make_shared<std::string>(std::move(response.body));
    response.body.clear();
    response.headers.erase("Content-Type");
    size_t end = how == "trickle" ? body->size() : body->size() / 2;
    size_t piece = behaviour.value("bytes", end);
    int pause = behaviour.value("ms", 0);
    response.set_content_provider(
        body->size(), "application/octet-stream", [=, this](size_t offset, size_t, httplib::DataSink& sink) {
            if (offset < end)
                return sink.write(body->data() + offset, std::min(piece, end - offset)) && waitFor(pause);
            if (how == "stall")
                waitFor(3600000);
            return false;
        });
}

bool SampleServer::misbehave(const Json& behaviour, const Request& request, Response& response)
{
    if (behaviour.is_null())
        return false;
    std::string how = behaviour.value("how", "");
    if (how == "late") {
        waitFor(behaviour.value("ms", 1000));
        return false;
    }
    if (how == "never") {
        waitFor(3600000);
        response.status = 503;
        return true;
    }
    if (how == "twice") {
        // The first attempt is answered after the second one, so the client gets both.
        std::unique_lock lock(_mutex);
        auto attempts = [&] {
            return std::count_if(_asked.begin(), _asked.end(), [&](auto& entry) {
                return entry.value("requestId", "") == request.get_param_value("OrvixRPC_requestId");
            });
        };
        while (!_stopping && attempts() < 2)
            _changed.wait_for(lock, std::chrono::milliseconds(20));
        lock.unlock();
        waitFor(100);
        return false;
    }
    if (how == "error") {
        Json envelope{{"success", false},
            {"errorMessage", behaviour.value("message", "The sample server was told to fail")},
            {"errorCode", behaviour.value("code", "SAMPLE")}, {"data", nullptr}};
        response.set_content(envelope.dump(), "application/json");
        return true;
    }
    if (how == "rubbish") {
        response.set_content("<html>\x01{\"success\": tru", "text/html");
        return true;
    }
    if (how != "status")
        return false;
    response.status = behaviour.value("status", 500);
    response.set_content("<html>Nothing to see here</html>", "text/html");
    return true;
}

std::string SampleServer::readAnswer(const std::string& name)
{
    if (name.find("..") != std::string::npos || name.find('/') != std::string::npos)
        return "";
    std::string text = readFile(_answers / (name + ".json"));
    for (auto& [mark, value] :
        {std::pair<std::string, std::string>{"${address}", address()}, {"\"${now}\"", std::to_string(int64_t(now()))}})
        for (size_t at; (at = text.find(mark)) != std::string::npos;)
            text.replace(at, mark.size(), value);
    const std::string mark = "${zipped:";
    for (size_t at; (at = text.find(mark)) != std::string::npos;) {
        size_t start = at + mark.size(), end = text.find('}', start);
        std::string file = text.substr(start, end - start);
        text.replace(at, end + 1 - at, address() + "/zipped/" + file + "?v=" + std::to_string(crcOf(zipped(file))));
    }
    return text;
}

void SampleServer::answerCall(const Request& request, Response& response)
{
    std::string call = request.get_param_value("OrvixRPC_facade") + "." + request.get_param_value("OrvixRPC_method");
    note({{"call", call}, {"parameters", Json::parse(request.get_param_value("OrvixRPC_param"), nullptr, false)},
        {"attempt", request.get_param_value("OrvixRPC_attemptCount")},
        {"requestId", request.get_param_value("OrvixRPC_requestId")}});
    if (misbehave(call, request, response))
        return;
    std::string text = readAnswer(call);
    Json envelope{{"success", true}, {"errorMessage", nullptr}, {"errorCode", nullptr}};
    if (text.empty()) {
        std::cerr << "no answer for the call " << call << std::endl;
        envelope["success"] = false;
        envelope["errorMessage"] = "The sample server does not know the call " + call;
    } else {
        envelope["data"] = Json::parse(text);
    }
    response.set_content(envelope.dump(), "application/json");
}

// A cloud name holds no folders, but the check value: lobby_123.starpak.
void SampleServer::answerAsset(const std::string& path, Response& response)
{
    Json versions = assetVersions();
    for (auto& file : versions["files"]) {
        std::string own = file["path"];
        std::filesystem::path name(own);
        std::string cloud =
            name.stem().string() + "_" + std::to_string(file["crc"].get<uint32_t>()) + name.extension().string();
        if (path == own || path == cloud) {
            response.set_content(readFile(_assets / own), "application/octet-stream");
            return;
        }
    }
    response.status = 404;
}

std::string SampleServer::zipped(const std::string& name)
{
    std::string stem = name.substr(0, name.rfind('.'));
    std::string text = stem == "asset-versions" ? assetVersions().dump() : readAnswer(stem);
    return text.empty() ? "" : zipOf(name, text);
}

SampleServer::Json SampleServer::assetVersions()
{
    Json files = Json::array();
    if (std::filesystem::is_directory(_assets))
        for (auto& file : std::filesystem::recursive_directory_iterator(_assets))
            if (file.is_regular_file())
                files.push_back({{"path", std::filesystem::relative(file, _assets).generic_string()},
                    {"crc", crcOf(readFile(file))}});
    return {{"files", files}};
}
