/*
 * Tests how requests for packages go from loading the bytes through memory to the GPU, and how
 * they share steps, fail, are cancelled and release what they loaded. A Deliveries object serves
 * as the default helper and hands out Delivery tasks that stay open until the test ends them, so
 * the test decides when bytes or errors arrive. `ask` attaches an Outcome to a request and
 * executes it; the test then ends the newest Delivery and waits for the Outcome. Deliver directly
 * after the matching request, because `all->last()` moves on as soon as another step is created.
 * Some tests switch GPU access off to hold an upload at a known point, or replace the helper by
 * one that reads installed files.
 */
#include "tests/client/Assets.h"
#include "tests/client/starpak/SamplePackage.h"

#include "com/kelvark/GreenThreadManager.h"
#include "common/graphics/IBytesLoadedBitmapData.h"
#include "gpu/GpuAccessState.h"
#include "gpu/LoadBitmapDataBytesTask.h"
#include "gpu/PakRAMLoadTask.h"
#include "platform/display/Gpu.h"
#include "starpak/definition/starclip/PlacedDefinitions.h"

// A task that loads a package, and delivers its bytes when the test says so.
class Delivery : public AbstractTask, public virtual IRaraPakBytesLoadTask {
    CLASS()
public:
    void setPakName(Text name) override { pakName = name; }
    Ref<Bytes> byteArray() override { return bytes; }
    // Without a failure this does nothing, so the task stays open until the test calls deliver()
    // or dispatchError(). With one, it throws, which plays a step that cannot even start.
    void executeImpl(Ref<ExecutionContext>) override
    {
        if (!failure.isNull())
            throw Error(failure);
    }
    // The bytes must be set before completion is dispatched, since listeners may ask for
    // byteArray() at once. Each delivery gets its own Bytes object, which lets a test deliver one
    // `file` to several tasks.
    void deliver(Ref<Bytes> file)
    {
        bytes = make<Bytes>(file->data);
        dispatchComplete();
    }

    // A null `failure` means that the task starts normally. `pakName` lets a test see which
    // package the newest step is for.
    Text pakName, failure;
    Ref<Bytes> bytes;
};

// Downloads to disk and loads into memory end up in one list, in the order of their creation, and
// the names passed to the two create methods are ignored. The newest step is thus `all->last()`,
// whatever its kind.
class Deliveries : public Object, public virtual IRaraPakAvailabilityHelper {
    CLASS()
public:
    Ref<ITask> createMediaDownloadToDiskTask(Text, Text) override { return makeNext(); }
    Ref<IRaraPakBytesLoadTask> createPakBytesLoadTask(Text) override { return makeNext(); }
    // The failure is copied when the task is created, so setting it on the helper affects only
    // steps that are requested later.
    Ref<Delivery> makeNext()
    {
        all->push(make<Delivery>());
        all->last()->failure = failure;
        return all->last();
    }

    Ref<List<Ref<Delivery>>> all = make<List<Ref<Delivery>>>();
    Text failure;
};

// A picture that is rejected until it has been checked `rightFrom` times.
class RejectedPicture : public Object, public virtual IBytesLoadedBitmapData {
    CLASS()
public:
    Ref<Bytes> byteArray() override { return file; }
    // Counts every check. With `rightFrom` 4 the calls 1 to 3 answer false and the fourth answers
    // true; with 0 the first call already succeeds.
    bool validate(Ref<Bitmap>) override { return ++asked >= rightFrom; }
    void setBitmapData(Ref<Bitmap> picture) override { bitmap = picture; }
    void clearByteArray() override {}

    // A real PNG, so that decoding works and only validate() can reject the result.
    Ref<Bytes> file = make<Bitmap>(8, 8)->toPng();
    Ref<Bitmap> bitmap;
    int asked = 0, rightFrom = 0;
};

// A GPU that rejects pictures that are wider than 8 pixels.
class SmallGpu final : public Gpu {
public:
    bool takes(GpuImage::Format) const override { return true; }
    bool upload(GpuImage& image, size_t) override
    {
        // Throws instead of returning false, so the text "too large" can be found again in the
        // failure of the request.
        if (image.width > 8)
            throw Error("too large");
        return true;
    }
    void free(GpuImage&) override {}
    void draw(const Frame&, int, int) override {}
    double memory() const override { return 0; }
};

struct PackageRequests : Assets {
    Ref<Deliveries> deliveries = make<Deliveries>();

    void SetUp() override
    {
        Assets::SetUp();
        // Tests that read installed files replace this helper after the setup.
        RaraPakAvailabilityTask::defaultHelper = deliveries;
    }
    void TearDown() override
    {
        deliveries->all->clear();
        Assets::TearDown();
    }

    static Ref<Bytes> picture() { return make<Bitmap>(8, 8)->toPng(); }
    // Gives each name an atlas with one image, called "image-" and the name. Each atlas gets its
    // own copy of the reference to the picture data under its own id, and the order of the names
    // is the order of the atlases.
    static PackageWriter withAtlases(std::initializer_list<Text> names, Ref<Bytes> picture)
    {
        PackageWriter writer;
        for (Text name : names) {
            auto atlas = atlasOf(name, {"image-" + name}, writer.addBytes(make<Bytes>(picture->data)));
            // The prefix of the name decides: "lazyOne" is lazy, "main" is not. Lazy atlases stay
            // off the GPU at level GPU and are uploaded at GPU_ForceLazy.
            atlas->lazy = name.startsWith("lazy");
            writer.add(atlas);
        }
        return writer;
    }
    // One clip that names another package is enough to make that package a dependency, which has
    // to be loaded as well.
    static void refersTo(PackageWriter& writer, Text path)
    {
        auto clip = make<ExternalRaraClipDefinition>();
        clip->resourcePath = path;
        writer.add(clip);
    }
    // Writes to the directory from which RaraPakAvailabilityHelper_MobileApplicationDirectory
    // takes its packages. It has no effect on tests that use Deliveries.
    void install(const char* name, const PackageWriter& writer)
    {
        folder->resolve("application/assets/bundled/assets")->resolve(name)->write(writer.write());
    }
    Ref<Outcome> request(Text name, Ref<AvailabilityLevel> level = AvailabilityLevel::GPU)
    {
        return ask(make<RaraPakAvailabilityTask>(name, level));
    }
    // The Outcome has to listen before the task runs, because a request may complete or fail
    // within execute(), and the result would then be missed.
    Ref<Outcome> ask(Ref<RaraPakAvailabilityTask> task)
    {
        auto heard = make<Outcome>(task);
        task->execute();
        return heard;
    }
    // Moves on by one character after each match, so overlapping matches count too: "aa" occurs
    // twice in "aaa".
    int logs(const std::string& text)
    {
        int count = 0;
        for (size_t at = 0; (at = log->lines.find(text, at)) != std::string::npos; ++at)
            ++count;
        return count;
    }
    // Lists the uploaded atlases in the order of the package, each followed by a space. Two of
    // them give "main more ", none gives an empty string.
    static std::string onGpu(Text name)
    {
        std::string names;
        for (auto atlas : RaraPakLibrary::getLibrary(name)->texturesAtlasDefinitions())
            if (atlas->isUploadedInGpu())
                names += atlas->name.str() + " ";
        return names;
    }
};

TEST_F(PackageRequests, RequestsForOnePackageShareItsSteps)
{
    std::vector<Ref<Outcome>> all;
    for (int i = 0; i < 3; ++i)
        all.push_back(request("fish.starpak"));
    // A request for a lower level joins the same loading step, so there is still a single delivery
    // for four requests.
    all.push_back(request("fish.starpak", AvailabilityLevel::RAM));
    ASSERT_EQ(deliveries->all->size(), 1);
    deliveries->all->last()->deliver(withAtlases({"main", "more", "lazyOne"}, picture()).write());
    EXPECT_TRUE(waitUntil([&] { return all[0]->ended(); }));
    for (auto& heard : all)
        EXPECT_EQ(heard->completed, 1);
    // Three atlases but two uploads, because the lazy one is left out at level GPU.
    EXPECT_EQ(logs("Successfully Uploaded PNG"), 2);
    EXPECT_EQ(onGpu("fish.starpak"), "main more ");
    EXPECT_FALSE(RaraPakAvailabilityTask::isInProgress("fish.starpak"));

    auto again = make<RaraPakAvailabilityTask>("fish.starpak", AvailabilityLevel::GPU);
    std::string progress;
    // The listener has to be added before ask(), since the whole progress happens within that
    // call. It comes in thirds: 1/3 is rounded to 33, 2/3 to 67, and the end is 100.
    again->getProgressSignal()->add(
        deliveries, [&](Ref<ITask> task) { progress += Text::of(std::round(task->getProgress() * 100)).str() + " "; });
    EXPECT_EQ(ask(again)->completed, 1) << "the request completes within the call";
    EXPECT_EQ(progress, "33 67 100 ");
    // Still the one delivery from the beginning: a package that is already on the GPU is not
    // loaded again.
    EXPECT_EQ(deliveries->all->size(), 1);
}

TEST_F(PackageRequests, AFailureIsReportedToAllRequests)
{
    // Each case has the level to request, the way in which the step goes wrong, and the beginning
    // of the expected message. The last two deliver bytes successfully, but the first of these is
    // no package and the second is a package whose picture cannot be decoded.
    struct {
        Ref<AvailabilityLevel> level;
        Function<void(Ref<Delivery>)> fail;
        Text text;
    } cases[] = {
        {AvailabilityLevel::Disk, [](Ref<Delivery> task) { task->dispatchError("no network"); },
            "Error on Downloading media to Disk for PAK: fish.starpak error: no network"},
        {AvailabilityLevel::GPU, [](Ref<Delivery> task) { task->dispatchError("no network"); },
            "Error on media loading to RAM for pak: fish.starpak error: no network"},
        {AvailabilityLevel::RAM, [](Ref<Delivery> task) { task->deliver(make<Bytes>("<html>404</html>")); },
            "Error on media loading to RAM for pak: fish.starpak error: Error loading RaraPak: fish.starpak"},
        {AvailabilityLevel::RAM,
            [](Ref<Delivery> task) { task->deliver(withAtlases({"main"}, make<Bytes>("no picture")).write()); },
            "Error on media loading to RAM for pak: fish.starpak error: fish.starpak/main-0: "},
    };
    for (auto& [level, fail, text] : cases) {
        // Both requests wait for the same step, so ending the newest delivery once must reach both
        // of them with the same text.
        auto first = request("fish.starpak", level), second = request("fish.starpak", level);
        turn([&] { fail(deliveries->all->last()); });
        EXPECT_TRUE(waitUntil([&] { return first->ended() && second->ended(); })) << text.chars();
        // Only the beginning is compared, because the message for the broken picture goes on after
        // "main-0: " with details that the table leaves open.
        EXPECT_TRUE(first->failure.startsWith(text.view())) << first->failure.chars();
        EXPECT_EQ(second->failure, first->failure);
        EXPECT_FALSE(RaraPakAvailabilityTask::isInProgress("fish.starpak")) << "the next one begins anew";
    }
}

TEST_F(PackageRequests, APictureThatStaysWrongFails)
{
    // A picture is checked four times at most. With 4 the last check accepts it and the bitmap is
    // set; with 5 the task gives up after the same four checks and sets none.
    for (int rightFrom : {4, 5}) {
        auto picture = make<RejectedPicture>();
        picture->rightFrom = rightFrom;
        auto decode = make<LoadBitmapDataBytesTask>("1", picture, false, "fish");
        auto heard = make<Outcome>(decode);
        decode->execute();
        EXPECT_TRUE(waitUntil([&] { return heard->ended(); }));
        EXPECT_EQ(picture->asked, 4);
        EXPECT_EQ(heard->completed, rightFrom == 4);
        EXPECT_EQ(bool(picture->bitmap), rightFrom == 4);
    }
}

TEST_F(PackageRequests, AStepThatCannotStartFails)
{
    for (Ref<AvailabilityLevel> level : {AvailabilityLevel::Disk.ref(), AvailabilityLevel::RAM.ref()}) {
        // Makes the next Delivery throw on execution. The failure is read without waiting, so it
        // must have been reported by the time request() returns.
        deliveries->failure = "out of order";
        EXPECT_TRUE(request("fish.starpak", level)->failure.endsWith("error: out of order"));
        EXPECT_FALSE(RaraPakAvailabilityTask::isInProgress("fish.starpak"));
    }
    // Here the helper itself refuses: in production it needs a version in the name, and
    // "fish.starpak" has none. This has to end as a normal failure with nothing left in progress.
    RaraPakAvailabilityTask::defaultHelper = make<RaraPakAvailabilityHelper_MobileCache>();
    startIn("production");
    EXPECT_TRUE(request("fish.starpak", AvailabilityLevel::RAM)
            ->failure.endsWith("Cannot extract version from URL: fish.starpak"));
    EXPECT_FALSE(RaraPakAvailabilityTask::isInProgress("fish.starpak"));
}

TEST_F(PackageRequests, UnusedPackagesAreReleased)
{
    auto file = withAtlases({"main"}, picture()).write();
    auto left = make<RaraPakAvailabilityTask>("fish.starpak", AvailabilityLevel::GPU);
    auto leftHeard = ask(left), stays = request("fish.starpak");
    // One of two requests for the same package goes. The other must still get its result, and the
    // cancelled one must hear nothing.
    left->cancel();
    deliveries->all->last()->deliver(file);
    EXPECT_TRUE(waitUntil([&] { return stays->ended(); }));
    EXPECT_EQ(stays->completed, 1);
    auto pak = RaraPakLibrary::getLibrary("fish.starpak");
    // Drops the media but keeps the package registered, so each lap below has to load the bytes
    // again. `pak` is kept to check at the end that it is still the same object.
    RaraPakLibrary::disposeLibraryMedia("fish.starpak");

    // The first lap cancels while the bytes are still awaited, the second while the upload waits
    // for the GPU. Both must leave the package without media.
    for (bool inUpload : {false, true}) {
        logged();
        // Holds the upload, so that the cancellation comes before it for certain.
        GpuAccessState::setGpuAccessAllowed(false);
        auto request = make<RaraPakAvailabilityTask>("fish.starpak", AvailabilityLevel::GPU);
        auto heard = ask(request);
        if (inUpload) {
            deliveries->all->last()->deliver(file);
            EXPECT_TRUE(waitForLog("waiting to re-activation signal"));
        }
        request->cancel();
        // The bytes arrive although nobody waits for them any more. The step still runs to its
        // end, finds no listeners and releases what it loaded.
        if (!inUpload)
            deliveries->all->last()->deliver(file);
        GpuAccessState::setGpuAccessAllowed(true);
        EXPECT_TRUE(waitForLog("! No listeners for this"));
        EXPECT_FALSE(RaraPakAvailabilityTask::isInProgress("fish.starpak"));
        EXPECT_EQ(pak->mediaState(), RaraPakMediaState::AvailableToRAM.ref());
        EXPECT_EQ(onGpu("fish.starpak"), "");
        // A cancelled request neither completes nor fails.
        EXPECT_FALSE(heard->ended());
    }
    EXPECT_FALSE(leftHeard->ended());
    EXPECT_EQ(RaraPakLibrary::getLibrary("fish.starpak"), pak) << "only its media come and go";
}

TEST_F(PackageRequests, APackageNeedsAllItsAtlasesOnTheGpu)
{
    auto first = request("fish.starpak", AvailabilityLevel::RAM);
    deliveries->all->last()->deliver(withAtlases({"main", "lazyOne", "lazyTwo"}, picture()).write());
    EXPECT_TRUE(waitUntil([&] { return first->ended(); }));
    auto pak = RaraPakLibrary::getLibrary("fish.starpak");
    // With one atlas uploaded on its own, the package must not be taken for one that is on the GPU
    // already.
    pak->synchedUploadTextureAtlas("lazyOne");
    EXPECT_EQ(onGpu("fish.starpak"), "lazyOne ");
    // The laps build on each other. GPU adds "main" and leaves "lazyOne" where it is;
    // GPU_ForceLazy then adds the remaining "lazyTwo".
    for (auto& [level, atlases] : {std::pair{AvailabilityLevel::GPU.ref(), "main lazyOne "},
             {AvailabilityLevel::GPU_ForceLazy.ref(), "main lazyOne lazyTwo "}}) {
        auto heard = request("fish.starpak", level);
        EXPECT_TRUE(waitUntil([&] { return heard->completed == 1; }));
        EXPECT_EQ(onGpu("fish.starpak"), atlases);
    }
}

TEST_F(PackageRequests, AFailedUploadKeepsOlderPictures)
{
    auto first = request("fish.starpak", AvailabilityLevel::RAM);
    deliveries->all->last()->deliver(withAtlases({"lazyOne", "main", "more"}, picture()).write());
    EXPECT_TRUE(waitUntil([&] { return first->ended(); }));
    auto pak = RaraPakLibrary::getLibrary("fish.starpak");
    // In the first lap "lazyOne" is on the GPU before the upload fails, in the second nothing is.
    // The order matters, as the second lap clears what the first one left.
    for (bool inUse : {true, false}) {
        if (inUse)
            pak->synchedUploadTextureAtlas("lazyOne");
        else
            pak->disposeAllTexturesFromGPU();
        // Index 2 is "more". Without its bitmap its upload fails, while the other atlases are in
        // order.
        pak->texturesAtlasDefinitions()[2]->textureAtlasDatas[0]->setBitmapData(nullptr);
        auto heard = request("fish.starpak");
        EXPECT_TRUE(waitUntil([&] { return heard->ended(); }));
        EXPECT_TRUE(heard->failure.contains("Error while uploading fish.starpak/more-0 (async=true)"))
            << heard->failure.chars();
        // Whatever the failed attempt uploaded itself, such as "main", must be gone, but "lazyOne"
        // was there before and stays. The media remain in memory only in that case.
        EXPECT_EQ(onGpu("fish.starpak"), inUse ? "lazyOne " : "");
        EXPECT_EQ(pak->mediaState() == RaraPakMediaState::InRAM, inUse);
    }
}

TEST_F(PackageRequests, ATooLargePictureDoesNotBlockOtherPackages)
{
    Gpu::install(make<SmallGpu>());
    auto large = request("large.starpak");
    // 16 pixels are more than the 8 that SmallGpu takes, so this package decodes well and fails
    // only in its upload.
    deliveries->all->last()->deliver(withAtlases({"main", "more"}, make<Bitmap>(16, 16)->toPng()).write());
    auto small = request("small.starpak");
    deliveries->all->last()->deliver(withAtlases({"main"}, picture()).write());
    EXPECT_TRUE(waitUntil([&] { return large->ended() && small->ended(); }));
    EXPECT_TRUE(large->failure.contains("Error while uploading large.starpak/main-0 (async=true)\ntoo large"))
        << large->failure.orEmpty();
    EXPECT_EQ(small->completed, 1);
    // The GPU is installed globally, so it has to be removed again for the tests that follow.
    Gpu::install(nullptr);
}

TEST_F(PackageRequests, APackageThatIsReleasedDuringItsUploadComesBackWithItsPictures)
{
    auto file = withAtlases({"main", "more"}, picture()).write();
    // Tries both ways of release: one drops the media of a package that stays registered, the
    // other removes the package itself.
    for (auto release : {&RaraPakLibrary::disposeLibraryMedia, &RaraPakLibrary::unregisterLibrary}) {
        logged();
        GpuAccessState::setGpuAccessAllowed(false);
        auto first = make<RaraPakAvailabilityTask>("fish.starpak", AvailabilityLevel::GPU);
        ask(first);
        deliveries->all->last()->deliver(file);
        EXPECT_TRUE(waitForLog("waiting to re-activation signal"));
        // The upload that waits for the GPU outlives its only request, and the package is then
        // released underneath it.
        first->cancel();
        release("fish.starpak");
        auto second = request("fish.starpak");
        deliveries->all->last()->deliver(file);
        // The second request has loaded fresh bytes but joins the upload of the first. That upload
        // must therefore put the new pictures on the GPU, not those it began with.
        EXPECT_TRUE(waitForLog("Joining existing 'Load to GPU' task"));
        GpuAccessState::setGpuAccessAllowed(true);
        EXPECT_TRUE(waitUntil([&] { return second->ended(); }));
        EXPECT_EQ(second->completed, 1);
        EXPECT_EQ(onGpu("fish.starpak"), "main more ");
        // Makes the next lap start with an unknown package.
        RaraPakLibrary::unregisterLibrary("fish.starpak");
    }
}

TEST_F(PackageRequests, APackageCanBeLoadedAgainAfterItWasRemovedWhileLoading)
{
    auto first = make<RaraPakAvailabilityTask>("fish.starpak", AvailabilityLevel::GPU);
    ask(first);
    deliveries->all->last()->deliver(withAtlases({"main"}, picture()).write());
    first->cancel();
    RaraPakLibrary::unregisterLibrary("fish.starpak");
    // No delivery follows for this request, so it has to complete with the bytes that arrived for
    // the first one.
    auto second = request("fish.starpak");
    EXPECT_TRUE(waitUntil([&] { return second->ended(); }));
    EXPECT_EQ(second->completed, 1) << second->failure.orEmpty();
    EXPECT_EQ(onGpu("fish.starpak"), "main ");
}

TEST_F(PackageRequests, ACancelledUploadLeavesThePackageToThoseWhoNeedItInMemory)
{
    // Keeps the upload waiting while the reader, which needs no GPU, gets its package.
    GpuAccessState::setGpuAccessAllowed(false);
    auto upload = make<RaraPakAvailabilityTask>("fish.starpak", AvailabilityLevel::GPU);
    ask(upload);
    auto reader = request("fish.starpak", AvailabilityLevel::RAM);
    deliveries->all->last()->deliver(withAtlases({"main"}, picture()).write());
    EXPECT_TRUE(waitUntil([&] { return reader->ended(); }));
    upload->cancel();
    GpuAccessState::setGpuAccessAllowed(true);
    EXPECT_TRUE(waitForLog("! No listeners for this"));
    // The cancelled upload ends without listeners, which would normally release the media, but the
    // reader's completed request still counts.
    EXPECT_EQ(RaraPakLibrary::getLibraryMediaState("fish.starpak"), RaraPakMediaState::InRAM);
}

TEST_F(PackageRequests, SharedPicturesStayWhileAnotherPopupLoads)
{
    PackageWriter popup, next;
    refersTo(popup, "shared.starpak");
    refersTo(next, "shared.starpak");
    // The second reference is what keeps "next.starpak" loading: its step is left open while
    // "shared.starpak" is already in memory.
    refersTo(next, "slow.starpak");
    auto inMemory = [](Text name) { return RaraPakLibrary::getLibraryMediaState(name) == RaraPakMediaState::InRAM; };
    for (bool isCancelled : {false, true}) {
        auto first = request("popup.starpak");
        deliveries->all->last()->deliver(popup.write());
        // Delivering the popup has requested the package it refers to, so the newest step is now
        // the one for "shared.starpak".
        deliveries->all->last()->deliver(PackageWriter().write());
        EXPECT_TRUE(waitUntil([&] { return first->ended(); }));
        auto loading = make<RaraPakAvailabilityTask>("next.starpak", AvailabilityLevel::GPU);
        auto second = ask(loading);
        deliveries->all->last()->deliver(next.write());
        EXPECT_TRUE(waitUntil([&] { return deliveries->all->last()->pakName == "slow.starpak"; }));

        // Plays the closing of the popup in the middle of the next one's loading. The unfinished
        // request must protect both its own package and the shared one.
        for (Text name : {"popup.starpak", "shared.starpak", "next.starpak"})
            RaraPakLibrary::disposeLibraryMedia(name);
        EXPECT_TRUE(inMemory("shared.starpak") && inMemory("next.starpak"));
        // Cancelling releases both packages at once, as no wait follows. A finished request keeps
        // them until "next.starpak" is disposed of, which takes the shared one with it.
        if (isCancelled) {
            loading->cancel();
        } else {
            deliveries->all->last()->deliver(PackageWriter().write());
            EXPECT_TRUE(waitUntil([&] { return second->ended(); }));
            EXPECT_EQ(second->completed, 1);
            EXPECT_TRUE(inMemory("shared.starpak") && inMemory("next.starpak"));
            RaraPakLibrary::disposeLibraryMedia("next.starpak");
        }
        EXPECT_FALSE(inMemory("shared.starpak") || inMemory("next.starpak"));
        RaraPakLibrary::clearLibrary();
    }
}

TEST_F(PackageRequests, ReferencedPackagesAreLoadedToo)
{
    PackageWriter inner, outer, friendly;
    auto embedded = make<EmbeddedRaraPakDefinition>();
    embedded->name = "embedded_pak://pearl.starpak";
    // The bytes of the inner package are stored in the outer one, and the definition points to
    // them by their id. Clips then refer to it by its name, like to a package of its own.
    embedded->binaryDataDefinitionId = outer.addBytes(inner.write());
    outer.add(embedded);
    refersTo(outer, "friend.starpak");
    refersTo(outer, embedded->name);
    // The two packages refer to each other.
    refersTo(friendly, "shell.starpak");
    install("shell.starpak", outer);
    install("friend.starpak", friendly);
    RaraPakAvailabilityTask::defaultHelper = make<RaraPakAvailabilityHelper_MobileApplicationDirectory>();
    auto shell = request("shell.starpak"), other = request("friend.starpak");
    EXPECT_TRUE(waitUntil([&] { return shell->ended() && other->ended(); }));
    EXPECT_EQ(shell->completed + other->completed, 2) << shell->failure.orEmpty() << other->failure.orEmpty();
    // The shell, its friend and the embedded one. The circle of references must neither load a
    // package twice nor keep the requests waiting for each other.
    EXPECT_EQ(RaraPakLibrary::allPaks()->size(), 3);

    // The library has to be cleared as well, otherwise the friend would be found in memory. Its
    // failure must then appear in that of the package that refers to it.
    folder->resolve("application/assets/bundled/assets/friend.starpak")->remove();
    RaraPakLibrary::clearLibrary();
    shell = request("shell.starpak");
    EXPECT_TRUE(waitUntil([&] { return shell->ended(); }));
    EXPECT_TRUE(shell->failure.contains("friend.starpak can't be read")) << shell->failure.orEmpty();
}

TEST_F(PackageRequests, TwoPackagesCanContainOneOfTheSameName)
{
    RaraPakAvailabilityTask::defaultHelper = make<RaraPakAvailabilityHelper_MobileApplicationDirectory>();
    install("sand.starpak", PackageWriter());
    // Both packages embed one called "pearl.starpak", but the clip in it has a different name each
    // time, so mixing them up would show.
    for (Text name : {"shell.starpak", "chest.starpak"}) {
        PackageWriter inner, outer;
        inner.add(clipOf({showFrame()}, "Pearl of " + name));
        refersTo(inner, "sand.starpak");
        auto embedded = make<EmbeddedRaraPakDefinition>();
        embedded->name = "embedded_pak://pearl.starpak";
        embedded->binaryDataDefinitionId = outer.addBytes(inner.write());
        outer.add(embedded);
        auto clip = make<ExternalRaraClipDefinition>();
        clip->resourcePath = embedded->name;
        clip->externalLinkageName = "Pearl of " + name;
        int id = outer.add(clip);
        install(name.chars(), outer);
        auto heard = request(name);
        EXPECT_TRUE(waitUntil([&] { return heard->ended(); }));
        auto pak = RaraPakLibrary::getLibrary(name);
        // The clip is found only if the reference leads to the pearl of this very package. In the
        // second lap, the one from "shell.starpak" has no "Pearl of chest.starpak".
        EXPECT_TRUE(as<ExternalRaraClipDefinition>(pak->getDefinition(id))->createRaraClip(true, pak));
    }
    // "sand.starpak" is installed empty, so any linkage name in it would come from the pearl that
    // refers to it.
    EXPECT_TRUE(RaraPakLibrary::getLibrary("sand.starpak")->allLinkageNames()->isEmpty()) << "it has its own content";
}

TEST_F(PackageRequests, WhatTheLobbyShowsStaysWhenAPopupWithSomeOfItCloses)
{
    PackageWriter popup;
    refersTo(popup, "symbols.starpak");
    install("popup.starpak", popup);
    install("symbols.starpak", PackageWriter());
    RaraPakAvailabilityTask::defaultHelper = make<RaraPakAvailabilityHelper_MobileApplicationDirectory>();
    // In the first lap the symbols are requested on their own before the popup needs them, so
    // closing the popup must leave them. In the second lap they came only with the popup and go
    // with it.
    for (bool inLobby : {true, false}) {
        if (inLobby)
            EXPECT_TRUE(waitUntil([heard = request("symbols.starpak")] { return heard->completed == 1; }));
        // The capture makes the request once, when the lambda is created; the repeated calls only
        // look at its outcome.
        EXPECT_TRUE(waitUntil([heard = request("popup.starpak")] { return heard->completed == 1; }));
        RaraPakLibrary::disposeLibraryMedia("popup.starpak");
        EXPECT_EQ(RaraPakLibrary::getLibraryMediaState("symbols.starpak") == RaraPakMediaState::InRAM, inLobby);
        // Releases the symbols in both laps, so the second one starts without them in memory.
        RaraPakLibrary::disposeLibraryMedia("symbols.starpak");
        EXPECT_EQ(RaraPakLibrary::getLibraryMediaState("symbols.starpak"), RaraPakMediaState::AvailableToRAM);
    }
}

TEST_F(PackageRequests, AMissingFontDoesNotPreventAPackage)
{
    PackageWriter writer;
    auto text = make<ExternalOrvixTextFieldDefinition>();
    // Nothing in this test provides "title". The package must complete all the same, and the other
    // package it refers to must still be loaded.
    text->externalId = "title";
    writer.add(text);
    refersTo(writer, "friend.starpak");
    auto heard = request("fish.starpak", AvailabilityLevel::RAM);
    deliveries->all->last()->deliver(writer.write());
    deliveries->all->last()->deliver(PackageWriter().write());
    EXPECT_TRUE(waitUntil([&] { return heard->ended(); }));
    EXPECT_EQ(heard->completed, 1);
    EXPECT_TRUE(RaraPakLibrary::containsLibrary("friend.starpak"));
}

TEST_F(PackageRequests, AFailingListenerDoesNotPreventAPackage)
{
    for (bool again : {false, true}) {
        auto heard = request("fish.starpak", AvailabilityLevel::RAM);
        deliveries->all->last()->deliver(PackageWriter().write());
        EXPECT_TRUE(waitUntil([&] { return heard->ended(); }));
        EXPECT_EQ(heard->completed, 1) << again;
        auto pak = RaraPakLibrary::getLibrary("fish.starpak");
        // Disposing of the media forces the second lap to load again. The listener is added
        // afterwards, so that it throws during that load and not here.
        pak->disposeAllMediaFromGpuAndRam();
        pak->mediaStateChanged()->add([] { throw Error("a popup that has gone"); });
    }
}

TEST_F(PackageRequests, ARestartEndsAllSteps)
{
    auto former = request("fish.starpak"), another = request("fish.starpak", AvailabilityLevel::Disk);
    // Kept from before the restart, to end both steps after it: the load into memory was created
    // first, the download to disk last.
    auto old = deliveries->all->first(), oldDownload = deliveries->all->last();
    startIn("dev");
    oldDownload->dispatchError("no network");
    EXPECT_FALSE(RaraPakAvailabilityTask::isInProgress("fish.starpak"));
    auto heard = request("fish.starpak", AvailabilityLevel::RAM);
    // The old step is for the same name as the new request. It must not be taken for the new step,
    // which is still waiting.
    old->deliver(PackageWriter().write());
    EXPECT_TRUE(RaraPakAvailabilityTask::isInProgress("fish.starpak")) << "the old step does not end the new one";
    deliveries->all->last()->deliver(PackageWriter().write());
    EXPECT_TRUE(waitUntil([&] { return heard->ended(); }));
    EXPECT_EQ(heard->completed, 1);
    EXPECT_FALSE(former->ended() || another->ended()) << "no listener of the old requests remains";
}

TEST_F(PackageRequests, AnUploadFromBeforeARestartReleasesNothingOfTheNewRun)
{
    auto file = withAtlases({"main"}, picture()).write();
    GpuAccessState::setGpuAccessAllowed(false);
    request("splash.starpak");
    deliveries->all->last()->deliver(file);
    EXPECT_TRUE(waitForLog("waiting to re-activation signal"));
    // The upload is still waiting when the library is emptied and the program starts again.
    RaraPakLibrary::clearLibrary();
    startIn("dev");
    auto heard = request("splash.starpak", AvailabilityLevel::RAM);
    deliveries->all->last()->deliver(file);
    EXPECT_TRUE(waitUntil([&] { return heard->ended(); }));
    GpuAccessState::setGpuAccessAllowed(true);
    EXPECT_TRUE(waitForLog("! No listeners for this"));
    // The old upload finds no listeners and cleans up after itself. The package of the same name
    // that the new run has loaded must not be touched by that.
    EXPECT_EQ(RaraPakLibrary::getLibraryMediaState("splash.starpak"), RaraPakMediaState::InRAM);
}

TEST_F(PackageRequests, AFailingRequestDoesNotBlockOthers)
{
    auto fails = [] { throw Error("a screen that can't be built"); };
    auto first = make<RaraPakAvailabilityTask>("fish.starpak", AvailabilityLevel::GPU);
    // Throws when the first request completes, at a moment when others still wait for the same
    // steps and for their turn to upload.
    first->getCompleteSignal()->add(fails);
    ask(first);
    auto second = request("fish.starpak");
    deliveries->all->last()->deliver(withAtlases({"main"}, picture()).write());
    EXPECT_TRUE(waitUntil([&] { return second->ended(); })) << "it waits for the same steps";
    auto other = request("shop.starpak");
    deliveries->all->last()->deliver(withAtlases({"main"}, picture()).write());
    EXPECT_TRUE(waitUntil([&] { return other->ended(); })) << "its upload comes after the other's";
}

TEST_F(PackageRequests, UploadsWaitWhileThePhoneKeepsTheProgramInTheBackground)
{
    GpuAccessState::setGpuAccessAllowed(false);
    // Another callback, which fails, waits for the GPU, too.
    GpuAccessState::invokeWhenAllowed([] { throw Error("a picture that has gone"); });
    auto heard = request("fish.starpak");
    deliveries->all->last()->deliver(withAtlases({"main"}, picture()).write());
    EXPECT_TRUE(waitForLog("waiting to re-activation signal"));
    EXPECT_FALSE(heard->ended());
    // Runs the failing callback as well as the upload that was registered after it. The exception
    // must not keep the upload from its turn.
    GpuAccessState::setGpuAccessAllowed(true);
    EXPECT_TRUE(waitUntil([&] { return heard->ended(); }));
    EXPECT_EQ(heard->completed, 1);
}

TEST_F(PackageRequests, AnUrgentRequestHastensTheReading)
{
    auto slow = ask(make<RaraPakAvailabilityTask>("fish.starpak", AvailabilityLevel::RAM)
            ->applyAsyncRead(GreenThreadPriority::Normal));
    auto urgent = ask(make<RaraPakAvailabilityTask>("fish.starpak", AvailabilityLevel::RAM)
            ->applyAsyncRead(GreenThreadPriority::High));
    ask(make<RaraPakAvailabilityTask>("fish.starpak", AvailabilityLevel::RAM)
            ->applyAsyncRead(GreenThreadPriority::Normal));
    // Only the second request changes the priority, from Normal to High. The third asks for Normal
    // again, and a lower wish does not slow down a reading that has been hastened.
    EXPECT_EQ(logs("Changing GreenThreadPriority"), 1);
    EXPECT_EQ(logs("from Normal to High"), 1);
    deliveries->all->last()->deliver(withAtlases({"main"}, picture()).write());
    EXPECT_FALSE(RaraPakLibrary::containsLibrary("fish.starpak")) << "it is read in the frames that follow";
    EXPECT_TRUE(waitUntil([&] { return slow->ended() && urgent->ended(); }));
    EXPECT_EQ(slow->completed + urgent->completed, 2);
}

TEST_F(PackageRequests, ACancelledRequestDoesNotFail)
{
    auto first = make<RaraPakAvailabilityTask>("fish.starpak", AvailabilityLevel::GPU);
    auto second = make<RaraPakAvailabilityTask>("fish.starpak", AvailabilityLevel::GPU);
    // Both requests wait for one step. While its failure is being reported, the first request's
    // listener cancels the second, which must then no longer be told of it.
    first->getErrorSignal()->add(second, &RaraPakAvailabilityTask::cancel);
    auto heardFirst = ask(first), heardSecond = ask(second);
    turn([&] { deliveries->all->last()->dispatchError("lost"); });
    EXPECT_TRUE(waitUntil([&] { return heardFirst->ended(); }));
    EXPECT_FALSE(heardSecond->ended());
}

#include "tests/client/gpu/PackageAvailabilityTest.classes.h"
