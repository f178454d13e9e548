// Shows a sample screen on every kind of device.

#include "tests/client/common/gui/OnDevice.h"

#include "common/utils/ColorKeys.h"
#include "platform/data/StandardJson.h"
#include "platform/display/Bitmap.h"
#include "platform/display/Image.h"
#include "platform/display/TextField.h"
#include "platform/display/sdl/SdlWindow.h"
#include "ui/application/layout2/ContainerEdgeLayoutManager.h"
#include "ui/application/layout2/TestLayoutComponent.h"

#include <cstdlib>
#include <fstream>

// Lays out six coloured sample parts for several devices and checks that each is large enough,
// wholly on the screen and clear of the others. The table gives the parts and their layout rules.
// For each device, hold() sets up the platform and the stage, showScreen() builds and arranges the
// parts, expectAllSeen() measures them and keepPicture() can save the result. showScreen() must
// run again after every change of device or orientation, because it reads the size of the virtual
// stage at that moment.
constexpr struct {
    const char* name;
    double width, height;
    // The origin equals the `anchorEdge` of the JSON in each row. Values under `override` are
    // meant for one situation, such as portrait. The JSON is kept as text, which allows a
    // constexpr table, and is parsed in showScreen().
    const char *color, *origin, *configuration;
} kParts[] = {
    {"Top bar", 1920, 120, "goldenrod", "TOP_CENTER",
        R"({"anchorEdge": "TOP_CENTER", "priority": 100, "containerScaleFactor": 1, "affectsHeight": true})"},
    {"Bet, spin, win", 1600, 180, "firebrick", "BOTTOM_CENTER",
        R"({"anchorEdge": "BOTTOM_CENTER", "priority": 90, "containerScaleFactor": 0.9, "affectsHeight": true,
            "override": {"portrait": {"containerScaleFactor": 1}}})"},
    {"Jackpots", 220, 620, "darkgreen", "MIDDLE_LEFT",
        R"({"anchorEdge": "MIDDLE_LEFT", "priority": 80, "containerScaleFactor": 0.6, "affectsWidth": true,
            "scaleOrientation": "ScaleHeight", "gapX": 10, "override": {"portrait": {"containerScaleFactor": 0.2}}})"},
    {"Friends", 200, 500, "purple", "MIDDLE_RIGHT",
        R"({"anchorEdge": "MIDDLE_RIGHT", "priority": 80, "containerScaleFactor": 0.5, "affectsWidth": true,
            "scaleOrientation": "ScaleHeight", "gapX": 10, "override": {"portrait": {"containerScaleFactor": 0.2}}})"},
    {"Title", 700, 90, "teal", "TOP_CENTER",
        R"({"anchorEdge": "TOP_CENTER", "priority": 70, "containerScaleFactor": 0.35, "affectsHeight": true,
            "gapY": 10, "override": {"mobile": {"componentMaxScaleFactor": 1}}})"},
    {"Reels", 1200, 800, "steelblue", "MIDDLE_CENTER", R"({"anchorEdge": "MIDDLE_CENTER", "priority": 50})"},
};

struct ScreensTest : OnDevice {
    Ref<SdlWindow> window;
    Ref<ContainerEdgeLayoutManager> layout;

    // Replaces the window of the previous device, since one window is installed at a time.
    Ref<Stage> makeStage(double width, double height) override
    {
        closeWindow();
        // The last argument, 0, keeps a driver that is already set in the environment. SDL reads
        // the variable when its video part starts, so this must come before the window is made.
        setenv("SDL_VIDEODRIVER", "offscreen", 0);
        window = make<SdlWindow>("Test", toInt32(width), toInt32(height));
        Window::install(window);
        // No game is started: the root is an empty container, and the second callback ignores what
        // it is given.
        window->startGpu([] { return Ref<DisplayObject>(make<Container>()); }, {window, [](Ref<DisplayObject>) {}});
        return window->stage();
    }
    // May be called when there is no window, as happens before the first device. The window is
    // uninstalled before it is closed, so that nobody can reach a closed one through Window.
    void closeWindow()
    {
        if (!window)
            return;
        Window::install(nullptr);
        window->close();
        window = nullptr;
    }
    // The base class goes first, while the window that owns its stage is still open.
    void TearDown() override
    {
        OnDevice::TearDown();
        closeWindow();
    }

    void showScreen()
    {
        StageLayer::removeAll();
        double width = StageHelper::virtualStageWidth(), height = StageHelper::virtualStageHeight();
        auto background = make<Canvas>();
        background->drawRectangle(0, 0, width, height, ColorKeys::midnightblue);
        StageHelper::addChild(background, StageLayer::Default);
        auto screen = make<Container>();
        StageHelper::addChild(screen, StageLayer::Default);

        layout = make<ContainerEdgeLayoutManager>(screen);
        // The last two values are the far edges of the screen, not margins: margins of that size
        // would leave no room at all.
        layout->setInsets(make<Insets>(0, 0, height, width));
        for (auto& part : kParts) {
            auto component = make<TestLayoutComponent>(part.name, part.width, part.height, part.color, part.origin, 0,
                nullptr, nullptr, 1, AnchorEdge::TOP_LEFT, false, false, false);
            component->setLayoutConfiguration(
                ComponentLayoutConfiguration::fromJson(StandardJson::parse(part.configuration).as<MapBase>()));
            // The font size follows the tighter side. Jackpots, 220 by 620, gets min(310, 44) =
            // 44, while the top bar, 1920 by 120, gets min(60, 384) = 60.
            auto label = make<TextField>(part.width, part.height, part.name,
                TextFormat{Fonts::standard(), std::min(part.height / 2, part.width / 5), 0xffffff, "center", "center"});
            // The bounds of a view need not start at (0, 0), so the label is moved to their corner
            // to cover the part.
            label->setX(component->viewBounds().x);
            label->setY(component->viewBounds().y);
            as<Container>(component->view())->addChild(label);
            layout->addLayoutComponent(component);
        }
        layout->layoutContainer();
    }

    void expectAllSeen()
    {
        // Allows half a unit of rounding on every side, which is why the size grows by 1.
        Rectangle screen{-0.5, -0.5, StageHelper::virtualStageWidth() + 1.0, StageHelper::virtualStageHeight() + 1.0};
        std::vector<Rectangle> places;
        for (auto component : layout->layoutComponents()) {
            Rectangle place = component->view()->matrixTo(StageHelper::virtualStage()).map(component->viewBounds());
            // A part shrunk to almost nothing would pass the other checks. Friends, 200 by 500,
            // must keep more than a twentieth of its area.
            EXPECT_GT(place.width * place.height, 5000);
            // The intersection equals the part only if no piece of it lies outside the screen.
            EXPECT_EQ(place.intersected(screen), place)
                << "cut off: " << component->layoutConfiguration()->name().view();
            for (auto& other : places) {
                Rectangle shared = place.intersected(other);
                // Neighbours may touch: a shared strip 400 wide and 0.3 high still passes.
                EXPECT_TRUE(shared.width < 0.5 || shared.height < 0.5)
                    << component->layoutConfiguration()->name().view();
            }
            // Added after the comparison, so each pair is compared once and no part with itself.
            places.push_back(place);
        }
    }

    // Checks the width of the picture on every run, but writes a file only if TEST_PICTURES names
    // a folder. The folder must exist, as the stream does not create it.
    void keepPicture(const std::string& name)
    {
        auto picture = window->picture();
        EXPECT_EQ(picture->width(), stage->stageWidth());
        if (const char* folder = std::getenv("TEST_PICTURES"))
            std::ofstream(std::string(folder) + "/" + name + ".png", std::ios::binary) << picture->toPng()->view();
    }
};

TEST_F(ScreensTest, NothingIsCutOffOrOverlapsOnAnyDevice)
{
    struct {
        const char* name;
        Ref<Platform> platform;
        Ref<Brand> brand;
        const char* system;
        double width, height;
    } devices[] = {
        {"phone", Platform::IOS, Brand::Orvanta, "iPhone OS 14.2 iPhone11,8", 1792, 828},
        {"upright-phone", Platform::IOS, Brand::Corvalle, "iPhone OS 14.2 iPhone12,1", 828, 1792},
        {"tablet", Platform::IOS, Brand::Orvanta, "iPhone OS 14.2 iPad8,1", 2048, 1536},
        {"upright-tablet", Platform::IOS, Brand::Corvalle, "iPhone OS 14.2 iPad8,1", 1536, 2048},
        {"desktop", Platform::WINDOWS, Brand::Orvanta, "Windows 10", 1600, 900},
        {"tall-desktop", Platform::WINDOWS, Brand::Orvanta, "Windows 10", 900, 1400},
    };
    for (auto& device : devices) {
        SCOPED_TRACE(device.name);
        hold(device.platform, device.brand, device.width, device.height, device.system);
        showScreen();
        expectAllSeen();
        keepPicture(device.name);
        // Windows devices are not turned, so their second shape is a separate entry in the table.
        if (device.platform->isWindows())
            continue;
        SCOPED_TRACE("turned");
        // Turns to the opposite of the current orientation, so devices that start upright are
        // tested in landscape too.
        StageHelper::setDeviceOrientation(StageHelper::deviceOrientation() == StageOrientation::Portrait
                ? StageOrientation::Landscape
                : StageOrientation::Portrait);
        showScreen();
        expectAllSeen();
        keepPicture(device.name + std::string("-turned"));
    }
}
