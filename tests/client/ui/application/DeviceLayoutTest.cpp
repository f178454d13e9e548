// Tests whether a device counts as a phone, a tablet or a desktop, and how large things are there.

#include "tests/client/common/gui/OnDevice.h"

#include "platform/data/StandardJson.h"
#include "platform/extensions/Device.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/starclip/RaraClipDefinition.h"
#include "tests/client/starpak/SamplePackage.h"
#include "ui/application/layout/MobileDeviceLayoutHelper.h"

// The tests give the device a screen density and a size in pixels, and check what the layout
// helper makes of them. Pixels divided by the density and multiplied by 25.4 give millimetres, and
// these, together with the ratio of the sides, decide between phone and tablet and limit the size
// of assets. A density of NaN makes the fake device throw, as a platform that can't tell would.
// The device and the helper are installed globally, so the fixture removes both after each test.
class DenseScreen : public DeviceInformation {
    CLASS()
public:
    explicit DenseScreen(double ppi) : ppi(ppi) {}
    double xdpi() override { return std::isnan(ppi) ? throw Error("nobody knows") : ppi; }
    const double ppi;
};

struct DeviceLayoutTest : OnDevice {
    Ref<MobileDeviceLayoutHelper> install(double ppi)
    {
        DeviceInformation::install(make<DenseScreen>(ppi));
        auto helper = make<MobileDeviceLayoutHelper>();
        DeviceLayoutHelper::setInstance(helper);
        return helper;
    }
    void TearDown() override
    {
        DeviceInformation::install(nullptr);
        DeviceLayoutHelper::setInstance(nullptr);
        OnDevice::TearDown();
    }
};

// Builds a layout from JSON as the art would supply it, so that a test can state just the limits
// it is about.
static Ref<GameLayout> layout(const char* json)
{
    return GameLayout::fromJson(StandardJson::parse(json).as<MapBase>());
}

TEST_F(DeviceLayoutTest, DistinguishesPhonesAndTabletsByTheirSize)
{
    // The height of 1125 pixels at 326 per inch is 87.65 mm and makes a tablet, while 828 pixels
    // are 64.51 mm and make a phone. The shorter side counts, so the portrait rows follow the same
    // rule.
    struct {
        double ppi, width, height;
        Ref<GameLayoutType> type;
    } rows[] = {
        {326, 2256, 1125, GameLayoutType::Tablet},
        {326, 1672, 828, GameLayoutType::Phone},
        {264, 1157, 2048, GameLayoutType::Tablet},
        {326, 828, 1702, GameLayoutType::Phone},
        // As high as a wide tablet, but square.
        {264, 1000, 1000, GameLayoutType::Phone},
        // No screen has so few pixels per inch. So the usual 96 are assumed.
        {8, 1000, 600, GameLayoutType::Tablet},
        {NaN, 1000, 300, GameLayoutType::Phone},
    };
    for (auto& row : rows) {
        // The brand follows the orientation: wide screens get Orvanta, and upright or square ones
        // get Corvalle.
        hold(Platform::IOS, row.width > row.height ? Brand::Orvanta : Brand::Corvalle, row.width, row.height);
        EXPECT_EQ(install(row.ppi)->getDeviceGameLayoutTypeBeforeLogin(), row.type) << row.ppi << " " << row.width;
    }
    EXPECT_EQ(make<WebDeviceLayoutHelper>()->getDeviceGameLayoutTypeBeforeLogin()->deviceType(), "pc");
}

TEST_F(DeviceLayoutTest, TheLayoutClosestToItsLimitsSuitsTheDeviceBest)
{
    auto phone = layout(R"({"maxScreenRatio": 2.5, "lobby": {"controlPanel": {}}})");
    auto tablet = layout(R"({"minDeviceHeightInMM": 80, "lobby": {"controlPanel": {}}})");
    // A score is the quotient of limit and actual value, at most 1 when the limit is met. Here it
    // is 2.0053 / 2.5 = 0.8021 for the phone and 80 / 87.65 = 0.9127 for the tablet, so the tablet
    // suits this screen better.
    EXPECT_NEAR(phone->getLayoutMatchScore(87.65, 2.0053), 0.8021, 1e-4);
    EXPECT_NEAR(tablet->getLayoutMatchScore(87.65, 2.0053), 0.9127, 1e-4);
    // A height of 64.51 mm is below the minimum of 80, and -1 rules the layout out.
    EXPECT_EQ(tablet->getLayoutMatchScore(64.51, 2.0193), -1);
    EXPECT_EQ(tablet->getLayoutMatchScore(NaN, 2), 1) << "without a length in millimetres";
    // A layout without limits fits everywhere but scores 0, so one whose limits are met is
    // preferred.
    EXPECT_EQ(make<GameLayout>()->getLayoutMatchScore(100, 2), 0);
    EXPECT_EQ(phone->popupScale, 1);
}

TEST_F(DeviceLayoutTest, TheArtDescribesTheLayouts)
{
    hold(Platform::IOS, Brand::Orvanta, 2256, 1125);
    auto helper = install(326);
    // Until the art is there, the helper answers null and must not remember this answer, because
    // the same helper is asked again below.
    EXPECT_EQ(helper->getDeviceGameLayout(), nullptr) << "not loaded yet";

    PackageWriter writer;
    writer.add(clipOf({showFrame()}, "com.orvanta.common.GameConfiguration"));
    auto pak = readWhole(writer, "gpu/core/configuration.starpak");
    RaraPakLibrary::registerLibrary(pak);
    EXPECT_EQ(helper->getDeviceGameLayout(), nullptr) << "the art describes none";
    // The property is set on the definition that is already registered. The helper then finds the
    // tablet's layout better, with 0.9127 against 0.8021.
    as<RaraClipDefinition>(RaraPakLibrary::getDefinition("com.orvanta.common.GameConfiguration"))
        ->setClientProperty("json_deviceLayoutConfiguration", StandardJson::parse(R"({"landscape": {
            "phone": {"maxScreenRatio": 2.5, "lobby": {"controlPanel": {}}},
            "tablet": {"minDeviceHeightInMM": 80, "popupScale": 0.8, "lobby": {"controlPanel": {}}}}})"));
    EXPECT_EQ(helper->getDeviceGameLayout()->type, GameLayoutType::Tablet);
    EXPECT_EQ(helper->getDeviceGameLayout()->popupScale, 0.8);
    // The library is shared by all tests, so the package has to leave it.
    RaraPakLibrary::unregisterLibrary(pak->name());
}

TEST_F(DeviceLayoutTest, AnAssetKeepsItsLengthWithinItsBounds)
{
    hold(Platform::IOS, Brand::Orvanta, 2256, 1125);
    install(326);
    // The bar is 120 pixels long. A tenth of the screen's height is 112.5 pixels, and 112.5 / 120
    // = 0.9375. A length of 12 mm is 12 * 326 / 25.4 = 154 pixels, hence 1.2835. A maximum of
    // 4.675 mm is 60 pixels and halves the bar, although no fixed length is given.
    struct {
        const char* bar;
        double scale;
    } rows[] = {
        {R"({"fixedLengthInScale": 0.1})", 0.9375},
        {R"({"fixedLengthInMM": 12})", 1.2835},
        {R"({"fixedLengthInMM": 12, "maxLengthInMM": 11})", 1.1765},
        {R"({"fixedLengthInMM": 12, "minLengthInMM": 10})", 1.2835},
        {R"({"maxLengthInMM": 4.675})", 0.5},
        {R"({})", 1},
    };
    for (auto& row : rows) {
        auto bar = layout((Text(R"({"topBarLandscape": )") + row.bar + "}").chars())->topBarLayout();
        EXPECT_NEAR(bar->getAssetTargetScale(120), row.scale, 1e-3) << row.bar;
    }
    // A length can be fixed as a part of the screen or in millimetres, but not both at once.
    EXPECT_THROW(make<AssetLayout>(0.1, 12), Error);
}

#include "tests/client/ui/application/DeviceLayoutTest.classes.h"
