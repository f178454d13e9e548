#include "common/gui/scrollpane/ScrollPane.h"
#include "tests/journeys/Journey.h"
#include "ui/inbox/PlayerInboxPopup.h"
#include "ui/inbox/SendGiftsTab.h"

#include <benchmark/benchmark.h>

static Ref<PlayerInboxPopup> openGifts(Journey& player, int64_t friends)
{
    player.start("many-friends");
    auto& ids = player.game.player["friends"]["ids"];
    ids.erase(ids.begin() + friends, ids.end());
    player.waitForLobby();
    auto popup = make<PlayerInboxPopup>(true);
    turn([&] { popup->show(); });
    player.waitFor("selectButton");
    return popup;
}

// Only the sorting should take longer with more friends. Between two measurements, the rows of the last list are freed,
// as the game does now and then. Otherwise, each measurement would be slower than the one before.
static void OpeningTheListOfFriends(benchmark::State& state)
{
    Journey player;
    auto popup = openGifts(player, state.range());
    for (auto _ : state) {
        turn([&] { popup->moveToSendGiftsTab(); });
        state.PauseTiming();
        Lives::collectCycles();
        state.ResumeTiming();
    }
}
BENCHMARK(OpeningTheListOfFriends)->Arg(50)->Arg(5000)->Unit(benchmark::kMillisecond);

// Scrolls by 30 pixels, as in one frame, without drawing. The time should be the same for any number of friends.
static void ScrollingTheListOfFriends(benchmark::State& state)
{
    Journey player;
    auto pane = openGifts(player, state.range())->sendGiftsTab()->getReflectedProperty("_scrollPane").as<ScrollPane>();
    for (auto _ : state)
        turn([&] {
            bool isAtEnd = pane->contentPos() <= pane->contentMaskedBottomOrRightLimit();
            pane->changeContentPosition(isAtEnd ? 0 : pane->contentPos() - 30);
        });
}
BENCHMARK(ScrollingTheListOfFriends)->Arg(50)->Arg(5000)->Unit(benchmark::kMicrosecond);
