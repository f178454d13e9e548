// The shop: its offers, the popups that show them, and purchases.

#include "sample/server/handlers/Economy.h"
#include "sample/server/handlers/MiniGames.h"
#include "sample/server/handlers/Scheduled.h"
#include "sample/server/slots/Machine.h"

namespace sample {

constexpr int kOfferForCoins = 2921;
// A coupon can be used for this time after it has expired, because the player may already have been paying.
constexpr double kTimeToPay = 10 * kMinute;

// Returns all offers in the shop. Features add theirs with SHARE("offers"). If an offer has no "coins", they are
// calculated from its price and its "bonus", a percentage.
static Json offersOf(Game& game)
{
    // The list is built anew at each call, so a change of the player's state, such as
    // "sellsForCoins", shows at the next login or purchase without a cache to clear.
    Json offers = Json::array();
    for (auto [id, price, bonus] : {std::tuple{2901, 99.99, 150}, {2902, 49.99, 100}, {2903, 19.99, 60},
             {2904, 9.99, 30}, {2905, 4.99, 10}, {2906, 1.99, 0}, {2911, 14.99, 200}, {2912, 2.99, 200}})
        offers.push_back({{"id", id}, {"price", price}, {"bonus", bonus}});
    // This offer has its own "coins", so the calculation below leaves it alone. From its price in
    // coins, it would get 100'000 * 1000 * 100.
    if (game.player.contains("sellsForCoins"))
        offers.push_back({{"id", kOfferForCoins}, {"price", 100'000}, {"coins", 20'000}, {"currencyId", 1},
            {"miniGames",
                Json::array(
                    {wire("300008", {{"miniGameType", "DoubleXp"}, {"programName", "xp"}, {"activeMinutes", 30}})})}});
    // Features add their offers before the coins are calculated, so theirs can also leave out
    // "coins".
    offers = game.share("offers", offers);
    // The price is rounded up first: 99.99 with a bonus of 150 gives 100 * 1000 * 250 = 25,000,000
    // coins, and 1.99 without a bonus gives 2 * 1000 * 100 = 200,000.
    for (auto& offer : offers)
        if (!offer.contains("coins"))
            offer["coins"] = std::ceil(double(offer["price"])) * 1000 * (100 + offer.value("bonus", 0));
    return offers;
}

SHARE("login", "shop")
{
    // A "currencyId" marks an offer that is paid in the game's own currency. Coupons don't affect
    // it, and all other offers are sent with -1.
    for (auto& offer : offersOf(game)) {
        std::string product = "coins_" + offer["id"].dump();
        answer["newShop"]["productOffers"].push_back(wire("334",
            {{"id", offer["id"]}, {"code", product}, {"price", offer["price"]}, {"appStorePrice", offer["price"]},
                {"coinsRewardValue", offer["coins"]}, {"coinsRewardType", "BaseCoins"},
                {"bonus", offer.value("bonus", 0)}, {"couponAffected", !offer.contains("currencyId")},
                {"paymentType", "Purchase"}, {"currencyId", offer.value("currencyId", -1)},
                {"appStoreProductId", product}, {"googlePlayProductId", product}, {"windowsStoreProductId", product},
                {"miniGames", offer.value("miniGames", Json())}}));
    }
    if (game.player.contains("coupon"))
        answer["appLoginShopCoupon"] = wire("bJar", game.player["coupon"]);

    Json& assets = answer["dynamicAssets"];
    assets.push_back(scheduled("300009", 2901, "ShopPopup", "shop/shop",
        {{"tab1Segmentation", selling({2901, 2902, 2903, 2904, 2905, 2906})},
            {"tab2Segmentation", selling({kOfferForCoins, 2911, 2912})}}));
    // The sale ends at the next multiple of kDay. After 2.4 days, floor() gives 2, so the end is 3
    // * kDay. Exactly on a multiple, a whole day is left.
    assets.push_back(scheduled("406", 2902, "SalePopup", "shop/sale",
        {{"matchingSegmentation", selling({2911, 2912})}, {"endsOn", (std::floor(game.now() / kDay) + 1) * kDay}}));
    assets.push_back(scheduled("62zt", 2903, "InsufficientFundsPopup", "shop/out-of-coins",
        {{"matchingSegmentation", selling({2912, 2911})}, {"currencyProgramName", "Coins"}}));
}

SCENE("shop-coupon", "For five minutes, the shop gives twice as many coins")
{
    // credit() adds kTimeToPay to the expiry time, so purchases still get the factor until 15
    // minutes after the scene was entered.
    game.player["coupon"] = {{"coinsFactor", 2}, {"expiryTime", game.now() + 5 * kMinute}};
}

SCENE("news", "A popup with links, buttons that lead elsewhere, a list and a countdown")
{
    game.player["lobby"]["scheduled"].push_back(scheduled("410", 2904, "ApplicationPopup", "shop/news",
        {{"scheduling", "EveryTime"}, {"events", {"LoginToApplication"}}, {"endsOn", game.now() + 10 * kMinute},
            {"linkUrls", {"https://www.orvanta.example/", "https://www.orvanta.example/help"}}, {"popupIds", {2902}},
            {"roomId", game.machine("Fish").roomId}, {"aceTournamentDefinitionId", 7},
            {"scheduledBonusDefinitionIds", {1}}}));
}

// Credits a purchase, but each transaction only once. Receipts aren't checked. Each new purchase runs
// SHARE("purchase"), which can add "miniGameDatas" to the answer.
static Json credit(Game& game, const Json& request, const std::string& transaction)
{
    // The coins and the price come from the server's own list; the request only selects the offer
    // by its id.
    Json offers = offersOf(game);
    auto offer = std::ranges::find_if(offers, [&](auto& each) { return each["id"] == request.at("productId"); });
    // Offers with a "currencyId" are refused here, because this function takes no coins from the
    // player. They go through currencyFacade.purchaseProductOffer.
    if (offer == offers.end() || offer->contains("currencyId"))
        throw Refusal{"The shop has no such offer."};
    // This must be determined before the transaction is stored, as the end of the function needs
    // it again.
    bool isNew = !game.player["payments"].contains(transaction);
    if (isNew) {
        Json& payments = game.player["payments"];
        // The right side is evaluated first, so size() doesn't count the new entry yet: the first
        // payment gets the id 1, the second gets 2.
        payments[transaction] = payments.size() + 1;
        Json coupon = game.player.value("coupon", Json::object());
        // Without a coupon, the expiry time counts as 0, so the factor is 1 and "coinsFactor"
        // isn't read. The coupon isn't used up: it applies to each new purchase until its time is
        // over. With a factor of 2, an offer of 200,000 coins counts as 400,000.
        double factor = game.now() < coupon.value("expiryTime", 0.) + kTimeToPay ? double(coupon["coinsFactor"]) : 1;
        game.pay(boughtCoins(game, double(offer->at("coins")) * factor));
        addVipScore(game, vipScoreOfPrice(offer->at("price")));
    }
    // A repeated transaction gets its first payment id again, with the current balance. The
    // balance is read before the shares run, so it doesn't include prizes of mini-games that they
    // add.
    Json payment = wire("339",
        {{"paymentId", game.player["payments"][transaction]}, {"productOfferId", offer->at("id")}, {"success", true},
            {"balance", game.balance()}, {"vipScore", game.player["user"]["vipScore"]}});
    return isNew ? game.share("purchase", payment, request) : payment;
}

PAYING_CALL("mobileShopFacade.doPurchase") { return credit(game, request, request.at("transactionId")); }

// The Windows store has no transaction ids. So the client makes one, which is the only entry of the appendix.
PAYING_CALL("mobileShopFacade.doWindowsPurchase")
{
    // at() throws if the appendix has no first entry, so no purchase is credited without a
    // transaction id.
    return credit(game, request, request.at("/appendix/values/0/value"_json_pointer));
}

SCENE("shop-for-coins", "The shop has an offer that is paid with coins. It returns a part of them, and gives double XP")
{
    game.player["sellsForCoins"] = true;
}

PAYING_CALL("currencyFacade.purchaseProductOffer")
{
    Json offers = offersOf(game);
    auto offer = std::ranges::find_if(
        offers, [&](auto& each) { return each["id"] == request.at("object").at("productOfferId"); });
    // Offers without a "currencyId" count as -1 and are refused, so one that costs real money
    // can't be bought with coins.
    if (offer == offers.end() || offer->value("currencyId", -1) != 1)
        throw Refusal{"The shop has no such offer for coins."};
    // A balance equal to the price is enough. If it is too low, the answer has "succeed" false and
    // the player keeps everything; nothing is thrown.
    bool isCovered = offer->at("price") <= game.balance();
    if (isCovered)
        game.player["user"]["balance"] = game.balance() - double(offer->at("price"));
    // The answer is built between taking the price and paying the coins. From 150,000 coins, it
    // shows 50,000, without the coins that the offer returns. Moving it below the payment would
    // change the balance that the client gets.
    Json result = wire("5e0Q",
        {{"succeed", isCovered},
            {"currency", wire("sQSs", {{"id", 1}, {"programName", "Coins"}, {"balance", game.balance()}})}});
    if (isCovered) {
        game.pay(boughtCoins(game, offer->at("coins")));
        // push_back() makes a list of the missing field. Without wishes, the double XP lasts 30
        // minutes, which matches the "activeMinutes" of the offer.
        result["miniGames"].push_back(awardMiniGame(game, "DoubleXp"));
    }
    return result;
}

} // namespace sample
