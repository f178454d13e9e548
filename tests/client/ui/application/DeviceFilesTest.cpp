/*
 * These tests cover the helpers with which the game reads and writes files on a device: the
 * settings that a user's file may override, a bag of values backed by a JSON file, readers of
 * lines and properties, and the tasks that write, move and copy files. Each test puts real files
 * into the temporary folder of the test, mostly through with(), and compares what the helpers
 * return or leave on the disk. The file tasks report their end through an Outcome.
 */
#include "tests/client/Assets.h"

#include "ui/application/FileBytesWriteTask.h"
#include "ui/application/FileNameUtils.h"
#include "ui/application/FileStreamWithLineReader.h"
#include "ui/application/Mobile.h"
#include "ui/application/MobileFileUtils.h"
#include "ui/application/MoveFileTask.h"

struct DeviceFiles : Assets {
    // The text is a std::string, so it may contain zero bytes, which the test of the mixed stream
    // needs.
    Ref<File> with(const char* name, const std::string& text)
    {
        folder->resolve(name)->writeText(text);
        return folder->resolve(name);
    }
};

TEST_F(DeviceFiles, AFileOfTheUserCanOnlyChangeSomeSettings)
{
    // The value of enabled goes into the JSON without quotes, so that a case can pass a boolean, a
    // number, a string or null. The result lists version, address and environment.
    auto launched = [&](const char* environment, const char* enabled) {
        with("application/assets/host-vars.json",
            std::string("{\"environment\":\"") + environment + "\",\"version\":\"1\",\"orvixRPC_address\":\"ours\"}");
        with("documents/host-vars-override.json",
            std::string("{\"override_enabled\":") + enabled
                + ",\"version\":\"2\",\"orvixRPC_address\":\"theirs\",\"environment\":\"Dev\",\"facebook_token\":"
                  "\"abc\"}");
        auto values = Mobile::getHostVarsObject();
        std::string text;
        for (Text name : {"version", "orvixRPC_address", "environment"})
            text += values->get(name).toText().str() + " ";
        return text;
    };
    // In Production, the user's file changes the version but neither the address nor the
    // environment. Staging accepts all three, and there the number 1 switches the overrides on as
    // true does.
    EXPECT_EQ(launched("Production", "true"), "2 ours Production ");
    EXPECT_EQ(launched("Staging", "1"), "2 theirs Dev ");
    for (auto off : {"false", "\"true\"", "null"})
        EXPECT_EQ(launched("Dev", off), "1 ours Dev ") << off;
    // The names and values of overrides are logged, but the value of the token must not appear.
    EXPECT_EQ(log->lines.find("abc"), std::string::npos);
    EXPECT_NE(log->lines.find("Overriding 'version' with: 2"), std::string::npos);

    // A damaged override file stops the start with an error instead of being ignored.
    with("documents/host-vars-override.json", "{");
    EXPECT_THROW(Mobile::getHostVarsObject(), Error);
}

TEST_F(DeviceFiles, ABagKeepsItsValuesInItsFile)
{
    auto file = folder->resolve("configuration.json");
    auto bag = make<PropertyBag>(file);
    bag->put("url0", "a");
    bag->put("url1", 3.9);
    bag->put("url3", "false");
    bag->put("none", nullptr);
    // A second bag on the same file shows that the values were written and not just remembered.
    bag = make<PropertyBag>(file);
    // The values are counted from url0 up to the first gap. Since url2 is missing, url3 isn't
    // included.
    EXPECT_EQ(bag->getValues("url")->size(), 2);
    // The fraction of 3.9 is cut off and not rounded. Below, the text "false" counts as true
    // because it is a text that isn't empty.
    EXPECT_EQ(bag->getInt("url1"), 3);
    EXPECT_TRUE(bag->getBoolean("url3"));
    // A stored null is a value, so the default "x" isn't used. The default applies to names that
    // are missing, as in the next line.
    EXPECT_TRUE(bag->getString("none", "x").isNull());
    EXPECT_EQ(bag->getNumber("missing", 7), 7);
    EXPECT_THROW(make<PropertyBag>(folder->resolve("missing.json"), false), Error);
    EXPECT_THROW(make<PropertyBag>(with("bad.json", "{\"a\":")), Error);
}

TEST_F(DeviceFiles, LinesAreReadPieceByPiece)
{
    // After 511 characters, \r is byte 512 and \n is byte 513. A reader that takes 512 bytes at a
    // time gets them in different pieces and must not count an additional empty line.
    std::string longLine(511, 'x');
    auto file = with("lines.txt", longLine + "\r\nb\xC3\xA9\n\nlast");
    auto lines = MobileFileUtils::readFileLines(file);
    ASSERT_EQ(lines->size(), 4);
    EXPECT_EQ(lines[0].str(), longLine) << "the end of the line is in two pieces";
    EXPECT_EQ(lines[1].length(), 3) << "each byte is read as one character";
    EXPECT_EQ(lines[3], "last");
    // The lines have the indexes 0 to 3, so 4 is past the end and yields the default, as a missing
    // file does.
    EXPECT_EQ(MobileFileUtils::readFileLine(file->nativePath(), 4, "none"), "none");
    EXPECT_EQ(MobileFileUtils::readFileLine("/nowhere", 0, "none"), "none");

    // The length 12 is given because the text contains zeros. Three bytes form the first line, the
    // next four are 0, 0, 1, 2, which make 1 * 256 + 2 = 258, and five remain for "café", whose
    // last letter takes two bytes.
    auto stream = make<FileStreamWithLineReader>(with("mixed", std::string("a\r\n\0\0\1\2caf\xC3\xA9", 12)));
    EXPECT_EQ(stream->readLine("utf-8"), "a");
    EXPECT_EQ(stream->position(), 3);
    EXPECT_EQ(stream->readInt(), 258);
    EXPECT_EQ(stream->bytesAvailable(), 5);
    EXPECT_EQ(stream->readUTFBytes(5), "café");
    EXPECT_THROW(stream->readByte(), Error);

    // The first equals sign separates name and value, a backslash at the end continues the value
    // on the next line, and a name without a value still counts as the third property.
    auto properties = MobileFileUtils::readProperties(with("a.properties", "# no\n a = 1 = 2 \n\nb=x\\\n  y\nc"));
    EXPECT_EQ(properties->get("a"), "1 = 2");
    EXPECT_EQ(properties->get("b"), "x\ny");
    EXPECT_EQ(properties->size(), 3);
    EXPECT_EQ(FileNameUtils::removeSlashesFromEnd(" /a/b// "), "/a/b");
    EXPECT_EQ(FileNameUtils::removeExtension("a.b.c"), "a.b");
}

TEST_F(DeviceFiles, ADestroyedWriteReleasesItsFile)
{
    std::vector<Ref<FileBytesWriteTask>> writes;
    std::vector<Ref<Outcome>> heard;
    for (int i = 0; i < 10; ++i) {
        auto file = folder->resolve("write" + Text::of(i));
        // The last argument is the offset of the first byte to write, so the tenth file receives
        // just "9".
        writes.push_back(make<FileBytesWriteTask>(file, make<Bytes>("0123456789"), i));
        heard.push_back(make<Outcome>(writes.back()));
        writes.back()->execute();
    }
    // These writes may be in progress. Destroying them must neither report a completion nor
    // disturb the one that is left.
    for (int i = 0; i < 9; ++i)
        writes[size_t(i)]->destroy();
    EXPECT_TRUE(waitUntil([&] { return heard[9]->ended(); }));
    EXPECT_EQ(folder->resolve("write9")->readText(), "9");
    EXPECT_EQ(heard[0]->completed + heard[8]->completed, 0);

    auto tooFar = run(make<FileBytesWriteTask>(folder->resolve("a"), make<Bytes>("a"), 2));
    EXPECT_TRUE(tooFar->failure.contains("offset 2")) << tooFar->failure.orEmpty();
    auto kept = make<Bytes>("abc");
    // write9 is a file, so nothing can be created inside it. The failed write must leave the
    // caller's bytes as they were.
    auto blocked = run(make<FileBytesWriteTask>(folder->resolve("write9/a"), kept, 0, true, false));
    EXPECT_FALSE(blocked->failure.isNull());
    EXPECT_EQ(kept->text(), "abc");

    // Moving replaces a target that exists already.
    EXPECT_EQ(run(make<MoveFileTask>(folder->resolve("write9"), with("target", "old")))->completed, 1);
    EXPECT_EQ(folder->resolve("target")->readText(), "9");
    EXPECT_TRUE(
        run(make<CopyFileTask>(folder->resolve("none"), folder->resolve("target")))->failure.startsWith("Can't copy "));
}
