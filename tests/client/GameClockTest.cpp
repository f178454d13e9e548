/*
 * Tests how the game's clock takes its time from a server and keeps it afterwards. SetUp() removes
 * the clock and sends the first query, so a test begins with one request that waits for its
 * answer. Time passes when the test moves `clock`, so the expected times are exact.
 */
#include "GameClock.h"

#include "InitGameClock.h"
#include "platform/http/manual/ManualHttp.h"
#include "tests/client/Launched.h"

struct ServerClock : Launched {
    Ref<ManualHttp> http = make<ManualHttp>();
    Ref<InitGameClock> query = make<InitGameClock>();

    void SetUp() override
    {
        Launched::SetUp();
        Http::install(http);
        GameClock::instance = nullptr;
        query->queryServerTime();
    }
    void TearDown() override
    {
        GameClock::instance = nullptr;
        Http::install(nullptr);
        Launched::TearDown();
    }
    void answerAfter(double milliseconds, const char* answer = R"({"time":5000000})")
    {
        clock->advance(milliseconds);
        http->last()->reply(answer);
    }
};

TEST_F(ServerClock, FollowsAQuickAnswer)
{
    EXPECT_EQ(GameClock::availableNow(), clock->now());
    EXPECT_TRUE(http->last()->url.startsWith("https://game.example/get-server-time?buster="));
    answerAfter(200);
    // After a wait of 200 ms, the clock is 70 ms ahead of the 5000000 in the answer.
    EXPECT_EQ(GameClock::instance->nowTime(), 5000070);
    clock->advance(1000);
    EXPECT_EQ(GameClock::availableNow(), 5001070);
    EXPECT_EQ(http->requests->size(), 1);
}

TEST_F(ServerClock, AsksAgainWhileAnswersAreSlow)
{
    // SetUp() has sent the first request, and the first five slow answers each cause another. The
    // sixth doesn't, so there are 6. The duration is that of one call, 501, not the sum of 3006.
    for (int i = 0; i < 6; ++i)
        answerAfter(501);
    EXPECT_EQ(http->requests->size(), 6);
    EXPECT_EQ(query->tryCount(), 6);
    EXPECT_EQ(query->callDuration(), 501);
}

TEST_F(ServerClock, IgnoresInvalidAnswers)
{
    GameClock::init(1000);
    for (auto answer : {"", "busy", "null", "[]", "{}", R"({"time":null})", R"({"time":"soon"})", R"({"time":0})"}) {
        query->queryServerTime();
        // No time passes before the answer, so a time other than 1000 would show that the answer
        // was used.
        answerAfter(0, answer);
        EXPECT_EQ(GameClock::instance->nowTime(), 1000) << answer;
    }
    int asked = http->requests->size();
    query->queryServerTime();
    http->last()->fail();
    EXPECT_EQ(GameClock::instance->nowTime(), 1000);
    // The one new request is the query above, so the failure hasn't caused another.
    EXPECT_EQ(http->requests->size(), asked + 1);
}

TEST_F(ServerClock, ShowsTestersAnotherDate)
{
    GameClock::init(1000);
    auto game = GameClock::instance;
    game->initAlternateNow(-1);
    EXPECT_EQ(game->alternateNowTime(), 1000);
    // Unlike -1, which leaves the time at 1000, 0 is a date of its own, from which the clock runs
    // on.
    game->initAlternateNow(0);
    clock->advance(5);
    EXPECT_EQ(game->alternateNowTime(), 5);
    EXPECT_EQ(game->nowTime(), 1005);
}

TEST_F(ServerClock, ContinuesWhenTheDevicesClockIsChanged)
{
    GameClock::init(5'000'000);
    auto game = GameClock::instance;
    game->initAlternateNow(1000);
    for (double set : {3'600'000., -86'400'000.}) {
        // Moves the device's date an hour forward, then a day back, while no time passes. Both
        // game times must stay.
        clock->epoch += set;
        EXPECT_EQ(game->nowTime(), 5'000'000);
        EXPECT_EQ(game->alternateNowTime(), 1000);
    }
    clock->advance(250);
    EXPECT_EQ(game->nowTime(), 5'000'250);
}

TEST_F(ServerClock, UsesHttpsLikeRemoteCalls)
{
    HostVarsManager::addParameter("orvixRPC_address", "http://game.example/");
    make<InitGameClock>()->queryServerTime();
    EXPECT_TRUE(http->last()->url.startsWith("https://game.example/"));

    int before = http->requests->size();
    HostVarsManager::addParameter("orvixRPC_address", "game.example");
    make<InitGameClock>()->queryServerTime();
    // An address without a scheme leads to no request.
    EXPECT_EQ(http->requests->size(), before);
}
