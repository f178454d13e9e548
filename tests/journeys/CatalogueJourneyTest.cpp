// Tests each machine of the catalogue, and the features that only some of the older machines have.

#include "tests/journeys/Journey.h"

#include "common/utils/ScriptingUtils.h"
#include "data/lobby/RoomState.h"
#include "data/slot/SpinData.h"
#include "data/slot/SpinResultFeatures.h"
#include "data/slot/SymbolId.h"
#include "gameBase/RoomContextBase.h"
#include "sample/server/handlers/Economy.h"
#include "sample/server/slots/Machine.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/SlotView.h"
#include "v00/ui/slot/reels/IReelsFrameView.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"
#include "v00/ui/slot/rooms/SlotsRoomContextFactory.h"
#include "v00/ui/slot/rooms/shared/MachineSpec.h"

using sample::Json;

// Plays whole visits to slot rooms against the sample server, then checks what the player sees,
// what the client's objects hold and what the server was asked. A test brings a level 60 player to
// the lobby, enters a room and spins. It steers the outcome by writing to game.player, the
// server's record of the player, whose "prepared" list holds the results of coming spins. Such
// writes must be made before the request or the room entry that is to use them. Features with a
// view of their own are clicked through by a shared helper until the main game is back.
struct CatalogueJourney : Journey {
    void startHigh(const std::string& scene = "")
    {
        start(scene);
        sample::setLevel(game, 60);
        waitForLobby();
    }
    // Right after a spin has begun, the current view is still the main one, so this first waits
    // for the view to change. Without that, the second wait would end at once and the feature
    // would not be played.
    void playUntilTheMainGame(std::initializer_list<const char*> buttons)
    {
        waitUntil("the feature's own view", [] { return SlotView::currentView() != SlotView::Main; });
        waitUntil(
            "the main game",
            [&] {
                // Buttons come and go while the feature runs, so each check taps those that can be
                // tapped at that moment and passes over the rest.
                for (auto* button : buttons)
                    if (auto place = placeToTap(button))
                        tapAt(*place);
                return SlotView::currentView() == SlotView::Main;
            },
            10 * kPatience);
    }
};

// The catalogue is split by position, so that the shares can run as separate tests. Share 3, for
// example, takes the machines at positions 3, 11, 19 and so on.
constexpr int kShares = 8;

struct CatalogueShareJourney : CatalogueJourney, testing::WithParamInterface<int> {};

TEST_P(CatalogueShareJourney, EachMachineIsEnteredSpunToAWinAndLeft)
{
    startHigh();
    int number = 0;
    for (auto [key, context] : SlotsRoomContextFactory::instance->contextByName()) {
        // The counter also advances for machines that are skipped, so at the end every share has
        // counted the whole catalogue and can check its size.
        if (number++ % kShares != GetParam())
            continue;
        SCOPED_TRACE(key.str());
        enter(key.str());
        closePopups();
        spin("win");
        waitUntilAtRest();
        EXPECT_GT(SlotMachinePm::instance->roomState()->spinData->winSoFar, 0);
        // A machine whose row doesn't mention "inLobby" counts as being in the lobby.
        if (game.machine(key.str()).row.value("inLobby", true))
            picture("a win in " + key.str());
        if (game.machine(key.str()).hasFreeSpins()) {
            beginSpin("freeSpins");
            // The free spins must be in the server's record before their number is changed, since
            // they are won by the spin that has just begun.
            waitUntil("free spins", [&] { return game.player["rooms"][key.str()]["state"].contains("freeSpinsData"); });
            // Two free spins are enough for this test.
            game.player["rooms"][key.str()]["state"]["freeSpinsData"]["spinsRemaining"] = 2;
            // One result for each of the two remaining free spins.
            game.player["prepared"] = {"Low", "loss"};
            playUntilTheMainGame({"startButton", "closeButton"});
            waitUntilAtRest();
        }
        leave();
    }
    // These are the current machines, the older ones, and those that modules add.
    EXPECT_EQ(number, int(MachineSpec::all().size()) + 160 + 18);
}

// The end of the range is exclusive, so the parameters are 0 to 7, which are the possible
// remainders of a division by kShares. Each machine is therefore tested exactly once.
INSTANTIATE_TEST_SUITE_P(, CatalogueShareJourney, testing::Range(0, kShares));

TEST_F(CatalogueJourney, OlderMachinesHaveClassesOfTheirOwnNames)
{
    startHigh();
    auto& context = Class::named("com.orvanta.client.v00.ui.slot.rooms.dolphins.SlotRoomContextDolphins");
    EXPECT_TRUE(context.isA(RoomContextBase::record()));
    // The class need not be named after the key of the room: RoyalTen gets the context of
    // TenXPays.
    EXPECT_EQ(SlotsRoomContextFactory::instance->createRoomContext("RoyalTen").object()->classOf().simpleName(),
        "SlotRoomContextTenXPays");
    for (auto* name : {"MainSlotGameDolphins", "ReelsManagerTwin", "SoundManagerBell", "FreeSpinsHandlerBlast"})
        EXPECT_TRUE(Class::findSimplyNamed(name)) << name;
    // Lookups must also fail where a machine has no such class. Bell, for instance, has a sound
    // manager of its own but no handler for free spins.
    for (auto* name : {"FreeSpinsHandlerBell", "SoundManagerCaesar", "MainSlotGameCircus"})
        EXPECT_FALSE(Class::findSimplyNamed(name)) << name;
}

TEST_F(CatalogueJourney, AnOlderRoomHoldsItsOwnObjectsAfterTheSharedOnes)
{
    // Being static, this can be used by the callback below without a capture, and it stays valid
    // for as long as that callback is registered.
    static std::string own;
    // Each text lists the ids of a room's own beans in the order of their creation. An id is
    // followed by "=" and the wiring context id if the bean has one. A room can also use a general
    // class here, as Circus does with MainSlotGame.
    std::pair<const char*, const char*> rooms[] = {
        {"Bell", "RegularSpinHandlerBell SoundManagerBell MainSlotGameBell SlotRoomManagerBell=roomManager"},
        {"Circus",
            "RegularSpinHandlerCircus FreeSpinsHandlerCircus SoundManagerCircus MainSlotGame "
            "SlotRoomManagerCircus=roomManager"},
        {"TripleWild",
            "RegularSpinHandlerTripleWild SoundManager_GenericMechanicNoFreeSpins FreeSpinsHandler_NonFreeSpinsSlot "
            "MainSlotGameTripleWild SlotRoomManagerTripleWild=roomManager"},
        {"Funky",
            "RegularSpinHandlerFunky FreeSpinsHandlerFunky SoundManagerFunky FunkyRespinsBoard MainSlotGameFunky "
            "FunkyIdleSymbolManager FunkyBlockerBoard SlotRoomManagerFunky=roomManager"}};
    startHigh();
    ScriptingUtils::registerAspect("RoomContextBase.configureBuilder.beansCreated", [](Ref<AspectJoinPoint> point) {
        auto beans = point->data().as<RoomContextBase>()->beans();
        // Beans 0 to 30 are not looked at, so an object of the room that moved before index 31
        // would be missing from the text.
        for (int i = 31; i < beans->size(); ++i) {
            auto bean = (*beans)[i];
            // Skip the objects that modules add. They come before the room's own objects.
            if (own.empty() && !bean->orvixBeanId.startsWith("RegularSpinHandler"))
                continue;
            own += (own.empty() ? "" : " ") + bean->orvixBeanId.str();
            if (!bean->wiringContextId.isNull())
                own += "=" + bean->wiringContextId.str();
        }
    });
    for (auto [key, beans] : rooms) {
        enter(key);
        // Emptying the text also makes the callback search for the next room's RegularSpinHandler
        // again, because it skips beans only while the text is empty.
        EXPECT_EQ(std::exchange(own, ""), beans);
        leave();
    }
}

TEST_F(CatalogueJourney, FunkyKeepsItsWildsDuringARespin)
{
    startHigh("machine-feature");
    enter("Funky");
    beginSpin();
    auto reels = SlotRoomManager::instance->slotReelsManager();
    auto layer = reels->reelsFrameView()->dimmerOverlay();
    waitUntil("the respin", [&] { return layer->numChildren() > 0; });
    // The places are kept in sets, because the overlay and the result may list the wilds in
    // different orders.
    std::set<std::pair<double, double>> held, wilds;
    for (auto& wild : as<Container>(layer->getChildAt(0))->children())
        held.insert({wild->x(), wild->y()});
    // This computes where the wilds of the result belong on the reels, to compare these places
    // with those of the copies on the overlay.
    SlotMachinePm::instance->roomState()->getCurrentSpinResult()->scanResult(
        {clock, [&](Ref<SymbolId> symbol, int reel, int line) {
             if (Point place = reels->getSymbolLocation(reel, line); symbol->type == SymbolType::Wild)
                 wilds.insert({place.x, place.y});
         }});
    EXPECT_EQ(held, wilds);
    pictures("the respin of Funky", 16, 400);
    waitUntilAtRest();
    // The room has counted two spins although the server got a single request, so the respin came
    // with the answer to the full spin.
    EXPECT_EQ(SlotMachinePm::instance->roomState()->spinData->spinCount, 2);
    EXPECT_EQ(server.timesAsked("roomFacade.performFullSpin"), 1);
    EXPECT_EQ(server.timesAsked("roomFacade.performSpin"), 0);
}

TEST_F(CatalogueJourney, AMachineWithoutFreeSpinsCanPlayThoseOfAGift)
{
    expectError("is given free spins, which it can't play");
    startHigh();
    enter("Bell");
    leave();
    // The record is changed between two visits, so that the room finds the free spins when it is
    // entered again.
    game.player["rooms"]["Bell"]["state"]["freeSpinsData"] = sample::wire("55", {{"spinsRemaining", 3}});
    enter("Bell");
    // The room has already been entered with the free spins. Without them in the server's record,
    // the next request is for an ordinary spin.
    game.player["rooms"]["Bell"]["state"].erase("freeSpinsData");
    spin("win");
}

TEST_F(CatalogueJourney, AFreeSpinOnAMachineWithoutThemShowsItsOwnResult)
{
    expectError("is given free spins, which it can't play");
    startHigh();
    for (auto* key : {"DaduRazado", "Vuzedivaza"}) {
        enter(key);
        closePopups();
        game.player["giftOfFreeSpins"] = 2;
        // The first result is for the spin that brings the gift, the other two are for its free
        // spins.
        game.player["prepared"] = {"Low", "loss", "Low"};
        for (double isWin : {true, false, true}) {
            spin();
            waitUntilAtRest();
            // The loss in the middle shows whether an amount or a panel is left over from the win
            // before it, and the last win shows whether they come back.
            EXPECT_EQ(SlotMachinePm::instance->roomState()->getRegularSpinWinAmount() > 0, isWin) << key;
            EXPECT_EQ(sees("winAmountPanel"), isWin) << key;
        }
    }
}

TEST_F(CatalogueJourney, HarvalesPokerContinuesAfterARestartAndItsWinCanBeDoubled)
{
    startHigh("machine-feature");
    enter("Harvale");
    beginSpin();
    tap("card0");
    tap("card3");
    wait(400);
    picture("jacks or better");
    server.behave({{"what", "jacksOrBetterFacade.deal"}, {"how", "error"}});
    allowError("The sample server was told to fail");
    tap("dealButton");
    waitFor("'Please try again");
    // This is a function, because each spin replaces the object.
    auto poker = [&]() -> Json& { return game.player["rooms"]["Harvale"]["state"]["bonusGame"]; };
    // A hand with two queens, at the places of the cards that the player holds.
    poker()["currentHand"]["cardsIds"] = {11, 1, 2, 24, 3};
    // This repeats the deal that failed. The cards at places 0 and 3 are still held, and these are
    // now the two queens, so the hand wins whatever is drawn.
    tap("dealButton");
    waitUntil("a win", [&] { return numberOf("_bonusGameHolder/winLabel") > 0; });

    // The win hasn't been collected yet, so after the restart the room has to continue the game
    // and offer to double it.
    startAgain();
    enter("Harvale");
    waitUntil("the offer", [&] {
        if (auto place = placeToTap("dealButton"))
            tapAt(*place);
        return sees("redButton");
    });
    tap("redButton");
    wait(600);
    picture("double or nothing");
    playUntilTheMainGame({"collectButton"});
    waitUntilAtRest();
    EXPECT_FALSE(sees("dealButton") || sees("redButton"));

    // Play another game, which uses the same objects. The answer to its last draw is lost, although the server has
    // ended the game.
    int dealt = server.timesAsked("jacksOrBetterFacade.deal");
    allowError("");
    beginSpin("feature");
    waitUntil("the last draw", [&] {
        // The server's record tells when one draw is left. That draw must not be tapped here,
        // because its answer is to be lost.
        bool isLast = poker()["roundsLeft"] == 0 && !poker()["currentHand"]["finished"];
        if (auto place = placeToTap("dealButton"); place && !isLast)
            tapAt(*place);
        return isLast && canTap("dealButton");
    });
    server.behave({{"what", "jacksOrBetterFacade.deal"}, {"how", "lost"}});
    // The first request ends the game on the server, but its answer is lost. The repeated ones
    // don't arrive at all, so the client gives up and shows the retry button.
    server.behave({{"what", "jacksOrBetterFacade.deal"}, {"how", "never"}, {"times", 99}});
    tap("dealButton");
    waitFor("retryButton");
    server.behave({{"what", "jacksOrBetterFacade.deal"}, {"how", "well"}});
    tap("retryButton");
    playUntilTheMainGame({"dealButton", "collectButton"});
    waitUntilAtRest();
    EXPECT_GT(server.timesAsked("jacksOrBetterFacade.deal"), dealt);
    // An ordinary spin shows that the room is not stuck in the bonus game.
    spin("loss");
}

TEST_F(CatalogueJourney, ABonusGameCanBePlayedWithoutTheSpinThatWonIt)
{
    startHigh("machine-feature");
    enter("Harvale");
    ScriptingUtils::registerAspect("SlotRoomManagerBase.onSpinResultArrived", [](Ref<AspectJoinPoint>) {
        auto result = SlotMachinePm::instance->roomState()->getCurrentSpinResult();
        // Without these locations, the bonus game has to start with no symbols to highlight.
        if (auto trigger = result->feature<BonusGameSpinResultFeature>())
            trigger->symbolLocations->clear();
    });
    beginSpin();
    waitFor("dealButton");
    startAgain();
    // This is done before the room is entered, so that the bonus game continues there without any
    // spin result.
    game.player["rooms"]["Harvale"]["state"]["spinData"]["spinResult"] = nullptr;
    enter("Harvale");
    playUntilTheMainGame({"dealButton", "collectButton"});
    waitUntilAtRest();
    spin("loss");
}

TEST_F(CatalogueJourney, OtherFeaturesOfTheSpinAreShownOnceAfterTheBonusGame)
{
    startHigh("challenge");
    // The challenge has to be changed before the spin, which then completes it together with
    // winning the bonus game.
    game.player["challenge"].update({{"spins", 1}, {"goalPrize", "DoubleXp"}});
    enter("Harvale");
    beginSpin("feature");
    playUntilTheMainGame({"dealButton", "collectButton"});
    waitFor("'Keep going");
    closePopups();
    EXPECT_TRUE(sees("xpPromotionTimer"));
    waitUntilAtRest();
    leave();
    // The task of the bonus game must not be created again when the remaining features are
    // presented.
    EXPECT_EQ(logged("Creating Mini Game Task"), 1);
}

TEST_F(CatalogueJourney, ABonusGameIsPlayedAfterTheFreeSpinsThatWereWonWithIt)
{
    startHigh();
    enter("Harvale");
    game.player["giftOfFreeSpins"] = 2;
    beginSpin("feature");
    // Set after the spin has begun, so these two results go to the free spins and not to the spin
    // that wins them.
    game.player["prepared"] = {"loss", "loss"};
    waitUntil("the last free spin", [&] {
        if (auto place = placeToTap("startButton"))
            tapAt(*place);
        // The three requests are the spin that won everything and its two free spins.
        return server.timesAsked("roomFacade.performSpin") == 3;
    });
    waitUntil("the bonus game", [&] {
        if (auto place = placeToTap("closeButton"))
            tapAt(*place);
        return canTap("dealButton");
    });
    // Neither of them may be repeated if the player leaves now.
    startAgain();
    enter("Harvale");
    playUntilTheMainGame({"dealButton", "collectButton"});
    waitUntilAtRest();
    double win = game.player["rooms"]["Harvale"]["state"]["spinData"]["winSoFar"];
    // The label has to reach the win of the whole round as the server recorded it, for which it
    // gets up to ten seconds.
    waitUntil("the whole win", [&] { return numberOf("_messageArea/winAmountLabel") == win; }, 10'000);
    spin("loss");
    // Three requests were made before the restart and one is the loss just played, so no earlier
    // spin was repeated.
    EXPECT_EQ(server.timesAsked("roomFacade.performSpin"), 4);
}
