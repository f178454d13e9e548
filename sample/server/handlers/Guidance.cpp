// How the server guides players in slot rooms.

#include "sample/server/handlers/Economy.h"
#include "sample/server/handlers/MiniGames.h"

namespace sample {

// ---- The player's journey: hints, and a gift that opens after three spins ----

constexpr int kSpinsUntilGift = 3;

static Json hint(const char* type, const std::string& name)
{
    return wire("obFm", {{"hintType", type}, {"pakUrl", "gpu/core/events/hint-" + name + ".starpak"}});
}

static Json giftInSight()
{
    return wire("ocwK", {{"programName", "gift"}, {"pakUrl", "gpu/core/events/journey-gift.starpak"}});
}

SHARE("roomLogin", "journey")
{
    // Without a stored count the journey is taken as finished, so a player gets hints only after
    // something has set "journeySpins", as the scene below does.
    int spins = game.player.value("journeySpins", kSpinsUntilGift);
    if (spins == 0)
        answer["playerJourneyActivities"].push_back(hint("UserXP", "levels"));
    else if (spins < kSpinsUntilGift)
        answer["playerJourneyActivities"].push_back(giftInSight());
}

SHARE("spin", "journey")
{
    // Starting from 0, the first spin shows the gift and a hint, the second adds nothing, and the
    // third awards the gift. The fourth gives 4 and returns before storing it, so the count rests
    // at 3 and the gift can't come twice.
    int spins = game.player.value("journeySpins", kSpinsUntilGift) + 1;
    if (spins > kSpinsUntilGift)
        return;
    game.player["journeySpins"] = spins;
    if (spins == 1)
        answer["playerJourneyActivities"] = {giftInSight(), hint("General", "gift")};
    if (spins == kSpinsUntilGift)
        answer["playerJourneyActivities"].push_back(wire("1a5u",
            {{"miniGameData",
                 awardMiniGame(game, game.player.value("journeyGift", "CurrencyAward"), {{"amount", 10'000}})},
                {"indicatorProgramName", "gift"}}));
}

SCENE("player-journey", "In a slot room the player gets hints, and a gift after three spins")
{
    game.player["journeySpins"] = 0;
}

// ---- The machine that the next level unlocks ----

SHARE("login", "unlockRoomHint")
{
    if (game.player.value("hintsAtRooms", false))
        answer["unlockRoomHint"] = wire("237", {{"displayTimeInMs", 5000}, {"timeAfterLevelUpInSecs", 10}});
}

SCENE("unlock-room-hint", "A slot room shows which machine the next level unlocks")
{
    // The level decides which machine comes next, so it is set together with the flag that makes
    // the login send the hint.
    setLevel(game, 3);
    game.player["hintsAtRooms"] = true;
}

} // namespace sample
