// Tests the settings with which artists define the place of a component.

#include "tests/client/common/gui/OnDevice.h"

#include "platform/data/StandardJson.h"
#include "ui/application/layout2/ComponentLayoutConfiguration.h"

struct LayoutConfigurationTest : OnDevice {
    void SetUp() override
    {
        OnDevice::SetUp();
        // Landscape on a mobile platform is the starting point; tests that need another window
        // change it themselves.
        hold(Platform::ANDROID, Brand::Orvanta, 1920, 1080);
    }
    // Without a room, no section for a room can apply.
    static Ref<ComponentLayoutConfiguration> read(const char* json, Text room = nullptr)
    {
        return ComponentLayoutConfiguration::fromJson(StandardJson::parse(json).as<MapBase>(), room);
    }
};

TEST_F(LayoutConfigurationTest, ReadsWhatCountsAsSet)
{
    // A JSON null gives no configuration at all, while an empty object gives one in which
    // everything is unset.
    EXPECT_EQ(read("null"), nullptr);
    auto empty = read("{}");
    EXPECT_EQ(empty->name(), "");
    EXPECT_EQ(empty->anchorEdge(), nullptr);
    // Unset numbers differ by setting: -1 means no limit here, while the container's factor is
    // NaN, which needs isnan because it equals nothing, not even itself.
    EXPECT_EQ(empty->componentMaxScaleFactor(), -1);
    EXPECT_TRUE(std::isnan(empty->containerScaleFactor()));

    // 7.9 is cut to 7, not rounded. The text "false" isn't a boolean, so affectsHeight stays true.
    auto some = read(R"({"anchorEdge": "TOP_LEFT", "scaleOrientation": "ScaleHeight", "priority": 7.9, "gapX": -2.5,
        "affectsHeight": "false", "affectsWidth": false})");
    EXPECT_EQ(some->anchorEdge(), AnchorEdge::TOP_LEFT);
    EXPECT_EQ(some->scaleOrientation(), ScaleOrientation::ScaleHeight);
    EXPECT_EQ(some->priority(), 7);
    EXPECT_EQ(some->gapX(), -2.5);
    EXPECT_TRUE(some->affectsHeight());
    EXPECT_FALSE(some->affectsWidth());

    // Names of edges are case-sensitive, and an unknown one throws instead of counting as unset.
    try {
        read(R"({"anchorEdge": "top_left"})");
        ADD_FAILURE();
    } catch (const Error& error) {
        EXPECT_EQ(error.message(), "Unknown AnchorEdge: top_left");
    }
}

TEST_F(LayoutConfigurationTest, TheMostSpecificSectionHasPriority)
{
    // Each setting is missing from one more section, which reveals the order: general, mobile,
    // brand, orientation, room. So gapX ends at 4 from "landscape" and gapY at 3 from the brand.
    // "web" and "portrait" don't apply here.
    const char* json = R"({"priority": 1, "gapX": 1, "gapY": 1, "offsetX": 1, "offsetY": 1, "affectsWidth": true,
        "override": {
            "web": {"priority": 99},
            "mobile": {"priority": 2, "gapX": 2, "gapY": 2, "offsetX": 2},
            "brand_orvanta": {"priority": 3, "gapX": 3, "gapY": 3},
            "landscape": {"priority": 4, "gapX": 4, "affectsWidth": false},
            "portrait": {"offsetY": 99},
            "room_Gold": {"priority": 5},
            "room_gold": {"priority": 6}}})";
    auto gold = read(json, "Gold");
    EXPECT_EQ(gold->priority(), 5);
    EXPECT_EQ(gold->gapX(), 4);
    EXPECT_EQ(gold->gapY(), 3);
    EXPECT_EQ(gold->offsetX(), 2);
    EXPECT_EQ(gold->offsetY(), 1);
    // The false in "landscape" doesn't undo the general true.
    EXPECT_TRUE(gold->affectsWidth());
    // There is no "room_GOLD", so the name in lower case is used. For "Gold" the exact name came
    // first.
    EXPECT_EQ(read(json, "GOLD")->priority(), 6);
    EXPECT_EQ(read(json)->priority(), 4);

    hold(Platform::WINDOWS, Brand::PLM, 1920, 1080);
    const char* window = R"({"priority": 1, "override": {"web": {"priority": 99}, "upright": {"gapX": 7}}})";
    EXPECT_EQ(read(window)->priority(), 99);
    EXPECT_EQ(read(window)->gapX(), 0);
    // Taller than wide, so "upright" now applies.
    resize(900, 1080);
    EXPECT_EQ(read(window)->gapX(), 7);
}

TEST_F(LayoutConfigurationTest, OnlyNarrowWindowsLimitTheWidthOfAPanel)
{
    auto free = read("{}"), small = read(R"({"componentMaxScaleFactor": 0.5})");
    // The same two objects are limited again for every size, so a limit from an earlier window
    // must not stick.
    auto limits = [&] {
        free->keepWithin(0.25, 400);
        small->keepWithin(0.25, 400);
        return std::pair(free->componentMaxScaleFactor(), small->componentMaxScaleFactor());
    };
    EXPECT_EQ(limits(), std::pair(-1., 0.5));
    resize(1280, 960);
    // A quarter of 1280 is 320, and 320 / 400 gives 0.8. The smaller value wins, so the 0.5 stays
    // until the width of 480 gives 120 / 400 = 0.3.
    EXPECT_EQ(limits(), std::pair(0.8, 0.5));
    resize(480, 960);
    EXPECT_EQ(limits(), std::pair(0.3, 0.3));
    resize(1920, 1080);
    EXPECT_EQ(limits(), std::pair(-1., 0.5));
}

TEST_F(LayoutConfigurationTest, AnExtraLayoutStartsWithTheSettingsOfItsComponent)
{
    // "other" starts from the general settings and keeps priority 10, while "third" stands in the
    // landscape section and gets 20. Both end up in one map.
    auto side = read(R"({"name": "side", "anchorEdge": "MIDDLE_LEFT", "priority": 10,
        "extraLayouts": {"other": {"anchorEdge": "MIDDLE_RIGHT", "extraLayouts": {"none": {}}}},
        "override": {"landscape": {"priority": 20, "extraLayouts": {"third": {}}}}})");
    EXPECT_EQ(side->priority(), 20);
    EXPECT_EQ(side->extraLayouts()->size(), 2);
    auto other = side->extraLayouts()->get("other"), third = side->extraLayouts()->get("third");
    EXPECT_EQ(other->anchorEdge(), AnchorEdge::MIDDLE_RIGHT);
    EXPECT_EQ(other->priority(), 10);
    // The name is inherited as well; the key "other" doesn't replace it.
    EXPECT_EQ(other->name(), "side");
    // Layouts nested in an extra layout are dropped.
    EXPECT_TRUE(other->extraLayouts()->isEmpty());
    EXPECT_EQ(third->priority(), 20);
}
