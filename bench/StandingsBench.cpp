/*
 * Measures how the standings popup copes with few and with many rows. Standings starts a game,
 * waits for the lobby, loads the popup's package, puts its clip on the stage and fills the data,
 * all before timing begins. open() then builds a view on that clip and data, and the benchmarks
 * time either opening and destroying such views or scrolling a single one.
 */
#include "tests/journeys/Journey.h"

#include "common/gui/GuiUtils.h"
#include "common/gui/StageHelper.h"
#include "common/gui/StageLayer.h"
#include "common/gui/scrollpane/ScrollPane.h"
#include "common/tasks/TaskRace.h"
#include "data/tournaments/TournamentData.h"
#include "gpu/AvailabilityLevel.h"
#include "gpu/RaraPakAvailabilityTask.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/lazy/LazyFeature.h"
#include "ui/tournaments/TournamentLeaderBoardView.h"

#include <benchmark/benchmark.h>

namespace {

// The popup with the standings of a tournament. The player is in the middle of the rows.
struct Standings : Journey {
    explicit Standings(int rows)
    {
        start();
        waitForLobby();
        bool isLoaded = false;
        auto load = RaraPakAvailabilityTask::getTaskRace(
            LazyFeature::TournamentLeaderboardPopup->urlsAsStrings(), AvailabilityLevel::GPU);
        // The handler refers to the local isLoaded, so the constructor must not go on before
        // waitUntil() has seen it set.
        load->getCompleteSignal()->addOnce(clock, [&] { isLoaded = true; });
        load->execute();
        waitUntil("the package", [&] { return isLoaded; });
        StageHelper::addChild(
            clip = GuiUtils::createClip("com.orvanta.tournaments.TournamentLeaderBoardPopup"), StageLayer::Popup);

        data->players = make<List<Ref<TournamentPlayer>>>();
        for (int rank = 1; rank <= rows; ++rank) {
            auto player = make<TournamentPlayer>();
            // Just one row gets the player's own id, such as rank 25 of 50. The others get their
            // negative rank, so they differ from one another.
            player->id = rank == rows / 2 ? double(game.player["user"]["id"]) : -rank;
            player->fullName = Text("Player ") + rank;
            player->rank = rank;
            player->score = 10. * (rows - rank);
            data->players->push(player);
        }
    }
    Ref<TournamentLeaderBoardView> open()
    {
        auto view = make<TournamentLeaderBoardView>(clip, "Lobby");
        view->update(data);
        return view;
    }

    Ref<RaraClip> clip;
    Ref<TournamentData> data = make<TournamentData>();
};

} // namespace

// Opening and scrolling should take about the same time for 50 and for 5,000 rows.
static void StandingsOpen(benchmark::State& state)
{
    Standings standings(int(state.range()));
    for (auto _ : state)
        turn([&] { standings.open()->destroy(); });
}
BENCHMARK(StandingsOpen)->Arg(50)->Arg(5000)->Iterations(50)->Unit(benchmark::kMillisecond);

// Scrolls back and forth by 30 pixels.
static void StandingsScroll(benchmark::State& state)
{
    Standings standings(int(state.range()));
    auto view = standings.open();
    auto pane = view->scrollPane();
    int step = 0;
    // The first 10 steps move by -30, and then the direction changes every 20 steps: step 10 gives
    // 20 / 20 % 2 = 1, so +30, and step 30 gives 40 / 20 % 2 = 0, so -30. The moves add up to at
    // most 300 to either side of the start.
    for (auto _ : state)
        turn([&] { pane->changeContentPosition(pane->contentPos() + ((step++ + 10) / 20 % 2 ? 30 : -30)); });
    view->destroy();
}
BENCHMARK(StandingsScroll)->Arg(50)->Arg(5000)->Iterations(2000)->Unit(benchmark::kMicrosecond);
