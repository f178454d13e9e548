// Tests how the game detects its environment, edition and platform.

#include "Brand.h"
#include "GameProperties.h"
#include "OrvixEnvironment.h"
#include "Platform.h"
#include "common/geom/Dimension.h"
#include "common/gui/StageHelper.h"
#include "tests/Test.h"

TEST(OrvixEnvironment, IsFoundByNameInAnyLetterCase)
{
    for (auto name : {"production", "Production", "PRODUCTION"})
        EXPECT_EQ(OrvixEnvironment::fromEnvironmentNameString(name), OrvixEnvironment::Production);
    EXPECT_EQ(OrvixEnvironment::fromEnvironmentNameString("staging_qa"), OrvixEnvironment::Staging_QA);
    // A shortened name, an empty one and a null one are refused alike. The error is caught here
    // instead of with EXPECT_THROW because its message is compared too.
    for (auto unknown : {Text("Prod"), Text(""), Text()}) {
        try {
            OrvixEnvironment::fromEnvironmentNameString(unknown);
            ADD_FAILURE() << "accepted " << unknown.orEmpty();
        } catch (const Error& error) {
            EXPECT_EQ(error.message(), "Unknown Environment: " + unknown);
        }
    }
}

TEST(OrvixEnvironment, DistinguishesTheEnvironmentsOfPlayersAndTests)
{
    // One text holds a line for each constant, so the comparison also fails when a constant is
    // added, removed or moved, not just when a rule changes.
    std::string rules;
    for (auto each : constantsOf<OrvixEnvironment>())
        rules += each->name().str() + ":" + (each->isProdOrStaging() ? " players" : "")
            + (each->isLabMode() ? " lab" : "") + (each->isStudioMode() ? " studio" : "")
            + (each->isDesigners() ? " designers" : "") + "\n";
    EXPECT_EQ(rules,
        "Production: players\nStaging: players\nStaging_QA: players\n"
        "Designers: lab studio designers\nDesigners_Minor: lab studio designers\nDev: lab\nLocalDev: lab studio\n");
}

TEST(Brand, IsFoundByItsLowerCasedProgramName)
{
    EXPECT_EQ(Brand::fromLowerCasedProgramName("welkor"), Brand::WELKOR);
    // A missing name gives no brand, but a name that isn't known is an error. The lookup doesn't
    // change the case itself, so "Welkor" counts as unknown.
    EXPECT_EQ(Brand::fromLowerCasedProgramName(nullptr), nullptr);
    EXPECT_THROW(Brand::fromLowerCasedProgramName("Welkor"), Error);
}

TEST(Platform, DecidesDesignOrientationAndTextures)
{
    // The client type for the server and the one for the design can differ: Windows is "Mobile" to
    // the server but has the design, the orientation and the textures of the web. The emulator
    // shares the textures of Android.
    struct {
        Ref<Platform> platform;
        const char *server, *design, *orientation, *suffix;
    } rows[] = {
        {Platform::WEB, "Web", "Web", "Landscape", "_ctex.web_disabled.starpak"},
        {Platform::ANDROID, "Mobile", "Mobile", "Portrait", "_ctex.android.starpak"},
        {Platform::IOS, "Mobile", "Mobile", "Portrait", "_ctex.ios.starpak"},
        {Platform::EMULATOR, "Mobile", "Mobile", "Portrait", "_ctex.android.starpak"},
        {Platform::WINDOWS, "Mobile", "Web", "Landscape", "_ctex.web_disabled.starpak"},
    };
    GameProperties::init();
    // After init there is no platform until one is put, so each row sets its own before asking.
    EXPECT_EQ(GameProperties::getPlatform(), nullptr);
    GameProperties::putProperty(GameProperties::BRAND, Brand::Corvalle);
    StageHelper::initD(make<Dimension>(1920, 1080));
    for (auto& row : rows) {
        GameProperties::putProperty(GameProperties::PLATFORM, row.platform);
        EXPECT_EQ(row.platform->getServerClientType()->name(), row.server);
        EXPECT_EQ(row.platform->getDesignClientType()->name(), row.design);
        EXPECT_EQ(GameProperties::getNativeDeviceOrientation()->name(), row.orientation);
        // The stage was given as 1920 by 1080. Portrait swaps the sides, so the width is 1080
        // there and stays 1920 in landscape. The Text on the right makes this compare the
        // characters and not two pointers.
        EXPECT_EQ(GameProperties::getNativeDesignStageSize()->width, row.orientation == Text("Portrait") ? 1080 : 1920);
        EXPECT_EQ(GameProperties::getCtexSuffix(), row.suffix);
    }
}

TEST(Platform, ReturnsANewListEachTime)
{
    auto mobile = Platform::getMobile();
    EXPECT_EQ(mobile->size(), 3);
    // If the platforms were kept in one shared list, clearing it here would leave the next caller
    // with none instead of three.
    mobile->clear();
    EXPECT_EQ(Platform::getMobile()->size(), 3);
    EXPECT_EQ(Platform::getMobileOrWindows()->last(), Platform::WINDOWS);
}
