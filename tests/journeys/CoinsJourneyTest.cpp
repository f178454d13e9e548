// Tests each call that pays or charges coins together with other calls that do. Whichever call is answered first, the
// client must have the server's balance in the end.

#include "tests/journeys/HandAccounts.h"
#include "tests/journeys/MiniGameJourney.h"
#include "tests/journeys/PhoneJourney.h"

#include "GameSignals.h"
#include "pm/currencies/CurrencyPm.h"
#include "pm/shop/PaymentAttempt.h"
#include "pm/shop/ShopPm.h"
#include "sample/server/handlers/Economy.h"
#include "sample/server/slots/Machine.h"
#include "services/appsFlyer/AppsFlyerService.h"
#include "services/appsFlyer/MobileAppsFlyerService.h"
#include "services/push/PushNotificationMessage.h"
#include "ui/application/demo/TesterActions.h"
#include "ui/inbox/PlayerInboxPopup.h"
#include "ui/lobby/bonusarea/PeriodicBonusViews.h"
#include "ui/shop/ShopOpenerHelper.h"
#include "v00/ui/slot/ISlotRoomManager.h"
#include "v00/ui/slot/SlotGameState.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/SlotRoomSignals.h"

#include <iostream>
#include <unistd.h>

using sample::Json;
using sample::wire;

// Leads a simulated player to the moment before a call that pays or charges coins, then plays on
// from there in copies of the process, one for each way in which a second call can overlap the
// first. Each row of kPayingCalls supplies the steps: `begin` runs once before the copying, while
// entering the room, `prepare`, `claim` and the `finish` buttons are played in each copy. The
// crossing methods hold back requests or answers with setBehaviour and release them in a chosen
// order. A copy reports only through its exit code, which the parent counts. The tests at the end
// check the table's completeness and when wins are shown.
struct CoinsJourney;
using Step = std::function<void(CoinsJourney&)>;

// One row of kPayingCalls, filled by position, so the order of the fields matters. The defaults
// let a row leave out its last fields, and a null `prepare` or `begin` is skipped.
struct PayingCall {
    // The name under which the server knows the call. It selects what setBehaviour holds back,
    // keeps a call from being crossed with itself in othersFor, and begins the name of the test.
    const char* call;
    // Says what the call pays, if other rows have the same call.
    const char* what;
    // Handed to startPatiently before `begin` runs. Some `begin` steps start the game again with a
    // scene of their own.
    const char* scene;
    // Where the call is made: the key of a machine, kLobby, or kElsewhere for a place to which `begin` leads.
    const char* room;
    // What the player does to make the call.
    Step claim;
    // What the player does in the room before that.
    Step prepare = nullptr;
    // Leads from the start to the popup that greets the player, or to kElsewhere. Otherwise the player waits for the
    // lobby.
    Step begin = nullptr;
    // The buttons that the player taps until everything is paid, besides the buttons that close popups.
    MiniGameJourney::Names finish = {};
    // Whether no other spin can start until the player has finished this.
    bool holdsUpSpins = false;
};
// Rows must use these constants and not equal literals, because `cross`, leaveBeforeTheAnswer and
// othersFor compare `room` with them by address, not by text.
constexpr const char *kLobby = "", *kElsewhere = "elsewhere";

struct CoinsJourney : MiniGameJourney, testing::WithParamInterface<PayingCall> {
    // A call that can cross the one in the row. `make` must work wherever othersFor allows the
    // call, even behind a popup.
    struct OtherCall {
        const char* call;
        Step make;
    };
    // These are told apart by address in `cross` and othersFor, so pass them on by reference or
    // pointer. A copy of kPurchase would not be recognised as the purchase.
    static const OtherCall kSpin, kFreeCoins, kPurchase;
    // goesWell uses these values as indices into kOrders, so both lists must keep the same order.
    enum Order { OtherIsAnsweredLast, OtherIsAnsweredFirst, OtherComesBeforeThePrizeIsShown };

    // goesWell depends on copy(), so the preparation is made here, before a test can start the
    // game.
    CoinsJourney() { prepareForCopies(); }

    // These functions also work while a popup covers the screen.
    void spinInBackground()
    {
        // Replaces whatever was prepared, so that this spin wins. A losing spin would only charge
        // its bet and couldn't show that a win gets lost or counted twice.
        game.player["prepared"] = Json::array({"win"});
        // Dispatches the request itself instead of tapping the spin button, which a popup could
        // cover.
        turn([] { SlotRoomSignals::instance->spinRequest()->dispatch(); });
    }
    void claimFreeCoins()
    {
        // Takes the view from the static field `_current` by reflection, so a claim view must
        // exist at this moment. That is why `cross` makes this call before it enters a room.
        auto view = PeriodicBonusClaimView::record().getStatic("_current").as<PeriodicBonusClaimView>();
        turn([&] { view->callReflected("claim", {}); });
    }
    void buy()
    {
        // Goes straight to the payment of one offer, without opening the shop, so nothing has to
        // be tapped.
        turn([] {
            auto offer = ShopPm::instance->getProductOffer(2906);
            ShopPm::instance->performPurchase(make<PaymentAttempt>(offer, nullptr));
        });
    }

    // Starts with long timeouts, so that the client doesn't repeat calls while the test holds back their answers.
    void startPatiently(const std::string& scene)
    {
        start(scene);
        // Sets four keys, for example client.rpc.attemptTimeouts.spin and
        // client.rpc.reconnectingMessageTime.default. The value is text, not a number.
        for (auto* setting : {"attemptTimeouts", "reconnectingMessageTime"})
            for (auto* kind : {"default", "spin"})
                game.player["systemParams"][std::string("client.rpc.") + setting + "." + kind] = "60000";
    }
    void setBehaviour(const char* call, const char* how)
    {
        // Goes back to "well" first, so that one way of holding a call never adds to an earlier
        // one. This also lets go of a request that a `held` step kept back, even if the answer is
        // to be held next.
        server.behave({{"what", call}, {"how", "well"}});
        if (how != std::string("well"))
            server.behave({{"what", call}, {"how", how}});
        // Gives calls that were just released time to reach the client before the next step.
        wait(1000);
    }

    // Plays one crossing from the state that `begin` left. For the orders in which an answer is
    // held, both calls are under way together before either hold is released.
    void cross(const PayingCall& row, const OtherCall& other, Order order)
    {
        bool isInRoom = row.room != kLobby && row.room != kElsewhere;
        // The free coins can only be claimed in the lobby. So the call is made there, and held back until the player is
        // in the room.
        bool comesFromLobby = isInRoom && &other == &kFreeCoins;
        // Does nothing if the free coins were already claimed in the lobby. So the branches below
        // can treat both cases alike, and only the release of the hold decides when that claim
        // counts.
        auto makeOther = [&] {
            if (!comesFromLobby)
                other.make(*this), wait(300);
        };
        if (comesFromLobby) {
            // For OtherIsAnsweredLast only the answer is kept back. For the other two orders the
            // whole request waits, and is let go near the end, after the player has made the row's
            // call.
            setBehaviour(other.call, order == OtherIsAnsweredLast ? "answerHeld" : "requestHeld");
            other.make(*this);
        }
        if (isInRoom)
            enter(row.room);
        if (row.prepare)
            row.prepare(*this);

        if (order == OtherIsAnsweredLast && &other == &kPurchase) {
            // During a purchase, a popup covers everything else. So the player makes the tested call before it.
            setBehaviour(row.call, "requestHeld");
            // The call is made while its request is held, so it is still open when the purchase
            // begins. It is released three steps later, while the purchase's answer is still held,
            // so the purchase is answered last here too.
            row.claim(*this);
            setBehaviour(other.call, "answerHeld");
            makeOther();
            setBehaviour(row.call, "well");
        } else if (order == OtherIsAnsweredLast) {
            setBehaviour(other.call, "answerHeld");
            makeOther();
            // Rows whose `begin` is a `held` step have their call waiting already. This releases
            // it, which is why their `claim` can be doNothing.
            setBehaviour(row.call, "well");
            row.claim(*this);
            wait(1000);
            // Collects the prize while the other answer is still missing, so that the late answer
            // meets a balance that already contains the prize.
            collect(row.finish);
        } else {
            // With "answerHeld" the other call overtakes this one. With "well" the answer arrives
            // during the wait below, and the other call comes while the prize may still be waiting
            // to be shown.
            setBehaviour(row.call, order == OtherIsAnsweredFirst ? "answerHeld" : "well");
            row.claim(*this);
            wait(1000);
            makeOther();
        }
        // The other call has to be released before the row's call. For OtherIsAnsweredFirst the
        // row's answer is still held here, and swapping these two lines would turn the order
        // around. Releasing a call that isn't held changes nothing about the order.
        setBehaviour(other.call, "well");
        setBehaviour(row.call, "well");
        expectServersBalance(row.finish);
    }
    // The player closes the popup and leaves the room while the call is under way.
    void leaveBeforeTheAnswer(const PayingCall& row)
    {
        bool isInRoom = row.room != kLobby && row.room != kElsewhere;
        if (isInRoom)
            enter(row.room);
        if (row.prepare)
            row.prepare(*this);
        setBehaviour(row.call, "answerHeld");
        row.claim(*this);
        wait(1000);
        // Several popups can lie on top of each other, so Escape is pressed until none is open, at
        // most eight times. If one stays open, the test goes on regardless.
        for (int tries = 0; tries < 8 && BaseMessagePopup::hasOpenModalWindow(); ++tries, wait(500))
            press("Escape");
        // The way out can be blocked, for example while a game holds the player in the room. Then
        // the answer simply arrives there.
        if (isInRoom && canTap("backToLobbyButton"))
            leave();
        setBehaviour(row.call, "well");
        expectServersBalance(row.finish);
    }
    // Taps these buttons, and those that close popups, until no popup is left.
    void collect(Names buttons)
    {
        for (auto* name : {"closeButton", "collectButton", "okButton", "claimButton", "continueButton", "startButton"})
            buttons.push_back(name);
        // A popup can follow shortly after another one, so only three looks in a row without a
        // popup end the loop. With 59 looks, 400 apart, it gives up after about 24 seconds of
        // waiting, and leaves it to the caller to notice.
        for (int calm = 0, tries = 1; calm < 3 && tries < 60; ++tries, wait(400)) {
            calm = BaseMessagePopup::hasOpenModalWindow() ? 0 : calm + 1;
            // Buttons are only looked for while a popup is open, so that a button of the room with
            // the same name isn't tapped.
            auto place = calm > 0 ? std::nullopt : placeToTapAny(buttons);
            if (place)
                tapAt(*place);
            else if (calm == 0 && tries % 8 == 0)
                press("Escape");
        }
    }
    // The first name in the list that can be tapped wins, so the order of the names is their
    // priority.
    std::optional<Point> placeToTapAny(const Names& buttons)
    {
        for (auto& name : buttons)
            if (auto place = placeToTap(name))
                return place;
        return std::nullopt;
    }
    // Plays until everything is paid, and expects the server's balance. No further spin may be necessary.
    void expectServersBalance(const Names& finish)
    {
        // Compares both the balance that the client keeps and the one that the player sees,
        // because the shown one may lag behind while a win counts up.
        auto isPaid = [&] {
            return UserPm::instance->userBalanceModel() == game.balance() && shownBalance() == game.balance();
        };
        // Counting up a very large win takes long.
        int patience = 400;
        // Wants five good looks in a row, 200 apart, so that a balance that is right only in
        // passing doesn't count. The 400 looks make 80 seconds of waiting, besides the time spent
        // in `collect`, and the alarm in goesWell limits the whole.
        for (int calm = 0; calm < 5 && patience > 0; --patience, wait(200)) {
            calm = isPaid() && !isSpinning() && !BaseMessagePopup::hasOpenModalWindow() ? calm + 1 : 0;
            if (BaseMessagePopup::hasOpenModalWindow())
                collect(finish);
            else if (auto place = placeToTapAny(finish); place && calm == 0)
                tapAt(*place);
        }
        // Checked again after the loop, because the loop also ends when patience runs out. The two
        // expectations then tell which balance is wrong.
        EXPECT_EQ(UserPm::instance->userBalanceModel(), game.balance());
        EXPECT_EQ(shownBalance(), game.balance());
    }
    bool goesWell(const PayingCall& row, const OtherCall& other, Order order)
    {
        static const char* const kOrders[] = {
            " is answered last", " is answered first", " comes before the prize is shown"};
        return goesWell(std::string(other.call) + kOrders[order], [&] { cross(row, other, order); });
    }
    // Plays in a copy of the process, so that each crossing starts from the same state and can't
    // disturb the next. The parent gets the copy's ending and returns true if that is 0. The copy
    // gets no ending, plays, and never returns from here.
    bool goesWell(const std::string& name, const std::function<void()>& play)
    {
        auto ending = copy();
        if (ending)
            return *ending == 0;
        // Ends a copy that hangs after 120 seconds. The signal kills it, so it doesn't end with 0
        // and counts as a failure.
        alarm(120);
        SCOPED_TRACE(name);
        // std::endl flushes, so the name is in the log even if the alarm ends the copy later.
        std::cout << "CROSSING: " << name << std::endl;
        // An assertion that throws has already recorded its failure. If the exception left this
        // function, the copy would go on with the parent's remaining work instead of exiting.
        try {
            play();
        } catch (const testing::AssertionException&) {
        }
        // _exit doesn't flush the C streams, so messages about failures could get lost without
        // this.
        std::fflush(nullptr);
        // Leaves without destructors and exit handlers, which belong to the parent. A failure
        // recorded before the copying also counts here, because the copy inherits it.
        _exit(HasFailure());
    }
    // Leaves out what can't cross the row: the same call, a spin where there is no machine or
    // where the row holds spins up, and free coins where the lobby can't be used. For
    // performFullSpin in Funky, free coins and the purchase remain, which makes two times three
    // crossings.
    std::vector<const OtherCall*> othersFor(const PayingCall& row)
    {
        std::vector<const OtherCall*> others{&kSpin, &kFreeCoins, &kPurchase};
        std::erase_if(others, [&](auto* other) {
            bool isAtMachine = std::ranges::count(game.machines(), row.room, &sample::Machine::key) > 0;
            return other->call == std::string(row.call) || ((!isAtMachine || row.holdsUpSpins) && other == &kSpin)
                || (row.room == kElsewhere && other == &kFreeCoins);
        });
        return others;
    }

    // The last quiz that was awarded.
    Json quiz;
    // Set by chooseNetwork, or for `account` by choosePhonesAccount, and used by the row's `claim`
    // to give the answer that the client is waiting for. They are null for other rows.
    Ref<HandSocialLogin> network;
    Ref<HandPlatformAccount> account;
};
// The names must be exactly those that the server is asked for, because setBehaviour holds calls
// back by name. Each method fits into a Step, since std::function can call a member function on
// the player it is given.
const CoinsJourney::OtherCall CoinsJourney::kSpin{"roomFacade.performSpin", &CoinsJourney::spinInBackground},
    CoinsJourney::kFreeCoins{"bonusFacade.performClaim", &CoinsJourney::claimFreeCoins},
    CoinsJourney::kPurchase{"mobileShopFacade.doPurchase", &CoinsJourney::buy};

// ---- What the player does ----

static Step tap(std::vector<const char*> names)
{
    return [=](CoinsJourney& player) {
        for (auto* name : names)
            player.tap(name);
    };
}
static Step greetedBy(const char* name)
{
    // The popup is found first, and the pause then lets it settle before the process is copied.
    return [=](CoinsJourney& player) {
        player.waitFor(name);
        player.wait(1000);
    };
}
// Taps any of these buttons that can be tapped, until the call is made.
static Step playUntilAsked(const char* call, MiniGameJourney::Names touches)
{
    return [=](CoinsJourney& player) {
        // Counted when the step runs, not when the table is built. If the call was made twice
        // before, the step plays on until the third time.
        int asked = player.server.timesAsked(call);
        player.playUntil(call, touches, [&] { return player.server.timesAsked(call) > asked; });
    };
}
static void doNothing(CoinsJourney&) {}
// For calls that the game makes by itself: holds the call back, so that other calls can cross it. Taps these buttons
// until the call is made.
static Step held(const char* call, MiniGameJourney::Names touches = {"collectButton", "closeButton", "okButton"})
{
    return [=](CoinsJourney& player) {
        // Must come before the playing, or the game could make the call and be answered before the
        // hold is in place. playUntilAsked still ends, because a request that is held also counts
        // as asked.
        player.server.behave({{"what", call}, {"how", "requestHeld"}});
        playUntilAsked(call, touches)(player);
        player.wait(1000);
    };
}
static Step awarded(const char* kind, Json wishes = Json::object())
{
    return [=](CoinsJourney& player) {
        player.award(kind, wishes);
        player.wait(1000);
    };
}
static Step spinFor(const char* wish)
{
    return [=](CoinsJourney& player) { player.beginSpin(wish); };
}

static void joinClub(CoinsJourney& player)
{
    // Changes the player's club while the client is still starting, before the lobby appears. The
    // gift comes from another user and is unclaimed, so that claimForumGift has 2000 coins to pay.
    Json& clubs = player.game.player["clubs"];
    clubs.update({{"own", 2}, {"spins", 3}});
    clubs["all"][1]["forum"].push_back(wire("INZf",
        {{"id", 3}, {"userId", player.game.player["user"]["id"]}, {"text", "Coins, please"}, {"asksForGifts", true},
            {"gifts", {wire("fhHx", {{"userId", 8001}, {"coins", 2000}, {"claimed", false}})}}}));
    player.waitForLobby();
}
static void openInbox(CoinsJourney& player)
{
    // Shows the popup directly, so the step works in any room, whether or not there is a button
    // for the inbox.
    turn([] { make<PlayerInboxPopup>()->show(); });
    player.waitFor("claimButton");
    player.wait(600);
}
static void openOffers(CoinsJourney& player)
{
    turn([] { ShopOpenerHelper::create()->openShop(true, "Tab=offers"); });
    player.waitFor("tab2_offer0");
    player.wait(1000);
}
static void winCashRace(CoinsJourney& player)
{
    // Lets the race end five seconds from now. The popup with the prize then comes by itself, and
    // the row only has to tap its button.
    player.game.player["cashRace"].update({{"stars", 29}, {"endTime", player.game.now() + 5000}});
    player.waitFor("'You win 100,000");
    player.wait(600);
}
static void enterPromotionCode(CoinsJourney& player)
{
    // The code arrives as a notification, so nothing has to be typed. The step waits until the
    // server is asked, because no button marks the moment when the claim is made.
    turn([] {
        GameSignals::instance->pushNotificationMessageReceived->dispatch(
            make<PushNotificationMessage>("Promotion", JSONObject::fromString(R"({"code": "WELCOME"})")));
    });
    player.waitUntil("the claim", [&] { return player.server.timesAsked("promotionFacade2.claimPromotion") > 0; });
}
static void tellOfAdvert(CoinsJourney& player)
{
    // The server's side is prepared before the client reports the campaign, so that the report
    // finds coins to pay.
    player.game.player["promisedCoins"] = 5000;
    turn([] {
        auto service = as<MobileAppsFlyerService>(AppsFlyerService::instance);
        service->setConversationDataSend(true);
        service->callReflected("keep", std::array<Value, 2>{true, "campaign"});
    });
}
static void winDoubleUp(CoinsJourney& player)
{
    player.spin();
    // The offer only comes some time after the spin, so the step waits until its button can be
    // tapped.
    player.waitUntil("the offer", [&] { return player.canTap("doubleUpButton"); });
    player.tap("doubleUpButton");
    player.waitFor("redButton");
    player.wait(1000);
}
static void openTournaments(CoinsJourney& player)
{
    player.waitForLobby();
    player.wait(1000);
    // The panel may be open already, and then the button is left alone.
    if (!player.sees("tournamentsLobbyPanel"))
        player.tap("tournamentsButton");
    player.wait(1000);
}
static void enterAceTournament(CoinsJourney& player)
{
    // Both times are longer than the 120 seconds that a crossing may take, so the race can't start
    // or end in the middle of it. Compare raceToTheEnd, which wants the end quickly.
    player.game.player["aceTournament"].update({{"seconds", 600}, {"waitSeconds", 300}});
    openTournaments(player);
    player.tap("tournamentsLobbyPanel/room_Vuzedivaza");
    player.waitForRoom();
    player.wait(1000);
}
static void beginQuiz(CoinsJourney& player)
{
    // Keeps the awarded quiz, because answerQuiz needs its questions and answers to recognise what
    // is on the screen.
    player.quiz = player.award("Trivia");
    player.tap("startButton");
    player.waitUntil("a question", [&] { return player.canTap("answerBox0/button"); });
}
static void answerQuiz(CoinsJourney& player)
{
    // Looks up the question that is shown, then taps the box that shows the first of its answers,
    // wherever the client has put it. If nothing matches, nothing is tapped. Later questions are
    // answered through the row's `finish` buttons.
    for (auto& level : player.quiz["triviaQuestionLevels"])
        for (auto& each : level["triviaQuestions"])
            for (int box = 0; each["question"] == player.textOf("questionTextHolder") && box < 4; ++box)
                if (std::string name = "answerBox" + std::to_string(box); each["answers"][0] == player.textOf(name))
                    return player.tap(name + "/button");
}
static void winPoker(CoinsJourney& player)
{
    player.beginSpin("feature");
    // The feature creates the hand that is changed next, so the step waits for the deal button
    // before it touches the state.
    player.waitFor("dealButton");
    // A hand with two queens, at the places of the cards that the player holds.
    player.game.player["rooms"]["Harvale"]["state"]["bonusGame"]["currentHand"]["cardsIds"] = {11, 1, 2, 24, 3};
    // Places 0 and 3 hold the cards 11 and 24 of the hand above. If the hand is changed, these two
    // taps must change with it.
    player.tap("card0");
    player.tap("card3");
}

static void chooseNetwork(CoinsJourney& player)
{
    // The test has already started the game when this runs as `begin`. The device and the login
    // are set first and the game is then started again, so that it finds them. startPatiently also
    // sets the long timeouts for the new start.
    player.device = kRealPhone;
    player.network = PhoneJourney::install<HandSocialLogin>();
    player.startPatiently("connect");
    player.tap("facebookConnectButton");
    // Stops while the network's question is open. The row's `claim` answers it with letIn, and
    // only then does the client connect.
    player.waitUntil("the network's question", [&] { return player.network->questions > 0; });
}
static void choosePhonesAccount(CoinsJourney& player)
{
    player.device = kRealApplePhone;
    player.account = PhoneJourney::install<HandPlatformAccount>();
    player.startPatiently("connect");
    player.tap("appleConnectButton");
    player.waitUntil("the phone's question", [&] { return player.account->questions > 0; });
}
static void signIn(CoinsJourney& player)
{
    // Plays the phone's answer to the question that choosePhonesAccount left open. The id is made
    // up.
    auto holder = make<PlatformAccountHolder>();
    holder->id = "000123.abcdef";
    turn([&] { player.account->signedIn->dispatch(holder); });
}
static void typeAccount(CoinsJourney& player)
{
    // Starts again like chooseNetwork, here as a desktop with another brand. The step stops with
    // the number typed in, so that the row only has to tap the connect button.
    player.device = kDesktop;
    player.launchValues["brand"] = "harvale";
    player.startPatiently("");
    player.waitForLobby();
    player.tap("settingsButton");
    player.tap("bindButton");
    player.waitFor("idInputText");
    player.wait(800);
    player.type("4711");
}
static void freezeBuddies(CoinsJourney& player)
{
    // The brand must be set before the start. The popup about the frozen buddies comes first and
    // has to be closed before the team's tab can be reached.
    player.launchValues["brand"] = "mirtaz";
    player.startPatiently("mirtaz-frozen");
    player.waitFor("'froze Bruno");
    player.tap("okButton");
    player.tap("tab_Team");
    player.tap("revivePopupButton");
    player.waitFor("reviveAllButton");
    player.wait(1000);
}
static void raceToTheEnd(CoinsJourney& player)
{
    // Five seconds of waiting and ten of racing, so that the race ends during this step.
    player.game.player["aceTournament"].update({{"seconds", 10}, {"waitSeconds", 5}});
    openTournaments(player);
    player.tap("tournamentsLobbyPanel/room_Vuzedivaza");
    player.waitForRoom();
    player.tap("joinButton1");
    player.waitFor("'THE RACE STARTS IN");
    // Set after the race has begun, because the run belongs to a race that the player has joined.
    player.game.player["aceTournament"]["run"]["spinsScore"] = 9000;
    // The game acknowledges the end by itself, so there is nothing to tap. The request stays held
    // until `cross` or leaveBeforeTheAnswer changes the behaviour, and the row's `claim` does
    // nothing.
    held("aceTournamentFacade.ackTournament", {})(player);
}
static void fillRaraJackpot(CoinsJourney& player)
{
    // The spin is a loss, so its lines pay nothing and the jackpot alone is left for the poll to
    // bring.
    player.game.player["raraJackpot"]["next"] = Json::array({Json::array({9})});
    player.spin("loss");
}
// Waits for the jackpot for a limited time, because a poll that is held back can't bring it.
static void waitForRaraJackpot(CoinsJourney& player)
{
    // Looks at most 150 times, 100 apart, which makes 15 seconds. It also ends early once the
    // server has no unseen jackpot left to tell of.
    for (int glances = 0; glances < 150 && player.game.player["raraJackpot"]["unseen"].empty(); ++glances)
        player.wait(100);
}

// ---- The calls that pay or charge coins ----

static const PayingCall kPayingCalls[] = {
    // Prizes that are claimed in a popup.
    {"inboxFacade.claimInboxMessage", "Coins", "many-gifts", "VezirUV", tap({"claimButton"}), openInbox},
    {"inboxFacade.claimInboxMessage", "MiniGame", "", "VezirUV", tap({"claimButton"}), openInbox,
        [](CoinsJourney& player) {
            // Added before the lobby appears, so that the message is there when openInbox shows
            // the popup.
            player.game.player["inbox"].push_back(wire("1600003", {{"id", 1}, {"kind", "CurrencyAward"}}));
            player.waitForLobby();
        }},
    {"stickerAlbumFacade.openPack", "", "sticker-album", "VezirUV", tap({"openPackButton"}), tap({"albumSign/button"})},
    {"prizeQuestFacade.play", "", "prize-quest", "VezirUV", tap({"playButton"}), tap({"questSign/button"})},
    {"clubFacade.claimLevelPrize", "", "clubs", "VezirUV", tap({"level0/claimButton"}), tap({"clubSign/button"}),
        joinClub},
    {"clubFacade.claimForumGift", "", "clubs", "VezirUV", tap({"message2/claimButton"}),
        tap({"clubSign/button", "forumTab"}), joinClub},
    {"cashRaceFacade.ackGame", "", "cash-race", "Egypt", tap({"okButton"}), winCashRace},
    {"promotionFacade2.claimPromotion", "", "", "VezirUV", enterPromotionCode},
    {"adRewardFacade.claimAdReward", "", "videos", "VezirUV", tap({"tab2_offer0/buyButton"}), openOffers},
    {"appsFlyerFacade.processAppsFlyerConversationData", "", "", "VezirUV", tellOfAdvert},
    {"bonusFacade.performClaim", "", "", kLobby, &CoinsJourney::claimFreeCoins},
    {"bonusFleetFacade.claimShip", "", "lobby-festival", kLobby, tap({"ship0/claimButton"}),
        tap({"controlPanelButton_FLEET"})},
    {"scheduledBonusFacade.claimBonus", "", "lobby-festival", kLobby, tap({"hourlyGift/claimButton"})},

    // Prizes in popups that greet the player.
    {"mobileLobbyFacade.loginToApplication", "", "coins-award", kLobby, greetedBy("collectButton"), nullptr,
        greetedBy("collectButton")},
    {"rewardClubFacade.claimCoins", "", "reward-club", kLobby, tap({"collectButton"}), nullptr,
        greetedBy("collectButton")},
    {"userFacade.updateEmail", "", "no-email", kLobby, tap({"submitButton"}),
        [](CoinsJourney& player) { player.type("robin@example.com"); }, greetedBy("submitButton")},
    {"lotteryFacade.claimLotteryGame", "", "lottery-drawn", kLobby, tap({"skipButton", "collectButton"}), nullptr,
        greetedBy("skipButton"), {"skipButton"}},
    {"dailyBonusFacade.claim", "", "daily-bonus", kLobby, doNothing, nullptr, held("dailyBonusFacade.claim")},
    {"betLeaderboardFacade.ackLeaderboard", "", "leaderboard-results", kLobby, doNothing, nullptr,
        held("betLeaderboardFacade.ackLeaderboard")},
    {"slotLeaderboardFacade.acknowledgeEndedLeaderboard", "", "leaderboard-results", kLobby, doNothing, nullptr,
        held("slotLeaderboardFacade.acknowledgeEndedLeaderboard")},
    {"orvixTournamentFacade.acknowledgeEndedTournament", "", "tournament-results", kLobby, doNothing, nullptr,
        held("orvixTournamentFacade.acknowledgeEndedTournament")},
    {"orvixMatchFacade.acknowledgeMatchEnded", "", "matches-ended", kLobby, doNothing, nullptr,
        held("orvixMatchFacade.acknowledgeMatchEnded")},
    {"orvixMatchFacade.watchMatchInvitation", "", "match-invitations", kLobby, tap({"acceptButton"}), nullptr,
        greetedBy("acceptButton")},
    {"mobileLobbyFacade.connectDeviceToFacebookUser", "", "connect", kLobby,
        [](CoinsJourney& player) { turn([&] { player.network->letIn(); }); }, nullptr, chooseNetwork},
    {"mobileLobbyFacade.connectDeviceToAppleUser", "", "connect", kLobby, signIn, nullptr, choosePhonesAccount},
    {"mobileLobbyFacade.connectDeviceByFacebookId", "", "", kLobby, tap({"connectButton"}), nullptr, typeAccount},

    // Mini-games.
    {"miniGameFacade.claimMiniGameSession", "", "", "Fish",
        playUntilAsked("miniGameFacade.claimMiniGameSession", {"collectButton", "_playIntroductionButton"}),
        awarded("InstantPayout", {{"prize", "CurrencyAward"}})},
    {"hiddenObjectsFacade.claimObjectMessage", "", "", "Fish", tap({"hidden/button"}), awarded("HiddenObjects")},
    {"flyingPrizesFacade.claimPrizesMessage", "", "", "Fish",
        playUntilAsked("flyingPrizesFacade.claimPrizesMessage", {"startButton", "launchingAreas/button"}),
        awarded("FlyingPrizes", {{"seconds", 3}}), nullptr, {"endPanel/claimButton"}},
    {"flyingPrizesFacade.claimSinglePrize", "", "", "Fish",
        playUntilAsked("flyingPrizesFacade.claimSinglePrize", {"launchingAreas/button"}),
        awarded("FlyingPrizes", {{"mode", "FlyingHiddenObjects"}, {"seconds", 10}})},
    {"miniGameFacade.completeClickerMiniGame", "", "", "Fish",
        playUntilAsked("miniGameFacade.completeClickerMiniGame", {"clickerButton"}),
        awarded("Clicker", {{"seconds", 3}})},
    {"triviaFacade.processQuestionAnswered", "", "", "Fish", answerQuiz, beginQuiz, nullptr,
        {"answerBox0/button", "endPanelCollectButton", "endPanelBetterLuckButton"}},
    {"miniGameFacade.claimPiggyBankRaid", "", "", "Fish",
        playUntilAsked("miniGameFacade.claimPiggyBankRaid", {"stopButton"}), awarded("PiggyBankRaid")},
    {"buddyStrikeFacade.attemptBuddyStrike", "", "", "Fish",
        playUntilAsked("buddyStrikeFacade.attemptBuddyStrike", {"selectButton"}), awarded("BuddyStrike"), nullptr,
        {"collectWinPrizeButton"}},

    // Spins that also win something besides their lines.
    {"roomFacade.performSpin", "Win", "", "VezirUV", spinFor("win")},
    {"roomFacade.performSpin", "JackpotAndLines", "", "DaduRazado", spinFor("M1,M1,M1 M1,M1,M1 M1,M1,M1")},
    {"roomFacade.performSpin", "Lingo", "", "Fish", spinFor("loss"), nullptr,
        [](CoinsJourney& player) {
            // Only the last letter is missing, and the next spin brings it. That spin is a loss,
            // so what it pays comes from the completed word and not from lines. The end lies an
            // hour ahead, so it can't pass during a crossing.
            player.game.player["lingoJackpot"].update(
                {{"endTime", player.game.now() + sample::kHour}, {"letters", "LLIINNGGO"}, {"next", {"O"}}});
            player.waitForLobby();
        }},
    {"roomFacade.performSpin", "Challenge", "challenge", "Fish", spinFor("loss"), nullptr,
        [](CoinsJourney& player) {
            // The tested spin comes on top of these nine. It is a loss, so a prize can only come
            // from the challenge.
            player.game.player["challenge"]["spins"] = 9;
            player.waitForLobby();
        }},
    {"roomFacade.performFullSpin", "", "", "Funky", spinFor("win"),
        [](CoinsJourney& player) { player.game.player["giftOfRespins"] = 2; }, nullptr, {}, true},
    {"doubleUpFacade.playRound", "", "double-up", "VezirUV", tap({"redButton"}), winDoubleUp, nullptr, {}, true},
    {"jacksOrBetterFacade.deal", "", "", "Harvale", tap({"dealButton"}), winPoker,
        [](CoinsJourney& player) {
            sample::setLevel(player.game, 60);
            player.waitForLobby();
        },
        {"dealButton", "collectButton"}, true},
    {"doubleOrNothingFacade.gamble", "", "", "Harvale", tap({"redButton"}),
        [](CoinsJourney& player) {
            winPoker(player);
            // The first deal needn't bring the offer, so the player deals on until the red button
            // is seen. The row's `claim` then taps it.
            player.playUntil("the offer", {"dealButton"}, [&] { return player.sees("redButton"); });
            player.wait(1000);
        },
        [](CoinsJourney& player) {
            sample::setLevel(player.game, 60);
            player.waitForLobby();
        },
        {"collectButton"}, true},
    {"luckyBoxFacade.chooseBox", "", "lucky-box", "NYC2", tap({"box1"}),
        [](CoinsJourney& player) { player.beginSpin(), player.tap("okButton"); }, nullptr, {"box0", "okButton"}, true},

    // Purchases, and other things that the player pays for.
    {"mobileShopFacade.doPurchase", "", "", "VezirUV", &CoinsJourney::buy},
    {"currencyFacade.purchaseProductOffer", "", "shop-for-coins", "VezirUV", tap({"tab2_offer0/buyButton"}),
        openOffers},
    {"currencyFacade.deductFromBalance", "", "", "VezirUV",
        [](CoinsJourney&) { turn([] { CurrencyPm::instance->deductFromBalance(1000, "Coins"); }); }},
    {"bonusFleetFacade.upgradeShip", "", "lobby-festival", kLobby, tap({"ship0/upgradeButton"}),
        tap({"controlPanelButton_FLEET"})},
    {"orvixTournamentFacade.joinTournament", "", "tournaments", kLobby, tap({"playButton"}),
        tap({"tournamentsLobbyPanel/room_Fish"}), openTournaments},
    {"aceTournamentFacade.joinTournament", "", "ace-tournament", kElsewhere, tap({"joinButton1"}), nullptr,
        enterAceTournament},
    {"aceTournamentFacade.ackTournament", "", "ace-tournament", kElsewhere, doNothing, nullptr, raceToTheEnd},
    {"buddyStrikeFacade.reviveAllMirtaz", "", "", kElsewhere, tap({"reviveAllButton"}), nullptr, freezeBuddies},
    {"dataPollingFacade.pollData", "", "rara-jackpot-ends", "VezirUV", waitForRaraJackpot, fillRaraJackpot},
    {"userFacade.awardCoins", "", "tester", "VezirUV",
        [](CoinsJourney&) { turn([] { TesterActions::awardCoins(400'000); }); }},

    // At the tables, any call can bring the payout.
    {"blackjackFacade.setGameBetAmount", "", "", "Nevada", tap({"dealButton"}), tap({"chip3"}), nullptr,
        {"standButton", "noButton"}},
    {"baccaratFacade.requestSetBet", "", "", "Macau", tap({"group_Player/area"}), tap({"chip3"}), nullptr,
        {"likeButton"}},
    {"rouletteFacade.updatePlayerBets", "", "", "Atlantic", tap({"bet_Red"}), tap({"chipButton2"}), nullptr,
        {"spinButton"}},
    {"videoPokerFacade.deal", "", "", "Jacks", tap({"dealButton"})},
};

// googletest allows only letters, digits and underscores here, and each name only once. The row
// for coins becomes inboxFacade_claimInboxMessageCoins, and without `what` it would clash with the
// row for the mini-game.
static std::string nameOf(const PayingCall& row)
{
    std::string name = std::string(row.call) + row.what;
    std::ranges::replace(name, '.', '_');
    return name;
}

// Brings the game once to the point that the crossings share, then plays each of them in a copy.
// The parent itself never enters the room or makes the claim.
TEST_P(CoinsJourney, CoinsCountOnceWhicheverCallIsAnsweredFirst)
{
    auto& row = GetParam();
    startPatiently(row.scene);
    if (row.begin)
        row.begin(*this);
    else
        waitForLobby();
    // Failures recorded in a copy are lost to the parent, which only learns whether the copy ended
    // with 0. So it counts them and fails once at the end, after all crossings have run.
    int failures = 0;
    // Skip this for polls, because the lobby only asks for ended jackpots once a minute.
    if (row.call != std::string("dataPollingFacade.pollData"))
        failures += !goesWell("the player leaves before the answer", [&] { leaveBeforeTheAnswer(row); });
    for (auto* other : othersFor(row))
        for (auto order : {OtherIsAnsweredLast, OtherIsAnsweredFirst, OtherComesBeforeThePrizeIsShown})
            failures += !goesWell(row, *other, order);
    EXPECT_EQ(failures, 0) << "failures when other calls crossed " << row.call;
    // The parent's game still stands where `begin` left it, possibly with a prize waiting, so its
    // balance needn't match.
    checksBalance = false;
}

INSTANTIATE_TEST_SUITE_P(
    Calls, CoinsJourney, testing::ValuesIn(kPayingCalls), [](auto& info) { return nameOf(info.param); });

// Fails when the sample server pays in a call that has no row, so that a new paying call can't be
// forgotten.
TEST(WholeGame, EveryPayingCallIsTestedWithOthers)
{
    // These calls pay like another one, or start a new game.
    static const std::map<std::string, std::string> kAlike = {
        {"mobileShopFacade.doWindowsPurchase", "mobileShopFacade.doPurchase"},
        {"currencyFacade._devHook_updateBalance", "userFacade.awardCoins"},
        {"userFacade.resetEntireGame", "mobileLobbyFacade.loginToApplication"},
        {"userFacade.resetAllMobileDevices", "mobileLobbyFacade.loginToApplication"}};
    auto isAtTable = [](const std::string& call) {
        return call.starts_with("blackjack") || call.starts_with("baccarat") || call.starts_with("roulette");
    };
    for (auto& call : sample::Game::payingCalls()) {
        std::string meant = kAlike.contains(call) ? kAlike.at(call) : call;
        // For tables one row per game is enough, so only the part up to the dot is compared. For
        // example, blackjackFacade.setGameBetAmount becomes "blackjackFacade.", which any
        // blackjack row fulfils.
        if (isAtTable(call))
            meant = call.substr(0, call.find('.') + 1);
        EXPECT_TRUE(
            std::ranges::any_of(kPayingCalls, [&](auto& row) { return std::string(row.call).starts_with(meant); }))
            << call << " needs a row in kPayingCalls";
    }
}

TEST_F(Journey, LeavingBeforeARespinIsShownPaysItsWin)
{
    start();
    enter("Funky");
    game.player["giftOfRespins"] = 2;
    beginSpin("win");
    waitUntil("the first result", [&] { return server.timesAsked("roomFacade.performFullSpin") > 0; });
    wait(1000);
    // These two lines make sure that the test is at the right moment: a respin is still due, and
    // the server has paid a win that the client doesn't count yet. Without them, the test could
    // pass although nothing was left to pay.
    EXPECT_TRUE(SlotMachinePm::instance->isRespinRequiredByCurrentRoomState());
    EXPECT_LT(UserPm::instance->userBalanceModel(), game.balance());
    leave();
    wait(3000);
    EXPECT_EQ(UserPm::instance->userBalanceModel(), game.balance());
    EXPECT_EQ(shownBalance(), game.balance());
}

// The balance is shown when the level-up ends, which can happen at any moment of the next spin.
TEST_F(Journey, ALevelUpDoesNotRevealWhatTheNextSpinWins)
{
    start();
    enter("VezirUV");
    // Runs seven rounds with pauses from 0 to 3000, so that the next spin starts at different
    // moments of the level-up.
    for (int level = 12, pause = 0; pause < 3500; ++level, pause += 500) {
        SCOPED_TRACE(pause);
        // Almost fills the level, so that even the losing spin below completes it.
        sample::setLevel(game, level, 0.9999);
        spin("loss");
        wait(pause);
        // Taken after the losing spin and before the next bet. The shown balance may fall by the
        // bet, but must not rise above this value while the reels turn.
        double before = game.balance();
        beginSpin("Big");
        auto state = [] { return SlotRoomManager::instance->gameState(); };
        while (state() == SlotGameState::Spinning || state() == SlotGameState::SpinningResultArrived) {
            ASSERT_LE(shownBalance(), before);
            wait(50);
        }
        // Clears away this round's popups and wins, so that they can't disturb the next round.
        closePopups();
        waitUntilAtRest();
    }
    // One level-up for each of the seven rounds. Otherwise the test could pass without any
    // level-up taking place.
    EXPECT_GE(logged("Firing Level Up Event"), 7);
}

TEST_F(MiniGameJourney, APrizeIsOnlyVisibleWhenItIsCollected)
{
    start();
    waitForLobby();
    double before = game.balance();
    award("CurrencyAward");
    waitFor("collectButton");
    // Fetches the balance while the prize is still uncollected. The client then knows the new
    // balance, but must keep showing the old one until the player collects.
    turn([] { UserPm::instance->updateUserBalanceFromServer(); });
    wait(3000);
    EXPECT_EQ(UserPm::instance->userBalanceModel(), game.balance());
    EXPECT_EQ(shownBalance(), before);
    tap("collectButton");
    wait(3000);
    EXPECT_EQ(shownBalance(), game.balance());
}
