// Special offers: the happy hour and the puzzle sale. Also the promotion codes.

#include "sample/server/handlers/MiniGames.h"
#include "sample/server/handlers/Scheduled.h"

namespace sample {

// ---- The happy hour. The client determines when it begins and ends ----

SHARE("login", "happyHour")
{
    if (!game.player.contains("happyHour"))
        return;
    // A copy, so the segmentation goes into this answer only and isn't stored with the player.
    Json fields = game.player["happyHour"];
    fields["matchingSegmentation"] = selling({2911, 2912});
    answer["dynamicAssets"].push_back(scheduled("418", 3954, "HappyHour", "events/happy-hour", fields));
}

SCENE("happy-hour", "A happy hour of three minutes, which is repeated half an hour after its end")
{
    game.player["happyHour"] = {{"durationInSecs", 180}, {"renewalInMinutes", 30}, {"featureBarLocation", "TOP_RIGHT"}};
}

// ---- The puzzle sale: players who buy all three pieces win a prize ----

constexpr int kFirstPiece = 3961, kPieces = 3;
constexpr double kPuzzlePrize = 2'000'000;

SHARE("offers", "puzzleSale")
{
    // Without a sale the loop doesn't run. The pieces have the ids 3961 to 3963 and cost 1.99,
    // 3.99 and 5.99.
    for (int piece = 0; game.player.contains("puzzleSale") && piece < kPieces; ++piece)
        answer.push_back({{"id", kFirstPiece + piece}, {"price", 1.99 + 2 * piece}, {"bonus", 50}});
}

SHARE("login", "puzzleSale")
{
    if (!game.player.contains("puzzleSale"))
        return;
    // The end time and the pieces already bought come from the player's data, and the rest is
    // added below.
    Json sale = wire("BIFR", game.player["puzzleSale"]);
    sale.update({{"roomPakUrl", "gpu/core/events/puzzle-sign.starpak"}, {"prize", kPuzzlePrize},
        {"dynamicAsset",
            scheduled("406", 3955, "GenericPopup", "events/puzzle",
                {{"matchingSegmentation", selling({kFirstPiece, kFirstPiece + 1, kFirstPiece + 2})}})}});
    answer["puzzleSale"] = sale;
}

SHARE("purchase", "puzzleSale")
{
    int offer = answer["productOfferId"];
    // Purchases of other offers arrive here too, and must not touch the puzzle.
    if (offer < kFirstPiece || offer >= kFirstPiece + kPieces)
        return;
    Json& bought = game.player["puzzleSale"]["boughtOfferIds"];
    // A piece bought again doesn't count. So the list reaches three pieces only once in a sale,
    // and the prize is given once.
    if (std::ranges::count(bought, Json(offer)))
        return;
    bought.push_back(offer);
    if (bought.size() == kPieces)
        answer["miniGameDatas"].push_back(awardMiniGame(game, "CurrencyAward", {{"amount", kPuzzlePrize}}));
}

SCENE("puzzle-sale", "In the slot rooms, a puzzle is on sale. The player already has one piece")
{
    // The first piece is already in the list, so buying 3962 and 3963 completes the puzzle.
    game.player["puzzleSale"] = {{"endTime", game.now() + kHour}, {"boughtOfferIds", {kFirstPiece}}};
}

// ---- Promotion codes: "WELCOME" gives coins once ----

constexpr double kWelcomeCoins = 30'000;

static Json promotionOf(Game& game, const std::string& code)
{
    // A claimed code and an unknown one both end here without a prize, and differ only in the
    // status.
    if (code != "WELCOME" || game.player.value("hasClaimedWelcome", false))
        return wire(
            "284", {{"promotionCode", code}, {"status", code == "WELCOME" ? "AlreadyClaimed" : "FailNotExist"}});
    // The player gets the coins only when claiming the promotion, so the payment for the mini-game is taken back.
    Json prize = awardMiniGame(game, "CurrencyAward", {{"amount", kWelcomeCoins}});
    game.pay(-kWelcomeCoins);
    return wire("284", {{"promotionCode", code}, {"status", "GoodToClaim"}, {"miniGameData", prize}});
}

SHARE("login", "promotionCode")
{
    // The login request may be something other than an object, and value() would throw on that.
    if (Json code = request.is_object() ? request.value("promotionCode", Json()) : Json(); code.is_string())
        answer["promotionData"] = promotionOf(game, code);
}

CALL("promotionFacade2.getPromotionUserData")
{
    // Only shows the promotion. It doesn't set hasClaimedWelcome, so the player can ask again
    // before claiming.
    return wire("283", {{"promotionData", promotionOf(game, request.at("code"))}});
}

SHARE("promotionClaim", "promotionCode")
{
    // Any other code is passed over here without a refusal.
    if (request.at("code") != "WELCOME")
        return;
    if (game.player.value("hasClaimedWelcome", false))
        throw Refusal{"This code has been used."};
    game.player["hasClaimedWelcome"] = true;
    game.pay(kWelcomeCoins);
    // Read after the payment, so that it includes the 30,000 coins.
    answer["userBalance"] = game.balance();
}

} // namespace sample
