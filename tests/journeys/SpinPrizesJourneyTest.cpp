// Whatever a spin brings belongs to the player as soon as the server has answered. These journeys cut the presentation
// short in every way. In the end, the player must see the same as after a new start of the game.

#include "tests/journeys/Journey.h"

#include "sample/server/handlers/Economy.h"
#include "starpak/ui/RaraClip.h"

using sample::Game;
using sample::Json;

struct SpinPrizes;

struct SpinPrize {
    const char* name;
    // The scene, the machine, and the dealer's wish for the spin.
    const char *scene, *machine, *wish;
    // Returns what the player sees of the prize. Called in the lobby, and may go to the machine.
    std::string (*look)(SpinPrizes&);
    void (*prepare)(Game&) = nullptr;
};

struct SpinPrizes : Journey, testing::WithParamInterface<SpinPrize> {
    // Enters the machine and lets its reels turn. The spin brings the prize, and those after it lose.
    void beginSpinWithPrize()
    {
        start(GetParam().scene);
        if (GetParam().prepare)
            GetParam().prepare(game);
        waitForLobby();
        _before = GetParam().look(*this);
        enter(GetParam().machine);
        closePopups();
        beginSpin(GetParam().wish);
        game.player["prepared"] = Json(100, "loss");
    }
    // Called in the lobby.
    void expectPrize()
    {
        picture(std::string(GetParam().name) + " in the lobby");
        // A new VIP level is celebrated after the new level.
        wait(5000);
        closePopups();
        waitUntilAtRest();
        std::string seen = GetParam().look(*this);
        EXPECT_NE(seen, _before);
        startAgain();
        waitForLobby();
        EXPECT_EQ(seen, GetParam().look(*this));
    }

private:
    std::string _before;
};

// ---- What there is to see ----

static std::string balance(SpinPrizes& player) { return player.textOf("lblBalance"); }

static std::string levels(SpinPrizes& player)
{
    return player.textOf("lblLevel") + " " + as<RaraClip>(player.find("logoBadge"))->currentLabel().str();
}

static std::string doubleXp(SpinPrizes& player) { return player.sees("xpPromotionTimer") ? "double XP" : ""; }

static std::string packs(SpinPrizes& player) { return player.textOf("albumSign/packsLabel"); }

static std::string challenge(SpinPrizes& player) { return player.textOf("openButton/progressLabel"); }

static const SpinPrize kPrizes[] = {
    {"Coins", "", "VezirUV", "Big", balance},
    {"Level", "level-up", "VezirUV", "loss", levels},
    {"VipLevel", "vip-level-up", "VezirUV", "loss", levels},
    {"Challenge", "challenge", "VezirUV", "loss", challenge},
    {"MiniGameOfAGoal", "challenge", "VezirUV", "loss", doubleXp,
        [](Game& game) { game.player["challenge"].update({{"spins", 1}, {"goalPrize", "DoubleXp"}}); }},
    {"MiniGameOfTheJourney", "player-journey", "VezirUV", "loss", doubleXp,
        [](Game& game) { game.player.update({{"journeySpins", 2}, {"journeyGift", "DoubleXp"}}); }},
    {"MiniGameOfALingoJackpot", "lingo-jackpot", "VezirUV", "loss", doubleXp,
        [](Game& game) {
            game.player["lingoJackpot"].update({{"letters", "LLIINNGGO"}, {"next", {"O"}}, {"miniGame", "DoubleXp"}});
        }},
    {"MiniGameOfAFireJackpot", "fire-jackpots", "VezirUV", "loss", doubleXp,
        [](Game& game) { game.player["fireJackpots"].update({{"next", {{"BONUS"}}}, {"miniGame", "DoubleXp"}}); }},
    {"StickerPacks", "sticker-album", "VezirUV", "loss", packs,
        [](Game& game) {
            game.enterScene("challenge");
            game.player["challenge"].update({{"spins", 1}, {"goalPrize", "StickerPack"}});
        }},
};

INSTANTIATE_TEST_SUITE_P(, SpinPrizes, testing::ValuesIn(kPrizes), [](auto& info) { return info.param.name; });

// ---- What cuts the presentation short ----

TEST_P(SpinPrizes, ArriveThoughThePlayerLeavesDuringTheSpin)
{
    beginSpinWithPrize();
    leave();
    expectPrize();
}

TEST_P(SpinPrizes, ArriveThoughThePlayerTapsThrough)
{
    beginSpinWithPrize();
    for (int taps = 0; taps < 50; ++taps, wait(150))
        if (auto place = placeToTap("_spinButton"))
            tapAt(*place);
    closePopups();
    waitUntilAtRest();
    leave();
    expectPrize();
}
