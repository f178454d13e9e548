/*
 * Each contest is run by the game's script machine and by Lua in turn, and the best time of each
 * side is kept. The benchmark's own time covers the script alone, because the timer is paused for
 * Lua.
 */
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/starscript/RaraUtils.h"
#include "starpak/definition/starscript/vm/SvmClassInstance.h"
#include "tools/starpak/PackageWriter.h"

#include <benchmark/benchmark.h>
#include <ctime>
#include <lua5.4/lua.hpp>

// Runs the same loops as a script of the game and in Lua, with a million rounds each. "timesLua" is the ratio of their
// times, and should be about 1.

constexpr int kRounds = 1000000;

struct Contest {
    // Also the name of the class in the script, by which createInstance() finds it, so the two
    // must match.
    const char* name;
    const char* script;
    // Must define a global function run(n), as the script's class has a method run(n).
    const char* lua;
};

static constexpr Contest kContests[] = {
    {"Calls",
        "class Calls {"
        "  function add(a, b) { return a + b; }"
        "  function run(n:int) { var sum:int = 0; for (var i:int = 0; i < n; i++) sum = add(sum, 1); return sum; } }",
        "function add(a, b) return a + b end "
        "function run(n) local sum = 0 for i = 0, n - 1 do sum = add(sum, 1) end return sum end"},
    {"Methods",
        "class Methods { var sum:int = 0;"
        "  function add(a) { this.sum = this.sum + a; }"
        "  function run(n:int) { for (var i:int = 0; i < n; i++) this.add(1); return sum; } }",
        "local object = {sum = 0} function object:add(a) self.sum = self.sum + a end "
        "function run(n) for i = 0, n - 1 do object:add(1) end return object.sum end"},
    {"Objects",
        "class Objects {"
        "  function run(n:int) { var sum:int = 0; for (var i:int = 0; i < n; i++) { var o = {a: 1, b: i}; sum += o.a; "
        "} return "
        "sum; } }",
        "function run(n) local sum = 0 for i = 0, n - 1 do local o = {a = 1, b = i} sum = sum + o.a end return sum "
        "end"},
};

// Keeps the shortest time, since disturbances only make a run longer. Runs of 50, 40 and 60 ms
// leave 40 ms. The first run always replaces the initial infinity.
template <class Run> static void keepBest(double& seconds, Run run)
{
    const std::clock_t start = std::clock();
    run();
    seconds = std::min(seconds, double(std::clock() - start) / CLOCKS_PER_SEC);
}

static void Script(benchmark::State& state)
{
    const Contest& contest = kContests[state.range(0)];
    state.SetLabel(contest.name);
    PackageWriter writer;
    writer.addScript(contest.script);
    auto pak = RaraPak::readPak(writer.write(), PakReadLevel::Full);
    pak->setName(contest.name);
    pak->init();
    // The class is looked up by name in the next step, so its package must be registered first.
    RaraPakLibrary::registerLibrary(pak);
    auto object = as<SvmClassInstance>(RaraUtils::createInstance(contest.name));
    lua_State* lua = luaL_newstate();
    luaL_openlibs(lua);
    // This only defines the functions. On failure, Lua leaves the message on top of its stack.
    if (luaL_dostring(lua, contest.lua))
        throw Error(lua_tostring(lua, -1));

    // Both are measured alternately and in processor time, so that a busy machine slows down both.
    double scriptSeconds = INFINITY, luaSeconds = INFINITY;
    for (auto _ : state) {
        keepBest(scriptSeconds, [&] { object->invokeFunctionFromNative("run", arrayOf(kRounds)); });
        state.PauseTiming();
        // Ends a turn outside both measurements, so that cleaning up after the script isn't
        // charged to either side.
        turn([] {});
        keepBest(luaSeconds, [&] {
            lua_getglobal(lua, "run");
            lua_pushinteger(lua, kRounds);
            // Takes one argument and drops the result, so the stack doesn't grow from round to
            // round.
            lua_call(lua, 1, 0);
        });
        state.ResumeTiming();
    }
    // With 60 ms for the script and 40 ms for Lua, this is 1.5.
    state.counters["timesLua"] = scriptSeconds / luaSeconds;
    lua_close(lua);
    RaraPakLibrary::clearLibrary();
}
// The range follows the size of the table, so a new contest is run without a change here.
BENCHMARK(Script)->DenseRange(0, int(std::size(kContests)) - 1)->Unit(benchmark::kMillisecond)->MinTime(1);
