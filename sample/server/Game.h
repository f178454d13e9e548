#pragma once

#include "sample/server/Json.h"

#include <functional>
#include <random>

namespace sample {

class Machine;

constexpr double kSecond = 1000, kMinute = 60 * kSecond, kHour = 60 * kMinute, kDay = 24 * kHour;

// Thrown by a handler: the call is answered as an error, and has changed nothing.
struct Refusal {
    std::string message, code = "REFUSED";
};

// The game behind the sample server: one player, and the features that add their handlers and shares to it.
class Game {
public:
    // The folder is the one that holds machines.json. Time is in milliseconds since 1970.
    Game(const std::filesystem::path& folder, uint64_t seed, std::function<double()> clock);

    // All that is known of the player, and kept between two runs. Each feature has its own key in it.
    Json player;
    double balance() const { return player["user"]["balance"]; }
    void pay(double coins) { player["user"]["balance"] = balance() + coins; }
    // Refused when the balance doesn't cover it.
    void charge(double coins);
    void mustBeTester() const
    {
        if (!player["testPlayer"])
            throw Refusal{"Only test players may do that."};
    }

    // Makes a new player, and puts that one into the scene; "" is none. An unknown name is an error.
    void begin(const std::string& scene = "");
    // Goes on with one who was kept; features that have come since give their share.
    void resume(const Json& kept);
    // By name: what each is about.
    static std::map<std::string, std::string> scenes();
    // For a scene that builds on another.
    void enterScene(const std::string& name);

    // The data of the answer to "facade.method".
    Json call(const std::string& name, const Json& request);
    static bool knows(const std::string& call);
    // The names of all that were joined as a PAYING_CALL.
    static std::vector<std::string> payingCalls();

    // Gives an answer to all features that have a share in its kind, in the order of their names.
    Json share(const std::string& kind, Json answer, const Json& request = {});

    double now() const { return _clock(); }
    // From 0 up to the count, without it.
    int random(int count) { return int(_chance() % uint64_t(count)); }
    bool happens(double likelihood) { return random(1'000'000) < likelihood * 1'000'000; }

    const std::vector<Machine>& machines() const { return *_machines; }
    // Refused when there is none.
    const Machine& machine(const std::string& key) const;
    const Machine& machineOfRoom(double roomId) const;

    // Set by the server: the address of a JSON file that the client loads as an archive.
    std::function<std::string(const std::string& name, const Json& content)> publish;
    // Set by the server: the address of an asset file, with its check value, for those that no deployment lists.
    std::function<std::string(const std::string& path)> addressOf;
    // Set by the server: the check value of each asset file, by its path.
    std::function<const std::map<std::string, uint32_t>&()> assets;

private:
    std::function<double()> _clock;
    std::mt19937_64 _chance;
    std::shared_ptr<const std::vector<Machine>> _machines;
};

// ---- How a feature joins: in any file below sample/server, inside the namespace ----

// Answers a remote call:  CALL("userFacade.getUserBalance") { return wire("388", {{"balance", game.balance()}}); }
#define CALL(name) SAMPLE_JOINS(Json, Calls, name, "", __LINE__)
// Answers a remote call that may change the player's coins, which a CALL must not do. Each has a row in
// CoinsJourneyTest.cpp: that test checks that the client counts the coins once, whatever other answers cross this one.
#define PAYING_CALL(name) SAMPLE_JOINS(Json, Calls, name, "pays", __LINE__)
// Answers one request among those of a poll, by its type id.
#define POLL(typeId) SAMPLE_JOINS(Json, Calls, std::string("poll ") + typeId, "part of a call", __LINE__)
// Adds to `answer`, or changes it. The kinds: "newPlayer" (the answer is Game::player), "bootLogin", "login",
// "staticData", "roomLogin", "spin" and "polls". The name orders the shares of a kind; the game's own begin with a
// digit.
#define SHARE(kind, name) SAMPLE_JOINS(void, Shares, std::string(kind) + " " + name, "", __LINE__)
// Changes a new player.
#define SCENE(name, about) SAMPLE_JOINS(void, Scenes, name, about, __LINE__)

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
