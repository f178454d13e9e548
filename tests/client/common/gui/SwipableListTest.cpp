/*
 * Drives a swipable list with simulated presses, moves and taps, on a clock that the tests advance
 * themselves. The fixture creates the list first, so that a test can set options before open()
 * fills it with pages and puts it on the stage. Page changes, clicks and pressed buttons are
 * written as words into a shared log; written() returns that text and empties it, so a test calls
 * it beforehand to drop earlier messages. Later tests attach a scroll bar and two kinds of page
 * dots, which have to agree with the list about the current page.
 */
#include "tests/client/common/gui/ListFixture.h"

#include "common/gui/GuiUtils.h"
#include "common/gui/nivoslider/NivoSlider.h"
#include "common/gui/nivoslider/NivoSlider2.h"
#include "common/gui/scrollpane/ScrollBar.h"
#include "common/gui/scrollpane/ScrollPane.h"
#include "common/gui/swipelist/SwipableList.h"
#include "starpak/definition/starscript/RaraUtils.h"
#include "starpak/definition/starscript/SvmNativeSuperClassManager.h"
#include "tests/client/starpak/SamplePackage.h"

// A page that shows a given clip and can be made to misbehave: it can throw when the movement
// starts or stops, or run a callback just before it is shown.
class PicturePage : public SwipablePanel {
    CLASS()
public:
    explicit PicturePage(Ref<RaraClip> clip) : clip(std::move(clip)) {}
    Ref<Container> component() override { return clip; }
    void onMovingStateChanged2(bool isMoving) override
    {
        // The base class goes first, so its own handling of the movement is complete before the
        // error leaves this method.
        SwipablePanel::onMovingStateChanged2(isMoving);
        if (fails)
            throw Error("no luck");
    }
    void beforePanelBecomeVisible() override
    {
        // The callback is taken out before it is called, so it runs once even if it makes the list
        // show pages again from within.
        if (auto call = std::exchange(onShown, nullptr))
            call();
    }

    bool fails = false;
    Function<void()> onShown;
    Ref<RaraClip> clip;
};

// A list with pages that are 260 pixels wide, with 20 pixels between them.
struct SwipableListTest : ListTest {
    void SetUp() override
    {
        ListTest::SetUp();
        // The list is not on the stage yet; tests that need limits or the continuous mode set them
        // between this point and open().
        list = make<SwipableList>(SwipeAxis::X);
    }
    void open(int count = 5)
    {
        auto pages = make<Array>();
        for (int i = 0; i < count; ++i) {
            auto page = make<PicturePage>(named(clip("Page"), Text("Prize ") + (i + 1)));
            // The log counts pages from 0 while the visible names count from 1: the page "Prize 1"
            // reports "collect0".
            listenTo(page->clip, "collect", "collect" + std::to_string(i));
            pages->push(page);
        }
        list->configPanels(pages);
        list->setViewport({0, 0, 260, 180});
        // Together with the width of 260 this makes a step of 280 pixels, so page n rests at -280
        // * n; page 2 is at -560.
        list->setSpaceBetweenPanels(20);
        list->setX(70);
        list->setY(30);
        StageHelper::addChild(list, StageLayer::Default);
        // The listeners are added last, so nothing the list may announce while it is set up gets
        // into the log.
        list->activePanelChangedSignal()->add(root, [this](int index) { log += "page" + std::to_string(index) + " "; });
        list->clicked()->add(root, [this] { log += "clicked "; });
    }
    double position() const { return as<RaraClip>(list->getChildByName("__SwipableList__content"))->x(); }
    // Writes one digit for each visible page, "23" for pages 2 and 3, which is unambiguous only
    // below ten pages.
    std::string visible() const
    {
        std::string pages;
        for (int i = 0; i < list->panelCount(); ++i)
            if (list->isPanelVisible(i))
                pages += std::to_string(i);
        return pages;
    }
    // Waits until the list has stopped moving.
    void rest() { clock->advance(500); }

    Ref<SwipableList> list;
};

// The list covers x from 70 to 330 and y from 30 to 210. Both points lie on its vertical middle
// line, 70 + 130 = 200; only the second one hits the "collect" button.
static constexpr Point kPage{200, 80};
static constexpr Point kButton{200, 182};

// Two things decide the page on release: whether the finger has gone more than half a step, 140
// pixels, and how fast its last step was. A fast last step wins: after -200 the list is past the
// middle, yet 22 back returns it to page 2.
TEST_F(SwipableListTest, GoesToThePageToWhichItIsSwiped)
{
    open();
    struct {
        const char* how;
        // How far the finger moves, starting at page 2: first slowly, then in one last step.
        double slow, last;
        int page;
    } rows[] = {
        {"not far enough", -100, 0, 2},
        {"half way", -140, 0, 2},
        {"a little further", -142, 0, 3},
        {"a fling forward", -20, -22, 3},
        {"a fling back from beyond the middle", -200, 22, 2},
        {"a push that is too slow", -20, -10, 2},
        {"back", 150, 0, 1},
        {"a fling back", 20, 22, 1},
        {"no movement", 0, 0, 2},
    };
    for (auto& [how, slow, last, page] : rows) {
        // Each row starts from page 2 by a jump, and the log is emptied so that the message of the
        // jump is not counted.
        list->changeToPanelIndex(2);
        written();
        press(kPage);
        moveBy(slow, 0);
        // These moves leave x alone and let the speed of the slow part fade, so that only the last
        // step can count as a fling.
        for (int i = 0; i < 30; ++i)
            moveBy(0, i % 2);
        EXPECT_DOUBLE_EQ(position(), -560 + slow) << how;
        if (last != 0)
            moveBy(last, 0);
        lift();
        // The target page is fixed and announced on release, before the slide begins, and it is
        // announced even if it is the page the list came from.
        EXPECT_EQ(list->listPosition(), page) << how;
        EXPECT_EQ(written(), "page" + std::to_string(page) + " ") << how;
        EXPECT_TRUE(list->isMoving());
        rest();
        EXPECT_EQ(position(), -280 * page) << how;
        EXPECT_FALSE(list->isMoving());
    }
}

TEST_F(SwipableListTest, BouncesAtItsEndsAndGoesNoFurtherThanItMay)
{
    // Both limits are set before open(), since the starting position counts only when the list is
    // first filled.
    list->setLastReachablePanelPosition(2);
    list->setStartingListPosition(2);
    open();
    EXPECT_EQ(list->listPosition(), 2);
    press(kPage);
    moveBy(-200, 0);
    // Beyond the last reachable page the list follows the finger only in part: 200 pixels of
    // movement become 39. On release it returns to -560.
    EXPECT_DOUBLE_EQ(position(), -560 - 39);
    lift();
    rest();
    EXPECT_EQ(position(), -560);

    // The list is already open, so this changes nothing and it stays at page 2.
    list->setStartingListPosition(1);
    EXPECT_EQ(list->listPosition(), 2);
    list->changeToPanelIndex(0);
    press(kPage);
    moveBy(200, 0);
    EXPECT_DOUBLE_EQ(position(), 39);
    lift();
    rest();
    EXPECT_EQ(position(), 0);
}

TEST_F(SwipableListTest, HoldsThePagesAroundThePresentOne)
{
    open();
    EXPECT_EQ(visible(), "0");
    list->changeToPanelIndex(3);
    EXPECT_EQ(visible(), "3");
    press(kPage);
    moveBy(60, 0);
    moveBy(0, 1);
    moveBy(0, 1);
    // The content is at -840 + 60 = -780, so page 2 reaches from -220 to 40 within the list and
    // page 3 starts at 60. On the stage the gap therefore lies between 110 and 130, which is why
    // the colours are taken at 74, 120 and 150.
    EXPECT_EQ(visible(), "23");
    expectColors({{"a page goes", 74, 150, kPageColor}, {"another comes", 150, 150, kPageColor},
        {"between them", 120, 150, 0x271350}});
    lift();
    rest();
    EXPECT_EQ(visible(), "3");
    list->setLeftRightPanelsDisplayBuffer(1);
    list->swipeToPanelIndex(2);
    // With one extra page on each side, page 3 holds 2, 3 and 4. These are still there as the
    // slide starts; only at its end do the pages around 2 replace them.
    EXPECT_EQ(visible(), "234");
    rest();
    EXPECT_EQ(visible(), "123");

    // The aspect overrides the decision for page 0 alone and leaves the result for other pages as
    // it is. The list still travels to page 0, but only its neighbour from the buffer is shown.
    ScriptingUtils::registerAspect(
        "SwipablePanel.shouldDisplayPanel", {root, [](Value point) {
                                                 auto panel = point.as<AspectJoinPoint>()->data().as<SwipablePanel>();
                                                 if (panel->panelIndex() == 0)
                                                     point.as<AspectJoinPoint>()->setReplacedData(false);
                                             }});
    list->swipeToPanelIndex(0);
    rest();
    EXPECT_EQ(visible(), "1") << "its place stays empty";
    EXPECT_EQ(position(), 0);
}

TEST_F(SwipableListTest, APageCanLeadToAnother)
{
    open(8);
    // The callback jumps to page 6 while the jump to page 3 is still in progress. The inner jump
    // has to win: the outer one must neither move the list back nor leave page 3 visible.
    as<PicturePage>(list->getPanelAtPosition(3))->onShown = {list, [this] { list->changeToPanelIndex(6); }};
    list->changeToPanelIndex(3);
    EXPECT_EQ(position(), -280 * 6);
    EXPECT_EQ(visible(), "6");
}

TEST_F(SwipableListTest, ADragNeverPressesAButton)
{
    open();
    tap(kButton);
    EXPECT_EQ(written(), "collect0 page0 ") << "a tap does, and the list slides to where it is";
    rest();

    press(kButton);
    // The finger returns to where it started, over the button, but the list has moved in between,
    // so the release must not count as a press.
    moveBy(-25, 0);
    moveBy(25, 0);
    lift();
    EXPECT_EQ(written(), "page0 ");
    clock->advance(330);
    // 330 ms are not yet enough for the list to count as still, while the 500 ms of rest() are.
    // Buttons stay off during this time.
    EXPECT_TRUE(list->isMoving()) << "for a moment after it has come to rest";
    press(kButton);
    clock->advance(1000);
    EXPECT_TRUE(list->isMoving()) << "a finger that comes down meanwhile keeps it so";
    lift();
    rest();
    EXPECT_FALSE(list->isMoving());
    written();
    tap(kButton);
    EXPECT_EQ(written(), "collect0 page0 ");

    list->swipeToPanelIndex(3);
    clock->advance(100);
    // The jump cuts the slide to page 3 short after 100 ms. It has to end the moving state as
    // well, or the button on page 1 would stay deaf.
    list->changeToPanelIndex(1);
    rest();
    written();
    tap(kButton);
    EXPECT_EQ(written(), "collect1 page1 ") << "a jump ends the slide, and its buttons hear again";
}

TEST_F(SwipableListTest, AnErrorOfAPageOrAListenerDoesNotAffectTheButtonsOfOtherPages)
{
    // Added before open(), so this listener throws ahead of the one that writes the log; "page1"
    // shows that the signal goes on to the next listener.
    list->activePanelChangedSignal()->add([](int) { throw Error("no luck"); });
    open(2);
    // Page 0 throws when it is told about the movement. Page 1 must still be told when it ends, or
    // its button would not react to the tap below.
    as<PicturePage>(list->getPanelAtPosition(0))->fails = true;
    turn([&] { list->swipeToPanelIndex(1); });
    rest();
    EXPECT_EQ(written(), "page1 ");
    tap(kButton);
    EXPECT_EQ(written(), "collect1 page1 ");
}

TEST_F(SwipableListTest, AContinuousListGlides)
{
    list->setContinuousList(true);
    open();
    tap(kPage);
    EXPECT_EQ(written(), "clicked ");
    press(kPage);
    moveBy(-12, 0);
    lift();
    // The glide starts at half the last step, 6 pixels per frame, and loses 0.75 each frame. That
    // adds 6 + 5.25 + ... + 0.75 = 27, so the list stops at -39 after eight frames, without
    // snapping to a page.
    double expected = -12;
    for (double velocity = -6; velocity < 0; velocity += 0.75)
        expected += velocity;
    clock->advanceFrames(60);
    EXPECT_DOUBLE_EQ(position(), expected);
    EXPECT_FALSE(list->isMoving());
    EXPECT_EQ(list->listPosition(), 0);
    press(kPage);
    moveBy(100, 0);
    lift();
    clock->advanceFrames();
    // The drag of 100 from -39 would lead past the start, so the position is held at 0.
    EXPECT_EQ(position(), 0) << "a continuous list never bounces";

    press(kPage);
    moveBy(-60, 0);
    lift();
    list->setDisableMouseMovement(true);
    EXPECT_FALSE(list->isMoving()) << "nothing would end the glide any more";
    written();
    tap(kPage);
    EXPECT_EQ(written(), "");

    list->setDisableMouseMovement(false);
    // The listener switches the mouse off from within the message that the list has begun to move.
    // The buttons, which are off during movement, must not stay off after this nested stop.
    list->movingStateChangedSignal()->add(root, [this] { list->setDisableMouseMovement(true); });
    press(kPage);
    moveBy(-60, 0);
    auto button = list->getActivePanel()->component()->getChildByName("collect");
    EXPECT_TRUE(SmartButton::getSmartButton(as<RaraClip>(button))->responsive()) << "stopped as it began to move";
}

TEST_F(SwipableListTest, StaysWhereItIsWhenItLosesItsTouchOrTheStage)
{
    open();
    list->changeToPanelIndex(2);
    press(kPage);
    moveBy(-60, 0);
    // A cancelled touch brings no release, so the list has to end the drag by itself and slide
    // back to page 2.
    stage->cancelTouches();
    rest();
    EXPECT_EQ(list->listPosition(), 2) << "the system has cancelled the touch";

    press(kPage);
    moveBy(-200, 0);
    // Taken off the stage in mid-drag, the list settles as if released: 200 pixels are more than
    // half a step, so it is at page 3 when it returns.
    list->removeFromParent();
    rest();
    written();
    moveBy(-300, 0);
    lift();
    EXPECT_EQ(written(), "") << "the destroyed object ignores touches";
    StageHelper::addChild(list, StageLayer::Default);
    EXPECT_EQ(position(), -280 * 3);
    press(kPage);
    moveBy(200, 0);
    lift();
    rest();
    EXPECT_EQ(list->listPosition(), 2);

    press(kPage);
    moveBy(-50, 0);
    // The button is fetched while the list is intact, so that its state can be compared after the
    // list is destroyed.
    auto button = list->getActivePanel()->component()->getChildByName("collect");
    EXPECT_FALSE(SmartButton::getSmartButton(as<RaraClip>(button))->responsive());
    list->destroy();
    // A second destroy() and later requests to change the page have to do nothing, without
    // failing.
    list->destroy();
    list->swipeToPanelIndex(1);
    list->changeToPanelIndex(1);
    rest();
    lift();
    EXPECT_TRUE(SmartButton::getSmartButton(as<RaraClip>(button))->responsive());
}

TEST_F(SwipableListTest, ListsAreFreedWithTheirPopup)
{
    // Free what other tests have left, because the objects are counted below.
    Lives::collectCycles();
    hold(Platform::WINDOWS);
    // The work is done inside a function so that its local references to the popup and the pane
    // are gone before the objects are counted.
    turn([this] {
        open();
        auto popup = show("GiftPopup");
        popup->addChild(list);
        auto pane = ScrollPane::installScrollPaneOnRaraClip(popup->getRaraClip("list"), ScrollAxis::Y);
        NivoSlider2::createOnSwipableList(show("Dots"), list);
        pane->changeContentPosition(-10);
        tap(kPage);
        rest();
        // Shows that the census does count the list while it lives; without this, the zeros at the
        // end would prove little.
        EXPECT_EQ(Lives::census()[SwipableList::record().name().str()], 1);
        // The fixture's member is a reference too and would keep the list alive through the count.
        list = nullptr;
        popup->parent()->removeChildren();
        tap(kPage);
    });
    Lives::freeUnheld();
    Lives::collectCycles();
    // Collecting cycles can let go of further objects, so those without a holder are freed once
    // more before the census.
    Lives::freeUnheld();
    auto census = Lives::census();
    for (auto* record : {&SwipableList::record(), &PicturePage::record(), &ScrollPane::record(), &ScrollBar::record(),
             &NivoSlider2::record(), &SmartButton::record()})
        EXPECT_EQ(census[record->name().str()], 0) << record->name().view();
}

TEST_F(SwipableListTest, ScriptsMakePages)
{
    // The script class extends a native class, which has to be registered before the script can be
    // used.
    SvmNativeSuperClassManager::instance()->registerAll();
    PackageWriter writer;
    // The clip is null until beforePanelBecomeVisible() creates it, so the list may ask for the
    // component only after that call. The log also shows that panelIndex is already set when
    // doPrivateConfigPanel() runs.
    writer.addScript(R"(
import com.orvanta.client.common.gui.GuiUtils;
import com.orvanta.client.common.gui.swipelist.SwipablePanel;
class ScriptPage extends SwipablePanel {
    var clip = null;
    var log:String = "";
    override function get component() { return clip; }
    override function doPrivateConfigPanel() { log += panelIndex; }
    override function beforePanelBecomeVisible() {
        clip = GuiUtils.createClip("com.orvanta.lists.Page");
        log += " comes";
    }
    override function afterPanelBecameHidden() { log += " goes"; }
})",
        "page.script");
    RaraPakLibrary::registerLibrary(readWhole(writer, "page.starpak"));
    auto pages =
        arrayOf(RaraUtils::createInstance("ScriptPage", nullptr), RaraUtils::createInstance("ScriptPage", nullptr));
    list->configPanels(pages);
    list->setViewport({0, 0, 260, 180});
    StageHelper::addChild(list, StageLayer::Default);
    list->swipeToPanelIndex(1);
    rest();
    auto logOf = [&](int index) { return RaraUtils::getProperty((*pages)[index].toObject(), "log").toText(); };
    // Page 0 was shown at the start and hidden by the swipe, so its log has all three steps, while
    // page 1 has not been hidden yet.
    EXPECT_EQ(logOf(0), "0 comes goes");
    EXPECT_EQ(logOf(1), "1 comes");
    EXPECT_TRUE(list->getActivePanel()->component()->stage());
}

TEST_F(SwipableListTest, ABarMovesItWithTheMouse)
{
    hold(Platform::WINDOWS);
    open();
    auto clip = show("GiftPopup")->getRaraClip("scrollBar");
    auto bar = make<ScrollBar>(clip, ScrollAxis::Y);
    bar->setSwipableList(list);
    bar->init();
    // The block of the scroll bar can be moved by 132 pixels.
    for (auto [part, page] : {std::pair{0.37, 1}, {0.375, 2}, {1., 4}, {2., 4}}) {
        list->changeToPanelIndex(0);
        press({332, 60});
        moveBy(0, part * 132);
        // Five pages give four steps along the 132 pixels, rounded to the nearest: 0.37 * 4 = 1.48
        // leads to page 1, 0.375 * 4 = 1.5 to page 2. Dragging to twice the length stops at page
        // 4. The page changes during the drag, before the release.
        EXPECT_EQ(list->listPosition(), page) << part;
        lift();
        rest();
        EXPECT_EQ(position(), -280 * page);
    }
    tap({332, 45});
    EXPECT_EQ(list->listPosition(), 3);
    // The first tap goes from page 3 to 4; the other two find no further page and change nothing.
    for (int i = 0; i < 3; ++i)
        tap({332, 248});
    EXPECT_EQ(list->listPosition(), 4);
}

// ---- Dots ----

TEST_F(SwipableListTest, DotsShowThePageAndLeadToOthers)
{
    auto dots = show("Dots", 200, 240);
    open();
    auto slider = NivoSlider2::createOnSwipableList(dots, list);
    // The five dots are the first children, in page order, so the text has one character for each
    // page, with "o" for the current one.
    auto lit = [&] {
        std::string all;
        for (int i = 0; i < 5; ++i)
            all += SmartButton::getSmartButton(as<RaraClip>(dots->getChildAt(i)))->pressed() ? "o" : ".";
        return all;
    };
    EXPECT_EQ(lit(), "o....");
    // The dots are 28 pixels apart and centred on the clip, from -56 to 56, with the arrows one
    // step further out at -84 and 84. Dot 3 is therefore at -56 + 3 * 28 = 28, where the next tap
    // goes.
    EXPECT_EQ(dots->getChildAt(0)->x(), -56);
    EXPECT_EQ(dots->getChildAt(6)->x(), 84);
    tap({200 + 28, 240});
    EXPECT_EQ(lit(), "...o.");
    rest();
    EXPECT_EQ(position(), -840);
    expectColors({{"the dot of the page", 228, 240, kGoldColor}, {"another one", 200, 240, 0x4a3585}});
    for (const char* expected : {"....o", "....o"}) {
        tap({200 + 84, 240});
        EXPECT_EQ(lit(), expected) << "there is no page after the last";
        rest();
    }
    tap({200 - 84, 240});
    rest();
    press(kPage);
    moveBy(150, 0);
    EXPECT_EQ(lit(), "...o.");
    lift();
    EXPECT_EQ(lit(), "..o..") << "when the list is let go of";
    slider->destroy();
    EXPECT_EQ(dots->numChildren(), 0);
    rest();

    dots = show("Dots", 200, 240);
    // The property is set before the slider is created on this clip. The arrows then wrap around:
    // back from page 0 leads to 4, and forward from 4 to 0.
    dots->putClientProperty("cyclic", true);
    list->changeToPanelIndex(0);
    NivoSlider2::createOnSwipableList(dots, list);
    tap({200 - 84, 240});
    EXPECT_EQ(lit(), "....o");
    tap({200 + 84, 240});
    EXPECT_EQ(lit(), "o....");
}

// This slider only asks its owner for a page and leaves its own selection alone. In the first row
// dot 2 stays selected throughout: left asks for 1, the dots for 0 and 1, dot 2 for nothing, and
// right wraps to 0.
TEST_F(SwipableListTest, OlderDotsAskTheirOwner)
{
    struct {
        const char* art;
        const char* dot;
        int selected;
        bool isCyclic;
        // The pages that are requested by tapping the left arrow, the first three dots and the right arrow. Missing
        // parts request nothing.
        const char* asked;
    } rows[] = {
        {"com.orvanta.TheEmptyClip", "com.orvanta.lists.PlainDot", 2, true, "1 0 1 0 "},
        {"com.orvanta.TheEmptyClip", "com.orvanta.lists.PlainDot", 0, false, "1 2 1 "},
        {"com.orvanta.lists.PatternDots", nullptr, 2, false, "1 0 1 "},
        {"com.orvanta.lists.PlacedDots", nullptr, 1, false, "0 "},
    };
    for (auto& [art, dot, selected, isCyclic, asked] : rows) {
        auto view = RaraPakLibrary::createRaraClip(art);
        view->putClientProperty("xDistanceBetweenPoints", 30);
        GuiUtils::setLocation(view, {200, 240});
        StageHelper::addChild(view, StageLayer::Default);
        Function<void(int)> onClick(root, [this](int page) { log += std::to_string(page) + " "; });
        auto slider = make<NivoSlider>(view, onClick, nullptr, isCyclic);
        // The names are null for art that brings its own dots; the other rows name the clips from
        // which three dots and the arrows are made.
        slider->configureDynamicPoints(
            dot, 3, dot ? "com.orvanta.lists.PreviousArrow" : nullptr, dot ? "com.orvanta.lists.NextArrow" : nullptr);
        slider->init();
        EXPECT_EQ(slider->getSelectedPointIndex(), 0);
        // Setting the selection from code must not call onClick, or the log would begin with a
        // page that nobody tapped.
        slider->setSelectedIndex(selected);
        EXPECT_EQ(slider->getSelectedPointIndex(), selected);
        for (int x : {-60, -30, 0, 30, 60})
            tap({200. + x, 240});
        EXPECT_EQ(written(), asked) << art;
        // All views are placed at the same point, so this one has to go before the taps of the
        // next row.
        view->removeFromParent();
        slider->destroy();
    }
}

#include "tests/client/common/gui/SwipableListTest.classes.h"
