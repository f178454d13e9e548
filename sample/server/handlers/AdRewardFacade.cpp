// Videos that pay coins to players who watch them.

#include "sample/server/handlers/Economy.h"
#include "sample/server/handlers/Scheduled.h"

namespace sample {

// Puts an offer into the shop that is paid for by watching a video, and pays its coins when the
// client claims them. Both steps depend on "videos" in game.player, which the scene creates and
// which also holds the counts of paid and of still failing claims.
constexpr int kVideoOffer = 4401;
constexpr double kCoinsForVideo = 20000;

SHARE("login", "videos")
{
    if (!game.player.contains("videos"))
        return;
    answer["newShop"]["productOffers"].push_back(wire("334",
        {{"id", kVideoOffer}, {"code", "video"}, {"coinsRewardValue", kCoinsForVideo}, {"coinsRewardType", "BaseCoins"},
            {"paymentType", "VideoAd"}}));
    answer["rewardedVideoDefinitions"].push_back(
        wire("keTP", {{"placement", "AllPlacements"}, {"maxImpressionsPerTimePeriod", 3}, {"timePeriodInMins", 60}}));
    // The video offer takes the place of the first offer in each asset that has this segmentation.
    for (Json& asset : answer["dynamicAssets"])
        if (asset.contains("tab2Segmentation"))
            asset["tab2Segmentation"]["productOfferIds"][0] = kVideoOffer;
}

// "unheardOf" is the number of claims that fail because the advertising network hasn't reported the video to the server
// yet.
PAYING_CALL("adRewardFacade.claimAdReward")
{
    if (request.at("productOfferId") != kVideoOffer || !game.player.contains("videos"))
        throw Refusal{"This offer can't be paid for with a video."};
    Json& videos = game.player["videos"];
    // Each early claim lowers the count by one and pays nothing, so with a count of 2 the third
    // claim succeeds.
    if (int early = videos.value("unheardOf", 0); early > 0) {
        videos["unheardOf"] = early - 1;
        return wire("328", {{"success", false}});
    }
    // Raised before it is used below, so the first payment has the id 9001.
    videos["paid"] = videos.value("paid", 0) + 1;
    game.pay(videoCoins(game, kCoinsForVideo));
    return wire("328",
        {{"paymentId", 9000 + int(videos["paid"])}, {"productOfferId", kVideoOffer}, {"success", true},
            {"balance", game.balance()}, {"vipScore", game.player["user"]["vipScore"]}});
}

SCENE("videos", "The shop offers coins for watching a video, three times an hour")
{
    game.player["videos"] = Json::object();
}

} // namespace sample
