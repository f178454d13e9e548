/*
 * Checks three helpers that turn raw touches into calls: one that reports touches on a display
 * object, one that tells long touches from short ones, and one that calls functions with differing
 * parameters. Listeners append words to a log. The touch() and tap() of the fixture return that
 * log followed by the frame label of the button, so "#Up" at the end means the button was
 * released.
 */
#include "tests/client/common/gui/ButtonFixture.h"

#include "common/gui/LongTouchHelper.h"
#include "common/gui/MouseListener.h"
#include "common/gui/TouchHelper.h"

TEST_F(ButtonTest, AnyObjectCanHearTouches)
{
    clip = show("Button");
    auto area = make<Container>();
    stage->addChild(area);
    area->addChild(clip);
    auto inner = show("Button");
    inner->setX(200);
    area->addChild(inner);
    // The second object is excluded: a touch at x 250 lies on inner and counts as outside,
    // although inner is a child of area.
    auto helper = make<TouchHelper>(area, inner);
    helper->clicked()->add(self, [this] { log += "clicked "; });
    helper->mouseDown()->add(self, [this] { log += "down "; });
    helper->mouseOver()->add(self, [this] { log += "over "; });
    helper->mouseRollOut()->add(self, [this] { log += "out "; });
    // x 150 lies between the two buttons. Coming back with the finger still down is reported as
    // another "down", not as "over", and a release gives a click only inside.
    struct {
        Constant<TouchPhase>& phase;
        double x;
        const char* expected;
    } steps[] = {
        {TouchPhase::Began, 50, "down "},
        {TouchPhase::Moved, 150, "out "},
        {TouchPhase::Moved, 50, "down "},
        {TouchPhase::Ended, 50, "clicked "},
        {TouchPhase::Began, 250, "out "},
        {TouchPhase::Ended, 250, "out "},
    };
    for (auto& [phase, x, expected] : steps) {
        stage->reportTouch(1, phase, {x, 50});
        stage->deliverInput();
        EXPECT_EQ(written(), expected) << x;
    }
    // The helper is destroyed while its own clicked signal is still being sent.
    helper->clicked()->add(self, [&] { helper->destroy(); });
    tap();
    tap();
    EXPECT_EQ(written(), "") << "destroyed by its own click";
}

TEST_F(ButtonTest, LongTouchesAreToldWhenTheirTimeIsOver)
{
    clip = show("Button");
    auto helper = LongTouchHelper::install(clip, {self, [this] { log += "long "; }}, 200);
    helper->clicked()->add(self, [this] { log += "short "; });
    helper->listen({self, [this] { log += "end "; }});
    touch(TouchPhase::Began);
    // One millisecond short of the 200 ms limit, so the release is still a short click.
    clock->advance(199);
    EXPECT_EQ(touch(TouchPhase::Ended), "end short #Up");
    // The released touch must leave no timer behind, or a second "long" would show up in the next
    // log.
    clock->advance(1000);
    touch(TouchPhase::Began);
    touch(TouchPhase::Moved, 300);
    clock->advance(200);
    EXPECT_EQ(touch(TouchPhase::Ended, 300), "long end #Up") << "sliding off changes nothing";
    EXPECT_TRUE(LongTouchHelper::wasLongTouched_(helper));
    // By default a long touch suppresses the click. With this off, the release gives both.
    helper->cancelNormalTouchOnLongTouch = false;
    touch(TouchPhase::Began);
    EXPECT_FALSE(helper->wasLongTouched());
    clock->advance(200);
    EXPECT_EQ(touch(TouchPhase::Ended), "long end short #Up");

    touch(TouchPhase::Began);
    // Destroying the helper in mid-touch cancels the pending long touch and the end call, while
    // the button itself still goes back to its up frame.
    helper->destroy();
    clock->advance(1000);
    EXPECT_EQ(touch(TouchPhase::Ended), "#Up");
    EXPECT_FALSE(LongTouchHelper::wasLongTouched_(nullptr));
}

TEST_F(ButtonTest, ClicksCallAFunctionWithWhatItTakes)
{
    clip = show("Button");
    MouseListener::addClickListener(clip, {self, [this] { log += "none "; }});
    MouseListener::addClickListener(clip, {self, [this](Value context) { log += context.toText().str() + " "; }});
    // This listener is removed after its first click, so "five/click" is missing from the second
    // tap.
    MouseListener::addOnce(clip,
        {self, [this](Text context, Ref<Event> event) { log += context.str() + "/" + event->type().str() + " "; }},
        "five");
    // This is called when the touch ends, before the click listeners although it was added last,
    // and also when the finger has left the button.
    MouseListener::addTouchListener(clip, {self, [this] { log += "end "; }}, 5);
    EXPECT_EQ(tap(), "end none null five/click #Up");
    EXPECT_EQ(tap(), "end none null #Up");
    touch(TouchPhase::Began);
    EXPECT_EQ(touch(TouchPhase::Ended, 300), "end #Up");
}
