/*
 * Checks the binary form of packages: fixed bytes, fields that depend on the version, the framing
 * of records, the read levels and the errors for damaged input. Most of the tests write with
 * PackageWriter or PackageOutput and read the result back, some after changing single bytes by
 * position. Whole packages carry their version with them, while a bare stream must be told its
 * version before the first read, which streamOf does. The byte positions used here belong to one
 * version's layout and must be adapted if that layout changes.
 */
#include "tests/Test.h"
#include "tests/client/starpak/SamplePackage.h"

#include "starpak/definition/PakConstantPool.h"
#include "starpak/definition/RaraPakTagId.h"
#include "tools/starpak/RecordKinds.h"

// Wraps bare records without a package header. The version has to match the one the bytes were
// written with, because it decides how records are laid out and which fields they have.
static Ref<RaraPakInputStream> streamOf(std::vector<uint8_t> bytes, int major = 14)
{
    auto stream = make<RaraPakInputStream>(make<Bytes>(std::move(bytes)));
    stream->setVersion(make<RaraPakVersion>(major, 0, 0));
    return stream;
}

// Returns the message instead of throwing, so a test can compare it. If nothing was thrown the
// result is "no error", which then fails the comparison visibly.
template <class F> static Text errorOf(F attempt)
{
    try {
        attempt();
    } catch (const std::exception& error) {
        return error.what();
    }
    return "no error";
}

static const std::vector<std::array<int, 3>> kVersions{{4, 0, 0}, {5, 0, 0}, {6, 0, 0}, {7, 0, 0}, {8, 0, 0}, {8, 0, 1},
    {9, 0, 0}, {10, 0, 0}, {11, 0, 0}, {12, 0, 0}, {13, 0, 0}, {14, 0, 0}, {15, 2, 1}};

TEST(PackageFormat, TheSmallestPackagesHaveTheirBytes)
{
    PackageWriter writer;
    writer.setVersion(12, 0, 0);
    // The bytes stand here as literals because a round trip can't notice a change that the writer
    // and the reader make alike. Such a change would leave existing files unreadable.
    EXPECT_EQ(writer.write()->data,
        (std::vector<uint8_t>{10, 5, 5, 5, 10, 12, 0, 5, 0, 0, 0, 12, 0, 0, 0, 0, 0, 0, 0, 0, 0, 46, 0, 0, 0, 10, 0, 0,
            0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0}));
    writer.setVersion(4, 0, 0);
    EXPECT_EQ(writer.write()->data,
        (std::vector<uint8_t>{10, 5, 5, 5, 10, 12, 0, 5, 0, 0, 0, 4, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 46, 0,
            0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0}));
}

// Reading a package returns what was written. Older versions lack some of the fields.
TEST(PackageFormat, EveryVersionIsReadAsItWasWritten)
{
    for (auto [x, y, z] : kVersions) {
        // Names the version in a failure, since the checks are the same for all of them.
        SCOPED_TRACE(testing::Message() << x << "." << y << "." << z);
        PackageWriter writer;
        writer.setVersion(x, y, z);
        writer.name = "fish";
        writer.publishId = "p7";
        int coin = writer.add(exported<BitmapDataDefinition>("com.fish.Coin"));
        int bytes = writer.addBytes(make<Bytes>("picture"));
        auto atlas = atlasOf("main", {"image-1"}, bytes);
        atlas->ctexType = CtexType::ETC2;
        writer.add(atlas);
        auto place = placeObject(3, coin);
        place->instanceName = "icon";
        place->localizationKey = "title";
        place->alpha = 0.5;
        place->blendMode = "add";
        place->matrix = Matrix{2, 0.5, -0.5, 2, 10, -20};
        auto glow = make<RaraGlowFilter>();
        glow->color = 0xffcc00;
        place->filters = make<List<Ref<RaraPakFilter>>>(std::vector<Ref<RaraPakFilter>>{glow});
        // The command, the label and the placed coin come before the one showFrame, so all three
        // are expected in frame 0.
        auto clip = clipOf(
            {place, frameLabel("#Up"), frameCommand(make<DispatchEventCommand>("complete")), showFrame()}, "Clip");
        clip->isLocalized = true;
        clip->initialFrame = 2;
        auto sound = make<OrvixGetterFunction>();
        sound->name = "sound";
        // A text, a whole number, a fraction, a truth value and a null. The null counts as an
        // element too, so the size read back must be 5.
        sound->value = arrayOf("click", 1, 2.5, true, nullptr);
        clip->getters = make<List<Ref<OrvixGetterFunction>>>(std::vector{sound});
        writer.add(clip);

        auto pak = readWhole(writer);
        EXPECT_EQ(pak->pakInformation()->name, "fish");
        EXPECT_EQ(pak->pakInformation()->publishId, "p7");
        EXPECT_EQ(as<BinaryDataDefinition>(pak->getDefinition(bytes))->bytes()->text(), "picture");
        // An older file has no place for this field. What was written as ETC2 then comes back as
        // null, and reading must not fail because of it.
        EXPECT_EQ(pak->texturesAtlasDefinitions()->first()->ctexType, x >= 14 ? CtexType::ETC2.ref() : nullptr);
        auto read = as<RaraClipDefinition>(pak->getLinkageItem("Clip"));
        EXPECT_EQ(read->isLocalized, x >= 8);
        // Versions before 10 lose the 2 that was set above, and -1 says that no initial frame is
        // known. From version 8 to 9 a clip can therefore be localized without having one.
        EXPECT_EQ(read->initialFrame, x >= 10 ? 2 : -1);
        EXPECT_EQ(read->properties->get("sound").as<Array>()->size(), 5);
        EXPECT_EQ(read->getFrameNumberByLabel("#Up"), 0);
        auto frame = read->frames->first();
        EXPECT_EQ(as<DispatchEventCommand>(frame->commands->first())->eventName, "complete");
        auto layer = frame->layers->first();
        // The layer must point to the very object that the package holds under this id, not to an
        // equal one.
        EXPECT_EQ(layer->objectDefinition, pak->getDefinition(coin));
        EXPECT_EQ(layer->instanceName, "icon");
        EXPECT_EQ(layer->alpha, 0.5);
        EXPECT_EQ(layer->blendMode, "add");
        EXPECT_EQ(layer->matrix, (Matrix{2, 0.5, -0.5, 2, 10, -20}));
        EXPECT_EQ(layer->localizationKey, x >= 8 ? Text("title") : Text());
        EXPECT_EQ(bool(layer->filters), x >= 9);
    }
}

// Reading and writing use the same list of fields. So both must use the same number of bytes for each kind of record.
TEST(PackageFormat, EveryKindOfRecordCanBeWrittenAndRead)
{
    // Goes through the table itself, so a new kind of record is tested as soon as it has a
    // constant. The clip is left out here and is covered by the test of the versions above.
    for (auto tag : constantsOf<RaraPakTagId>()) {
        // Nodes of a script can't stand alone. ScriptLanguageTest writes them.
        if (!tag->clazz() || tag == RaraPakTagId::Tag_RaraClipDefinition || tag->id() >= 1001)
            continue;
        SCOPED_TRACE(tag->name().str());
        auto record = tag->newReader();
        EXPECT_EQ(record->getPakTagId(), tag);
        // These two kinds need some content before they can stand for a real record. The others
        // are written just as newReader makes them.
        if (auto atlas = as<TextureAtlasData>(record))
            atlas->xml = "<TextureAtlas/>";
        if (auto command = as<RaraClipFrameCommand>(record))
            command->command = make<NoOpCommand>();
        // Version 4 leaves out later fields and 14 has them, so both layouts of a record are
        // tried.
        for (int major : {4, 14}) {
            PackageOutput out(*make<RaraPakVersion>(major, 0, 0));
            out.record(record);
            auto stream = streamOf(out.bytes, major);
            EXPECT_EQ(stream->readStreamer()->getPakTagId(), tag);
            EXPECT_EQ(stream->bytesAvailable(), 0);
        }
    }
}

TEST(PackageFormat, TheTableOfRecordsIsComplete)
{
    // Gaps in the numbering and numbers outside it give null, not an error. Readers rely on this
    // to pass over kinds they don't know.
    for (int id : {57, 58, 59, 70, 79, 1032, 1036, 1038, 1064, 9999, -1})
        EXPECT_FALSE(RaraPakTagId::fromCode(id)) << id;
    // If two constants had the same id, one of them would get the other back and fail here.
    for (auto tag : constantsOf<RaraPakTagId>())
        EXPECT_EQ(RaraPakTagId::fromCode(tag->id()), tag);
    EXPECT_EQ(RaraPakTagId::Tag_SwitchingImage->id(), 78);
    EXPECT_EQ(RaraPakTagId::Tag_AssociationExpressionInteger->id(), 1063);
    // The text of a kind isn't simply its constant without "Tag_", so it is checked on its own.
    EXPECT_EQ(RaraPakTagId::Tag_AssociativeGetElement->toString(), "GetElement");
    EXPECT_TRUE(RaraPakTagId::Tag_RaraClipPlaceObject->singleton());
    EXPECT_FALSE(RaraPakTagId::Tag_RaraClipDefinition->singleton());
}

TEST(PackageFormat, RecordsOfUnknownKindArePassedOver)
{
    // Write two records: ten bytes of an unknown kind, and a rectangle that is two bytes longer than necessary.
    PackageOutput out(*make<RaraPakVersion>(5, 0, 0));
    // The number of records comes first and includes the unknown one.
    out.int32(2);
    out.int32(57);
    out.data(std::vector<uint8_t>(10));
    auto rectangle = make<RectangleDefinition>();
    rectangle->width = 1.5;
    size_t at = out.bytes.size();
    out.record(rectangle);
    // In version 5 a record begins with four bytes of id and four bytes of length, highest byte
    // first. So at + 7 is the lowest byte of the length. The two zero bytes added next fill the
    // length that is now claimed.
    out.bytes[at + 7] += 2;
    out.int16(0);
    auto stream = streamOf(out.bytes, 5);
    auto records = stream->readStreamers();
    // The unknown record leaves no null behind in the list.
    ASSERT_EQ(records->size(), 1);
    EXPECT_EQ(as<RectangleDefinition>(records->first())->width, 1.5);
    EXPECT_EQ(stream->bytesAvailable(), 0);
}

TEST(PackageFormat, ASharedRecordStandsInTheFileOnce)
{
    PackageWriter writer;
    // The same object must be used in all three places, since it is this object that gets shared.
    auto show = showFrame();
    writer.share(show);
    writer.add(clipOf({show, show, show}, "Clip"));
    EXPECT_EQ(as<RaraClipDefinition>(readWhole(writer)->getLinkageItem("Clip"))->frames->size(), 3);
    int shared = writer.write()->size();
    writer.setVersion(11, 0, 0);
    // Version 11 has no shared records, so the repeated step takes more room there.
    EXPECT_GT(writer.write()->size(), shared);
}

TEST(PackageFormat, TextsOfThePoolAreReadByTheirPlace)
{
    PackageOutput out(*make<RaraPakVersion>(12, 0, 0));
    Text first = "run", second = "main";
    RecordWriter writer(out);
    for (auto* text : {&first, &second, &first})
        writer("", fields::PoolText{*text});
    // Each text takes two bytes, whatever its length, because only its place in the pool is
    // written. The second "run" adds no new text.
    EXPECT_EQ(out.bytes.size(), 6u);
    auto stream = streamOf(out.bytes, 12);
    stream->setConstantPool(make<PakConstantPool>());
    // A bare stream has no package around it that would bring the texts, so they are handed over
    // in the order in which the writer collected them.
    stream->constantPool()->strings->append(List<Text>(out.texts));
    for (auto* text : {"run", "main", "run"})
        EXPECT_EQ(stream->readConstantString(), text);
}

TEST(PackageFormat, EachReadLevelStopsWhereItShould)
{
    PackageWriter writer;
    writer.addBytes(make<Bytes>("picture"));
    writer.add(make<RectangleDefinition>());
    for (auto [x, y, z] : kVersions) {
        writer.setVersion(x, y, z);
        // Writes the package anew for each call, so it has the version set last.
        auto read = [&](Ref<PakReadLevel> level) { return RaraPak::readPak(writer.write(), level); };
        EXPECT_FALSE(read(PakReadLevel::Version)->pakInformation());
        // Only version 4 brings definitions along at this level. At the next level the rectangle
        // must be missing in every version, which leaves the one binary definition.
        EXPECT_EQ(bool(read(PakReadLevel::PakInformation)->definitions()), x == 4);
        EXPECT_EQ(read(PakReadLevel::BinaryDataDefinitions)->definitions()->size(), 1);
        EXPECT_EQ(read(PakReadLevel::Full)->definitions()->size(), 2);
    }
}

TEST(PackageFormat, ACompressedPackageTellsWhereItsBytesAre)
{
    PackageWriter writer;
    writer.name = "fish";
    // Null is the answer both for a package that isn't compressed and for bytes that are no
    // package at all. Neither is an error.
    EXPECT_FALSE(RaraPak::checkCompressedPak(writer.write()));
    EXPECT_FALSE(RaraPak::checkCompressedPak(make<Bytes>("no package")));
    auto file = writer.writeCompressed();
    auto found = RaraPak::checkCompressedPak(file);
    // The compressed part reaches to the very end of the file.
    EXPECT_EQ(found->offset + found->compressedByteArrayLength, file->size());
    EXPECT_EQ(found->toString(), Text("RaraPakCompressionData{_offset=") + found->offset + ",_pakCompressionType=Zip}");
}

TEST(PackageFormat, ErrorsDescribeWhatIsWrongWithAFile)
{
    PackageWriter writer;
    writer.add(clipOf({placeObject(1, 7), showFrame()}, "Clip"));
    auto read = [](std::vector<uint8_t> bytes) {
        return errorOf([&] { RaraPak::readPak(make<Bytes>(std::move(bytes)), PakReadLevel::Full); });
    };
    auto good = writer.write()->data;
    auto magic = good, old = good, shortened = good;
    // Position 4 lies in the magic number. Positions 11 and 15 are the lowest bytes of the first
    // two version numbers, so 3 and 9 make version 3.9.0. Cutting three bytes off the end leaves
    // the last record shorter than its length says.
    magic[4] = 11;
    old[11] = 3;
    old[15] = 9;
    shortened.resize(good.size() - 3);
    EXPECT_EQ(read(magic), "RaraPak read failed - magic number violation");
    EXPECT_EQ(read({}), "RaraPak read failed - magic number violation");
    EXPECT_EQ(read(old), "PAK Version 3.9.0 is not supported (minimum is 4.0.0)");
    EXPECT_TRUE(read(shortened).startsWith("Could not read Definition Tag of id:28 (name='RaraClipDefinition')"))
        << read(shortened).view();
}

// Reads damaged or malicious data, which contain a wrong length or type.
TEST(PackageFormat, MaliciousDataLeadToAnError)
{
    auto failure = [](std::vector<uint8_t> bytes, auto read) {
        return errorOf([&] { read(*streamOf(std::move(bytes))); });
    };
    auto lists = [](RaraPakInputStream& in) { in.readStreamers(); };
    auto text = [](RaraPakInputStream& in) { in.readString(); };
    auto value = [](RaraPakInputStream& in) { in.readTypedObject(); };
    // The count is compared with the bytes that are left before anything is read, so a huge number
    // can't lead to a huge allocation.
    EXPECT_TRUE(failure({0x7f, 0xff, 0xff, 0xff}, lists).contains("can't fit into the remaining 0 bytes"));
    EXPECT_TRUE(failure({0xff, 0xff, 0xff, 0xff}, lists).contains("-1"));
    EXPECT_TRUE(failure({0xff, 0xff, 0xff, 0xff}, text).contains("can't read -1 bytes"));
    EXPECT_TRUE(failure({0, 0, 0, 9}, value).contains("Unknown typed value of: 9"));
    // Lists that contain each other, 100,000 levels deep.
    std::vector<uint8_t> nested;
    // Each level takes eight bytes: four that announce a list and four that give it one entry,
    // which is the next level. A reader that simply called itself for each of them would run out
    // of stack, so it must give up with an error first.
    for (int i = 0; i < 100000; ++i)
        nested.insert(nested.end(), {0, 0, 0, 5, 0, 0, 0, 1});
    EXPECT_TRUE(failure(nested, value).contains("nested too deep"));
}

TEST(PackageFormat, ARecordOfTheWrongKindFailsTheRead)
{
    auto sprite = make<ImageSpriteDefinition>();
    PackageOutput out(*make<RaraPakVersion>(14, 0, 0));
    out.record(sprite);
    // Write a command into its list, which may only contain images.
    PackageOutput command(*make<RaraPakVersion>(14, 0, 0));
    command.record(make<NoOpCommand>());
    // The empty list is the last thing in the sprite, so the last byte is the end of its count. In
    // version 14 a record begins with two bytes of id and four of length, which puts the lowest
    // byte of the length at position 5. It must grow by the size of the command, or the command
    // would lie outside the sprite.
    out.bytes.back() = 1;
    out.bytes[5] += uint8_t(command.bytes.size());
    out.bytes.insert(out.bytes.end(), command.bytes.begin(), command.bytes.end());
    Text error = errorOf([&] { streamOf(out.bytes)->readStreamer(); });
    EXPECT_TRUE(error.contains("Found a record 'Tag_NoOpCommand' instead of a ImagePlacement")) << error.view();

    // The first record of a package must be its information.
    PackageWriter writer;
    auto bytes = writer.write();
    // The position and the new value are both 21 by chance. The position is the lowest byte of the
    // first record's id, right after the version.
    bytes->data[21] = 21;
    EXPECT_NE(errorOf([&] { RaraPak::readPak(bytes, PakReadLevel::PakInformation); }), "no error");
}
