// Modules as scripts, and scripts that the client loads while the game runs. Their sources are in art/served/modules.

#include "sample/server/Game.h"

namespace sample {

// Returns the address of a package, including its checksum.
static std::string addressOf(Game& game, const std::string& name)
{
    return game.addressOf("modules/" + name + ".starpak");
}

static Json library(Game& game)
{
    const Json& modules = game.player["modules"];
    Json own = Json::array();
    for (std::string name : modules["each"])
        own.push_back(wire("Docf", {{"name", name}, {"version", "1.0"}, {"pakUrl", addressOf(game, name)}}));
    return wire("U53h",
        {{"id", 1}, {"name", modules["master"]}, {"masterPakUrl", addressOf(game, modules["master"])},
            {"modules", own}});
}

static Json scripts(Game& game, const char* list, const char* level)
{
    Json all = Json::array();
    for (std::string name : game.player["modules"].value(list, Json::array()))
        all.push_back(wire(
            "L4D5", {{"id", all.size() + 1}, {"name", name}, {"level", level}, {"pakUrl", addressOf(game, name)}}));
    return all;
}

static Json runtimeScripts(Game& game) { return wire("O02s", {{"scripts", scripts(game, "runtime", "Runtime")}}); }

// The names of packages. Without a "master", the client uses its own modules instead of scripts.
SHARE("newPlayer", "0 modules")
{
    answer["modules"] = {{"master", nullptr}, {"each", Json::array()}, {"runtime", Json::array()}};
}

SHARE("bootLogin", "0 modules")
{
    if (!game.player["modules"]["master"].is_null())
        answer["moduleLibrary"] = library(game);
    // These fields replace those of the answer. Journeys set them.
    answer.update(game.player.value("bootLogin", Json::object()));
}

SHARE("login", "scripts")
{
    answer["scriptPaks"] = scripts(game, "application", "Application");
    if (request.is_object() && request.value("brandName", Json()) == "corvalle")
        answer["scriptPaks"].push_back(wire("L4D5",
            {{"id", 4100}, {"name", "corvalle-popups"}, {"level", "Application"},
                {"pakUrl", addressOf(game, "corvalle-popups")}}));
}

CALL("scriptPakFacade.getModuleLibraryById") { return library(game); }
CALL("scriptPakFacade.getRuntimeScriptPaks") { return runtimeScripts(game); }
POLL("D0La") { return runtimeScripts(game); }

SCENE("script-modules", "The modules run as scripts. One of them doubles the coins for each dollar")
{
    game.player["modules"]["master"] = "generous";
}

} // namespace sample
