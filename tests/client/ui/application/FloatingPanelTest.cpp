// Tests panels that stay at the edges of the screen, and whether the panels of a bar overlap.

#include "tests/client/common/gui/OnDevice.h"

#include "starpak/ui/RaraClip.h"
#include "ui/application/layout/FloatingPanel.h"
#include "ui/application/layout/LayoutHelper.h"

// The screen is moved by 100 and scaled by 2 on a stage of 1000 x 600. A place on the stage
// therefore has another position inside the screen: the right edge is at (1000 - 100) / 2 = 450.
struct FloatingPanelTest : OnDevice {
    Ref<RaraClip> screen = make<RaraClip>();

    void SetUp() override
    {
        OnDevice::SetUp();
        hold(Platform::ANDROID, Brand::Orvanta, 1000, 600);
        screen->setX(100);
        screen->setScaleX(2);
        screen->setScaleY(2);
        StageHelper::addChild(screen, StageLayer::Default);
    }
    Ref<RaraClip> add(Ref<RaraClip> parent, Text name)
    {
        auto clip = make<RaraClip>();
        clip->setName(name);
        // A coordinate that is still 7 after a layout wasn't touched by it.
        clip->setX(7);
        clip->setY(7);
        parent->addChild(clip);
        return clip;
    }
};

TEST_F(FloatingPanelTest, StaysAtItsEdgeWhereverItsScreenIs)
{
    // The left edge is at (0 - 100) / 2 = -50, and the middle at (500 - 100) / 2 = 200 and 300 / 2
    // = 150. A panel that isn't centred keeps its 7 along the edge.
    struct {
        Ref<FloatingPanelType> type;
        bool centred;
        double x, y;
    } rows[] = {
        {FloatingPanelType::left, true, -50, 150},
        {FloatingPanelType::left, false, -50, 7},
        {FloatingPanelType::right, true, 450, 150},
        {FloatingPanelType::top, false, 7, 0},
        {FloatingPanelType::bottom, true, 200, 300},
        {FloatingPanelType::center, false, 200, 150},
    };
    for (auto& row : rows) {
        auto clip = add(screen, "panel"), inner = add(clip, "rightPanel");
        FloatingPanel::decorateComponent(clip, row.type, row.centred)->doLayout();
        EXPECT_EQ(clip->x(), row.x) << row.type->name().view();
        EXPECT_EQ(clip->y(), row.y) << row.type->name().view();
        // The inner clip is laid out because of its name, and reaches the right edge of the stage
        // wherever its parent has moved.
        EXPECT_EQ(StageHelper::localToVirtual(inner, {}).x, 1000);
        EXPECT_EQ(inner->y(), 7);
    }
}

TEST_F(FloatingPanelTest, IsFoundByTheNameOfItsEdge)
{
    EXPECT_EQ(FloatingPanel::findAndCreate(screen, FloatingPanelType::left), nullptr);
    // The clip is not a direct child of the screen, so the search has to go deeper.
    auto clip = add(add(screen, "body"), "leftFloatingPanel");
    auto panel = FloatingPanel::findAndCreate(screen, FloatingPanelType::left);
    EXPECT_EQ(panel->component(), clip);
    panel->destroy();
    // A destroyed panel must leave its clip alone, or x would become -50 here.
    panel->doLayout();
    EXPECT_EQ(clip->x(), 7);
}

TEST_F(FloatingPanelTest, PanelsOfABarMeetWhenTheyTouch)
{
    // Touching is enough: the first ends at 10, where the second begins. The heights don't count,
    // as these two are 90 apart.
    EXPECT_TRUE(LayoutHelper::doRectOverrideHorizontally({0, 0, 10, 5}, {10, 90, 10, 5}));
    EXPECT_FALSE(LayoutHelper::doRectOverrideHorizontally({11, 0, 10, 5}, {0, 0, 10, 5}));
    EXPECT_TRUE(LayoutHelper::doRectOverrideHorizontally({0, 0, 10, 5}, {0, 0, 1, 5}));

    auto left = add(screen, "left"), right = add(screen, "right");
    right->setX(300);
    auto first = SimpleLayoutableAsset::fromDisplayObject(left);
    auto second = SimpleLayoutableAsset::fromDisplayObject(right);
    EXPECT_FALSE(LayoutHelper::doLeftRightAssetsOverride(first, second));
    // Unlike the rectangles above, the order matters here: the asset passed as the left one now
    // lies right of the other.
    EXPECT_TRUE(LayoutHelper::doLeftRightAssetsOverride(second, first));
}
