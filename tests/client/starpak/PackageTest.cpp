#include "tests/Test.h"
#include "tests/client/starpak/SamplePackage.h"
#include "tests/platform/log/LineKeeper.h"

#include "common/utils/AspectHooks.h"
#include "platform/clock/manual/ManualClock.h"
#include "platform/sound/manual/ManualSound.h"
#include "starpak/LinkageItemNotFoundError.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/RaraPakAsyncReader.h"
#include "starpak/definition/starscript/clazz/SvmClass.h"

// The fixed text for success also allows the opposite check: EXPECT_NE with "no error" demands
// that something fails without settling the message.
template <class F> static Text errorOf(F attempt)
{
    try {
        attempt();
    } catch (const std::exception& error) {
        return error.what();
    }
    return "no error";
}

// Uploads an atlas to the GPU, as the game does.
static void uploadAtlas(Ref<RaraPak> pak, int index = 0)
{
    for (auto part : pak->texturesAtlasDefinitions()[index]->textureAtlasDatas) {
        // The texture is made from the part's own bitmap, so the bitmap must be set first. The
        // signal comes last, when its listeners can already find the finished texture atlas in the
        // part.
        part->setBitmapData(make<Bitmap>(16, 16));
        part->textureAtlas = make<TextureAtlas>(Texture::fromBitmap(part->bitmapData()), part->xml);
        part->uploadedToGpu()->dispatch(part);
    }
}

class Packages : public testing::Test {
protected:
    // The library is shared by the whole process. A package left in it would make the next test
    // fail when it registers the same name.
    void SetUp() override { RaraPakLibrary::init(); }
    void TearDown() override { RaraPakLibrary::clearLibrary(); }

    // The name given here is the key under which the library keeps the package, so it must be
    // unique within a test.
    static Ref<RaraPak> registered(const PackageWriter& writer, Text name)
    {
        auto pak = readWhole(writer, name);
        RaraPakLibrary::registerLibrary(pak);
        return pak;
    }
    // The bitmaps are the first definitions in the writer, so their ids are 1, 2 and so on in the
    // order of the names. Tests use these numbers directly.
    static PackageWriter exporting(std::initializer_list<Text> names)
    {
        PackageWriter writer;
        for (auto& name : names)
            writer.add(exported<BitmapDataDefinition>(name));
        return writer;
    }
};

TEST_F(Packages, ThingsAreFoundByIdAndLinkageName)
{
    PackageWriter writer;
    int first = writer.add(exported<BitmapDataDefinition>("Coin"));
    int second = writer.add(exported<BitmapDataDefinition>("Coin"));
    int hidden = writer.add(make<BitmapDataDefinition>());
    auto button = make<SimpleButtonDefinition>();
    // The bitmaps have ids 1 to 3 and the button gets 4, so hidden + 2 is 5, the rectangle that is
    // only added afterwards. Links between definitions therefore can't be settled while the button
    // itself is being read.
    button->up->push(placeObject(1, hidden + 2));
    writer.add(button);
    int behind = writer.add(make<RectangleDefinition>());
    auto pak = readWhole(writer, "gpu\\core/fish.starpak");
    EXPECT_EQ(pak->getLinkageItem("Coin")->definitionId(), second) << "the later one of two";
    // Two objects with the same name count as two, although a lookup only finds the later one.
    EXPECT_EQ(pak->allLinkageNames()->size(), 2);
    EXPECT_TRUE(pak->getDefinition(first));
    EXPECT_EQ(pak->getTextureName(hidden), "image-3");
    EXPECT_EQ(pak->shortName(), "fish.starpak");
    // An unknown id gives null here, while getTexture throws for it.
    EXPECT_FALSE(pak->getDefinition(99));
    EXPECT_EQ(
        as<SimpleButtonDefinition>(pak->getDefinition(4))->up->first()->objectDefinition, pak->getDefinition(behind))
        << "a button also contains the objects after it";
}

TEST_F(Packages, APackageIsFreedWithItsLastReference)
{
    // The package holds one of each kind of thing that refers to another: an atlas to its bytes, a
    // film to its pictures and a clip to what it places. Any of these links could form a cycle
    // that keeps the package alive.
    PackageWriter writer = exporting({"Coin"});
    writer.add(atlasOf("main", {"image-1"}, writer.addBytes(make<Bytes>("png"))));
    auto film = make<AnimatedBitmapDefinition>();
    film->bitmapIds->push(1);
    writer.add(film);
    writer.add(clipOf({placeObject(1, 1), showFrame()}, "Clip"));
    Weak<RaraPak> known;
    int before = 0;
    for (bool isFirst : {true, false}) {
        turn([&] {
            // A weak reference doesn't hold the package, and after the next line the library
            // doesn't either. So nothing may be left of it when the turn is over.
            known = registered(writer, "a");
            RaraPakLibrary::unregisterLibrary("a");
        });
        EXPECT_FALSE(known.get());
        // The first package also creates objects that the whole game shares, so count after it.
        if (isFirst)
            before = Lives::count();
    }
    // The second package must leave exactly as many objects as there were before it. Even one
    // forgotten object would show.
    EXPECT_EQ(Lives::count(), before) << "without the help of the cycle collector";
}

TEST_F(Packages, TexturesAreThereWhileTheirAtlasIsOnTheGpu)
{
    PackageWriter writer = exporting({"Coin", "Fin"});
    int bytes = writer.addBytes(make<Bytes>("png"));
    writer.add(atlasOf("main", {"image-1"}, bytes));
    writer.add(atlasOf("other", {"image-2"}, bytes));
    auto film = exported<AnimatedBitmapDefinition>("Film");
    // Both frames of the film show picture 1, which is in the atlas "main".
    film->bitmapIds = make<List<int>>(std::vector{1, 1});
    writer.add(film);
    auto pak = readWhole(writer, "a/b.starpak");
    film = as<AnimatedBitmapDefinition>(pak->getLinkageItem("Film"));

    EXPECT_EQ(errorOf([&] { pak->getTexture(99); }), "Cannot get texture for definitionId 99");
    // Definition 1 exists, but the package isn't in memory yet, and asking for its texture then is
    // an error. Once it is InRAM a texture without an uploaded atlas is just null.
    EXPECT_EQ(errorOf([&] { pak->getTexture(1); }), "Pak not initialized: a/b.starpak");
    pak->setMediaState(RaraPakMediaState::InRAM);
    EXPECT_FALSE(pak->getTexture(1));
    // A film needs a texture for each of its frames, so it can't pass on the null and throws
    // instead. The message names the frame and the picture.
    EXPECT_TRUE(
        errorOf([&] { film->textures(); }).contains("Frame #0 > bitmapId=1 has null texture. in PAK a/b.starpak"));

    // This uploads only the first atlas. "Coin" gets its texture, while "Fin" lies in the other
    // atlas and stays null.
    uploadAtlas(pak);
    EXPECT_EQ(pak->getTextureByLinkage("Coin")->width(), 8);
    EXPECT_FALSE(pak->getTextureByLinkage("Fin"));
    EXPECT_EQ(film->textures()->size(), 2);
    auto atlas = pak->texturesAtlasDefinitions()->first();
    EXPECT_EQ(pak->getTextureAtlasData(1)->fullName, "a/b.starpak/main-0");
    // The uploaded bitmap has 16 by 16 pixels of four bytes each, which makes 1024 bytes.
    EXPECT_EQ(atlas->computeAtlasSize(), 16 * 16 * 4);
    // One uploaded atlas is enough for the package to count as being on the GPU, although "other"
    // is still missing.
    EXPECT_TRUE(pak->isInGpu() && atlas->containsTexture("image-1") && !atlas->containsTexture("image-2"));

    // A name that no atlas has is ignored and leaves the others alone.
    pak->disposeTextureAtlas("unknown");
    EXPECT_TRUE(pak->getTexture(1));
    pak->disposeTextureAtlas("main");
    EXPECT_FALSE(pak->getTexture(1));
    EXPECT_FALSE(pak->isInGpu());
    // The film already had its textures from the call above. If it kept them, it would go on
    // showing pictures that were disposed with the atlas.
    EXPECT_NE(errorOf([&] { film->textures(); }), "no error") << "the animation releases its old pictures";
}

TEST_F(Packages, ReleasedMediaComeBackWithTheBytesOfTheFile)
{
    PackageWriter writer = exporting({"Coin"});
    int bytes = writer.addBytes(make<Bytes>("png"));
    writer.add(atlasOf("main", {"image-1"}, bytes));
    auto pak = readWhole(writer);
    pak->setMediaState(RaraPakMediaState::LoadingToRAM);
    // While the media are still loading, this call must change nothing. Otherwise the loading
    // would go on for a package that counts as released.
    pak->disposeAllMediaFromGpuAndRam();
    EXPECT_EQ(pak->mediaState(), RaraPakMediaState::LoadingToRAM) << "only a package in memory is released";
    pak->setMediaState(RaraPakMediaState::InRAM);
    uploadAtlas(pak);
    pak->disposeAllMediaFromGpuAndRam();
    EXPECT_EQ(pak->mediaState(), RaraPakMediaState::AvailableToRAM);
    EXPECT_TRUE(pak->textures()->isEmpty());
    auto data = as<BinaryDataDefinition>(pak->getDefinition(bytes));
    // The definition itself stays and only loses its bytes, so references to it remain valid.
    EXPECT_FALSE(data->bytes());
    pak->disposeAllTexturesFromGPU();
    EXPECT_EQ(pak->mediaState(), RaraPakMediaState::AvailableToRAM) << "this doesn't load the pictures again";

    // Only the binary definitions are read again, and their bytes are copied into the existing
    // objects. That is why data, which was fetched before, has its content back.
    pak->copyBinaryDefinitionsData(RaraPak::readBinaryDefinitions(writer.write()));
    EXPECT_EQ(data->bytes()->text(), "png");
}

TEST_F(Packages, AVariedSoundChoosesARecordingEachTime)
{
    // The manual clock also supplies the random numbers that are set further down.
    auto clock = ManualClock::install();
    auto output = make<ManualSoundOutput>();
    SoundOutput::install(output);
    PackageWriter writer;
    auto package = make<SoundPackageDefinition>();
    for (auto method : {SoundPlaybackMethod::Cyclic, SoundPlaybackMethod::RandomNoRepeat}) {
        auto sound = exported<RaraPakSoundDefinition2>(method->name());
        // These sounds stand inside the sound package and aren't added to the writer, so they get
        // no id from it. Counting from 100 keeps them apart from the ids that the writer gives
        // out.
        sound->setDefinitionId(100 + method->ordinal());
        sound->playbackMethod = method;
        for (int i = 0; i < 3; ++i) {
            auto playback = make<SoundPlaybackData>();
            // The recordings are added to the writer first, after this loop, and so get ids 1 to
            // 3.
            playback->binaryDefinitionId = i + 1;
            sound->playbacks->push(playback);
        }
        package->soundDefinitions->push(sound);
    }
    for (int i = 0; i < 3; ++i)
        writer.addBytes(make<Bytes>("mp3"));
    writer.add(package);
    auto pak = readWhole(writer);
    // The sounds inside the sound package must show up in the list of the whole package.
    ASSERT_EQ(pak->sounds()->size(), 2);
    for (auto sound : pak->sounds())
        sound->loadFromBytes(true);

    auto cyclic = pak->getSoundByLinkage("Cyclic");
    // Three recordings in turn, so the fourth call begins again with the first.
    auto first = cyclic->getSound(), second = cyclic->getSound(), third = cyclic->getSound();
    EXPECT_NE(first, second);
    EXPECT_NE(second, third);
    EXPECT_EQ(cyclic->getSound(), first);

    // A number times three, rounded down, is the index of a recording. 0.5 gives 1, the second
    // one. The next 0.5 and 0.4 give 1 again and are drawn anew, until 0.9 gives 2. Finally 0.1
    // gives 0. So three sounds use up five numbers.
    clock->randoms = {0.5, 0.5, 0.4, 0.9, 0.1};
    auto random = pak->getSoundByLinkage("RandomNoRepeat");
    EXPECT_EQ(random->getSound(), second) << "both share what they have in common";
    EXPECT_EQ(random->getSound(), third);
    EXPECT_EQ(random->getSound(), first);
    cyclic->disposeSound();
    // The piece is closed although the other sound uses it as well. The reference in first keeps
    // the object itself alive, so it can still be looked at.
    EXPECT_TRUE(static_cast<ManualSoundOutput::Piece*>(first.get())->closed);
}

TEST_F(Packages, SoundsOfAllKindsShareARecording)
{
    SoundOutput::install(make<ManualSoundOutput>());
    PackageWriter writer;
    int recording = writer.addBytes(make<Bytes>("mp3"));
    auto plain = exported<RaraPakSoundDefinition>("Plain");
    // Both sounds refer to the same binary definition, one directly and one through a playback.
    // This id is what makes them share.
    plain->binaryDefinitionId = recording;
    writer.add(plain);
    auto varied = exported<RaraPakSoundDefinition2>("Varied");
    varied->setDefinitionId(100);
    auto playback = make<SoundPlaybackData>();
    playback->binaryDefinitionId = recording;
    varied->playbacks->push(playback);
    auto package = make<SoundPackageDefinition>();
    package->soundDefinitions->push(varied);
    writer.add(package);
    auto pak = readWhole(writer);
    for (auto sound : pak->sounds())
        sound->loadFromBytes(true);
    // Checked on its own, because two missing sounds would also be equal in the next line.
    EXPECT_TRUE(pak->getSoundByLinkage("Plain")->getSound());
    EXPECT_EQ(pak->getSoundByLinkage("Plain")->getSound(), pak->getSoundByLinkage("Varied")->getSound());
}

TEST_F(Packages, ARecordingThatCantBePlayedSilencesNoOther)
{
    SoundOutput::install(make<ManualSoundOutput>());
    PackageWriter writer;
    auto package = make<SoundPackageDefinition>();
    int good = writer.addBytes(make<Bytes>("mp3"));
    // There is no definition 99, so the second sound has nothing to play.
    for (int recording : {good, 99}) {
        auto sound = exported<RaraPakSoundDefinition2>(recording == good ? "Good" : "Lost");
        sound->setDefinitionId(100 + recording);
        auto playback = make<SoundPlaybackData>();
        playback->binaryDefinitionId = recording;
        sound->playbacks->push(playback);
        package->soundDefinitions->push(sound);
    }
    writer.add(package);
    auto pak = readWhole(writer);
    for (auto sound : pak->sounds())
        sound->loadFromBytes(true);
    EXPECT_TRUE(pak->getSoundByLinkage("Good")->getSound());
    // A sound without a recording gives an empty result when played, not an error.
    EXPECT_FALSE(pak->playSound("Lost"));
}

TEST_F(Packages, TheLibraryFindsThingsInAnyPackage)
{
    auto a = registered(exporting({"Coin", "Shared"}), "a");
    auto b = registered(exporting({"Fin", "Shared"}), "b");
    // The name is taken, so the package is refused as a whole. "Other" must not be known
    // afterwards, or the library would offer things from a package it doesn't hold.
    EXPECT_EQ(errorOf([&] { RaraPakLibrary::registerLibrary(readWhole(exporting({"Other"}), "a")); }),
        "Library already loaded: 'a'");
    EXPECT_FALSE(RaraPakLibrary::hasLinkage("Other"));
    EXPECT_EQ(RaraPakLibrary::getDefinition("Coin"), a->getLinkageItem("Coin"));
    // Both packages have this name, and the one registered later wins.
    EXPECT_EQ(RaraPakLibrary::getDefinition("Shared"), b->getLinkageItem("Shared"));
    EXPECT_THROW(RaraPakLibrary::createRaraClip("None"), LinkageItemNotFoundError);
    EXPECT_EQ(errorOf([] { RaraPakLibrary::getTexture("None"); }), "Texture not found - None");
    // "Coin" exists but is a bitmap, so there is nothing to play.
    EXPECT_FALSE(RaraPakLibrary::playSoundSafely("Coin"));

    // Renaming to a name in use changes nothing and only returns false. Otherwise package "b"
    // would be lost.
    EXPECT_FALSE(RaraPakLibrary::renameLibrary("a", "b"));
    EXPECT_TRUE(RaraPakLibrary::renameLibrary("a", "c"));
    EXPECT_EQ(a->name(), "c");
    RaraPakLibrary::unregisterLibrary("b");
    EXPECT_EQ(RaraPakLibrary::getDefinition("Shared"), a->getLinkageItem("Shared"))
        << "the other package provides the object again";
    EXPECT_FALSE(RaraPakLibrary::hasLinkage("Fin"));
    // A package that isn't registered has the same state as one whose media were never touched, as
    // the list below shows for "c". The state alone therefore doesn't tell whether a package is
    // there.
    EXPECT_EQ(RaraPakLibrary::getLibraryMediaState("b"), RaraPakMediaState::DownloadingToMobileDisk);
    EXPECT_EQ(RaraPakLibrary::printLoadedPaks(),
        "*\nThe following paks are DownloadingToMobileDisk:\n    1. c\nThe following paks are AvailableToRAM:\n    "
        "none.\n"
        "The following paks are LoadingToRAM:\n    none.\nThe following paks are InRAM:\n    none.\n*\n");
}

TEST_F(Packages, TheLibraryPrefersWhatIsInMemory)
{
    // The order matters here: the packages are registered from left to right, so the copy is the
    // last one.
    auto wide = registered(exporting({"Popup"}), "wide"), upright = registered(exporting({"Popup"}), "upright"),
         copy = registered(exporting({"Popup"}), "|1|wide");
    for (auto& pak : {wide, upright, copy})
        pak->registerNewClass(make<SvmClass>(0, "popups", "Script"));
    // The classes were added after the packages had been registered, so the library only learns
    // their names when its map is built again.
    RaraPakLibrary::rebuildLinkageMap();
    // The three packages have things with the same names, so only the identity of the object tells
    // which package the library chose.
    auto foundIn = [](Text name) {
        for (auto pak : RaraPakLibrary::allPaks())
            if (pak->getLinkageItem(name) == RaraPakLibrary::getDefinition(name))
                return pak->name();
        return Text();
    };
    // The copy was registered even later, but the "|1|" in its name marks it as private, and it
    // steps back behind the others.
    EXPECT_EQ(foundIn("Popup"), "upright") << "the last one if none is in memory";
    copy->setMediaState(RaraPakMediaState::InRAM);
    EXPECT_EQ(foundIn("Popup"), "upright") << "a private copy hides nothing";
    // A new media state takes effect in the lookup at once, without another call to
    // rebuildLinkageMap.
    wide->setMediaState(RaraPakMediaState::InRAM);
    EXPECT_EQ(foundIn("Popup"), "wide");
    // Classes don't need media in memory, so for them the last package still wins although "wide"
    // is InRAM.
    EXPECT_EQ(foundIn("popups.Script"), "upright");
}

TEST_F(Packages, ASharedPackageIsReleasedWithItsLastUser)
{
    auto external = registered(exporting({"Chip"}), "shared.starpak");
    external->setMediaState(RaraPakMediaState::InRAM);
    for (Text user : {"a", "b"}) {
        PackageWriter writer;
        // The same path twice counts as one package, and "*" names none. So one external package
        // is expected below.
        for (Text path : {"shared.starpak", "*", "shared.starpak"}) {
            auto clip = make<ExternalRaraClipDefinition>();
            clip->resourcePath = path;
            writer.add(clip);
        }
        auto pak = registered(writer, user);
        EXPECT_EQ(pak->getExternalDefinitionPaks()->size(), 1);
        // The library has to be told who uses the shared package. It is released only when no user
        // is left.
        RaraPakLibrary::markExternalPakUsage("shared.starpak", user);
    }
    // Disposing the media of a user and unregistering it both end its use. After "a" there is
    // still "b", so the shared package stays in memory until that one goes too.
    RaraPakLibrary::disposeLibraryMedia("a");
    EXPECT_EQ(external->mediaState(), RaraPakMediaState::InRAM);
    RaraPakLibrary::unregisterLibrary("b");
    EXPECT_EQ(external->mediaState(), RaraPakMediaState::AvailableToRAM);
}

TEST_F(Packages, AreReleasedEvenIfScriptsFail)
{
    registered(exporting({"Coin"}), "a")->setMediaState(RaraPakMediaState::InRAM);
    AspectSignal::Listener fail = [] { throw Error("a script's error"); };
    // A failure is tried on both sides of both operations, because an error before the work could
    // prevent it and one after it could reach the caller.
    for (auto name : {"RaraPakLibrary.unregisterLibrary.before", "RaraPakLibrary.unregisterLibrary.after",
             "RaraPakLibrary.disposeLibraryMedia.before", "RaraPakLibrary.disposeLibraryMedia.after"})
        aspects::signalOf(name, true)->add(fail);
    RaraPakLibrary::disposeLibraryMedia("a");
    EXPECT_EQ(RaraPakLibrary::getLibraryMediaState("a"), RaraPakMediaState::AvailableToRAM);
    RaraPakLibrary::unregisterLibrary("a");
    EXPECT_FALSE(RaraPakLibrary::containsLibrary("a") || RaraPakLibrary::hasLinkage("Coin"));
    // Takes the failing listeners away again, since they would also be called in later tests.
    aspects::restart();
}

// ---- Reading a package in steps ----

struct ReadingInFrames : Packages {
    // Only starts the read. The result arrives while frames advance and is noted in done, as the
    // id or as the id with " failed". So done tells both the outcome and the order.
    void read(const PackageWriter& writer, Text id, Ref<GreenThreadPriority> priority = GreenThreadPriority::Normal)
    {
        auto config = make<RaraPakAsyncReadConfig>(id, priority,
            Function<void(Ref<RaraPak>)>(log,
                [this, id](Ref<RaraPak> pak) {
                    done.push_back(id);
                    last = pak;
                }),
            Function<void(Error)>(log, [this, id] { done.push_back(id + " failed"); }));
        RaraPak::readPak(writer.write(), PakReadLevel::Full, config);
    }

    // Replaces the clock before a test can start a read, so that frames pass only when the test
    // says so.
    Ref<ManualClock> clock = ManualClock::install();
    Ref<LineKeeper> log = make<LineKeeper>();
    std::vector<Text> done;
    Ref<RaraPak> last;
};

TEST_F(ReadingInFrames, GivesTheSamePackage)
{
    PackageWriter writer = exporting({"Coin"});
    ClipSteps timeline;
    for (int i = 0; i < 200; ++i)
        timeline.insert(timeline.end(), {placeObject(i, 1), showFrame()});
    writer.add(clipOf(timeline, "Long"));
    auto localized = clipOf({frameLabel("x"), showFrame()}, "Short");
    localized->isLocalized = true;
    writer.add(localized);
    read(writer, "fish");
    // Nothing may be finished within the call itself, even for a small package.
    EXPECT_TRUE(done.empty());
    // With the usual time limit one frame is enough for this package, long timeline included.
    clock->advanceFrames(1);
    ASSERT_EQ(done, std::vector<Text>{"fish"});
    // The package is handed over before its init was called, and names are looked up only after
    // it.
    last->init();
    EXPECT_EQ(as<RaraClipDefinition>(last->getLinkageItem("Long"))->frames->size(), 200);
    EXPECT_TRUE(as<RaraClipDefinition>(last->getLinkageItem("Short"))->isLocalized);
}

TEST_F(ReadingInFrames, StopsWhenTheFrameIsOld)
{
    // With no time to spend, the reader stops after one record in each frame, which makes its
    // progress countable.
    RaraPakAsyncReader::MAX_LOOP_TIME = 0;
    read(exporting({"a", "b", "c"}), "slow");
    read(exporting({"a"}), "next");
    read(exporting({"a"}), "urgent", GreenThreadPriority::High);
    std::vector<size_t> finished;
    // "urgent" came last but has the higher priority. It reads its record in frame 1 and ends in
    // frame 2. "slow" reads in frames 3 to 5 and ends in frame 6, and "next" needs frames 7 and 8.
    for (int frame = 0; frame < 8; ++frame) {
        clock->advanceFrames(1);
        finished.push_back(done.size());
    }
    // The limit is static, so it is put back before the checks and holds again for the other
    // tests.
    RaraPakAsyncReader::MAX_LOOP_TIME = 4;
    // Each frame reads one record. One more frame finds that no record is left.
    EXPECT_EQ(done, (std::vector<Text>{"urgent", "slow", "next"}));
    EXPECT_EQ(finished, (std::vector<size_t>{0, 1, 1, 1, 1, 2, 2, 3}));
}

TEST_F(ReadingInFrames, ContinuesAfterAFailedPackage)
{
    // In spite of its id this read succeeds: a package without any records is a complete one.
    read(PackageWriter(), "bad");
    PackageWriter broken;
    // A depth of -1 is refused when the clip is read, so the error comes up in the middle of the
    // queue. It must reach its own callback and not hold up the read behind it.
    broken.add(clipOf({placeObject(-1, 1), showFrame()}));
    read(broken, "worse");
    read(exporting({"a"}), "good");
    clock->advanceFrames(4);
    EXPECT_EQ(done, (std::vector<Text>{"bad", "worse failed", "good"}));
}

TEST_F(ReadingInFrames, TheMostUrgentJobOfTheFirstInLineGetsEachFrame)
{
    struct Job : Object, virtual IGreenThread {
        Job(Text id, std::string* log) : name(id), log(log) {}
        Object* object() const override { return Object::object(); }
        Text id() override { return name; }
        // Leaves one letter for each frame the job was given. It never ends by itself, so it keeps
        // running until it is removed.
        void run() override { *log += name.str(); }
        Ref<GreenThreadPriority> priority() override { return urgency; }
        void setPriority(Ref<GreenThreadPriority> priority) override { urgency = priority; }
        Text name;
        std::string* log;
        Ref<GreenThreadPriority> urgency = GreenThreadPriority::Normal;
    };
    std::string log;
    auto a = make<Job>("a", &log), b = make<Job>("b", &log);
    auto manager = GreenThreadManager::instance();
    manager->addThread(a);
    manager->addThread(b);
    // Adding the same job again must not queue it twice, or it would still run after its one
    // removal below.
    manager->addThread(a);
    // Both jobs have the same priority, so "a", which was added first, gets both frames and "b"
    // gets none.
    clock->advanceFrames(2);
    // Now "b" is the more urgent one and takes the next frame. An id that no job has is ignored.
    manager->changeThreadPriority("b", GreenThreadPriority::Maximum);
    manager->changeThreadPriority("none", GreenThreadPriority::Maximum);
    clock->advanceFrames(1);
    manager->removeTask(b);
    clock->advanceFrames(1);
    manager->removeTask(a);
    clock->advanceFrames(2);
    // Two frames for "a", one for "b", one more for "a", and none after both are removed.
    EXPECT_EQ(log, "aaba");
    // The manager orders jobs by their priority, so one without a priority is refused when it is
    // added.
    a->urgency = nullptr;
    EXPECT_THROW(manager->addThread(a), Error);
}
