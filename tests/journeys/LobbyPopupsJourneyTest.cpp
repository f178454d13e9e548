// Tests the popups that greet a player in the lobby, and the bonuses there.

#include "tests/journeys/DesktopJourney.h"

#include "ApplicationRestartHelper.h"
#include "GameClock.h"
#include "GameSignals.h"
#include "common/gui/StageHelper.h"
#include "common/persistent/HostCookieManager.h"
#include "common/tasks/TaskSequence.h"
#include "data/currencies/Currency.h"
#include "data/dynamiccontent/ApplicationPopupDynamicAsset.h"
#include "data/dynamiccontent/DynamicAsset.h"
#include "data/dynamiccontent/DynamicAssetType.h"
#include "gameBase/popups/BaseMessagePopup.h"
#include "platform/application/manual/ManualApplication.h"
#include "pm/DynamicAssetsPm.h"
#include "pm/PeriodicBonusPm.h"
#include "pm/UserPm.h"
#include "sample/server/handlers/Scheduled.h"
#include "services/lobby/SelvinaLobbyManagerService.h"
#include "services/shop/PaymentSuccessMessage.h"
#include "services/shop/PaymentType.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/ui/InputTextField.h"
#include "tests/client/starpak/SamplePackage.h"
#include "ui/common/ConfirmDialog.h"
#include "ui/dynamiccontent/ApplicationPopupHelper.h"
#include "ui/lobby/popups/EmailCapturePopup.h"
#include "ui/lobby/popups/FacebookConnectFailedPopup.h"
#include "ui/lobby/popups/FacebookConnectPopup.h"
#include "ui/lobby/popups/FacebookConnectSucceedPopup.h"
#include "ui/rooms/SharedRoomManager.h"

using sample::Json;
using sample::kDay;
using sample::kHour;
using sample::kMinute;
using sample::wire;

namespace {

// Plays the lobby's popups as a player would: a test picks a scene, waits for words or buttons,
// taps them and compares the balance on screen with the one it worked out. What the device and the
// launch bring along (device, launchValues) is set before start(), while the player's data in
// game.player is changed after it. Failures come from server.behave(), which decides how a named
// call is answered. The scenes here begin with 250,000 coins, so the expected balances are sums on
// top of that.
struct LobbyPopups : DesktopJourney {
    // Expects a single popup, which contains these words, and closes it with this button.
    void dismiss(const std::string& words, const std::string& button)
    {
        // A leading apostrophe looks for text on the screen; without it, as in tap(button), the
        // string is the name of an element.
        waitFor("'" + words);
        // The popups are counted a moment after the words appear, so a second one that opens on
        // top in the meantime fails the test too.
        wait(700);
        EXPECT_EQ(BaseMessagePopup::getOpenedModalWindows()->size(), 1) << words;
        picture("popup " + words);
        tap(button);
        // A test can call dismiss() several times in a row to check an order: each call starts
        // only when the words of the one before are gone.
        waitUntilGone("'" + words);
    }
    void expectNoPopup()
    {
        // Absence can only be shown by giving a popup time to come. One that takes longer than
        // these three seconds goes unnoticed.
        wait(3000);
        EXPECT_FALSE(BaseMessagePopup::hasOpenModalWindow()) << screen();
    }
    void buy(double coins)
    {
        // The game's server books the coins first, then the signal tells the client. The 77 in the
        // message is the id of the offer from startWithOffer(), so that has to run before.
        game.pay(coins);
        turn([] {
            GameSignals::instance->paymentSuccess->dispatch(
                make<PaymentSuccessMessage>(77, 1, 120, 0, nullptr, nullptr, 0));
        });
    }
    void startWithOffer()
    {
        start();
        Json offer = wire("334",
            {{"id", 77}, {"price", 4.99}, {"coinsRewardValue", 500'000}, {"coinsRewardType", "BaseCoins"},
                {"paymentType", "Purchase"}});
        game.player["login"]["newShop"] = wire("336", {{"productOffers", {offer}}});
        waitForLobby();
    }
};

// ---- After the login ----

TEST_F(LobbyPopups, UseTheWholeScreenOfAnUprightPhone)
{
    launchValues["brand"] = "corvalle";
    device = kUprightPhone;
    // Used for all four panels. Each must cover more than 90% of the width and 70% of the height;
    // the device is read at the time of the call.
    auto look = [&](const std::string& name, const std::string& panel) {
        waitFor(panel);
        wait(700);
        picture("upright, " + name);
        Rectangle place = boundsOf(find(panel));
        EXPECT_GT(place.width, 0.9 * device.width) << name;
        EXPECT_GT(place.height, 0.7 * device.height) << name;
    };
    start("daily-bonus");
    look("the daily bonus", "dailyBonus");
    start("lottery");
    waitForLobby();
    tap("lotteryLobbyButton");
    look("the lottery", "lottery");
    start("clubs");
    waitForLobby();
    tap("controlPanelButton_CLUB");
    waitFor("club4");
    look("the clubs", "windowGround");
    start("tournaments");
    waitForLobby();
    tap("tournamentsButton");
    tap("'WIN 60,000");
    look("a tournament's offer", "offer");
    tap("closeButton");
    waitUntilGone("offer");
}

// The sequence of dismiss() calls is the check: each popup has to be the only one open when its
// turn comes, so two that swap places or overlap make the test fail.
TEST_F(LobbyPopups, ComeInTheirOrder)
{
    start("login-popups");
    waitFor("upgradeButton");
    tap("upgradeButton");
    EXPECT_TRUE(system->opened->last().startsWith("ms-windows-store:"));
    // The popup has to survive the trip to the store and the back key, since the next line still
    // closes it with its own button.
    press("AC Back");
    dismiss("A new version", "closeButton");
    dismiss("DAY 3", "collectButton");
    dismiss("Your coins are here", "collectButton");
    dismiss("no longer available", "okButton");
    dismiss("Share your email", "closeButton");
    dismiss("New rooms just opened", "_smartCloseButton");
    expectNoPopup();
    waitUntilAtRest();
    // 20,000 are from the daily bonus of DAY 3 and 30,000 from the reward club. The other popups
    // add nothing.
    EXPECT_EQ(shownBalance(), 250'000 + 20'000 + 30'000);
    EXPECT_EQ(server.timesAsked("promotionFacade2.claimPromotion"), 0);

    tap("vipLobbyButton");
    dismiss("In the VIP lounge", "_smartCloseButton");
    enter("VezirUV");
    tap("backToLobbyButton");
    dismiss("There are free coins", "_smartCloseButton");

    game.player["login"] = Json::object();
    game.player["bonuses"]["promotion"] = "";
    startAgain();
    // The button shows that the lobby is up. Without this wait, expectNoPopup() could pass while
    // the game is still loading.
    waitFor("claimButton");
    expectNoPopup();
}

TEST_F(LobbyPopups, APopupThatFailsDoesNotBlockTheOthers)
{
    start("login-popups");
    allowError("");
    expectError("a script is broken");
    server.behave({{"what", "dailyBonusFacade.claim"}, {"how", "error"}});
    // With a chance of 1 each attempt at this download fails, so trying again can't help and the
    // player has to cancel.
    server.behave({{"what", "reward-club-popup.starpak"}, {"how", "status"}, {"status", 503}, {"chance", 1}});
    game.player["login"] = Json::object();
    // The manager only exists once the client has got far enough, so the test waits for it before
    // it hangs a task into the login. That task throws when its turn comes, and the tasks after it
    // must still run.
    waitUntil("the lobby's manager", [] { return bool(SelvinaLobbyManagerService::instance()); });
    SelvinaLobbyManagerService::instance()->loginPhase2Tasks()->add(
        [](Ref<TaskSequence> tasks) { tasks->appendMethod([] { throw Error("a script is broken"); }); });

    // The player cancels the downloads that fail.
    waitUntil("the next popup", [&] {
        // This runs at each poll: it taps a cancel button whenever there is one, and ends as soon
        // as the next popup is visible. So it doesn't matter how many downloads have to be
        // cancelled.
        if (auto place = placeToTap("cancelButton"))
            tapAt(*place);
        return sees("'no longer available");
    });
    dismiss("no longer available", "closeButton");
    dismiss("Share your email", "closeButton");
    dismiss("New rooms just opened", "_smartCloseButton");
    // Neither the daily bonus nor the reward club has paid, so the balance must be the one from
    // the start.
    EXPECT_EQ(shownBalance(), 250'000);
}

TEST_F(LobbyPopups, CoinsOfARewardClubOnlyCountWhenTheServerHasPaid)
{
    // With "error" the server refuses and pays nothing. With "lost" it pays the 30,000 but its
    // answer never arrives, and the client still has to end up at 280,000.
    for (auto [how, balance] : {std::pair{"error", 250'000}, {"lost", 280'000}}) {
        SCOPED_TRACE(how);
        start("reward-club");
        allowError("");
        server.behave({{"what", "rewardClubFacade.claimCoins"}, {"how", how}, {"chance", 1}});
        dismiss("Your coins are here", "collectButton");
        closePopups();
        waitUntilAtRest();
        EXPECT_EQ(shownBalance(), balance);
        // The chance of 1 would otherwise spoil later claims as well.
        server.behave({{"what", "rewardClubFacade.claimCoins"}, {"how", "well"}});
    }
}

TEST_F(LobbyPopups, ALinkToARoomEndsThemEarly)
{
    launchValues["roomName"] = "veziruv";
    start("lobby-news");
    // Scenes add up: the reward club and the missing address join the news, which makes three
    // popups waiting in line.
    game.enterScene("reward-club");
    game.enterScene("no-email");
    dismiss("Your coins are here", "closeButton");
    waitForRoom();
    // Only the first popup was shown before the room opened. The link has cut off the other two.
    EXPECT_FALSE(sees("'Share your email") || sees("'New rooms just opened"));

    // The launch values still name the room after this restart, but now all three popups come and
    // no room is opened.
    turn([] { ApplicationRestartHelper::requestRestart("test"); });
    dismiss("Your coins are here", "closeButton");
    dismiss("Share your email", "closeButton");
    dismiss("New rooms just opened", "_smartCloseButton");
    EXPECT_FALSE(SharedRoomManager::isActive()) << "the link leads to the room only once";
}

TEST_F(LobbyPopups, NewsAppearAfterARoomEvenIfTheScriptForNewLevelsFails)
{
    start("lobby-news");
    enter("VezirUV");
    // Builds a small package whose LobbyLevelUpTask throws in its constructor. It is registered
    // while the player is in the room, so that it is in place when the way back to the lobby needs
    // it.
    PackageWriter writer;
    writer.setVersion(14, 0, 0);
    writer.addScript("package com.orvanta.client.ui.levelUp; class LobbyLevelUpTask { function LobbyLevelUpTask() { "
                     "throw \"a script is broken\"; } }",
        "levels.script");
    turn([&] { RaraPakLibrary::registerLibrary(readWhole(writer, "levels.starpak")); });
    expectError("a script is broken");
    tap("backToLobbyButton");
    dismiss("There are free coins", "_smartCloseButton");
}

TEST_F(LobbyPopups, AnOldVersionCanOnlyOpenTheStore)
{
    device = kPhone;
    start();
    allowError("");
    // The login itself is refused with this code, so the client never gets to the lobby and has
    // just the popup with the upgrade button.
    server.behave({{"what", "mobileLobbyFacade.loginToApplication"}, {"how", "error"},
        {"message", "###VERSION_NOT_SUPPORTED###"}, {"code", "###VERSION_NOT_SUPPORTED###"}});
    tap("upgradeButton");
    // The address depends on the device: a phone gets this one, the default device in
    // ComeInTheirOrder one that starts with ms-windows-store:.
    EXPECT_TRUE(system->opened->last().contains("details?id="));
    press("AC Back");
    press("Escape");
    // Gives both keys time to take effect. A popup that was merely slow to close would otherwise
    // pass.
    wait(1000);
    EXPECT_TRUE(canTap("upgradeButton"));
    EXPECT_FALSE(sees("closeButton"));
}

TEST_F(LobbyPopups, ScheduledPopupsAppearByPriorityAndInterval)
{
    start();
    struct Row {
        const char* scheduling;
        double priority, seenAgo;
    };
    // A seenAgo of -1 means the popup was never seen. The first five rows must stay away: one is
    // never due, one was already shown its single time, and three are still inside their interval,
    // the daily one by a single minute. Of the six others, five are expected; 6.9 is no less due
    // than 7, but the result ends before it.
    const Row rows[] = {{"Never", 9, -1}, {"OneTime", 8.5, 400 * kDay}, {"Daily", 8.4, kDay - kMinute},
        {"Weekly", 8.3, 7 * kDay - kHour}, {"Monthly", 8.2, 27 * kDay}, {"Monthly", 7.8, 32 * kDay},
        {"Weekly", 7.6, 7 * kDay + kMinute}, {"Daily", 7.5, kDay + kMinute}, {"OneTime", 7.3, -1}, {"EveryTime", 7, 0},
        {"EveryTime", 6.9, -1}};
    for (int id = 0; auto& row : rows)
        game.player["lobby"]["scheduled"].push_back(
            sample::scheduled("410", ++id, "ApplicationPopup", "lobby/news/ShowVipLobby",
                {{"scheduling", row.scheduling}, {"priority", row.priority}, {"events", {"ShowVipLobby"}}}));
    waitForLobby();
    // The ids have to match those of the loop above, which also counts from 1. The counter goes up
    // in the initialiser of the if, so it moves on even for rows that write nothing: the third row
    // is notification_3, and the ninth, never seen, gets no cookie but still uses up its number.
    for (int id = 0; auto& row : rows)
        if (Text key = Text("notification_") + ++id; row.seenAgo >= 0)
            HostCookieManager::getAppCookie()->write(key, GameClock::instance->nowTime() - row.seenAgo);

    std::vector<double> due;
    for (auto popup : ApplicationPopupHelper::getPopupsToShow(ApplicationPopupEvent::ShowVipLobby))
        due.push_back(popup->priority);
    // Highest priority first. The 7 was seen just now, which doesn't hold back an EveryTime popup.
    EXPECT_EQ(due, (std::vector{7.8, 7.6, 7.5, 7.3, 7.}));
}

// ---- The e-mail address ----

TEST(EmailCapturePopup, KnowsAnAddress)
{
    // Numbers in a bracketed address are limited by their digits and not by their value: 300
    // passes here, while 4444 fails below. A letter such as ä is allowed before the @ but not
    // after it.
    for (auto* good :
        {"a@b.cd", "first.last+tag@mail-1.example.org", "\"any @thing\"@b.cd", "a@[10.0.300.1]", "ä@b.cd"})
        EXPECT_TRUE(EmailCapturePopup::isEmailAddress(good)) << good;
    // The last part of a domain needs at least two letters, so "b.c" and "b.c1" fail where "b.cd"
    // passes. A bracketed address needs four numbers.
    for (auto* bad : {"", "a", "@b.cd", "a@", "a@b", "a@b.c", "a..b@c.de", ".a@b.cd", "a b@c.de", "a@b@c.de", "a@b..cd",
             "a@b.c1", "a@[1.2.3]", "a@[1.2.3.4444]", "\"\"@b.cd", "a@ä.de"})
        EXPECT_FALSE(EmailCapturePopup::isEmailAddress(bad)) << bad;
}

TEST_F(LobbyPopups, TextInAnInputFieldIsHiddenBehindAnotherPopup)
{
    start("no-email");
    waitFor("submitButton");
    wait(600);
    type("robin");
    turn([] { ConfirmDialog::showOkDialog("The game is back in a minute."); });
    waitFor("'The game is back");
    wait(600);
    picture("a dialog over a field");
    auto input = as<InputTextField>(find("emailInputText"));
    // The field stays where it is under the dialog; just its native text turns transparent, and it
    // comes back after the OK.
    EXPECT_EQ(input->nativeTextField()->alpha(), 0);
    // Keys pressed while the dialog is open must not reach the field behind it.
    type("x");
    EXPECT_EQ(input->text(), "robin");
    tap("'OK");
    wait(600);
    EXPECT_EQ(input->nativeTextField()->alpha(), 1);
}

TEST_F(LobbyPopups, CoinsForAnAddressAreOnlyPaidWhenTheServerHasIt)
{
    start("no-email");
    allowError("");
    waitFor("submitButton");
    wait(600);
    // Lacks the dot and the last part, so the client itself turns it down. The text stays in the
    // field and is completed further down.
    type("robin@example");
    press("Return");
    EXPECT_TRUE(sees("tryAgainNotification"));
    picture("a wrong address");
    turnDevice();
    wait(500);
    picture("a wrong address, turned");
    auto field = as<InputTextField>(find("emailInputText"));
    // The native text has a position of its own, which must follow the field when the device is
    // turned.
    EXPECT_EQ(field->nativeTextField()->y(), field->localToGlobal({}).y) << "the text stays in its field";
    turnDevice();
    type(".com ");
    // Fails just the first attempt. The second tap sends the same text again and succeeds.
    server.behave({{"what", "userFacade.updateEmail"}, {"how", "error"}});
    tap("submitButton");
    waitFor("tryAgainNotification");
    tap("submitButton");
    waitFor("playButton");
    wait(600);
    EXPECT_EQ(game.player["user"]["email"], "robin@example.com");
    // The server has the address by now, but its 25,000 coins are not shown until the player taps
    // the button.
    EXPECT_EQ(shownBalance(), 250'000);
    tap("playButton");
    wait(600);
    picture("thanks for the address");
    EXPECT_EQ(textOf("bonusAmountLabel"), "25,000");
    waitUntilGone("playButton");
    waitUntilAtRest();
    EXPECT_EQ(shownBalance(), 275'000);
}

TEST_F(LobbyPopups, ClosingTheThanksShowsTheCoinsForAnAddress)
{
    start("no-email");
    waitFor("submitButton");
    wait(600);
    type("robin@example.com");
    tap("submitButton");
    waitFor("playButton");
    // Leaves the thanks without the button that normally sends off the coins. They must be shown
    // all the same: 250,000 + 25,000.
    press("AC Back");
    expectNoPopup();
    EXPECT_EQ(shownBalance(), 275'000);
}

// ---- Connecting ----

TEST_F(LobbyPopups, TheInvitationToConnectRemembersThePlayersChoice)
{
    start();
    game.player["systemParams"]["facebook.popupDisplayInterval"] = "3600";
    waitForLobby();
    EXPECT_TRUE(FacebookConnectPopup::shouldDisplayPopupNow());
    // The test keeps its own reference, so it can still ask for the player's choice after the
    // popup has closed.
    auto invitation = make<FacebookConnectPopup>();
    turn([&] { invitation->show(); });
    waitFor("facebookConnectButton");
    EXPECT_FALSE(sees("appleConnectButton"));
    dismiss("+100,000 COINS", "facebookConnectButton");
    EXPECT_TRUE(invitation->connectToFacebookSelected());
    EXPECT_FALSE(invitation->connectToAppleSelected());
    // Having just been shown, the invitation has to wait for the interval set above.
    EXPECT_FALSE(FacebookConnectPopup::shouldDisplayPopupNow());

    for (bool retries : {true, false}) {
        auto failure = make<FacebookConnectFailedPopup>();
        failure->connectToAppleMode = retries;
        turn([&] { failure->show(); });
        dismiss("didn't work", retries ? "connectButton" : "closeButton2");
        EXPECT_EQ(failure->connectPressed(), retries);
    }

    auto bonus = make<CurrencyData>();
    bonus->programName = "Coins";
    bonus->amount = 5000;
    turn([&] { make<FacebookConnectSucceedPopup>(make<List<Ref<CurrencyData>>>(std::vector{bonus}))->show(); });
    waitFor("'WELCOME, ROBIN!");
    dismiss("+5,000", "closeButton");
    // Without a list of rewards, the popup has other words and another button to close it.
    turn([&] { make<FacebookConnectSucceedPopup>(nullptr)->show(); });
    dismiss("Your game is safe", "closeButton2");
}

// ---- After a purchase ----

TEST_F(LobbyPopups, APurchaseIsCountedUpAndClaimedOnce)
{
    startWithOffer();
    int flowsEnded = 0;
    // Counts how often the flow ends, since the double tap below must not end it twice.
    GameSignals::instance->paymentFlowEnded->add(clock, [&] { ++flowsEnded; });
    turn([] { GameSignals::instance->paymentProcessing->dispatch(Ref<PaymentType>(PaymentType::Purchase)); });
    waitFor("'Your purchase is on its way");
    wait(500);
    picture("a purchase on its way");
    buy(500'000);
    waitForText("paymentAmountLabel", "500,000");
    EXPECT_EQ(textOf("vipPointsLabel"), "+40 VIP POINTS");
    picture("a purchase");
    // The place is remembered before the first tap, so the second one lands there even if the
    // button has already gone. The coins may be added only once: 250,000 + 500,000.
    Point button = *placeToTap("claimButton");
    tapAt(button);
    tapAt(button);
    EXPECT_EQ(shownBalance(), 250'000) << "until the first coin arrives";
    waitUntilAtRest();
    expectNoPopup();
    EXPECT_EQ(shownBalance(), 750'000);
    EXPECT_EQ(flowsEnded, 1);
}

TEST_F(LobbyPopups, BoughtCoinsCanBePlayedBeforeTheyAreClaimed)
{
    startWithOffer();
    buy(500'000);
    waitForText("paymentAmountLabel", "500,000");
    // Closes the popup without claiming. The coins must be in the model as well as on the screen,
    // or the player couldn't bet them.
    press("AC Back");
    expectNoPopup();
    EXPECT_EQ(shownBalance(), 750'000);
    EXPECT_EQ(UserPm::instance->userBalanceModel(), 750'000);
    checksBalance = false;
}

// ---- Bonuses ----

TEST_F(LobbyPopups, ThePeriodicBonusCountsDownAndItsCoinsFlyToTheBalance)
{
    start("bonus-soon");
    waitForLobby();
    // Compares only the first seven characters, so anything from 50 to 59 seconds passes. The wait
    // of 61 seconds below outlasts that.
    EXPECT_EQ(textOf("timeLeftLabel").substr(0, 7), "00:00:5");
    picture("a bonus soon");
    waitFor("claimButton", 61'000);
    wait(400);
    Point button = *placeToTap("claimButton");
    // Two quick taps must lead to a single request, which timesAsked() confirms further down.
    tapAt(button);
    tapAt(button);
    waitForText("amountLabel", "+22,000");
    EXPECT_EQ(shownBalance(), 250'000) << "until the first coin arrives";
    pictures("a bonus is collected", 9, 180);
    // Looks at each poll, not just at the end, so a claim button that flashes up between the
    // collecting and the countdown is caught.
    waitUntil("the next countdown", [&] {
        EXPECT_FALSE(sees("claimButton")) << "although its bonus has been collected";
        return sees("timeLeftLabel");
    });
    waitUntilAtRest();
    EXPECT_EQ(shownBalance(), 272'000);
    EXPECT_EQ(server.timesAsked("bonusFacade.performClaim"), 1);
    // The next countdown has just begun, a little under three hours from its end.
    EXPECT_EQ(textOf("timeLeftLabel").substr(0, 5), "02:59");

    turn([] { PeriodicBonusPm::instance->applyFasterBonus(); });
    waitFor("claimButton", 2000);
}

TEST_F(LobbyPopups, AFailedClaimCanBeRepeatedAndIsPaidInAnyRoom)
{
    start();
    allowError("");
    server.behave({{"what", "bonusFacade.performClaim"}, {"how", "error"}});
    tap("claimButton");
    dismiss("Something went wrong on our side", "closeButton");
    // The answer takes 15 seconds. That leaves time to see that the button stays locked, enter a
    // room and spin before it arrives.
    server.behave({{"what", "bonusFacade.performClaim"}, {"how", "late"}, {"ms", 15'000}});
    tap("claimButton");
    wait(5000);
    EXPECT_FALSE(canTap("claimButton")) << "the server would refuse a second claim";
    tap("room_VezirUV");
    waitForRoom();
    tap("_spinButton");
    wait(15'000);
    waitUntilAtRest();
    // 272,000 would be the start plus the bonus alone. A different sum shows that the spin has
    // changed the balance, without which the next comparison would prove little.
    EXPECT_NE(game.balance(), 272'000);
    EXPECT_EQ(shownBalance(), game.balance()) << "the late answer contains the balance from before the spin";
    leave();
    EXPECT_TRUE(sees("timeLeftLabel"));
}

TEST_F(LobbyPopups, ABonusIsShownEvenIfItsAnswerIsLost)
{
    for (auto [scene, call] : {std::pair{"", "bonusFacade.performClaim"}, {"daily-bonus", "dailyBonusFacade.claim"}}) {
        SCOPED_TRACE(call);
        start(scene);
        allowError("");
        server.behave({{"what", call}, {"how", "lost"}, {"chance", 1}});
        if (*scene)
            waitForLobby();
        else
            tap("claimButton");
        // Wait for the server to pay first. Before that, both balances are still 250,000, and the
        // comparison below would succeed at once.
        waitUntil("the claim", [&] { return game.balance() > 250'000; });
        waitUntil("the coins", [&] {
            closePopups();
            return shownBalance() == game.balance();
        });
    }
}

TEST_F(LobbyPopups, TheDailyBonusIsPaidHoweverItIsClosed)
{
    start("daily-bonus");
    waitForText("totalLabel", "20,000");
    wait(500);
    // The back key must pay the 20,000 just as the collect button does.
    press("AC Back");
    waitUntilAtRest();
    EXPECT_EQ(shownBalance(), 270'000);
}

TEST_F(LobbyPopups, AScheduledGiftIsOpenedAndATesterBringsItBack)
{
    start("lobby-festival");
    game.enterScene("tester");
    waitForLobby();
    EXPECT_TRUE(sees("giftIndicator/'!"));
    auto again = DynamicAssetsPm::instance->getDynamicAsset(DynamicAssetType::LobbyDynamicAsset);
    // Puts a second copy of the same clip on the stage, so that a claim made in one place can be
    // seen to update the other.
    turn([&] { StageHelper::virtualStage()->addChild(again->createRaraClip("GeneralDynamicAsset")); });
    tap("hourlyGift/claimButton");
    waitUntilAtRest();
    EXPECT_EQ(findAll("hourlyGift/timeLeftLabel").size(), 2u) << "the time is shown in both places";
    // The gift is worth 7,500.
    EXPECT_EQ(shownBalance(), 257'500);
    EXPECT_EQ(textOf("hourlyGift/timeLeftLabel").substr(0, 5), "00:59");
    EXPECT_FALSE(sees("giftIndicator/'!"));
    // Makes the gift available again without the wait of almost an hour, and the indicator has to
    // return with it.
    tap("resetButton");
    waitFor("hourlyGift/claimButton", 2000);
    waitFor("giftIndicator/'!", 2000);
}

TEST_F(LobbyPopups, ShipsBringCoinsAndCanBeUpgraded)
{
    start("lobby-festival");
    tap("controlPanelButton_FLEET");
    waitFor("ship0");
    wait(600);
    picture("the fleet");
    // The buttons depend on the ship: the second has nothing to claim yet, and the third can't be
    // upgraded.
    EXPECT_FALSE(sees("ship1/claimButton") || sees("ship2/upgradeButton"));
    tap("ship0/claimButton");
    waitFor("ship0/timeLeftLabel");
    tap("ship0/upgradeButton");
    waitForText("ship0/levelLabel", "Level 3");
    waitUntilAtRest();
    // The claim brings 8,000 and the upgrade costs 45,000, which leaves 213,000.
    EXPECT_EQ(shownBalance(), 250'000 + 8000 - 45'000);
    tap("fleet/closeButton");
    waitUntilGone("fleet");
    // Looked at only after the fleet has closed, when the time spent there must have reached the
    // server.
    EXPECT_GE(game.player["bonuses"]["secondsAtFleet"], 1);
}

TEST_F(LobbyPopups, TheButtonShowsTheVaultsOneAfterAnother)
{
    launchValues["brand"] = "harvale";
    start("floors");
    waitFor("'VAULTS");
    // The second vault has to follow by itself, without a tap, within six seconds.
    waitFor("'GEMS", 6000);
    tap("openVaultsButton");
    dismiss("the keys to the vaults", "closeButton");
}

} // namespace
