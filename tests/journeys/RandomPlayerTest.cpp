// Plays at random, on a server and a network that sometimes fail. SEED chooses the scene, the device and everything
// that happens. LONG_RUN is the number of actions (see tools/soak).

#include "tests/journeys/BlindPlayer.h"
#include "tests/journeys/JourneyDevice.h"

#include "GameSignals.h"
#include "gameBase/popups/BaseMessagePopup.h"
#include "platform/application/manual/ManualApplication.h"
#include "platform/display/Gpu.h"
#include "platform/display/Window.h"
#include "pm/CoinLedger.h"
#include "pm/UserPm.h"
#include "rpc/OrvixRPC.h"
#include "runtime/Lives.h"
#include "services/lobby/SelvinaLobbyManagerService.h"
#include "starpak/RaraPakLibrary.h"
#include "ui/application/ApplicationGameView.h"
#include "ui/application/ApplicationSplashScreen.h"
#include "ui/lobby/BackToLobbyHelper.h"
#include "ui/lobby/LobbyType.h"
#include "ui/rooms/SharedRoomManager.h"
#include "v00/ui/slot/ISlotRoomManager.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/paytable/PayTableView.h"
#include "v00/ui/slot/tournaments/ContestHelper.h"
#include "v00/ui/table/TableRoomManagerBase.h"

#include <random>
#include <regex>
#include <set>
#include <unistd.h>

using View = ApplicationGameView;

// What may look different after a new start of the game, and why.
static const struct {
    std::regex thing;
    const char* reason;
} kRightDifferences[] = {
    {std::regex("/userBalance"), "A popup that greets the player may have paid coins."},
    {std::regex("^/panel\\b"), "Notifications disappear by themselves."},
    {std::regex("/face/badge"), "The login chooses the machines that are recommended."},
    {std::regex("/__SwipableList__content/(room_\\w+|='[^]*)$"), "The player may have swiped the list."},
    {std::regex("/face/lock$"), "Machines that a prize has opened for some time stay open until the next login."},
    {std::regex("^/featureBar_TOP_LEFT/openPopupButton"), "The sale of a mini-game stays until the program ends."},
    {std::regex("^/featureBar_TOP_RIGHT/(happyHourPopupButton|expiryTimer)$"),
        "A happy hour begins when the game starts, and ends by itself."},
    {std::regex("^/gamePanel"), "A game in which objects fly over the lobby ends with the program."},
    {std::regex("/lotteryCountdown"), "The countdown disappears if the next lottery isn't soon."},
    {std::regex("/ownRankLabel|/_RaraJackpotDataView/|/board/(player_|prizePoolLabel)"),
        "Other players change this, too."},
    {std::regex("/piggySign/full$"), "Only the answer to a spin tells that a piggy bank is full."},
    {std::regex("/progressiveJackpotLabel="), "After a start, this prize counts up for a while."},
    {std::regex("^/upgradeHint"), "This hint counts the upgrades since the start."},
    {std::regex("/(_menu|sliding|(de)?activatedPanel|drawer(/\\w+)?|dollarBall_0/payTable|featureBar_\\w+/panel)$"),
        "The player may have opened this menu."},
    {std::regex("/_(Slot|Bet)Leaderboard\\w+/(expanded|minimized|nextGame)View$"),
        "The player can make a leaderboard's panel smaller, and its rounds end by themselves."},
    {std::regex("/hint$|/suggestion/|/xpPromotionView/|^/applicationAssetHolder"),
        "These things appear and disappear by themselves."},
    // These differences occur in rooms.
    {std::regex(
         "/(_messageArea|ledPanelHolder|paylines|dimmer|neon|glow|shine|picture|MysteryGlitter|winFrame|result|"
         "winAmount\\w*|winMessage|doubleUpButtonHolder|doubleIndicator|DoubleWin|prizeM[A-Z]+|backgroundColor)\\b|"
         "/slotMainStage/face$|_REWARD_\\w+/light$"),
        "The last win is shown until the next spin."},
    {std::regex("/(containerDimmer|mobileSpinTutorial)$"), "A new player is only once asked to touch SPIN."},
    {std::regex("/reelsContainer/|/dollarBall_.*/reel_"),
        "When the player enters a room, its reels show random symbols."},
    {std::regex("/roomContainer/face$"), "The panel of a lingo jackpot disappears when the jackpot ends."},
    {std::regex("/betAmount=|/payTable/row"), "Video poker chooses the first bet."},
    {std::regex("/(totalBetLabel|betLabel)=|/_totalBetPanel/halo$"),
        "The next room begins with the lowest bet if the player can't pay any, and so does the Mirtaz edition."},
    {std::regex("^/energy/(energyLabel=|refill$)"),
        "The client and the server calculate separately when energy refills. The next spin corrects the difference."},
    {std::regex("/card./held"), "Cards are only held until the player draws or leaves."},
};

struct RandomPlayer : Journey {
    int below(size_t count) { return int(chance() % count); }
    template <class Choices> auto oneOf(const Choices& choices)
    {
        return *std::next(std::begin(choices), below(std::size(choices)));
    }
    void tell(const std::string& action)
    {
        double ahead =
            UserPm::instance && UserPm::instance->user ? UserPm::instance->userBalanceModel() - game.balance() : 0;
        std::cout << "PLAYER: " << action << (ahead == 0 ? "" : " (ahead by " + Text::of(ahead).str() + ")")
                  << std::endl;
    }

    static std::vector<std::string> scenes()
    {
        std::vector<std::string> names;
        for (auto& [name, about] : sample::Game::scenes())
            names.push_back(name);
        return names;
    }
    void begin(const std::string& scene)
    {
        // The Mirtaz edition has no lobby.
        if (scene.starts_with("mirtaz")) {
            launchValues["brand"] = "mirtaz";
            home = View::Room;
        }
        tell("starts '" + scene + "' on a " + device.name);
        start(scene);
    }

    static void collectButtons(const Ref<DisplayObject>& thing, std::vector<Ref<DisplayObject>>& buttons)
    {
        if (!thing->visible() || thing->alpha() <= 0)
            return;
        if (thing->hasEventListener("touch") || thing->hasEventListener("click"))
            buttons.push_back(thing);
        if (auto container = as<Container>(thing))
            for (auto& child : container->children())
                collectButtons(child, buttons);
    }
    // Returns whether this button leads into a room, or is used to play there.
    static bool isOfGame(const Ref<DisplayObject>& button)
    {
        static const std::regex names("(room_|bet_|chip|card).*|_?(auto)?(spin|deal|hit|stand|double|split|rebet|start|"
                                      "collect|clicker|scratchAll)Button");
        return std::regex_match(std::string(button->name().orEmpty()), names);
    }
    void play()
    {
        auto stage = Window::the().stage();
        if (!tapAnyButton(stage, isOfGame))
            tapAnyButton(stage);
    }
    bool tapAnyButton(
        const Ref<DisplayObject>& outer, bool (*isMeant)(const Ref<DisplayObject>&) = [](auto&) { return true; })
    {
        std::vector<Ref<DisplayObject>> buttons;
        collectButtons(outer, buttons);
        std::erase_if(buttons, [&](auto& button) { return !isMeant(button); });
        for (; !buttons.empty(); buttons.pop_back()) {
            std::swap(buttons.back(), buttons[size_t(below(buttons.size()))]);
            if (auto place = placeToTap(buttons.back())) {
                tell("taps " + std::string(buttons.back()->name().orEmpty()));
                tapAt(*place);
                return true;
            }
        }
        return false;
    }
    Point anywhere()
    {
        return {double(below(size_t(Window::the().width()))), double(below(size_t(Window::the().height())))};
    }
    void swipe()
    {
        fingerDown(anywhere());
        fingerTo(anywhere());
        fingerUp();
    }
    void spoilTheServer()
    {
        static const char* const kWays[] = {"late", "never", "lost", "twice", "error", "rubbish", "status"};
        sample::Json behaviour = {{"what", "*"}, {"how", oneOf(kWays)}, {"times", 1 + below(4)}};
        tell("meets the server's behaviour " + behaviour.dump());
        server.behave(behaviour);
    }

    void spoilTheLine()
    {
        auto& line = JourneyHttp::line;
        int change = below(3);
        if (change == 0)
            tell("changes the network"), line.isDead = true;
        else if (change == 1)
            tell("loses the network"), line.isDown = true, wait(oneOf(std::array{200, 3000, 30'000})),
                                       line.isDown = false;
        else
            tell("gets another network speed"), line.bytesPerSecond = oneOf(std::array{20e3, 100e3, 1e9});
    }

    void act()
    {
        static const char* const kKeys[] = {"Escape", "AC Back", "Space", "Return", "Left", "Right"};
        int roll = below(204);
        if (roll < 70)
            play();
        else if (roll < 150)
            tapAnyButton(Window::the().stage());
        else if (roll < 164)
            tell("taps anywhere"), tapAt(anywhere());
        else if (roll < 176)
            tell("swipes"), swipe();
        else if (std::string key = oneOf(kKeys); roll < 186)
            tell("presses " + key), press(key);
        else if (roll < 192)
            spoilTheServer();
        else if (roll < 195)
            tell("turns the device"), turnDevice();
        else if (roll < 197)
            tell("resizes"), resize(640 + below(900), 640 + below(500));
        else if (roll < 199)
            tell("uses another app"), useAnotherApp(oneOf(std::array{500, 20'000, 400'000, 2'000'000}));
        else if (roll < 200)
            tell("is killed"), startAgain(), wait(100);
        else
            spoilTheLine();
        rest(below(50) == 0 ? 20'000 : oneOf(std::array{0, 50, 300, 700, 700, 1500, 4000}));
        if (system && system->exitCode >= 0)
            tell("comes back"), startAgain(), wait(100);
    }

    // ---- The balance ----
    // Waits, and compares the balance with the server's when nothing has happened for a while. The balance on the
    // screen is compared later, because it may still be counting up a big win.
    void rest(double milliseconds)
    {
        constexpr double kGlance = 100, kUntilPaid = 3000, kUntilShown = 15'000;
        for (; milliseconds > 0; milliseconds -= kGlance) {
            double glance = std::min(milliseconds, kGlance);
            wait(glance);
            double before = _calm;
            _calm = isIdle() ? _calm + glance : 0;
            auto isReached = [&](double time) { return before < time && _calm >= time; };
            if (isReached(kUntilPaid))
                expectServersBalance(UserPm::instance->userBalanceModel());
            if (isReached(kUntilShown))
                expectServersBalance(shownBalance());
        }
    }
    bool isIdle()
    {
        followCalls();
        bool hasHappened = std::exchange(_hasCalled, false);
        if (!UserPm::instance || !UserPm::instance->user)
            return false;
        // The top bar counts to this balance. If it has changed, the count has just started.
        double target = UserPm::instance->userBalanceVisual();
        hasHappened |= std::exchange(_shownTarget, target) != target;
        // While something is loading, a prize may be waiting for its pictures. Free spins wait until the pay table
        // closes.
        return !hasHappened && !isLoading() && !PayTableView::onScreen() && _callsUnderWay.empty() && !_isToAskAgain
            && !isSpinning() && !BaseMessagePopup::hasOpenModalWindow() && !ApplicationSplashScreen::instance;
    }
    void followCalls()
    {
        // Each start of the game creates new signals.
        if (std::exchange(_signals, GameSignals::instance) == GameSignals::instance)
            return;
        _callsUnderWay.clear();
        _isToAskAgain = _mayKnowLess = false;
        if (!_signals)
            return;
        _signals->callSent->add(clock, [this](Ref<OrvixRPC> call) {
            _callsUnderWay.insert(call->callTimes().sent);
            _hasCalled = true;
        });
        _signals->callEnded->add(clock, [this](Ref<OrvixRPC> call) {
            _callsUnderWay.erase(call->callTimes().sent);
            // If the player leaves a table during a hand, its score only comes with the next room or start.
            _mayKnowLess |= !call->isAnswered() || call->fullEndpoint().view().ends_with(".leaveGame");
            if (call->fullEndpoint() == kQuestion)
                _isToAskAgain = !call->isAnswered();
        });
    }
    void expectServersBalance(double balance)
    {
        // Don't compare the balance while a prize waits for the player or is being counted up. At a table, bets and
        // wins are counted later than on the server. The end of a star jackpot is only noticed once a minute.
        bool hasPrize = sees("collectButton") || sees("winAmountLabel");
        bool isAtTable = sees("changeBetLevelButton");
        bool hasJackpotEnded =
            !game.player.value(sample::Json::json_pointer("/raraJackpot/unseen"), sample::Json::array()).empty();
        if (std::isnan(balance) || hasPrize || isAtTable || hasJackpotEnded)
            return;
        ++_comparisons;
        EXPECT_EQ(balance, game.balance()) << "The last changes were:\n" << CoinLedger::trace().str() << screen();
    }

    bool tapFirstOf(std::initializer_list<const char*> names)
    {
        for (auto* name : names)
            if (auto place = placeToTap(name))
                return tell(std::string("taps ") + name), tapAt(*place), true;
        return false;
    }
    void goHome()
    {
        tell("goes home");
        settle({home});
    }
    // Closes popups, ends automatic spins, and waits until the game is idle on one of these screens. Only taps what is
    // necessary for that, because other taps could change what the player sees.
    void settle(const std::vector<Ref<View>>& screens)
    {
        constexpr int kMostTries = 300, kIdleTries = 4, kMostWaits = 80;
        // Wait longer if the balances differ. For example, free spins may still run in a room that was left, and open
        // popups.
        auto isPaid = [&] { return shownBalance() == game.balance(); };
        for (int tries = 0, idle = 0; idle < (isPaid() ? kIdleTries : kMostWaits); ++tries, wait(700)) {
            waitUntil("the game to be idle", [&] { return tries < kMostTries; }, 0);
            auto popups = BaseMessagePopup::getOpenedModalWindows();
            bool isFree = popups->isEmpty() && !ApplicationSplashScreen::instance && !isSpinning() && !sees("bigWin");
            bool isThere = std::ranges::count(screens, View::currentView()) > 0;
            // The answer of a call can open another popup.
            followCalls();
            idle = isFree && isThere && _callsUnderWay.empty() ? idle + 1 : 0;
            // The celebration of a chapter, the pay table and the choice of a server aren't modal popups, but can cover
            // them. The message about a lost connection stays above popups that open later.
            if (tapFirstOf({"mainCollectBt", "smartCloseButton", "okButton", "retryButton"}))
                idle = 0;
            else if (!popups->isEmpty())
                closePopup(popups->last()->getPopupRaraClip());
            else if (SlotMachinePm::instance && SlotMachinePm::instance->isAutoSpinActive())
                tapFirstOf({"_spinButton"});
            else if (isFree && !isThere)
                tapFirstOf({"backToLobbyButton"});
            // Some rewards are collected with a button outside of popups.
            else if (idle > 0 && !isPaid())
                tapFirstOf({"collectButton"});
            if (system && system->exitCode >= 0)
                startAgain(), wait(100);
        }
    }
    void closePopup(const Ref<RaraClip>& popup)
    {
        auto isWayOut = [](const Ref<DisplayObject>& button) {
            Text name = button->name();
            return name == "closeButton" || name == "collectButton" || name == "backToLobbyButton";
        };
        if (popup && !tapAnyButton(popup, isWayOut))
            tapAnyButton(popup);
    }

    // What the game keeps in memory in the lobby. Doesn't count data from packages and from the login, which are never
    // freed.
    struct Load {
        int objects = 0, sounds = 0, soundsPlaying = 0;
        // The packages whose pictures or sounds are in memory, except for the pictures of rooms, which differ from page
        // to page.
        std::set<std::string> packages;
    };
    Load load()
    {
        constexpr int kObjectsOfATile = 44;
        wait(3000);
        livingObjects();
        Load all{.sounds = soundsLoaded(), .soundsPlaying = soundsPlaying()};
        for (auto& [name, count] : Lives::census()) {
            // Don't count the tiles of rooms. Each page of the lobby keeps them after it has been shown.
            if (name.ends_with(".LobbyListGameEntryView"))
                all.objects -= count * kObjectsOfATile;
            if (name.find('.') != name.npos && name.find(".definition.") == name.npos
                && name.find(".data.") == name.npos && !name.ends_with(".Texture"))
                all.objects += count;
        }
        for (auto package : RaraPakLibrary::allPaks())
            if (!package->mediaState()->isBelow(RaraPakMediaState::InRAM)
                && !package->name().contains("/rooms/symbols/"))
                all.packages.insert(package->name().str());
        return all;
    }
    // Expects that the game uses about as much memory as after a new start. A room, a popup or a feature that is never
    // freed would exceed these limits.
    void expectNothingLeftBehind()
    {
        // The popups of matches and tournaments keep their packages, which have 42 sounds.
        constexpr int kFewObjects = 1500, kFewSounds = 60, kFewPackages = 15;
        Load after = load();
        startAgain();
        wait(100);
        goHome();
        Load fresh = load();
        EXPECT_LE(after.objects, fresh.objects + kFewObjects);
        EXPECT_LE(after.sounds, fresh.sounds + kFewSounds);
        EXPECT_LE(after.soundsPlaying, fresh.soundsPlaying) << "some music never ends";
        EXPECT_LE(after.packages.size(), fresh.packages.size() + kFewPackages)
            << testing::PrintToString(after.packages) << "\nafter a start: " << testing::PrintToString(fresh.packages);
    }

    // ---- What the player sees ----
    // Returns whether the player still sees the same after starting the game again, or after entering the room again.
    // This is tried in a copy of the process, so that the game in this process continues as before.
    bool seesTheSameAfterANewStart()
    {
        if (auto ending = copy())
            return *ending == 0;
        alarm(300);
        // Don't draw, because that would take most of the time.
        Gpu::install(nullptr);
        beWellServed();
        try {
            compareWithNewStart();
        } catch (const testing::AssertionException&) {
        }
        std::cout << std::flush;
        _exit(HasFailure());
    }
    // If something has ended during the first comparison, this compares again a while later. No call must fail until
    // then, because nothing would be compared after that.
    bool stillSeesTheSameAfterANewStart()
    {
        if (seesTheSameAfterANewStart())
            return true;
        tell("waits to compare again");
        beWellServed();
        rest(60'000);
        return seesTheSameAfterANewStart();
    }
    void compareWithNewStart()
    {
        settle({View::Lobby, View::Room});
        // The device may have been turned. Start again with its current size.
        device.width = int(Window::the().width());
        device.height = int(Window::the().height());
        auto room = SharedRoomManager::instance;
        // Don't compare contests, free spins and the games at tables, because they continue without the player.
        auto machine = as<ISlotRoomManager>(room);
        if (as<TableRoomManagerBase>(room)
            || (machine && (ContestHelper::isContestActive() || !machine->isMainGameStateIdle())))
            return;
        if (View::currentView() == View::Lobby) {
            // Go to the page of the lobby that a new start shows.
            turn([] { SelvinaLobbyManagerService::instance()->gotoToLobby(LobbyType::Slots, false); });
            wait(1000);
        }
        Look before = look();
        if (_mayKnowLess || BaseMessagePopup::hasOpenModalWindow())
            return;
        tell("compares");
        // The Mirtaz edition has a single room, and starts there. So start the game again instead of entering the room.
        bool entersAgain = room && home == View::Lobby;
        if (entersAgain) {
            enterAgain(room);
        } else {
            startAgain();
            Gpu::install(nullptr);
            wait(100);
        }
        settle({entersAgain ? View::Room : home});
        expectSameLook(before);
    }
    void enterAgain(const Ref<IRoomManager>& room)
    {
        turn([&] { BackToLobbyHelper::enterRoom(room->roomId()); });
        waitUntil("the room to be left", [&] { return SharedRoomManager::instance != room; });
        waitForRoom();
        // Some machines turn an emulated phone. Turn it back.
        resize(device.width, device.height);
    }
    struct Look {
        // What was visible all the time, and what was visible at least once, such as a step of an animation.
        std::set<std::string> always, once;
    };
    Look look()
    {
        Look all{.always = thingsOnScreen()};
        for (int glances = 0; glances < 10; ++glances, wait(600)) {
            auto things = thingsOnScreen();
            std::erase_if(all.always, [&](auto& thing) { return !things.contains(thing); });
            all.once.merge(things);
        }
        return all;
    }
    void expectSameLook(const Look& before)
    {
        Look after = look();
        std::string gone = missingIn(after, before), added = missingIn(before, after);
        EXPECT_TRUE(gone.empty() && added.empty()) << "Afterwards, the player no longer sees:\n"
                                                   << gone << "but now sees:\n"
                                                   << added;
    }
    static std::string missingIn(const Look& look, const Look& other)
    {
        // These bars are only visible while they contain a button. So compare the buttons instead.
        static const std::regex bar("/featureBar_\\w+");
        std::string missing, last;
        for (auto& thing : other.always) {
            // If a thing is missing, don't report the things inside of it, too.
            if (look.once.contains(thing) || std::regex_match(thing, bar)
                || (!last.empty() && thing.starts_with(last + "/")))
                continue;
            last = thing;
            auto isMeant = [&](auto& each) { return std::regex_search(thing, each.thing); };
            if (std::ranges::none_of(kRightDifferences, isMeant))
                missing += "  " + thing + "\n";
        }
        return missing;
    }
    // Returns all things that screen() describes, each with its path, such as "/lobby/topBar/userBalance='5,000'".
    std::set<std::string> thingsOnScreen()
    {
        std::set<std::string> things;
        std::vector<std::string> path{""};
        std::string tree = screen();
        for (size_t at = 0, end; at < tree.size(); at = end + 1) {
            end = tree.find(' ', at);
            if (size_t text = tree.find("='", at); text < end)
                end = tree.find("' ", text + 2) + 1;
            std::string thing = tree.substr(at, end - at);
            if (thing == ")" && path.size() > 1) {
                path.pop_back();
                continue;
            }
            bool isOuter = thing.ends_with("(");
            thing = path.back() + "/" + thing.substr(0, thing.size() - isOuter);
            things.insert(thing);
            if (isOuter)
                path.push_back(thing);
        }
        return things;
    }
    void beWellServed()
    {
        server.behave({{"what", "*"}, {"how", "well"}});
        JourneyHttp::line = {};
    }

    static constexpr const char* kQuestion = "userFacade.getUserBalance";
    Ref<GameSignals> _signals;
    std::set<int> _callsUnderWay;
    // Whether the client has failed to ask for the balance. It asks again after a while.
    bool _isToAskAgain = false;
    // Whether a call was sent since the last check. It may have ended before this check.
    bool _hasCalled = false;
    // Whether the client may know less than the server, for example because a call has failed since the last start.
    bool _mayKnowLess = false;
    double _shownTarget = 0, _calm = 0;
    int _comparisons = 0;

    BlindPlayer blind;
    Ref<View> home = View::Lobby;
    std::mt19937_64 chance{std::getenv("SEED") ? std::stoull(std::getenv("SEED")) : 1};
};

constexpr int kShares = 8;

struct NewStartJourney : RandomPlayer, testing::WithParamInterface<int> {};

TEST_P(NewStartJourney, ShowsTheSameAsBefore)
{
    allowError("");
    prepareForCopies();
    std::vector<std::string> all = scenes(), different;
    for (size_t number = size_t(GetParam()); number < all.size(); number += kShares) {
        SCOPED_TRACE(all[number]);
        launchValues.clear();
        home = View::Lobby;
        begin(all[number]);
        wait(100);
        goHome();
        if (!seesTheSameAfterANewStart())
            different.push_back(all[number]);
    }
    EXPECT_EQ(different, std::vector<std::string>());
}

INSTANTIATE_TEST_SUITE_P(Scenes, NewStartJourney, testing::Range(0, kShares));

TEST_F(RandomPlayer, ReturnsToTheLobbyWithTheServersBalanceAndFreesItsMemory)
{
    allowError("");
    prepareForCopies();
    std::vector<std::string> all = scenes();
    // Skip the scenes with a test player, who can break the game on purpose.
    std::erase_if(all, [](auto& name) { return name == "tester" || name == "deployments"; });
    std::string scene = oneOf(all);
    device = oneOf(kDevices);
    begin(scene);
    wait(100);
    for (int actions = runLength(150); actions > 0 && !HasFailure(); --actions) {
        act();
        if (!_mayKnowLess && below(40) == 0)
            EXPECT_TRUE(stillSeesTheSameAfterANewStart());
    }
    RecordProperty("Questions for the balance", server.timesAsked(kQuestion));
    RecordProperty("Comparisons of the balance", _comparisons);
    beWellServed();
    goHome();
    waitUntilAtRest();
    if (home == View::Lobby)
        expectNothingLeftBehind();
}
