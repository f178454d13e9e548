/*
 * Moves display objects between parents and checks that they keep their place on the screen and
 * later return exactly. A mover collects objects, moves them any number of times and puts them
 * back on restore or destroy. Four equal squares in a half-size panel make wrong coordinates and
 * wrong child order visible.
 */
#include "tests/client/common/gui/OnDevice.h"

#include "common/gui/DisplayObjectMover.h"
#include "platform/display/Image.h"

struct Movers : OnDevice {
    void SetUp() override
    {
        OnDevice::SetUp();
        hold(Platform::ANDROID, Brand::WELKOR, 1920, 1080);
        StageHelper::addChild(panel, StageLayer::Default);
        panel->setX(200);
        panel->setScaleX(0.5);
        panel->setScaleY(0.5);
        for (auto& part : parts) {
            part = make<Canvas>();
            part->drawRectangle(0, 0, 10, 10);
            part->setX(100);
            part->setY(50);
            panel->addChild(part);
        }
    }
    static std::string placeOf(Ref<DisplayObject> object)
    {
        return (Text::of(object->x()) + " " + object->y() + " x" + object->scaleX()).str();
    }
    // Lists the squares by child order, so 0123 means that all are back where they began.
    std::string order()
    {
        std::string order;
        for (auto& child : panel->children())
            for (size_t i = 0; i < parts.size(); ++i)
                if (child == parts[i])
                    order += std::to_string(i);
        return order;
    }
    Ref<Container> panel = make<Container>();
    std::array<Ref<Canvas>, 4> parts;
};

TEST_F(Movers, LiftAPartWithoutAVisibleJumpAndPutItBack)
{
    auto mover = DisplayObjectMover::moveToStage(parts[1], StageLayer::Popup);
    // The panel stands at 200 with scale 0.5, so x is 200 + 100 * 0.5 = 250 and y is 50 * 0.5 =
    // 25.
    EXPECT_EQ(placeOf(parts[1]), "250 25 x0.5");
    EXPECT_EQ(StageHelper::getLayerChildren(StageLayer::Popup)->last(), parts[1]);
    mover->destroy();
    // A second destroy must change nothing.
    mover->destroy();
    EXPECT_EQ(placeOf(parts[1]), "100 50 x1");
    EXPECT_EQ(order(), "0123");
}

TEST_F(Movers, BringBackWhatWasMovedTwice)
{
    auto large = make<Container>();
    large->setScaleX(4);
    large->setScaleY(4);
    StageHelper::virtualStage()->addChild(large);
    auto mover = DisplayObjectMover::createWith(parts[2])->addObject(parts[1]);
    // Within a parent of scale 4, x becomes 250 / 4 = 62.5 and the scale 0.5 / 4 = 0.125. Both
    // squares are inserted at index 0 in turn, so the second pushes the first up to 1.
    mover->moveTo(StageHelper::virtualStage())->moveTo(large, 0);
    EXPECT_EQ(placeOf(parts[2]), "62.5 6.25 x0.125");
    EXPECT_EQ(large->getChildIndex(parts[2]), 1) << "the later one is put below it";
    mover->restore();
    EXPECT_EQ(placeOf(parts[2]), "100 50 x1");
    // Square 2 was added first, but square 1 has to return first. Putting 2 back at index 2 while
    // only 0 and 3 are there would end in 0132.
    EXPECT_EQ(order(), "0123") << "whatever order they were added in";
}

TEST_F(Movers, CanMoveObjectsWithoutAParentOrSize)
{
    auto loose = make<Canvas>();
    auto mover = DisplayObjectMover::createWith(loose)->moveTo(panel);
    EXPECT_EQ(loose->parent(), panel);
    mover->restore();
    EXPECT_FALSE(loose->parent());
    EXPECT_EQ(placeOf(loose), "0 0 x1");

    // A scale of 0 cannot be reversed by calculation, so the old place comes back only if the
    // mover has remembered it.
    panel->setScaleX(0);
    mover = DisplayObjectMover::createWith(parts[0])->moveTo(StageHelper::virtualStage());
    mover->restore();
    EXPECT_EQ(placeOf(parts[0]), "100 50 x1");
}
