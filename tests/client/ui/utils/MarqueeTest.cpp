/*
 * Checks how a title that is too long for its mask slides to its end and back, by moving a manual
 * clock and reading the field's x. The fixture installs the helper before a clip is made, and
 * title() puts a new offer in the shared member, so a test has to add that offer to the stage
 * itself before anything moves.
 */
#include "tests/client/common/gui/WidgetFixture.h"

#include "starpak/definition/starclip/RaraClipDefinition.h"
#include "ui/utils/MarqueeTextFieldHelper.h"

struct Marquee : WidgetTest {
    void SetUp() override
    {
        WidgetTest::SetUp();
        MarqueeTextFieldHelper::install();
    }
    // Shows an offer with this title. Only 200 pixels of the title are visible.
    Ref<DisplayObject> title(Text text)
    {
        offer = RaraPakLibrary::createRaraClip("com.orvanta.widgets.Offer");
        auto field = offer->getRaraClip("title")->getChildByName("text");
        as<ITextField>(field)->setText(text);
        offer->setX(80);
        offer->setY(60);
        return field;
    }

    Ref<RaraClip> offer;
};

TEST_F(Marquee, SlidesToTheEndOfItsTextAndBack)
{
    auto field = title("Double coins on every purchase until midnight");
    StageHelper::addChild(offer, StageLayer::Default);
    // The text moves 50 pixels a second: a field 500 wide has a way of 300 and needs 6000 ms for
    // it.
    double way = field->width() - 200, there = way / 50 * 1000;
    ASSERT_GT(way, 100);
    picture("0");
    // The field rests 500 ms at each end. The steps of 250 ms therefore end in the middle of a
    // rest.
    clock->advance(490);
    EXPECT_EQ(field->x(), 0);
    clock->advance(10 + there / 2);
    EXPECT_NEAR(field->x(), -way / 2, 2);
    picture("1");
    clock->advance(there / 2 + 250);
    EXPECT_NEAR(field->x(), -way, 1e-6);
    picture("2");
    clock->advance(250 + there / 2);
    EXPECT_NEAR(field->x(), -way / 2, 2);
    clock->advance(there / 2 + 250);
    EXPECT_NEAR(field->x(), 0, 1e-6);
    picture("3");
    clock->advance(250 + there / 2);
    EXPECT_NEAR(field->x(), -way / 2, 2);

    // The movement starts again each time the clip is shown.
    offer->removeFromParent();
    clock->advance(5000);
    EXPECT_NEAR(field->x(), -way / 2, 2);
    StageHelper::addChild(offer, StageLayer::Default);
    EXPECT_EQ(field->x(), 0);
    clock->advance(100);
    offer->removeFromParent();
    clock->advance(5000);
    EXPECT_EQ(field->x(), 0) << "the text was removed before it started to move";
}

TEST_F(Marquee, DoesNotMoveShortTexts)
{
    auto moves = [this](Text text) {
        auto field = title(text);
        StageHelper::addChild(offer, StageLayer::Default);
        clock->advance(1000);
        return field->x() != 0;
    };
    EXPECT_FALSE(moves("Short"));
    EXPECT_TRUE(moves("Double coins on every purchase"));
    // The property is set on the definition, which the next offer shares, so the third call sees
    // it although title() makes a new clip.
    offer->getRaraClip("title")->definition()->setClientProperty("pixels_per_second", 0);
    EXPECT_FALSE(moves("Double coins on every purchase"));
}

TEST_F(Marquee, ReportsMistakesInTheArt)
{
    auto errorOf = [](Ref<RaraClip> clip) -> Text {
        try {
            make<MarqueeTextFieldHelper>(clip);
            return "none";
        } catch (const Error& error) {
            return error.message();
        }
    };
    auto field = title("Text");
    auto clip = offer->getRaraClip("title");
    field->setX(5);
    EXPECT_EQ(errorOf(clip), "MarqueeTextFieldHelper textfield must have x=0");
    field->setX(0);
    field->setMask(nullptr);
    EXPECT_EQ(errorOf(clip), "MarqueeTextFieldHelper textfield must have a mask!");
    // The offer holds the field only inside its title clip, and the helper does not search that
    // deep.
    EXPECT_EQ(errorOf(offer), "MarqueeTextFieldHelper couldn't find textfield!");
}
