/*
 * Checks that stored values survive on disk, through closing, damaged or unreadable files and a
 * killed process. After close() the store reads its files again at the next access, so the tests
 * close it wherever they want to see the disk and not the memory. Changes go to two files in turn,
 * which leaves the state before the last write in the other one. Each test gets an empty folder of
 * its own process.
 */
#include "platform/store/LocalStore.h"
#include "platform/data/StandardJson.h"
#include "platform/files/Directories.h"
#include "platform/files/File.h"
#include "platform/log/Log.h"
#include "tests/Test.h"

#include <csignal>
#include <filesystem>
#include <sys/wait.h>
#include <unistd.h>

struct LocalStores : testing::Test {
    std::string folder = testing::TempDir() + "store" + std::to_string(::getpid());
    Ref<LocalStore> store;

    void SetUp() override
    {
        std::filesystem::remove_all(folder);
        auto directories = make<Directories>();
        directories->storage = folder;
        Directories::install(directories);
        LogSetup::replace(LogLevel::Off, {});
        store = LocalStore::open("Orvanta");
        // Every test thus begins with a closed store, which must open itself again when used.
        store->close();
    }
    void TearDown() override
    {
        std::filesystem::remove_all(folder);
        Directories::install(nullptr);
    }
    // The order of the paths is unspecified, so callers can't tell from it which file is newer.
    std::vector<std::filesystem::path> files() const
    {
        std::vector<std::filesystem::path> files;
        for (auto& entry : std::filesystem::directory_iterator(folder + "/store"))
            files.push_back(entry.path());
        return files;
    }
};

TEST_F(LocalStores, ValuesKeepTheirTypes)
{
    auto record = make<Record>();
    record->set("list", arrayOf(1, "two", false, nullptr));
    struct {
        const char* key;
        Value value;
        const char* read;
    } cases[] = {
        {"USER_ID", -1, "-1"},
        {"volume", 0.25, "0.25"},
        {"language", "Ελληνικά", "\"Ελληνικά\""},
        {"muted", false, "false"},
        {"empty", "", "\"\""},
        {"nested", record, R"({"list":[1,"two",false,null]})"},
        {"digits", "5", "\"5\""},
    };
    for (auto& [key, value, read] : cases)
        store->set(key, value);
    // JSON has no NaN, so this value is checked by its type alone and not in the table.
    store->set("notSet", NaN);
    // The store must have taken the content in set(); changing the record later must not reach it.
    record->clear();
    store->close();
    for (auto& [key, value, read] : cases)
        EXPECT_EQ(StandardJson::write(store->get(key)), read);
    EXPECT_TRUE(store->get("notSet").isNumber());

    store->set("muted", nullptr);
    EXPECT_FALSE(store->has("muted"));
    EXPECT_TRUE(store->get("muted").isNull());
    // A value that can't be stored is refused, and the earlier one stays.
    EXPECT_THROW(store->set("volume", make<Context>()), TypeError);
    EXPECT_EQ(store->get("volume"), 0.25);
}

TEST_F(LocalStores, AreSeparateIfTheirNameOrPathDiffers)
{
    store->set("a", 1);
    EXPECT_EQ(LocalStore::open("Orvanta"), store);
    // One name differs just in case, the other store just in its path. Both must be new stores,
    // and their 2 must not replace the 1 of the first.
    for (auto other : {LocalStore::open("orvanta"), LocalStore::open("Orvanta", "/x/../../")}) {
        EXPECT_FALSE(other->has("a"));
        other->set("a", 2);
    }
    store->close();
    EXPECT_EQ(store->get("a"), 1);
    store->clear();
    store->close();
    EXPECT_EQ(store->keys()->size(), 0);
}

TEST_F(LocalStores, ADamagedFileDoesNotLoseEarlierValues)
{
    // The newest file is cut to nothing, to a part, and to almost its full length, where the
    // damage is hardest to notice.
    for (double left : {0., 0.3, 0.99}) {
        store->clear();
        store->set("first", 1);
        store->set("second", 2);
        store->set("third", 3);
        // Each set() added a value, so the largest file is the newest. It alone has "third"; the
        // other still holds "first" and "second".
        auto newest = files()[0];
        for (auto& file : files())
            if (std::filesystem::file_size(file) > std::filesystem::file_size(newest))
                newest = file;
        std::filesystem::resize_file(newest, uintmax_t(double(std::filesystem::file_size(newest)) * left));
        store->close();
        EXPECT_EQ(store->get("first"), 1);
        EXPECT_EQ(store->get("second"), 2);
        EXPECT_FALSE(store->has("third"));
        // Writing after the recovery must work too, without losing what was recovered.
        store->set("third", 4);
        store->close();
        EXPECT_EQ(store->get("third"), 4);
        EXPECT_EQ(store->get("first"), 1);
    }
}

TEST_F(LocalStores, UsesTheOtherFileWhenOneCantBeRead)
{
    store->set("volume", 1);
    store->set("volume", 2);
    // A file can't be read if there is a folder in its place.
    auto replaceByFolder = [](const std::filesystem::path& file) {
        std::filesystem::remove(file);
        std::filesystem::create_directory(file);
    };
    auto both = files();
    ASSERT_EQ(both.size(), 2u);
    replaceByFolder(both[0]);
    store->close();
    // Either file may be the one replaced: the value is 2 if the newer file is left and 1 if the
    // older is.
    EXPECT_GE(store->get("volume").toInt(), 1);

    replaceByFolder(both[1]);
    store->close();
    EXPECT_THROW(store->get("volume"), Error) << "an empty store would overwrite the values";
}

TEST_F(LocalStores, AKilledProcessHasKeptEveryWriteThatReturned)
{
    store->set("earlier", "kept");
    // Each run lets the child write a different number of times, at least 20 to 24, before it is
    // killed.
    for (int run = 0; run < 5; ++run) {
        int written[2];
        ASSERT_EQ(::pipe(written), 0);
        pid_t child = ::fork();
        if (child == 0) {
            for (int i = 1;; ++i) {
                store->set("count", i);
                // The number is sent only after set() has returned, so each number the parent
                // reads must be in the files.
                if (::write(written[1], &i, sizeof i) < 0)
                    ::_exit(1);
            }
        }
        ::close(written[1]);
        int last = 0;
        for (int i = 0; i < 20 + run; ++i)
            ASSERT_EQ(::read(written[0], &last, sizeof last), ssize_t(sizeof last));
        ::kill(child, SIGKILL);
        ::waitpid(child, nullptr, 0);
        // Read what the process had reported before it was killed.
        while (::read(written[0], &last, sizeof last) == sizeof last) {}
        ::close(written[0]);

        // The parent's store knows nothing of the child's writes until it reads the files again.
        // The count can exceed the last number, if the child was killed between set() and its
        // report.
        store->close();
        EXPECT_GE(store->get("count").toInt(), last);
        EXPECT_EQ(store->get("earlier"), "kept");
        EXPECT_EQ(store->keys()->size(), 2);
    }
}

TEST_F(LocalStores, AnUnchangedValueIsNotWrittenAgain)
{
    store->set("bet", 200);
    // 200 and 200.0 are the same number, and removing a missing key changes nothing, so neither
    // may write.
    store->set("bet", 200.0);
    store->remove("never there");
    EXPECT_EQ(files().size(), 1u) << "a second write would have created the second file";

    // Nothing can be written if there is a file in the place of the folder.
    std::filesystem::remove_all(folder + "/store");
    make<File>(folder + "/store")->write(make<Bytes>(""));
    EXPECT_THROW(store->set("bet", 500), Error);
    std::filesystem::remove(folder + "/store");
    // The failed set() must not have left 500 in memory as if stored. Otherwise this call would
    // count as unchanged and write nothing, and the value would be gone after close().
    store->set("bet", 500);
    store->close();
    EXPECT_EQ(store->get("bet"), Value(500));
}
