#pragma once

#include "sample/server/Json.h"

#include <functional>
#include <random>

namespace sample {

class Machine;

constexpr double kSecond = 1000, kMinute = 60 * kSecond, kHour = 60 * kMinute, kDay = 24 * kHour;

// Handlers throw this to refuse a call. The client receives an error with this message and code, and the player stays
// as before the call.
struct Refusal {
    std::string message, code = "REFUSED";
};

// The game that the sample server runs, with a single player. Features add their parts with the macros below.
class Game {
public:
    // `folder` contains machines.json. `clock` returns the milliseconds since 1970.
    Game(const std::filesystem::path& folder, uint64_t seed, std::function<double()> clock);

    // Everything about the player. `./play` saves it between two runs. Each feature has its own keys in it.
    Json player;
    double balance() const { return player["user"]["balance"]; }
    void pay(double coins) { player["user"]["balance"] = balance() + coins; }
    // Takes coins from the balance. Throws a Refusal if there aren't enough.
    void charge(double coins);
    void mustBeTester() const
    {
        if (!player["testPlayer"])
            throw Refusal{"Only test players may do that."};
    }

    // Replaces the player with a new one, and applies the scene with this name, if any. Throws an exception if there is
    // no such scene.
    void begin(const std::string& scene = "");
    // Continues with a saved player. Features that were added since then start with their data for new players.
    void resume(const Json& kept);
    // Returns the description of each scene, by the scene's name.
    static std::map<std::string, std::string> scenes();
    // Applies a scene to the current player. Scenes use this to build on other scenes.
    void enterScene(const std::string& name);

    // Runs the handler of a remote call, such as "userFacade.getUserBalance", and returns its answer.
    Json call(const std::string& name, const Json& request);
    static bool knows(const std::string& call);
    // Returns the names of all calls that are defined with PAYING_CALL.
    static std::vector<std::string> payingCalls();

    // Runs all SHAREs of this kind on `answer`, in the alphabetical order of their names, and returns the result.
    Json share(const std::string& kind, Json answer, const Json& request = {});

    double now() const { return _clock(); }
    // Returns a random number from 0 to `count` - 1.
    int random(int count) { return int(_chance() % uint64_t(count)); }
    bool happens(double likelihood) { return random(1'000'000) < likelihood * 1'000'000; }

    const std::vector<Machine>& machines() const { return *_machines; }
    // machine() and machineOfRoom() throw a Refusal if there is no such machine.
    const Machine& machine(const std::string& key) const;
    const Machine& machineOfRoom(double roomId) const;

    // Offers JSON data to the client as a zip archive, and returns its address. The server sets this function and the
    // two below.
    std::function<std::string(const std::string& name, const Json& content)> publish;
    // Returns the address of an asset file, with the file's checksum. It is for files that the client doesn't find in
    // its list of packages.
    std::function<std::string(const std::string& path)> addressOf;
    // Returns the checksum (CRC-32) of each asset file, by the file's path.
    std::function<const std::map<std::string, uint32_t>&()> assets;

private:
    std::function<double()> _clock;
    std::mt19937_64 _chance;
    std::shared_ptr<const std::vector<Machine>> _machines;
};

// ---- The macros with which a feature adds its parts, in any file below sample/server and inside the namespace ----

// Defines the handler of a remote call, which returns the answer:
//     CALL("userFacade.getUserBalance") { return wire("388", {{"balance", game.balance()}}); }
#define CALL(name) SAMPLE_JOINS(Json, Calls, name, "", __LINE__)
// Defines the handler of a remote call that may change the player's coins, which a CALL must not do. Each of these
// calls has a row in CoinsJourneyTest.cpp. This test checks that the client counts the coins once, in whatever order
// answers arrive.
#define PAYING_CALL(name) SAMPLE_JOINS(Json, Calls, name, "pays", __LINE__)
// Defines the handler of a request that the client sends in its regular polls. `typeId` is the type of this request.
#define POLL(typeId) SAMPLE_JOINS(Json, Calls, std::string("poll ") + typeId, "part of a call", __LINE__)
// Changes an `answer` to which several features contribute, for example by adding fields. The most important kinds are
// "newPlayer" (where `answer` is Game::player), "bootLogin", "login", "staticData", "roomLogin", "spin" and "polls".
// The SHAREs of a kind run in the alphabetical order of their names. Names that begin with a digit are for the basic
// parts of the game, which others rely on.
#define SHARE(kind, name) SAMPLE_JOINS(void, Shares, std::string(kind) + " " + name, "", __LINE__)
// Defines a scene, which prepares a new player for a test or for `./play --scene NAME`. `about` is its description.
#define SCENE(name, about) SAMPLE_JOINS(void, Scenes, name, about, __LINE__)

// Registers what one of the macros above defines.
struct Joined {
    enum Table { Calls, Shares, Scenes };
    using Run = std::function<Json(Game&, const Json& request, Json& answer)>;

    Joined(Table table, const std::string& name, const char* about, Json (*run)(Game&, const Json&, Json&));
    Joined(Table table, const std::string& name, const char* about, void (*run)(Game&, const Json&, Json&));
};

#define SAMPLE_JOINS(...) SAMPLE_JOINS_AT(__VA_ARGS__)
#define SAMPLE_JOINS_AT(Result, table, name, about, line)                                                              \
    static Result joined##line(Game&, const Json&, Json&);                                                             \
    static const Joined joining##line(Joined::table, name, about, joined##line);                                       \
    static Result joined##line(                                                                                        \
        [[maybe_unused]] Game& game, [[maybe_unused]] const Json& request, [[maybe_unused]] Json& answer)

} // namespace sample
