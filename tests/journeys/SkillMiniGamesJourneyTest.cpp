// Tests the mini-games whose prize depends on what the player does.

#include "tests/journeys/MiniGameJourney.h"

#include "ApplicationRestartHelper.h"
#include "GameSignals.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/ScriptingUtils.h"
#include "data/buddy/BuddyTeam.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/starclip/RaraClipDefinition.h"
#include "ui/minigame/MiniGamePopup.h"
#include "ui/minigame/flyingPrizes/FlyingPrizesMiniGameTask.h"
#include "ui/minigame/trivia/TriviaMiniGameTask.h"

using sample::Json;

// Plays the quiz, the flying prizes and the clicker, and checks what the client reports, what the
// server pays and when the player sees it. A test awards a game with wishes for its contents,
// plays it with taps, reads the requests with last() and ends with expectSettled(). SetUp() starts
// the game and notes the server's balance in "before", from which won() counts. A test with
// several rounds has to set "before" again, or won() includes the earlier rounds. Quiz and
// FlyingPrizes add the moves of their games, while the tests of the clicker use this struct
// directly.
struct SkillGames : MiniGameJourney {
    void SetUp() override
    {
        start();
        waitForLobby();
        before = game.balance();
    }
    // Asks the server's balance, not the client's. It can therefore grow while the player still
    // sees the old balance.
    double won() { return game.balance() - before; }
    // At least one such request must have been sent, as there is no last one in an empty list.
    Json last(const std::string& call) { return sent(call).back(); }

    // Closes all popups as the game itself does, by a signal, and leaves five seconds for the
    // requests and payments that follow from it.
    void closeAll()
    {
        turn([] { GameSignals::instance->hidePopupsRequest->dispatch(); });
        wait(5000);
    }
    void onHook(Text name, std::function<void(Ref<AspectJoinPoint>)> listener)
    {
        ScriptingUtils::registerAspect(name, {clock, [listener](Ref<AspectJoinPoint> point) { listener(point); }});
    }
    static Ref<MiniGamePopup> topPopup()
    {
        return as<MiniGamePopup>(BaseMessagePopup::getOpenedModalWindows()->last());
    }

    double before = 0;
};

// ---- The quiz ----

constexpr const char* kAnswerCall = "triviaFacade.processQuestionAnswered";

// Keeps the awarded record, because the screen shows a question but not its right answer. Texts on
// the screen are looked up in this record, so it must belong to the quiz that is being played.
struct Quiz : SkillGames {
    void begin(const Json& wishes = Json::object())
    {
        record = award("Trivia", wishes);
        waitUntil("the wheel to stop", [&] { return canTap("startButton"); });
        picture("the quiz's wheel");
        tap("startButton");
    }
    // Names the boxes that can be tapped at the moment. There are four for a new question, two
    // after "discardButton", and none while an answer is on its way, which other methods use to
    // notice the next question.
    std::vector<std::string> openBoxes()
    {
        std::vector<std::string> boxes;
        for (int i = 0; i < 4; ++i)
            if (std::string box = "answerBox" + std::to_string(i); canTap(box + "/button"))
                boxes.push_back(box);
        return boxes;
    }
    // Waits for boxes that can be tapped, and then searches all levels for the text on the screen.
    // An unknown text ends the test with an exception, since no answer could be chosen.
    Json question()
    {
        waitUntil("a question", [&] { return !openBoxes().empty(); });
        for (auto& level : record["triviaQuestionLevels"])
            for (auto& each : level["triviaQuestions"])
                if (each["question"] == textOf("questionTextHolder"))
                    return each;
        throw std::runtime_error("Nobody has asked " + textOf("questionTextHolder"));
    }
    void answer(bool correctly)
    {
        // The record has the right answer in the first place. The boxes on the screen are compared
        // by their text, so their order doesn't matter.
        Json correct = question()["answers"][0];
        // For a wrong answer, the first open box whose text differs from the right one is taken.
        // After the tap, 300 ms pass before the method returns.
        for (auto& box : openBoxes())
            if ((correct == textOf(box)) == correctly)
                return tap(box + "/button"), wait(300);
        FAIL() << "no such answer";
    }

    Json record;
};

TEST_F(Quiz, ThePlayerReachesTheTopWithPowerUpsAMistakeAndATimeout)
{
    begin();
    Json first = question();
    tap("replaceButton");
    wait(800);
    EXPECT_NE(question(), first);
    // One question allows one power-up: having replaced it, the player can't discard answers as
    // well.
    EXPECT_FALSE(canTap("discardButton"));
    // Replacing a question isn't reported on its own. It travels with the next answer, as the
    // checks below show.
    EXPECT_EQ(server.timesAsked(kAnswerCall), 0);
    answer(true);
    picture("a correct answer");
    EXPECT_EQ(last(kAnswerCall)["powerUp"], "Replace");
    EXPECT_EQ(last(kAnswerCall)["powerUpPoints"], 10);

    question();
    // The replacement is used up for the rest of the quiz, whereas discarding is still possible.
    EXPECT_FALSE(canTap("replaceButton"));
    tap("discardButton");
    wait(400);
    EXPECT_EQ(openBoxes().size(), 2u);
    answer(false);
    picture("a wrong answer");
    EXPECT_EQ(last(kAnswerCall)["answerType"], "Wrong");
    EXPECT_EQ(last(kAnswerCall)["powerUp"], "Discard");

    question();
    EXPECT_EQ(openBoxes().size(), 4u);
    // Nobody answers this time. The client must report the timeout itself, with an empty answer
    // and without the power-up of the question before.
    waitFor("timeUpMessage");
    wait(500);
    picture("the time is up");
    Json late = last(kAnswerCall);
    EXPECT_EQ(late["answerType"], "TimeUp");
    EXPECT_EQ(late["answer"], "");
    EXPECT_TRUE(late["powerUp"].is_null());
    EXPECT_NEAR(late["answerTimeMillis"], 15'500, 600);

    // The first answer was right, at level 0. The mistake and the timeout didn't lead any higher,
    // so three more right answers go through levels 1 to 3, and the last one finishes the game.
    for (int level : {1, 2, 3}) {
        question();
        picture("a question of level " + std::to_string(level));
        answer(true);
        EXPECT_EQ(last(kAnswerCall)["levelIndex"], level);
        EXPECT_EQ(last(kAnswerCall)["gameFinished"], level == 3);
    }
    waitForText("endPanelWinLabel", "100,000");
    picture("the quiz is won");
    // The server has booked the prizes by now, but the client must not show them before they are
    // collected.
    EXPECT_EQ(UserPm::instance->userBalanceModel(), before);
    playToTheEnd({"endPanelCollectButton"});
    EXPECT_EQ(won(), 100'000);
    expectSettled();
}

TEST_F(Quiz, AMiniGameThatIsWonIsPaidOnceWithTheTotal)
{
    // The second of these games doesn't add its win to the balance itself.
    for (Json prize : {Json{{"prize", "InstantPayout"}},
             Json{{"prize", "PickAndWin"}, {"prizeWishes", {{"featureViewType", "NoArt"}}}}}) {
        before = game.balance();
        begin(prize);
        answer(true);
        answer(true);
        // Plays the game that was won inside the quiz. It is over when the quiz has answers to tap
        // again.
        playUntil(
            "the next question", {"collectButton", "_playIntroductionButton"}, [&] { return !openBoxes().empty(); });
        EXPECT_EQ(UserPm::instance->userBalanceModel(), before);
        wait(600);
        EXPECT_GT(won(), 15'000);
        EXPECT_EQ(numberOf("coinWinLabel"), won());
        // Three wrong answers use up the lives and end the quiz. A mistake alone doesn't end it.
        for (int life = 0; life < 3; ++life)
            answer(false);
        playToTheEnd({"endPanelCollectButton"});
        expectSettled();
    }
}

TEST_F(Quiz, ALostAnswerEndsTheQuizWithTheConfirmedPrizes)
{
    allowError("");
    begin();
    server.behave({{"what", kAnswerCall}, {"how", "late"}, {"ms", 4000}});
    answer(true);
    wait(3000);
    // One second before the answer arrives, no box may react, or the player could answer the same
    // question twice.
    EXPECT_TRUE(openBoxes().empty());
    question();
    server.behave({{"what", kAnswerCall}, {"how", "error"}});
    answer(true);
    // The first answer was confirmed and is worth 5,000. The second was refused, so neither its
    // prize nor its count may appear.
    waitForText("endPanelWinLabel", "5,000");
    EXPECT_EQ(textOf("endPanelCorrectCountLabel"), "1");
    EXPECT_FALSE(canTap("endPanelCollectButton")) << "the player is told of the failure";
    playToTheEnd({"endPanelCollectButton", "closeButton"});
    expectSettled();

    // The server has accepted and paid this answer, but the client doesn't know it.
    begin();
    // Two answers get lost, so that a repeated request fails as well.
    server.behave({{"what", kAnswerCall}, {"how", "lost"}, {"times", 2}});
    answer(true);
    playToTheEnd({"endPanelBetterLuckButton", "closeButton"});
    wait(500);
    // Both quizzes count here, since "before" is still the balance from the start: 5,000 from the
    // first and 5,000 from this one, which the server paid although the client ended without a
    // win.
    EXPECT_EQ(won(), 10'000);
    expectSettled();
}

TEST_F(Quiz, AMiniGameThatIsWonIsPaidWheneverTheQuizIsClosed)
{
    // The player closes the quiz while the answer is being sent, while the result is shown, and during the game that
    // was won.
    for (auto [answerTime, closingTime] : {std::pair{2000, 0}, {0, 0}, {0, 2500}}) {
        SCOPED_TRACE(std::to_string(answerTime) + " " + std::to_string(closingTime));
        before = game.balance();
        begin({{"prize", "InstantPayout"}});
        // This answer is sent before the server is told to be late, so the delay applies to the
        // next one, which wins the game.
        answer(true);
        server.behave({{"what", kAnswerCall}, {"how", "late"}, {"ms", answerTime}});
        answer(true);
        // answer() has already waited 300 ms. With a delay of 2000 and no further wait, the quiz
        // is closed while the answer is still on its way; with 2500 it is closed later, when the
        // won game has begun.
        wait(closingTime);
        closeAll();
        EXPECT_GT(won(), 15'000);
        expectSettled();
    }
}

TEST_F(Quiz, HugePrizesLongTextsAndAMissingButtonDoNotStopTheQuiz)
{
    record = sample::awardMiniGame(game, "Trivia", {{"bet", 1e9}});
    for (auto& each : record["triviaQuestionLevels"][1]["triviaQuestions"])
        each["question"] = std::string(1500, 'W');
    // This frame has no button to collect the win.
    onHook("TriviaMiniGameTask.findGameOverFrameLabel", [](auto point) {
        // Halting skips the method itself, and the replaced data becomes its result.
        point->setHaltExecution(true);
        point->setReplacedData("#GameOver_BetterLuckNextTime");
    });
    // The record was changed after it was awarded, so it is played directly. begin() would award
    // another one with ordinary questions.
    play(record);
    tap("startButton");
    answer(true);
    // Nothing is tapped any more. The questions run out of time, and the quiz has to close without
    // its missing button.
    playToTheEnd({});
    // Five billion is more than an unsigned 32-bit number can hold (4,294,967,295), so a prize
    // that passes through such a type would be noticed.
    EXPECT_EQ(won(), 5e9);
    EXPECT_EQ(UserPm::instance->userBalanceModel(), game.balance());
    checksBalance = false;
}

TEST_F(Quiz, ATesterBrowsesThroughAllItsQuestions)
{
    start("tester");
    waitForLobby();
    begin();
    question();
    hold("_devHook_BringAllQuestionsButton", 2500);
    wait(300);
    // The label reads like "3 / 12". std::stoi() stops at the space and returns the number in
    // front.
    int shown = std::stoi(textOf("timerLabel"));
    tap("_devHook_BringAllQuestionsButton");
    // Twenty seconds are longer than a question lasts in an ordinary game. While a tester browses,
    // time must not run out, so the label has moved on by exactly the one tap and no answer was
    // reported.
    wait(20'000);
    EXPECT_EQ(textOf("timerLabel"), std::to_string(shown + 1) + " / 12");
    EXPECT_EQ(server.timesAsked(kAnswerCall), 0);
}

TEST_F(Quiz, WithoutTimeOrQuestionsTheQuizEnds)
{
    begin({{"seconds", 0}});
    waitFor("endPanelBetterLuckButton");
    wait(600);
    picture("the quiz is lost");
    playToTheEnd({"endPanelBetterLuckButton"});
    // With no time at all, each question is over at once. Three reports come from this, one for
    // each life.
    EXPECT_EQ(server.timesAsked(kAnswerCall), 3);
    expectSettled();

    expectError("lacks lives, questions or answers");
    // A level without questions can't be played. The game has to notice this at the beginning, log
    // the error and end without a tap.
    record["triviaQuestionLevels"][2]["triviaQuestions"] = Json::array();
    play(record);
    playToTheEnd({});
    expectSettled();
}

TEST_F(Quiz, LongTextsAreSplitAtASpaceIfPossible)
{
    // Puts a bar after each piece, so that empty pieces can be seen in the result too.
    auto split = [](const char* text, int lines) {
        std::string all;
        for (Text line : make<TriviaMiniGameTask>()->splitQuestion(text, lines))
            all += line.str() + "|";
        return all;
    };
    EXPECT_EQ(split("one two three", 1), "one two three|");
    // The middle of these 18 characters lies inside "three". The cut moves to the space before it,
    // which leaves 7 and 10 characters.
    EXPECT_EQ(split("one two three four", 2), "one two|three four|");
    EXPECT_EQ(split("aa bb cc dd ee ff", 3), "aa bb|cc dd|ee ff|");
    // Without a space, the nine letters are cut into three equal pieces, even inside a word.
    EXPECT_EQ(split("abcdefghi", 3), "abc|def|ghi|");
    // The number of pieces is the number that was asked for, even if there is no text: two empty
    // ones give two bars.
    EXPECT_EQ(split("", 2), "||");
}

// ---- Flying prizes ----

constexpr const char* kClaimCall = "flyingPrizesFacade.claimPrizesMessage";

struct FlyingPrizes : SkillGames {
    // The prizes are moving, so the position is looked up again for each one and touched
    // immediately. After each touch, 250 ms pass so that the same prize isn't counted as the next.
    void catchPrizes(int count)
    {
        for (int i = 0; i < count; ++i) {
            waitUntil("a prize", [&] { return canTap("launchingAreas/button"); });
            tapAt(*placeToTap("launchingAreas/button"));
            wait(250);
        }
    }
    // Returns the first event about this game. If there was none, the result is empty, and the
    // checks of its fields fail.
    Json event()
    {
        for (auto& sentEvent : sent("redshiftEventFacade.logEvent"))
            if (sentEvent["eventName"] == "flying_prizes_mini_game")
                return sentEvent;
        return {};
    }
};

TEST_F(FlyingPrizes, TappedPrizesAreClaimedAndAWonGameFollows)
{
    award("FlyingPrizes", {{"prize", "CurrencyAward"}});
    waitUntil("the start button", [&] { return canTap("startButton"); });
    picture("the balloons' introduction");
    tap("startButton");
    wait(4000);
    catchPrizes(6);
    picture("balloons");
    wait(400);
    EXPECT_EQ(textOf("hitCountLabel"), "6");
    // Read after a short pause, when the label has caught up with the last prize. This amount must
    // equal both the payment and the reported coins.
    double shown = numberOf("totalWinLabel");
    waitFor("lastTickAnimation");
    EXPECT_LE(numberOf("timerLabel"), 6);
    waitFor("endPanel/claimButton");
    wait(1500);
    picture("the balloons' result");
    // One name for each prize that was caught, with repetitions, so the server can work out the
    // sum.
    EXPECT_EQ(last(kClaimCall)["prizeProgramNames"].size(), 6u);
    EXPECT_EQ(won(), shown);
    // The server has paid, but the shown balance stays the same until the player collects.
    EXPECT_EQ(shownBalance(), before);
    playToTheEnd({"collectButton", "endPanel/claimButton"});
    EXPECT_EQ(logged("Mini Game 'CurrencyAward' Completed"), 1);
    expectSettled();
    EXPECT_EQ(event()["string1"], "Regular Mode");
    EXPECT_EQ(event()["coins"], shown);
    EXPECT_EQ(event()["number4"], 6);
}

TEST_F(FlyingPrizes, PrizesCanBeCoinsForDollarsOrEnergy)
{
    device = kUprightPhone;
    launchValues["brand"] = "mirtaz";
    start();
    waitForRoom();
    wait(4000);
    Json record = sample::awardMiniGame(game, "FlyingPrizes", {{"seconds", 14}});
    Json &coins = record["prizes"][0], &energy = record["prizes"][1];
    coins.update({{"prizeType", "Coins"}, {"prizeValue", 0.5}});
    energy.update({{"prizeType", "Mirtaz_Energy"}, {"prizeValue", 3}, {"count", coins["count"]}});
    // The right side copies both prizes before the old array is replaced. The references point
    // into that old array, so they must not be used after this line.
    record["prizes"] = {coins, energy};
    double coinsBefore = UserPm::instance->userBalanceModel();
    int energyBefore = BuddyTeam::team->energy;
    play(record);
    tap("startButton");
    catchPrizes(8);
    waitFor("endPanel/claimButton");
    wait(1500);
    picture("coins and energy");
    Json caught = last(kClaimCall)["prizeProgramNames"];
    double ofCoins = double(std::ranges::count(caught, "coin")), ofEnergy = double(caught.size()) - ofCoins;
    // Which prizes fly past is left to the game. Both kinds have to be among the eight, or one of
    // the next two checks would compare nothing but zeros.
    EXPECT_TRUE(ofCoins > 0 && ofEnergy > 0);
    EXPECT_EQ(UserPm::instance->userBalanceModel() - coinsBefore, ofCoins * UserPm::instance->getCoinsForDollars(0.5));
    // Each prize of this kind brings 3, so five of them would raise the energy by 15.
    EXPECT_EQ(BuddyTeam::team->energy - energyBefore, 3 * ofEnergy);
    playToTheEnd({"endPanel/claimButton"});
    // The server only knows prizes that are multiples of the bet, so its balance differs.
    checksBalance = false;
}

TEST_F(FlyingPrizes, WhackARatCountsMissesAndContinuesWithALateClaim)
{
    award("FlyingPrizes", {{"mode", "WhackARat"}, {"seconds", 12}});
    tap("startButton");
    wait(1500);
    auto field = boundsOf(find("missArea0"));
    // Touches the area near its left edge, at half its height, where no prize is hit. This is the
    // single miss that the event must report below.
    tapAt({field.x + 15, field.y + field.height / 2});
    wait(2500);
    catchPrizes(3);
    picture("ghosts");
    // Nine seconds are longer than the client's limit of five, and two answers are late, so a
    // repeated claim gets no timely answer either. The game must go on, and the prizes must still
    // be paid once.
    server.behave({{"what", kClaimCall}, {"how", "late"}, {"ms", 9000}, {"times", 2}});
    allowError("RPC TIMEOUT");
    expectError("No response from server after 5 seconds");
    waitForText("timerLabel", "00:00");
    playToTheEnd({"endPanel/claimButton"});
    wait(5000);
    expectSettled();
    EXPECT_EQ(event()["string1"], "Whack-A-Rat Mode");
    EXPECT_EQ(event()["number5"], 1);
    EXPECT_NEAR(event()["number7"], 1150, 300);
}

TEST_F(FlyingPrizes, HiddenObjectsArePaidAtOnceWhileThePlayerGoesOn)
{
    award("FlyingPrizes", {{"mode", "FlyingHiddenObjects"}, {"seconds", 30}});
    waitFor("launchingAreas");
    // The mini-game counts as ended as soon as the prizes fly, so the player can go on in the
    // lobby.
    EXPECT_EQ(endings, 1);
    wait(3000);
    catchPrizes(2);
    picture("prizes over the lobby");
    EXPECT_FALSE(BaseMessagePopup::hasOpenModalWindow());
    // The request to hide popups must not end this game, as it isn't a popup any more. The prizes
    // still fly further down.
    turn([] { GameSignals::instance->hidePopupsRequest->dispatch(); });
    wait(1500);
    // In this mode each prize is claimed by itself when it is touched. That is why there is no
    // claim for the whole game at the end.
    EXPECT_EQ(server.timesAsked("flyingPrizesFacade.claimSinglePrize"), 2);
    EXPECT_GT(won(), 0);
    EXPECT_EQ(shownBalance(), game.balance());

    // While the settings are open, no prizes may appear. They come back once the settings are
    // closed.
    tap("settingsButton");
    wait(6000);
    EXPECT_FALSE(sees("launchingAreas/prize"));
    tap("closeButton");
    waitFor("launchingAreas/prize");
    waitUntil(
        "the end of the flying prizes", [] { return FlyingPrizesMiniGameTask::RunningHiddenObjectGames()->isEmpty(); });
    wait(1000);
    EXPECT_EQ(screen().find("launchingAreas"), std::string::npos);
    EXPECT_EQ(server.timesAsked(kClaimCall), 0);
}

TEST_F(FlyingPrizes, TheLastGameOfHiddenObjectsRemovesTheArt)
{
    Json record = sample::awardMiniGame(game, "FlyingPrizes", {{"mode", "FlyingHiddenObjects"}, {"seconds", 60}});
    auto running = FlyingPrizesMiniGameTask::RunningHiddenObjectGames();
    // Looks up the package anew each time, because it may have been removed. No package at all
    // counts as not loaded.
    auto isArtLoaded = [&] {
        auto pak = RaraPakLibrary::getLibrary(std::string(record["pakUrl"]));
        return pak && pak->isInGpu();
    };
    // Both games use the same record and so the same package. It may be released only when the
    // second of them ends.
    std::vector<Ref<MiniGamePopup>> popups(2);
    for (auto& popup : popups) {
        turn([&] {
            run(popup = as<MiniGamePopup>(MiniGameTaskFactory::createMiniGamePopupOrTask("Journey", read(record))));
        });
        wait(1500);
    }
    for (auto& popup : popups) {
        // Checked before each closing. In the second round this shows that the end of the first
        // game has left the art to the other.
        EXPECT_TRUE(isArtLoaded());
        turn([&] { popup->popupCloseRequest(); });
        wait(8000);
    }
    EXPECT_FALSE(isArtLoaded());

    play(record);
    catchPrizes(1);
    // Restarts in the middle of a game. The list of running games, which was fetched above, must
    // be empty afterwards and no prize may be left over the new lobby.
    turn([] { ApplicationRestartHelper::requestRestart("test"); });
    waitForLobby();
    wait(3000);
    EXPECT_TRUE(running->isEmpty());
    EXPECT_FALSE(sees("launchingAreas"));
}

TEST_F(FlyingPrizes, WhackARatComesInFourPhases)
{
    Json record = sample::awardMiniGame(game, "FlyingPrizes", {{"mode", "WhackARat"}, {"seconds", 30}});
    // One kind of prize with a count of 100 gives a fixed number of launches, so the borders
    // between the phases are known.
    record["prizes"] = Json::array({record["prizes"][0]});
    record["prizes"][0]["count"] = 100;
    play(record);
    waitFor("startButton");
    auto task = topPopup()->miniGameTask().object();
    // The indexes lie on both sides of each border: 14 and 15, 44 and 45, 52 and 53. The interval
    // must change exactly there, from 460 to 300, then to 637 and 187.
    for (auto [index, interval] :
        {std::pair{0, 460}, {14, 460}, {15, 300}, {44, 300}, {45, 637}, {52, 637}, {53, 187}}) {
        task->setReflectedProperty("_launchIndex", index);
        EXPECT_EQ(task->callReflected("calculateTimeOutDuration", {}).toInt(), interval) << index;
    }
}

TEST_F(FlyingPrizes, AMissingPrizeEndsTheGameAndClosingItClaimsThePrizes)
{
    expectError("There's no flying animation for Prize 'anvil' and Direction 'Up'");
    Json record = sample::awardMiniGame(game, "FlyingPrizes");
    // The record now names a prize for which the art has no animation. The game has to log this
    // and end instead of waiting for it.
    record["allProgramNames"].push_back("anvil");
    play(record);
    playToTheEnd({"startButton"});
    closePopups();
    expectSettled();

    award("FlyingPrizes", {{"prize", "CurrencyAward"}});
    tap("startButton");
    catchPrizes(2);
    // Closes the game with two prizes caught but not claimed. They must be paid, and so must the
    // game that was won.
    turn([] { GameSignals::instance->hidePopupsRequest->dispatch(); });
    wait(3000);
    EXPECT_GT(won(), 25'000);
    expectSettled();
}

// ---- The clicker ----

constexpr const char* kReportCall = "miniGameFacade.completeClickerMiniGame";

TEST_F(SkillGames, TheClickerPaysForTapsUpToTheLastOne)
{
    award("Clicker", {{"enemies", 2}, {"prize", "CurrencyAward"}});
    waitFor("hint/words");
    wait(400);
    picture("the clicker's hint");
    for (int taps = 0; taps < 6; ++taps) {
        tap("clickerButton");
        wait(120);
    }
    picture("the clicker");
    EXPECT_FALSE(sees("hint/words"));
    // Goes on tapping until the second and last enemy is beaten.
    playUntil("the victory", {"clickerButton"}, [&] { return sees("verdict"); });
    wait(1400);
    picture("the clicker is won");
    double shown = numberOf("winningCoinsLabel");
    playToTheEnd();
    Json report = last(kReportCall)["object"];
    EXPECT_EQ(report["enemyBeatCount"], 2);
    // Nothing is left over, because the last tap has beaten the last enemy.
    EXPECT_EQ(report["score"], 0);
    EXPECT_EQ(report["totalWinningCoins"], shown);
    EXPECT_EQ(logged("Mini Game 'CurrencyAward' Completed"), 1);
    expectSettled();
}

TEST_F(SkillGames, OnlyThePlayersTapsCountAndOnlyIfTheyAreNotTooFast)
{
    award("Clicker", {{"seconds", 8}});
    playToTheEnd({});
    // The score has grown although nobody has tapped. Such points must not earn coins.
    EXPECT_GT(last(kReportCall)["object"]["score"], 0);
    EXPECT_EQ(won(), 0);
    expectSettled();

    Json record = sample::awardMiniGame(game, "Clicker", {{"seconds", 3}});
    // These are points and their probabilities. Only the first pair is valid.
    record["playerPointsPerClick"] = {1, 1, 0, 9, 9, 0, 9};
    // Without this entry, the score comes from the tap alone and can be compared exactly.
    record.erase("timedHitPointsPerHit");
    play(record);
    tap("clickerButton");
    // Follows the first tap without a pause and is too fast to count. One tap therefore stays in
    // the report, worth 1000 points and 300 coins.
    tapAt(*placeToTap("clickerButton"));
    playToTheEnd({});
    EXPECT_EQ(last(kReportCall)["object"]["clickCount"], 1);
    EXPECT_EQ(last(kReportCall)["object"]["score"], 1000);
    EXPECT_EQ(won(), 300);
    expectSettled();
}

TEST_F(SkillGames, TheClickerIsReportedOnceAndItsPrizedGameIsPaidWheneverItIsClosed)
{
    // Static, because the listener captures nothing and stays registered after a single round of
    // the loop.
    static bool isClosingDue;
    onHook("ClickerMiniGameTask.onGameOverCompleted", [](auto) {
        // Reads the flag and clears it in one step, so the listener closes the game once, in the
        // second round, and does nothing in the others.
        if (std::exchange(isClosingDue, false))
            GameSignals::instance->hidePopupsRequest->dispatch();
    });
    // The game is closed during the fight, when the result has been shown, and when the report has been answered.
    for (int reports : {1, 2, 3}) {
        SCOPED_TRACE(reports);
        before = game.balance();
        isClosingDue = reports == 2;
        award("Clicker", {{"seconds", 2}, {"prize", "InstantPayout"}});
        tap("clickerButton");
        // The first round doesn't wait and closes the game 100 ms after the tap, during the fight.
        // The other two wait until their own report has been sent.
        if (reports > 1)
            waitUntil("the report about the game", [&] { return server.timesAsked(kReportCall) >= reports; });
        wait(100);
        closeAll();
        // The count isn't reset between the rounds, so it equals the number of the round exactly
        // if each game was reported once.
        EXPECT_EQ(server.timesAsked(kReportCall), reports);
        EXPECT_GT(won(), 1300);
        expectSettled();
    }
}

TEST_F(SkillGames, AClickerWithoutAResultAnimationReportsItsLastTap)
{
    // Takes away the labels of all three results as the game begins. No animation can then tell it
    // that the result has been shown, and it must finish without one.
    onHook("ClickerMiniGameTask.init", [](Ref<AspectJoinPoint> point) {
        for (auto* label : {"#GameOver_NoWin", "#GameOver_WinTarget", "#GameOver_Result"})
            point->data().as<AbstractMiniGameTask>()->mainView()->definition()->frameLabels->remove(label);
    });
    Json record = sample::awardMiniGame(game, "Clicker", {{"enemies", 1}});
    // One tap brings 1000 points here, which is the whole target. The first tap is also the last
    // one and has to be in the report.
    record.update({{"targetScore", 1000}, {"playerPointsPerClick", {1, 1}}});
    play(record);
    playToTheEnd({"clickerButton"});
    EXPECT_EQ(won(), 2000);
    expectSettled();
}

TEST_F(SkillGames, AllGamesFitAnUprightPhone)
{
    device = kUprightPhone;
    // SetUp() has already started a game on the usual device, so another start is needed for the
    // upright one.
    start();
    waitForLobby();
    award("Trivia");
    tap("startButton");
    waitFor("timerLabel");
    wait(500);
    expectFull("board", "the quiz");
    // Always taps the first answer, right or wrong, so either end of the quiz is possible and the
    // buttons of both are listed.
    playToTheEnd({"endPanelCollectButton", "answerBox0/button", "endPanelBetterLuckButton"});
    for (auto* mode : {"FlyingPrizes", "WhackARat"}) {
        award("FlyingPrizes", {{"mode", mode}, {"seconds", 8}});
        tap("startButton");
        waitUntil("a prize", [&] { return canTap("launchingAreas/button"); });
        wait(1500);
        expectFull("field", mode);
        waitFor("endPanel/claimButton");
        wait(1500);
        picture(std::string("upright, the end of ") + mode);
        playToTheEnd({"endPanel/claimButton"});
    }
    award("Clicker", {{"enemies", 1}});
    tap("clickerButton");
    wait(300);
    expectFull("arena", "the clicker");
    playToTheEnd({"clickerButton"});
    expectSettled();
}
