/*
 * Drives a list in a popup with simulated fingers, a mouse and direct calls, and checks where its
 * content stands. open() fills the list and installs the pane, which also creates a scroll bar on
 * platforms with a mouse. Positions are 0 at the top and negative further down; twenty rows take
 * 1040 pixels, 208 are visible, and the lowest position is -828. Pane and bar keep each other up
 * to date, so tests move one and look at the other.
 */
#include "tests/client/common/gui/ListFixture.h"

#include "common/gui/scrollpane/ScrollBar.h"
#include "common/gui/scrollpane/ScrollPane.h"
#include "common/tasks/TweenTask.h"

// A popup with a list of gifts. Each row is 52 pixels high, and four rows are visible.
struct ScrollPaneTest : ListTest {
    // The rows are added before the pane is installed, so that it finds the content at its full
    // length. Calling this again opens a new popup and replaces the members.
    void open(int gifts = 20)
    {
        popup = show("GiftPopup");
        list = popup->getRaraClip("list");
        for (int i = 0; i < gifts; ++i) {
            auto row = named(clip("GiftRow"), Text("Gift ") + (i + 1));
            row->setY(i * 52);
            listenTo(row, "collect", "collect" + std::to_string(i + 1));
            as<Container>(list->getChildByName("content"))->addChild(row);
        }
        auto installed = ScrollPane::installOnRaraClip(list, ScrollAxis::Y);
        pane = installed->scrollPane;
        // Null on platforms without a mouse.
        bar = installed->scrollBar;
    }
    double position() const { return pane->contentPos(); }

    Ref<RaraClip> popup, list;
    Ref<ScrollPane> pane;
    Ref<ScrollBar> bar;
};

// A place on the list that is clear of the button in the row.
static constexpr Point kMiddle{160, 150};
// The position of the button in the first row.
static constexpr Point kCollect{258, 66};

TEST_F(ScrollPaneTest, FollowsTheFingerAndGlidesOn)
{
    open();
    EXPECT_EQ(list->getClientProperty("__ScrollPane__"), Value(pane));
    press(kMiddle);
    moveBy(0, -20);
    // The content moves by 0.7 of the finger's way: 20 pixels give 14.
    EXPECT_DOUBLE_EQ(position(), -14) << "from the first pixel on, a little slower";
    EXPECT_FALSE(pane->isDragging());
    double before = position();
    lift();
    // Lifting the finger makes the first step at once, and each frame makes one that is 1.5
    // shorter. Together they are 38.5 pixels, so the list comes to rest at -52.5.
    for (double step : {10., 8.5, 7., 5.5, 4., 2.5, 1., 0., 0.}) {
        EXPECT_DOUBLE_EQ(before - position(), step);
        before = position();
        clock->advanceFrames();
    }
    expectColors({{"between two rows", 160, 91, kFrameColor}, {"a row", 160, 60, 0x522f9d}});

    press(kMiddle);
    moveBy(0, -50);
    EXPECT_FALSE(pane->isDragging());
    // The content follows from the start, but 50 pixels don't count as a drag yet. This small move
    // goes beyond them.
    moveBy(30, -0.5);
    EXPECT_TRUE(pane->isDragging());
    for (int i = 0; i < 200; ++i)
        moveBy(0, -30);
    EXPECT_DOUBLE_EQ(position(), 208 - 20 * 52 + 4) << "the list can't be moved far beyond its end";
    lift();
    clock->advanceFrames();
    EXPECT_FALSE(pane->isDragging()) << "a glide into an end is over at once";
}

TEST_F(ScrollPaneTest, AButtonInItIsPressedByATapAndNotByADrag)
{
    open();
    tap(kCollect);
    EXPECT_EQ(written(), "collect1 ");
    EXPECT_EQ(position(), 0);

    press(kCollect);
    // 80 pixels are enough for a drag, which takes the press away from the button for good, even
    // if the finger returns to where it began.
    for (int i = 0; i < 10; ++i)
        moveBy(0, -8);
    for (int i = 0; i < 10; ++i)
        moveBy(0, 8);
    lift();
    EXPECT_EQ(written(), "") << "though the finger is on the button again";
    // The list and the button need some frames to settle before the next tap.
    clock->advanceFrames(60);
    EXPECT_EQ(list->fishRaraClip("collect")->currentLabel(), "#Up") << "it looks pressed no longer";
    tap(kCollect);
    EXPECT_EQ(written(), "collect1 ");
}

TEST_F(ScrollPaneTest, StopsWhenTheSystemCancelsTheTouch)
{
    open();
    bool isDragging = false;
    pane->dragStateChanged()->add(root, [&](bool dragging) { isDragging = dragging; });
    // Leaves the finger down, so each case below can end the drag in its own way. The position
    // returned is where the list must stay, without gliding on.
    auto drag = [&] {
        press(kMiddle);
        moveBy(0, -100);
        EXPECT_TRUE(isDragging);
        return position();
    };
    double before = drag();
    stage->cancelTouches();
    clock->advanceFrames(20);
    EXPECT_EQ(position(), before) << "the system has cancelled the touch";
    EXPECT_FALSE(isDragging);

    before = drag();
    pane->setEnabled(true);
    EXPECT_FALSE(isDragging) << "a script that returns true disables dragging";
    // The finger is still down, but its drag has ended, so neither this move nor lifting it has an
    // effect.
    moveBy(0, -50);
    lift();
    clock->advanceFrames(20);
    EXPECT_EQ(position(), before);
    pane->setEnabled(false);

    before = drag();
    popup->removeFromParent();
    EXPECT_FALSE(isDragging) << "the popup was closed";
    lift();
    // Back on the stage, the list must not resume the drag or start a glide.
    StageHelper::addChild(popup, StageLayer::Default);
    clock->advanceFrames(20);
    EXPECT_EQ(position(), before);

    drag();
    StageHelper::destroy();
    EXPECT_FALSE(isDragging) << "the game restarts";
}

TEST_F(ScrollPaneTest, SecondFingersChangeNothing)
{
    open();
    press(kMiddle);
    moveBy(0, -40);
    touch(TouchPhase::Began, {160, 60}, 2);
    touch(TouchPhase::Moved, {160, 200}, 2);
    // 0.7 of the 40 pixels that the first finger moved. The 140 pixels of the second add nothing,
    // and lifting it starts no glide because the first is still down.
    EXPECT_DOUBLE_EQ(position(), -28);
    touch(TouchPhase::Ended, {160, 200}, 2);
    clock->advanceFrames(5);
    EXPECT_DOUBLE_EQ(position(), -28);
}

TEST_F(ScrollPaneTest, IsMovedByCodeWithinItsLimits)
{
    open();
    int told = 0;
    pane->contentLocationChanged()->add(root, [&] { ++told; });
    // Positions outside of 0 to -828 are moved to the nearer limit.
    for (auto [wanted, got] : {std::pair{-100., -100.}, {50., 0.}, {0., 0.}, {-5000., -828.}}) {
        pane->changeContentPosition(wanted);
        EXPECT_EQ(position(), got);
    }
    EXPECT_EQ(told, 4) << "listeners are notified even if the position doesn't change";

    pane->changeContentPosition(-100);
    auto task = pane->createTweenToPositionTask(-300, 1);
    // The content is moved after the task was created and before it runs, and the task must still
    // arrive at its goal.
    pane->changeContentPosition(0);
    task->execute();
    clock->advance(500);
    // More than two thirds of the way is done at half time, so the movement is fast at first and
    // slow at the end.
    EXPECT_LT(position(), -200);
    clock->advance(600);
    EXPECT_EQ(position(), -300);

    // 100 pixels fit into the visible 208, which leaves 0 as the one valid position. It is applied
    // when the pane is refreshed and asked to move, even to where it already is.
    pane->setContentHeightOrWidth(100);
    EXPECT_EQ(position(), -300) << "a new length moves nothing by itself";
    pane->refresh();
    pane->changeContentPosition(position());
    EXPECT_EQ(position(), 0);

    // A task may outlive its pane. Running it then must neither fail nor move the content.
    auto late = pane->createTweenToPositionTask(-50, 1);
    pane->destroy();
    late->execute();
    clock->advance(2000);
    pane->changeContentPosition(-10);
    EXPECT_EQ(position(), 0) << "nothing is left to move";
}

TEST_F(ScrollPaneTest, ScriptsDecideHowItSlowsDown)
{
    open();
    ScriptingUtils::registerAspect(
        "ScrollPane.getNewVelocity", {root, [](Value point) {
                                          // The last number in the array is the current velocity.
                                          // Halving it from -16 gives steps of 8, 4 and 2; then -2
                                          // is no longer below the limit and the glide ends. The
                                          // 0.7 applies to the finger's own 16 pixels.
                                          auto data = point.as<AspectJoinPoint>();
                                          double velocity = data->data().as<Array>()->last().toNumber();
                                          data->setReplacedData(velocity < -2 ? velocity / 2 : 0);
                                      }});
    press(kMiddle);
    moveBy(0, -16);
    lift();
    clock->advanceFrames(20);
    EXPECT_DOUBLE_EQ(position(), -16 * 0.7 - 8 - 4 - 2);
}

// ---- With a mouse ----

TEST_F(ScrollPaneTest, TheBarIsForTheMouseOnly)
{
    open();
    EXPECT_FALSE(bar);
    EXPECT_FALSE(popup->getChildByName("scrollBar"));

    // The platform is changed before the popup is opened, because installing the pane decides
    // whether there is a bar.
    hold(Platform::WINDOWS);
    open();
    ASSERT_TRUE(bar);
    press(kMiddle);
    moveBy(0, -100);
    lift();
    EXPECT_EQ(position(), 0) << "the list itself can't be dragged";
}

TEST_F(ScrollPaneTest, TheBarMovesTheListAndFollowsIt)
{
    hold(Platform::WINDOWS);
    open();
    auto clip = popup->getRaraClip("scrollBar");
    auto tracker = clip->getRaraClip("blockTracker");
    auto enabled = [&] {
        auto is = [&](const char* name) { return SmartButton::getSmartButton(clip->getRaraClip(name))->enabled(); };
        return std::string(is("upButton") ? "up " : "") + (is("downButton") ? "down" : "");
    };
    EXPECT_EQ(tracker->y(), 20);
    EXPECT_EQ(enabled(), "down");
    // Half of -828. The block is then at 86, so its whole way is 132 pixels, from 20 to 152.
    pane->changeContentPosition(-414);
    EXPECT_EQ(tracker->y(), 86) << "half way";
    EXPECT_EQ(enabled(), "up down");

    Point block{332, 140};
    press(block);
    // 33 pixels are a quarter of the block's way and move the list by a quarter of 828, which is
    // 207, from -414 to -621.
    moveBy(0, 33);
    EXPECT_DOUBLE_EQ(position(), -621);
    expectColors({{"the block", 329, 170, 0xf2c860}, {"where it was", 332, 100, 0x0d0626}});
    // Far beyond both ends the block stays in its track while the finger goes on.
    moveBy(0, 500);
    EXPECT_DOUBLE_EQ(position(), -828);
    EXPECT_EQ(enabled(), "up ");
    moveBy(0, -700);
    EXPECT_EQ(position(), 0);
    lift();
    moveBy(0, 100);
    clock->advanceFrames(5);
    EXPECT_EQ(position(), 0) << "released beside the bar";

    // Each tap on the lower button moves the list by one row.
    for (double expected : {-52, -104}) {
        tap({332, 248});
        EXPECT_EQ(position(), expected);
    }
    tap({332, 45});
    EXPECT_EQ(position(), -52);

    // The bar is still there after its pane is gone, and a tap on it must do no harm.
    pane->destroy();
    tap({332, 248});
    bar->destroy();
    EXPECT_FALSE(popup->getChildByName("scrollBar"));
}

TEST_F(ScrollPaneTest, TheBarDoesNotMoveIfEverythingIsVisible)
{
    hold(Platform::WEB);
    // Three rows take 156 of the 208 visible pixels.
    open(3);
    auto tracker = popup->getRaraClip("scrollBar")->getRaraClip("blockTracker");
    press({332, 80});
    moveBy(0, 60);
    EXPECT_EQ(position(), 0);
    EXPECT_EQ(tracker->y(), 20);

    // The scroll bar may be added to the stage before its list, whose size isn't known then.
    popup = clip("GiftPopup");
    popup->addChildAt(popup->getRaraClip("scrollBar"), 0);
    ScrollPane::installOnRaraClip(popup->getRaraClip("list"), ScrollAxis::Y);
    StageHelper::addChild(popup, StageLayer::Default);
    tracker = popup->getRaraClip("scrollBar")->getRaraClip("blockTracker");
    EXPECT_EQ(tracker->y(), 20);

    // A bar without a clip is accepted, while a clip without the parts of a bar is refused and
    // must not keep a reference to the failed bar.
    make<ScrollBar>(nullptr, ScrollAxis::Y)->init();
    auto row = clip("GiftRow");
    EXPECT_THROW(make<ScrollBar>(row, ScrollAxis::Y), Error) << "no art of a bar";
    EXPECT_FALSE(row->getClientProperty("__ScrollBar__").toBoolean());
}
