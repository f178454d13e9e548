// Tests how the components of a screen share its space.

#include "tests/client/common/gui/OnDevice.h"

#include "runtime/Turn.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/starscript/RaraUtils.h"
#include "starpak/definition/starscript/SvmNativeSuperClassManager.h"
#include "tests/client/starpak/SamplePackage.h"
#include "ui/application/layout2/AbstractLayoutComponent.h"
#include "ui/application/layout2/ContainerEdgeLayoutManager.h"
#include "ui/application/layout2/LayoutComponent.h"
#include "ui/application/layout2/TestLayoutComponent.h"

// Checks how a ContainerEdgeLayoutManager places, scales and docks components along the edges of a
// container and how much of the area it leaves. A test calls begin() to get a new manager with a
// known area, add() to register parts, adjusts their configurations and then runs
// layoutContainer(). The results are read back as text, from the views with placeOf() and from the
// manager's four edges with left(). Configurations have to be changed before the layout runs,
// because it is the run that turns them into positions and scales.
struct EdgeLayoutTest : OnDevice {
    Ref<Container> container = make<Container>();
    Ref<ContainerEdgeLayoutManager> layout = make<ContainerEdgeLayoutManager>(container);

    void SetUp() override
    {
        OnDevice::SetUp();
        hold(Platform::ANDROID, Brand::Orvanta, 1000, 600);
        StageHelper::addChild(container, StageLayer::Default);
    }
    void begin(bool innerDocking, double width = 1000, double height = 600)
    {
        // A new manager starts without the components of the one it replaces, so a test can call
        // begin() again to drop what it added before.
        layout = make<ContainerEdgeLayoutManager>(container, innerDocking);
        // The last two values are the coordinates of the bottom and right edges, not margins: an
        // untouched area of 1000 by 600 reads "0 0 1000 600" in left().
        layout->setInsets(make<Insets>(0, 0, height, width));
    }
    // Adds a component that was designed with 200 by 100 pixels. `share` is its part of the container's width.
    Ref<LayoutComponent> add(Ref<AnchorEdge> anchor, double share, int priority = 0, bool takesRoom = true)
    {
        // The default scale orientation is by width, so a share of 0.2 in a width of 1000 gives
        // 200 pixels and a scale of 1. `takesRoom` fills two adjacent flags, so a part takes room
        // by both or by neither.
        auto component = make<TestLayoutComponent>("part", 200, 100, "red", anchor->name(), priority,
            LayoutLocation::ContainerEdge, ScaleOrientation::ScaleWidth, share, anchor, takesRoom, takesRoom, false);
        layout->addLayoutComponent(component);
        return component;
    }
    static Ref<ComponentLayoutConfiguration> configurationOf(const Ref<LayoutComponent>& component)
    {
        return as<ComponentLayoutConfiguration>(component->layoutConfiguration());
    }
    // The order is left, top, right, bottom, which differs from the order in which begin() passes
    // the insets.
    std::string left()
    {
        return (Text::of(layout->left) + " " + layout->top + " " + layout->right + " " + layout->bottom).str();
    }
};

static std::string placeOf(const Ref<LayoutComponent>& component)
{
    auto view = component->view();
    return (Text::of(view->x()) + " " + view->y() + " x" + view->scaleX()).str();
}

// Higher priorities dock first, whatever the order of adding. `first` is 100 by 50 pixels, so
// `second` starts at 50 and ends at 150, and its gap of 20 moves the top edge to 170. The 430
// pixels below allow the centre a scale of 4.3 and put its middle at 170 + 215 = 385. The centre
// takes no room, so `side` still docks at 1000 and moves the right edge to 800.
TEST_F(EdgeLayoutTest, DocksByPriorityAndLeavesTheRest)
{
    begin(true);
    auto second = add(AnchorEdge::TOP_CENTER, 0.2, 1);
    auto first = add(AnchorEdge::TOP_CENTER, 0.1, 2);
    auto side = add(AnchorEdge::MIDDLE_RIGHT, 0.2, -1);
    auto centre = add(AnchorEdge::MIDDLE_CENTER, NaN, 0);
    configurationOf(second)->setGapY(20);
    configurationOf(second)->setOffsetX(10);
    layout->layoutContainer();
    EXPECT_EQ(placeOf(first), "500 0 x0.5");
    EXPECT_EQ(placeOf(second), "510 50 x1");
    EXPECT_EQ(placeOf(centre), "500 385 x4.3");
    EXPECT_EQ(placeOf(side), "1000 385 x1");
    EXPECT_EQ(left(), "0 170 800 600");
    EXPECT_EQ(container->getChildIndex(first->view()), 3) << "the first is on top";

    layout->layoutContainer();
    EXPECT_EQ(left(), "0 170 800 600") << "each layout starts with the whole area";
}

// Without inner docking the area grows outwards. `inner` is 100 high and moves the top edge from 0
// to -100. `outer` is 400 by 200 and stands on that edge, which then moves to -300. As a corner
// part it also moves the left edge by its width, to -400.
TEST_F(EdgeLayoutTest, ComponentsOutsideOfAnAreaDoNotOverlap)
{
    begin(false, 400, 200);
    auto inner = add(AnchorEdge::TOP_CENTER, 0.5, 1);
    auto outer = add(AnchorEdge::TOP_LEFT, 1, 0);
    layout->layoutContainer();
    EXPECT_EQ(placeOf(inner), "200 0 x1");
    EXPECT_EQ(placeOf(outer), "0 -100 x2");
    EXPECT_EQ(left(), "-400 -300 400 200");
}

TEST_F(EdgeLayoutTest, ScalesWithinWhatIsFree)
{
    // The area is 1000 by 300 and the part 200 by 100. A full width would need a scale of 5, but
    // inside the area the height allows only 300 / 100 = 3, while outside nothing limits it. By
    // height, a share of 2 asks for 6 and gets the 5 that the width allows. A `most` of -1 or 0
    // sets no limit.
    struct {
        bool inner;
        double share, most;
        Ref<ScaleOrientation> orientation;
        double scale;
    } rows[] = {
        {true, 0.5, -1, ScaleOrientation::ScaleWidth, 2.5},
        {true, 1, -1, ScaleOrientation::ScaleWidth, 3},
        {false, 1, -1, ScaleOrientation::ScaleWidth, 5},
        {true, 1, 0, ScaleOrientation::ScaleHeight, 3},
        {true, 2, 0, ScaleOrientation::ScaleHeight, 5},
        {true, 0.5, 1, nullptr, 1},
        {true, NaN, -1, nullptr, 1},
    };
    for (auto& row : rows) {
        begin(row.inner, 1000, 300);
        auto component = add(AnchorEdge::BOTTOM_LEFT, row.share);
        configurationOf(component)->setScaleOrientation(row.orientation);
        configurationOf(component)->setComponentMaxScaleFactor(row.most);
        layout->layoutContainer();
        EXPECT_EQ(component->view()->scaleX(), row.scale) << row.share << " " << row.most;
    }
}

// The first part is 250 high, and its gap of 500 moves the top edge to 750, below the bottom edge
// at 300. Parts that come later get a scale of 0 instead of a negative one.
TEST_F(EdgeLayoutTest, ShowsNothingWhereNoRoomIsLeft)
{
    begin(true, 1000, 300);
    configurationOf(add(AnchorEdge::TOP_CENTER, 0.5, 2))->setGapY(500);
    auto late = add(AnchorEdge::MIDDLE_CENTER, NaN, 1);
    auto later = add(AnchorEdge::BOTTOM_RIGHT, 0.5, 0);
    layout->layoutContainer();
    EXPECT_EQ(late->view()->scaleX(), 0);
    EXPECT_EQ(later->view()->scaleX(), 0);
}

TEST_F(EdgeLayoutTest, ExtraLayoutsHoldRoomInThisRunOnly)
{
    begin(true);
    auto side = add(AnchorEdge::MIDDLE_LEFT, 0.1);
    auto extra = configurationOf(side)->clone();
    extra->setAnchorEdge(AnchorEdge::MIDDLE_RIGHT);
    // The copy must not bring extra layouts of its own, so that only "balance" is added to the
    // side part.
    extra->setExtraLayouts(nullptr);
    configurationOf(side)->extraLayouts()->set("balance", extra);
    // The left part and its extra each take 100 pixels. If a run kept the extras of the run
    // before, three runs would leave four components instead of two, and the area would be
    // narrower.
    for (int run = 0; run < 3; ++run)
        layout->layoutContainer();
    EXPECT_EQ(left(), "100 0 900 600");
    EXPECT_EQ(layout->layoutComponents()->size(), 2);
    EXPECT_EQ(container->numChildren(), 2);
}

class BrokenComponent : public LayoutComponent {
    CLASS()
public:
    using LayoutComponent::LayoutComponent;
    // The error is thrown while the layout runs, not when the component is added.
    void prepareLayoutComponent() override { throw Error("no art"); }
};

TEST_F(EdgeLayoutTest, ABrokenComponentDoesNotAffectOthers)
{
    begin(true);
    std::vector<Text> errors;
    auto ear = make<Container>();
    Function<void(Error)> hear{ear, [&](Error error) { errors.push_back(error.message()); }};
    uncaughtErrors()->add(hear);
    auto shape = make<TestLayoutComponent>(
        "", 100, 100, "blue", "TOP_LEFT", 0, nullptr, nullptr, 0.1, AnchorEdge::TOP_LEFT, true, true, false);
    layout->addLayoutComponent(make<LayoutComponent>(make<Container>()));
    layout->addLayoutComponent(make<LayoutComponent>(make<Container>(), Rectangle(), shape->layoutConfiguration()));
    layout->addLayoutComponent(make<BrokenComponent>(make<Container>(), Rectangle(), shape->layoutConfiguration()));
    auto withoutBounds = make<LayoutComponent>(shape->view(), Rectangle(), shape->layoutConfiguration());
    layout->addLayoutComponent(withoutBounds);
    layout->layoutContainer();
    // The listener writes to the local `errors`, so it has to be removed before the test returns.
    uncaughtErrors()->remove(hear);
    EXPECT_EQ(errors, std::vector<Text>{"no art"});
    // Four components were added, so one of them isn't kept. The area shows that just one part of
    // 100 by 100 took room in the corner, although its bounds were passed as an empty rectangle.
    EXPECT_EQ(layout->layoutComponents()->size(), 3);
    EXPECT_EQ(placeOf(withoutBounds), "0 0 x1");
    EXPECT_EQ(left(), "100 100 1000 600");
}

TEST_F(EdgeLayoutTest, TakesTheScaleOfAnotherObjectOnTheScreen)
{
    begin(true);
    auto bar = make<Container>(), icon = make<Container>();
    bar->setName("bar");
    icon->setName("icon");
    icon->setScaleX(0.8);
    bar->addChild(icon);
    StageHelper::addChild(bar, StageLayer::TopBar);
    container->setScaleX(2);
    auto component = add(AnchorEdge::TOP_LEFT, 0.5);
    // The path names a child within its parent. The share of 0.5 would give a scale of 2.5, but
    // the icon's 0.8 counts, divided by the container's own scale of 2, so that both appear
    // equally large on the screen.
    configurationOf(component)->setScaleByComponent("bar.icon");
    layout->layoutContainer();
    EXPECT_EQ(component->view()->scaleX(), 0.4);
}

TEST_F(EdgeLayoutTest, ShrinksWhatHasToFitIntoTheScreen)
{
    begin(true);
    auto component = add(AnchorEdge::TOP_LEFT, 0.5);
    auto view = component->view();
    container->addChild(view);
    // Sets a position and scale by hand, runs only the step after the layout and returns the
    // factor by which it shrank the view.
    auto fit = [&](double x, double scale) {
        view->setX(x);
        view->setScaleX(scale);
        view->setScaleY(scale);
        make<OrvixLayoutHelper>()->postLayoutComponent(component);
        return view->scaleX() / scale;
    };
    EXPECT_EQ(fit(0, 5.5), 1) << "the component isn't configured to shrink";
    configurationOf(component)->setFitIntoScreen(true);
    // At 5.5 the view is 1100 pixels wide on a screen of 1000. Each step takes 2 percent: four
    // steps leave about 1015 pixels, the fifth about 994, which fits.
    EXPECT_NEAR(fit(0, 5.5), std::pow(0.98, 5), 1e-9);
    // A view that starts to the right of the screen can't fit at any scale, so the shrinking ends
    // after 50 steps.
    EXPECT_NEAR(fit(1200, 1), std::pow(0.98, 50), 1e-9);
}

TEST_F(EdgeLayoutTest, AScriptsComponentNeedsNoBoundsAndBreaksNoOther)
{
    // Banner extends a native class, so the native classes are registered before its package is.
    SvmNativeSuperClassManager::instance()->registerAll();
    PackageWriter writer;
    writer.addScript(R"(
import com.orvanta.client.ui.application.layout2.AbstractLayoutComponent;
class Banner extends AbstractLayoutComponent {
    var model;
    var fails;
    function Banner(model, fails) { this.model = model; this.fails = fails; }
    override function get view() { return model.view; }
    override function get layoutConfiguration() { return model.layoutConfiguration; }
    override function get viewBounds() { if (fails) throw "no bounds"; return null; }
})",
        "banner.script");
    RaraPakLibrary::init();
    RaraPakLibrary::registerLibrary(readWhole(writer, "banner.starpak"));
    for (bool fails : {false, true}) {
        begin(true);
        auto model = add(AnchorEdge::TOP_CENTER, 0.2, 2);
        auto extras = make<ExtraLayouts>();
        extras->set("more", configurationOf(add(AnchorEdge::BOTTOM_CENTER, 0.2, 0, false)));
        configurationOf(model)->setExtraLayouts(extras);
        // The new manager leaves `model` out of the layout. It only lends its view and
        // configuration to the script's component.
        begin(true);
        auto banner = RaraUtils::createInstance("Banner", arrayOf(model, fails));
        layout->addLayoutComponent(as<ILayoutComponent>(banner));
        auto below = add(AnchorEdge::TOP_CENTER, 0.2, 1);
        int errors = 0;
        Function<void(Error)> count{container, [&] { ++errors; }};
        uncaughtErrors()->add(count);
        layout->layoutContainer();
        uncaughtErrors()->remove(count);
        EXPECT_EQ(errors > 0, fails);
        // With null bounds the banner is laid out with its 100 pixels of height and pushes `below`
        // down to 100. If its bounds throw, it takes no room and `below` docks at 0.
        EXPECT_EQ(placeOf(below), fails ? "500 0 x1" : "500 100 x1");
    }
    RaraPakLibrary::clearLibrary();
}

#include "tests/client/ui/application/EdgeLayoutTest.classes.h"
