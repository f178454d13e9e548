// Tests the shop, purchases in the emulated store, and the buttons of scheduled content.

#include "tests/journeys/Journey.h"

#include "ApplicationRestartHelper.h"
#include "common/utils/ListSearch.h"
#include "data/minigame/MiniGame.h"
#include "platform/application/manual/ManualApplication.h"
#include "pm/InsufficientFundsHelper.h"
#include "pm/UserPm.h"
#include "pm/shop/ShopPm.h"
#include "sample/server/handlers/Economy.h"
#include "sample/server/handlers/Scheduled.h"
#include "ui/application/ErrorPopup.h"
#include "ui/shop/ShopOpenerHelper.h"

#include <gmock/gmock.h>

// Buys offers in the emulated store and compares what an offer promises, what the server has
// booked (game.balance()) and what the player sees (shownBalance()). A test usually opens the
// shop, works out the expected balance from the labels, taps a button to buy and collects with
// claim(). Where the server should be late, refuse or lose an answer, server.behave() comes before
// that tap, and kPurchase names the request both for this and for counting. The later tests turn
// to running out of coins and to the buttons of scheduled content.
constexpr const char* kPurchase = "mobileShopFacade.doPurchase";

struct ShopJourney : Journey {
    void openShop()
    {
        waitForLobby();
        tap("shopButton");
        waitFor("tab1_offer0");
    }
    // Closes whatever opens after the coins are collected, and then waits until the screen is at
    // rest. Tests can read the shown balance right after it, because it no longer changes.
    void claim()
    {
        tap("claimButton");
        closePopups();
        waitUntilAtRest();
    }
};

TEST_F(ShopJourney, AnOfferPaysWhatItShowsOnceHoweverOftenItIsTouched)
{
    for (auto& each : kDevices) {
        device = each;
        start();
        sample::setLevel(game, 45);
        openShop();
        wait(600);
        picture(std::string("the shop on a ") + device.name);
        EXPECT_EQ(textOf("tab1_offer4/priceLabel"), "$4.99");
        // Has to be worked out before the purchase: afterwards the shop is closed and the label is
        // gone, and the server's balance has already changed.
        double expected = game.balance() + numberOf("tab1_offer4/coinsLabel");
        int asked = server.timesAsked(kPurchase);
        // Looks up the position once and then touches the same point five times, whatever is there
        // by then. This is how an impatient player would touch it, even if the button has stopped
        // reacting.
        Point button = *placeToTap("tab1_offer4/buyButton");
        for (int i = 0; i < 5; ++i)
            tapAt(button);
        claim();
        EXPECT_EQ(shownBalance(), expected);
        // Compares with the count from before the touches, so purchases of earlier rounds of the
        // loop don't matter.
        EXPECT_EQ(server.timesAsked(kPurchase), asked + 1);
        EXPECT_FALSE(sees("tab1_offer0"));
    }
    std::string reports = server.asked().dump();
    for (auto* event : {"asset_saw", "asset_clicked", "asset_purchased"})
        EXPECT_THAT(reports, testing::HasSubstr(event));
}

TEST_F(ShopJourney, TheWelcomeBonusOfAVipLevelThatIsBoughtShowsAtOnce)
{
    start();
    openShop();
    double expected = game.balance() + numberOf("tab1_offer0/coinsLabel");
    tap("tab1_offer0/buyButton");
    tap("claimButton");
    // Has to be read between the tap and closePopups(), while the popup with the bonus is open.
    // This is why claim() isn't used here.
    expected += numberOf("levelUpBonusLabel");
    closePopups();
    waitUntilAtRest();
    EXPECT_EQ(shownBalance(), expected);
}

TEST_F(ShopJourney, ALostFileOfTheWaitingMessageDoesNotCoverWhatWasBought)
{
    allowError("Download"), allowError("the line broke");
    start();
    openShop();
    server.behave({{"what", "purchase-process-popup.starpak"}, {"how", "cut"}, {"chance", 1}});
    // Holds the answer back for three seconds, which leaves time for the waiting message to be
    // loaded and to fail before the purchase is confirmed.
    server.behave({{"what", kPurchase}, {"how", "late"}, {"ms", 3000}});
    tap("tab1_offer5/buyButton");
    waitFor("retryButton");
    waitFor("paymentAmountLabel");
    // The offer to try again belongs to the waiting message. It must disappear by itself once the
    // result is there, or it would cover it.
    waitUntilGone("retryButton", 2000);
    picture("what was bought");
    claim();
}

TEST_F(ShopJourney, ARefusedPurchaseIsToldAndALostAnswerPaysOnce)
{
    start();
    openShop();
    double before = game.balance(), coins = numberOf("tab1_offer5/coinsLabel");
    allowError("");
    expectError("onMobilePurchaseServerResponseError");
    server.behave({{"what", kPurchase}, {"how", "error"}});
    tap("tab1_offer5/buyButton");
    // Makes sure that the request has really been sent and refused. Otherwise an unchanged balance
    // would prove nothing.
    waitUntil("the request for the purchase", [&] { return server.timesAsked(kPurchase) == 1; });
    wait(2000);
    picture("a purchase that failed");
    closePopups();
    EXPECT_EQ(shownBalance(), before);

    openShop();
    // Here the server carries out the purchase but its answer gets lost. The coins must arrive all
    // the same, and a repeated request must not pay them again.
    server.behave({{"what", kPurchase}, {"how", "lost"}});
    tap("tab1_offer5/buyButton");
    claim();
    EXPECT_EQ(shownBalance(), before + coins);
}

TEST_F(ShopJourney, BoughtCoinsCountOnceIfTheServerReportsThemEarly)
{
    start("vip-boost");
    openShop();
    double expected = game.balance() + numberOf("tab1_offer5/coinsLabel");
    tap("tab1_offer5/buyButton");
    waitFor("claimButton");
    // The server's balance contains the bought coins already. Collecting them afterwards must not
    // add them a second time.
    turn([] { UserPm::instance->updateUserBalanceFromServer(); });
    claim();
    EXPECT_EQ(shownBalance(), expected);
}

TEST_F(ShopJourney, CoinsThatAreBoughtWhileAMachineSpinsByItselfCountOnce)
{
    start();
    waitForLobby();
    enter("VezirUV");
    hold("_spinButton", 1000);
    tap("shopButton");
    tap("tab1_offer5/buyButton");
    waitFor("claimButton");
    wait(8000);
    tap("claimButton");
    double highest = 0, bought = 200'000;
    // Takes 20 samples, 250 ms apart, and keeps the largest lead of the shown balance over the
    // server's. Coins that counted twice would give a lead of about 200,000. The limit of 100,000
    // leaves room for bets and wins that are still under way.
    for (int i = 0; i < 20; ++i, wait(250))
        highest = std::max(highest, shownBalance() - game.balance());
    EXPECT_LT(highest, bought / 2);
    tap("_spinButton");
}

TEST_F(ShopJourney, ACouponDoublesTheOffersUntilItEnds)
{
    start("shop-coupon");
    waitForLobby();
    // The spaces around the second equals sign are part of the test: the shop must still open at
    // the offers.
    turn([] { ShopOpenerHelper::create()->openShop(false, "From=test, Tab = offers"); });
    EXPECT_EQ(numberOf("tab2_offer1/coinsLabel"), 1'800'000);
    EXPECT_FALSE(sees("tab1_offer0"));
    wait(1000);
    picture("the shop's offers with a coupon");
    EXPECT_TRUE(sees("shopCouponExpiryTimerLabel"));
    // Five minutes pass with the shop open, so the offer has to return from 1,800,000 to its plain
    // 900,000 coins without being opened again.
    wait(300'000);
    EXPECT_EQ(numberOf("tab2_offer1/coinsLabel"), 900'000);
    tap("tab0Button");
    waitFor("tab1_offer0");
}

TEST_F(ShopJourney, ACouponThatEndsDuringThePaymentStillCounts)
{
    start("shop-coupon");
    openShop();
    // Waits until two seconds before the coupon ends. With an answer that takes four seconds, the
    // coupon runs out in the middle of the payment, and the doubled amount must still be paid.
    wait(double(game.player["coupon"]["expiryTime"]) - game.now() - 2000);
    std::string coins = textOf("tab1_offer5/coinsLabel");
    double expected = game.balance() + numberOf("tab1_offer5/coinsLabel");
    server.behave({{"what", kPurchase}, {"how", "late"}, {"ms", 4000}});
    tap("tab1_offer5/buyButton");
    waitForText("paymentAmountLabel", coins);
    claim();
    EXPECT_EQ(shownBalance(), expected);
}

TEST_F(ShopJourney, AnOfferForCoinsIsPaidOnceAndOnlyByWhoHasThem)
{
    const char* purchase = "currencyFacade.purchaseProductOffer";
    auto openOffers = [&] {
        turn([] { ShopOpenerHelper::create()->openShop(true, "Tab=offers"); });
        waitFor("tab2_offer0");
        wait(1000);
    };
    start("shop-for-coins");
    waitForLobby();
    openOffers();
    picture("an offer for coins");
    EXPECT_EQ(textOf("tab2_offer0/priceLabel"), "100,000 Coins");
    // The price is paid in coins too: 100,000 go and the coins of the offer come.
    double expected = game.balance() - 100'000 + numberOf("tab2_offer0/coinsLabel");
    server.behave({{"what", purchase}, {"how", "late"}, {"ms", 1000}});
    Point button = *placeToTap("tab2_offer0/buyButton");
    for (int i = 0; i < 3; ++i)
        tapAt(button);
    claim();
    // Gives a second or third request the time to show up before the requests are counted.
    wait(3000);
    closePopups();
    EXPECT_EQ(server.timesAsked(purchase), 1);
    EXPECT_EQ(server.timesAsked(kPurchase), 0);
    EXPECT_EQ(shownBalance(), expected);
    EXPECT_EQ(game.balance(), expected);

    // The player has spent coins on another device. First the server refuses the purchase, and then the client does.
    game.player["user"]["balance"] = 500;
    // The client still believes in its old balance, so this purchase reaches the server and is
    // refused there. The refusal must also bring the client the real balance of 500.
    openOffers();
    allowError("Payment Error");
    tap("tab2_offer0/buyButton");
    waitUntil("the error", [] { return ErrorPopup::isOpen(); });
    wait(1000);
    closePopups();
    EXPECT_EQ(UserPm::instance->userBalanceModel(), 500);
    openOffers();
    // Now the client knows that 500 coins are too few and shows the offers for players without
    // coins. The server isn't asked, so the count stays at two: one purchase paid and one refused.
    tap("tab2_offer0/buyButton");
    waitFor("offer0");
    EXPECT_EQ(server.timesAsked(purchase), 2);
}

TEST_F(ShopJourney, AnOfferCanBeBoughtBeforeThePictureOfItsExtraArrives)
{
    start("shop-benefits");
    // For five seconds the extra has to do without its picture, and the offer must be usable
    // during that time.
    server.behave({{"what", "wheel-benefit.starpak"}, {"how", "late"}, {"ms", 5000}});
    openShop();
    tap("tab1Button");
    wait(1000);
    picture("an extra whose picture hasn't arrived yet");
    EXPECT_TRUE(sees("benefit1"));
    EXPECT_FALSE(sees("benefit1/wheel"));
    EXPECT_TRUE(canTap("tab2_offer0/buyButton"));
    waitFor("benefit1/wheel");
    EXPECT_EQ(server.timesAsked("wheel-benefit.starpak"), 1);
    picture("an extra with its own picture");
    tap("benefit1/button");
    EXPECT_EQ(textOf("benefit1/tooltipLabel"), "Spin the prize wheel");
    picture("the explanation of an extra");
    EXPECT_LT(boundsOf(find("benefit1/tooltip")).right(), boundsOf(find("tab2_offer1")).x)
        << "the next offer would cover it";
}

TEST_F(ShopJourney, AWrongPictureOfAnExtraDoesNotCloseTheShop)
{
    start("shop-benefits");
    expectError("Linkage Item not found 'ProductOfferMiniGame'");
    waitForLobby();
    // Gives each extra that has a picture a package without the item 'ProductOfferMiniGame', which
    // leads to the error expected above.
    for (auto offer : ShopPm::instance->shop->productOffers)
        for (auto& extra : presentIn(offer->miniGames))
            if (extra->productOfferPakUrl)
                extra->productOfferPakUrl = "gpu/core/content/challenge-lobby.starpak";
    // The first round has to load the package, and the second finds it loaded already. The item is
    // missing in both cases, and neither may close the shop.
    for (bool wasLoaded : {false, true}) {
        openShop();
        tap("tab1Button");
        wait(1000);
        EXPECT_TRUE(canTap("tab2_offer0/buyButton")) << wasLoaded;
        closePopups();
    }
}

TEST_F(ShopJourney, WhoRunsOutOfCoinsBuysSomeAndSpinsOn)
{
    start("out-of-coins");
    waitForLobby();
    enter("VezirUV");
    tap("_spinButton");
    waitFor("offer0");
    wait(600);
    picture("out of coins");
    tap("offer0/buyButton");
    claim();
    EXPECT_EQ(shownBalance(), 900'050);
    spin("loss");
    tap("salePopupButton");
    waitFor("expiryTimerTextField");
    wait(600);
    picture("the sale");
    // Moves on by 24 hours, which is past the end of the sale, while its popup is open.
    clock->stall(24 * 3'600'000);
    waitFor("'ENDED");
    picture("the sale has ended");
}

TEST_F(ShopJourney, EachPartOfScheduledContentDoesWhatItsNameSays)
{
    // Starts a new game each time and leaves the first page, so what follows begins on page 1.
    auto open = [&] {
        start("news");
        waitFor("page0");
        tap("nextButton");
        waitUntilGone("page0");
    };
    open();
    wait(2000);
    picture("scheduled content");
    EXPECT_EQ(numberOf("page1/lblBalance"), game.balance());
    EXPECT_EQ(numberOf("page1/levelNumberLabel"), int(game.player["user"]["level"]));
    EXPECT_FALSE(sees("vipLevelLogoBoost"));
    std::string left = textOf("expiryTimerTextField");
    wait(2000);
    EXPECT_NE(textOf("expiryTimerTextField"), left);

    double top = boundsOf(find("line3")).y;
    // Drags the text up by 150. It has to move by more than 50, so scrolling may lag behind the
    // finger but must not be missing.
    drag("line3", {0, -150});
    wait(1000);
    EXPECT_LT(boundsOf(find("line3")).y, top - 50);

    tap("webLink_0");
    EXPECT_EQ(system->opened->size(), 1);
    // These buttons lead nowhere.
    for (auto* button : {"popupButton3", "aceTournamentButton"})
        tap(button);
    tap("popupButton0");
    waitFor("offer0");
    wait(600);
    tap("closeButton");
    waitUntilGone("offer0");
    tap("page1/openShopButton");
    waitFor("tab1_offer0");

    open();
    tap("roomLoginButton");
    waitForRoom();
    EXPECT_FALSE(sees("page1"));

    start("news");
    // This isn't an address for a browser. Tapping the link has to log an error and must not hand
    // anything to the system.
    game.player["lobby"]["scheduled"].back()["linkUrls"][1] = "ssh://-oProxyCommand=evil";
    tap("nextButton");
    expectError("evil\" can't be opened");
    tap("webLink_1");
    EXPECT_TRUE(system->opened->isEmpty());
    tap("page1/vipLobbyButton");
    waitUntilGone("page1");
}

TEST_F(ShopJourney, PlayersWithoutCoinsSeeTheMostImportantOffers)
{
    auto offer = [](int id, double priority, const char* currency) {
        return sample::scheduled("62zt", id, "InsufficientFundsPopup", "shop/out-of-coins",
            {{"priority", priority}, {"currencyProgramName", currency},
                {"matchingSegmentation", sample::selling({2912, 2905})}});
    };
    auto runOutOf = [&](Text currency) {
        turn([&] { InsufficientFundsHelper::showInsufficientFundsPopups("spin", currency); });
        wait(1500);
    };
    start();
    for (auto& each : {offer(1, 7.9, "Coins"), offer(2, 7.1, "Coins"), offer(3, 3, "Coins"), offer(4, 9, "Energy")})
        game.player["lobby"]["scheduled"].push_back(each);
    waitForLobby();
    // No offer is made for gems, so nothing may open.
    runOutOf("Gems");
    EXPECT_FALSE(sees("offer0"));

    runOutOf("Coins");
    waitFor("offer0");
    // Asks again while the first offer is still open. This must neither queue the same offers
    // twice nor report "out_of_coins" a second time.
    runOutOf("Coins");
    int shown = 0;
    // Closes one popup after another and counts them, with a pause for the next one to open. Two
    // are expected: 7.9 and 7.1 are close to each other, 3 is far below them, and the offer with 9
    // is for energy.
    for (; sees("offer0"); ++shown, wait(1500))
        tap("closeButton");
    EXPECT_EQ(shown, 2);
    EXPECT_EQ(std::ranges::count_if(
                  server.asked(), [](auto& call) { return call.dump().find("out_of_coins") != std::string::npos; }),
        1);

    runOutOf("Energy");
    waitFor("offer0");
    // Counts the starts before the restart is requested, because waitForLobby() alone could be
    // content with the lobby that is about to go away.
    int starts = logged("Starting Modules Main");
    turn([] { ApplicationRestartHelper::requestRestart("test"); });
    waitUntil("the next start", [&] { return logged("Starting Modules Main") > starts; });
    waitForLobby();
    // The popup was open when the game restarted. That must not keep it from opening again.
    runOutOf("Energy");
    waitFor("offer0");
}
