// What the player collects over time: stickers, moves in a board game, and savings in a piggy bank.

#include "sample/server/handlers/Collections.h"
#include "sample/server/handlers/Economy.h"
#include "sample/server/handlers/MiniGames.h"
#include "sample/server/handlers/Scheduled.h"

namespace sample {

// ---- A sticker album ----

static const struct {
    const char* name;
    // A sticker's number is its page times 6 plus its place on the page: number 7 is "Sun". Other
    // code here divides by 6 to get back to the name, so each page must keep six stickers.
    std::array<const char*, 6> stickers;
} kPages[] = {{"Sea", {"Fish", "Crab", "Octopus", "Turtle", "Shell", "Anchor"}},
    {"Sky", {"Moon", "Sun", "Planet", "Rocket", "Kite", "Balloon"}},
    {"Sweets", {"Candy", "Cupcake", "Lollipop", "Cherries", "Melon", "Grapes"}}};
// kStickers must equal the number of pages times six, because it sizes "owned" and limits the
// random picks.
constexpr int kStickers = 18, kPackSize = 3, kPacksForReward = 5;
constexpr double kSparePrice = 500, kPacksReward = 20'000, kAlbumDollars = 10, kAlbumPrize = 1'000'000;

// Returns the stored album, and begins one that lasts seven days if there is none. Code that only
// wants to know whether an album exists must check game.player first.
static Json& album(Game& game)
{
    if (!game.player.contains("album"))
        game.player["album"] = {{"owned", std::vector<int>(kStickers)}, {"packs", 0}, {"opened", 0},
            {"endTime", game.now() + 7 * kDay}, {"prepared", Json::array()}};
    return game.player["album"];
}

Json albumOf(Game& game)
{
    // Only `kept` is a reference to the stored album; `pages` is a new value.
    Json &kept = album(game), pages = Json::array();
    // The number runs on across pages, so that it matches the index in "owned". The last sticker
    // of each page, at 5, 11 and 17, is the gold one.
    for (size_t number = 0; auto& page : kPages) {
        Json stickers = Json::array();
        for (auto* name : page.stickers) {
            stickers.push_back(wire("wnaR",
                {{"name", name}, {"title", name}, {"rarity", number % 6 == 5 ? "Gold" : "Common"},
                    {"quantity", kept["owned"][number]}}));
            ++number;
        }
        pages.push_back(wire("LMN5",
            {{"identifier", page.name}, {"name", page.name}, {"programName", page.name}, {"stickers", stickers}}));
    }
    // The next multiple of five above the opened packs: 4 opened packs give 5, and 5 give 10,
    // because the reward for the fifth has then been paid.
    int nextReward = (int(kept["opened"]) / kPacksForReward + 1) * kPacksForReward;
    return wire("9y1H",
        {{"id", 1}, {"name", "Wonders"}, {"programName", "wonders"}, {"albumType", "Stickers"}, {"pages", pages},
            {"pakUrl", "gpu/core/events/album.starpak"}, {"pageArtPakUrl", "gpu/core/events/stickers.starpak"},
            {"winPopupPakUrl", "gpu/core/events/album-won.starpak"}, {"endTime", kept["endTime"]},
            {"prizeDollars", kAlbumDollars}, {"packsOpenedSoFar", kept["opened"]},
            {"packsOpenRewards", Json::array({wire("crch", {{"packsOpened", nextReward}, {"coins", kPacksReward}})})},
            {"stickerPacks",
                Json::array({wire("Yixg", {{"id", 1}, {"groupName", "Common"}, {"quantity", kept["packs"]}})})}});
}

// This doesn't check or reduce "packs"; the call that opens a waiting pack does so beforehand.
// Other callers thus open an extra pack.
Json openStickerPack(Game& game)
{
    Json &kept = album(game), picks = Json::array();
    auto isComplete = [&] { return std::ranges::count(kept["owned"], Json(0)) == 0; };
    // Noted before the stickers are added, so that the album prize is paid only by the pack that
    // fills the last gap.
    bool wasComplete = isComplete();
    double win = 0;
    for (int pick = 0; pick < kPackSize; ++pick) {
        // Journeys can determine which stickers come next.
        size_t number = kept["prepared"].empty() ? size_t(game.random(kStickers)) : size_t(kept["prepared"][0]);
        // Prepared numbers are used up from the front, and random picks follow when they run out.
        // They must lie between 0 and 17.
        if (!kept["prepared"].empty())
            kept["prepared"].erase(0);
        // Read before the count is raised. If a pack holds the same missing sticker twice, the
        // first is new and the second already brings 500 coins as a spare.
        int had = kept["owned"][number];
        kept["owned"][number] = had + 1;
        win += had ? kSparePrice : 0;
        picks.push_back(wire("1sqo",
            {{"stickerName", kPages[number / 6].stickers[number % 6]}, {"isNew", had == 0},
                {"sale", had ? wire("IKWL", {{"coins", kSparePrice}}) : Json()}}));
    }
    // Raised before the reward is computed, so the fifth pack itself brings the 20,000. If it also
    // holds one spare sticker, the win is 20,500.
    kept["opened"] = int(kept["opened"]) + 1;
    bool completes = !wasComplete && isComplete();
    win +=
        (int(kept["opened"]) % kPacksForReward ? 0 : kPacksReward) + (completes ? boughtCoins(game, kAlbumPrize) : 0);
    game.pay(win);
    return wire(
        "fT0C", {{"picks", picks}, {"winAmount", win}, {"albumCompleted", completes}, {"stickerAlbum", albumOf(game)}});
}

PAYING_CALL("stickerAlbumFacade.openPack")
{
    Json& kept = album(game);
    // The album is over at the very moment of its end time, here as well as at login.
    if (kept["packs"] <= 0 || game.now() >= kept["endTime"])
        throw Refusal{"There is no pack to open."};
    // The pack is taken first, so that the album in the answer shows the remaining number.
    kept["packs"] = int(kept["packs"]) - 1;
    return openStickerPack(game);
}

SHARE("login", "album")
{
    // The first condition must come first, since album() would begin an album for a player who has
    // none.
    if (!game.player.contains("album") || game.now() >= album(game)["endTime"])
        return;
    answer["stickerAlbums"].push_back(albumOf(game));
    addSign(answer, 3951, "events/album-sign", "Both");
}

SCENE("sticker-album", "An album is begun, and six packs wait to be opened")
{
    album(game)["packs"] = 6;
    // Sticker 1 appears twice, so the player starts with five different stickers, one of them with
    // a spare. The counts are added to those that an existing album has.
    for (int number : {0, 1, 1, 5, 7, 14})
        album(game)["owned"][size_t(number)] = int(album(game)["owned"][size_t(number)]) + 1;
}

// ---- A board game, the prize quest ----

constexpr double kSquares[] = {0, 1, 2, 0, 5, 1, 3, 0, 2, 10, 1, 0, 3, 2, 1, 20};
constexpr int kSquareCount = std::size(kSquares), kManyMoves = 10;
static double questBet(int moves) { return moves > kManyMoves ? 2000 : 1000; }

// A new quest has no moves, so it can't be played until something sets "moves".
static Json& quest(Game& game)
{
    if (!game.player.contains("quest"))
        game.player["quest"] = {{"moves", 0}, {"square", 0}, {"endTime", game.now() + 2 * kDay}};
    return game.player["quest"];
}

Json questOf(Game& game)
{
    Json &kept = quest(game), squares = Json::array();
    // The names depend on the factor: 10 and 20 are chests, smaller wins are coins, and 0 is a
    // rest.
    for (double factor : kSquares)
        squares.push_back(wire("D79L",
            {{"betFactor", factor},
                {"programName",
                    factor >= 10     ? "Chest"
                        : factor > 0 ? "Coins"
                                     : "Rest"}}));
    return wire("Xykf",
        {{"id", 1}, {"programName", "island"}, {"pakUrl", "gpu/core/events/quest.starpak"},
            {"movesLeft", kept["moves"]}, {"currentSquare", kept["square"]}, {"endTime", kept["endTime"]},
            {"squares", squares},
            {"betLevels",
                {wire("TFuI", {{"minMoves", 0}, {"bet", questBet(0)}}),
                    wire("TFuI", {{"minMoves", kManyMoves}, {"bet", questBet(kManyMoves + 1)}})}}});
}

PAYING_CALL("prizeQuestFacade.play")
{
    Json& kept = quest(game);
    // The board is a ring of 16 squares: 5 steps from square 14 lead to 19 % 16 = 3. Nothing is
    // stored until the check below has passed.
    int moves = kept["moves"], steps = 1 + game.random(6), square = (int(kept["square"]) + steps) % kSquareCount;
    if (moves <= 0 || game.now() >= kept["endTime"])
        throw Refusal{"There is no move left."};
    kept.update({{"moves", moves - 1}, {"square", square}});
    // `moves` is still the number before this move. With 3 moves left, landing on square 9 pays 10
    // * 1,000 coins.
    double win = kSquares[square] * questBet(moves);
    game.pay(win);
    return wire("Ij7p",
        {{"rounds", Json::array({wire("OWyl", {{"steps", steps}, {"winAmount", win}})})},
            {"prizeQuest", questOf(game)}});
}

SHARE("login", "quest")
{
    if (!game.player.contains("quest") || game.now() >= quest(game)["endTime"])
        return;
    answer["prizeQuests"].push_back(questOf(game));
    addSign(answer, 3952, "events/quest-sign", "Both");
    answer["dynamicAssets"].push_back(scheduled("xHzg", 2708, "LobbyControlPanelButton", "lobby/buttons/quest",
        {{"buttonType", "PRIZE_QUEST"}, {"prizeQuestId", 1}}));
}

SCENE("prize-quest", "A board game runs, and the player has three moves") { quest(game)["moves"] = 3; }

// ---- A piggy bank, which grows with each bet until the player buys its contents ----

constexpr int kPiggyOffer = 3960;
// kPiggyShare is a factor, not a percentage: a bet of 1,000 adds 5,000 coins. A new bank is full
// after bets of 90,000 in total.
constexpr double kPiggyStart = 50'000, kPiggyFull = 500'000, kPiggyShare = 5;

static Json& piggyBank(Game& game)
{
    if (!game.player.contains("piggyBank"))
        game.player["piggyBank"] = {{"value", kPiggyStart}};
    return game.player["piggyBank"];
}

Json piggyBankOf(Game& game)
{
    return wire("CbcN",
        {{"id", 1}, {"name", "Piggy bank"}, {"programName", "piggy"}, {"value", piggyBank(game)["value"]},
            {"topBarPakUrl", "gpu/core/events/piggy-button.starpak"}, {"popupPakUrl", "gpu/core/events/piggy.starpak"},
            {"productOfferIds", {kPiggyOffer}}});
}

CALL("piggyBankFacade.refreshPiggyBank") { return piggyBankOf(game); }

SHARE("login", "piggyBank")
{
    if (!game.player.contains("piggyBank"))
        return;
    answer["piggyBanks"].push_back(piggyBankOf(game));
    addSign(answer, 3953, "events/piggy-sign", "Both");
}

SHARE("spin", "piggyBank")
{
    // Spins during a contest don't fill the bank, nor do those of a player who has none.
    if (!game.player.contains("piggyBank") || game.player.value("contest", "") != "")
        return;
    // The sum is capped: 498,000 plus a bet of 1,000 would be 503,000, but 500,000 is stored. A
    // request without "totalBet" adds nothing.
    double value = std::min(double(piggyBank(game)["value"]) + request.value("totalBet", 0.) * kPiggyShare, kPiggyFull);
    piggyBank(game)["value"] = value;
    answer["piggyBanks"].push_back(wire("bFgd", {{"id", 1}, {"value", value}, {"piggyBankFull", value >= kPiggyFull}}));
}

SHARE("offers", "piggyBank")
{
    if (game.player.contains("piggyBank"))
        answer.push_back({{"id", kPiggyOffer}, {"price", 2.99}, {"coins", 10'000}});
}

MINI_GAME("PiggyBankBreak")
{
    // Takes the savings and resets the bank to its starting 50,000 in one step, so the same coins
    // can't be paid twice and the answer shows the new value.
    double saved = std::exchange(piggyBank(game)["value"], kPiggyStart);
    game.pay(saved);
    return wire("zb75", {{"winAmount", saved}, {"piggyBank", piggyBankOf(game)}});
}

SHARE("purchase", "piggyBank")
{
    // The offer's id links the bank, the offer and the purchase. The purchase only awards the
    // mini-game here, and the savings are paid when that game takes them out of the bank.
    if (answer["productOfferId"] == kPiggyOffer)
        answer["miniGameDatas"].push_back(awardMiniGame(game, "PiggyBankBreak"));
}

// The call is made for its side effect: it creates the bank, which switches on the shares above.
SCENE("piggy-bank", "A piggy bank fills with each spin") { piggyBank(game); }

} // namespace sample
