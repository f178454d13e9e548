/*
 * Checks the helpers of GuiUtils and the text dump of ContainerAnalyzer. Most tests build a small
 * tree with show(), call a helper and compare the child order, the places or the bounds with
 * numbers worked out by hand. The others check clips made from a library, number and color texts,
 * and remaining time on the test clock.
 */
#include "tests/client/common/gui/ScreenFixture.h"

#include "common/gui/ContainerAnalyzer.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "platform/display/Image.h"
#include "starpak/RaraPakLibrary.h"

using GuiHelpers = ScreenTest;

TEST_F(GuiHelpers, ChildrenChangeTheirOrder)
{
    // The first argument of addChildAbove and addChildBelow is the fixed neighbor and the second
    // is the object that moves. When b moves above d within the same parent, its removal shifts d
    // from 2 + 1 to 2, so b must land at 3 and not at 4.
    struct {
        const char* what;
        void (*move)(Ref<DisplayObject> b, Ref<DisplayObject> d, Ref<DisplayObject> other);
        const char* order;
    } cases[] = {
        {"to the back", [](auto b, auto, auto) { GuiUtils::moveToBack(b); }, "b a c d "},
        {"to the front", [](auto b, auto, auto) { GuiUtils::moveToFront(b); }, "a c d b "},
        {"above", [](auto b, auto, auto other) { GuiUtils::addChildAbove(b, other); }, "a b x c d "},
        {"below", [](auto b, auto, auto other) { GuiUtils::addChildBelow(b, other); }, "a x b c d "},
        {"above, from further down", [](auto b, auto d, auto) { GuiUtils::addChildAbove(d, b); }, "a c d b "},
        {"below, from further down", [](auto b, auto d, auto) { GuiUtils::addChildBelow(d, b); }, "a c b d "},
        {"one in the place of another",
            [](auto b, auto, auto other) { GuiUtils::replaceContentSmartly(b, as<RaraClip>(other)); }, "a x c d "},
    };
    for (auto& [what, move, order] : cases) {
        show("a b c d");
        // The third object x starts in a container of its own, so these moves also take it out of
        // another parent.
        move(part("1"), part("3"), clip("x", make<Container>()));
        EXPECT_EQ(namesOf(screen), order) << what;
    }
    auto loose = make<Container>();
    EXPECT_EQ(GuiUtils::getIndexInParent(loose), -1);
    // Neither null nor an object without a parent may make the helpers fail. The functions made
    // for null targets must be callable too.
    for (Ref<DisplayObject> nowhere : {Ref<DisplayObject>(), Ref<DisplayObject>(loose)}) {
        GuiUtils::moveToFront(nowhere);
        GuiUtils::moveToBack(nowhere);
        GuiUtils::removeFromParentFunction(nowhere)();
    }
    GuiUtils::setVisibleFunction(nullptr, true)();
    GuiUtils::updateTextFieldFunction(nullptr, "a")();
}

TEST_F(GuiHelpers, PlacesAreKeptBetweenContainers)
{
    show("big{child} small");
    auto big = part("0"), child = part("0/0"), small = part("1");
    auto picture = make<Canvas>();
    picture->drawRectangle(0, 0, 10, 5);
    as<Container>(child)->addChild(picture);
    big->setScaleX(4);
    big->setScaleY(2);
    big->setX(100);
    child->setX(10);
    small->setScaleX(0.5);

    EXPECT_EQ(GuiUtils::getRealScaleX(child), 4);
    EXPECT_EQ(GuiUtils::getRealScaleX(child, big), 1);
    EXPECT_EQ(GuiUtils::getRealScaleY(big, screen), 2);
    // The child starts at 100 + 10 * 4 = 140 on the screen. In `small`, which is scaled by 0.5,
    // that is 280. The width is 10 * 4 / 0.5 = 80 and the height 5 * 2 = 10.
    EXPECT_EQ(GuiUtils::boundsOnContainer(child, small), (Rectangle{280, 0, 80, 10}));
    GuiUtils::moveLayer(child, as<Container>(small));
    EXPECT_EQ(placeOf(child), "1/0");
    EXPECT_EQ(GuiUtils::location(child), (Point{280, 0}));
    // The coordinates within the parent have changed, but the place on the screen is still 140.
    EXPECT_EQ(child->localToGlobal({}), (Point{140, 0}));

    auto grown = make<Canvas>();
    grown->drawRectangle(0, 0, 200, 100);
    GuiUtils::setLocation(grown, {10, 20});
    // The holder goes to the center of the drawing, 10 + 200 / 2 = 110 and 20 + 100 / 2 = 70. The
    // drawing moves back by half its size, so it stays where it was once the holder has scale 1.
    // The last argument makes the holder start at scale 0.
    auto holder = GuiUtils::createCenterHoldingParent(grown, nullptr, true);
    EXPECT_EQ(GuiUtils::location(holder), (Point{110, 70}));
    EXPECT_EQ(GuiUtils::location(grown), (Point{-100, -50}));
    EXPECT_EQ(holder->scaleX(), 0);
    // Small deviations from 1 are tolerated: 0.01 is accepted and 0.03 is not.
    for (auto [scale, is1] : {std::pair{1.01, true}, {0.99, true}, {1.03, false}}) {
        grown->setScaleX(scale);
        EXPECT_EQ(GuiUtils::isAtScale1(grown), is1);
    }
}

TEST_F(GuiHelpers, AMaskStandsInTheObjectsParent)
{
    show("reel");
    GuiUtils::setLocation(part("0"), {200, 300});
    // The rectangle is given relative to the object, but the mask becomes its sibling. So the
    // position of the object is added: 200 + 5 and 300 + 10.
    GuiUtils::setMaskByMode(part("0"), {5, 10, 100, 50});
    EXPECT_EQ(part("0")->mask(), part("1"));
    EXPECT_EQ(GuiUtils::bounds(part("1")), (Rectangle{205, 310, 100, 50}));
}

TEST_F(GuiHelpers, ATextureFillsItsHolderFromTheMiddle)
{
    auto texture = Texture::fromBitmap(make<Bitmap>(100, 50));
    // The smaller of the two ratios is used, so the texture keeps its shape. For 50 x 50 it is
    // min(0.5, 1), which gives 50 x 25. For 400 x 100 it is min(4, 2), which gives 200 x 100.
    for (auto [width, height, shown] : {std::tuple{50., 50., Rectangle{0, 0, 50, 25}}, {400, 100, {0, 0, 200, 100}}}) {
        show("holder");
        auto old = GuiUtils::createCanvas(0, 0, width, height);
        clipAt("0")->addChild(old);
        EXPECT_EQ(GuiUtils::addScaledTexture(screen, "holder", texture), part("0"));
        // The texture has replaced the old content of the holder.
        EXPECT_EQ(clipAt("0")->numChildren(), 1);
        EXPECT_EQ(GuiUtils::bounds(part("0/0")), shown);
    }
    EXPECT_EQ(GuiUtils::addScaledTexture(screen, "lost", texture), nullptr);
}

TEST_F(GuiHelpers, ClipsAreMadeWithAFallback)
{
    add("fish.Boat_Low", emptyFrames(1));
    definition("Clip");
    RaraPakLibrary::init();
    RaraPakLibrary::registerLibrary(pak);
    EXPECT_NE(GuiUtils::createClipWithFallback("fish.Boat", "_Low"), nullptr);
    EXPECT_EQ(GuiUtils::createClipIfExists("fish.Boat"), nullptr);
    try {
        GuiUtils::createClipWithFallback("fish.Net", "_Low");
        FAIL();
    } catch (const Error& error) {
        EXPECT_EQ(error.message(), "Could not found 'fish.Net' even with suffix: '_Low'");
    }
    RaraPakLibrary::clearLibrary();
}

TEST_F(GuiHelpers, TextsBecomeNumbersAndNumbersTexts)
{
    // Numbers that end in 11, 12 or 13 take "th", also above 100. Thousands are separated by a
    // comma.
    for (auto [number, text] : {std::pair{1, "1st"}, {2, "2nd"}, {3, "3rd"}, {4, "4th"}, {11, "11th"}, {12, "12th"},
             {13, "13th"}, {21, "21st"}, {112, "112th"}, {1023, "1,023rd"}, {-1, "-1th"}})
        EXPECT_EQ(GuiUtils::getOrdinalString(number), text);
    // Only the digits count. The decimal point is dropped as well, so the cents become part of the
    // number.
    EXPECT_EQ(GuiUtils::guessNumber("$1,234.56"), 123456);
    EXPECT_TRUE(std::isnan(GuiUtils::guessNumber("none")));
    for (auto [text, color] : {std::pair{"#FF8000", 0xff8000u}, {"#FFFFFFFF", 0xffffffffu}, {"#red", 0u}, {"", 0u}})
        EXPECT_EQ(GuiUtils::colorStringToInt(text), color) << text;
}

TEST_F(GuiHelpers, TimeRunsOut)
{
    int start = Clock::the().milliseconds();
    clock->advance(1000);
    EXPECT_EQ(GuiUtils::getTimeLeftUntil(start, 3000), 2000);
    clock->advance(2000);
    EXPECT_EQ(GuiUtils::getTimeLeftUntil(start, 3000), 0);
}

TEST_F(GuiHelpers, TheDumpShowsWhatIsVisible)
{
    show("a{b c{d}}");
    // c is hidden, so d is left out with it and only a and b are counted.
    part("0/1")->setVisible(false);
    auto analyzer = make<ContainerAnalyzer>();
    analyzer->analyzeDisplayObject(part("0"));
    EXPECT_EQ(analyzer->count(), 2);
    EXPECT_EQ(analyzer->text(),
        " #00. RaraClip: name=a, visible=true, frame[0], qualifiedName=" + clipAt("0")->getFullyQualifiedName()
            + "\n        #01. RaraClip: name=b, visible=true, frame[0], qualifiedName="
            + clipAt("0")->getFullyQualifiedName() + "\n");
}
