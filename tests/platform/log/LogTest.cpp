/*
 * Checks log levels, placeholders and failing appenders by logging to a LineKeeper and comparing
 * its text. SetUp makes the keeper the one appender, at level Debug, and TearDown removes it
 * again. written() hands out the lines and empties the keeper, so a comparison sees just what came
 * since the one before.
 */
#include "tests/Test.h"
#include "tests/platform/log/LineKeeper.h"

struct Logs : testing::Test {
    Ref<LineKeeper> keeper = make<LineKeeper>();
    Log log{"com.orvanta.client::Lobby"};
    std::string written() { return std::exchange(keeper->lines, ""); }

    void SetUp() override { LogSetup::replace(LogLevel::Debug, {keeper}); }
    void TearDown() override { LogSetup::replace(LogLevel::Off, {}); }
};

TEST_F(Logs, ACategoryTakesTheLevelOfItsNearestParent)
{
    // com.orvantage merely begins with the letters of com.orvanta, so it keeps the Debug from
    // SetUp.
    struct {
        const char* category;
        LogLevel level;
    } cases[] = {
        {"com.orvanta.client.common::Popup", LogLevel::Error},
        {"com.orvanta.client::Lobby", LogLevel::Warn},
        {"com.orvanta", LogLevel::Info},
        {"com.orvantage::Other", LogLevel::Debug},
        {"plain", LogLevel::Debug},
        {"", LogLevel::Debug},
    };
    LogSetup::setLevel("com.orvanta", LogLevel::Info);
    LogSetup::setLevel("com.orvanta.client", LogLevel::Warn);
    LogSetup::setLevel("com.orvanta.client.common::Popup", LogLevel::Error);
    for (auto& [category, level] : cases)
        EXPECT_EQ(LogSetup::levelOf(category), level) << category;
}

TEST_F(Logs, LoggersFollowEveryChange)
{
    log.debug("one");
    LogSetup::setLevel("com.orvanta", LogLevel::Info);
    log.debug("two");
    log.info("three");
    // The logger was made before this swap, yet "four" must reach the new keeper, and replace()
    // must also drop the Info level that held back "two".
    auto old = std::exchange(keeper, make<LineKeeper>());
    LogSetup::replace(LogLevel::Debug, {keeper});
    log.debug("four");
    EXPECT_EQ(old->lines, "DEBUG com.orvanta.client::Lobby: one\nINFO com.orvanta.client::Lobby: three\n");
    EXPECT_EQ(written(), "DEBUG com.orvanta.client::Lobby: four\n");
}

TEST_F(Logs, FillTheirPlaceholders)
{
    Log plain("x");
    // Argument 1 is the text {0}, which is inserted as it is and not filled again. {2} has no
    // argument and stays.
    plain.info("{1} of {0}, {2} {a} {} {", 5, "{0}");
    plain.info("{0}");
    plain.info("{0}", Text());
    EXPECT_EQ(written(), "INFO x: {0} of 5, {2} {a} {} {\nINFO x: {0}\nINFO x: null\n");
}

TEST_F(Logs, AFailingAppenderStopsNeitherTheProgramNorTheOthers)
{
    auto failing = make<LineKeeper>();
    failing->fails = true;
    LogSetup::replace(LogLevel::Debug, {failing, keeper});
    testing::internal::CaptureStdout();
    log.info("one");
    EXPECT_NE(testing::internal::GetCapturedStdout().find("the disk is full"), std::string::npos);
    EXPECT_EQ(written(), "INFO com.orvanta.client::Lobby: one\n");
}
