// The modules as scripts, and scripts that come while the game runs. Their sources are in art/served/modules.

#include "sample/server/Game.h"

namespace sample {

// The address of a package, with the CRC by which the client checks it.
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

// Names of packages. Without a master the client runs the modules that it has built in.
SHARE("newPlayer", "0 modules")
{
    answer["modules"] = {{"master", nullptr}, {"each", Json::array()}, {"runtime", Json::array()}};
}

SHARE("bootLogin", "0 modules")
{
    if (!game.player["modules"]["master"].is_null())
        answer["moduleLibrary"] = library(game);
    // For journeys: laid over the answer, key by key.
    answer.update(game.player.value("bootLogin", Json::object()));
}

SHARE("login", "scripts") { answer["scriptPaks"] = scripts(game, "application", "Application"); }

CALL("scriptPakFacade.getModuleLibraryById") { return library(game); }
CALL("scriptPakFacade.getRuntimeScriptPaks") { return runtimeScripts(game); }
POLL("D0La") { return runtimeScripts(game); }

SCENE("script-modules", "The modules run as scripts, one of which makes a dollar buy twice the coins")
{
    game.player["modules"]["master"] = "generous";
}

} // namespace sample
