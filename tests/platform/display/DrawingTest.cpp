/*
 * Draws scenes in a window and checks the pixels of the resulting pictures. The first test
 * compares a large scene with fixed colors. Several others compare pictures of the same scene that
 * were drawn in different ways, such as in later frames, after the painter forgot its frames or
 * after the GPU context was renewed, where the result has to stay the same. The images come mostly
 * from one small texture with four squares, which the fixture creates anew for each test, and
 * little helpers build and place them.
 */
#include "platform/display/InputField.h"
#include "tests/platform/display/WindowTest.h"

#include <random>

// Returns a texture with four squares of 16 pixels. Three are red, green and blue. The fourth is a white disc on a
// transparent background.
static Ref<Texture> squares()
{
    auto bitmap = make<Bitmap>(64, 16);
    for (int y = 0; y < 16; ++y)
        for (int x = 0; x < 64; ++x) {
            uint8_t* pixel = &bitmap->pixels[size_t(y * 64 + x) * 4];
            int square = x / 16;
            // Channel i is full in square i, which gives red, green and blue, and in square 3,
            // where the three together give white.
            for (int i = 0; i < 3; ++i)
                pixel[i] = square == i || square == 3 ? 255 : 0;
            // Square 3 has the columns 48 to 63 and the rows 0 to 15, so its middle is at 55.5 and
            // 7.5. The corner (48, 0) is about 10.6 away and stays transparent.
            pixel[3] = square < 3 || std::hypot(x - 55.5, y - 7.5) < 7 ? 255 : 0;
        }
    return Texture::fromBitmap(bitmap);
}

static Ref<Canvas> box(double width, double height, int color, double alpha = 1)
{
    auto canvas = make<Canvas>();
    canvas->drawRectangle(0, 0, width, height, color, alpha);
    return canvas;
}

// Places an object and returns it with its own type, so that it can be passed on or changed
// further in the same expression.
template <class T> static Ref<T> at(double x, double y, Ref<T> object)
{
    object->setX(x);
    object->setY(y);
    return object;
}

struct Drawing : WindowTest {
    Ref<Image> image(int square, double size = 40)
    {
        auto image = make<Image>(Texture::region(whole, {square * 16., 0, 16, 16}));
        image->setWidth(size);
        image->setHeight(size);
        return image;
    }

    // Images from `image` show regions of this texture, so disposing of it empties them together.
    Ref<Texture> whole = nullptr;
    void SetUp() override
    {
        WindowTest::SetUp();
        whole = squares();
    }
};

struct Spot {
    const char* what;
    int x, y, color;
};

// Compares the three color channels one by one and allows a difference of 2 for rounding.
static void expectColors(const Ref<Bitmap>& picture, std::initializer_list<Spot> spots)
{
    for (auto& [what, x, y, color] : spots) {
        int seen = pixelAt(picture, x, y);
        for (int shift : {0, 8, 16})
            EXPECT_NEAR(seen >> shift & 255, color >> shift & 255, 2)
                << what << " at " << x << ", " << y << ": " << std::hex << seen;
    }
}

TEST_F(Drawing, ASceneIsDrawnCorrectly)
{
    stage->setColor(0x202020);
    // The images are 40 wide and 40 apart, so they touch: the first ends at column 49, and the
    // second starts at 50.
    for (int i = 0; i < 4; ++i)
        root->addChild(at(10 + i * 40, 10, image(i)));
    auto tinted = at(180, 10, image(3));
    tinted->setColor(0xff8000);
    root->addChild(tinted);
    auto faded = make<Container>();
    faded->addChild(at(230, 10, image(0)));
    // Half of the red over the background gives (255 + 32) / 2, about 0x90, and the other channels
    // drop to 0x10.
    faded->setAlpha(0.5);
    root->addChild(faded);

    root->addChild(at(0, 60, box(400, 50, 0xc0c0c0)));
    // This adds source * destination to the destination, as the destination is opaque. For red, 64
    // * 192 / 255 + 192 is 240, or 0xf0, and the other channels go past 255 and are cut off there.
    BlendMode::add("overlay", "destinationColor", "destinationAlpha");
    int x = 10;
    // The modes are drawn over the light bar. For red, multiply gives 64 * 192 / 255 = 48, or
    // 0x30, and screen gives 64 + 192 - 48 = 208, or 0xd0.
    for (const char* mode : {"auto", "multiply", "screen", "add", "erase", "overlay"}) {
        auto mixed = make<Container>();
        mixed->setBlendMode(mode);
        mixed->addChild(box(40, 40, 0x4080ff));
        root->addChild(at(x, 65, mixed));
        x += 50;
    }

    // Use rectangles as masks: one inside of another one, and one that is turned by 90 degrees.
    auto pane = at(10, 120, make<Container>());
    pane->addChild(box(200, 200, 0xff0000));
    pane->addChild(box(200, 200, 0x00ff00));
    // A mask without a parent lies in the coordinates of the object that it masks. Green thus ends
    // at column 39, and the whole pane at column 69 and row 159.
    pane->getChildAt(1)->setMask(box(30, 200, 0));
    pane->setMask(box(60, 40, 0));
    root->addChild(pane);
    auto turned = at(80, 180, make<Container>());
    // The quarter turn leads the long side of the mask upwards, from row 180 to 120, and its short
    // side to the right, from column 80 to 120.
    turned->setRotation(-M_PI_2);
    turned->addChild(box(200, 200, 0x0000ff));
    turned->setMask(box(60, 40, 0));
    root->addChild(turned);

    // Use other shapes as masks: a disc, and inside of it a square that stands on its corner.
    auto round = at(150, 120, make<Container>());
    auto disc = image(3, 80);
    // The mask is the part of the image whose alpha reaches the threshold: a disc around (190,
    // 160) with a radius of 35, as the texture is enlarged five times. It has to work although the
    // object's own alpha is 0.
    disc->setMaskThreshold(0.5);
    disc->setAlpha(0);
    auto content = make<Container>();
    content->setMask(disc);
    content->addChild(box(80, 80, 0xffff00));
    content->addChild(box(80, 80, 0xff00ff));
    auto corner = at(40, 12, box(40, 40, 0));
    // Its upper corner is at (190, 132) and its middle near (190, 160), with 28 pixels to each
    // corner. The point (168, 150) is 22 + 10 = 32 away along the axes, so it is outside of the
    // square but still in the disc.
    corner->setRotation(M_PI_4);
    content->getChildAt(1)->setMask(corner);
    round->addChild(disc);
    round->addChild(content);
    root->addChild(round);

    auto grey = at(250, 120, make<Container>());
    grey->addChild(image(1));
    grey->setFilter(make<Filter>());
    // Without saturation, a full green becomes a grey of 150, or 0x96, which is the share of green
    // in the brightness.
    grey->filter()->adjustSaturation(-1);
    root->addChild(grey);

    auto headline = at(10, 210, make<TextField>(180, 40, "Big Win!", TextFormat{"Manrope", 30, 0xffcc00}));
    root->addChild(headline);
    auto small = at(200, 210, make<TextField>(100, 30, "x 1,000", TextFormat{"DejaVu Sans", 12, 0xffffff}));
    small->setScaleX(1.5);
    small->setScaleY(1.5);
    root->addChild(small);
    auto field = at(10, 255, make<InputField>());
    field->setWidth(150);
    field->setHeight(30);
    field->setFormat({"DejaVu Sans", 18, 0xffffff});
    field->setText("Anna");
    window->nativeStage()->addChild(field);
    window->setFocus(field);

    auto seen = picture();
    expectColors(seen,
        {
            {"image", 30, 30, 0xff0000},
            {"its right edge", 49, 30, 0xff0000},
            {"its neighbour's left edge", 50, 30, 0x00ff00},
            {"a clear corner", 131, 11, 0x202020},
            {"tint", 200, 30, 0xff8000},
            {"half alpha", 250, 30, 0x901010},
            {"normal", 30, 85, 0x4080ff},
            {"multiply", 80, 85, 0x3060c0},
            {"screen", 130, 85, 0xd0e0ff},
            {"add", 180, 85, 0xffffff},
            {"erase", 230, 85, 0x000000},
            {"overlay", 280, 85, 0xf0ffff},
            {"inner mask", 39, 159, 0x00ff00},
            {"outer mask", 69, 159, 0xff0000},
            {"past the outer mask", 70, 140, 0x202020},
            {"below it", 30, 160, 0x202020},
            {"quarter turn", 119, 121, 0x0000ff},
            {"past its long side", 100, 118, 0x202020},
            {"past its short side", 121, 150, 0x202020},
            {"disc", 190, 128, 0xffff00},
            {"outside the disc", 154, 124, 0x202020},
            {"square on its corner", 190, 160, 0xff00ff},
            {"between square and disc", 168, 150, 0xffff00},
            {"grey", 270, 140, 0x969696},
        });
}

TEST_F(Drawing, TilesJoinWithoutSeams)
{
    // In their atlas, the tiles are right next to other colors, which must not be visible.
    for (auto [scale, x] : {std::pair{0.73, 10.3}, {1., 10.5}, {2.37, 10.}}) {
        root->removeChildren();
        auto tiles = at(x, x, make<Container>());
        tiles->setScaleX(scale);
        tiles->setScaleY(scale);
        // Green has red and blue as its neighbours in the texture, so reading past its edge would
        // mix these in.
        for (int i = 0; i < 16; ++i)
            tiles->addChild(at(i % 4 * 16., i / 4 * 16., image(1, 16)));
        root->addChild(tiles);
        auto seen = picture();
        // Leaves out the outer border, where pixels can be partly covered. At a scale of 0.73 the
        // tiles reach from 10.3 to 57.02, and the columns 12 to 55 are checked.
        int from = int(std::ceil(x + 1)), to = int(x + 64 * scale - 1), wrong = 0;
        // There is no tolerance: a gap would let the background through, and a foreign color would
        // change the green.
        for (int row = from; row < to; ++row)
            for (int column = from; column < to; ++column)
                wrong += pixelAt(seen, column, row) != 0x00ff00;
        EXPECT_EQ(wrong, 0) << "at scale " << scale;
    }
}

// Changes a random scene step by step, and draws each frame twice: first with what the painter
// remembers of earlier frames, and then without it. The two pictures have to be identical.
TEST_F(Drawing, ImagesAtWholePixelsAreCopiedExactly)
{
    // The fixed seed gives the same numbers in each run, so that a failure can be repeated.
    std::mt19937 chance(7);
    auto any = [&](int below) { return int(chance() % unsigned(below)); };
    std::vector<Ref<DisplayObject>> all;
    std::vector<Ref<Container>> containers{root};
    for (int i = 0; i < 60; ++i) {
        Ref<DisplayObject> object;
        if (i % 3 == 0) {
            auto container = make<Container>();
            containers.push_back(container);
            object = container;
        } else {
            object = i % 3 == 1 ? Ref<DisplayObject>(image(any(4), 30)) : box(20, 20, any(0xffffff), 0.7);
        }
        // A new container is already the last one in the list, so the range is one shorter for it.
        // Otherwise it could become its own parent.
        containers[size_t(any(int(containers.size()) - (i % 3 == 0)))]->addChild(at(any(100), any(80), object));
        all.push_back(object);
    }

    int differing = 0;
    for (int frame = 0; frame < 150; ++frame) {
        // A third of the frames can be expected to have no change, which covers repeating a scene
        // as it is.
        for (int changes = any(3); changes > 0; --changes) {
            auto object = all[size_t(any(int(all.size())))];
            auto other = all[size_t(any(int(all.size())))];
            switch (any(9)) {
            case 0: object->setX(any(150)); break;
            case 1: object->setRotation(any(4) * 0.4); break;
            case 2: object->setVisible(!object->visible()); break;
            case 3: object->setAlpha(any(3) / 2.); break;
            case 4: object->setBlendMode(any(2) ? "add" : "auto"); break;
            case 5:
                // Takes an existing mask away. Otherwise `other` becomes the mask, unless it is
                // empty or the object itself.
                object->setMask(
                    object->mask() || other->getBounds(object).isEmpty() || other == object ? nullptr : other);
                break;
            case 6: object->setFilter(object->filter() ? nullptr : make<Filter>()); break;
            // Stays with the same parent and just changes the order. An index past the end means
            // the end.
            case 7: object->parent()->addChildAt(object, any(5)); break;
            case 8:
                if (auto image = as<Image>(object))
                    image->setColor(any(0xffffff));
                break;
            }
        }
        // The order matters: the first picture has to be drawn before the frames are forgotten,
        // with no change to the scene in between.
        auto copied = window->picture();
        Painter::forgetFrames();
        differing += copied->pixels != window->picture()->pixels;
    }
    EXPECT_EQ(differing, 0);
}

TEST_F(Drawing, DisposedTexturesAreEmptyAndALostGpuGetsItsTexturesAgain)
{
    auto other = Texture::fromColor(0x00ffff, 1, 4, 4);
    root->addChild(image(0));
    root->addChild(at(50, 0, make<Image>(other)));
    // The 4 pixels are stretched over the columns 50 to 69, so the spot at (60, 2) below is
    // inside.
    root->getChildAt(1)->setWidth(20);
    auto before = picture();
    // The new context has none of the old textures, so they must be handed over again for the same
    // picture.
    window->renewContext();
    EXPECT_EQ(picture()->pixels, before->pixels);

    whole->dispose();
    expectColors(picture(), {{"disposed", 20, 20, 0}, {"still there", 60, 2, 0x00ffff}});
    // An image may also be made from a texture that is already disposed. Drawing it must not fail.
    root->addChildAt(make<Image>(whole), 0);
    picture();
}

// After some frames, the GPU copies small images to one texture, which must not be visible.
TEST_F(Drawing, SmallImagesLookTheSameInEveryFrame)
{
    auto text = at(15.5, 15, make<TextField>(100, 30, "12", TextFormat{"Manrope", 20, 0xffffff}));
    root->addChild(image(0));
    root->addChild(text);
    root->addChild(at(60, 0, image(1)));
    root->addChild(at(70, 10, box(20, 20, 0xffcc00, 0.5)));
    root->addChild(at(110, 0, image(2)));
    // In the image's coordinates, which are enlarged 2.5 times, the mask reaches from 5.3 to 13.7.
    // On the screen that is from column 123.25 to 144.25, so its edges lie between pixels.
    root->getChildAt(4)->setMask(at(5.3, 5.3, box(8.4, 8.4, 0)));

    // Draws the scene again and again and counts the frames that differ in a single byte or more
    // from `expected`.
    auto expectInEveryFrame = [&](const char* what, const Ref<Bitmap>& expected, int frames = 40) {
        int differing = 0;
        for (int i = 0; i < frames; ++i)
            differing += picture()->pixels != expected->pixels;
        EXPECT_EQ(differing, 0) << what;
    };
    // The reference of each text is drawn right after the text changed. The second loop returns to
    // the same texts and lets many frames follow.
    std::map<std::string, Ref<Bitmap>> firstFrames;
    for (const char* level : {"12", "13", "14"}) {
        text->setText(level);
        firstFrames[level] = picture();
    }
    for (const char* level : {"12", "13", "14"}) {
        text->setText(level);
        expectInEveryFrame(level, firstFrames[level]);
    }
    window->renewContext();
    // The text is still "14" from the loop above, and a copy on the old GPU texture is gone.
    expectInEveryFrame("after the GPU was lost", firstFrames["14"]);

    // These images don't all fit on that texture.
    for (int i = 0; i < 60; ++i)
        root->addChild(at(i * 6, 100, make<Image>(Texture::fromColor(i * 0x040301, 1, 300, 60))));
    // The reference is the first frame with the new images. Together they have 60 * 300 * 60 =
    // 1,080,000 pixels, and the longer run leaves time for copying them and for running out of
    // space.
    expectInEveryFrame("many images", picture(), 400);
}

TEST_F(Drawing, AMaskShowsThatPartOfTheImage)
{
    // Give each pixel its own color.
    auto bitmap = make<Bitmap>(60, 60);
    for (size_t i = 0; i < 3600; ++i) {
        uint8_t* pixel = &bitmap->pixels[4 * i];
        // Red tells the column and green the row, in steps of 4. The highest value is 59 * 4 =
        // 236, which fits in a byte.
        pixel[0] = uint8_t(i % 60 * 4);
        pixel[1] = uint8_t(i / 60 * 4);
        pixel[3] = 255;
    }
    auto colors = Texture::fromBitmap(bitmap);
    auto part = Texture::region(colors, {10, 20, 40, 30});
    struct Case {
        const char* what;
        Ref<Texture> texture;
        double x, scaleX;
    };
    // The mirrored image starts at 80 and extends to the left, so it covers the columns 20 to 79
    // like the first one. In each case the image is larger than the mask on all sides.
    for (auto& [what, texture, x, scaleX] : {Case{"whole", colors, 20, 1}, {"mirrored", colors, 80, -1},
             {"wide", colors, 20, 1.5}, {"part of an atlas", part, 20.4, 1.3}}) {
        root->removeChildren();
        auto image = at(x, 10, make<Image>(texture));
        image->setScaleX(scaleX);
        root->addChild(image);
        // Taken before the mask exists, this picture tells which colors must remain inside of it.
        auto all = picture();
        auto mask = at(35, 15, box(17, 21, 0));
        // With root as its parent, the mask stays at the same place on the screen, however the
        // image is scaled or mirrored.
        root->addChild(mask);
        image->setMask(mask);
        int wrong = 0;
        // After some frames, the GPU copies small images to one texture, which must not be visible.
        for (int frame = 0; frame < 40; ++frame) {
            auto seen = picture();
            for (int row = 0; row < 60; ++row)
                for (int column = 0; column < 120; ++column) {
                    // The mask starts at (35, 15) and measures 17 x 21, so it ends before column
                    // 52 and row 36.
                    bool isInside = column >= 35 && column < 52 && row >= 15 && row < 36;
                    int expected = isInside ? pixelAt(all, column, row) : 0, color = pixelAt(seen, column, row);
                    // Counts channels that are off by more than one step. Outside of the mask,
                    // black is expected.
                    for (int shift : {0, 8, 16})
                        wrong += std::abs((color >> shift & 255) - (expected >> shift & 255)) > 1;
                }
        }
        EXPECT_EQ(wrong, 0) << what;
    }
}

TEST_F(Drawing, ThousandsOfImagesCanBeDrawn)
{
    // 40,000 boxes have 160,000 corners, more than the 65,536 that 16-bit indices can tell apart,
    // so a single batch with such indices can't hold them.
    for (int i = 0; i < 40'000; ++i)
        root->addChild(at(i % 200, i / 200, box(1, 1, 0xffffff)));
    auto seen = picture();
    int missing = 0;
    // Each box covers a single pixel of a square of 200 x 200, such as (1, 1) for number 201, so a
    // lost box leaves a dark pixel.
    for (int i = 0; i < 40'000; ++i)
        missing += pixelAt(seen, i % 200, i / 200) != 0xffffff;
    EXPECT_EQ(missing, 0);
}
