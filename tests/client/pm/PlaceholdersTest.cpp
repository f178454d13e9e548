// Tests clips whose content is in a package that is loaded later: scheduled content, or the logo of a room.

#include "tests/client/gameBase/popups/PopupFixture.h"

#include "data/lobby/Room.h"
#include "data/lobby/RoomSymbolMediaLoaderTask.h"
#include "platform/display/Bitmap.h"
#include "pm/DynamicAssetView.h"
#include "pm/DynamicAssetsPm.h"
#include "ui/application/loaders/RaraPakByteLoadTasks.h"

// Loads installed packages. A private copy, such as "Offer_1|banner.starpak", is loaded from the same file.
class InstalledCopyLoadTask : public RaraPakByteLoadTask_MobileApplicationDirectory {
    CLASS()
public:
    void setPakName(Text name) override { _pakName = name.substring(name.lastIndexOf("|") + 1); }
};

class InstalledCopies : public RaraPakAvailabilityHelper_MobileApplicationDirectory {
    CLASS()
public:
    Ref<IRaraPakBytesLoadTask> createPakBytesLoadTask(Text) override { return make<InstalledCopyLoadTask>(); }
};

namespace {
struct Placeholders : PopupTest {
    void SetUp() override
    {
        PopupTest::SetUp();
        RaraPakAvailabilityTask::defaultHelper = make<InstalledCopies>();
        DynamicAssetsPm::instance = make<DynamicAssetsPm>();
        // `Place` waits on #Loading, with an empty `holder` for the content. #Show has no Stop, so
        // the clip runs through it and comes to rest on #Shown. #UnknownDynamicAsset is where it
        // rests without content.
        install("screen", R"(
clip Empty
    frame
clip Place as=Place
    frame #Loading
        Stop
        place Empty name=holder
    frame #Show
    frame #Shown
        Stop
    frame #UnknownDynamicAsset
        Stop
)");
        load("screen.starpak");
    }
    void TearDown() override
    {
        DynamicAssetsPm::instance = nullptr;
        PopupTest::TearDown();
    }
    // Writes a picture and a description into one source directory, packs it and puts the package
    // among the bundled assets. The directory is reused, so each call replaces the description of
    // the one before. `dot` is declared first for the descriptions that place it.
    void install(const std::string& name, const std::string& description)
    {
        auto source = make<File>((installed / "source").string());
        source->resolve("dot.png")->write(make<Bitmap>(8, 8)->toPng());
        source->resolve("package.txt")->write(make<Bytes>("picture dot dot.png\n" + description));
        File::application()
            ->resolve("assets/bundled/assets/" + Text(name) + ".starpak")
            ->write(describePackage(installed / "source").write());
    }
    void installClip(const std::string& name, const std::string& linkage)
    {
        install(name, "clip Art as=" + linkage + "\n    frame\n        place dot\n");
    }
    // The URL matches the file name of install(): "banner" leads to "banner.starpak". A name can
    // be scheduled without a package, which is how a missing file is tested.
    static void schedule(std::initializer_list<Text> names)
    {
        auto assets = make<List<Ref<DynamicAsset>>>();
        for (auto& name : names) {
            assets->push(make<DynamicAsset>());
            assets->last()->name = assets->last()->programName = name;
            assets->last()->url = name + ".starpak";
        }
        DynamicAssetsPm::instance->updateNewSegmented(assets);
    }
    // The properties are put before the clip joins the stage and before init(), so the view can't
    // start without them. If `property` is null, only the program name is put.
    static Ref<RaraClip> placeFor(Text programName, const char* property = nullptr, Value value = nullptr)
    {
        auto clip = RaraPakLibrary::createRaraClip("Place");
        clip->putClientProperty("programName", programName);
        if (property)
            clip->putClientProperty(property, value);
        StageHelper::addChild(clip, StageLayer::Default);
        DynamicAssetView::init(clip);
        return clip;
    }
    static bool isFilled(Ref<RaraClip> place) { return place->fishRaraClip("holder")->numChildren() > 0; }
    // The name of a private copy has a prefix before the URL, so contains() counts the copies
    // together with the shared package.
    static int copiesOf(const char* url)
    {
        return int(std::ranges::count_if(
            RaraPakLibrary::allPaks()->items(), [&](auto& pak) { return pak->name().contains(url); }));
    }
};
} // namespace

TEST_F(Placeholders, EachPlaceholderHasACopyOfItsContent)
{
    installClip("banner", "TheDynamicAsset");
    schedule({"banner"});
    load("banner.starpak");
    auto shared = RaraPakLibrary::createRaraClip("TheDynamicAsset")->definition();

    auto gone = placeFor("banner");
    gone->removeFromParent();
    auto one = placeFor("banner"), other = placeFor("banner");
    EXPECT_EQ(one->currentLabel(), "#Loading");
    ASSERT_TRUE(waitUntil([&] { return isFilled(one) && isFilled(other); }));
    pass(0.2);
    EXPECT_EQ(one->currentLabel(), "#Shown");
    EXPECT_FALSE(isFilled(gone));
    EXPECT_TRUE(waitUntil([&] { return copiesOf("banner.starpak") == 3; })) << "the removed placeholder needs no copy";
    EXPECT_EQ(RaraPakLibrary::createRaraClip("TheDynamicAsset")->definition(), shared)
        << "the shared package is preferred to the copies";

    // The shared package and one copy each for `one` and `other` made 3. Removing both
    // placeholders must release their copies and leave the shared package.
    one->removeFromParent();
    other->removeFromParent();
    EXPECT_EQ(copiesOf("banner.starpak"), 1);
}

TEST_F(Placeholders, APlaceholderThatReturnsToTheStageIsFilledAgain)
{
    installClip("banner", "TheDynamicAsset");
    schedule({"banner"});
    auto place = placeFor("banner");
    // The first round removes the placeholder while it is still loading, the other two after it
    // was filled.
    for (bool wasFilled : {false, true, true}) {
        if (wasFilled)
            ASSERT_TRUE(waitUntil([&] { return isFilled(place); }));
        place->removeFromParent();
        pass(0.2);
        StageHelper::addChild(place, StageLayer::Default);
        pass(0.1);
    }
    // This test doesn't load the shared package itself, so the one package counted is the
    // placeholder's own copy. The copies of the earlier rounds must be gone.
    ASSERT_TRUE(waitUntil([&] { return isFilled(place) && copiesOf("banner.starpak") == 1; }));
    auto shown = as<RaraClip>(place->fishRaraClip("holder")->getChildAt(0));
    EXPECT_TRUE(shown->pak()->isInGpu());
}

TEST_F(Placeholders, PlaceholdersWithoutContentAreHidden)
{
    // The package "odd" exists, but has no clip TheDynamicAsset. "missing" is scheduled without a
    // package, and "unknown" and the empty name aren't scheduled at all.
    installClip("odd", "AnotherClip");
    schedule({"odd", "missing"});
    for (Text name : {Text("unknown"), Text(), Text("missing"), Text("odd")}) {
        auto place = placeFor(name);
        EXPECT_TRUE(waitUntil([&] { return !place->visible(); })) << name.orEmpty();
        EXPECT_EQ(place->currentLabel(), "#UnknownDynamicAsset") << name.orEmpty();
    }
    EXPECT_TRUE(placeFor("unknown", "hideOnUnknownDynamicAsset", false)->visible());
    EXPECT_TRUE(placeFor("missing", "onStageView", true)->visible());
    // viewLinkage names the clip to take, so the package that failed above now fills the holder.
    auto named = placeFor("odd", "viewLinkage", "AnotherClip");
    EXPECT_TRUE(waitUntil([&] { return isFilled(named); }));
}

TEST_F(Placeholders, ARoomsLogoComesLaterAtOnceOrAsAnError)
{
    installClip("gpu/core/lobby/rooms/symbols/fish/symbol-fish-narrow", "com.orvanta.rooms.NarrowRoomLogo_Fish");
    auto room = make<Room>();
    room->assetName = room->serviceName = "Fish";
    std::string heard;
    auto ask = [&](Ref<Container> parent, Ref<RoomSymbolType> type) {
        auto task = room->getRoomSymbolMediaLoaderTask(parent, type);
        task->getCompleteSignal()->add(task, [&] { heard += "done "; });
        task->getErrorSignal()->add(task, [&] { heard += "failed "; });
        task->execute();
        return task;
    };
    auto logosIn = [](Ref<Container> parent) { return as<Container>(parent->getChildAt(0))->numChildren(); };

    auto left = make<Container>(), first = make<Container>(), second = make<Container>();
    // This task is destroyed while its package is still to come, so it must report nothing:
    // `heard` gets only the "done " of `first`.
    ask(left, RoomSymbolType::Narrow)->destroy();
    // Only the narrow logo is installed, so it has to serve for the VIP logo as well.
    auto waiting = ask(first, RoomSymbolType::VIP);
    ASSERT_TRUE(waitUntil([&] { return !heard.empty(); }));
    EXPECT_EQ(logosIn(first), 1);
    EXPECT_EQ(logosIn(left), 0);

    // The package is loaded by now, so the answer comes within execute() and no wait is needed.
    ask(second, RoomSymbolType::Narrow);
    EXPECT_EQ(heard, "done done ");
    EXPECT_TRUE(is<RaraClip>(second->getChildAt(0)));

    // No square logo is installed. The error must also leave no earlier logo in `second`.
    waiting = ask(second, RoomSymbolType::Square);
    EXPECT_TRUE(waitUntil([&] { return heard == "done done failed "; })) << heard;
    EXPECT_EQ(logosIn(second), 0);
}

#include "tests/client/pm/PlaceholdersTest.classes.h"
