/*
 * Tests files and folders on the real file system: names, contents, moving, copying, background
 * work, streams and access rights. Each test works in a temporary folder of its own, which is
 * removed afterwards. Several tests fork a process that writes at the same time or is killed,
 * because a reader must never find half a file. Such a child has to end by a signal, _exit() or
 * endProcess(); if it returned from the test, it would go on as a second test run and remove the
 * folder.
 */
#include "platform/files/FileStream.h"

#include "platform/clock/manual/ManualClock.h"
#include "platform/files/Directories.h"
#include "platform/worker/Worker.h"
#include "tests/Test.h"
#include "tests/platform/Await.h"

#include <csignal>
#include <filesystem>
#include <pwd.h>
#include <sys/wait.h>
#include <unistd.h>

struct Files : testing::Test {
    Ref<ManualClock> clock = ManualClock::install();
    // mkdtemp() replaces the X's within this string, so `path` holds the real name as soon as
    // `folder` is made. This needs `path` to be declared before `folder`.
    std::string path = (std::filesystem::temp_directory_path() / "files-test-XXXXXX").string();
    Ref<File> folder = make<File>(mkdtemp(path.data()));

    void TearDown() override { folder->remove(); }

    Ref<File> at(const char* name) { return folder->resolve(name); }
    Ref<File> with(const char* name, const char* text)
    {
        at(name)->writeText(text);
        return at(name);
    }
    std::string names()
    {
        std::string names;
        for (auto file : folder->list())
            names += file->name().str() + " ";
        return names;
    }
};

TEST_F(Files, NamesFromOutsideStayInsideTheirFolder)
{
    // Two dots are only refused as a whole step of the path, so "a..b/..c" is fine, and a colon
    // only matters after a single letter, unlike in "localhost:80/a".
    for (auto name : {"a.txt", "gpu/core/lobby.starpak", "a..b/..c", ".", "", "localhost:80/a"})
        EXPECT_TRUE(File::staysInside(name)) << name;
    // A step upwards is refused even if the path would end in the folder itself, as "a/.." does.
    // Backslashes separate steps on this system too, and "c:a" counts as a path on a drive.
    for (auto name : {"..", "../a", "a/../../b", "a/..", "a\\..\\b", "/etc/passwd", "\\\\server\\a", "c:\\a", "c:a"})
        EXPECT_FALSE(File::staysInside(name)) << name;
    // The length is given because a C string would end at the zero byte: 5 characters, the zero
    // and 4 more make 10.
    EXPECT_FALSE(File::staysInside(std::string_view("a.png\0.txt", 10)));
    EXPECT_THROW(folder->resolve("../a"), Error);
    EXPECT_EQ(make<File>(path + "/")->resolve("a/b")->nativePath().view(), path + "/a/b");
}

TEST_F(Files, ContainWhatWasWritten)
{
    // The folders "logs" and "run" don't exist yet; writing creates them.
    auto file = with("logs/run/a.txt", "Grüße");
    file->appendText("!");
    EXPECT_EQ(file->readText(), "Grüße!");
    // The size is in bytes: four letters of one byte and "ü" and "ß" with two each, 4 + 4 = 8.
    EXPECT_EQ(file->size(), 8);
    file->writeText("b");
    EXPECT_EQ(file->read()->text(), "b");
    // The first three bytes are the UTF-8 byte order mark, which readText() leaves out.
    at("mark.txt")->writeText("\xEF\xBB\xBFtext");
    EXPECT_EQ(at("mark.txt")->readText(), "text");
    EXPECT_EQ(names(), "logs mark.txt ");
    EXPECT_TRUE(at("logs")->isDirectory());
    EXPECT_THROW(at("logs")->read(), Error);
    EXPECT_EQ(file->parent()->name(), "run");

    at("logs")->remove();
    // Removing what is already gone is no error.
    at("logs")->remove();
    EXPECT_FALSE(file->exists());
    try {
        file->read();
        FAIL();
    } catch (const Error& error) {
        EXPECT_TRUE(error.message().contains("logs/run/a.txt can't be read: No such file")) << error.what();
    }
}

TEST_F(Files, AnInterruptedWriteLeavesTheOldContent)
{
    auto file = with("a.txt", "old");
    pid_t writer = fork();
    if (writer == 0) {
        // The child never leaves this loop. Only the signal below ends it, probably in the middle
        // of a write.
        for (auto bytes = make<Bytes>(std::vector<uint8_t>(10'000'000, 'n'));;)
            file->write(bytes);
    }
    // "old" has 3 bytes. Another size means that the first write of the child has taken effect.
    while (file->size() == 3)
        usleep(1000);
    for (int i = 0; i < 20; ++i)
        EXPECT_EQ(file->size(), 10'000'000) << "a reader never sees a part";
    kill(writer, SIGKILL);
    waitpid(writer, nullptr, 0);
    EXPECT_EQ(file->size(), 10'000'000);
    EXPECT_EQ(names(), "a.txt ");

    // A file must not take the place of a folder, or the content of the folder would be lost.
    at("folder/b")->createDirectory();
    EXPECT_THROW(at("folder")->writeText("text"), Error);
    EXPECT_TRUE(at("folder/b")->isDirectory());
    EXPECT_EQ(names(), "a.txt folder ");
}

TEST_F(Files, MoveAndCopyLoseNothing)
{
    auto a = with("a.txt", "a"), b = with("b.txt", "b");
    EXPECT_THROW(a->moveTo(b), Error);
    EXPECT_THROW(a->copyTo(b), Error);
    EXPECT_EQ(b->readText(), "b");
    a->copyTo(b, true);
    // Moving a file onto itself with overwriting allowed must not delete it as the old target. The
    // next line still needs it.
    a->moveTo(a, true);
    a->moveTo(at("new/c.txt"));
    EXPECT_EQ(b->readText() + at("new/c.txt")->readText(), "aa");
    EXPECT_FALSE(a->exists());

    with("old/d.txt", "d");
    // The copy replaces the old folder and isn't merged with it: c.txt arrives and d.txt is gone.
    at("new")->copyTo(at("old"), true);
    EXPECT_EQ(at("old/c.txt")->readText(), "a");
    EXPECT_FALSE(at("old/d.txt")->exists());
    // A folder can't be copied into itself, a file can't replace the folder it lies in, and a
    // missing file can't replace anything. Each has to be refused before the target is deleted,
    // which the last checks show.
    EXPECT_THROW(at("new")->copyTo(at("new/inner"), true), Error);
    EXPECT_THROW(at("new/c.txt")->moveTo(at("new"), true), Error);
    EXPECT_THROW(at("none")->moveTo(at("new"), true), Error);
    EXPECT_EQ(at("new/c.txt")->readText(), "a");
    EXPECT_EQ(names(), "b.txt new old ");
}

TEST_F(Files, AreReadAndWrittenInTheBackground)
{
    // Counts the completed tasks and keeps the last failure, so that one object can listen to
    // several tasks.
    struct Heard : Object {
        void done() { ++completed; }
        void fail(Text text) { failure = text; }
        void listenTo(Ref<FileWork> work)
        {
            work->completed->add(this, &Heard::done);
            work->failed->add(this, &Heard::fail);
        }
        int completed = 0;
        Text failure;
    };
    auto heard = make<Heard>();
    auto bytes = make<Bytes>("0123456789");
    // The write starts at byte 4, so six of the ten bytes reach the file. Clearing the bytes right
    // after the call must not change what is written.
    heard->listenTo(at("cache/a.bin")->writeLater(bytes, 4));
    bytes->clear();
    auto cut = at("cache/b.bin")->writeLater(make<Bytes>("b"));
    heard->listenTo(cut);
    cut->close();
    auto read = at("cache/a.bin")->readLater();
    heard->listenTo(read);
    EXPECT_EQ(heard->completed, 0);
    // Two of the three tasks report: the first write and the read. The closed one stays silent,
    // though its file is written.
    EXPECT_TRUE(waitUntil([&] { return heard->completed == 2; }));
    EXPECT_EQ(read->bytes->text(), "456789");
    EXPECT_EQ(at("cache/b.bin")->readText(), "b") << "a write is completed even if its task was closed";

    heard->listenTo(at("none")->moveLater(at("cache/a.bin"), true));
    EXPECT_TRUE(waitUntil([&] { return !heard->failure.isNull(); }));
    EXPECT_TRUE(heard->failure.contains("none can't be moved: No such file")) << heard->failure.chars();
    heard->listenTo(at("cache")->copyLater(at("copy")));
    // The failed move hasn't been counted, so the copy is the third.
    EXPECT_TRUE(waitUntil([&] { return heard->completed == 3; }));
    EXPECT_EQ(at("copy/a.bin")->size(), 6);
}

TEST_F(Files, SeveralProcessesCanWriteTheSameFile)
{
    // Several processes write to the same file. Each of them writes a letter of its own.
    std::vector<pid_t> writers;
    for (char letter : {'a', 'b', 'c'}) {
        writers.push_back(fork());
        if (writers.back() == 0) {
            bool failed = false;
            for (int i = 0; i < 100; ++i)
                try {
                    at("shared")->write(make<Bytes>(std::vector<uint8_t>(100'000, uint8_t(letter))));
                    // The other processes are writing meanwhile. Removing one of their unfinished
                    // files would make their write fail.
                    folder->removeUnfinished();
                } catch (const Error&) {
                    failed = true;
                }
            // Leaves at once, without TearDown(), which would remove the folder under the other
            // writers. The status tells the parent whether a write failed.
            _exit(failed);
        }
    }
    for (pid_t writer : writers) {
        int failed = 0;
        waitpid(writer, &failed, 0);
        EXPECT_EQ(failed, 0);
    }
    Text content = at("shared")->readText();
    // Whichever writer was last, the file must hold its letter 100,000 times, with no mixture and
    // no missing part.
    EXPECT_EQ(content.view(), std::string(100'000, content.view()[0]));

    // A process that was killed has left an unfinished file.
    Text unfinished = at("shared")->aside(1)->name().replace(Text::of(getpid()), Text::of(writers[0]));
    with(unfinished.chars(), "half");
    with("shared.unfinished0", "of an earlier version");
    folder->removeUnfinished();
    // Counts the entries of the directory itself, without File::list(). Only "shared" may remain.
    EXPECT_EQ(std::distance(std::filesystem::directory_iterator(path), {}), 1);
}

TEST_F(Files, AreWrittenWhileUnfinishedOnesAreRemoved)
{
    for (int i = 0; i < 50; ++i) {
        at("busy")->writeLater(make<Bytes>(Text::of(i).view()));
        // The write runs in the background of this same process, so its unfinished file can exist
        // during any of these calls and must be spared.
        for (int times = 0; times < 50; ++times)
            folder->removeUnfinished();
        Worker::finish();
        ASSERT_EQ(at("busy")->readText(), Text::of(i));
    }
    // An earlier process, which had the same id, has left this file.
    auto left = at("busy")->aside(1);
    left->writeText("half");
    // The file bears the id of this process, which is alive, so only its age can show that it was
    // left behind.
    auto yesterday = std::filesystem::file_time_type::clock::now() - std::chrono::days(1);
    std::filesystem::last_write_time(left->nativePath().str(), yesterday);
    folder->removeUnfinished();
    EXPECT_FALSE(left->exists());
}

TEST_F(Files, AreStillWrittenWhenTheProcessEnds)
{
    // fork() doesn't copy other threads, so wait until they have finished.
    Worker::finish();
    pid_t other = fork();
    if (other == 0) {
        // Keeps the worker busy for 0.2 seconds, so that the write is still waiting when the
        // process is told to end.
        Worker::run([] { usleep(200'000); }, {});
        at("late")->writeLater(make<Bytes>("all of it"));
        Worker::endProcess(3);
    }
    int ended = 0;
    waitpid(other, &ended, 0);
    // The write must be finished first, and the status still has to reach the parent.
    EXPECT_EQ(WEXITSTATUS(ended), 3);
    EXPECT_EQ(at("late")->readText(), "all of it");
}

TEST_F(Files, AreReservedByOneProcess)
{
    EXPECT_TRUE(at("a/running")->reserve());
    pid_t other = fork();
    // The child returns the answer as its status, so 0 means that it was refused while the parent
    // holds the reservation.
    if (other == 0)
        _exit(at("a/running")->reserve());
    int reserved = 0;
    waitpid(other, &reserved, 0);
    EXPECT_EQ(reserved, 0);
}

TEST_F(Files, AFolderCanBeDeletedWhileSomethingIsWrittenThere)
{
    for (int i = 0; i < 200; ++i) {
        // Three names take turns, so a write may be creating the folder or a file in it just as it
        // is removed. The write itself may fail; only remove() must not throw.
        auto work = folder->resolve("busy/" + Text::of(i % 3))->writeLater(make<Bytes>("a"));
        EXPECT_NO_THROW(folder->resolve("busy")->remove()) << i;
    }
}

TEST_F(Files, AStreamReadsPieceByPiece)
{
    auto stream = make<FileStream>(with("a.txt", "0123456789"));
    EXPECT_EQ(stream->read(4)->text(), "0123");
    // One step back from 4 leaves the position at 3, and 10 - 3 = 7 bytes remain.
    stream->setPosition(stream->position() - 1);
    EXPECT_EQ(stream->bytesAvailable(), 7);
    // Asking for more than is left returns the rest, and at the end nothing. Neither is an error,
    // unlike reading after close().
    EXPECT_EQ(stream->read(100)->text(), "3456789");
    EXPECT_EQ(stream->read(1)->size(), 0);
    stream->close();
    stream->close();
    EXPECT_THROW(stream->read(1), Error);
    EXPECT_THROW(make<FileStream>(at("none")), Error);
}

TEST_F(Files, TheApplicationsOwnAreKnownByTheirUrl)
{
    Directories::install(Directories::ofDesktop("game"));
    unsetenv("HOME");
    // Without HOME, the user's folder is taken from the system's user database.
    EXPECT_EQ(Directories::ofDesktop("game")->user.view(), getpwuid(getuid())->pw_dir);
    EXPECT_TRUE(Directories::the().storage.endsWith("/game"));
    EXPECT_TRUE(File::application()->exists());
    // Files below this folder now belong to the application and get an "app:" address, in which
    // the space stays as it is. Others get a "file:" address.
    Directories::the().application = path;
    EXPECT_EQ(at("assets/a b.png")->url(), "app:/assets/a b.png");
    EXPECT_EQ(make<File>("/tmp/a")->url(), "file:///tmp/a");
    // The directories are shared, so later tests would otherwise keep those of this one.
    Directories::install(nullptr);
}

TEST_F(Files, AreOnlyReadableForThisUser)
{
    using std::filesystem::perms;
    with("a/b/written", "id");
    at("a/c/appended")->appendText("id");
    at("d/e")->createDirectory();
    at("older")->createDirectory();
    // This folder exists already and is open to everybody. Asking for the directories of "older"
    // has to take these rights away, since XDG_DATA_HOME makes it the application's storage.
    std::filesystem::permissions(path + "/older", perms::all);
    setenv("XDG_DATA_HOME", path.c_str(), 1);
    Directories::ofDesktop("older");
    for (auto* name : {"a", "a/b", "a/b/written", "a/c/appended", "d", "d/e", "older"}) {
        auto rights = std::filesystem::status(at(name)->nativePath().str()).permissions();
        // Only the rights of the group and of others are compared; those of the owner don't matter
        // here.
        EXPECT_EQ(rights & (perms::group_all | perms::others_all), perms::none) << name;
    }
}
