/*
 * Parses the same text with the game's decoder and with nlohmann's library and reports the
 * throughput of both, so that they can be compared. The text is built on first use and kept.
 */
#include "rpc/serialization/JSONDecoder.h"

#include <benchmark/benchmark.h>
#include <nlohmann/json.hpp>

// An answer of 600 kB, similar to that of the login: rooms, assets and players.
static const std::string& answer()
{
    static const std::string text = [] {
        std::string out = R"({"success":true,"errorMessage":null,"errorCode":null,"data":{"$":"71","lobbyRooms":[)";
        for (int i = 0; out.size() < 600'000; ++i) {
            std::string id = std::to_string(i);
            // Puts a comma before each room except the first, since JSON allows none at the end of
            // a list.
            out += (i ? "," : "")
                + (R"({"$":"400002","id":)" + id + R"(,"uniqueName":"Room )" + id + R"(","assetName":"Fireworks)" + id
                    + R"(","clientServiceName":"fireworks","uiDisplayName":"Fireworks of Night )" + id
                    + R"(","mobileDeviceOrientation":"Landscape","roomGroup":"Plain","loaderBehaviour":null,)"
                    + R"("roomType":"SlotMachine","supportMatch":true,"jackpots":[{"$":"60","score":)" + id
                    + R"(,"amount":123456.75},{"$":"60","score":2,"amount":5000000}],"totalBets":[100,250,500,1000,2500]})");
        }
        return out + "]}}";
    }();
    return text;
}

static void IntoJSONObject(benchmark::State& state)
{
    // Converted before the loop, so that only parsing is measured.
    Text text = answer();
    auto pool = JSONDecoderObjectPool::sharedInstance();
    for (auto _ : state) {
        benchmark::DoNotOptimize(JSONObject::fromString(text, pool));
        // The reset belongs to the measured time. It comes after the statement in which the parsed
        // result is a temporary.
        pool->reset();
    }
    state.SetBytesProcessed(int64_t(state.iterations() * answer().size()));
}
BENCHMARK(IntoJSONObject)->Unit(benchmark::kMicrosecond);

static void IntoNlohmann(benchmark::State& state)
{
    for (auto _ : state)
        benchmark::DoNotOptimize(nlohmann::json::parse(answer()));
    // Counts the whole text once for each iteration, from which the library derives the bytes per
    // second.
    state.SetBytesProcessed(int64_t(state.iterations() * answer().size()));
}
BENCHMARK(IntoNlohmann)->Unit(benchmark::kMicrosecond);
