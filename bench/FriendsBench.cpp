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

// Sorting them is all that grows with their number. The rows of the last list are collected between two openings, as
// the game does now and then. Otherwise, each opening would be slower than the one before.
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

// A frame's move of 30 pixels, without drawing. It shall cost the same for any number.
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
