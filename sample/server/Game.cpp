/*
 * Runs the game's calls, shares and scenes, which features register by name in three tables
 * through static Joined objects. Game looks the entries up: call() runs one handler, share()
 * passes one answer through all entries of a kind, and enterScene() changes the current player.
 * The player is a single JSON value, so call() can undo a failed handler by restoring a copy.
 */
#include "sample/server/Game.h"

#include "sample/server/slots/Machine.h"

#include <iostream>

namespace sample {

struct Entry {
    std::string about;
    Joined::Run run;
};

static std::map<std::string, Entry>& table(Joined::Table which)
{
    // As local statics, the tables are created on first use, whichever source file's Joined
    // objects are constructed first.
    static std::map<std::string, Entry> tables[3];
    return tables[which];
}

static void join(Joined::Table which, const std::string& name, Entry entry)
{
    if (table(which).emplace(name, std::move(entry)).second)
        return;
    std::cerr << "The sample server defines \"" << name << "\" twice.\n";
    std::abort();
}

Joined::Joined(Table which, const std::string& name, const char* about, Json (*run)(Game&, const Json&, Json&))
{
    join(which, name, {about, run});
}

Joined::Joined(Table which, const std::string& name, const char* about, void (*run)(Game&, const Json&, Json&))
{
    // Wraps the handler so that all tables hold the same type. share() and enterScene() ignore the
    // null result.
    join(which, name, {about, [run](Game& game, const Json& request, Json& answer) {
                           run(game, request, answer);
                           return Json();
                       }});
}

Game::Game(const std::filesystem::path& folder, uint64_t seed, std::function<double()> clock)
    : _clock(std::move(clock)), _chance(seed), _machines(Machine::readAll(folder / "machines.json"))
{
    begin();
}

void Game::charge(double coins)
{
    // Written this way, the check also refuses NaN. A negative amount would add coins.
    if (!(coins >= 0) || coins > balance())
        throw Refusal{"You don't have enough coins."};
    pay(-coins);
}

void Game::begin(const std::string& scene)
{
    // The shares fill a separate object, which becomes `player` when all of them have run.
    player = share("newPlayer", Json::object());
    if (!scene.empty())
        enterScene(scene);
}

void Game::resume(const Json& kept)
{
    begin();
    // Replaces whole top-level keys: a saved "user" replaces the new one with all its fields,
    // while keys that the save lacks keep their new data.
    player.update(kept);
}

std::map<std::string, std::string> Game::scenes()
{
    std::map<std::string, std::string> all;
    for (auto& [name, entry] : table(Joined::Scenes))
        all[name] = entry.about;
    return all;
}

void Game::enterScene(const std::string& name)
{
    auto scene = table(Joined::Scenes).find(name);
    if (scene == table(Joined::Scenes).end())
        throw std::invalid_argument("there is no scene \"" + name + "\"");
    scene->second.run(*this, {}, player);
}

bool Game::knows(const std::string& call) { return table(Joined::Calls).contains(call); }

std::vector<std::string> Game::payingCalls()
{
    std::vector<std::string> names;
    for (auto& [name, entry] : table(Joined::Calls))
        if (entry.about == "pays")
            names.push_back(name);
    return names;
}

Json Game::call(const std::string& name, const Json& request)
{
    if (!knows(name))
        throw std::invalid_argument("the sample server does not know this call");
    Json before = player, unused;
    auto& entry = table(Joined::Calls).at(name);
    try {
        Json answer = entry.run(*this, request, unused);
        // Just calls with an empty `about` are checked, which are those of CALL. The error is
        // thrown inside the try block, so the coins are put back as well.
        if (entry.about.empty() && balance() != before["user"]["balance"])
            throw std::logic_error("this call changes the player's coins, so it must be a PAYING_CALL");
        return answer;
    } catch (...) {
        player = std::move(before);
        throw;
    }
}

Json Game::share(const std::string& kind, Json answer, const Json& request)
{
    auto& shares = table(Joined::Shares);
    // The space ends the kind, so "spin" doesn't also run the shares of a kind such as "spinner".
    for (auto at = shares.lower_bound(kind + " "); at != shares.end() && at->first.starts_with(kind + " "); ++at)
        at->second.run(*this, request, answer);
    return answer;
}

const Machine& Game::machine(const std::string& key) const
{
    for (auto& machine : machines())
        if (machine.key == key)
            return machine;
    throw Refusal{"There is no machine " + key + "."};
}

const Machine& Game::machineOfRoom(double roomId) const
{
    for (auto& machine : machines())
        if (machine.roomId == roomId)
            return machine;
    throw Refusal{"There is no such room."};
}

} // namespace sample
