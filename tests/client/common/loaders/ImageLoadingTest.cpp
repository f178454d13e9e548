/*
 * Checks the loading of pictures over HTTP and the bookkeeping of textures. ManualHttp records the
 * requests and lets a test reply, fail or stay silent, and ManualClock lets time-outs pass without
 * waiting. load() starts a GenericImageLoader, and result() sums up how often it completed and
 * how. The last test needs neither and follows a texture from creation to disposal.
 */
#include "tests/Test.h"

#include "OrvixEnvironment.h"
#include "common/infrastructure/resources/TextureManager.h"
#include "common/loaders/GenericImageLoader.h"
#include "gpu/GpuAccessState.h"
#include "platform/clock/manual/ManualClock.h"
#include "platform/display/Bitmap.h"
#include "platform/display/Texture.h"
#include "platform/http/manual/ManualHttp.h"
#include "tests/platform/Await.h"

// Loads pictures of players. The test itself plays the server.
struct WebPictures : testing::Test {
    void SetUp() override { Http::install(http); }
    void TearDown() override { Http::install(nullptr); }

    void load(double seconds = -1, int tries = 1, Text url = "https://game.example/ann.png")
    {
        loader = make<GenericImageLoader>(url, "Ann", seconds, tries);
        ended = 0;
        // The listener is added before execute() so that no completion is missed.
        loader->getCompleteSignal()->add(self, [this] { ++ended; });
        loader->execute();
    }
    std::string result() const
    {
        // "0" means not yet ended, and "1" alone means that it ended once in a failure other than
        // a time-out.
        return std::to_string(ended) + (loader->success() ? " success" : "")
            + (loader->failedOnTimeout() ? " timeout" : "");
    }

    Ref<ManualClock> clock = ManualClock::install();
    Ref<ManualHttp> http = make<ManualHttp>();
    // Listeners need an object as their owner. Its type doesn't matter here.
    Ref<Object> self = make<Array>();
    Ref<GenericImageLoader> loader;
    int ended = 0;
};

TEST_F(WebPictures, AreDecoded)
{
    load();
    clock->advance(120);
    http->last()->reply(make<Bitmap>(7, 5)->toPng());
    // Decoding isn't finished when reply() returns, so the test has to wait for it.
    EXPECT_TRUE(waitUntil([this] { return ended == 1; }));
    EXPECT_EQ(result(), "1 success");
    EXPECT_EQ(loader->bitmapData()->width(), 7);
    EXPECT_GE(loader->loadingTime(), 120);
    EXPECT_EQ(loader->data(), Value("Ann"));
}

// Returns a PNG file whose header claims this width and height.
static Ref<Bytes> pngOfSize(uint32_t side)
{
    std::string bytes(make<Bitmap>(1, 1)->toPng()->view());
    // In a PNG file the width starts at byte 16, after 8 bytes of signature and 8 of chunk length
    // and type, and the height follows at byte 20. Both are stored with the highest byte first:
    // 30000 becomes 00 00 75 30.
    for (size_t place : {16, 20})
        for (size_t i = 0; i < 4; ++i)
            bytes[place + i] = char(side >> (24 - 8 * i));
    return make<Bytes>(bytes);
}

TEST_F(WebPictures, ThatAreNoneOrTooLargeFail)
{
    for (auto bytes : {make<Bytes>("<script>alert(1)</script>"), make<Bytes>(), pngOfSize(30000)}) {
        load(10, 3);
        http->last()->reply(bytes);
        EXPECT_TRUE(waitUntil([this] { return ended == 1; }));
        EXPECT_EQ(result(), "1");
    }
    load();
    // The announced size of 1e9 bytes is enough for the loader to give up and close the
    // connection, without waiting for the data.
    http->last()->progress(1000, 1e9);
    EXPECT_EQ(result(), "1");
    EXPECT_TRUE(http->last()->closed);
    load(10, 3);
    http->last()->fail();
    EXPECT_EQ(result(), "1") << "only a time-out is followed by another try";
    // Three bad replies, one oversized download and one failure make 5 requests, although most of
    // these loads had three tries.
    EXPECT_EQ(http->requests->size(), 5);
}

TEST_F(WebPictures, ComeToPlayersOnlyEncrypted)
{
    OrvixEnvironment::initByNameString("production");
    load(10, 3, "http://game.example/ann.png");
    // In production an http address is changed to https before the request is made.
    EXPECT_EQ(http->last()->url, "https://game.example/ann.png");
    load(10, 3, "ftp://game.example/ann.png");
    EXPECT_EQ(result(), "0") << "listeners aren't called within the call";
    clock->advance(1);
    EXPECT_EQ(result(), "1");
    // The ftp address is refused without a request, so the count stays at 1.
    EXPECT_EQ(http->requests->size(), 1);
}

TEST_F(WebPictures, AreAskedForAgainWhenTheServerIsSilent)
{
    load(10, 3);
    auto first = http->last();
    clock->advance(10000);
    ASSERT_EQ(http->requests->size(), 2);
    // This answer comes after its try has timed out and must be ignored, even once the loop has
    // had a chance to process it.
    first->reply(make<Bitmap>(1, 1)->toPng());
    Loop::the().step();
    clock->advance(10000);
    EXPECT_EQ(result(), "0");
    // This is the end of the third try: 3 times 10 seconds. The time-out is reported only now, not
    // after the earlier tries.
    clock->advance(10000);
    EXPECT_EQ(result(), "1 timeout");
    EXPECT_EQ(http->requests->size(), 3);

    load(10, 2);
    // Cancelling stops both the completion signal and the second try, so just one request is added
    // to the three above.
    loader->cancel();
    clock->advance(60000);
    EXPECT_EQ(result(), "0");
    EXPECT_EQ(http->requests->size(), 4);
}

TEST(TextureManager, KeepsCountOfItsTextures)
{
    auto texture = TextureManager::fromBitmapData(make<Bitmap>(256, 256), false, 2);
    // The last argument is the scale: 256 pixels at scale 2 give a width of 128.
    EXPECT_EQ(texture->width(), 128);
    EXPECT_TRUE(TextureManager::textures()->contains(texture));
    GpuAccessState::setGpuAccessAllowed(false);
    // The texture leaves the list at once, but it is freed only when GPU access is allowed again.
    // After that, disposing of it a second time is an error.
    TextureManager::disposeTexture(texture);
    EXPECT_FALSE(TextureManager::textures()->contains(texture));
    EXPECT_FALSE(texture->isDisposed()) << "not while the GPU may not be used";
    GpuAccessState::setGpuAccessAllowed(true);
    EXPECT_TRUE(texture->isDisposed());
    EXPECT_THROW(TextureManager::disposeTexture(texture), Error);
}
