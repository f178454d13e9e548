/*
 * Checks a number display made of digit clips that roll, and two ways to make it count. The
 * fixture describes the clips in text, wraps the ticker clip in a TickerTextField and counts its
 * complete signals in rolls. setValue() changes the number at once, rollTo() animates the changed
 * digits, and TickerFieldTickupTask chains such rolls until a target is reached. Time passes in
 * frames through pass(), so the length of a roll decides how many numbers fit.
 */
#include "tests/client/starpak/externalCommands/LabelFixture.h"

#include "common/gui/TickupHelper.h"
#include "common/gui/ticker/TickerFieldTickupTask.h"
#include "common/gui/ticker/TickerTextField.h"
#include "starpak/definition/text/GpuFonts.h"
#include "starpak/ui/ITextField.h"

// A ticker whose digits take 6 frames to roll up, and 3 frames to roll down.
struct Tickers : LabelTest {
    void SetUp() override
    {
        LabelTest::SetUp();
        GpuFonts::putFont("Title Bold", make<List<Text>>(std::vector<Text>{"Title"}), 0);
        describe(R"(
font title name=Title
text digit text="" font=title size=20 color=#ffffff box=0,0,20,30
clip Digit
    frame #Still @stop
        place digit name=digit
        place digit name=nextDigit
        place digit name=sign
    frame #TickUp
    frames 5
    frame @sdc
    frame #TickDown
    frames 2
    frame @sdc
clip Ticker as=Ticker
    frame
        place Digit name=tickerCharacter scale=2
)");
        auto clip = pak->createRaraClipInstance("Ticker");
        stage->addChild(clip);
        ticker = make<TickerTextField>(clip);
        ticker->completeSignal()->add(self, [this] { ++rolls; });
    }
    // Returns the text of the ticker. For a digit that is rolling, this is the new digit.
    std::string shown()
    {
        std::string text;
        // The children run from the units leftwards, so text is put in front. The sign goes first
        // and the digit before it: for the 2 in 12,345 the text "345" becomes ",345" and then
        // "2,345".
        for (auto& child : ticker->view()->children())
            if (child->visible())
                for (const char* part : {"sign", "nextDigit"})
                    text = as<ITextField>(as<Container>(child)->getChildByName(part))->text().str() + text;
        return text;
    }
    int rolling()
    {
        int count = 0;
        for (auto& child : ticker->view()->children())
            count += as<RaraClip>(child)->isPlaying();
        return count;
    }

    Ref<TickerTextField> ticker;
    int rolls = 0;
};

TEST_F(Tickers, ShowWholeNumbersInGroupsOfThree)
{
    EXPECT_EQ(shown(), "") << "the clip that they are made from is gone";
    // The number is cut, not rounded (999.9 gives 999), negative numbers show as 0, and NaN shows
    // nothing. Going from 12 to 7 checks that a digit no longer needed disappears.
    struct {
        double value;
        const char* text;
    } cases[] = {{5, "5"}, {12, "12"}, {7, "7"}, {12345, "12,345"}, {0, "0"}, {1234567890, "1,234,567,890"},
        {1000, "1,000"}, {NaN, ""}, {999.9, "999"}, {-3, "0"}};
    for (auto [value, text] : cases) {
        ticker->setValue(value);
        EXPECT_EQ(shown(), text);
    }
    // setValue() doesn't roll, so it never sends the complete signal.
    EXPECT_EQ(rolls, 0);
    // Two digits lie to the right of this one, each 20 wide at scale 2, so x is -(2 * 20 * 2) =
    // -80. The digit still exists although "0" is shown, because unneeded digits are hidden and
    // kept.
    EXPECT_EQ(ticker->characters()[2]->view()->x(), -80) << "the digits are scaled, and placed to the left";
}

TEST_F(Tickers, RollTheDigitsThatChange)
{
    ticker->setValue(119);
    ticker->rollTo(120);
    EXPECT_EQ(shown(), "120");
    pass(1);
    // From 119 to 120 the tens and the units change, and the hundreds stand still.
    EXPECT_EQ(rolling(), 2);
    pass(5);
    EXPECT_EQ(rolls, 1);
    ticker->rollTo(120);
    EXPECT_EQ(rolls, 1) << "nothing to do";
    ticker->rollTo(119);
    pass(3);
    EXPECT_EQ(rolls, 2);
    EXPECT_EQ(shown(), "119");
}

TEST_F(Tickers, CountInStepsWithinTheirTime)
{
    // The expected numbers fit 60 frames a second. Rolling up takes 6 frames, so 5 seconds hold 50
    // single steps: the ticker first rolls straight to 50, then through 51 to 100, which makes 51
    // rolls. Rolling down takes 3 frames, so 5 seconds are enough for 100 steps. A time of NaN
    // sets no limit, and a start of NaN goes to the target without a roll.
    struct {
        double from, to, seconds;
        // The first number that the ticker rolls to, and the number of rolls.
        double first;
        int rolls;
    } cases[] = {
        {0, 100, 20, 1, 100},
        {0, 100, 5, 50, 51},
        {100, 0, 5, 99, 100},
        {100, 0, 2.51, 50, 51}, // There is only time for the last 50 numbers.
        {7, 8, 0.05, 8, 1},
        {0, 9'000'000'000, 1, 8'999'999'990, 11},
        {5, 5, 1, 5, 0},
        {0, 3, NaN, 1, 3},
        {NaN, 30, 1, 30, 0},
    };
    for (auto& c : cases) {
        ticker->setValue(c.from);
        rolls = 0;
        int ended = 0;
        auto task = make<TickerFieldTickupTask>(ticker, c.to, c.seconds);
        task->getCompleteSignal()->add(self, [&] { ++ended; });
        task->execute();
        // This is read before a frame has passed: value() is already the number being rolled to.
        EXPECT_EQ(ticker->value(), c.first) << c.from << " to " << c.to;
        // The longest case takes 100 rolls of 6 frames, which is 600 frames, so 700 are enough.
        pass(700);
        EXPECT_EQ(ticker->value(), c.to);
        EXPECT_EQ(rolls, c.rolls) << c.from << " to " << c.to;
        // The task also ends once when there was nothing to roll, as from 5 to 5.
        EXPECT_EQ(ended, 1);
    }
}

TEST_F(Tickers, ANewCountTakesOver)
{
    ticker->setValue(0);
    std::string ended;
    for (int target : {50, 3}) {
        auto task = make<TickerFieldTickupTask>(ticker, target, 20);
        task->getCompleteSignal()->add(self, [&ended, target] { ended += std::to_string(target) + " "; });
        task->execute();
    }
    // In 60 frames at most ten rolls fit, so the ticker can't have counted to 50. The first task
    // ends because the second replaces it.
    pass(60);
    EXPECT_EQ(ended, "50 3 ") << "both callers are notified";
    EXPECT_EQ(ticker->value(), 3);
}

TEST_F(Tickers, CountForATickupHelper)
{
    auto helper = make<TickupHelper>(ticker);
    EXPECT_EQ(shown(), "0");
    helper->setValue(10);
    int ended = 0;
    helper->tickup(12, 1, {self, [&] { ++ended; }});
    EXPECT_FALSE(helper->isTickupRunning());
    // From 10 to 12 takes two rolls of 6 frames. The ticker does the counting, so the helper
    // reports no running count and keeps its own value of 10.
    pass(12);
    EXPECT_EQ(shown(), "12");
    EXPECT_EQ(ended, 1);
    EXPECT_EQ(helper->value(), 10);
}
