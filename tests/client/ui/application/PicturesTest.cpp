// Players' pictures from the web, on the clips that show them.

#include "tests/client/gameBase/popups/PopupFixture.h"

#include "platform/http/manual/ManualHttp.h"
#include "ui/application/imageCache/CachedImageData.h"
#include "ui/application/imageCache/RaraClipsImageCache.h"

struct PicturesTest : PopupTest {
    Ref<ManualHttp> http = make<ManualHttp>();
    Ref<RaraClipsImageCache> cache;
    int told = 0;
    Ref<Signal<>> done = make<Signal<>>();

    PicturesTest()
    {
        width = 480;
        height = 200;
    }
    void SetUp() override
    {
        PopupTest::SetUp();
        Http::install(http);
        auto folder = std::filesystem::temp_directory_path() / ("pictures" + std::to_string(getpid()));
        std::filesystem::create_directories(folder);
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
        auto pak = RaraPak::readPak(describePackage(folder).write(), PakReadLevel::Full);
        std::filesystem::remove_all(folder);
        pak->setName("friends.starpak");
        pak->setMediaState(RaraPakMediaState::InRAM);
        pak->init();
        RaraPakLibrary::registerLibrary(pak);
        cache = make<RaraClipsImageCache>("Friends", 2, 1);
        done->add({done, [this] { ++told; }});
    }
    void TearDown() override
    {
        cache->destroy();
        Http::install(nullptr);
        PopupTest::TearDown();
    }
    static Ref<RaraClip> friendAt(double x)
    {
        auto clip = RaraPakLibrary::createRaraClip("com.orvanta.test.Friend");
        clip->setX(x);
        clip->setY(20);
        StageHelper::addChild(clip, StageLayer::Default);
        return clip;
    }
    // Red at the left, blue at the right, and a bright disc in the middle.
    static Ref<Bytes> photo()
    {
        auto bitmap = make<Bitmap>(300, 150);
        for (int y = 0; y < 150; ++y)
            for (int x = 0; x < 300; ++x) {
                bool isDisc = std::hypot(x - 150, y - 75) < 50;
                uint8_t* pixel = &bitmap->pixels[size_t(y * 300 + x) * 4];
                for (int i = 0; i < 4; ++i)
                    pixel[i] = isDisc || i == 3 || i == (x < 150 ? 0 : 2) ? 255 : 0;
            }
        return bitmap->toPng();
    }
    void answer(Ref<Bytes> bytes)
    {
        int before = told;
        http->last()->reply(bytes);
        EXPECT_TRUE(comes([&] { return told > before; }));
    }
};

TEST_F(PicturesTest, AreLoadedOnceForAllWhoShowThem)
{
    auto ann = friendAt(10), again = friendAt(170), bo = friendAt(330);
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
    for (int left : {20, 180}) {
        EXPECT_EQ(pixelAt(screen, left + 5, 35), 0xff0000);
        EXPECT_EQ(pixelAt(screen, left + 60, 90), 0xffffff) << "the middle of the photo";
        EXPECT_EQ(pixelAt(screen, left + 115, 35), 0x0000ff);
    }
    EXPECT_EQ(ann->currentLabel(), "#Replace");

    cache->setOrLoad(ann, "https://pictures.example/bo.png", done);
    cache->unloadImageHolder(again);
    EXPECT_EQ(cache->countTexturesInGPU(), 0) << "nobody shows it any more";
    answer(photo());
    EXPECT_EQ(cache->countTexturesInGPU(), 1);
}

TEST_F(PicturesTest, ThatAreTooLargeOrNoneLeaveTheClipAsItWas)
{
    auto ann = friendAt(10);
    cache->setOrLoad(ann, "https://pictures.example/huge.png", done);
    http->last()->progress(1000, 1e9);
    EXPECT_EQ(told, 1);
    EXPECT_TRUE(http->last()->closed);

    std::string tooManyPixels(make<Bitmap>(1, 1)->toPng()->view());
    tooManyPixels[17] = tooManyPixels[21] = 1;
    cache->setOrLoad(ann, "https://pictures.example/wide.png", done);
    answer(make<Bytes>(tooManyPixels));
    cache->setOrLoad(ann, "https://pictures.example/page.html", done);
    answer(make<Bytes>("<html>"));
    EXPECT_EQ(cache->countTexturesInGPU(), 0);
    EXPECT_EQ(ann->currentLabel(), "#Loading");

    ann->removeFromParent();
    StageHelper::addChild(ann, StageLayer::Default);
    http->last()->reply(photo());
    EXPECT_TRUE(comes([&] { return cache->countTexturesInGPU() == 1; })) << "another try when it is shown again";
}

TEST_F(PicturesTest, GoFromTheGpuWithTheirClipsAndComeBack)
{
    std::vector<Ref<RaraClip>> friends;
    for (auto* name : {"ann", "bo", "cy"}) {
        clock->advance(10);
        friends.push_back(friendAt(10));
        cache->setOrLoad(friends.back(), Text("https://pictures.example/") + name, done);
        answer(photo());
    }
    EXPECT_EQ(cache->countTexturesInGPU(), 3);
    constexpr auto warning = "ImageCache Friends: Has 3 textures, allowed maximum is: 2";
    clock->advance(5010);
    EXPECT_TRUE(hasLogged(warning));
    log->lines.clear();
    clock->advance(4000);
    EXPECT_FALSE(hasLogged(warning));

    for (auto& clip : friends)
        clip->removeFromParent();
    EXPECT_EQ(cache->countTexturesInGPU(), 0);
    int before = http->requests->size();
    StageHelper::addChild(friends[2], StageLayer::Default);
    EXPECT_EQ(http->requests->size(), before) << "the one used last waits in memory";
    EXPECT_EQ(cache->countTexturesInGPU(), 1);
    StageHelper::addChild(friends[0], StageLayer::Default);
    EXPECT_EQ(http->requests->size(), before + 1);

    cache->downloadImage("https://pictures.example/dee");
    cache->downloadImage("https://pictures.example/dee");
    EXPECT_EQ(http->requests->size(), before + 2);
    cache->destroy();
    cache->setOrLoad(friends[1], "https://pictures.example/ann");
    EXPECT_EQ(http->requests->size(), before + 2);
}
