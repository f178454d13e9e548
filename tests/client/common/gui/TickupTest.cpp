/*
 * Checks the helper that counts a number up or down in a text field, and its variant that holds a
 * bare number. count() puts a fresh field on the screen and finds its helper by name, listen() and
 * logs() record signals and callbacks as words, and the clock is advanced by hand so that values
 * can be read midway. The tests cover timing, replacing and ending a count, the way numbers are
 * written, and the tasks that frame labels start.
 */
#include "tests/client/common/gui/ScreenFixture.h"

#include "common/gui/TickupHelper.h"
#include "common/tasks/ITask.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/ColorKeys.h"

struct Tickup : ScreenTest {
    Ref<TickupHelper> count(Text initialText = "")
    {
        // The previous field is removed, so the name "win" stays unique and label refers to the
        // field in use. It lies inside "panel", which means the helper is found below the direct
        // children.
        screen->removeChildren();
        label = field("win", clip("panel", screen), initialText);
        return TickupHelper::fish(screen, "win");
    }
    template <class T> void listen(const Ref<T>& helper)
    {
        helper->getUpdateSignal()->add(self, [this] { log += "u"; });
        helper->getCompleteSignal()->add(self, [this] { log += " complete"; });
    }
    Function<void()> logs(const char* word)
    {
        // The pointer is kept, not the text, so callers must pass a string that outlives the
        // count, such as a literal.
        return {self, [this, word] { log += word; }};
    }

    Ref<DynamicTextField> label;
};

TEST_F(Tickup, CountsEvenlyInTime)
{
    auto helper = count();
    EXPECT_EQ(label->text(), "0");
    listen(helper);
    helper->tickup(1000, 0.1, logs(" callback"), logs("!"));
    clock->advance(50);
    EXPECT_EQ(label->text(), "500");
    EXPECT_TRUE(helper->isTickupRunning());
    clock->advance(50);
    EXPECT_EQ(label->text(), "1,000");
    // Six updates fit into 100 ms. The step callback "!" comes after the first update only, and
    // the complete signal comes before the callback for the end.
    EXPECT_EQ(written(), "u!uuuuu complete callback") << "a text tells its owner of the first step only";
    EXPECT_FALSE(helper->isTickupRunning());

    auto number = make<NumberTickupHelper>(20);
    listen(number);
    number->tickupByAmount(10, 0.05, nullptr, logs("!"));
    clock->advance(50);
    EXPECT_EQ(number->value(), 30);
    // Without a text field the step callback follows each of the three updates.
    EXPECT_EQ(written(), "u!u!u! complete");

    helper->clearAndSetValue(0);
    // The second argument is a speed: at 100 a second, 2 seconds bring the count from 0 to 200 on
    // its way to 500.
    helper->tickupByTempo(500, 100);
    clock->advance(2000);
    EXPECT_EQ(label->text(), "200");
}

TEST_F(Tickup, ANewCountTakesOver)
{
    auto helper = count();
    helper->tickup(1000, 1, logs("first"));
    clock->advance(500);
    // The new count starts from where the old one stands, about 500, and the callback of the old
    // one is dropped: "first" is never logged.
    helper->tickup(0, 0.5, logs("second"));
    EXPECT_NEAR(helper->value(), 500, 1);
    clock->advance(1000);
    EXPECT_EQ(helper->value(), 0);
    EXPECT_EQ(written(), "second");

    // A listener can start the next count when the last one ends.
    auto countOn = [&] {
        EXPECT_FALSE(helper->isTickupRunning());
        helper->tickup(20, 0.1, logs("next"));
    };
    // The helper must count as stopped before it calls back, or the count started inside would be
    // lost. Two counts of 100 ms fit into the 250 ms that pass.
    helper->tickup(10, 0.1, {helper, countOn});
    clock->advance(250);
    EXPECT_EQ(label->text(), "20");
    EXPECT_EQ(written(), "next");

    helper->tickup(1000, 1, logs("cleared"));
    clock->advance(500);
    // Destroying the helper halfway ends the count silently, so "cleared" never appears.
    helper->destroy();
    clock->advance(1000);
    EXPECT_EQ(written(), "");
}

TEST_F(Tickup, CanBeEndedEarly)
{
    auto helper = count();
    helper->tickup(1000, 10, logs("there"));
    clock->advance(5000);
    // The argument works as a new length for the whole count. Half of it is done, so about 0.125
    // of the 0.25 seconds remain: the count is still running after 100 ms and over after 150 ms.
    helper->complete(0.25);
    EXPECT_NEAR(helper->value(), 500, 2);
    clock->advance(100);
    EXPECT_TRUE(helper->isTickupRunning());
    clock->advance(50);
    EXPECT_EQ(written(), "there");
    // Nothing is running here, so this must not call back again. The log checked below holds just
    // "at once".
    helper->complete(1);

    helper->tickup(0, 10, logs("at once"));
    helper->complete(0);
    clock->advanceFrames(1);
    EXPECT_EQ(written(), "at once");
}

TEST_F(Tickup, WritesTheNumberAsTheFieldWants)
{
    auto helper = count("_KMB");
    EXPECT_EQ(label->text(), "0");
    // The number is written in full with a comma between groups, even though the field started
    // with "_KMB".
    helper->setValue(12000);
    EXPECT_EQ(label->text(), "12,000");
    helper->setPostfix("%");
    EXPECT_EQ(label->text(), "12,000%");
    helper->setPrefix("+");
    helper->incrementValue();
    EXPECT_EQ(label->text(), "+12,001%");
    // NaN empties the field, including the prefix and the postfix.
    helper->setValue(NaN);
    EXPECT_EQ(label->text(), "");
    helper->setColor("#ff8000");
    EXPECT_EQ(helper->color(), 0xff8000u);
    helper->setColor("gold");
    EXPECT_EQ(label->color(), ColorKeys::gold);

    EXPECT_EQ(TickupHelper::fish(screen, "lost"), nullptr);
    EXPECT_EQ(TickupHelper::fromTextField(nullptr), nullptr);
}

TEST_F(Tickup, WaitsForTheFrameLabelWithItsTarget)
{
    count("Win 2,500!");
    // The field is empty until its clip reaches the frame label that starts the count.
    auto ready = TickupHelper::initWithTargetValue(screen, "win", 700);
    EXPECT_EQ(label->text(), "");
    EXPECT_EQ(ready->tickupCommandTargetValue(), 700);
    auto shown = TickupHelper::initTextField(screen, "win", 2500);
    EXPECT_EQ(shown->tickupCommandTargetValue(), 2500);
    // The target follows the text of the field, and a text without a number gives NaN.
    shown->setText("none");
    EXPECT_TRUE(std::isnan(shown->tickupCommandTargetValue()));
}

TEST_F(Tickup, AScriptCanChangeTheTaskOfAClip)
{
    // Without a clip the task can still be executed.
    TickupHelper::createTickupTask(5, nullptr, "Test")->execute();
    count();
    EXPECT_THROW(TickupHelper::createTickupTask(5, clipAt("0")), Error) << "it has no tickupLabel";

    auto other = TickupHelper::createTickupTask(1, nullptr);
    // The third argument of the create functions ends up in the name of the hook, here "_Test".
    // Data set before the call replaces its result.
    aspects::signalOf("TickupHelper.createTickupTask_Test.before", true)->add(self, [&](Ref<AspectJoinPoint> point) {
        point->setReplacedData(other);
    });
    // The same clip made createTickupTask() throw above. Here the hook supplies the task first, so
    // the missing label doesn't matter.
    EXPECT_EQ(TickupHelper::createCoinsTickupTask(5, clipAt("0"), "Test"), other);
    // The handler captures a local variable by reference, so it must not be called after this
    // test.
    aspects::restart();
}
