// Linking the game to an account, changing to that account's game, and letting go of it.

#include "tests/journeys/PhoneJourney.h"

#include "ApplicationRestartHelper.h"
#include "common/tasks/ITask.h"
#include "common/utils/ListSearch.h"
#include "common/utils/ScriptingUtils.h"
#include "data/lobby/InboxMessage.h"
#include "data/minigame/MiniGameData.h"
#include "data/user/User.h"
#include "gameBase/popups/BaseMessagePopup.h"
#include "platform/extensions/Accounts.h"
#include "pm/InboxPm.h"
#include "pm/PiggyBankPm.h"
#include "pm/UserPm.h"
#include "rpc/serialization/OrvixRPCObjectRepository.h"
#include "sample/server/handlers/MiniGames.h"
#include "services/facebook/FacebookService.h"
#include "starpak/definition/starscript/SharedMap.h"
#include "ui/application/ApplicationConfigurationService.h"
#include "ui/minigame/MiniGameTaskFactory.h"
#include "ui/rooms/SharedRoomManager.h"

class HandSocialLogin : public SocialLogin {
    CLASS()
public:
    bool isSupported() override { return true; }
    bool isLoggedIn() override { return bool(token); }
    void logIn(Ref<List<Text>>) override { ++questions; }
    void logOut() override
    {
        if (isStuck)
            throw Error("the network is stuck");
        token = nullptr;
    }
    Ref<SocialToken> accessToken() override { return token; }
    Text profileId() override { return token ? id : Text(); }

    void letIn()
    {
        token = make<SocialToken>();
        token->token = "s3cr3t-of-robin";
        loggedIn->dispatch();
    }

    int questions = 0;
    bool isStuck = false;
    Text id = "4711";
    Ref<SocialToken> token;
};

class HandPlatformAccount : public PlatformAccount {
    CLASS()
public:
    void signIn(Ref<List<Text>>) override { ++questions; }
    int questions = 0;
};

constexpr auto kConnect = "mobileLobbyFacade.connectDeviceToFacebookUser";

struct AccountsJourney : PhoneJourney {
    static double playerId() { return UserPm::instance->user->id; }
    static bool isConnected() { return FacebookService::instance->isUserConnected(); }
    static bool isRemembered() { return FacebookService::instance->isUserConfiguredAsConnected(); }

    // From the invitation until the network asks the player.
    void chooseNetwork()
    {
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

    Ref<HandSocialLogin> network = install<HandSocialLogin>();
};

TEST_F(AccountsJourney, WhateverFailsThePlayerIsToldKeepsTheGameAndCanTryAgain)
{
    allowError("Facebook");
    start("connect");
    game.player["login"] = {{"sendFacebookAuthToken", true}, {"isClientLoggingEnabled", true}};
    auto withServer = [&](sample::Json mishap) {
        mishap["what"] = kConnect;
        server.behave(mishap);
        network->letIn();
    };
    const std::pair<const char*, std::function<void()>> failures[] = {
        {"cancelled", [&] { network->cancelled->dispatch(); }},
        {"refused there", [&] { network->failed->dispatch(7, "no"); }},
        {"no profile", [&] { network->id = nullptr, network->letIn(), network->id = "4711"; }},
        {"refused here", [&] { withServer({{"how", "error"}}); }},
        {"no answer", [&] { withServer({{"how", "never"}}); }},
        {"rubbish", [&] { withServer({{"how", "rubbish"}}); }},
    };
    allowError("RPC"), allowError("JSON");
    for (auto& [name, fail] : failures) {
        SCOPED_TRACE(name);
        chooseNetwork();
        turn(fail);
        waitFor("'did not work");
        EXPECT_FALSE(isConnected() || isRemembered() || network->token);
        EXPECT_EQ(playerId(), 1001);
        tap("connectButton");
    }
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

    // The server knows the account now, and is not asked again.
    int asked = server.timesAsked(kConnect);
    tap("settingsButton");
    tap("facebookDisconnectButton");
    tap("facebookConnectButton");
    waitUntilGone("volumeToggleButton");
    connect();
    EXPECT_TRUE(sees("withoutBonus")) << "it has been paid once";
    tap("closeButton");
    startAgain();
    waitForLobby();
    EXPECT_TRUE(isConnected());
    EXPECT_FALSE(sees("connectToFacebookButton"));
    EXPECT_EQ(server.timesAsked(kConnect), asked);

    tap("settingsButton");
    tap("facebookDisconnectButton");
    waitFor("facebookConnectButton");
    tap("closeButton");
    waitFor("connectToFacebookButton");
    EXPECT_FALSE(isConnected() || isRemembered() || network->token);
    EXPECT_EQ(playerId(), 1001);
}

TEST_F(AccountsJourney, TheBonusComesThoughTheAnswerIsLost)
{
    allowError("Facebook"), allowError("RPC");
    start("connect");
    double before = game.balance();
    chooseNetwork();
    server.behave({{"what", kConnect}, {"how", "lost"}});
    turn([&] { network->letIn(); });
    waitFor("'did not work");
    closePopups();
    waitForLobby();
    waitUntilAtRest();
    EXPECT_EQ(shownBalance(), before + 100'000);
}

TEST_F(AccountsJourney, AnAccountWithAGameOfItsOwnLeadsOutOfTheRoomIntoThatGame)
{
    start("another-game");
    game.player["inbox"] = sample::Json::array({sample::wire("1600001", {{"id", 31}, {"coins", 5000}})});
    enter("VezirUV");
    EXPECT_EQ(InboxPm::instance->messageCount(), 1);
    tap("settingsButton");
    tap("facebookConnectButton");
    waitUntilGone("volumeToggleButton");

    // A change that fails leaves the player with the game, and in the room.
    allowError("Facebook"), allowError("RPC");
    server.behave({{"what", kConnect}, {"how", "error"}});
    chooseNetwork();
    turn([&] { network->letIn(); });
    waitFor("'did not work");
    EXPECT_EQ(playerId(), 1001);
    EXPECT_TRUE(SharedRoomManager::isActive());
    tap("connectButton");

    turn([] { InboxPm::instance->addInboxMessage(make<CoinsInboxMessage>(501)); });
    game.player["piggyBank"] = {{"value", 70'000}};
    connect();
    EXPECT_EQ(InboxPm::instance->messageCount(), 0) << "messages of the game that was left";
    EXPECT_EQ(textOf("welcomeLabel"), "WELCOME, KIM!");
    EXPECT_TRUE(sees("withoutBonus"));
    tap("closeButton");
    waitForLobby();
    EXPECT_FALSE(SharedRoomManager::isActive());
    EXPECT_EQ(playerId(), 2002);
    EXPECT_FALSE(InboxPm::instance->isMessageExists(31)) << "it is the other player's";
    EXPECT_EQ(presentIn(PiggyBankPm::instance->piggyBanks).size(), 1u);
    waitUntilAtRest();
    enter("VezirUV");
    spin("loss");
    EXPECT_EQ(sent("loggingFacade.logFromClient").back()["userName"], "Kim Sample");

    // The game lets go of the account also when the network doesn't.
    network->isStuck = true;
    expectError("The social network does not log out");
    tap("settingsButton");
    tap("facebookDisconnectButton");
    waitFor("facebookConnectButton");
    EXPECT_FALSE(isConnected() || isRemembered());
    EXPECT_EQ(playerId(), 2002);
}

TEST_F(AccountsJourney, AQuietChangeOfTheGameEndsWhatTheFormerPlayerHasBegun)
{
    auto change = [&](const std::function<void()>& begin) {
        start("another-game");
        waitForLobby();
        turn([] {
            ApplicationConfigurationService::configurationService->setConnectedToFacebook(true);
            FacebookService::instance->getConnectToFacebookQuietlyTask()->execute();
        });
        begin();
        turn([&] { network->letIn(); });
        waitUntil("the other game", [] { return playerId() == 2002; });
        network->token = nullptr;
    };
    change([&] { askForRoom("VezirUV"); });
    wait(10'000);
    EXPECT_FALSE(SharedRoomManager::isActive()) << "its state was the former player's";
    waitForLobby();

    change([&] {
        auto record = sample::awardMiniGame(game, "PrizeWheel");
        turn([&] {
            auto data = OrvixRPCObjectRepository::fromJSONObject(JSONObject::fromString(record.dump()));
            MiniGameTaskFactory::createMiniGamePopupOrTask("Journey", as<MiniGameData>(data))->execute();
        });
        waitUntil("the wheel", [] { return BaseMessagePopup::hasOpenModalWindow(); });
    });
    waitUntil("the wheel's end", [&] {
        for (auto* button : {"collectButton", "spinButton"})
            if (auto place = placeToTap(button))
                tapAt(*place);
        return !BaseMessagePopup::hasOpenModalWindow();
    });
    wait(3000);
    EXPECT_EQ(shownBalance(), 7'500'000) << "without the former player's prize";
}

TEST_F(AccountsJourney, AGameThatIsTakenOverOnlyInPartBeginsAnew)
{
    allowError("");
    expectError("no luck");
    start("another-game");
    waitForLobby();
    ScriptingUtils::registerAspect("LobbyPm.onApplicationLoginResponseMessage", {clock, [isFirst = true]() mutable {
                                                                                     if (std::exchange(isFirst, false))
                                                                                         throw Error("no luck");
                                                                                 }});
    tap("connectToFacebookButton");
    chooseNetwork();
    turn([&] { network->letIn(); });
    waitUntil("the next login", [&] { return server.timesAsked("mobileLobbyFacade.loginToApplication") > 1; });
    waitForLobby();
    EXPECT_EQ(playerId(), 2002);
    EXPECT_EQ(shownBalance(), 7'500'000);
}

TEST_F(AccountsJourney, AQuietReconnectionForgetsOnlyWhenItIsRefused)
{
    device = kPhone;
    allowError("Facebook"), allowError("RPC");
    start();
    waitForLobby();
    tap("connectToFacebookButton");
    tap("facebookConnectButton");
    waitFor("welcomeLabel");

    // A restart cuts the first one off.
    server.behave({{"what", kConnect}, {"how", "never"}, {"times", 2}});
    startAgain();
    waitForLobby();
    turn([] { ApplicationRestartHelper::requestRestart("test"); });
    waitForLobby();
    wait(41'000);
    EXPECT_EQ(server.timesAsked(kConnect), 3);
    EXPECT_FALSE(isConnected());
    EXPECT_TRUE(isRemembered());

    server.behave({{"what", kConnect}, {"how", "error"}});
    startAgain();
    waitFor("connectToFacebookButton");
    EXPECT_FALSE(isRemembered());
}

TEST_F(AccountsJourney, TwoWhoAskAtOnceShareOneLogin)
{
    start();
    waitForLobby();
    tap("connectToFacebookButton");
    chooseNetwork();
    int completed = 0;
    turn([&] {
        ApplicationConfigurationService::configurationService->setConnectedToFacebook(true);
        auto quiet = FacebookService::instance->getConnectToFacebookQuietlyTask();
        quiet->getCompleteSignal()->add({quiet, [&] { ++completed; }});
        quiet->execute();
        network->letIn();
    });
    waitFor("welcomeLabel");
    EXPECT_EQ(completed, 1);
    EXPECT_EQ(network->questions, 1);
    EXPECT_EQ(server.timesAsked(kConnect), 1);
}

TEST_F(AccountsJourney, ThePhonesOwnAccountLinksTheGameToo)
{
    device = kRealApplePhone;
    auto account = install<HandPlatformAccount>();
    allowError("errorHandler()"), allowError("onSignInToAppleTaskFailed");
    auto choose = [&] {
        int asked = account->questions;
        tap("appleConnectButton");
        waitUntil("the phone's question", [&] { return account->questions > asked; });
    };
    start("connect");
    choose();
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
    EXPECT_EQ(logged("robin@phone.example"), 0);

    waitForLobby();
    tap("connectToFacebookButton");
    waitFor("facebookConnectButton");
    EXPECT_FALSE(sees("appleConnectButton"));
}

TEST_F(AccountsJourney, AComputerIsBoundByIdInTheHarvaleEditionOnly)
{
    device = kDesktop;
    start();
    waitForLobby();
    turn([] { SharedMap::invoke("ConnectToUserByToken.show"); });
    wait(1000);
    EXPECT_FALSE(sees("idInputText"));

    launchValues["brand"] = "harvale";
    start("another-game");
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
    bind("815");
    waitFor("'could not find");
    tap("closeButton");
    EXPECT_EQ(playerId(), 1001);
    bind(" 4711");
    waitForText("welcomeLabel", "KIM");
    tap("closeButton");
    EXPECT_EQ(playerId(), 2002);
}

#include "tests/journeys/AccountsJourneyTest.classes.h"
