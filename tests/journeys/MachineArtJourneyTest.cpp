#include "tests/journeys/Journey.h"

#include "platform/display/Bitmap.h"

TEST_F(Journey, AMachinesSceneryFillsTheWidestScreen)
{
    device = {"wide", 1900, 700, 96, "WINDOWS"};
    start();
    for (std::string key : {"VezirUV", "Buffalo"}) {
        enter(key);
        spin("win");
        wait(500);
        auto seen = picture(key + " on a wide screen");
        for (int x : {0, seen->width() - 1}) {
            const uint8_t* pixel = &seen->pixels[size_t(seen->height() / 2 * seen->width() + x) * 4];
            EXPECT_GT(pixel[0] + pixel[1] + pixel[2], 30) << key << " at " << x;
        }
        waitUntilAtRest();
    }
}
