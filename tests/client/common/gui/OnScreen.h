/*
 * Adds an offscreen window to the emulated device, so that its picture can be read. Each hold()
 * reaches makeStage(), which closes the old window and opens one of the new size.
 */
#pragma once

#include "platform/display/Bitmap.h"
#include "platform/display/Image.h"
#include "platform/display/sdl/SdlWindow.h"
#include "tests/client/common/gui/OnDevice.h"

#include <cstdlib>
#include <fstream>

// A device whose screen is really drawn. TEST_PICTURES names a folder for the pictures.
struct OnScreen : OnDevice {
    Ref<SdlWindow> window;

    Ref<Stage> makeStage(double width, double height) override
    {
        closeWindow();
        setenv("SDL_VIDEODRIVER", "offscreen", 0);
        window = make<SdlWindow>("Test", toInt32(width), toInt32(height));
        Window::install(window);
        window->startGpu([] { return Ref<DisplayObject>(make<Container>()); }, {window, [](Ref<DisplayObject>) {}});
        return window->stage();
    }
    // Can be called without a window, as happens before the first hold().
    void closeWindow()
    {
        if (!window)
            return;
        Window::install(nullptr);
        window->close();
        window = nullptr;
    }
    void TearDown() override
    {
        // StageHelper is destroyed here while the window that owns its stage is still open.
        OnDevice::TearDown();
        closeWindow();
    }
    Ref<Bitmap> keepPicture(const std::string& name)
    {
        auto picture = window->picture();
        EXPECT_EQ(picture->width(), stage->stageWidth());
        if (const char* folder = std::getenv("TEST_PICTURES"))
            std::ofstream(std::string(folder) + "/" + name + ".png", std::ios::binary) << picture->toPng()->view();
        return picture;
    }
};
