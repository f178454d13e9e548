#pragma once

#include "platform/clock/manual/ManualClock.h"
#include "platform/display/Bitmap.h"
#include "platform/display/Image.h"
#include "platform/display/sdl/SdlWindow.h"
#include "platform/loop/Loop.h"
#include "tests/Test.h"

#include <cstdlib>
#include <fstream>

// A test with an invisible window, which the processor draws, and an empty container `root` on its GPU stage. Frames
// come when the test moves the clock.
struct WindowTest : testing::Test {
    void SetUp() override
    {
        setenv("SDL_VIDEODRIVER", "offscreen", 0);
        clock = ManualClock::install();
        window = make<SdlWindow>("Test", width, height);
        Window::install(window);
        window->startGpu([] { return Ref<DisplayObject>(make<Container>()); }, {this->root, [](Ref<DisplayObject>) {}});
        stage = window->stage();
        root = as<Container>(stage->getChildAt(0));
    }
    void TearDown() override
    {
        Window::install(nullptr);
        window->close();
    }

    // Takes a picture of the window. If the environment variable TEST_PICTURES names a folder, the picture is saved
    // there, under the names of the test and the moment.
    Ref<Bitmap> picture(const std::string& moment = "")
    {
        auto picture = window->picture();
        if (const char* folder = std::getenv("TEST_PICTURES")) {
            auto test = testing::UnitTest::GetInstance()->current_test_info();
            std::ofstream file(std::string(folder) + "/" + test->name() + moment + ".png", std::ios::binary);
            file << picture->toPng()->view();
        }
        return picture;
    }

    // The size of the window.
    int width = 400, height = 300;
    Ref<ManualClock> clock;
    Ref<SdlWindow> window;
    Ref<Stage> stage;
    Ref<Container> root = make<Container>();
};

// Returns the color of a pixel as 0xRRGGBB.
inline int pixelAt(const Ref<Bitmap>& picture, int x, int y)
{
    const uint8_t* pixel = &picture->pixels[size_t(y * picture->width() + x) * 4];
    return pixel[0] << 16 | pixel[1] << 8 | pixel[2];
}
