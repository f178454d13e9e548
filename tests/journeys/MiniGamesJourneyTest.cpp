// Plays each kind of mini-game in every way in which it can appear. It must always end, and pay its prize once.

#include "tests/journeys/MiniGameJourney.h"

#include "ApplicationRestartHelper.h"
#include "GameSignals.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/StageHelper.h"
#include "common/sound/GameSoundMixer.h"
#include "common/utils/ScriptingUtils.h"
#include "data/promotion/RewardPayloads.h"
#include "gpu/RaraPakAvailabilityTask.h"
#include "pm/XpPromotionPm.h"
#include "pm/shop/ShopPm.h"
#include "sample/server/handlers/Scheduled.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/RaraPak.h"
#include "starpak/definition/starscript/ClassInitializer.h"
#include "starpak/definition/starscript/RaraUtils.h"
#include "starpak/definition/starscript/clazz/SvmClass.h"
#include "starpak/ui/RaraClip.h"
#include "tests/client/starpak/SamplePackage.h"
#include "ui/lobby/BackToLobbyHelper.h"
#include "ui/minigame/AbstractMiniGameTask.h"
#include "ui/minigame/MiniGamePopup.h"

using sample::Json;
using Names = MiniGameJourney::Names;

// Returns the names, and those of numbered things, such as "box0/button" and "box1/button".
static Names numbered(Names names, const std::string& prefix, int count, const std::string& part = "")
{
    // The numbered names go behind the given ones. Since playUntil taps the first name that can be
    // tapped, a given button such as "collectButton" takes precedence over the cards or boxes.
    for (int i = 0; i < count; ++i)
        names.push_back(prefix + std::to_string(i) + part);
    return names;
}

// The rows of kKinds fill these fields by position. Put a new field at the end and give it a
// default, or the values of the existing rows shift into the wrong fields.
struct Kind {
    // The name of the kind on the sample server.
    std::string name;
    // The linkage name of its main clip, or "" if it has none.
    std::string view;
    // What the player taps. The first of these things that can be tapped is chosen.
    Names touches = {"collectButton"};
    // What the server is asked for whenever this kind is awarded through its row. The award of the
    // fixture lays the wishes of a test over these, while awardOnView sends them as they are.
    Json wishes = Json::object();
    // Whether the wish "prize" makes the game win another game, which then has to be claimed.
    bool winsGames = false;
    // Whether the game pays coins if its view type is NoArt. Otherwise, those who have awarded the game have to do
    // that.
    bool paysWithoutArt = true;
    // Another call that the game makes, and that may fail.
    std::string claim = "";
};

// Ten names: "collectButton", then "symbol0/cover" to "symbol8/cover". Both lists must stay above
// kKinds, because its rows copy them while the static objects of this file are initialized from
// top to bottom.
static const Names kCard = numbered({"collectButton"}, "symbol", 9, "/cover");
static const Names kBoxes = numbered({"endPanel/claimButton"}, "box", 8, "/button");

// Add a row for each new kind. The kind that leaves the lobby must be the last one.
static const Kind kKinds[] = {
    {"CurrencyAward", "com.orvanta.currency.CurrencyAwardMiniGame"},
    {"InstantPayout", "$com.orvanta.minigame.InstantPayoutPopup", {"collectButton", "_playIntroductionButton"},
        Json::object(), true},
    {"PrizeWheel", "com.orvanta.minigame.prizewheel.PrizeWheelMiniGamePopup", {"collectButton", "spinButton"},
        {{"spins", 1}, {"slices", {1}}}, true, false},
    {"ScratcherFirstMatch", "ScratcherPopup", kCard, Json::object(), true, false},
    {"ScratcherScratchAll", "ScratcherPopup", {"collectButton", "scratchAllButton"}, Json::object(), true, false},
    {"PickAndWin", "com.orvanta.slot.pickandwin.WinPopup", kBoxes, Json::object(), true, false},
    {"Trivia", "MiniGame_TriviaPopup",
        {"endPanelCollectButton", "startButton", "endPanelBetterLuckButton", "answerBox0/button"}, Json::object(),
        false, true, "triviaFacade.processQuestionAnswered"},
    {"FlyingPrizes", "com.orvanta.minigame.FlyingPrizesMiniGamePopup",
        {"endPanel/claimButton", "startButton", "launchingAreas/button"}, {{"seconds", 3}}, false, true,
        "flyingPrizesFacade.claimPrizesMessage"},
    {"Clicker", "com.orvanta.minigames.ClickerMiniGame", {"collectButton", "clickerButton"}, {{"seconds", 3}}, false,
        true, "miniGameFacade.completeClickerMiniGame"},
    {"TimeProgressiveJackpot", "com.orvanta.timeProgressiveJackpot.JackpotWinView"},
    {"FireJackpotReward", ""},
    {"DailyBonus", ""},
    {"DoubleXp", "com.orvanta.minigame.DoubleXpPopup"},
    {"VipBoost", "com.orvanta.minigame.VipBoostPopup"},
    {"TurboBonus", "com.orvanta.minigame.TurboBonusPopup"},
    {"AllSlotsOpen", "com.orvanta.minigame.AllSlotsOpenPopup"},
    {"RewardClub", "com.orvanta.minigame.RewardClubPopup"},
    {"ShopCoupon", "com.orvanta.minigame.ShopCouponPopup"},
    {"CashBack", "com.orvanta.minigame.CashBackPopup"},
    {"Julius", ""},
    {"Popup", "", {"closeButton"}},
    {"FeatureBar", "com.orvanta.miniGame.FeatureBarMiniGame", {"sheet/claimButton"}},
    {"InboxDelivery", "$com.orvanta.minigame.InboxDeliveryPopup"},
    {"PrizeQuestMoves", "com.orvanta.minigame.prizeQuest.PrizeQuestMovesMiniGamePopup"},
    {"LotteryTicket", "com.orvanta.minigame.lotteryTicket.LotteryTicketPopup"},
    {"PlayKeno", "com.orvanta.lottery.RaffleView", {"collectButton", "skipButton"}},
    {"AceTournament", "com.orvanta.minigame.AceTournamentPopup", {"collectButton"}, {{"opens", false}}},
    {"HiddenObjects", ""},
    {"MirtazRewards", "General_Mirtaz_Mini_Game"},
    {"MirtazChest", "Mirtaz_Chest_Mini_Game", {"nextButton"}},
    {"BuddyUnlock", "Buddy_Unlock_Mini_Game"},
    {"LastActionAward", "com.orvanta.currency.LastActionAwardMiniGame"},
    {"PiggyBankBreak", "com.orvanta.piggyBank.PiggyBankMiniGamePopup", {"savings/closeButton"}},
    {"StickerPack", "com.orvanta.minigame.stickerAlbum.StickerAlbumAwardMiniGamePopup"},
    {"BattleBonus", "com.orvanta.minigame.BattleBonusMiniGamePopup", {"collectButton", "startButton", "hitButton"},
        {{"wins", false}}},
    {"BuddyStrike", "Buddy_Strike_Mini_Game", {"collectWinPrizeButton", "selectButton"}, Json::object(), false, true,
        "buddyStrikeFacade.attemptBuddyStrike"},
    {"Snag", "Snag_MiniGame", numbered({"collectButton"}, "hole", 4, "/holeButton")},
    {"PiggyBankRaid", "PiggyBank_Raid_MiniGame", {"collectButton", "stopButton"}, Json::object(), false, true,
        "miniGameFacade.claimPiggyBankRaid"},
    {"FreeSpins", "$com.orvanta.minigame.FreeSpinsPopup", {"playButton"}},
};

// A test awards a game in one of two ways. award() goes through the factory, which chooses a
// popup, a clip on the stage or no art by the record. awardOnView() creates the task itself and
// hands it a clip. Both reset `endings` by way of run(), so expectSettled() judges only the game
// that was started last.
struct MiniGames : MiniGameJourney {
    // The call that claims a game won inside another game. It differs from Kind::claim, which is a
    // call of the outer game itself.
    static constexpr const char* kClaim = "miniGameFacade.claimMiniGameSession";

    void SetUp() override
    {
        // Popups are largest on desktops.
        device = kDesktop;
        start();
        waitForLobby();
    }
    // This overload hides the one of the base class, so tests that pass the name of a kind have to
    // write MiniGameJourney::award. Those calls skip the wishes of the row, too.
    Json award(const Kind& kind, const Json& more)
    {
        Json wishes = kind.wishes;
        // Keys in `more` win over those of the row, and the row itself stays unchanged because
        // `wishes` is a copy. PrizeWheel with {"featureViewType": "NoArt"} still asks for one spin
        // and the slices {1}.
        wishes.update(more);
        return MiniGameJourney::award(kind.name, wishes);
    }
    // Plays the game to its end. `more` are further buttons to tap, such as those of error popups.
    void playThrough(const Kind& kind, Names more = {})
    {
        // The further buttons come first. With {"cancelButton", "closeButton"}, the PrizeWheel is
        // played by trying cancelButton, closeButton, collectButton and spinButton in this order,
        // so an error popup is dismissed before the game is tapped again.
        more.insert(more.end(), kind.touches.begin(), kind.touches.end());
        playToTheEnd(more);
    }
    // The name must be that of a row, because the result of the search is dereferenced without a
    // check. The reference leads into the constant table, so a test that needs other wishes or
    // touches makes a copy first.
    static const Kind& kindNamed(const std::string& name) { return *std::ranges::find(kKinds, name, &Kind::name); }
    // Plays the game on a clip on the stage. By default, this is the game's own clip.
    Ref<RaraClip> awardOnView(const Kind& kind, Ref<RaraClip> view = nullptr, const Names& withoutLabels = {})
    {
        // This path takes the record straight from the sample server. It bypasses AnswerSpoiler
        // and the factory's choice between a popup and a task.
        auto record = read(sample::awardMiniGame(game, kind.name, kind.wishes));
        if (!view)
            view = putOnStage(record->pakUrls()->first(), kind.view);
        // The labels vanish from the clip's definition, and they must be gone before the task gets
        // the view. A game that looks for "#ShowEndPanel" then doesn't find it, which is how tests
        // simulate art without an end panel.
        for (auto& label : withoutLabels)
            view->definition()->frameLabels->remove(label);
        // The task needs its view before the executor runs it. run() listens to the executor, not
        // to the task, so `endings` counts what a caller of the executor would see.
        turn([&] {
            auto task = MiniGameTaskFactory::createMiniGameTask("Journey", record);
            task->setMainView(view);
            run(make<MiniGameExecutor>(task, true));
        });
        // The caller gets the clip because it stays on the stage when the game is over. Tests that
        // go on with another game remove it themselves.
        return view;
    }
    // Loads the package, waits for it, and puts a new clip from it into the middle of the popup
    // layer. The clip stays there until somebody removes it.
    Ref<RaraClip> putOnStage(Text package, const std::string& linkageName)
    {
        bool isLoaded = false;
        turn([&] {
            auto loading = make<RaraPakAvailabilityTask>(package, AvailabilityLevel::GPU);
            // The listener writes to a local variable through a pointer. That works because this
            // function waits below for the flag, and so the variable still exists when the signal
            // arrives.
            loading->getCompleteSignal()->addOnce(loading, [flag = &isLoaded] { *flag = true; });
            loading->execute();
        });
        // The library is looked up by the package right after this, so the loading has to be
        // complete by then.
        waitUntil("the package", [&] { return isLoaded; });
        auto clip = RaraPakLibrary::getLibrary(package)->createRaraClipInstance(linkageName);
        clip->setX(StageHelper::virtualStageWidth() / 2.);
        clip->setY(StageHelper::virtualStageHeight() / 2.);
        // Make the clip so small that upright games fit, too.
        clip->setScaleX(0.5);
        clip->setScaleY(0.5);
        turn([&] { StageHelper::addChild(clip, StageLayer::Popup); });
        return clip;
    }
    // expectSettled compares the balances at once, without waiting. If a game leaves the payment
    // to others, the client lags behind the server, and a test has to call this before
    // expectSettled.
    void takeServersBalance()
    {
        turn([] { UserPm::instance->updateUserBalanceFromServer(); });
        // The top bar may show the balance later, because it waits until no popup is open.
        waitUntil("the server's balance", [&] { return UserPm::instance->userBalanceModel() == game.balance(); });
    }
    // False while a mini-game has replaced the sounds of the main game. It is static so that
    // waitUntil can take it directly as its condition.
    static bool areGameSoundsOn() { return GameSoundMixer::instance()->currentState() == GameSoundsState::Play; }
};

TEST_F(MiniGames, EveryKindCanBePlayedInAPopup)
{
    // All kinds run one after another in the same session. Whatever a game leaves behind, such as
    // an open popup or silenced sounds, would therefore disturb the next one, so each pass ends
    // with checks that nothing is left.
    for (auto& kind : kKinds) {
        SCOPED_TRACE(kind.name);
        award(kind, {{"featureViewType", "PakPopup"}});
        wait(1200);
        picture("mini-game " + kind.name);
        playThrough(kind);
        expectSettled();
        EXPECT_TRUE(areGameSoundsOn());
    }
}

TEST_F(MiniGames, APrizeCountsOnceIfATablePaysMeanwhile)
{
    for (auto* name : {"CurrencyAward", "DailyBonus"}) {
        // Each name begins with a new start, because the pass before it has ended inside the room.
        start();
        waitForLobby();
        enter("Nevada");
        award(kindNamed(name), {{"featureViewType", "PakPopup"}});
        // The popup stays open for 35 seconds, so that the table has time to pay while the prize
        // is still pending.
        wait(35'000);
        playThrough(kindNamed(name));
        wait(1500);
        // This compares the number that the player sees, not only the model. If the server went
        // from 1000 to 1070 by a prize of 50 and a table win of 20, then 1120 would mean that the
        // prize was added twice, and 1050 that the win was lost.
        EXPECT_EQ(shownBalance(), game.balance()) << name;
    }
}

TEST_F(MiniGames, ADailyBonusWithoutAPlaceOnTheStageIsPaid)
{
    allowError("Could not find Mini Game");
    // Taken before the award, so that the comparison below proves that a prize has reached the
    // server's balance. The second comparison proves that the client shows it, too.
    double before = game.balance();
    award(kindNamed("DailyBonus"), {{"featureViewType", "OnStageHolder"}, {"onStageViewId", "missing"}});
    wait(2000);
    EXPECT_GT(game.balance(), before);
    EXPECT_EQ(shownBalance(), game.balance());
}

TEST_F(MiniGames, EveryKindCanBePlayedInAClipOnTheStage)
{
    // One holder serves all kinds. The wait for exactly one child only works if the game before
    // has emptied the holder, which the end of each pass checks.
    auto holder = putOnStage(sample::miniGamePackage("Holder"), "com.orvanta.minigame.Holder");
    for (auto& kind : kKinds) {
        SCOPED_TRACE(kind.name);
        award(kind, {{"featureViewType", "OnStageHolder"}, {"onStageViewId", "holder"}});
        // A kind without a main clip puts nothing into the holder that could be waited for.
        if (!kind.view.empty())
            waitUntil("the game's clip in its holder", [&] { return holder->numChildren() == 1; });
        playThrough(kind);
        expectSettled();
        EXPECT_EQ(holder->numChildren(), 0);
    }
}

TEST_F(MiniGames, EveryKindCanBePlayedWithItsOwnClipOnTheStage)
{
    for (auto& kind : kKinds) {
        if (kind.view.empty())
            continue;
        SCOPED_TRACE(kind.name);
        auto view = awardOnView(kind);
        playThrough(kind);
        // The test has put this clip on the stage, so it also has to take it away. Otherwise the
        // clips of all kinds would pile up, and buttons of an old one might be found in the next
        // pass.
        turn([&] { view->removeFromParent(); });
        expectSettled();
    }
}

TEST_F(MiniGames, EveryKindEndsAndPaysWithAnEmptyClip)
{
    allowError("");
    allowError("but found null");
    for (auto& kind : kKinds) {
        if (kind.view.empty())
            continue;
        SCOPED_TRACE(kind.name);
        // An empty clip has none of the labels, buttons or children that a game looks for, so the
        // game must get to its end without them.
        auto view = GuiUtils::empty();
        turn([&] { StageHelper::addChild(view, StageLayer::Popup); });
        awardOnView(kind, view);
        // The braces pass an empty list, not the default with "collectButton". Nothing is tapped
        // then: playUntil just waits in steps of 200 ms until the game has ended by itself.
        playToTheEnd({});
        turn([&] { view->removeFromParent(); });
        // Error popups may be open by now, and expectSettled demands that none is.
        closePopups();
        // This game pays for what its art shows, so the server's balance may differ.
        if (kind.name == "LastActionAward")
            takeServersBalance();
        expectSettled();
    }
}

TEST_F(MiniGames, AGameWithoutAnEndPanelPays)
{
    for (auto* name : {"PrizeWheel", "ScratcherFirstMatch", "ScratcherScratchAll", "PickAndWin", "BattleBonus"}) {
        SCOPED_TRACE(name);
        double before = game.balance();
        // Without these two labels, the game can show neither its win nor its end panel. It has to
        // pay and complete anyway.
        auto view = awardOnView(kindNamed(name), nullptr, {"#Win", "#ShowEndPanel"});
        Names touches = kindNamed(name).touches;
        // Leave out the first button, which belongs to the end panel.
        touches.erase(touches.begin());
        playToTheEnd(touches);
        turn([&] { view->removeFromParent(); });
        expectSettled();
        EXPECT_GT(game.balance(), before);
    }
    // If the game has no end panel, the player can't play a mini-game that was won in it. But its prize is paid.
    double before = game.balance();
    // This is a copy of the row, because awardOnView takes no further wishes. The prize is added
    // to the copy, next to the wish for three seconds.
    auto flying = kindNamed("FlyingPrizes");
    flying.wishes["prize"] = "CurrencyAward";
    auto view = awardOnView(flying, nullptr, {"#ShowEndPanel"});
    playToTheEnd({"startButton"});
    wait(500);
    expectSettled();
    EXPECT_GT(game.balance(), before);
}

TEST_F(MiniGames, AGameThatContinuesWithoutAPopupReleasesItsView)
{
    auto flying = kindNamed("FlyingPrizes");
    flying.wishes["mode"] = "FlyingHiddenObjects";
    auto view = awardOnView(flying);
    // The game completes while awardOnView starts it, before anything is tapped. What follows goes
    // on without a popup, and so the sounds of the main game return only later, as the next steps
    // check.
    EXPECT_EQ(endings, 1);
    wait(2000);
    EXPECT_FALSE(areGameSoundsOn());
    waitUntil("the sounds of the main game", areGameSoundsOn);
    turn([&] { view->removeFromParent(); });
    expectSettled();
}

TEST_F(MiniGames, AGameInsideOfAnotherDoesNotChangeTheSounds)
{
    // The boxes contain a wheel with its own wishes. The wheel is started by the outer game and
    // not by run(), so `endings` says nothing about it.
    MiniGameJourney::award("PickAndWin", {{"prize", "PrizeWheel"}, {"prizeWishes", {{"spins", 1}, {"slices", {0}}}}});
    playUntil("the wheel", kBoxes, [&] { return canTap("spinButton"); });
    // The log tells when the inner game is over, because `endings` counts only the outer one.
    playUntil("the end of the prize wheel", {"spinButton", "collectButton"},
        [&] { return logged("Mini Game 'PrizeWheel' Completed") == 1; });
    wait(1500);
    // The boxes are back, and they still own the sounds. If the end of the wheel turned on the
    // sounds of the main game, they would play over the rest of the outer game.
    EXPECT_TRUE(sees("boxesPanel"));
    EXPECT_FALSE(areGameSoundsOn());
    playThrough(kindNamed("PickAndWin"));
    expectSettled();
    EXPECT_TRUE(areGameSoundsOn());
}

TEST_F(MiniGames, TurningTheDeviceChangesTheLayoutOfAGame)
{
    MiniGameJourney::award("ScratcherFirstMatch");
    // One card is opened first, so that the layout changes in the middle of a game.
    tap("symbol4/cover");
    // The list is built before the first turn, so its sizes don't depend on whether turnDevice()
    // changes `device`. On a screen of 1600 by 900, the last card must first end within 900 by
    // 1600, and after the second turn within 1600 by 900.
    for (auto [way, width, height] :
        {std::tuple{"upright", device.height, device.width}, {"lying", device.width, device.height}}) {
        turnDevice();
        wait(500);
        picture(std::string("a scratch card that was turned, ") + way);
        Rectangle last = boundsOf(find("symbol8"));
        EXPECT_LT(last.right(), width) << way;
        EXPECT_LT(last.bottom(), height) << way;
    }
    playThrough(kindNamed("ScratcherFirstMatch"));
    expectSettled();
}

TEST_F(MiniGames, AGameThatCannotStartPaysAndItsCallerContinues)
{
    allowError("");
    auto leaveNoView = [](Ref<AspectJoinPoint> point) { point->setReplacedData(nullptr); };
    // The aspect replaces the view that the task creates by null. The game then has nothing to
    // show or tap, so it must end with an empty list of touches.
    ScriptingUtils::registerAspect("AbstractMiniGameTask.createMiniGameView", {UserPm::instance, leaveNoView});
    MiniGameJourney::award("CurrencyAward");
    playToTheEnd({});
    closePopups();
    expectSettled();
}

TEST_F(MiniGames, AScriptThatFailsDuringAGameEndsTheGame)
{
    allowError("It has failed");
    for (auto [name, hook] : {std::pair{"Trivia", "TriviaMiniGameTask.prepareQuestionAnsweredRequest"},
             {"Clicker", "ClickerMiniGameTask.onGameOverCompleted"},
             {"ScratcherScratchAll", "ScratcherMiniGameTask.onScratcherComplete"},
             {"PickAndWin", "PickAndWinMiniGameTask.finishPickAndWinTask.before.execute"},
             {"PiggyBankRaid", "PiggyBankRaidMiniGameTask.onWinSequenceReady"},
             {"Snag", "PiggyBankRaidMiniGameTask.onWinCompleted"},
             {"StickerPack", "StickerAlbumMiniGameTask.onOutroductionComplete.before"}}) {
        SCOPED_TRACE(hook);
        // The script throws at a point where the game is already running. The game still has to
        // complete once and leave the client with the server's balance.
        turn([&] { ScriptingUtils::registerAspect(hook, {UserPm::instance, [] { throw Error("It has failed"); }}); });
        award(kindNamed(name), Json::object());
        playThrough(kindNamed(name));
        expectSettled();
        // Hooks outlive the game. Without this, the error would be thrown again in a later pass
        // that reaches the same hook.
        ScriptingUtils::getAspectSignal(hook)->removeAll();
    }
}

TEST_F(MiniGames, ARecordThatCannotBeShownEnds)
{
    expectError("Too late");
    MiniGameJourney::award("BuddyUnlock", {{"error", "Too late"}});
    playToTheEnd({"closeButton"});
    closePopups();
    expectSettled();

    for (auto* viewType : {"PakPopup", "NoArt"}) {
        // This record is made by hand and played directly, so no game is awarded on the server for
        // it.
        play(sample::wire("fPKC",
            {{"featureViewType", viewType}, {"pakUrl", sample::miniGamePackage("LastActionAward")},
                {"actionType", "Sneeze"}}));
        playToTheEnd({});
        expectSettled();
    }
}

TEST_F(MiniGames, EveryKindEndsWithoutArt)
{
    for (auto& kind : kKinds) {
        SCOPED_TRACE(kind.name);
        // Read before the award, so this is the balance without the prize.
        double before = game.balance();
        award(kind, {{"featureViewType", "NoArt"}});
        playThrough(kind);
        if (!kind.paysWithoutArt) {
            // This has to be checked before takeServersBalance, which brings the prize to the
            // client. A game that added its prize here as well would pay twice once its caller
            // does so, too.
            EXPECT_EQ(UserPm::instance->userBalanceModel(), before);
            takeServersBalance();
        }
        expectSettled();
    }
}

TEST_F(MiniGames, EveryKindPaysThoughItsPackageIsMissing)
{
    allowError("");
    for (auto& kind : kKinds) {
        SCOPED_TRACE(kind.name);
        // The address replaces the one of the real package, so loading fails although the record
        // is otherwise complete.
        award(kind, {{"featureViewType", "PakPopup"}, {"pakUrl", "gpu/core/minigames/missing.starpak"}});
        playThrough(kind, {"cancelButton", "closeButton"});
        closePopups();
        expectSettled();
    }
}

TEST_F(MiniGames, AWonGameIsPlayedNextUnlessItCannotBeClaimed)
{
    allowError("");
    for (auto& kind : kKinds) {
        SCOPED_TRACE(kind.name);
        // Let the server refuse the claim. Then let it pay the claim, but lose its answers.
        for (auto [how, times] : {std::pair{"error", 1}, {"lost", 2}})
            if (!kind.claim.empty()) {
                // "lost" applies to two calls, so a call that is repeated once gets no answer
                // either. The client then has to find the paid balance in another way than from
                // the answer.
                server.behave({{"what", kind.claim}, {"how", how}, {"times", times}});
                award(kind, Json::object());
                playThrough(kind, {"closeButton"});
                closePopups();
                wait(500);
                expectSettled();
            }
        // The rest is about games that win another game, and about the call kClaim instead of the
        // kind's own one.
        if (!kind.winsGames)
            continue;
        for (auto [viewType, fails] :
            {std::pair{"PakPopup", false}, {"PakPopup", true}, {"NoArt", false}, {"NoArt", true}}) {
            SCOPED_TRACE(std::string(viewType) + (fails ? ", refused" : ""));
            if (fails)
                server.behave({{"what", kClaim}, {"how", "error"}});
            // Both numbers grow over the whole session, so only the difference to the values
            // before this game counts.
            int claims = server.timesAsked(kClaim), awards = logged("Mini Game 'CurrencyAward' Completed");
            award(kind, {{"featureViewType", viewType}, {"prize", "CurrencyAward"}});
            // "collectButton" is added for the won CurrencyAward, since the touches of the outer
            // game may not contain it. PickAndWin, for example, collects with
            // "endPanel/claimButton".
            playThrough(kind, {"closeButton", "collectButton"});
            // Exactly one more call, even if the server refuses it: a refused claim must not be
            // repeated.
            EXPECT_EQ(server.timesAsked(kClaim), claims + 1);
            // `!fails` counts as 1 or 0. If 3 awards were logged before, there must be 4 after a
            // granted claim, and still 3 after a refused one.
            EXPECT_EQ(logged("Mini Game 'CurrencyAward' Completed"), awards + !fails);
            if (fails)
                closePopups();
            // `viewType` is a C string. The conversion makes this a comparison of the text and not
            // of pointers.
            if (!kind.paysWithoutArt && viewType == std::string("NoArt"))
                takeServersBalance();
            expectSettled();
        }
        // The server pays the claim, but its answers are lost.
        server.behave({{"what", kClaim}, {"how", "lost"}, {"times", 2}});
        award(kind, {{"prize", "CurrencyAward"}});
        playThrough(kind, {"closeButton"});
        closePopups();
        wait(500);
        expectSettled();
    }
}

TEST_F(MiniGames, ClosingAGameMidwayPaysItsPrize)
{
    for (auto& kind : kKinds) {
        if (kind.view.empty())
            continue;
        SCOPED_TRACE(kind.name);
        award(kind, Json::object());
        waitUntil("the popup of the mini-game", BaseMessagePopup::hasOpenModalWindow);
        wait(2200);
        // The second touch is the one that plays the game, such as "spinButton" of the PrizeWheel,
        // so the game is closed in the middle of its action. Kinds with a single touch are closed
        // as they are, and so are those whose button can't be tapped yet.
        if (auto place = kind.touches.size() > 1 ? placeToTap(kind.touches[1]) : std::nullopt)
            tapAt(*place);
        wait(300);
        // The reference is weak, so the test itself doesn't keep the task alive. The task must be
        // gone at the end, or each closed game would leave its objects in memory.
        Weak<Object> task(
            as<MiniGamePopup>(BaseMessagePopup::getOpenedModalWindows()->last())->miniGameTask().object());
        // This closes the popup from outside, without a tap on a button of the game. expectSettled
        // then demands that the game has still completed exactly once.
        turn([] { GameSignals::instance->hidePopupsRequest->dispatch(); });
        wait(3000);
        expectSettled();
        EXPECT_TRUE(areGameSoundsOn());
        livingObjects();
        EXPECT_FALSE(task.get());
    }
}

TEST_F(MiniGames, ClosingAGameMidwayAddsAllPrizesThatTheServerHasPaid)
{
    // The pause of five seconds leaves time for claims that are sent or answered only after the
    // popup has closed.
    auto closeAndSettle = [&] {
        turn([] { GameSignals::instance->hidePopupsRequest->dispatch(); });
        wait(5000);
        expectSettled();
    };
    // The player closes games before they have shown a prize that is already paid, such as the game in a chest.
    MiniGameJourney::award("MirtazChest", {{"prize", "CurrencyAward"}});
    waitFor("nextButton");
    closeAndSettle();
    MiniGameJourney::award("BattleBonus", {{"wins", true}});
    tap("startButton");
    closeAndSettle();
    MiniGameJourney::award("BuddyStrike", {{"outcome", "hit"}, {"prize", "CurrencyAward"}});
    // This stops as soon as the prize could be collected, but doesn't collect it.
    // "collectWinPrizeButton" is left out of the touches for this reason.
    playUntil("the hit", {"selectButton"}, [&] { return canTap("collectWinPrizeButton"); });
    closeAndSettle();

    // The game has won another game, which hasn't been claimed yet.
    for (auto& kind : kKinds)
        if (kind.winsGames) {
            SCOPED_TRACE(kind.name);
            double before = game.balance();
            award(kind, {{"prize", "CurrencyAward"}});
            waitUntil("the popup of the mini-game", BaseMessagePopup::hasOpenModalWindow);
            wait(1500);
            closeAndSettle();
            EXPECT_GT(game.balance(), before);
        }

    // The game has won two other games. The player closes it when only the first one has been claimed.
    Json record = sample::awardMiniGame(game, "InstantPayout", {{"prize", "CurrencyAward"}});
    // A second won game is added to the record by hand. MiniGameJourney::award would start the
    // game at once, so the record is fetched and played in separate steps.
    record["prizedMiniGameSessionDatas"].push_back(sample::prizedSession(game, "CurrencyAward"));
    int claimed = server.timesAsked(kClaim);
    play(record);
    playUntil(
        "the first claim", kindNamed("InstantPayout").touches, [&] { return server.timesAsked(kClaim) > claimed; });
    wait(1000);
    closeAndSettle();
    // One claim was made while playing, and closing must bring the other. If 7 claims were counted
    // before, there must be 9: with 8 a prize is lost, and with 10 one was claimed twice.
    EXPECT_EQ(server.timesAsked(kClaim), claimed + 2);

    // The player closes the game before the answer to its claim has arrived.
    for (auto* name : {"BuddyStrike", "PiggyBankRaid"}) {
        SCOPED_TRACE(name);
        auto& kind = kindNamed(name);
        double before = game.balance();
        // The answer takes three seconds, less than the five that closeAndSettle waits. So it
        // arrives after the popup has closed but before the balances are compared.
        server.behave({{"what", kind.claim}, {"how", "late"}, {"ms", 3000}});
        int claims = server.timesAsked(kind.claim);
        award(kind, {{"outcome", "hit"}});
        playUntil("the claim", kind.touches, [&] { return server.timesAsked(kind.claim) > claims; });
        closeAndSettle();
        EXPECT_GT(game.balance(), before);
    }
}

TEST_F(MiniGames, LeavingTheRoomOrRestartingEndsAGameInsideOfAnother)
{
    const Json wishes = {{"prize", "PrizeWheel"}, {"prizeWishes", {{"spins", 1}, {"slices", {0}}}}};
    // Leaves a wheel spinning inside an unfinished game of boxes, so that two games are open at
    // once when the room or the app goes away.
    auto spinInsideTheBoxes = [&] {
        MiniGameJourney::award("PickAndWin", wishes);
        playUntil("the wheel", kBoxes, [&] { return canTap("spinButton"); });
        tap("spinButton");
        wait(800);
        EXPECT_FALSE(areGameSoundsOn());
    };
    // The comma operator waits first and counts then, so the sounds of the start have had time to
    // end. Later counts must return to this number, or a sound of a game is still running.
    int lobbySounds = (wait(3000), soundsPlaying());
    enter("Fish");
    spinInsideTheBoxes();
    turn([] { BackToLobbyHelper::goBackWithDefaultTask(); });
    waitForLobby();
    wait(8000);
    // Leaving the room counts as an end: the outer game completes once, and its popups are closed.
    expectSettled();
    EXPECT_FALSE(sees("prizeWheel") || sees("boxesPanel"));
    EXPECT_TRUE(areGameSoundsOn());
    EXPECT_EQ(soundsPlaying(), lobbySounds);

    spinInsideTheBoxes();
    Weak<Object> task(as<MiniGamePopup>(BaseMessagePopup::getOpenedModalWindows()->last())->miniGameTask().object());
    // This game is shown in a popup of another kind.
    MiniGameJourney::award("FireJackpotReward");
    wait(1000);
    turn([] { ApplicationRestartHelper::requestRestart("test"); });
    waitForLobby();
    wait(8000);
    // Starting the last game has set this to 0, and the listeners of both games count here. So
    // neither caller has continued after the restart. That is also why expectSettled, which
    // demands one ending, isn't used.
    EXPECT_EQ(endings, 0);
    EXPECT_EQ(shownBalance(), game.balance());
    EXPECT_TRUE(areGameSoundsOn());
    EXPECT_EQ(soundsPlaying(), lobbySounds);
    livingObjects();
    EXPECT_FALSE(task.get());
}

TEST_F(MiniGames, EverythingThatFollowsAGameHappensBeforeTheCallerContinues)
{
    // The expected order is the scratch card, the game won in it, the sale popup, and only then
    // the completion. Each step below checks that the one before has left the screen.
    MiniGameJourney::award("ScratcherScratchAll",
        {{"prize", "CurrencyAward"},
            {"postMiniGameDynamicAsset", sample::scheduled("406", 1, "SalePopup", "shop/sale")}});
    tap("scratchAllButton");
    tap("endPanel/collectButton");
    waitFor("jackpotArt");
    EXPECT_FALSE(sees("symbolsContainer"));
    tap("collectButton");
    waitFor("closeButton");
    EXPECT_FALSE(sees("jackpotArt"));
    // The sale popup is still open, so the caller must not have continued yet.
    EXPECT_EQ(endings, 0);
    playToTheEnd({"closeButton"});
    expectSettled();

    // The shop contains the offers of this popup, even if the game is played without art.
    MiniGameJourney::award("CurrencyAward",
        {{"featureViewType", "NoArt"},
            {"postMiniGameProductOffers", Json::array({sample::wire("334", {{"id", 9001}})})}});
    EXPECT_TRUE(ShopPm::instance->getProductOffer(9001));
}

TEST_F(MiniGames, TheFactoryFindsAViewByItsLabelAndIgnoresUnknownGames)
{
    const Json onView = {{"featureViewType", "OnStageView"}, {"onStageViewId", "award"}};
    auto view = putOnStage(sample::miniGamePackage("CurrencyAward"), "com.orvanta.currency.CurrencyAwardMiniGame");
    // With this property, the game plays on a copy and leaves the original clip untouched for
    // further games.
    view->putClientProperty("clone_on_parent", true);
    MiniGameJourney::award("CurrencyAward", onView);
    // The copy is expected directly above the original, as the next child of the same parent.
    auto copy = view->parent()->getChildAt(view->parent()->getChildIndex(view) + 1);
    EXPECT_EQ(as<RaraClip>(copy)->definition(), view->definition());
    playToTheEnd();
    expectSettled();
    // The original still stands on its first frame, and the copy has left the stage.
    EXPECT_EQ(view->currentFrame(), 0);
    EXPECT_FALSE(copy->stage());

    // The view is removed while the game uses it. The next game can't find it then.
    view->removeClientProperty("clone_on_parent");
    // Without the property, the game uses the clip itself. Removing that clip in the middle of the
    // game must end the game and pay it.
    MiniGameJourney::award("CurrencyAward", onView);
    waitFor("collectButton");
    turn([&] { view->removeFromParent(); });
    wait(100);
    expectSettled();
    expectError("Could not find Mini Game for @OnStageView=award");
    MiniGameJourney::award("CurrencyAward", onView);
    closePopups();
    expectSettled();

    for (auto* withoutKind : {"272", "C6Nu"}) {
        play(sample::wire(withoutKind, {{"featureViewType", "PakPopup"}}));
        // There is nothing to play in these records, so the caller must continue at once. No wait
        // or tap comes before this check.
        EXPECT_EQ(endings, 1);
    }
    // The error names null and not "Hologram", because a view type that the client doesn't know is
    // read as null.
    expectError("Unknown FeatureViewType: null");
    MiniGameJourney::award("CurrencyAward", {{"featureViewType", "Hologram"}});
    EXPECT_EQ(UserPm::instance->userBalanceModel(), game.balance());
    closePopups();
}

TEST_F(MiniGames, AClosedGameIsPaidBeforeTheNextScreenAsksForTheBalance)
{
    MiniGameJourney::award("CurrencyAward");
    waitFor("collectButton");
    // Both steps happen in the same turn, and the closing comes first. The request for the balance
    // therefore follows without a pause in which the closed game could settle.
    turn([] {
        GameSignals::instance->hidePopupsRequest->dispatch();
        UserPm::instance->updateUserBalanceFromServer();
    });
    wait(1000);
    expectSettled();
}

TEST_F(MiniGames, ABalanceFromTheServerDuringAGameContainsItsPrize)
{
    MiniGameJourney::award("CurrencyAward");
    waitFor("collectButton");
    // The server's balance already contains the prize at this time. If it went from 1000 to 1050
    // with the award, the client now has 1050, and collecting must leave it there instead of
    // making it 1100.
    takeServersBalance();
    playToTheEnd();
    wait(500);
    expectSettled();
}

TEST_F(MiniGames, AScriptCanReplaceAKindAndKeepItsPopupOpen)
{
    PackageWriter writer;
    writer.setVersion(14, 0, 0);
    writer.addScript("import " + AbstractMiniGameTask::record().name().str() + R"(;
class Lingering extends AbstractMiniGameTask {
    var data;
    override function setMiniGameData(record) { data = record; }
    override function get gameData() { return data; }
    override function initImpl() { setMainView(createMiniGameView("com.orvanta.minigame.DoubleXpPopup")); }
    override function startGameImpl() {
        mainView.gotoAndPlay("#Introduction");
        mainView.fishSmartButton("collectButton").clicked.add(close);
        data.runtimeHints.put("close_popup_on_complete", false);
        dispatchComplete();
    }
    function close() { getMiniGamePopup().popupCloseRequest(); }
})",
        "lingering.script");
    // The library has to be registered first, since the class Lingering is looked up in it. The
    // factory registers the script under the name of the data class, so it replaces the task for
    // the records of DoubleXp.
    turn([&] {
        RaraPakLibrary::registerLibrary(readWhole(writer, "lingering.starpak"));
        MiniGameTaskFactory::registerMiniGameTask(RaraUtils::getFqdn(DoubleXpMiniGameData::record().ref()),
            make<ClassInitializer>(RaraUtils::getSvmClass("Lingering")));
    });
    MiniGameJourney::award("DoubleXp");
    waitFor("collectButton");
    // The script completes as soon as it starts, but its hint keeps the popup open. So the caller
    // has already been told once while the button is still there.
    EXPECT_EQ(endings, 1);
    EXPECT_EQ(logged(":### Mini Game 'DoubleXp' Completed (id=1) ###: {\"event\":true"), 1);
    tap("collectButton");
    // Closing the popup signals completion a second time, while the log above has the game only
    // once.
    waitUntil("the popup to close", [&] { return endings == 2; });
    // The script took the place of the built-in task and starts no promotion, so none may be
    // active.
    EXPECT_FALSE(XpPromotionPm::instance->xpPromotion());
}
