#include "tests/platform/display/WindowTest.h"

using Drawing = WindowTest;

// Four squares of 16 pixels side by side: red, green, blue, and a white disc on nothing.
static Ref<Texture> atlas()
{
    auto bitmap = make<Bitmap>(64, 16);
    for (int y = 0; y < 16; ++y)
        for (int x = 0; x < 64; ++x) {
            uint8_t* pixel = &bitmap->pixels[size_t(y * 64 + x) * 4];
            int part = x / 16;
            bool isInDisc = std::hypot(x - 55.5, y - 7.5) < 7;
            for (int i = 0; i < 3; ++i)
                pixel[i] = part == i || part == 3 ? 255 : 0;
            pixel[3] = part < 3 || isInDisc ? 255 : 0;
        }
    return Texture::fromBitmap(bitmap);
}

TEST_F(Drawing, ASceneLooksAsItWasBuilt)
{
    auto whole = atlas();
    auto part = [&](int i) { return Texture::region(whole, {i * 16., 0, 16, 16}); };
    auto put = [&](Ref<DisplayObject> object, double x, double y, double size = 40) {
        object->setX(x);
        object->setY(y);
        object->setWidth(size);
        object->setHeight(size);
        root->addChild(object);
        return object;
    };
    auto box = [](double width, double height, int color, double alpha = 1) {
        auto canvas = make<Canvas>();
        canvas->drawRectangle(0, 0, width, height, color, alpha);
        return canvas;
    };
    stage->setColor(0x202020);

    // Images side by side, a tint, half alpha.
    for (int i = 0; i < 4; ++i)
        put(make<Image>(part(i)), 10 + i * 40, 10);
    auto tinted = make<Image>(part(3));
    tinted->setColor(0xff8000);
    put(tinted, 180, 10);
    put(make<Image>(part(0)), 230, 10)->setAlpha(0.5);

    // Blend modes on grey.
    root->addChild(box(400, 50, 0x808080));
    root->getChildAt(6)->setY(60);
    int x = 10;
    BlendMode::add("overlay", "destinationColor", "destinationAlpha");
    for (const char* mode : {"auto", "multiply", "screen", "add", "erase", "overlay"}) {
        auto square = box(40, 40, 0x4080c0);
        square->setBlendMode(mode);
        put(square, x, 65);
        x += 50;
    }

    // A rectangle as mask, turned by a quarter, with another one inside.
    auto pane = make<Container>();
    pane->setX(10);
    pane->setY(120);
    auto inner = make<Container>();
    inner->addChild(box(200, 200, 0x00ff00));
    inner->setMask(box(30, 200, 0));
    pane->addChild(box(200, 200, 0xff0000));
    pane->addChild(inner);
    pane->setMask(box(60, 40, 0));
    root->addChild(pane);
    auto turned = make<Container>();
    turned->setX(80);
    turned->setY(180);
    turned->setRotation(-M_PI_2);
    turned->addChild(box(200, 200, 0x0000ff));
    turned->setMask(box(60, 40, 0));
    root->addChild(turned);

    // Art as mask: a disc, and in it a square on its corner.
    auto round = make<Container>();
    put(round, 150, 120, 0);
    round->setScaleX(1);
    round->setScaleY(1);
    auto disc = make<Image>(part(3));
    disc->setMaskThreshold(0.5);
    disc->setWidth(80);
    disc->setHeight(80);
    round->addChild(box(80, 80, 0xffff00));
    auto tilted = make<Container>();
    tilted->addChild(box(80, 80, 0xff00ff));
    auto corner = box(40, 40, 0);
    corner->setX(40);
    corner->setY(12);
    corner->setRotation(M_PI_4);
    tilted->setMask(corner);
    round->addChild(tilted);
    round->setMask(disc);

    // Grey.
    auto grey = make<Container>();
    grey->addChild(make<Image>(part(1)));
    auto filter = make<Filter>();
    filter->adjustSaturation(-1);
    grey->setFilter(filter);
    put(grey, 250, 120);

    auto seen = picture();
}
