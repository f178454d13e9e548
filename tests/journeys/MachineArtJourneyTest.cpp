/*
 * Opens machines in very wide windows and compares the brightness of two pixels of a screenshot,
 * at the left and the right end of its middle row. A sum near zero means that a side has stayed
 * black because the art doesn't reach it.
 */
#include "tests/journeys/Journey.h"

#include "platform/display/Bitmap.h"

// Returns the colours in the middle of the left and the right edge, as the sums of their red, green and blue.
static std::array<int, 2> coloursAtTheSides(const Ref<Bitmap>& picture)
{
    auto colourAt = [&](int x) {
        // A pixel has four bytes and the rows follow each other without gaps: in a picture of 1900
        // by 700, the left pixel starts at byte 350 * 1900 * 4 = 2,660,000. The fourth byte stays
        // out of the sum.
        const uint8_t* pixel = &picture->pixels[size_t(picture->height() / 2 * picture->width() + x) * 4];
        return pixel[0] + pixel[1] + pixel[2];
    };
    return {colourAt(0), colourAt(picture->width() - 1)};
}

TEST_F(Journey, ATableFillsTheWidestWindow)
{
    device = {"wide", 3840, 1080, 96, "WINDOWS"};
    start();
    for (std::string key : {"Nevada", "Atlantic", "Jacks"}) {
        enter(key);
        wait(1000);
        for (int colour : coloursAtTheSides(picture(key + " in a wide window")))
            EXPECT_GT(colour, 0) << key;
        leave();
    }
}

TEST_F(Journey, AMachinesSceneryFillsTheWidestScreen)
{
    device = {"wide", 1900, 700, 96, "WINDOWS"};
    start();
    for (std::string key : {"VezirUV", "Buffalo"}) {
        enter(key);
        spin("win");
        wait(500);
        for (int colour : coloursAtTheSides(picture(key + " on a wide screen")))
            EXPECT_GT(colour, 30) << key;
        waitUntilAtRest();
    }
}
