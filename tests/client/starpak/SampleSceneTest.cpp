/*
 * Renders a described scene and checks its pixels, which covers the way from the description
 * through the package format to the display. SetUp() paints PNG files into a temporary folder;
 * packageOf() puts the description beside them and reads the folder as a package. The test then
 * changes texts, advances the clock and compares colors. expectColors() takes the picture in which
 * countOf() counts, so it has to run first.
 */
#include "tests/client/starpak/SamplePackage.h"
#include "tests/platform/display/WindowTest.h"

#include "OrvixEnvironment.h"
#include "common/CommonSignals.h"
#include "platform/display/TextPicture.h"
#include "starpak/definition/text/GpuFonts.h"
#include "starpak/ui/ITextField.h"
#include "starpak/ui/RaraClip.h"
#include "tests/client/starpak/SampleArt.h"

// Creates a picture. `colorAt` returns the color of a pixel as 0xAARRGGBB.
template <class F> static Ref<Bitmap> painted(int width, int height, F colorAt)
{
    auto bitmap = make<Bitmap>(width, height);
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x) {
            // Colors are sampled at the center of a pixel, so a shape around a whole-number point
            // such as (20, 20) comes out symmetric.
            uint32_t color = colorAt(x + 0.5, y + 0.5);
            uint8_t* pixel = &bitmap->pixels[size_t(y * width + x) * 4];
            // The bytes are stored as red, green, blue, alpha: i = 0, 1, 2 shift by 16, 8, 0, and
            // i = 3 shifts by 24.
            for (int i = 0; i < 4; ++i)
                pixel[i] = uint8_t(color >> (i == 3 ? 24 : 16 - i * 8));
        }
    return bitmap;
}

// Draws each character centered in a cell of 24 by 40 pixels, side by side. The order has to match
// the characters that the description lists for the sheet.
static Ref<Bitmap> digitsOf(const std::string& characters)
{
    auto sheet = make<Bitmap>(int(characters.size()) * 24, 40);
    for (size_t i = 0; i < characters.size(); ++i) {
        TextFormat format{Fonts::standard(), 32, 0, "center", "center"};
        auto letter = TextPicture::draw(TextLayout(Text(characters.substr(i, 1)), format, {}, 24, 40), 1, 0xffe070);
        for (int y = 0; y < letter.bitmap->height(); ++y)
            for (int x = 0; x < letter.bitmap->width(); ++x) {
                int column = letter.left + x, row = letter.top + y;
                // A letter's bitmap may reach past its cell. Those pixels are dropped, or they
                // would land in the neighboring cell.
                if (column >= 0 && column < 24 && row >= 0 && row < 40)
                    std::copy_n(&letter.bitmap->pixels[size_t(y * letter.bitmap->width() + x) * 4], 4,
                        &sheet->pixels[(size_t(row * sheet->width() + column) + i * 24) * 4]);
            }
    }
    return sheet;
}

// A scene with everything that a clip can contain. Its package is written in the format that artists use.
struct SampleScene : WindowTest {
    void SetUp() override
    {
        WindowTest::SetUp();
        OrvixEnvironment::current = OrvixEnvironment::Dev;
        CommonSignals::init();
        // Descriptions ask for the font Title, which leads to the standard font here.
        GpuFonts::putFont(Fonts::standard(), make<List<Text>>(std::vector<Text>{"Title"}), 0);
        // The process id keeps test processes that run at the same time out of each other's files.
        folder = std::filesystem::temp_directory_path() / ("scene" + std::to_string(getpid()));
        std::filesystem::create_directories(folder);
        drawPictures();
    }
    void TearDown() override
    {
        std::filesystem::remove_all(folder);
        WindowTest::TearDown();
    }

    void write(const char* name, std::string_view content) const { std::ofstream(folder / name) << content; }
    void drawPictures() const
    {
        // Green grows by one every three rows: row 100 gives 0x20 + 33 = 0x41, thus 0x104160. Over
        // 300 rows it grows by at most 99, so it doesn't spill into red.
        write("sky.png",
            painted(8, 300, [](double, double y) { return 0xff102060 + (uint32_t(y / 3) << 8); })->toPng()->view());
        auto disc = [](double x, double y) {
            double distance = std::hypot(x - 20, y - 20);
            return distance > 19 ? 0u : distance > 15 ? 0xffc08010 : 0xffffd040;
        };
        write("coin.png", painted(40, 40, disc)->toPng()->view());
        // The radius swings between 20 and 48 five times around the center, with one point
        // straight up.
        auto star = [](double x, double y) {
            double angle = std::atan2(y - 50, x - 50) * 5;
            return std::hypot(x - 50, y - 50) < 34 + 14 * std::cos(angle + M_PI_2 * 5) ? 0xffffffff : 0;
        };
        write("star.png", painted(100, 100, star)->toPng()->view());
        auto stripes = [](double x, double y) { return toInt32((x + y) / 12) % 2 ? 0xffe02040 : 0xffffffff; };
        write("stripes.png", painted(120, 120, stripes)->toPng()->view());
        for (auto [name, color] : {std::pair{"up.png", 0xff208040}, {"down.png", 0xff104020}})
            write(name,
                painted(120, 40,
                    [color = color](double x, double y) {
                        // Measures the distance from an inner box of 88 by 8 pixels. Everything
                        // within 15.5 of it forms a rounded button of about 119 by 39.
                        double overX = std::abs(x - 60) - 44, overY = std::abs(y - 20) - 4;
                        return std::hypot(std::max(overX, 0.), std::max(overY, 0.)) < 15.5 ? color : 0;
                    })
                    ->toPng()
                    ->view());
        write("digits.png", digitsOf("0123456789,.")->toPng()->view());
    }

    Ref<RaraPak> packageOf(std::string_view description) const
    {
        write("package.txt", description);
        return packageIn(folder, "scene.starpak");
    }

    struct Spot {
        const char* what;
        int x, y, color;
    };
    void expectColors(std::initializer_list<Spot> spots)
    {
        seen = picture();
        for (auto& [what, x, y, color] : spots)
            for (int shift : {0, 8, 16})
                EXPECT_NEAR(pixelAt(seen, x, y) >> shift & 255, color >> shift & 255, 3) << what;
    }
    // Counts the pixels that have exactly this color.
    int countOf(int color, Rectangle area) const
    {
        int count = 0;
        for (int y = toInt32(area.y); y < area.bottom(); ++y)
            for (int x = toInt32(area.x); x < area.right(); ++x)
                count += pixelAt(seen, x, y) == color;
        return count;
    }

    std::filesystem::path folder;
    Ref<Bitmap> seen;
};

TEST_F(SampleScene, IsDrawnAsItIsDescribed)
{
    auto pak = packageOf(R"(
package name=scene
picture sky sky.png
picture coinPicture coin.png
picture stripes stripes.png
picture up up.png
picture down down.png
shape star star.png
letters digits digits.png characters=0123456789,.
font title name=Title
text headline text="WIN {!}" font=title size=32 color=#ffffff box=0,0,240,40 align=center
staticText buttonText text=Collect font=title size=20 color=#ffffff box=0,0,120,30

clip Coin
    frame #Front
        place coinPicture name=coin x=-20 y=-20
    frame
        change coin x=-10 scaleX=0.5
    frame
        change coin x=-20 scaleX=1

clip Badge                              // stripes in the shape of a star
    frame
        place star masks=3
        place stripes name=stripes x=-10 y=-10
        place Coin name=coin x=50 y=50
        Stop

button collect
    up
        place up
        place buttonText x=20 y=8
    down
        place down
        place buttonText x=21 y=9

clip Scene as=Scene
    frame
        place sky scaleX=50
        place Badge name=badge x=20 y=90
        place digits name=balance x=150 y=100
        place headline name=title x=80 y=20
            glow color=#ff8000 blur=8 strength=3
        place Coin name=faded x=330 y=180 scale=2 alpha=0.5
        place Coin name=bright x=250 y=180 scale=2 blend=add
        place collect name=collect x=140 y=240
)");
    auto scene = pak->createRaraClipInstance("Scene");
    root->addChild(scene);
    as<ITextField>(scene->getChildByName("title"))->setText("COINS");
    as<ITextField>(scene->getChildByName("balance"))->setText("1,250");
    // Three steps leave the coin, which has three frames, at its full width. The single step after
    // the touch then shows the narrow frame.
    clock->advanceFrames(3);
    // At row 180 the sky is 0x105c60. Adding the coin's 0xffd040 is capped at 0xffffa0, and an
    // even mix of both gives 0x889650.
    expectColors({{"the sky", 30, 100, 0x104160}, {"a red stripe in the star", 70, 104, 0xe02040},
        {"a white one", 70, 118, 0xffffff}, {"the coin on it", 70, 140, 0xffd040},
        {"a bright coin", 250, 180, 0xffffa0}, {"a faded one", 355, 180, 0x889650},
        {"the button", 150, 260, 0x208040}});
    EXPECT_GT(countOf(0xffffff, {110, 25, 180, 30}), 300) << "the headline";
    // The area is 120 wide because "1,250" takes five cells of 24 pixels.
    EXPECT_GT(countOf(0xffe070, {150, 100, 120, 40}), 200) << "the balance";

    stage->reportTouch(1, TouchPhase::Began, {200, 260});
    clock->advanceFrames(1);
    // The narrow coin reaches only 20 pixels to each side of x = 330, so the sky shows at 355.
    expectColors({{"the coin has turned", 355, 180, 0x105c60}, {"the button is pressed", 150, 260, 0x104020}});
}
