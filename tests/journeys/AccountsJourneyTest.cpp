// Tests connecting the game to an account, changing to the game that belongs to an account, and disconnecting.

#include "tests/journeys/HandAccounts.h"
#include "tests/journeys/PhoneJourney.h"

#include "ApplicationRestartHelper.h"
#include "common/tasks/ITask.h"
#include "common/utils/ListSearch.h"
#include "pm/PiggyBankPm.h"
#include "pm/UserPm.h"
#include "pm/shop/PaymentAttempt.h"
#include "pm/shop/ShopPm.h"
#include "sample/server/handlers/Scheduled.h"
#include "services/facebook/FacebookService.h"
#include "services/lobby/ApplicationLoginResponseMessage.h"
#include "starpak/definition/starscript/SharedMap.h"
#include "ui/application/ApplicationConfigurationService.h"
#include "ui/rooms/SharedRoomManager.h"

constexpr auto kConnect = "mobileLobbyFacade.connectDeviceToFacebookUser",
               kLogin = "mobileLobbyFacade.loginToApplication";

// The network answers when a test calls letIn() or dispatches one of its signals, so each test
// chooses the moment at which a login succeeds or fails. Player 1001 is the one who starts, and
// 2002 is the owner of the other game.
struct AccountsJourney : PhoneJourney {
    // Returns the id of the player, or NaN during a restart.
    static double playerId()
    {
        auto user = UserPm::instance ? UserPm::instance->user : nullptr;
        // NaN equals no id, so a wait for a certain player simply goes on during the restart.
        return user ? user->id : NaN;
    }
    static bool isConnected() { return FacebookService::instance->isUserConnected(); }
    // This can be true while isConnected() is false, for example after the server has left an
    // attempt to reconnect unanswered.
    static bool isRemembered() { return FacebookService::instance->isUserConfiguredAsConnected(); }

    // Taps the button that connects the game, and waits until the social network asks the player.
    void chooseNetwork()
    {
        // Count before the tap, so that a question from an earlier attempt doesn't end the wait.
        int asked = network->questions;
        tap("facebookConnectButton");
        waitUntil("the network's question", [&] { return network->questions > asked; });
    }
    void connect()
    {
        chooseNetwork();
        turn([&] { network->letIn(); });
        waitFor("welcomeLabel");
    }

    // Reconnects without asking, as at the start of the game, to an account that has another game. The player has just
    // requested a room.
    void changeQuietly(const std::function<void()>& beforeRestart)
    {
        start("another-game");
        waitForLobby();
        // Keep the player before the server switches to the other one. A test puts this one back
        // later.
        formerUser = game.player["user"];
        turn([] {
            ApplicationConfigurationService::configurationService->setConnectedToFacebook(true);
            FacebookService::instance->getConnectToFacebookQuietlyTask()->execute();
        });
        // The room is requested while the login is still open, so the account changes on the way
        // into the room.
        requestRoom("VezirUV");
        turn([&] { network->letIn(); });
        // The server drops this entry when it hands over the other game. What beforeRestart does
        // therefore falls between that change and the next login.
        waitUntil("the server to connect the account", [&] { return !game.player.contains("otherGame"); });
        beforeRestart();
        waitForRestart();
        waitForLobby();
        // Leave time for a further restart to show itself. Two logins are right: the one at the
        // start and the one after the change.
        wait(10'000);
        EXPECT_EQ(server.timesAsked(kLogin), 2);
        EXPECT_EQ(shownBalance(), 7'500'000);
    }
    void waitForRestart()
    {
        // This counts from the first login, so it suits tests that have logged in once so far. The
        // login alone isn't enough, because the new player is known only when its answer has been
        // handled.
        waitUntil("the next login", [&] { return server.timesAsked(kLogin) > 1; });
        waitUntil("the other player", [] { return playerId() == 2002; });
    }

    // Installed when the fixture is made, and so before a test calls start().
    Ref<HandSocialLogin> network = install<HandSocialLogin>();
    sample::Json formerUser;
};

TEST_F(AccountsJourney, AfterAnyErrorThePlayerKeepsTheGameAndCanTryAgain)
{
    allowError("Facebook");
    start("connect");
    game.player["login"] = {{"sendFacebookAuthToken", true}, {"isClientLoggingEnabled", true}};
    // Here the network agrees, and the failure comes from the game's own server. The mishap must
    // be set before letIn(), which sets off the request.
    auto withServer = [&](sample::Json mishap) {
        mishap["what"] = kConnect;
        server.behave(mishap);
        network->letIn();
    };
    // The first three failures happen at the network, the last three at the server.
    const std::pair<const char*, std::function<void()>> failures[] = {
        {"cancelled", [&] { network->cancelled->dispatch(); }},
        {"refused there", [&] { network->failed->dispatch(7, "no"); }},
        {"no profile", [&] { network->id = nullptr, network->letIn(), network->id = "47110815"; }},
        {"refused here", [&] { withServer({{"how", "error"}}); }},
        {"no answer", [&] { withServer({{"how", "never"}}); }},
        {"rubbish", [&] { withServer({{"how", "rubbish"}}); }},
    };
    allowError("RPC"), allowError("JSON");
    EXPECT_EQ(textOf("bonusAmountLabel"), "+100,000 COINS");
    for (auto& [name, fail] : failures) {
        SCOPED_TRACE(name);
        chooseNetwork();
        turn(fail);
        waitFor("'didn't work");
        // A failed attempt must leave nothing behind, not even the token. The button below leads
        // back to the invitation, where the next round begins.
        EXPECT_FALSE(isConnected() || isRemembered() || network->token);
        EXPECT_EQ(playerId(), 1001);
        tap("connectButton");
    }
    // Six attempts have failed by now, yet the bonus is added once: the balance must grow by
    // exactly 100,000.
    double before = game.balance();
    connect();
    wait(600);
    picture("connected");
    EXPECT_EQ(textOf("coinsAmountLabel"), "+100,000");
    tap("closeButton");
    waitForLobby();
    waitUntilAtRest();
    EXPECT_EQ(shownBalance(), before + 100'000);
    EXPECT_FALSE(sees("connectToFacebookButton"));

    // The server knows the account now. So the next start doesn't have to ask it again.
    int asked = server.timesAsked(kConnect);
    tap("settingsButton");
    tap("facebookDisconnectButton");
    tap("facebookConnectButton");
    // The settings have a button of the same name. Wait until they are gone, or the next line
    // could find that one.
    waitUntilGone("volumeToggleButton");
    waitFor("facebookConnectButton");
    wait(600);
    picture("an invitation without a bonus");
    EXPECT_FALSE(sees("bonusAmountLabel")) << "the bonus has already been paid";
    connect();
    EXPECT_TRUE(sees("withoutBonus"));
    tap("closeButton");
    startAgain();
    waitForLobby();
    EXPECT_TRUE(isConnected());
    EXPECT_FALSE(sees("connectToFacebookButton"));
    // The count was taken before the second connect(), so neither that nor the new start has asked
    // the server.
    EXPECT_EQ(server.timesAsked(kConnect), asked);

    tap("settingsButton");
    tap("facebookDisconnectButton");
    waitFor("facebookConnectButton");
    tap("closeButton");
    waitFor("connectToFacebookButton");
    EXPECT_FALSE(isConnected() || isRemembered() || network->token);
    // Disconnecting doesn't change the game: the player stays the same.
    EXPECT_EQ(playerId(), 1001);
}

TEST_F(AccountsJourney, TheBonusComesThoughTheAnswerIsLost)
{
    allowError("Facebook"), allowError("RPC");
    start("connect");
    double before = game.balance();
    chooseNetwork();
    // The server does its work here, but the game doesn't hear of it. So the player reads that it
    // failed, and still finds the bonus in the lobby.
    server.behave({{"what", kConnect}, {"how", "lost"}});
    turn([&] { network->letIn(); });
    waitFor("'didn't work");
    closePopups();
    waitForLobby();
    waitUntilAtRest();
    EXPECT_EQ(shownBalance(), before + 100'000);
}

TEST_F(AccountsJourney, AnAccountWithAGameOfItsOwnLeadsOutOfTheRoomIntoThatGame)
{
    start("another-game");
    enter("VezirUV");
    tap("settingsButton");
    tap("facebookConnectButton");
    waitUntilGone("volumeToggleButton");

    // If changing the account fails, the player keeps the game, and stays in the room.
    allowError("Facebook"), allowError("RPC");
    // The mishap applies to one request, so the connect() further down succeeds.
    server.behave({{"what", kConnect}, {"how", "error"}});
    chooseNetwork();
    turn([&] { network->letIn(); });
    waitFor("'didn't work");
    EXPECT_EQ(playerId(), 1001);
    EXPECT_TRUE(SharedRoomManager::isActive());
    tap("connectButton");

    // The server has a piggy bank for the player from here on. After the restart there must be
    // exactly one, not a second beside it.
    game.player["piggyBank"] = {{"value", 70'000}};
    connect();
    EXPECT_EQ(textOf("welcomeLabel"), "WELCOME, KIM!");
    EXPECT_TRUE(sees("withoutBonus"));
    // The other game's balance appears while its message is still open, before the second login.
    waitUntil("the new balance", [&] { return shownBalance() == 7'500'000; });
    EXPECT_EQ(server.timesAsked(kLogin), 1) << "the game only restarts when the player has read the message";
    tap("closeButton");
    waitForRestart();
    waitForLobby();
    EXPECT_FALSE(SharedRoomManager::isActive());
    EXPECT_EQ(presentIn(PiggyBankPm::instance->piggyBanks).size(), 1u);
    waitUntilAtRest();
    EXPECT_EQ(server.timesAsked(kLogin), 2);
    enter("VezirUV");
    spin("loss");
    // Messages to the server's log must carry the new player's name after the change.
    EXPECT_EQ(sent("loggingFacade.logFromClient").back()["userName"], "Kim Sample");

    // The game disconnects from the account even if the social network can't log the player out.
    network->isStuck = true;
    expectError("Logging out of the social network failed");
    tap("settingsButton");
    tap("facebookDisconnectButton");
    waitFor("facebookConnectButton");
    EXPECT_FALSE(isConnected() || isRemembered());
    EXPECT_EQ(playerId(), 2002);
}

TEST_F(AccountsJourney, NothingCoversTheMessageThatTheAccountHasChanged)
{
    // The account changes once during the tutorial and once in a room, right after a spin has
    // begun.
    for (bool isTutorial : {true, false}) {
        SCOPED_TRACE(isTutorial);
        // Each round needs a fresh game, and the new network has to be there before start().
        uninstall();
        network = install<HandSocialLogin>();
        start(isTutorial ? "tutorial" : "");
        game.enterScene("another-game");
        game.player["otherGame"]["lifetimeSpins"] = 5000;
        // This popup is due whenever the player comes back to the lobby, which is just when the
        // message about the account is shown.
        game.player["lobby"]["scheduled"].push_back(sample::scheduled(
            "410", 2904, "ApplicationPopup", "shop/news", {{"scheduling", "EveryTime"}, {"events", {"BackToLobby"}}}));
        if (isTutorial) {
            tap("playButton");
        } else {
            // A new VIP level is a second rival for the screen in this round.
            game.enterScene("vip-level-up");
            enter("VezirUV");
            beginSpin("loss");
            turn([] { FacebookService::instance->getConnectToFacebookPopupsFlowTask()->execute(); });
        }
        connect();
        waitUntil("the lobby", [] { return !SharedRoomManager::isActive(); });
        // Give the other popups time to appear, if they are going to. The message must still be on
        // top, with a button that can be tapped.
        wait(3000);
        picture(isTutorial ? "another account in the tutorial" : "another account in a room");
        EXPECT_TRUE(canTap("closeButton"));
        EXPECT_FALSE(sees("'New rooms just opened") || sees("'NEW VIP LEVEL"));
        tap("closeButton");
        waitForRestart();
        waitForLobby();
    }
}

TEST_F(AccountsJourney, TheSameAccountCanBeChosenAgainLater)
{
    start("another-game");
    auto guest = game.player["user"];
    for (int time = 1; time <= 2; ++time) {
        SCOPED_TRACE(time);
        waitForLobby();
        tap("connectToFacebookButton");
        connect();
        // Compare with the present count. In the second round waitForRestart() would return at
        // once, since more than one login has already happened.
        int logins = server.timesAsked(kLogin);
        tap("closeButton");
        waitUntil("the restart", [&] { return server.timesAsked(kLogin) > logins; });
        waitForLobby();
        EXPECT_EQ(playerId(), 2002);
        waitUntilAtRest();
        EXPECT_EQ(shownBalance(), 7'500'000);

        tap("settingsButton");
        tap("facebookDisconnectButton");
        // Give the server the guest back, and the account its other game. After the requested
        // restart, the second round begins like the first.
        game.player["user"] = guest;
        game.enterScene("another-game");
        turn([] { ApplicationRestartHelper::requestRestart("test"); });
    }
}

TEST_F(AccountsJourney, WhatTheFormerPlayerHasBoughtIsNotAddedToTheOtherGame)
{
    start("another-game");
    waitForLobby();
    // The answer comes after 4000 ms. The waits of 1500 and 3000 ms add up to more than that, so
    // it arrives when the account has already changed.
    server.behave({{"what", "mobileShopFacade.doPurchase"}, {"how", "late"}, {"ms", 4000}});
    turn([] {
        auto shop = ShopPm::instance;
        shop->performPurchase(make<PaymentAttempt>(shop->shop->productOffers->first(), nullptr));
    });
    wait(1500);
    turn([] { FacebookService::instance->getConnectToFacebookPopupsFlowTask()->execute(); });
    connect();
    tap("claimButton");
    wait(3000);
    // The balance must be right even before the restart, while the message is still open, and
    // again after it.
    EXPECT_EQ(server.timesAsked(kLogin), 1);
    EXPECT_EQ(shownBalance(), 7'500'000);
    tap("closeButton");
    waitForRestart();
    waitForLobby();
    waitUntilAtRest();
    EXPECT_EQ(shownBalance(), 7'500'000);
}

TEST_F(AccountsJourney, AQuietChangeOfTheGameRestartsItAtOnce)
{
    // Nobody has to close a message here: the restart follows by itself.
    changeQuietly([] {});
    EXPECT_FALSE(SharedRoomManager::isActive()) << "the former player had requested this room";
    EXPECT_EQ(server.timesAsked(kConnect), 1);
}

TEST_F(AccountsJourney, AServerThatLogsTheFormerPlayerInAgainCausesNoEndlessRestarts)
{
    // The server goes back to the former player before the game logs in again. The game then
    // connects a second time and gets the other player, but changeQuietly() still allows no third
    // login.
    changeQuietly([&] { game.player["user"] = formerUser, game.enterScene("another-game"); });
    EXPECT_EQ(server.timesAsked(kConnect), 2);

    // The new player's own prizes are presented as usual.
    game.enterScene("vip-level-up");
    enter("VezirUV");
    beginSpin("loss");
    // This leaves the room during the spin, so the prize has to be presented in the lobby.
    press("Backspace", kAlt);
    waitForLobby();
    waitFor("'NEW VIP LEVEL");
}

TEST_F(AccountsJourney, AnIncompleteChangeOfTheAccountRestartsTheGame)
{
    allowError("");
    expectError("no luck");
    start("another-game");
    waitForLobby();
    // Registered after the first lobby, so that the first login is unharmed and the error strikes
    // while the account changes.
    ApplicationLoginResponseMessage::responseSignal()->register_("Subscriber_LobbyPm", [] { throw Error("no luck"); });
    tap("connectToFacebookButton");
    chooseNetwork();
    // connect() would wait for the welcome, which need not appear after the error. The restart
    // comes without a tap.
    turn([&] { network->letIn(); });
    waitForRestart();
    waitForLobby();
    EXPECT_EQ(shownBalance(), 7'500'000);
}

TEST_F(AccountsJourney, TheAccountIsOnlyForgottenIfTheServerRefusesIt)
{
    device = kPhone;
    allowError("Facebook"), allowError("RPC");
    start();
    waitForLobby();
    tap("connectToFacebookButton");
    tap("facebookConnectButton");
    // On this device the login succeeds without a call of letIn().
    waitFor("welcomeLabel");

    // A restart interrupts the first attempt to reconnect.
    server.behave({{"what", kConnect}, {"how", "never"}, {"times", 2}});
    startAgain();
    waitForLobby();
    turn([] { ApplicationRestartHelper::requestRestart("test"); });
    waitForLobby();
    // Long enough for the second attempt to be given up without an answer.
    wait(41'000);
    // One request connected the account, one was cut off by the restart, and one went unanswered.
    EXPECT_EQ(server.timesAsked(kConnect), 3);
    EXPECT_FALSE(isConnected());
    // Silence says nothing about the account, so the game will try again. The error below is a
    // refusal, and makes the game forget it.
    EXPECT_TRUE(isRemembered());

    server.behave({{"what", kConnect}, {"how", "error"}});
    startAgain();
    waitFor("connectToFacebookButton");
    EXPECT_FALSE(isRemembered());
}

TEST_F(AccountsJourney, TwoRequestsAtTheSameTimeShareOneLogin)
{
    start();
    waitForLobby();
    tap("connectToFacebookButton");
    chooseNetwork();
    int completed = 0;
    // The quiet request joins while the network's question to the player is still open. A single
    // letIn() must then complete both.
    turn([&] {
        ApplicationConfigurationService::configurationService->setConnectedToFacebook(true);
        auto quiet = FacebookService::instance->getConnectToFacebookQuietlyTask();
        quiet->getCompleteSignal()->add(quiet, [&] { ++completed; });
        quiet->execute();
        network->letIn();
    });
    waitFor("welcomeLabel");
    EXPECT_EQ(completed, 1);
    EXPECT_EQ(network->questions, 1);
    EXPECT_EQ(server.timesAsked(kConnect), 1);
}

TEST_F(AccountsJourney, TheGameCanBeConnectedToThePhonesOwnAccount)
{
    device = kRealApplePhone;
    auto account = install<HandPlatformAccount>();
    allowError("errorHandler()"), allowError("onSignInToAppleTaskFailed");
    // Like chooseNetwork(), but for the account of the phone.
    auto choose = [&] {
        int asked = account->questions;
        tap("appleConnectButton");
        waitUntil("the phone's question", [&] { return account->questions > asked; });
    };
    start("connect");
    choose();
    // Cancelling leads straight back to the lobby. The other error, below, shows a message first,
    // and its button leads to the next attempt.
    turn([&] { account->failed->dispatch(PlatformAccount::kCancelled, "cancelled"); });
    waitForLobby();

    tap("connectToFacebookButton");
    choose();
    turn([&] { account->failed->dispatch(1000, "unknown"); });
    tap("connectButton");
    choose();
    auto holder = make<PlatformAccountHolder>();
    holder->id = "000123.abcdef";
    holder->email = "robin@phone.example";
    turn([&] { account->signedIn->dispatch(holder); });
    waitFor("withBonus");
    tap("closeButton");
    EXPECT_EQ(sent("mobileLobbyFacade.connectDeviceToAppleUser").at(0)["appleEmail"], "robin@phone.example");
    // The address goes to the server, but must not appear in the log.
    EXPECT_EQ(logged("robin@phone.example"), 0);

    waitForLobby();
    tap("connectToFacebookButton");
    waitFor("facebookConnectButton");
    EXPECT_FALSE(sees("appleConnectButton"));
}

TEST_F(AccountsJourney, AnEditionWithoutALobbyComesBackInItsRoom)
{
    device = kRealApplePhone;
    // Set this before start(), so that the launch already uses it.
    launchValues["brand"] = "mirtaz";
    auto account = install<HandPlatformAccount>();
    start("another-game");
    waitForRoom();
    // There is no lobby with a button to tap, so the test opens the invitation itself.
    turn([] { FacebookService::instance->getConnectToFacebookPopupsFlowTask()->execute(); });
    tap("appleConnectButton");
    waitUntil("the phone's question", [&] { return account->questions > 0; });
    auto holder = make<PlatformAccountHolder>();
    holder->id = "000123.abcdef";
    turn([&] { account->signedIn->dispatch(holder); });
    waitFor("welcomeLabel");
    tap("closeButton");
    waitForRestart();
    waitForRoom();
}

TEST_F(AccountsJourney, OnComputersOnlyTheHarvaleEditionConnectsById)
{
    device = kDesktop;
    start();
    waitForLobby();
    // A script may ask for this popup in any edition, but without the right brand nothing must
    // appear.
    turn([] { SharedMap::invoke("ConnectToUserByToken.show"); });
    wait(1000);
    EXPECT_FALSE(sees("idInputText"));

    launchValues["brand"] = "harvale";
    start("another-game");
    // Goes from the lobby through the settings to the field for the id. It stops after the tap, so
    // that each caller can wait for its own outcome.
    auto bind = [&](const char* id) {
        waitForLobby();
        tap("settingsButton");
        tap("bindButton");
        waitFor("idInputText");
        wait(800);
        type(id);
        picture("the id of the other game");
        tap("connectButton");
    };
    // No game has this id, so the player stays the same and can try again from the lobby.
    bind("815");
    waitFor("'couldn't find");
    tap("closeButton");
    EXPECT_EQ(playerId(), 1001);
    // The blank before the id is ignored.
    bind(" 47110815");
    waitForText("welcomeLabel", "KIM");
    tap("closeButton");
    waitForRestart();
    waitForLobby();
}
