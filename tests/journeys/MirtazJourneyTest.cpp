/*
 * Plays whole visits to the Mirtaz slot room by tapping named objects on the stage, and compares
 * the client's models and labels with the state of a sample server. A test usually opens a scene
 * with arrive, queues an event with spinFor, works through the popups that follow, and ends with
 * expectInStep, which waits for rest before it compares. The tests share two levers: the JSON in
 * game, which is the server's truth and can be edited directly, and server.behave, which makes
 * named calls fail, hang or arrive late. Client state is read from singletons such as
 * BuddyTeam::team, and code that changes it runs inside turn. The last two tests use the plain
 * Journey, because their mini-games are not tied to this room.
 */
#include "ApplicationRestartHelper.h"
#include "GameSignals.h"
#include "common/gui/StageHelper.h"
#include "common/tasks/ITask.h"
#include "common/utils/ListSearch.h"
#include "data/buddy/Buddy.h"
#include "data/buddy/BuddyOffers.h"
#include "data/buddy/BuddyTeam.h"
#include "data/lobby/DemoHook.h"
#include "data/minigame/MiniGameData.h"
#include "data/stickerAlbum/StickerAlbum.h"
#include "gameBase/popups/BaseMessagePopup.h"
#include "pm/NewTotalBetManager.h"
#include "pm/StickerAlbumPm.h"
#include "pm/UserPm.h"
#include "pm/buddy/BuddyTeamPm.h"
#include "pm/buddy/SlotRoomBuddyPm.h"
#include "pm/currencies/CurrencyPm.h"
#include "rpc/OrvixRPC.h"
#include "rpc/dynamicObjects/DynamicValues.h"
#include "rpc/serialization/JSONObject.h"
#include "rpc/serialization/OrvixRPCObjectRepository.h"
#include "runtime/Lives.h"
#include "sample/server/handlers/Buddies.h"
#include "sample/server/handlers/Friends.h"
#include "sample/server/handlers/MiniGames.h"
#include "services/facebook/FacebookService.h"
#include "starpak/ui/RaraClip.h"
#include "starpak/utils/RaraClipSharedSignal.h"
#include "tests/journeys/Journey.h"
#include "ui/application/ApplicationConfigurationService.h"
#include "ui/application/ErrorPopup.h"
#include "ui/application/demo/DemoHookManagerNew.h"
#include "ui/minigame/MiniGameTaskFactory.h"
#include "ui/minigame/buddy/MirtazChestMiniGameTask.h"
#include "ui/mirtaz/BuddyRoomTasks.h"
#include "ui/mirtaz/BuddyTeamPopup2.h"
#include "ui/mirtaz/MirtazHelpers.h"
#include "ui/mirtaz/MirtazLevelUpCelebrationTask.h"
#include "ui/mirtaz/bottomBar/MirtazBottomBarView.h"
#include "v00/ui/slot/ISlotMainStage.h"
#include "v00/ui/slot/ISlotRoomManager.h"
#include "v00/ui/slot/SlotGameState.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/SlotRoomSignals.h"
#include "v00/ui/slot/SlotView.h"
#include "v00/ui/slot/controls/SlotSpinButton.h"

using sample::Json;

// Both ids go out as currencyId in the test about held answers, which must ask for the two
// currencies separately.
static constexpr int kGemsId = 3, kEnergyId = 4;

struct MirtazJourney : Journey {
    MirtazJourney()
    {
        // These values are read when the session starts, so a test that needs another device must
        // set it before it calls arrive, as the desktop test does.
        device = kUprightPhone;
        launchValues["brand"] = "mirtaz";
    }

    // Hands out a reference into the server's own state. Writing through it changes the server
    // only; the client learns of it from a later answer, so a value both sides must know has to be
    // set on each of them.
    Json& serverTeam() { return sample::teamOf(game); }

    // The state exists only after start, and chance has to be off before the first spin, or events
    // nobody queued would disturb the expected numbers. Tests that need more settings before the
    // room loads call start and waitForRoom themselves.
    void arrive(const std::string& scene = "")
    {
        start(scene);
        serverTeam()["byChance"] = false;
        waitForRoom();
        wait(1000);
    }

    // Makes a spin that wins nothing on its reels, but brings this event.
    void spinFor(const Json& event)
    {
        // Replaces the whole queue, so an event left over from an earlier step is dropped. This
        // queue belongs to the team and is separate from the player's own one, which decides the
        // reels. An event is either a plain name or an object with a kind and further wishes.
        serverTeam()["prepared"] = Json::array({event});
        spin("loss");
    }

    // Checks more than the button, which looks enabled too early.
    bool canSpin()
    {
        auto room = SlotRoomManager::instance;
        // The order lets this be polled at any moment: the room is only dereferenced once its
        // button can be tapped, so a null instance during loading does no harm.
        return canTap("_spinButton") && room->gameState()->isReadyToSpin()
            && room->slotMainStage()->spinButton()->enabled();
    }

    // Waits for the next spin, and expects the same values on the client and the server.
    void expectInStep()
    {
        // Readiness to spin isn't enough, since labels may still be counting and prizes flying.
        // The comparison starts only when both waits are over.
        waitUntil("the next spin", [&] { return canSpin(); });
        waitUntilAtRest();
        auto team = BuddyTeam::team;
        EXPECT_EQ(team->energy, game.player["currencies"]["Energy"]);
        EXPECT_EQ(team->gems, game.player["currencies"]["Gems"]);
        EXPECT_EQ(team->shieldCount, serverTeam()["shields"]);
        // The label is checked besides the model, so a model that changes without telling its view
        // is noticed too.
        EXPECT_EQ(numberOf("gems/gemsLabel"), team->gems);
        EXPECT_EQ(team->challengeLevel(), serverTeam()["level"]);
        // Levels count from zero in the model and on the server, but from one on the screen: level
        // 0 is shown as 1.
        EXPECT_EQ(numberOf("buddyXpScore/levelLabel"), team->challengeLevel() + 1);
        EXPECT_EQ(team->energyMaxCapacity, serverTeam()["capacity"]);
        for (auto buddy : team->mirtaz) {
            // Buddies are matched by program name, so the order of the two lists doesn't matter.
            // The name is added to each expectation because the loop would otherwise hide which
            // buddy differs.
            Json own = sample::buddyOf(game, buddy->programName.str());
            EXPECT_EQ(buddy->unlocked, own["unlocked"]) << own["name"];
            EXPECT_EQ(buddy->attackPower, own["attackPower"]) << own["name"];
            // Being frozen is recorded by the presence of freezeData, whatever it contains. A
            // server that left an empty entry behind after a revival would still count the buddy
            // as frozen.
            EXPECT_EQ(buddy->isFrozen(), own.contains("freezeData")) << own["name"];
        }
    }

    // Taps the button until it is gone, because it only reacts after an animation.
    void tapUntilGone(const std::string& name)
    {
        // Gives up after 80 rounds of 400 ms, which is 32 seconds. The place is looked up anew in
        // each round, since the button may move or be covered for a while; a round without a place
        // just waits.
        for (int tries = 0; sees(name) && tries < 80; ++tries) {
            if (auto place = placeToTap(name))
                tapAt(*place);
            wait(400);
        }
        // A failed ASSERT leaves only this helper. The calling test goes on, so its later failures
        // may merely follow from this one.
        ASSERT_FALSE(sees(name));
    }

    // The error has to be allowed before the call goes out, because the failure is reported while
    // the test is still waiting for its effects.
    void fail(const std::string& call)
    {
        allowError("");
        server.behave({{"what", call}, {"how", "error"}});
    }

    // Looks only at the topmost window, so an error beneath another popup doesn't count. It asks
    // the popup itself to close, which doesn't depend on the button the error happens to show.
    void closeError()
    {
        auto topmost = [] {
            auto open = BaseMessagePopup::getOpenedModalWindows();
            return open->isEmpty() ? nullptr : as<ErrorPopup>(open->last());
        };
        waitUntil("the error", [&] { return bool(topmost()); });
        wait(500);
        // The popup is looked up again here, as half a second has passed since it was found.
        turn([&] { topmost()->popupCloseRequest(); });
    }
};

// Follows a new player from the welcome to the third level. The steps build on one another: each
// number includes the energy, score and levels of the steps before it.
TEST_F(MirtazJourney, ANewPlayerStartsInTheRoomFightsAndCompletesALevel)
{
    arrive("mirtaz-first-visit");
    waitFor("playButton");
    picture("welcome");
    tap("playButton");
    wait(1500);
    picture("the room");
    EXPECT_FALSE(sees("backToLobbyButton"));
    EXPECT_EQ(textOf("energy/energyLabel"), "50/50");
    // The bottom edge of the spin button may touch the top of the tabs but not reach below it, or
    // the two would overlap on an upright screen.
    EXPECT_LE(boundsOf(find("_spinButton")).bottom(), boundsOf(find("tab_Team")).y);
    EXPECT_EQ(textOf("healthLabel"), "30");

    // The player bets energy and wins coins, and the buddy attacks.
    spin();
    pictures("an attack", 8, 150);
    expectInStep();
    EXPECT_EQ(textOf("energy/energyLabel"), "49/50");
    EXPECT_GT(game.balance(), 50000);
    // The enemy starts with the 30 health read above, so the label must show what the server's
    // damage leaves of it.
    EXPECT_EQ(numberOf("healthLabel"), 30 - double(serverTeam()["damage"]));
    EXPECT_EQ(numberOf("scoreLabel"), serverTeam()["score"]);

    for (auto* event : {"energy", "shield"}) {
        spinFor(event);
        wait(500);
        picture(event);
        expectInStep();
    }
    // After the first spin 49 energy were left. Two more bets take 2 and the prize brings 5, which
    // makes 52. That is above the capacity of 50, so a prize must not be cut down to the capacity.
    EXPECT_EQ(BuddyTeam::team->energy, 52);

    EXPECT_FALSE(SlotMachinePm::instance->canBetHigherCoins());
    spinFor("levelUp");
    waitFor("levelNumberLabel");
    // The prize may appear in the balance only once it is collected. Three seconds of celebration
    // must therefore leave the shown number as it was.
    double before = shownBalance();
    wait(3000);
    picture("the level is complete");
    EXPECT_EQ(shownBalance(), before);
    // This is the number of the level just completed, whereas levelLabel moves on to 2 after the
    // popups.
    EXPECT_EQ(textOf("levelNumberLabel"), "1");
    EXPECT_FALSE(sees("connectToFacebookButton"));
    // The window shrinks and grows again around the tap, so the popup has to lay itself out anew
    // and keep its button within reach.
    resize(450, 800);
    tap("collectButton");
    resize(720, 1280);
    waitFor("strongerBuddy");
    wait(500);
    picture("a stronger buddy");
    tap("okButton");
    wait(600);
    picture("a new buddy");
    tap("collectButton");
    expectInStep();
    EXPECT_EQ(textOf("levelLabel"), "2");
    // Higher bets were refused on the first level. Reaching the second one opens them, so a single
    // tap now doubles the bet.
    tap("betButton");
    EXPECT_EQ(textOf("betLabel"), "x2");

    // After the second level, the player is invited to connect to the social network, and gets a chest.
    spinFor("levelUp");
    waitFor("connectToFacebookButton");
    wait(2000);
    picture("the second level");
    tap("collectButton");
    waitFor("nextButton");
    // The chest shows its contents one after another behind the same button, so one tap wouldn't
    // be enough.
    tapUntilGone("nextButton");
    expectInStep();
    picture("the third level");

    livingObjects();
    for (auto& [name, count] : Lives::census())
        EXPECT_FALSE(name.ends_with(".RetrySession")) << "the session would keep an old celebration in memory";
}

// The room must open without its fighters and add them later by itself, with no reload.
TEST_F(MirtazJourney, TheFightersAppearWhenTheNetworkIsBack)
{
    allowError("Download"), allowError("the line broke");
    auto files = {"finn.starpak", "mirtaz-enemy-ghost.starpak"};
    // A chance of 1 cuts every attempt, including repeated ones, until the rule is replaced
    // further down.
    for (auto* file : files)
        server.behave({{"what", file}, {"how", "cut"}, {"chance", 1}});
    arrive();
    // Forty seconds leave time for several failed attempts, so the fighters can only appear if the
    // client still tries after a long outage.
    wait(40'000);
    for (auto* file : files)
        server.behave({{"what", file}, {"how", "well"}});
    waitFor("animationHolder");
    waitFor("enemyHolder");
    picture("the fighters");
}

TEST_F(MirtazJourney, FrozenBuddiesAreRevivedOnceThoughTheFirstCallFails)
{
    arrive("mirtaz-frozen");
    // A leading apostrophe searches for a text on the screen; without it, the word is the name of
    // an object.
    waitFor("'froze Bruno");
    picture("the news");
    tap("okButton");
    tap("tab_Team");
    waitFor("revivePopupButton");
    wait(1000);
    picture("the team");
    EXPECT_EQ(MirtazBottomBarView::instance->currentTab(), MirtazBottomBarTabName::Team);
    EXPECT_EQ(textOf("buttonFrozen/amountLabel"), "2");
    // The daily bonus is held back while buddies are frozen. It must appear after the revival
    // below.
    EXPECT_FALSE(sees("dailyBonus"));
    tap("buddy_0/infoButton");
    wait(600);
    picture("a buddy");
    press("AC Back");
    tap("buttonLocked");
    wait(700);
    picture("the locked ones");

    tap("revivePopupButton");
    wait(600);
    picture("the offer to revive");
    EXPECT_EQ(numberOf("totalRevivePriceLabel"), 20'000);
    double before = game.balance();
    // The offer has to stay open after the failure, so that the same button can be tapped again.
    // The balance is compared after both attempts: it may fall by 20,000 once, not twice.
    fail("buddyStrikeFacade.reviveAllMirtaz");
    tap("reviveAllButton");
    closeError();
    tap("reviveAllButton");
    waitUntilGone("reviveAllButton");
    pictures("reviving", 6, 250);
    waitFor("dailyBonus");
    EXPECT_EQ(game.balance(), before - 20'000);
    tap("claimButton");
    waitUntilAtRest();
    picture("all are back");
    tap("closeButton");
    expectInStep();
    // Closing the team's popup must also bring the bottom bar back to its first tab, although no
    // tab was tapped.
    EXPECT_EQ(MirtazBottomBarView::instance->currentTab(), MirtazBottomBarTabName::Room);

    // Other players attack while this one spins. A shield protects the player from a single strike.
    spinFor("shield");
    // The order matters. The first strike uses up the shield won just before, so the second one,
    // with the same event, freezes Bruno.
    for (auto [event, words] :
        {std::pair{"struck", "'your shield held"}, {"struck", "'froze Bruno"}, {"snagged", "'dug up"}}) {
        // Each round first waits for the next spin, or the new event would be queued while the
        // last popup is still closing.
        expectInStep();
        spinFor(event);
        waitFor(words);
        tap("okButton");
    }
    expectInStep();
    picture("another one fights");
}

TEST_F(MirtazJourney, EnergyRunsOutAndComesBackAndAFailedSpinCostsNothing)
{
    arrive("mirtaz-tired");
    // Here the server fails before it plays the spin, so the single energy must still be there on
    // both sides afterwards.
    fail("roomFacade.performSpin");
    beginSpin();
    closeError();
    expectInStep();
    EXPECT_EQ(BuddyTeam::team->energy, 1);

    // The server has played this spin, but the client doesn't know it.
    server.behave({{"what", "roomFacade.performSpin"}, {"how", "lost"}});
    fail("roomFacade.performSpin");
    beginSpin();
    closeError();
    wait(3000);
    expectInStep();
    // Unlike the failure above, this bet stays spent: the server took it, and the client has to
    // accept that although it saw no result.
    EXPECT_EQ(BuddyTeam::team->energy, 0);
    // Only the server gets this energy. The client must fetch it with askForBalances, as no spin
    // can bring the answer while it has none.
    addEnergy(game, 1);
    turn([] { SlotRoomBuddyPm::instance->askForBalances(); });
    wait(3000);
    expectInStep();

    spin("loss");
    waitFor("'catching its breath");
    wait(600);
    picture("out of energy");
    closePopups();
    // The 4.5 minutes away and at most 40 seconds more must bring five energy. That works only if
    // the time spent in the other app counts.
    useAnotherApp(4.5 * 60'000);
    waitForText("energy/energyLabel", "5/50", 40'000);
    // The server adds gems without telling the client, as if the answer of a game had been lost.
    addGems(game, 20);
    // One bet takes the five energy to 4, and the answer to this spin must also carry over the 20
    // gems the client hasn't heard of.
    spin("loss");
    expectInStep();
    EXPECT_EQ(BuddyTeam::team->energy, 4);
}

TEST_F(MirtazJourney, TheHighBetsOfABetBlastEndWithIt)
{
    start("mirtaz-frozen");
    // The end of the offers has to be set before the room loads, since the client takes it over
    // then. This is why the test doesn't call arrive.
    serverTeam()["offersEnd"] = game.now() + 30'000;
    waitForRoom();
    closePopups();
    auto bets = NewTotalBetManager::instance;
    turn([&] { bets->changeToMaxBet(); });
    EXPECT_EQ(bets->totalBet(), 20);
    picture("a bet blast");
    // The bet must not change in the middle of a spin.
    wait(BuddyTeam::team->betBlast->endTime - game.now() - 500);
    beginSpin("loss");
    wait(1000);
    EXPECT_EQ(bets->totalBet(), 20);
    expectInStep();
    // Once the spin is over, the bet falls to the highest one allowed without the offer.
    EXPECT_EQ(bets->totalBet(), BuddyTeam::team->maxBet());
    // Without this line the one above would also hold if the offer had never ended, with both
    // values still at 20.
    EXPECT_LT(bets->totalBet(), 20);
    EXPECT_EQ(numberOf("totalBetLabel"), bets->totalBet());
}

TEST_F(MirtazJourney, TheBetCannotBeChangedWhileFreeSpinsAreAnnounced)
{
    arrive("mirtaz-frozen");
    closePopups();
    // Moves the bet off its first value, so that a reset during the free spins would show as a
    // change.
    tap("betButton");
    double own = NewTotalBetManager::instance->totalBet();
    beginSpin("freeSpins");
    waitUntil("the announcement", [] { return SlotView::currentView() == SlotView::FreeSpins; });
    // This tap must have no effect; the same button is tried again at the end of the test.
    tap("betButton");
    waitUntil(
        "the main game",
        [&] {
            // Announcement and summary use different buttons, and either may be up at a given
            // moment, so each round tries both. The wait is ten times the usual one because all
            // the free spins are played in between.
            for (auto* button : {"startButton", "closeButton"})
                if (auto place = placeToTap(button))
                    tapAt(*place);
            return SlotView::currentView() == SlotView::Main;
        },
        10 * kPatience);
    expectInStep();
    EXPECT_EQ(NewTotalBetManager::instance->totalBet(), own);
    // Proves that the button works in the main game. Otherwise the unchanged bet above could
    // simply come from a dead button.
    tap("betButton");
    EXPECT_NE(NewTotalBetManager::instance->totalBet(), own);
}

TEST_F(MirtazJourney, APurchasePaysWhatItShows)
{
    arrive();
    closePopups();
    tap("tab_Shop");
    // The expectation is read from the offer as the player sees it, before anything is bought, so
    // a label that promises another amount than the server pays will fail.
    double expected = game.balance() + numberOf("tab1_offer4/coinsLabel");
    tap("tab1_offer4/buyButton");
    tap("claimButton");
    closePopups();
    waitUntilAtRest();
    EXPECT_EQ(game.balance(), expected);
}

TEST_F(MirtazJourney, TheRewardsAreCollected)
{
    arrive();
    spinFor({{"kind", "MirtazChest"}, {"royal", true}, {"prize", "MirtazRewards"}});
    waitFor("nextButton");
    wait(800);
    picture("a royal chest");
    tap("nextButton");
    // The list is in the order in which the chest shows its contents. Each round waits for its own
    // text before tapping, so a skipped or swapped benefit stops the test at its name.
    for (auto* benefit : {"COINS", "ENERGY", "GEMS", "MAX ENERGY", "REFILL", "ATTACK CARDS", "NEW BUDDY"}) {
        waitFor(std::string("benefitHolder/'") + benefit);
        wait(700);
        picture(std::string("benefit ") + benefit);
        tap("nextButton");
    }
    waitFor("gemsLabel");
    waitFor("collectButton");
    wait(600);
    picture("the rewards in it");
    tap("collectButton");
    pictures("flights", 6, 150);
    expectInStep();
    EXPECT_TRUE(sees("upgradeHint"));

    spinFor("LastActionAward");
    waitForText("reward_0/valueLabel", "50,000");
    picture("doubled");
    expectInStep();
}

// The flag doesn't influence the server. The scene brings a won battle first and a lost one
// second, and the flag only selects what is expected of each.
TEST_F(MirtazJourney, ABattleIsWonAndOneIsLost)
{
    arrive("mirtaz-battle");
    for (bool wins : {true, false}) {
        spin("loss");
        tap("startButton");
        wait(700);
        picture("the shuffle");
        waitFor("'HIT!");
        wait(500);
        picture("the opponent strikes");
        // The player mustn't strike before the opponent has finished; the clip's label is the
        // visible sign that the button is off.
        EXPECT_EQ(as<RaraClip>(find("hitButton"))->currentLabel(), "#Disabled");
        waitFor("'Your turn");
        picture("the player's turn");
        tap("hitButton");
        waitFor("collectButton");
        wait(700);
        picture(wins ? "the prize" : "a lost battle");
        // The consolation coins belong to a lost battle only, so both their presence and their
        // absence are checked.
        EXPECT_EQ(sees("consolationCoinsLabel"), !wins);
        if (!wins)
            EXPECT_GT(numberOf("opponentPanel/powerLabel"), numberOf("playerPanel/powerLabel"));
        tap("collectButton");
        expectInStep();
    }
}

// The server books the prize with the spin, but the client normally adds it when the battle is
// collected. A balance fetched in between already contains it, and adding it again would count it
// twice.
TEST_F(MirtazJourney, APrizeCountsOnceIfTheBalanceArrivesBeforeItsGame)
{
    arrive("mirtaz-battle");
    beginSpin("loss");
    // At this state the answer is there but the reels haven't finished, so the battle can't have
    // started yet.
    waitUntil("the answer to the spin",
        [] { return SlotRoomManager::instance->gameState() == SlotGameState::SpinningResultArrived; });
    turn([] { UserPm::instance->updateUserBalanceFromServer(); });
    for (auto* button : {"startButton", "hitButton", "collectButton"})
        tap(button);
    expectInStep();
}

// A spin's answer brings fresh totals while a prize is still waiting in its popup. Each currency
// goes its own way into the client, so each is tried, and a chest as well.
TEST_F(MirtazJourney, APrizeCountsOnceIfTheReelsTurnBehindItsPopup)
{
    struct {
        const char *kind, *button;
        Json wishes;
    } prizes[] = {{"CurrencyAward", "collectButton", {{"currency", "Energy"}}},
        {"CurrencyAward", "collectButton", {{"currency", "Gems"}}},
        {"CurrencyAward", "collectButton", {{"currency", "Coins"}}}, {"MirtazChest", "nextButton", Json::object()}};
    arrive();
    for (auto& [kind, button, wishes] : prizes) {
        // The prize is booked on the server without a spin, as for a gift. The client receives its
        // record through text, the way a real answer would be turned into objects.
        Json award = sample::awardMiniGame(game, kind, wishes);
        turn([&] {
            auto record = OrvixRPCObjectRepository::fromJSONObject(JSONObject::fromString(award.dump()));
            MiniGameTaskFactory::createMiniGamePopupOrTask("Gift", as<MiniGameData>(record))->execute();
        });
        waitFor(button);
        game.player["prepared"] = Json::array({"loss"});
        // The popup covers the spin button, so the request is sent through the signal.
        turn([] { SlotRoomSignals::instance->spinRequest()->dispatch(); });
        // An empty queue shows that the server took the spin, and resting reels that the client
        // has finished it. Only then is the popup collected, so the spin's totals are surely older
        // than the tap.
        waitUntil("the spin", [&] { return game.player["prepared"].empty() && !isSpinning(); });
        tapUntilGone(button);
        expectInStep();
    }
}

// A login answers with full totals. Prizes that are still on show at that moment are already in
// them and must not be added when collected.
TEST_F(MirtazJourney, WhatALoginContainsIsNotAddedAgain)
{
    arrive();
    // The popup about the new level invites the player to connect.
    spinFor("levelUp");
    wait(3000);
    tap("collectButton");
    closePopups();
    expectInStep();
    spinFor("levelUp");
    wait(3000);
    tap("connectToFacebookButton");
    tap("facebookConnectButton");
    waitFor("welcomeLabel");
    tap("closeButton");
    waitUntilGone("welcomeLabel");
    wait(600);
    picture("a celebration after connecting");
    // The celebration survives the login, but its invitation has to go, as the player is connected
    // now.
    EXPECT_FALSE(sees("connectToFacebookButton"));
    tap("collectButton");
    waitFor("nextButton");
    tapUntilGone("nextButton");
    expectInStep();

    // The game is connected during a spin, and while a chest is being opened.
    for (Json event : {Json("shield"), Json("energy"), Json{{"kind", "MirtazChest"}, {"royal", true}}}) {
        SCOPED_TRACE(event.dump());
        // Each round needs a player who isn't connected, on the client and on the server, or the
        // login would have nothing to do.
        turn([] { FacebookService::instance->disconnectFromFacebook(); });
        game.player["user"]["fbUserId"] = nullptr;
        serverTeam()["prepared"] = Json::array({event});
        beginSpin("loss");
        waitUntil("the answer to the spin",
            [] { return SlotRoomManager::instance->gameState() == SlotGameState::SpinningResultArrived; });
        turn([] {
            // The setting comes first and the quiet task second, which connects without opening a
            // popup over the spin.
            ApplicationConfigurationService::configurationService->setConnectedToFacebook(true);
            FacebookService::instance->getConnectToFacebookQuietlyTask()->execute();
        });
        waitUntil("the login", [] { return FacebookService::instance->isUserConnected(); });
        // Only the chest is given as an object; the two plain events open nothing that needs a
        // tap.
        if (event.is_object()) {
            waitFor("nextButton");
            tapUntilGone("nextButton");
        }
        expectInStep();
    }

    // One more level after all these logins shows that later prizes are still paid.
    spinFor("levelUp");
    wait(3000);
    tap("collectButton");
    closePopups();
    expectInStep();
}

TEST_F(MirtazJourney, AStrikeCanHitMissAndChangeItsTargetAndAlwaysEnds)
{
    arrive();
    // The wishes are taken by value, so adding the kind leaves the caller's object alone. The wait
    // lets the target's name and buttons settle.
    auto strike = [&](Json wishes) {
        wishes["kind"] = "BuddyStrike";
        spinFor(wishes);
        waitFor("victimNameLabel");
        wait(1200);
    };
    auto victim = [&](int id) {
        return Text(sample::personOf(game, sample::kFirstPerson + id)["firstName"].get<std::string>()).toUpper().str();
    };
    auto chooseFirst = [&](const char* list) {
        tap(list);
        wait(600);
        picture(list);
        // Needs at least one entry in the list whose button can be reached; front and the
        // dereferenced place have no fallback.
        tapAt(*placeToTap(findAll("friendList/selectButton").front()));
    };

    strike({{"outcome", "hit"}});
    picture("a strike");
    chooseFirst("appFriendsButton");
    waitFor("'You can't strike");
    tap("closeButton");
    // A refused target must leave the earlier one in place, here person 30.
    EXPECT_EQ(textOf("victimNameLabel"), victim(30) + "'S TEAM");
    chooseFirst("revengeButton");
    waitForText("victimNameLabel", victim(0) + "'S TEAM");
    tap("attackedBuddy_2/selectButton");
    pictures("the blow", 8, 250);
    waitFor("strike_message");
    wait(500);
    picture("a hit");
    EXPECT_EQ(numberOf("winPrizeLabel"), 50'000);
    tap("bragButton");
    // Sharing is paid through its own call, and it has to be asked for exactly once before the win
    // is collected.
    waitUntil("the prize for sharing", [&] { return server.timesAsked("buddyFacade.claimBragPrize") == 1; });
    tap("collectWinPrizeButton");
    expectInStep();

    strike({{"outcome", "SHIELD"}});
    tap("attackedBuddy_0/selectButton");
    waitFor("shield_message");
    wait(500);
    // A blow stopped by a shield still pays, but a fifth of the 50,000 for a hit.
    EXPECT_EQ(numberOf("winPrizeLabel"), 10'000);
    tap("collectWinPrizeButton");
    expectInStep();

    strike({{"outcome", "hit"}, {"prize", "MirtazChest"}});
    tap("attackedBuddy_1/selectButton");
    waitFor("strike_message");
    wait(500);
    // The win is a chest here, so no amount is shown, and the strike must be gone by the time the
    // chest opens.
    EXPECT_FALSE(sees("winPrizeLabel"));
    tap("collectWinPrizeButton");
    waitFor("nextButton");
    EXPECT_FALSE(sees("strike_message"));
    tapUntilGone("nextButton");
    expectInStep();

    // Taken before the spin, which loses on the reels. With both the change of target and the blow
    // failing, the balance must end where it began, and the strike must still let the player spin
    // again.
    double before = game.balance();
    strike({{"outcome", "hit"}});
    fail("buddyStrikeFacade.replaceVictim");
    chooseFirst("revengeButton");
    closeError();
    fail("buddyStrikeFacade.attemptBuddyStrike");
    tap("attackedBuddy_0/selectButton");
    closeError();
    expectInStep();
    EXPECT_EQ(game.balance(), before);
}

TEST_F(MirtazJourney, ASnagIsCollectedEvenIfSharingItFails)
{
    arrive();
    spinFor({{"kind", "Snag"}, {"picks", {0, 20, 4}}, {"bet", 3}});
    waitFor("hole0");
    wait(1000);
    picture("a snag");
    tap("addFriendButton");
    // Prizes follow the order of the taps, not the holes. The picks 0, 20 and 4 therefore turn up
    // in holes 2, 0 and 3, as nothing, a high and a low prize.
    for (auto [hole, label] :
        {std::pair{"hole2", "#Reveal_WithoutPrize"}, {"hole0", "#Reveal_High"}, {"hole3", "#Reveal_Low"}}) {
        tap(std::string(hole) + "/holeButton");
        wait(1400);
        EXPECT_EQ(as<RaraClip>(find(hole))->currentHashFrameLabel(), label);
    }
    picture("dug");
    // Three picks are all there are, so the hole that was left out must no longer react.
    EXPECT_FALSE(canTap("hole1/holeButton"));
    // The picks add up to 24, and with a bet of 3 that makes 72. The total of 144,000 is 2,000
    // coins for each of them.
    waitForText("totalPrizeLabel2", "144,000");
    wait(500);
    picture("the snag's end");
    fail("buddyFacade.claimBragPrize");
    tap("bragButton");
    closeError();
    tap("collectButton");
    expectInStep();
    // The friend was added before the digging began; the later steps must not send the request
    // again.
    EXPECT_EQ(server.timesAsked("userFacade.addOrApproveFriend"), 1);
}

TEST_F(MirtazJourney, ATestPlayerChangesASnagsBackground)
{
    start();
    // The flag is set before the room has loaded, so that the tools for test players are there
    // from the start.
    game.player["testPlayer"] = true;
    serverTeam()["byChance"] = false;
    waitForRoom();
    wait(4000);
    spinFor("Snag");
    tap("hookMenuButton");
    picture("a snag's menu");
    tap("simplePopupMenu/'Change background");
    EXPECT_FALSE(sees("simplePopupMenu"));
    waitFor("'Enter buddy name");
    wait(600);
    // The blanks around the name must be cut off, as the message quotes it without them.
    type(" nobody ");
    tap("'OK");
    waitFor("'Unknown Buddy 'nobody'");
    // The test ends with the snag uncollected, so the balances can't be expected to agree.
    checksBalance = false;
}

TEST_F(MirtazJourney, ATestPlayerSetsTheEnergyAndRefillsIt)
{
    start();
    game.player["testPlayer"] = true;
    serverTeam()["byChance"] = false;
    waitForRoom();
    wait(4000);
    tap("setEnergyButton");
    waitFor("txtInput");
    wait(600);
    type("7");
    tap("'OK");
    // Seven is below the starting energy, so the tool has to be able to lower the value as well as
    // raise it.
    waitUntil("the energy to be spent", [] { return BuddyTeam::team->energy == 7; });
    tap("refillEnergyButton");
    waitUntil(
        "the energy to be refilled", [] { return BuddyTeam::team->energy == BuddyTeam::team->energyMaxCapacity; });
    expectInStep();
}

// Two answers that both say 30 are held back while the server moves on to 35 gems and 29 energy.
// When they arrive at last, they are older than the spin's answer and must not overwrite it.
TEST_F(MirtazJourney, AnAnswerFromBeforeASpinDoesNotBringItsEnergyBack)
{
    constexpr const char* kCall = "currencyFacade._devHook_updateBalance";
    arrive();
    game.player["testPlayer"] = true;
    server.behave({{"what", kCall}, {"how", "answerHeld"}});
    for (int currencyId : {kGemsId, kEnergyId})
        turn([&] {
            auto request = make<GenericData>()->add("currencyId", currencyId)->add("newBalance", 30);
            make<OrvixRPC>("currencyFacade", "_devHook_updateBalance", request, [](Ref<Currency> currency) {
                CurrencyPm::instance->update(currency);
            })->call();
        });
    wait(300);
    addGems(game, 5);
    spin("loss");
    EXPECT_EQ(BuddyTeam::team->energy, 29);
    server.behave({{"what", kCall}, {"how", "well"}});
    // Gives the held answers time to arrive. The energy was already 29 before, so only this second
    // look tells whether an old answer has won.
    wait(300);
    EXPECT_EQ(BuddyTeam::team->energy, 29);
    EXPECT_EQ(BuddyTeam::team->gems, 35);
    expectInStep();
}

TEST_F(MirtazJourney, AnInterruptedCelebrationPays)
{
    arrive();
    spinFor("levelUp");
    waitFor("levelNumberLabel");
    // The server has already booked the level's prize, while the client holds it back until the
    // player collects it.
    EXPECT_LT(UserPm::instance->userBalanceModel(), game.balance());
    // The running task is reached through the class's record by the name of its static field, so
    // renaming that field breaks this test only when it runs.
    auto celebration = BuddyChallengeLevelUpTask::record().getStatic("_celebration").as<MirtazLevelUpCelebrationTask>();
    // Cancelling skips the collect button, so the prize that was held back has to be paid on this
    // path too.
    turn([&] { celebration->cancel(); });
    wait(1000);
    EXPECT_EQ(shownBalance(), game.balance());
    EXPECT_EQ(BuddyTeam::team->energy, game.player["currencies"]["Energy"]);
}

TEST_F(MirtazJourney, ATestPlayerGoesToAnotherChapter)
{
    start();
    game.player["testPlayer"] = true;
    serverTeam()["byChance"] = false;
    waitForRoom();
    wait(4000);
    auto enter = [&](const std::string& chapter) {
        turn([] {
            auto isWanted = [](const DemoHook& hook) { return hook.name.contains("Change Buddy Chapter"); };
            DemoHookManagerNew::instance->onDemoHookClicked(firstIn(DemoHookManagerNew::listedTools(), isWanted));
        });
        waitFor("'Enter chapter (1 to 3)");
        wait(600);
        type(chapter);
        tap("'OK");
        // The input has to be gone first, because the message that follows has an OK button of its
        // own.
        waitUntilGone("txtInput");
    };
    enter("4");
    waitFor("'Unknown Chapter '4'");
    tap("'OK");
    waitUntilGone("'Unknown Chapter '4'");
    // A chapter outside 1 to 3 must be refused on the client, without asking the server.
    EXPECT_EQ(server.timesAsked("buddyFacade._devHook_setChallengeLevel"), 0);

    enter("2");
    waitFor("'Honey Canyon");
    waitForRoom();
    expectInStep();
    // Levels count from zero, so chapter 2 begins with the fourth level.
    EXPECT_EQ(BuddyTeam::team->challengeLevel(), 3);
    EXPECT_TRUE(Buddy::getBuddy("bruno")->unlocked);
}

TEST_F(MirtazJourney, ARaidGoesToAnotherChapterAndPaysByItsAccuracy)
{
    arrive("mirtaz-raid");
    // This person gets no picture, so choosing them shows whether the former target's picture is
    // removed and not just left standing.
    game.player["faceless"] = sample::kFirstPerson;
    spin("loss");
    waitFor("stopButton");
    wait(1000);
    picture("a raid");
    auto partsOfPicture = [&] { return as<Container>(find("selectedPlayer/playerImageHolder"))->numChildren(); };
    int parts = partsOfPicture();
    tap("revengePopupButton");
    wait(600);
    picture("the raiders");
    tapAt(*placeToTap(findAll("list/selectButton").front()));
    waitForText("playerNameLabel", sample::personOf(game, sample::kFirstPerson)["firstName"]);
    wait(600);
    picture("another target");
    EXPECT_LT(partsOfPicture(), parts) << "this player has no picture";
    // The place is found before the marker is watched. A search after the loop could let frames
    // pass and miss the middle.
    Point smash = *placeToTap("stopButton");
    // Goes frame by frame until the marker is at most 12 units from zero, the middle of its path,
    // which earns the perfect prize.
    while (std::abs(find("marker")->x()) > 12)
        clock->advanceFrames(1);
    tapAt(smash);
    waitFor("coinsLabel");
    wait(1200);
    picture("a perfect raid");
    EXPECT_EQ(numberOf("coinsLabel"), 80'000);
    tap("collectButton");
    expectInStep();

    spinFor("PiggyBankRaid");
    // Even if the claim fails, the raid has to close and free the spin button.
    fail("miniGameFacade.claimPiggyBankRaid");
    tap("stopButton");
    waitUntilGone("stopButton");
    closePopups();
    expectInStep();

    // The answer arrives after the raid has been closed.
    spinFor("PiggyBankRaid");
    server.behave({{"what", "miniGameFacade.claimPiggyBankRaid"}, {"how", "late"}, {"ms", 3000}});
    tap("stopButton");
    wait(300);
    turn([] { GameSignals::instance->hidePopupsRequest->dispatch(); });
    // The answer needs 3000 ms and the raid is closed after 300, so these five seconds surely
    // include its arrival.
    wait(5000);
    expectInStep();
}

TEST_F(MirtazJourney, EveryKindEndsAndPaysOnceWithoutArtAndWithoutItsPackage)
{
    arrive();
    allowError("");
    const Json kinds[] = {{{"kind", "MirtazRewards"}}, {{"kind", "MirtazChest"}, {"royal", true}},
        {{"kind", "BuddyUnlock"}}, {{"kind", "BuddyUnlock"}, {"error", "Too late"}}, {{"kind", "LastActionAward"}},
        {{"kind", "LastActionAward"}, {"buddy", "pip"}}, {{"kind", "PiggyBankBreak"}}, {{"kind", "StickerPack"}},
        {{"kind", "BattleBonus"}, {"wins", false}}, {{"kind", "BuddyStrike"}}, {{"kind", "Snag"}},
        {{"kind", "PiggyBankRaid"}}};
    // Tries 12 wishes with two kinds of lack, 24 spins in all: a view type without art, and a
    // package that can't be loaded. Neither may block the room or lose a prize.
    for (Json lack : {Json{{"featureViewType", "NoArt"}}, Json{{"pakUrl", "gpu/core/minigames/none.starpak"}}})
        for (Json kind : kinds) {
            // The loop works on a copy, so the first lack doesn't carry over into the second
            // round.
            kind.update(lack);
            SCOPED_TRACE(kind.dump());
            spinFor(kind);
            waitUntil("the end of the mini-game", [&] {
                // A popup that is still loading offers only to cancel. It is looked for in every
                // round, as it may open late.
                if (canTap("cancelButton"))
                    tap("cancelButton");
                return canSpin();
            });
            expectInStep();
        }
    // expectInStep doesn't compare sticker packs, so their number is checked here, once for all
    // the rounds.
    EXPECT_EQ(StickerAlbumPm::instance->getStickerPackById(1)->quantity, game.player["album"]["packs"]);
}

TEST_F(MirtazJourney, ALevelPaysWithoutItsPackageAndARestartEndsItsChest)
{
    arrive();
    allowError("");
    server.behave({{"what", "mirtaz-level-up.starpak"}, {"how", "status"}, {"status", 404}, {"chance", 1}});
    // With momo already unlocked, the first level leads to a chest and not to a new buddy. Both
    // sides have to know it, or expectInStep would find a difference.
    serverTeam()["unlocked"].push_back("momo");
    turn([] { Buddy::getBuddy("momo")->unlocked = true; });
    spinFor("levelUp");
    waitUntil("the chest", [&] {
        if (canTap("cancelButton"))
            tap("cancelButton");
        return sees("nextButton");
    });
    wait(800);
    tap("nextButton");
    waitFor("benefitHolder/'COINS");
    ASSERT_TRUE(ChestBenefitSequenceV2::current);

    // A buddy must get the cards for a video even while a chest is open.
    int cards = Buddy::getBuddy("pip")->attackCards;
    Json award = sample::awardMiniGame(game, "LastActionAward", {{"buddy", "pip"}});
    turn([&] {
        auto record = OrvixRPCObjectRepository::fromJSONObject(JSONObject::fromString(award.dump()));
        MiniGameTaskFactory::createMiniGamePopupOrTask("Advert", as<MiniGameData>(record))->execute();
    });
    // Checked without any wait: the cards must be added at once and not queued behind the open
    // chest.
    EXPECT_EQ(Buddy::getBuddy("pip")->attackCards, cards + 2);

    turn([] { ApplicationRestartHelper::requestRestart("The test"); });
    waitUntilGone("nextButton");
    waitForRoom();
    expectInStep();
    // This static outlives a restart unless it is cleared, and would then look like a chest that
    // is still open.
    EXPECT_FALSE(ChestBenefitSequenceV2::current);
    // One level was completed, and the restart must neither lose nor repeat it.
    EXPECT_EQ(BuddyTeam::team->challengeLevel(), 1);
}

TEST_F(MirtazJourney, AMessageThatLeadsToAnotherRoomDoesNotEndTheGame)
{
    arrive("inbox");
    tap("sideBarButton");
    tap("inboxPopupButton");
    // The first attempt to change rooms has to fail with this error. Then the player gets a chance
    // to try again, and the last spin shows that the new room works.
    expectError("BackToLobbySplashScreen");
    allowError("");
    tap("'PLAY");
    tap("'TRY AGAIN");
    waitForRoom();
    expectInStep();
    spin("loss");
}

TEST_F(MirtazJourney, ClipsCanOpenABuddysPopupAndLetEnergyFly)
{
    arrive();
    tap("tab_Team");
    waitFor("playerNameLabel");
    wait(500);
    bool hasEnded = false;
    turn([&] {
        auto popup = TeamShowPopupTask::popup;
        // Completion must wait for the buddy's popup that follows the team's one, so it is checked
        // after each of them closes.
        popup->getCompleteSignal()->addOnce(clock, [&] { hasEnded = true; });
        // The clip names the buddy through this property, so it must be set before the signal goes
        // out.
        popup->getPopupRaraClip()->putClientProperty("buddy", "luna");
        RaraClipSharedSignal::dispatch("show_buddy_info_popup", popup->getPopupRaraClip());
    });
    tap("closeButton");
    waitFor("'Moon Howl");
    EXPECT_FALSE(hasEnded);
    closePopups();
    EXPECT_TRUE(hasEnded);

    auto flying = [] { return StageHelper::virtualStage()->numChildren(); };
    // Each energy flies as one piece, but at most 20 do: 35 gives 20, 3 gives 3, and 0 gives none.
    for (auto [energy, pieces] : {std::pair{35, 20}, {3, 3}, {0, 0}}) {
        int before = flying();
        turn([&] { EnergyLauncherHelper::moveToBottom(find("mainBuddy"), energy); });
        wait(100);
        EXPECT_EQ(flying() - before, pieces);
        // The pieces must have landed before the next count, or they would be part of its starting
        // number.
        wait(3000);
    }
}

TEST_F(MirtazJourney, RandomTapsKeepTheServersValues)
{
    arrive();
    serverTeam()["byChance"] = true;
    for (int spins = runLength(12); spins > 0; --spins) {
        // Both sides are refilled in each round, so the run can't stall for lack of energy, and
        // the values still agree.
        game.player["currencies"]["Energy"] = 30;
        turn([] { BuddyTeam::team->setEnergy(30); });
        spin();
        waitUntil(
            "the next spin",
            [&] {
                // Taps one button per round and then looks again, since a tap may change
                // everything on the screen. The comma makes the round return false, so the wait
                // goes on.
                for (auto* name : {"okButton", "collectButton", "collectWinPrizeButton", "nextButton", "startButton",
                         "hitButton", "holeButton", "selectButton", "stopButton"})
                    for (auto button : findAll(name))
                        if (auto place = placeToTap(button))
                            return tapAt(*place), false;
                return canSpin();
            },
            5 * kPatience);
    }
    expectInStep();
}

TEST_F(MirtazJourney, OnADesktopTheGameIsBetweenItsBarsAndLevelsUnlockLuckyCards)
{
    // Has to come before arrive, which starts the session with this device.
    device = kDesktop;
    arrive("sticker-album");
    picture("on a desktop");
    EXPECT_LE(boundsOf(find("_spinButton")).bottom(), boundsOf(find("tab_Team")).y);
    // The album's button appears only once a level has been completed.
    EXPECT_FALSE(sees("albumButton"));
    spinFor("levelUp");
    waitFor("levelNumberLabel");
    wait(2500);
    picture("a level on a desktop");
    tap("collectButton");
    tap("okButton");
    tap("collectButton");
    expectInStep();
    tap("albumButton");
    waitFor("page/nameLabel");
    EXPECT_FALSE(sees("unlockedLevelNumberLabel"));
    tap("nextButton");
    EXPECT_EQ(textOf("unlockedLevelNumberLabel"), "3");
    closePopups();
    tap("tab_Team");
    wait(1500);
    picture("the team on a desktop");
    EXPECT_TRUE(canTap("closeButton"));
}

// ---- Mini-games that every edition has ----

TEST_F(Journey, APiggyBankIsBrokenAndAnotherOneRaided)
{
    start("piggy-bank-break");
    waitFor("coinsLabel");
    wait(2500);
    picture("a broken bank");
    tap("closeButton");
    waitUntilGone("coinsLabel");
    waitUntilAtRest();

    start("piggy-bank-raid");
    tap("friendsPopupButton");
    wait(600);
    tapAt(*placeToTap(findAll("list/selectButton").front()));
    // This list starts with person 10 and not with person 0, as the raiders' list in Mirtaz does,
    // so the name also tells which list was opened.
    waitForText("playerNameLabel", sample::personOf(game, sample::kFirstPerson + 10)["firstName"]);
    wait(600);
    picture("a raid outside Mirtaz");
    double before = game.balance();
    tap("stopButton");
    waitFor("collectButton");
    wait(1500);
    tap("collectButton");
    waitUntilAtRest();
    EXPECT_GT(game.balance(), before);
}

TEST_F(Journey, StickerPacksCanBeCollectedOrOpenedAtOnce)
{
    for (std::string how : {"", "flying", "opened"}) {
        SCOPED_TRACE(how);
        start("sticker-album");
        // Set after start, which begins each round with a fresh state, so packs of an earlier
        // round don't count.
        sample::greetWithMiniGame(game, "StickerPack", {{"how", how}});
        waitFor(how == "opened" ? "continueButton" : "stickerPackArt");
        wait(how == "flying" ? 1300 : 1000);
        picture("sticker packs " + how);
        if (how == "opened") {
            tap("continueButton");
            waitUntilGone("stickerAlbumView");
        } else if (how == "flying") {
            // Flying packs must not open a popup that blocks the game. Their number reaches the
            // model only later, hence the wait below.
            EXPECT_FALSE(BaseMessagePopup::hasOpenModalWindow());
            waitUntil("the new sticker packs", [&] {
                return StickerAlbumPm::instance->getStickerPackById(1)->quantity == game.player["album"]["packs"];
            });
        } else {
            tap("openAlbumButton");
            waitFor("openPackButton");
        }
        waitUntilAtRest();
        // All three ways must end with the same number of packs on both sides, whether the packs
        // were kept or opened.
        EXPECT_EQ(StickerAlbumPm::instance->getStickerPackById(1)->quantity, game.player["album"]["packs"]);
        EXPECT_EQ(StickerAlbumPm::instance->getStickerAlbum(1)->packsOpenedSoFar, game.player["album"]["opened"]);
    }
}
