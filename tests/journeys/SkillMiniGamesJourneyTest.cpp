// The mini-games whose prize depends on the player.

#include "tests/journeys/MiniGameJourney.h"

#include "GameSignals.h"
#include "ui/minigame/flyingPrizes/FlyingPrizesMiniGameTask.h"
#include "ui/minigame/trivia/TriviaMiniGameTask.h"

using sample::Json;

struct SkillGames : MiniGameJourney {
    void SetUp() override
    {
        start();
        waitForLobby();
        before = game.balance();
    }
    double won() { return game.balance() - before; }
    Json last(const std::string& call) { return sent(call).back(); }

    double before = 0;
};

// ---- The quiz ----

constexpr const char* kAnswerCall = "triviaFacade.processQuestionAnswered";

struct Quiz : SkillGames {
    void begin(const Json& wishes = Json::object())
    {
        record = award("Trivia", wishes);
        waitUntil("the wheel's stop", [&] { return canTap("startButton"); });
        picture("the quiz's wheel");
        tap("startButton");
    }
    std::vector<std::string> openBoxes()
    {
        std::vector<std::string> boxes;
        for (int i = 0; i < 4; ++i)
            if (std::string box = "answerBox" + std::to_string(i); canTap(box + "/button"))
                boxes.push_back(box);
        return boxes;
    }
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
        Json correct = question()["answers"][0];
        for (auto& box : openBoxes())
            if ((correct == textOf(box)) == correctly)
                return tap(box + "/button"), wait(300);
        FAIL() << "no such answer";
    }

    Json record;
};

TEST_F(Quiz, PowerUpsAMistakeAndATimeOutOnTheWayToTheTop)
{
    begin();
    Json first = question();
    tap("replaceButton");
    wait(800);
    EXPECT_NE(question(), first);
    EXPECT_FALSE(canTap("discardButton"));
    EXPECT_EQ(server.timesAsked(kAnswerCall), 0);
    answer(true);
    picture("a correct answer");
    EXPECT_EQ(last(kAnswerCall)["powerUp"], "Replace");
    EXPECT_EQ(last(kAnswerCall)["powerUpPoints"], 10);

    question();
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
    waitFor("timeUpMessage");
    wait(500);
    picture("the time is up");
    Json late = last(kAnswerCall);
    EXPECT_EQ(late["answerType"], "TimeUp");
    EXPECT_EQ(late["answer"], "");
    EXPECT_TRUE(late["powerUp"].is_null());
    EXPECT_NEAR(late["answerTimeMillis"], 15'500, 600);

    for (int level : {1, 2, 3}) {
        question();
        picture("a question of level " + std::to_string(level));
        answer(true);
        EXPECT_EQ(last(kAnswerCall)["levelIndex"], level);
        EXPECT_EQ(last(kAnswerCall)["gameFinished"], level == 3);
    }
    waitForText("endPanelWinLabel", "100,000");
    picture("the quiz is won");
    EXPECT_EQ(UserPm::instance->userBalanceModel(), before);
    playToTheEnd({"endPanelCollectButton"});
    EXPECT_EQ(won(), 100'000);
    expectSettled();
}

TEST_F(Quiz, AGameThatIsWonInItIsPaidWithTheTotalOnce)
{
    // The second credits nothing by itself.
    for (Json prize : {Json{{"prize", "InstantPayout"}},
             Json{{"prize", "PickAndWin"}, {"prizeWishes", {{"featureViewType", "NoArt"}}}}}) {
        before = game.balance();
        begin(prize);
        answer(true);
        answer(true);
        playUntil(
            "the next question", {"collectButton", "_playIntroductionButton"}, [&] { return !openBoxes().empty(); });
        EXPECT_EQ(UserPm::instance->userBalanceModel(), before);
        wait(600);
        EXPECT_GT(won(), 15'000);
        EXPECT_EQ(numberOf("coinWinLabel"), won());
        for (int life = 0; life < 3; ++life)
            answer(false);
        playToTheEnd({"endPanelCollectButton"});
        expectSettled();
    }
}

TEST_F(Quiz, ASlowAnswerIsWaitedForAndALostOneEndsTheGameWithWhatWasConfirmed)
{
    allowError("");
    begin();
    server.behave({{"what", kAnswerCall}, {"how", "late"}, {"ms", 4000}});
    answer(true);
    wait(3000);
    EXPECT_TRUE(openBoxes().empty());
    question();
    server.behave({{"what", kAnswerCall}, {"how", "error"}});
    answer(true);
    waitForText("endPanelWinLabel", "5,000");
    EXPECT_EQ(textOf("endPanelCorrectCountLabel"), "1");
    playToTheEnd({"endPanelCollectButton"});
    expectSettled();
}

TEST_F(Quiz, WithoutTimeItIsLostAndWithoutQuestionsItEnds)
{
    begin({{"seconds", 0}});
    waitFor("endPanelBetterLuckButton");
    wait(600);
    picture("the quiz is lost");
    playToTheEnd({"endPanelBetterLuckButton"});
    EXPECT_EQ(server.timesAsked(kAnswerCall), 3);
    expectSettled();

    expectError("lacks lives, questions or answers");
    record["triviaQuestionLevels"][2]["triviaQuestions"] = Json::array();
    play(record);
    playToTheEnd({});
    expectSettled();
}

TEST_F(Quiz, ItsTextIsSplitAtTheBlankBeforeItsShareOrElseRightThere)
{
    auto split = [](const char* text, int lines) {
        std::string all;
        for (Text line : make<TriviaMiniGameTask>()->splitQuestion(text, lines))
            all += line.str() + "|";
        return all;
    };
    EXPECT_EQ(split("one two three", 1), "one two three|");
    EXPECT_EQ(split("one two three four", 2), "one two|three four|");
    EXPECT_EQ(split("aa bb cc dd ee ff", 3), "aa bb|cc dd|ee ff|");
    EXPECT_EQ(split("abcdefghi", 3), "abc|def|ghi|");
    EXPECT_EQ(split("", 2), "||");
}

// ---- Flying prizes ----

constexpr const char* kClaimCall = "flyingPrizesFacade.claimPrizesMessage";

struct FlyingPrizes : SkillGames {
    void catchPrizes(int count)
    {
        for (int i = 0; i < count; ++i) {
            waitUntil("a prize", [&] { return canTap("launchingAreas/button"); });
            tapAt(*placeToTap("launchingAreas/button"));
            wait(250);
        }
    }
    Json event()
    {
        for (auto& sentEvent : sent("redshiftEventFacade.logEvent"))
            if (sentEvent["eventName"] == "flying_prizes_mini_game")
                return sentEvent;
        return {};
    }
};

TEST_F(FlyingPrizes, WhatIsTappedIsClaimedAndAGameThatIsWonFollows)
{
    award("FlyingPrizes", {{"prize", "CurrencyAward"}});
    waitUntil("the start", [&] { return canTap("startButton"); });
    picture("the balloons' introduction");
    tap("startButton");
    wait(4000);
    catchPrizes(6);
    picture("balloons");
    wait(400);
    EXPECT_EQ(textOf("hitCountLabel"), "6");
    double shown = numberOf("totalWinLabel");
    waitFor("lastTickAnimation");
    EXPECT_LE(numberOf("timerLabel"), 6);
    waitFor("endPanel/claimButton");
    wait(1500);
    picture("the balloons' result");
    EXPECT_EQ(last(kClaimCall)["prizeProgramNames"].size(), 6u);
    EXPECT_EQ(won(), shown);
    EXPECT_EQ(shownBalance(), before);
    playToTheEnd({"collectButton", "endPanel/claimButton"});
    EXPECT_EQ(logged("Mini Game 'CurrencyAward' Completed"), 1);
    expectSettled();
    EXPECT_EQ(event()["string1"], "Regular Mode");
    EXPECT_EQ(event()["coins"], shown);
    EXPECT_EQ(event()["number4"], 6);
}

TEST_F(FlyingPrizes, WhackARatCountsMissesAndGoesOnWhenItsClaimIsLate)
{
    award("FlyingPrizes", {{"mode", "WhackARat"}, {"seconds", 12}});
    tap("startButton");
    wait(1500);
    auto field = boundsOf(find("missArea0"));
    tapAt({field.x + 15, field.y + field.height / 2});
    wait(2500);
    catchPrizes(3);
    picture("ghosts");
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
    EXPECT_EQ(endings, 1);
    wait(3000);
    catchPrizes(2);
    picture("prizes over the lobby");
    wait(1500);
    EXPECT_EQ(server.timesAsked("flyingPrizesFacade.claimSinglePrize"), 2);
    EXPECT_GT(won(), 0);
    EXPECT_EQ(shownBalance(), game.balance());

    tap("settingsButton");
    wait(6000);
    EXPECT_FALSE(sees("launchingAreas/prize"));
    tap("closeButton");
    waitFor("launchingAreas/prize");
    waitUntil("its end", [] { return FlyingPrizesMiniGameTask::RunningHiddenObjectGames()->isEmpty(); });
    wait(1000);
    EXPECT_EQ(screen().find("launchingAreas"), std::string::npos);
    EXPECT_EQ(server.timesAsked(kClaimCall), 0);
}

TEST_F(FlyingPrizes, APrizeWithoutArtEndsTheGameAndOneThatIsClosedClaimsItsCatch)
{
    expectError("There's no flying animation for Prize 'anvil' and Direction 'Up'");
    Json record = sample::awardMiniGame(game, "FlyingPrizes");
    record["allProgramNames"].push_back("anvil");
    play(record);
    playToTheEnd({"startButton"});
    closePopups();
    expectSettled();

    award("FlyingPrizes");
    tap("startButton");
    catchPrizes(2);
    turn([] { GameSignals::instance->hidePopupsRequest->dispatch(); });
    wait(3000);
    EXPECT_GT(won(), 0);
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
    playUntil("the victory", {"clickerButton"}, [&] { return sees("verdict"); });
    wait(1400);
    picture("the clicker is won");
    double shown = numberOf("winningCoinsLabel");
    playToTheEnd();
    Json report = last(kReportCall)["object"];
    EXPECT_EQ(report["enemyBeatCount"], 2);
    EXPECT_EQ(report["score"], 0);
    EXPECT_EQ(report["totalWinningCoins"], shown);
    EXPECT_EQ(logged("Mini Game 'CurrencyAward' Completed"), 1);
    expectSettled();
}

TEST_F(SkillGames, TheClickersBuddyEarnsNothingAndHastyTapsDoNotCount)
{
    award("Clicker", {{"seconds", 8}});
    playToTheEnd({});
    EXPECT_GT(last(kReportCall)["object"]["score"], 0);
    EXPECT_EQ(won(), 0);
    expectSettled();

    Json record = sample::awardMiniGame(game, "Clicker", {{"seconds", 3}});
    // Of these only the first pair can be drawn.
    record["playerPointsPerClick"] = {1, 1, 0, 9, 9, 0, 9};
    record.erase("timedHitPointsPerHit");
    play(record);
    tap("clickerButton");
    tapAt(*placeToTap("clickerButton"));
    playToTheEnd({});
    EXPECT_EQ(last(kReportCall)["object"]["clickCount"], 1);
    EXPECT_EQ(last(kReportCall)["object"]["score"], 1000);
    EXPECT_EQ(won(), 300);
    expectSettled();
}
