#pragma once

#include "sample/server/Game.h"

#include <deque>
#include <mutex>
#include <optional>

namespace sample {

struct Request {
    std::string path;
    // The fields of the form that was sent, if any.
    std::map<std::string, std::string> fields;
};

// The answer to a request, and how it must reach the client. The code that sends it also does the waiting.
struct Reply {
    enum Manner {
        Whole,
        Never,
        // The client receives this answer only after it has repeated the request and received the answer to that
        // attempt.
        AfterNextAttempt,
        // The client receives half of the body. Then the connection is closed (Cut), or nothing more arrives (Stall).
        Cut,
        Stall,
        // The body arrives in pieces of `bytes` bytes, with a pause of `delay` milliseconds after each.
        Trickle,
        // The answer is sent as soon as heldAnswer() returns it.
        Held,
    };

    int status = 200;
    std::string body;
    Manner manner = Whole;
    int delay = 0;
    size_t bytes = 0;
};

// A game server for a single player on the same computer. Tests can make it fail in many ways, see behave().
//
//   POST /orvix-rpc                a remote call
//   GET  /get-server-time
//   GET  /local-file/PATH          an asset file
//   GET  /cloud-assets/NAME_CRC.X  an asset file, found by its name and checksum
//   GET  /zipped/NAME.json         a zip archive that contains this JSON file
//   GET  /portrait/ID              the picture of a player
//   POST /behave                   calls behave() with the JSON object that is sent
//   GET  /asked                    returns asked()
class SampleServer {
public:
    // Serves the files in these folders. If several folders contain the same path, the first one wins. The list of
    // files is made only once.
    SampleServer(Game& game, std::vector<std::filesystem::path> assets);
    // Works without a game: the remote call FACADE.METHOD is answered with the contents of the file FACADE.METHOD.json.
    // In these files, "${now}" stands for the time, "${address}" for the address of this server, and
    // "${zipped:NAME.json}" for the address of a zip archive with another of these files. asset-versions.json is a list
    // of all asset files, which the server makes itself. All files may change at any time.
    SampleServer(std::filesystem::path answers, std::filesystem::path assets);
    ~SampleServer();

    Reply answer(const Request& request);

    // Starts to listen, on the loopback address only. Port 0 selects any free port. Returns the port, or -1 if it is
    // taken.
    int start(int port = 0);
    void stop();
    std::string address() const { return "http://127.0.0.1:" + std::to_string(_port); }

    // Makes the server fail in a certain way:
    //
    //     {"what": "roomFacade.performSpin", "how": "late", "ms": 500, "times": 2}
    //
    // "what" is a remote call, a path, the end of an asset's path, or "*" for all requests. "times" is the number of
    // requests that fail, 1 by default. With a "chance" from 0 to 1 instead, any later request can fail. "how" is one
    // of these:
    //
    //   late         the answer comes after "ms" milliseconds, by default 1000
    //   never        the request isn't carried out, and there is no answer
    //   lost         the request is carried out, but there is no answer
    //   twice        the answer comes after the client has repeated the request, so that the client gets two answers
    //   error        a remote call fails with this "code" and "message"
    //   rubbish      the answer is "body", or by default a text that isn't JSON
    //   status       the answer has this HTTP "status", by default 500
    //   answerHeld   the request is carried out, but the answer is held back
    //   requestHeld  the request is held back before it is carried out
    //   well         ends all failures of "what", and sends the answers that were held back
    //
    // Mostly for files:
    //
    //   wrong        one bit is wrong
    //   cut          the connection closes after half of the content
    //   stall        after half of the content, nothing more arrives
    //   trickle      the content arrives in pieces of "bytes" bytes, one every "ms" milliseconds
    void behave(const Json& behaviour);
    // Returns a JSON list of all requests so far, the oldest first.
    Json asked();
    // Returns how often a remote call or a path was requested. The end of a path is enough.
    int timesAsked(const std::string& what);
    int attemptsOf(const std::string& requestId);
    // Returns the answer to a request that behave() holds back, or nothing while it must still be held back.
    std::optional<Reply> heldAnswer(const Request& request);

    // Called with a message about each request that the server doesn't know or can't read. By default, it prints the
    // message.
    std::function<void(const std::string&)> complain;
    // Called after each remote call that the game has answered.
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
    // Returns what behave() has requested for this call or path, and counts its "times" down. Returns null if the
    // request is answered as usual.
    Json takeBehaviour(const std::string& what);

    Game* _game = nullptr;
    std::filesystem::path _answers;
    std::vector<std::filesystem::path> _assetFolders;
    std::map<std::string, uint32_t> _assets;
    std::map<std::string, std::string> _published;
    // The latest answers, the oldest first, each with the name and id of its request. If the client repeats a request,
    // it gets the same answer again.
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
