#pragma once

#include "sample/server/Game.h"

#include <deque>
#include <mutex>
#include <optional>

namespace sample {

struct Request {
    std::string path;
    // Of a form.
    std::map<std::string, std::string> fields;
};

// What comes back, and how: whoever carries it to the client does the waiting.
struct Reply {
    enum Manner {
        Whole,
        Never,
        // Only once a later attempt of the same request has had its answer.
        AfterNextAttempt,
        // Half of it comes; then the line breaks, or stays silent.
        Cut,
        Stall,
        // So many bytes at a time, with the delay between them.
        Trickle,
        // Only once heldAnswer() has one.
        Held,
    };

    int status = 200;
    std::string body;
    Manner manner = Whole;
    int delay = 0;
    size_t bytes = 0;
};

// A game server for one player and one computer, which also does what a test tells it to.
//
//   POST /orvix-rpc                  a remote call
//   GET  /get-server-time
//   GET  /local-file/PATH            an asset file; /cloud-assets/NAME_CRC.EXT finds the same files
//   GET  /zipped/NAME.json           a JSON file as the one entry of a zip archive
//   GET  /portrait/ID                the picture of a player
//   POST /behave                     see behave()
//   GET  /asked                      all that it was asked, oldest first
class SampleServer {
public:
    // Of two files with one path, that of the earlier folder is served. They are read once.
    SampleServer(Game& game, std::vector<std::filesystem::path> assets);
    // Without a game: a call is answered by the file FACADE.METHOD.json, in which "${now}" is the time and
    // "${zipped:NAME.json}" the address of another one; asset-versions.json is made from the asset files. All of
    // them may change at any time.
    SampleServer(std::filesystem::path answers, std::filesystem::path assets);
    ~SampleServer();

    Reply answer(const Request& request);

    // Listens, on the loopback address only. Port 0 takes a free one; answers the port, or -1 when it is taken.
    int start(int port = 0);
    void stop();
    std::string address() const { return "http://127.0.0.1:" + std::to_string(_port); }

    // {"what": "roomFacade.performSpin", "how": "late", "ms": 500, "times": 2}
    //
    // what:   a call, a path, the end of an asset's path, or "*"
    // how:    late, never, twice, error (with "code" and "message"), rubbish (or this "body"), status (with "status"),
    // lost (the call
    //         is carried out, and its answer never comes). Files also come wrong, or cut; they stall half-way, or
    //         trickle: "bytes" every "ms". "answerHeld": the call is carried out at once, and its answer waits until
    //         "well"; "requestHeld": the call itself waits, too. "well" forgets what was to go wrong there
    // times:  1 if not given; or "chance", from 0 to 1, for every request from now on
    void behave(const Json& behaviour);
    Json asked();
    // How often a call, or a path, was asked for.
    int timesAsked(const std::string& what);
    int attemptsOf(const std::string& requestId);
    // The answer to a request that is held; null while it still is.
    std::optional<Reply> heldAnswer(const Request& request);

    // Told of each request that it doesn't know or can't read; at first they go to the console.
    std::function<void(const std::string&)> complain;
    // After each call that has reached the game.
    std::function<void()> changed = [] {};

private:
    class Sockets;

    Reply answerWell(const Request& request);
    std::string answerCall(const Request& request);
    Json dataFor(const std::string& call, const Json& parameters);
    Reply answerAsset(const std::string& path);
    const std::map<std::string, uint32_t>& assets();
    std::string publish(const std::string& name, const std::string& content);
    std::string readAnswer(const std::string& name);
    double now() const;
    // What was asked for this call or path; null when it shall be answered as usual.
    Json takeBehaviour(const std::string& what);

    Game* _game = nullptr;
    std::filesystem::path _answers;
    std::vector<std::filesystem::path> _assetFolders;
    std::map<std::string, uint32_t> _assets;
    std::map<std::string, std::string> _published;
    // By request id, which names the session too; the latest last.
    std::deque<std::pair<std::string, std::string>> _answered;

    std::shared_ptr<Sockets> _sockets;
    int _port = 8190;

    std::recursive_mutex _mutex;
    std::vector<Json> _behaviours;
    std::mt19937_64 _mishaps;
    Json _asked = Json::array();
};

} // namespace sample

using sample::SampleServer;
