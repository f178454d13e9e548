// Mini-games without a game: the client only shows their prizes, such as coins, boosts and gifts. Also the hidden
// objects.

#include "sample/server/handlers/Collections.h"
#include "sample/server/handlers/MiniGames.h"
#include "sample/server/handlers/Scheduled.h"
#include "sample/server/slots/Machine.h"

namespace sample {

// Returns the amount that it pays, so that a record can pay and show the same number in one
// expression. Each use pays again.
static double paid(Game& game, double coins)
{
    game.pay(coins);
    return coins;
}

// The default 30 is an int, so value() returns an int and drops a part of a minute: 12.5 minutes
// count as 12.
static double endOf(Game& game, const Json& wishes) { return game.now() + wishes.value("minutes", 30) * kMinute; }

// ---- Coins and currencies ----

MINI_GAME("CurrencyAward")
{
    std::string name = request.value("currency", "Coins");
    double amount = request.value("amount", name == "Coins" ? 25000. : 10.);
    // The reference lets one line change either place. Coins are part of the user, other
    // currencies have their own entries. Such an entry must already hold a number, because
    // converting a null to double throws. "newBalance" already includes the award.
    Json& balance = name == "Coins" ? game.player["user"]["balance"] : game.player["currencies"][name];
    balance = double(balance) + amount;
    return wire("ywgm",
        {{"programName", name}, {"awardedAmount", amount}, {"actualAwardedAmount", amount}, {"newBalance", balance},
            {"currency", wire("sQSs", {{"name", name}, {"programName", name}, {"balance", balance}})}});
}

MINI_GAME("DailyBonus")
{
    // The bonus is made due first, so that the claim below doesn't depend on when the player last
    // took it. The usual handler then does the claim, and its answer becomes part of the record.
    game.player["bonuses"]["dailyDue"] = game.now();
    return wire("j95W", {{"featureViewType", "NoArt"}, {"dailyBonus", game.call("dailyBonusFacade.claim", {})}});
}

// With the wishes "fireJackpotId" and "reward", the award is one that a room with this jackpot can show.
MINI_GAME("FireJackpotReward")
{
    Json reward = wire("430",
        {{"fireJackpotId", request.value("fireJackpotId", 0)}, {"programName", request.value("reward", "Major")},
            {"winAmount", paid(game, request.value("amount", 180000.))}});
    return wire("5rBh", {{"featureViewType", "NoArt"}, {"rewardData", reward}});
}

MINI_GAME("TimeProgressiveJackpot")
{
    // The win is kept in a variable because the record needs it twice, and a second call of paid()
    // would pay twice. The "multiplier" is only shown; it isn't applied to the amount. A wish
    // "jackpot" replaces the default one in the record but doesn't change the payment.
    double win = paid(game, request.value("amount", 750000.));
    Json jackpot = wire("LLys",
        {{"id", 1}, {"programName", "clock"}, {"startTime", game.now()}, {"seed", 100}, {"incrementPerSecond", 0.05},
            {"lastWinTime", game.now()}, {"lastWinAmount", win}});
    return wire("eoow", {{"winAmount", win}, {"multiplier", 3}, {"jackpot", request.value("jackpot", jackpot)}});
}

// ---- Benefits for a limited time ----

MINI_GAME("DoubleXp")
{
    // This replaces a promotion that is still running and doesn't extend it: with 80 minutes left,
    // an award of 30 minutes leaves 30.
    game.player["xpPromotion"] = {{"factor", 2}, {"expiryDate", endOf(game, request)}};
    return wire("416", {{"expiryDate", endOf(game, request)}});
}

MINI_GAME("VipBoost")
{
    // The boost is stored beside the user, so the player's own "vipScore" stays as it is.
    game.player["vipBoost"] = {{"vipScore", 72500}, {"expiryDate", endOf(game, request)}};
    return wire(
        "RVb9", {{"vipBoost", wire("CPtL", game.player["vipBoost"])}, {"activeMinutes", request.value("minutes", 30)}});
}

MINI_GAME("TurboBonus")
{
    game.player["bonuses"]["periodicDue"] = game.now();
    return wire("300016", {{"earliestTimeToClaim", game.now()}});
}

MINI_GAME("AllSlotsOpen")
{
    // Only the end is stored. The login's share "open slots" compares it with the current time, so
    // nothing has to be reset when it has passed.
    game.player["allSlotsOpenUntil"] = endOf(game, request);
    return wire("417", {{"expiryDate", endOf(game, request)}});
}

// The shares of a kind run in alphabetical order, so the lobby's share has already added the lists.
SHARE("login", "open slots")
{
    // A player who never had this prize has the end 0, so the machines keep their levels.
    if (game.now() >= game.player.value("allSlotsOpenUntil", 0.))
        return;
    // The loops need references, as copies would leave the answer unchanged. Only this answer is
    // changed, so the levels are back at the first login after the end.
    for (Json& list : answer["lobbyLists"])
        for (Json& page : list["pages"])
            for (Json& entry : page["entries"])
                entry["minimumXpLevelNumber"] = 1;
}

MINI_GAME("RewardClub")
{
    // The new list replaces any clubs that the player had.
    game.player["bonuses"]["clubs"] = Json::array({wire("300011", {{"id", 1}, {"coins", 0}, {"daysLeft", 30}})});
    return wire("300014", {{"rewardClubId", 1}, {"daysLeft", 30}, {"winAmount", paid(game, 50000)}});
}

MINI_GAME("ShopCoupon")
{
    // This has the same form as in the scene "shop-coupon", and credit() reads it. At a greeting,
    // the shop's share has already run, so the client gets the coupon through this record and not
    // through "appLoginShopCoupon".
    game.player["coupon"] = {{"coinsFactor", 2}, {"expiryTime", endOf(game, request)}};
    return wire("fRaT", game.player["coupon"]);
}

// ---- Prizes in other parts of the game ----

// Lets a spin in this room win the free spins. It costs nothing, and changes nothing else for the player.
MINI_GAME("FreeSpins")
{
    constexpr double kBet = 500;
    int quantity = request.value("quantity", 5);
    auto& machine = game.machine(request.value("machine", "Fish"));
    double balance = game.balance();
    // This copy restores the user after the spin. It must be taken before the bet is added to the
    // balance.
    Json user = game.player["user"];
    // The bet is added so that a player with too few coins can spin too: a balance of 200 becomes
    // 700, which covers the bet of 500.
    game.player["user"]["balance"] = balance + kBet;
    // The prepared loss keeps the spin from winning anything besides the free spins. Both this and
    // the gift must be set before the call.
    game.player["prepared"] = Json::array({"loss"});
    game.player["giftOfFreeSpins"] = quantity;
    game.call("roomFacade.performSpin", {{"roomId", machine.roomId}, {"totalBet", kBet}});
    // Only "user" is put back, with its old balance. What the spin stored elsewhere in the player
    // stays.
    game.player["user"] = user;
    return wire("Jtx7", {{"roomId", machine.roomId}, {"quantity", quantity}, {"betInCoins", kBet}});
}

MINI_GAME("Julius")
{
    // This only returns a record: nothing is paid, and the player's state doesn't change.
    return wire("qSK5", {{"featureViewType", "NoArt"}, {"freeSpinsCount", 10}, {"wildReel", 2}, {"multiplier", 2}});
}

MINI_GAME("InboxDelivery")
{
    constexpr double kBet = 5000, kMultiplier = 3;
    // awardMiniGame() has just raised the count, so each gift gets a new id: with a count of 4, it
    // is 904.
    double id = 900 + double(game.player["miniGames"]["count"]);
    // The 5000 * 3 = 15,000 coins are only put into the inbox. They aren't added to the balance
    // here.
    game.player["inbox"].push_back(wire("1600001",
        {{"id", id}, {"dateSent", game.now()}, {"messageText", "A gift for you"}, {"coins", kBet * kMultiplier}}));
    return wire("Gfs8", {{"giftId", id}, {"autoGiftBet", kBet}, {"multiplier", kMultiplier}});
}

MINI_GAME("PrizeQuestMoves")
{
    // The moves left are read before the change, and questOf() is called again for the record, so
    // that it shows the new number: 2 moves left and 3 more give 5.
    int quantity = request.value("quantity", 3), before = questOf(game)["movesLeft"];
    game.player["quest"]["moves"] = before + quantity;
    return wire("AOMg", {{"quantity", quantity}, {"prizeQuest", questOf(game)}});
}

// Popup and FeatureBar share this sale. Its two offers are in the list that offersOf() builds, so
// the client finds them in the shop.
static Json sale()
{
    return scheduled("406", 3201, "SalePopup", "shop/sale",
        {{"matchingSegmentation",
            wire("8hex", {{"matchingProperties", Json::array()}, {"productOfferIds", {2911, 2912}}})}});
}

MINI_GAME("Popup") { return wire("bmkk", {{"dynamicAsset", sale()}}); }

MINI_GAME("FeatureBar")
{
    // The wishes are stored with the end, because the share below needs both to build the same
    // entry at a later login.
    game.player["saleInFeatureBar"] = {{"wishes", request}, {"endTime", endOf(game, request)}};
    return wire("4LpQ",
        {{"featureBarEntryPakUrl", request.value("entryPakUrl", miniGamePackage("FeatureBarEntry"))},
            {"location", "TOP_LEFT"}, {"dynamicAsset", sale()},
            {"openPopupOnActivation", request.value("opens", false)},
            {"durationMillis", request.value("minutes", 30.) * kMinute}});
}

// After a new start of the client, the entry returns without a popup. There can be only one promotion at a login, so
// those of other features come first.
SHARE("login", "sale in a feature bar")
{
    // This is a copy, which matters because awardMiniGame() below writes "saleInFeatureBar" again.
    // A sale that is over is just skipped. A waiting greeting still replaces this promotion, since
    // "~miniGames" runs later and sets the same field.
    Json sale = game.player.value("saleInFeatureBar", Json());
    if (sale.is_null() || game.now() >= sale["endTime"] || answer.contains("promotionData"))
        return;
    Json wishes = sale["wishes"];
    // The entry only gets the time that is left: 20 minutes into a sale of 30, "minutes" becomes
    // 10. With the stored wishes alone, each login would start the full time again.
    wishes.update({{"featureViewType", "NoArt"}, {"opens", false},
        {"minutes", (double(sale["endTime"]) - game.now()) / kMinute}});
    answer["promotionData"] = promotionWith(awardMiniGame(game, "FeatureBar", wishes));
}

// ---- Hidden objects, which pay when the player touches them ----

MINI_GAME("HiddenObjects")
{
    // The count was raised just before, so objects that are waiting at the same time have
    // different ids, such as "hidden-5".
    std::string id = "hidden-" + game.player["miniGames"]["count"].dump();
    double coins = request.value("amount", 5000.);
    // Unlike most prizes here, this one isn't paid yet. The amount waits under its id until the
    // client claims it, so the claim doesn't need to name an amount.
    game.player["hiddenObjects"][id] = coins;
    return wire("445", {{"sessionId", id}, {"onClickWinAmount", coins}});
}

PAYING_CALL("hiddenObjectsFacade.claimObjectMessage")
{
    std::string id = request.at("sessionId");
    if (!game.player["hiddenObjects"].contains(id))
        throw Refusal{"This object has been found already."};
    game.pay(game.player["hiddenObjects"][id]);
    // Removing the entry is what makes a second touch of the same object a refusal and not another
    // payment.
    game.player["hiddenObjects"].erase(id);
    return wire("UaPT", {{"userBalance", game.balance()}});
}

// ---- Mini-games that come with a purchase ----

static bool hasBenefits(Game& game, const Json& offerId)
{
    // Without the scene "shop-benefits", this compares with 0, which isn't the id of an offer in
    // the shop's own list.
    return offerId == game.player.value("offerWithBenefits", 0);
}

// The shares of a kind run in alphabetical order, so the shop's share has already added the offers.
SHARE("login", "shop benefits")
{
    // This only announces the benefits in the shop. They are given by the share of "purchase"
    // below, so the 90 minutes and the two kinds must be the same in both places.
    for (Json& offer : answer["newShop"]["productOffers"])
        if (hasBenefits(game, offer["id"]))
            offer["miniGames"] = {
                wire("300008", {{"miniGameType", "DoubleXp"}, {"programName", "xp"}, {"activeMinutes", 90}}),
                wire("EYSv",
                    {{"miniGameType", "PrizeWheel"}, {"productOfferPakUrl", "gpu/core/shop/wheel-benefit.starpak"}})};
}

SHARE("purchase", "shop benefits")
{
    // awardMiniGame() copies "silentSurprise" and "benefitPakUrl" into both records, and DoubleXp
    // reads the minutes. credit() runs this share only for a new transaction, so a repeated one
    // gives no second prize.
    const Json wishes = {{"minutes", 90}, {"silentSurprise", false}, {"benefitPakUrl", miniGamePackage("Benefits")}};
    if (hasBenefits(game, answer["productOfferId"]))
        for (auto* kind : {"DoubleXp", "PrizeWheel"})
            answer["miniGameDatas"].push_back(awardMiniGame(game, kind, wishes));
}

// ---- Scenes ----

SCENE("shop-benefits", "The sale's first offer also brings double XP and the prize wheel")
{
    game.player["offerWithBenefits"] = 2911;
}

// Such a scene pays nothing itself: it stores a greeting, which the next login plays once with the
// default wishes. There is room for one greeting, so the last scene entered wins.
#define GREETING(scene, kind, about)                                                                                   \
    SCENE(scene, about) { greetWithMiniGame(game, kind); }

GREETING("coins-award", "CurrencyAward", "The player is given coins")
GREETING("daily-bonus-award", "DailyBonus", "The player is given the daily bonus")
GREETING("fire-jackpot-award", "FireJackpotReward", "The player wins a fire jackpot outside its room")
GREETING("clock-jackpot-award", "TimeProgressiveJackpot", "The player wins the jackpot that grows every second")
GREETING("double-xp-award", "DoubleXp", "The player is given half an hour of double XP")
GREETING("vip-boost-award", "VipBoost", "The player is given half an hour of Platinum")
GREETING("turbo-bonus-award", "TurboBonus", "The lobby's bonus is due at once")
GREETING("all-slots-award", "AllSlotsOpen", "All machines are opened")
GREETING("reward-club-award", "RewardClub", "The player joins a reward club")
GREETING("coupon-award", "ShopCoupon", "The player is given a coupon for the shop")
GREETING("cash-back-award", "CashBack", "The player is given half an hour of cash back")
GREETING("free-spins-award", "FreeSpins", "The player is given free spins in Fish")
GREETING("inbox-award", "InboxDelivery", "A gift is put into the inbox")
GREETING("sale-award", "Popup", "The player is shown a sale")
GREETING("feature-bar-award", "FeatureBar", "A sale gets an entry in a feature bar")
GREETING("hidden-object", "HiddenObjects", "An owl appears below the top bar")

SCENE("quest-moves-award", "The player is given moves in the prize quest")
{
    // The quest's scene comes first, because the mini-game reads the moves left and adds to them.
    // This extra step is why GREETING isn't used.
    game.enterScene("prize-quest");
    greetWithMiniGame(game, "PrizeQuestMoves");
}

} // namespace sample
