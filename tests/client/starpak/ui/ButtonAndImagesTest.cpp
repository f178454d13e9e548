/*
 * Drives buttons, animated bitmaps and images through a stage, and checks some helpers for masks,
 * names, paths and blend modes. Definitions are written to a package, read back and turned into
 * display objects, which then receive touches or frames. Callbacks append words to the fixture's
 * log, and reading the log empties it, so a comparison covers just what happened since the last
 * one. Many steps build on the state left by the step before, so their order matters.
 */
#include "tests/client/starpak/ui/ClipFixture.h"

#include "Platform.h"
#include "starpak/ui/AnimatedBitmap2.h"
#include "starpak/ui/Images.h"
#include "starpak/ui/SimpleButton.h"
#include "starpak/utils/AlphaHitTestHelper.h"
#include "starpak/utils/ContainerUtils_Gpu.h"
#include "starpak/utils/RaraPakUtils.h"

struct PackageButton : ClipTest {
    void SetUp() override
    {
        auto square = make<RectangleDefinition>();
        square->width = square->height = 100;
        int box = writer.add(square);
        auto record = make<SimpleButtonDefinition>();
        // The three states get one, two and three children. touch() relies on these counts to tell
        // which state is shown, so they must stay different and match its table.
        for (auto [state, count] : {std::pair{record->up, 1}, {record->over, 2}, {record->down, 3}})
            for (int i = 0; i < count; ++i)
                state->push(placeObject(i, box));
        int id = writer.add(record);
        // Called for its effect alone: it reads what has been written so far into pak. The package
        // is read once, so the definitions must be added before this line.
        definition("");
        button = make<SimpleButton>(pak, as<SimpleButtonDefinition>(pak->getDefinition(id)));
        stage->setStageWidth(400);
        stage->setStageHeight(300);
        stage->addChild(button);
        button->addEventListener("click", {self, [this] { log += "click "; }});
        button->addEventListener("rollOver", {self, [this] { log += "over "; }});
        button->clicked()->add(self, [this] { log += "clicked "; });
    }
    // The platform is global and one test sets it to Windows, so it is reset here for the tests
    // that follow.
    void TearDown() override { Platform::current = nullptr; }
    // Touches the button. Returns what it has logged, and its state: "up", "over" or "down". Each state has a different
    // number of children.
    std::string touch(Constant<TouchPhase>& phase, double x)
    {
        // Phases are told apart by address. Hovering is reported as the mouse, the other phases as
        // touch 1, so a press and its release belong to the same touch. The height stays at 50,
        // the middle of the square, and only x varies.
        stage->reportTouch(&phase == &TouchPhase::Hover ? Stage::MOUSE : 1, phase, {x, 50});
        stage->deliverInput();
        const char* states[] = {"none", "up", "over", "down"};
        // The number of children is the index into the table: three children give "down". The
        // logged words come first, each with its own space, as in "click clicked up".
        return written() + states[button->numChildren()];
    }
    Ref<SimpleButton> button;
};

TEST_F(PackageButton, ClicksWhenItIsReleasedWherePressed)
{
    // One touch sequence runs through the rows. The square is 100 wide, so 150 is outside and 50
    // and 60 are inside. Sliding off shows "up" but does not end the press: coming back shows
    // "down" again, and a release there clicks. The click event is told before the clicked signal.
    struct {
        const char* what;
        Constant<TouchPhase>& phase;
        double x;
        const char* expected;
    } cases[] = {
        {"pressed", TouchPhase::Began, 50, "down"},
        {"slid off", TouchPhase::Moved, 150, "up"},
        {"and back", TouchPhase::Moved, 60, "down"},
        {"released", TouchPhase::Ended, 60, "click clicked up"},
        {"pressed again", TouchPhase::Began, 50, "down"},
        {"slid off again", TouchPhase::Moved, 150, "up"},
        {"released outside", TouchPhase::Ended, 150, "up"},
    };
    for (auto& [what, phase, x, expected] : cases)
        EXPECT_EQ(touch(phase, x), expected) << what;

    touch(TouchPhase::Began, 50);
    button->setEnabled(false);
    EXPECT_EQ(touch(TouchPhase::Ended, 50), "up") << "the button was disabled during the touch";
    EXPECT_EQ(touch(TouchPhase::Began, 50), "up");
    // Ends the touch that began while the button was disabled, so that the next one starts afresh.
    touch(TouchPhase::Ended, 50);

    button->setEnabled(true);
    touch(TouchPhase::Began, 50);
    // This listener is added after the one that logs, so "click " is still written before the
    // button is destroyed. The clicked signal, which would follow, is no longer heard.
    button->addEventListener("click", {self, [this] { button->destroy(); }});
    EXPECT_EQ(touch(TouchPhase::Ended, 50), "click up") << "destroyed by its own click";

    touch(TouchPhase::Began, 50);
    stage->removeChild(button);
    EXPECT_EQ(touch(TouchPhase::Ended, 50), "up") << "its screen has disappeared";
}

TEST_F(PackageButton, ShowsTheMouseOverIt)
{
    Platform::current = Platform::WINDOWS;
    // The first "over" is the word logged by the rollOver listener, the second is the state.
    EXPECT_EQ(touch(TouchPhase::Hover, 50), "over over");
    EXPECT_EQ(touch(TouchPhase::Hover, 55), "over over") << "told at every move";
    EXPECT_EQ(touch(TouchPhase::Hover, 150), "up");
}

struct Pictures : ClipTest {
    // Creates an animation with this many pictures. The first picture is 1 pixel wide, the second one 2 pixels, and so
    // on.
    Ref<AnimatedBitmapDefinition> film(int count)
    {
        auto film = make<AnimatedBitmapDefinition>();
        for (int i = 1; i <= count; ++i) {
            auto bitmap = make<BitmapDataDefinition>();
            film->bitmapIds->push(writer.add(bitmap));
        }
        int id = writer.add(film);
        // The package must exist before its textures can be set. They are filled in by hand, since
        // the bitmap definitions hold no pixels here.
        definition("");
        for (int i = 1; i <= count; ++i)
            pak->textures()->set("image-" + Text::of(i), Texture::fromColor(0, 1, i, 1));
        return as<AnimatedBitmapDefinition>(pak->getDefinition(id));
    }
};

TEST_F(Pictures, OfAnAnimationChangeWithEachFrame)
{
    auto film = make<AnimatedBitmap2>(this->film(3));
    EXPECT_EQ(film->width(), 1);
    film->animationComplete()->add(self, [this] { log += "complete "; });
    stage->addChild(film);
    // The film starts at picture 0. Three pictures give 1, 2 and then 0 again, and the completion
    // is told on the frame that wraps around, not on the one that first shows the last picture.
    for (const char* expected : {"1", "2", "complete 0", "1"}) {
        stage->enterFrame();
        EXPECT_EQ(written() + std::to_string(film->currentTextureIndex()), expected);
    }
    stage->removeChild(film);
    stage->addChild(film);
    stage->enterFrame();
    EXPECT_EQ(film->currentTextureIndex(), 2) << "it goes on where it was";

    auto task = film->createPlayTask();
    task->getCompleteSignal()->add(self, [this] { log += "task "; });
    film->setLoops(false);
    stage->enterFrame();
    EXPECT_EQ(written(), "");
    // The film already shows its last picture, 2, so one frame after the start is enough to
    // complete it. The film's own callback logs before that of the task.
    task->execute();
    stage->enterFrame();
    EXPECT_EQ(written(), "complete task ");
    stage->enterFrame();
    EXPECT_EQ(film->currentTextureIndex(), 2);
    EXPECT_EQ(written(), "") << "it has stopped";

    EXPECT_EQ(make<AnimatedBitmap2>()->width(), 1) << "the object has a placeholder until its pictures are set";
    EXPECT_THROW(film->gotoAndStop(1), Error);
}

TEST_F(Pictures, KeepTheirOwnPlaceInTheirParent)
{
    film(1);
    auto definition = make<AtlasDividedImageDefinition>();
    definition->bitmapId = 1;
    definition->bitmapMatrix = {1, 0, 0, 1, 10, 0};
    auto image = make<AtlasDividedImage>(pak, definition);
    EXPECT_EQ(image->x(), 10);
    // The picture's own offset is scaled and then added to the new position: 10 * 2 + 100 = 120.
    // Setting a matrix therefore does not lose the place given by the definition.
    image->setTransformationMatrix({2, 0, 0, 2, 100, 50});
    EXPECT_EQ(image->transformationMatrix(), (Matrix{2, 0, 0, 2, 120, 50}));
}

TEST_F(Pictures, AreTouchedWhereTheyAreDrawn)
{
    auto bitmap = make<Bitmap>(20, 10);
    // Each pixel takes four bytes and the fourth is its alpha. The left ten of the twenty columns
    // become opaque, the right ten clear.
    for (int i = 0; i < 200; ++i)
        bitmap->pixels[size_t(i) * 4 + 3] = i % 20 < 10 ? 255 : 0;
    auto image = make<Image>(Texture::fromBitmap(bitmap));
    // Scaled by 3 and moved to 40, the picture spans 40 to 100, and its opaque half ends at 70. A
    // touch at 65 falls on column 8, since 25 / 3 is about 8.3, and one at 75 on column 11.
    image->setScaleX(3);
    image->setX(40);
    auto holder = make<Container>();
    holder->addChild(image);
    stage->addChild(holder);
    AlphaHitTestHelper ofHolder(holder);
    struct {
        const char* what;
        double x;
        bool hit;
    } cases[] = {{"left of it", 39, false}, {"its opaque half", 65, true}, {"its clear half", 75, false},
        {"right of it", 101, false}};
    for (auto& [what, x, hit] : cases)
        EXPECT_EQ(bool(ofHolder.hitTest({x, 5})), hit) << what;

    auto mask = make<TextureMask>(image->texture());
    holder->setMask(mask);
    // The mask is not scaled, so its opaque half covers 60 to 70. The point 55 lies on an opaque
    // part of the image but left of the mask, while 65 lies on both.
    mask->setX(60);
    EXPECT_FALSE(ofHolder.hitTest({55, 5})) << "outside its mask";
    EXPECT_TRUE(ofHolder.hitTest({65, 5}));
}

TEST_F(Pictures, AreFoundByName)
{
    auto container = [](Text name) {
        auto made = make<Container>();
        made->setName(name);
        return made;
    };
    auto top = container("top"), first = container("first"), deep = container("coin"), direct = container("coin");
    first->addChild(deep);
    top->addChild(first);
    EXPECT_EQ(ContainerUtils_Gpu::fish(top, "coin"), deep);
    // The new child comes after "first", so a search that went down into each child in turn would
    // still find the deeper coin.
    top->addChild(direct);
    EXPECT_EQ(ContainerUtils_Gpu::fish(top, "coin"), direct) << "children come before grandchildren";
    EXPECT_EQ(ContainerUtils_Gpu::fish(top, "fin"), nullptr);
    EXPECT_THROW(ContainerUtils_Gpu::fishRaraClip(top, "coin"), Error) << "it is no clip";
}

TEST(RaraPakUtils, JoinsPathsAndNamesBlendModes)
{
    // A path that starts with "./" is taken from the folder of the first path, here gpu/core/a.
    // Without a folder just the file name remains, and a path without "./" is used unchanged.
    EXPECT_EQ(RaraPakUtils::joinPaths("gpu/core/a/b.starpak", "./fonts/f.starpak"), "gpu/core/a/fonts/f.starpak");
    EXPECT_EQ(RaraPakUtils::joinPaths("b.starpak", "./f.starpak"), "f.starpak");
    EXPECT_EQ(RaraPakUtils::joinPaths("a/b.starpak", "c/f.starpak"), "c/f.starpak");
    // A code without a blend mode, such as 99, falls back to "auto". The second check makes sure
    // that the names returned are ones the renderer's list knows.
    for (auto [code, name] : {std::pair{1, "auto"}, {3, "multiply"}, {8, "add"}, {13, "overlay"}, {99, "auto"}}) {
        EXPECT_EQ(RaraPakUtils::toGpuBlendMode(code), name);
        EXPECT_TRUE(BlendMode::isKnown(name));
    }
}
