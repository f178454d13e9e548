// Tests the pictures of players, which are loaded from the web and shown on clips.

#include "tests/client/gameBase/popups/PopupFixture.h"

#include "common/loaders/GenericImageLoader.h"
#include "gpu/GpuAccessState.h"
#include "platform/display/Image.h"
#include "platform/display/Texture.h"
#include "platform/http/manual/ManualHttp.h"
#include "pm/ProfilePicturesCache.h"
#include "ui/application/imageCache/CachedImageData.h"
#include "ui/application/imageCache/RaraClipsImageCache.h"

// Checks two picture caches from the request to the pixels on the stage, with HTTP answers given
// by hand. SetUp() installs `http` and registers a small package; a test then gives clips from
// friendAt() to a cache and answers the request with photo() or with broken bytes. The outcome is
// read from the number of requests, the textures on the GPU, the label of the clip and the
// rendered picture. `told` counts the dispatches of `done`, which answer() waits for.
// ProfilePictures reuses this setup for the second cache, but waits for the loaders that cache
// returns.
struct PicturesTest : PopupTest {
    Ref<ManualHttp> http = make<ManualHttp>();
    Ref<RaraClipsImageCache> cache;
    int told = 0;
    Ref<Signal<>> done = make<Signal<>>();

    PicturesTest()
    {
        // Three friends fit side by side: the one at x = 330 is 140 wide and ends at 470. At y =
        // 20 and 160 high, they end at 180.
        width = 480;
        height = 200;
    }
    void SetUp() override
    {
        PopupTest::SetUp();
        Http::install(http);
        // The process id keeps test processes that run at the same time out of each other's
        // folder.
        auto folder = std::filesystem::temp_directory_path() / ("pictures" + std::to_string(getpid()));
        std::filesystem::create_directories(folder);
        // The stream is a temporary, so the file is flushed and closed at the end of this
        // statement, before packageIn() needs it.
        std::ofstream(folder / "package.txt") << R"(rectangle frame width=140 height=160
rectangle hole width=120 height=120
clip Hole
    frame
        place hole
clip Friend as=com.orvanta.test.Friend
    frame #Loading
        Stop
        place frame
        place Hole name=imageHolder x=10 y=10
    frame #Replace
        Stop
)";
        RaraPakLibrary::registerLibrary(packageIn(folder, "friends.starpak"));
        std::filesystem::remove_all(folder);
        // The name and the 2 come back in the warning about too many textures.
        cache = make<RaraClipsImageCache>("Friends", 2, 1);
        done->add(done, [this] { ++told; });
    }
    // Undoes SetUp() in reverse, so the cache is destroyed while `http` is still installed. One
    // test has already destroyed the cache by then, so destroy() must bear a second call.
    void TearDown() override
    {
        cache->destroy();
        Http::install(nullptr);
        PopupTest::TearDown();
    }
    // The hole starts 10 inside the clip and measures 120 by 120, so the picture of a clip at x
    // covers x + 10 to x + 130 across and 30 to 150 down.
    static Ref<RaraClip> friendAt(double x)
    {
        auto clip = RaraPakLibrary::createRaraClip("com.orvanta.test.Friend");
        clip->setX(x);
        clip->setY(20);
        StageHelper::addChild(clip, StageLayer::Default);
        return clip;
    }
    // Returns a picture that is red at the left and blue at the right, with a bright disc in the middle.
    static Ref<Bytes> photo()
    {
        auto bitmap = make<Bitmap>(300, 150);
        for (int y = 0; y < 150; ++y)
            for (int x = 0; x < 300; ++x) {
                bool isDisc = std::hypot(x - 150, y - 75) < 50;
                uint8_t* pixel = &bitmap->pixels[size_t(y * 300 + x) * 4];
                // Byte 3 is alpha and stays 255; byte 0 is red and byte 2 is blue. The point (100,
                // 10) is 82 away from the centre and left of 150, so it becomes 255, 0, 0, 255.
                for (int i = 0; i < 4; ++i)
                    pixel[i] = isDisc || i == 3 || i == (x < 150 ? 0 : 2) ? 255 : 0;
            }
        return bitmap->toPng();
    }
    // Answers the latest request. That request must have been made with `done`, otherwise the wait
    // ends in a failure.
    void answer(Ref<Bytes> bytes)
    {
        // Read before the reply, because a dispatch during reply() would otherwise be missed.
        int before = told;
        http->last()->reply(bytes);
        EXPECT_TRUE(waitUntil([&] { return told > before; }));
    }
};

TEST_F(PicturesTest, AreLoadedOnceForAllClips)
{
    auto ann = friendAt(10), again = friendAt(170), bo = friendAt(330);
    // The first call sends the request and the next two join it, while the calls without a clip or
    // a URL send none.
    cache->setOrLoad(ann, "https://pictures.example/ann.png", done);
    cache->setOrLoad(again, "https://pictures.example/ann.png");
    cache->setOrLoad(ann, "https://pictures.example/ann.png", done);
    cache->setOrLoad(nullptr, "https://pictures.example/ann.png");
    cache->setOrLoad(bo, nullptr);
    cache->setOrLoad(bo, "");
    EXPECT_EQ(http->requests->size(), 1);
    answer(photo());
    EXPECT_EQ(told, 1);
    EXPECT_EQ(cache->countTexturesInGPU(), 1);
    clock->advanceFrames(2);
    auto screen = picture();
    // These are the left edges of the two holes. The points lie 5 inside the upper corners and in
    // the centre. A 300 by 150 photo fitted whole into the square would be 60 high, from 60 to
    // 120, and would miss y = 35, so the corners also show that the photo fills the hole.
    for (int left : {20, 180}) {
        EXPECT_EQ(pixelAt(screen, left + 5, 35), 0xff0000);
        EXPECT_EQ(pixelAt(screen, left + 60, 90), 0xffffff) << "the middle of the photo";
        EXPECT_EQ(pixelAt(screen, left + 115, 35), 0x0000ff);
    }
    EXPECT_EQ(ann->currentLabel(), "#Replace");

    // Ann moves on to another picture and `again` gives up the first one, so its texture is freed
    // before the new picture has arrived.
    cache->setOrLoad(ann, "https://pictures.example/bo.png", done);
    cache->unloadImageHolder(again);
    EXPECT_EQ(cache->countTexturesInGPU(), 0) << "nobody shows it any more";
    answer(photo());
    EXPECT_EQ(cache->countTexturesInGPU(), 1);
}

// Every bad answer still dispatches `done`, so a caller is not left waiting, but no texture is
// made and the label stays as it was.
TEST_F(PicturesTest, ThatAreInvalidDoNotChangeTheClip)
{
    auto ann = friendAt(10);
    cache->setOrLoad(ann, "https://pictures.example/huge.png", done);
    // The announced size alone ends the request: `done` is dispatched and the connection closed
    // without any reply.
    http->last()->progress(1000, 1e9);
    EXPECT_EQ(told, 1);
    EXPECT_TRUE(http->last()->closed);

    std::string tooManyPixels(make<Bitmap>(1, 1)->toPng()->view());
    // In a PNG the width is stored in bytes 16 to 19 and the height in 20 to 23, highest byte
    // first. Setting the second byte of each turns 1 into 65537, so a tiny file claims more than
    // four billion pixels.
    tooManyPixels[17] = tooManyPixels[21] = 1;
    cache->setOrLoad(ann, "https://pictures.example/wide.png", done);
    answer(make<Bytes>(tooManyPixels));
    cache->setOrLoad(ann, "https://pictures.example/page.html", done);
    answer(make<Bytes>("<html>"));
    EXPECT_EQ(cache->countTexturesInGPU(), 0);
    EXPECT_EQ(ann->currentLabel(), "#Loading");

    // Coming back to the stage makes the cache ask for the failed URL again, so last() is now a
    // new request.
    ann->removeFromParent();
    StageHelper::addChild(ann, StageLayer::Default);
    http->last()->reply(photo());
    EXPECT_TRUE(waitUntil([&] { return cache->countTexturesInGPU() == 1; })) << "another try when it is shown again";
}

TEST_F(PicturesTest, AreOnlyOnTheGpuWhileTheirClipsAreOnTheStage)
{
    std::vector<Ref<RaraClip>> friends;
    for (auto* name : {"ann", "bo", "cy"}) {
        // Sets the three loads apart in time, so that it is clear which picture is the latest.
        clock->advance(10);
        friends.push_back(friendAt(10));
        cache->setOrLoad(friends.back(), Text("https://pictures.example/") + name, done);
        answer(photo());
    }
    EXPECT_EQ(cache->countTexturesInGPU(), 3);
    constexpr auto warning = "ImageCache Friends: Has 3 textures, allowed maximum is: 2";
    clock->advance(5010);
    EXPECT_TRUE(hasLogged(warning));
    // The old line must go, or hasLogged() would find it again. The 4000 that follow are too short
    // for a second warning.
    log->lines.clear();
    clock->advance(4000);
    EXPECT_FALSE(hasLogged(warning));

    for (auto& clip : friends)
        clip->removeFromParent();
    EXPECT_EQ(cache->countTexturesInGPU(), 0);
    // Leaving the stage has freed all three textures, but the photo of the last friend can be
    // uploaded again without a request. The first friend's photo has to be loaded anew.
    int before = http->requests->size();
    StageHelper::addChild(friends[2], StageLayer::Default);
    EXPECT_EQ(http->requests->size(), before) << "the picture that was used last is still in memory";
    EXPECT_EQ(cache->countTexturesInGPU(), 1);
    StageHelper::addChild(friends[0], StageLayer::Default);
    EXPECT_EQ(http->requests->size(), before + 1);

    // A download needs no clip, and a second one for the same URL joins the first.
    cache->downloadImage("https://pictures.example/dee");
    cache->downloadImage("https://pictures.example/dee");
    EXPECT_EQ(http->requests->size(), before + 2);
    cache->destroy();
    cache->setOrLoad(friends[1], "https://pictures.example/ann");
    EXPECT_EQ(http->requests->size(), before + 2);
}

// The photo arrives while the clip is off the stage. `done` is dispatched all the same and the
// photo is kept in memory, so the upload happens at once when the clip returns, without a second
// request.
TEST_F(PicturesTest, ThatArriveTooLateAreNotUploaded)
{
    auto ann = friendAt(10);
    cache->setOrLoad(ann, "https://pictures.example/ann.png", done);
    ann->removeFromParent();
    answer(photo());
    EXPECT_EQ(cache->countTexturesInGPU(), 0);
    StageHelper::addChild(ann, StageLayer::Default);
    EXPECT_EQ(cache->countTexturesInGPU(), 1);
    EXPECT_EQ(ann->currentLabel(), "#Replace");
    EXPECT_EQ(http->requests->size(), 1);
}

TEST_F(PicturesTest, ThatArriveInTheBackgroundAreShownAfterwards)
{
    // Without GPU access the photo can be decoded but not uploaded, so it waits in bitmapData().
    GpuAccessState::setGpuAccessAllowed(false);
    auto ann = friendAt(10);
    auto image = make<CachedImageData>("https://pictures.example/ann.png", cache);
    image->addImageHolder(ann);
    http->last()->reply(photo());
    EXPECT_TRUE(waitUntil([&] { return bool(image->bitmapData()); }));
    // The cache frees pictures if too many are waiting to be shown.
    image->disposeBitmapData();
    GpuAccessState::setGpuAccessAllowed(true);
    // The first bitmap has been disposed of, so the photo must be delivered once more before the
    // clip can show it.
    http->last()->reply(photo());
    EXPECT_TRUE(waitUntil([&] { return ann->currentLabel() == "#Replace"; }));
    image->destroy();
}

// Tests the cache of a room or a screen, which only keeps pictures that are on the stage.
struct ProfilePictures : PicturesTest {
    Ref<ProfilePicturesCache> pictures = make<ProfilePicturesCache>(2, "Table");

    // Destroys this cache before the base class takes `http` away.
    void TearDown() override
    {
        pictures->destroy();
        PicturesTest::TearDown();
    }
    // Answers the request with the given index and waits until its loader completes. The index
    // lets a test answer requests out of order.
    void finish(Ref<GenericImageLoader> loader, int request, Ref<Bytes> bytes = photo())
    {
        ASSERT_TRUE(loader);
        bool ended = false;
        // The listener is added before the reply, which may complete the loader at once.
        loader->getCompleteSignal()->addOnce(loader, [&] { ended = true; });
        http->requests[request]->reply(bytes);
        EXPECT_TRUE(waitUntil([&] { return ended; }));
    }
    // Needs a URL whose texture is not there yet. Otherwise setOrLoad() returns no loader and
    // finish() fails.
    void give(Ref<RaraClip> holder, Text url, Ref<Bytes> bytes = photo())
    {
        auto loader = pictures->setOrLoad(holder, url);
        finish(loader, http->requests->size() - 1, bytes);
    }
    // Returns null if the first child of the holder is something other than an Image.
    static Ref<Texture> textureIn(Ref<RaraClip> holder)
    {
        auto image = as<Image>(holder->fishRaraClip("imageHolder")->getChildAt(0));
        return image ? image->texture() : nullptr;
    }
    // Returns whether the clip at x = 10 shows the photo.
    bool showsPhoto()
    {
        clock->advanceFrames(2);
        auto screen = picture();
        // Both points lie 5 inside opposite corners of the hole, which spans 20 to 140 across and
        // 30 to 150 down.
        return pixelAt(screen, 25, 35) == 0xff0000 && pixelAt(screen, 135, 145) == 0x0000ff;
    }
};

TEST_F(ProfilePictures, ShareATextureUntilTheLastOneLeavesTheStage)
{
    auto ann = friendAt(10), again = friendAt(170);
    EXPECT_FALSE(pictures->setOrLoad(ann, ""));
    give(ann, "https://ann");
    EXPECT_FALSE(pictures->setOrLoad(ann, "https://ann"));
    EXPECT_FALSE(pictures->setOrLoad(again, "https://ann"));
    EXPECT_EQ(textureIn(ann), textureIn(again));
    // The 300 by 150 photo is reduced by 128 / 150 in both directions, which keeps its shape.
    EXPECT_DOUBLE_EQ(textureIn(ann)->height(), 128);
    EXPECT_DOUBLE_EQ(textureIn(ann)->width(), 256);
    EXPECT_EQ(ann->currentLabel(), "#Replace");
    auto shownUrl = [&] { return ann->getClientProperty("___ProfilePicturesCache___currentUrl").toText(); };
    EXPECT_EQ(shownUrl(), "https://ann");

    // This leaves `ann` as the last user of the texture. clear() empties the URL stored on the
    // clip, yet the texture survives, so setting the same URL again needs no loader.
    again->removeFromParent();
    ProfilePicturesCache::clear(ann);
    EXPECT_EQ(shownUrl(), "");
    EXPECT_FALSE(pictures->setOrLoad(ann, "https://ann"));
    EXPECT_TRUE(showsPhoto()) << "the texture is kept when its only image is replaced";
    EXPECT_EQ(http->requests->size(), 1);

    ann->removeFromParent();
    EXPECT_TRUE(pictures->setOrLoad(friendAt(330), "https://ann")) << "the texture was freed with its last image";
}

TEST_F(ProfilePictures, AreRestoredWithTheirClips)
{
    auto ann = friendAt(10), waiting = RaraPakLibrary::createRaraClip("com.orvanta.test.Friend");
    give(ann, "https://ann");
    pictures->setOrLoad(waiting, "https://ann");
    waiting->setX(10);
    waiting->setY(20);

    // `waiting` was given the picture before it was ever shown. `ann` has been on the stage.
    for (auto [leaving, coming] : {std::pair{ann, waiting}, {waiting, ann}}) {
        // Each swap takes away the last clip with the texture and so frees it. The clip that comes
        // remembers its URL and asks for it by itself, which makes 1 + 2 = 3 requests by the end.
        int asked = http->requests->size();
        leaving->removeFromParent();
        StageHelper::addChild(coming, StageLayer::Default);
        clock->advanceFrames(2);
        // Stops here on failure, because last() would then be a request that has already been
        // answered.
        ASSERT_EQ(http->requests->size(), asked + 1);
        http->last()->reply(photo());
        EXPECT_TRUE(waitUntil([&] { return coming->currentLabel() == "#Replace"; }));
        EXPECT_TRUE(showsPhoto());
    }

    ann->removeFromParent();
    ProfilePicturesCache::clear(ann);
    StageHelper::addChild(ann, StageLayer::Default);
    clock->advanceFrames(2);
    EXPECT_EQ(http->requests->size(), 3) << "no picture is loaded for a clip that was cleared";
}

TEST_F(ProfilePictures, CanArriveLateOrNever)
{
    auto holder = friendAt(10);
    auto older = pictures->setOrLoad(holder, "https://ann");
    give(holder, "https://bo", make<Bitmap>(100, 300)->toPng());
    // Request 0 is answered after the newer request 1. Its photo would have a height of 128, so a
    // height of 300 proves that the late answer did not replace the newer picture.
    finish(older, 0);
    EXPECT_DOUBLE_EQ(textureIn(holder)->height(), 300) << "the clip shows the last picture, in its original size";

    give(holder, "https://cy", make<Bytes>("<html>"));
    EXPECT_TRUE(hasLogged("ProfilePicturesCache Table: Image Downloaded without a bitmap. url=https://cy"));
    EXPECT_EQ(holder->currentLabel(), "#Loading");
    // The label changes without another answer, so the texture of this URL is still held.
    pictures->setOrLoad(holder, "https://bo");
    EXPECT_EQ(holder->currentLabel(), "#Replace");

    constexpr auto warning = "ProfilePicturesCache Table: Has 3 textures while the maximum is 2";
    // The pictures of ann, bo and dee make three textures. The second call for dee follows with no
    // time in between, and does not repeat the warning.
    clock->advance(5010);
    give(friendAt(170), "https://dee");
    EXPECT_TRUE(hasLogged(warning));
    log->lines.clear();
    pictures->setOrLoad(friendAt(330), "https://dee");
    EXPECT_FALSE(hasLogged(warning));

    auto late = friendAt(10);
    auto loader = pictures->setOrLoad(late, "https://eve");
    // The loader still completes after the cache is destroyed, but the clip gets no picture.
    pictures->destroy();
    finish(loader, http->requests->size() - 1);
    EXPECT_FALSE(textureIn(late));
}
