// Checks that the player gets what the screen promises, also from the sample server.

#include "tests/journeys/MiniGameJourney.h"

#include "data/lobby/RoomState.h"
#include "data/shop/ProductOffer.h"
#include "data/shop/PurchasePrice.h"
#include "data/shop/Shop.h"
#include "data/slot/SpinData.h"
#include "data/user/Economy.h"
#include "data/vip/VipLevel.h"
#include "pm/shop/ShopPm.h"
#include "pm/vip/VipLevelPm.h"
#include "sample/server/handlers/Economy.h"
#include "sample/server/slots/Machine.h"
#include "services/shop/PaymentType.h"
#include "v00/ui/slot/SlotGameState.h"
#include "v00/ui/slot/SlotRoomManager.h"

using sample::Json;

struct PromisesJourney : MiniGameJourney {
    struct Received {
        double coins, vipScore;
        Json answer;
    };
    // Makes the call, returns what the player gets for it, and then undoes it.
    Received receive(const std::string& call, const Json& request)
    {
        // This is a full copy of the player. The differences are calculated before it is put back,
        // so each call starts from the same state and the offers can be tried one after the other.
        // Only the player is restored, not other changes in the game.
        Json before = game.player;
        Json answer = game.call(call, request);
        double coins = game.balance() - double(before["user"]["balance"]),
               vipScore = double(game.player["user"]["vipScore"]) - double(before["user"]["vipScore"]);
        game.player = before;
        return {coins, vipScore, answer};
    }
    // Returns the coins for the VIP levels that the player reaches with these points.
    double welcomeBonus(double vipScore)
    {
        // Adds the points without a purchase, so the change of the balance is just what the new
        // levels bring. Like receive(), it leaves the player as before.
        Json before = game.player;
        addVipScore(game, vipScore);
        double coins = game.balance() - double(before["user"]["balance"]);
        game.player = before;
        return coins;
    }
};

TEST_F(PromisesJourney, EachVipLevelGetsTheCoinsAndPointsThatItIsShown)
{
    for (auto [name, vipScore] : {std::pair{"Bronze", 120}, {"Silver", 600}, {"Gold", 5000}}) {
        SCOPED_TRACE(name);
        start("videos");
        // The points are set on the server while the client is still starting. The check of the
        // level's name shows that the client has learned of them.
        game.player["user"]["vipScore"] = vipScore;
        game.enterScene("inbox");
        waitForLobby();
        auto level = VipLevelPm::instance->getUserCurrentVipLevel();
        EXPECT_EQ(level->displayName, name);

        int offers = 0;
        for (auto offer : ShopPm::instance->shop->productOffers) {
            SCOPED_TRACE("offer " + std::to_string(int(offer->id)));
            // Offers paid by watching a video are claimed with another call, bring no check of VIP
            // points, and aren't counted below.
            if (offer->paymentType == PaymentType::VideoAd) {
                Json watched{{"productOfferId", offer->id}};
                EXPECT_EQ(receive("adRewardFacade.claimAdReward", watched).coins, offer->coinsToAward());
                continue;
            }
            ++offers;
            auto received =
                receive("mobileShopFacade.doPurchase", {{"productId", offer->id}, {"transactionId", "one"}});
            EXPECT_EQ(
                received.vipScore, UserPm::instance->economy()->findPurchasePrice(offer->rawPrice)->vipScoreAddition);
            // A purchase can lift the player to a new VIP level, which pays coins as well. If
            // 12'000 coins arrive and 2'000 of them are for the level, the offer must have
            // promised 10'000.
            EXPECT_EQ(received.coins - welcomeBonus(received.vipScore), offer->coinsToAward());
        }
        // Without this count, a shop without offers would pass the test.
        EXPECT_EQ(offers, 8);

        game.enterScene("daily-bonus");
        auto daily = receive("dailyBonusFacade.claim", Json::object());
        // The number of the day starts at 1 and the array at 0, so day 3 is days[2]. The listed
        // amount is without the VIP factor: 200 coins with a factor of 1.5 must give 300.
        double today = daily.answer["days"][int(daily.answer["dayNumber"]) - 1]["amount"];
        EXPECT_EQ(daily.answer["totalAmount"], today * level->dailyBonusFactor);
        EXPECT_EQ(daily.coins, today * level->dailyBonusFactor);
        EXPECT_EQ(receive("bonusFacade.performClaim", Json::object()).coins,
            UserPm::instance->getCurrentLevel()->periodicBonusAmount * level->periodicBonusFactor);
        // The gift is copied before it is claimed. Its coins already contain the factor, so the
        // claim must pay exactly this amount.
        Json gift = game.player["inbox"][0];
        EXPECT_EQ(gift["coins"], 5000 * level->friendGiftFactor);
        EXPECT_EQ(receive("inboxFacade.claimInboxMessage", {{"id", gift["id"]}}).coins, gift["coins"]);
    }
}

TEST_F(PromisesJourney, ADoubleUpBetsTheWinThatIsShown)
{
    // Each case names a machine, a scene, the results prepared for its spins, and the buttons to
    // tap until the spin and its extra games are over.
    const struct {
        const char *machine, *scene;
        std::vector<std::string> prepared;
        Names touches;
    } cases[] = {{"VezirUV", "", {"Medium"}}, {"Fish", "", {"freeSpins", "win"}, {"startButton", "collectButton"}},
        {"NYC2", "lucky-box", {"feature"}, {"okButton", "box0"}},
        {"Harvale", "", {"feature"}, {"collectButton", "dealButton"}}, {"Funky", "fire-jackpots", {"win"}}};
    for (auto& each : cases) {
        SCOPED_TRACE(each.machine);
        start(each.scene);
        sample::setLevel(game, 60);
        game.player["fireJackpots"]["next"] = Json::array({{"MINI"}});
        game.player["luckyBox"]["emptyFromLevel"] = 2;
        enter(each.machine);
        closePopups();
        if (each.machine == std::string("Funky"))
            game.player["giftOfRespins"] = 2;
        // The results are set after the popups are closed and right before the spin, so that this
        // spin uses them.
        game.player["prepared"] = each.prepared;
        beginSpin();
        // This refers to the server's live state, so isOver() sees each change. It must not be
        // used after receive(), which replaces the whole player.
        Json& state = game.player["rooms"][each.machine]["state"];
        if (each.machine == std::string("Harvale")) {
            waitFor("dealButton");
            // A hand with two queens, which the player holds.
            state["bonusGame"]["currentHand"]["cardsIds"] = {11, 1, 2, 24, 3};
            // The numbers 11 and 24 are 13 apart, so they have the same rank in two suits. They
            // are at the places 0 and 3 of the hand.
            for (auto* queen : {"card0", "card3"})
                tap(queen);
        }
        auto isOver = [&] {
            // The spin is over when the reels stand, the main game is idle, and neither free spins
            // nor a bonus game remain. Each key is looked up with contains() first, because
            // operator[] would add a missing key to the server's state.
            return !isSpinning() && SlotRoomManager::instance->isMainGameStateIdle()
                && !(state.contains("freeSpinsData") && state["freeSpinsData"]["spinsRemaining"] > 0)
                && (!state.contains("bonusGame") || state["bonusGame"].is_null())
                && (!state.contains("luckyBoxGame") || state["luckyBoxGame"].is_null());
        };
        playUntil("the end of the spin", each.touches, isOver);
        closePopups();
        waitUntilAtRest();

        double shown = SlotRoomManager::instance->currentRoomState()->spinData->winSoFar;
        EXPECT_GT(shown, 0);
        // The round is made to lose, so the coins that disappear are the bet itself. If the screen
        // shows a win of 250, the balance must change by -250.
        game.player["doubleUp"]["outcomes"] = {false};
        Json bet{{"roomId", game.machine(each.machine).roomId}, {"redCardBet", true}};
        EXPECT_EQ(receive("doubleUpFacade.playRound", bet).coins, -shown);
    }
}
