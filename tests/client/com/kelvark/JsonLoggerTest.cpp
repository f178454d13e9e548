/*
 * Compares formatted log lines with their exact text, then follows the list of kept records
 * through restarts. That list is static, so it outlives a test unless a restart signal clears it.
 */
#include "com/kelvark/JsonLogger.h"

#include "common/ApplicationRestartSignal.h"
#include "platform/clock/manual/ManualClock.h"
#include "tests/Test.h"

TEST(JsonLogger, WritesItsPairsInTheirOrder)
{
    auto clock = ManualClock::install();
    // A repeated key keeps its first place but takes the last value, so a=1, b=2.5, a=3 gives a:3
    // before b. A duration of 0 is written, while -1 leaves it out.
    struct {
        Text line;
        const char* pairs;
    } cases[] = {
        {JsonLogger::format("X", {"a", 1, "b", 2.5, "a", 3}), R"({"a":3,"b":2.5})"},
        {JsonLogger::format("X", {"a"}), R"({"a":null})"},
        {JsonLogger::format("X", {"a", "say \"hi\"\n", "b", NaN, "c", arrayOf(1)}),
            R"({"a":"say \"hi\"\n","b":null,"c":null})"},
        {JsonLogger::formatEvent("X"), R"({"event":true})"},
        {JsonLogger::formatEvent("X", 0), R"({"event":true,"duration":0})"},
        {JsonLogger::formatEvent("X", -1, 5, {"a", true}), R"({"event":true,"size":5,"a":true})"},
    };
    for (auto& [line, pairs] : cases)
        EXPECT_EQ(line, Text(":### X ###: ") + pairs);
}

TEST(JsonLogger, KeepsTheLinesOfARun)
{
    auto clock = ManualClock::install();
    // Drops records that earlier tests may have left.
    ApplicationRestartSignal::signal()->dispatch();
    EXPECT_EQ(JsonLogger::Records, nullptr);
    for (int run = 0; run < 2; ++run) {
        JsonLogger::format("Login");
        // One record in the second run too proves that the restart emptied the list.
        EXPECT_EQ(JsonLogger::Records->size(), 1);
        EXPECT_EQ(JsonLogger::Records[0]->text, ":### Login ###: {}");
        ApplicationRestartSignal::signal()->dispatch();
    }
}
