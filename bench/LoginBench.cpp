#include "tests/client/pm/ModelFixture.h"

#include <benchmark/benchmark.h>

namespace {
// The answer to a login, with 200 rooms and 600 levels.
struct LargeLogin : Models {
    LargeLogin()
    {
        Models::SetUp();
        Json pages = Json::array(), entries = Json::array();
        for (int id = 1; id <= 200; ++id) {
            std::string name = "Room" + std::to_string(id);
            answer["lobbyRooms"].push_back(wire("400002",
                {{"id", id}, {"uniqueName", name}, {"assetName", name}, {"uiDisplayName", name},
                    {"clientServiceName", "fireworks"}, {"roomType", "SlotMachine"}, {"supportMatch", true}}));
            entries.push_back(
                wire("9v38", {{"roomId", id}, {"minimumXpLevelNumber", id}, {"featuredBadgeType", "New"}}));
            if (entries.size() == 8)
                pages.push_back(wire("nFXF", {{"entries", std::exchange(entries, Json::array())}}));
        }
        answer["lobbyLists"] = Json::array({wire("S5FV", {{"lobbyListType", "Slots"}, {"pages", pages}})});
        answer["economy"]["levelValues"] = levels(1, 600);
        text = answer.dump();
    }
    ~LargeLogin() override { Models::TearDown(); }
    void TestBody() override {}

    Text text;
};
} // namespace

static void LoginJsonAlone(benchmark::State& state)
{
    LargeLogin login;
    for (auto _ : state)
        turn([&] { benchmark::DoNotOptimize(JSONObject::fromString(login.text)); });
}
BENCHMARK(LoginJsonAlone)->Unit(benchmark::kMicrosecond);

// Reads the answer and creates its records.
static void LoginIsRead(benchmark::State& state)
{
    LargeLogin login;
    for (auto _ : state)
        turn([&] {
            benchmark::DoNotOptimize(OrvixRPCObjectRepository::fromJSONObject(JSONObject::fromString(login.text)));
        });
}
BENCHMARK(LoginIsRead)->Unit(benchmark::kMicrosecond);

// Reads the answer and updates all models, as at the first login. It should take at most twice as long as reading the
// JSON text alone.
static void LoginIsReadAndDelivered(benchmark::State& state)
{
    LargeLogin login;
    for (auto _ : state) {
        state.PauseTiming();
        // At the end of this turn, the objects of the last run are freed.
        turn([&] {
            login.begin();
            ApplicationLoginResponseMessage::Current = nullptr;
            ApplicationLoginResponse::response = nullptr;
        });
        state.ResumeTiming();
        turn([&] {
            auto response = OrvixRPCObjectRepository::fromJSONObject(JSONObject::fromString(login.text));
            auto message = make<ApplicationLoginResponseMessage>(as<ApplicationLoginResponse>(response), true, true);
            ApplicationLoginResponseMessage::responseSignal()->dispatchWithData(message);
            login.context->send(message);
        });
    }
    if (!login.lobby->getRoomById(200) || !login.user->userXpLevel())
        state.SkipWithError("the answer didn't reach the models");
}
BENCHMARK(LoginIsReadAndDelivered)->Unit(benchmark::kMicrosecond)->Iterations(200);
