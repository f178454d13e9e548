#pragma once

#include <httplib.h>
#include <nlohmann/json.hpp>

#include <condition_variable>
#include <filesystem>
#include <mutex>
#include <thread>

// A game server for one player and one computer: it answers from files, and does what a test tells it to.
//
//   POST /orvix-rpc                  a remote call; the answer is answers/FACADE.METHOD.json
//   GET  /get-server-time
//   GET  /local-file/PATH            an asset file; /cloud-assets/NAME_CRC.EXT finds the same files
//   GET  /zipped/NAME.json           answers/NAME.json as the one entry of a zip archive; asset-versions.json is
//                                    made from the asset files. In an answer "${zipped:NAME.json}" is its address
//   POST /behave                     {"what": "mobileLobbyFacade.bootLogin" or "/path", "how": "late", "ms": 500,
//                                    "times": 2}; how: late, never, twice, error, rubbish, status. Asset files also
//                                    come wrong, or cut; they stall half-way, or trickle: "bytes" every "ms". "well"
//                                    forgets what was to go wrong there
//   GET  /asked                      all that it was asked, oldest first
class SampleServer {
public:
    SampleServer(std::filesystem::path answers, std::filesystem::path assets);
    ~SampleServer() { stop(); }

    // On the loopback address only. Port 0 takes a free one; answers the port.
    int start(int port = 0);
    void stop();
    std::string address() const { return "http://127.0.0.1:" + std::to_string(_port); }

    void behave(const nlohmann::json& behaviour);
    nlohmann::json asked();

private:
    using Json = nlohmann::json;
    using Request = httplib::Request;
    using Response = httplib::Response;

    void answerCall(const Request& request, Response& response);
    void answerAsset(const std::string& path, Response& response);
    // The archive of that name; "" when there is none.
    std::string zipped(const std::string& name);
    // What was asked for this call or path; null when it shall be answered as usual.
    Json takeBehaviour(const std::string& what);
    // Answers whether the response is complete.
    bool misbehave(const Json& behaviour, const Request& request, Response& response);
    bool misbehave(const std::string& what, const Request& request, Response& response)
    {
        return misbehave(takeBehaviour(what), request, response);
    }
    // Does to the file what was asked for.
    void spoil(const Json& behaviour, Response& response);
    std::string readAnswer(const std::string& name);
    Json assetVersions();
    void note(Json entry);
    // Answers whether the server still runs.
    bool waitFor(int milliseconds);

    std::filesystem::path _answers, _assets;
    httplib::Server _server;
    std::thread _thread;
    int _port = 0;

    std::mutex _mutex;
    std::condition_variable _changed;
    bool _stopping = false;
    std::vector<Json> _behaviours;
    Json _asked = Json::array();
};
