// Starts the game and the sample server as a player does, but without a screen.

#include "platform/display/Bitmap.h"
#include "platform/files/File.h"
#include "tests/Test.h"

#include <httplib.h>
#include <nlohmann/json.hpp>

#include <filesystem>
#include <sys/wait.h>
#include <unistd.h>

// Runs the client and a server as real processes, with their home folders in a temporary folder.
// The output of a program goes to a file named after it, and the tests learn from these files, the
// exit status and the picture what has happened.
struct PlayTest : testing::Test {
    std::filesystem::path folder, build = std::filesystem::read_symlink("/proc/self/exe").parent_path();
    // Zero means that no server was started, so there is nothing to stop.
    pid_t server = 0;

    void SetUp() override
    {
        // mkdtemp writes the chosen name over the X letters, so it needs a string that can be
        // changed.
        std::string path = (std::filesystem::temp_directory_path() / "play-test-XXXXXX").string();
        folder = mkdtemp(path.data());
    }
    void TearDown() override
    {
        if (server) {
            kill(server, SIGTERM);
            // The server must have ended before its folder is removed, or it could still write
            // there.
            waitpid(server, nullptr, 0);
        }
        std::filesystem::remove_all(folder);
    }
    // Starts a program. Its output goes to the pipe, or else to a file with the program's name.
    pid_t run(const std::string& program, std::vector<std::string> arguments, int pipe = -1)
    {
        pid_t child = fork();
        if (child)
            return child;
        // Runs in the child only, so the test program keeps its own folders.
        for (auto* name : {"HOME", "XDG_DATA_HOME", "XDG_CACHE_HOME", "XDG_DOCUMENTS_DIR"})
            setenv(name, folder.c_str(), 1);
        // An absolute program path replaces the build folder here, which is how a server from
        // another folder can be started.
        std::string path = build / program;
        // The file is emptied for each run, so told() returns only the output of the latest one.
        int out = pipe >= 0
            ? pipe
            : open((folder / std::filesystem::path(path).filename()).c_str(), O_CREAT | O_WRONLY | O_TRUNC, 0600);
        dup2(out, 1);
        dup2(out, 2);
        // The pointers lead into strings that live until execv, and the list must end with a null.
        std::vector<char*> all{path.data()};
        for (auto& argument : arguments)
            all.push_back(argument.data());
        all.push_back(nullptr);
        execv(path.c_str(), all.data());
        // Reached only if execv fails. A normal exit would run the test program's own cleanup in
        // the child as well.
        _exit(127);
    }
    // Returns the address of the server, which prints it first.
    std::string startServer(const std::string& program, std::vector<std::string> arguments)
    {
        server = run(program, arguments);
        std::string name = std::filesystem::path(program).filename();
        // Waits up to 6000 * 10 ms, one minute, for a complete line, so that a half-written
        // address isn't taken.
        for (int i = 0; i < 6000 && told(name).find('\n') == std::string::npos; ++i)
            usleep(10000);
        return told(name).substr(0, told(name).find('\n'));
    }
    // If the game doesn't reach the lobby in the first time limit, because the machine is busy, a longer one follows.
    void expectThatTheClientReachesTheLobby(const std::string& address)
    {
        // The client ends by itself after the given seconds. A crash fails at once, while a
        // missing lobby gets the second, longer try.
        for (const char* seconds : {"6", "40"}) {
            int ended = 0;
            pid_t client = run("client",
                {"--server", address, "--size", "640x360", "--picture", folder / "picture.png", "--after", seconds});
            waitpid(client, &ended, 0);
            ASSERT_EQ(ended, 0) << lastTold("client");
            if (told("client").find("Init Lobby - Completed") != std::string::npos)
                return;
        }
        FAIL() << lastTold("client");
    }
    // Returns the number of files that the client has written, including unfinished ones.
    int files() const
    {
        int count = 0;
        // The client creates and removes files meanwhile. With an error code, a missing folder or
        // a vanished entry ends the count instead of throwing.
        std::error_code gone;
        for (std::filesystem::recursive_directory_iterator at(folder / "orvanta", gone), end; at != end;
            at.increment(gone))
            ++count;
        return count;
    }
    void killWithTheNextFile(pid_t client) const
    {
        int before = files();
        for (; files() <= before; usleep(200))
            if (waitpid(client, nullptr, WNOHANG) != 0)
                return;
        // This signal can't be caught, so the client gets no chance to finish its file or clean
        // up.
        kill(client, SIGKILL);
        waitpid(client, nullptr, 0);
    }
    std::string lastTold(const std::string& program)
    {
        std::string all = told(program);
        // Keeps the last 2000 bytes. The smaller of the two sizes prevents a start below zero for
        // short output.
        return all.substr(all.size() - std::min<size_t>(all.size(), 2000));
    }
    std::string told(const std::string& program)
    {
        std::ifstream file(folder / program);
        return {std::istreambuf_iterator<char>(file), {}};
    }
};

TEST_F(PlayTest, StartsAgainAfterItWasKilled)
{
    // Port 0 lets the system choose a free port, so the address must be read from the server's
    // output.
    std::string address = startServer("server", {SAMPLE_FOLDER, build, "--port", "0"});

    // Kill the client while it writes its log, its configuration, its cache and other files.
    pid_t lastKilled = 0;
    // The folder stays as it is between the rounds, so each client starts with what the killed one
    // before has left.
    for (int i = 0; i < 12; ++i)
        killWithTheNextFile(
            lastKilled = run("client", {"--server", address, "--picture", folder / "none.png", "--after", "3"}));

    // The next start must remove the unfinished files.
    std::string left = "configuration.json.unfinished" + std::to_string(lastKilled) + "-thread0";
    // The kills may happen to leave no unfinished file, so one is made by hand. Its name carries
    // the id of a process that has ended.
    std::ofstream(folder / "orvanta" / "configuration" / left) << "half";

    ASSERT_NO_FATAL_FAILURE(expectThatTheClientReachesTheLobby(address));
    for (auto& entry : std::filesystem::recursive_directory_iterator(folder / "orvanta"))
        EXPECT_EQ(entry.path().string().find(".unfinished"), std::string::npos) << entry.path();

    auto asked = httplib::Client(address).Get("/asked");
    ASSERT_TRUE(asked);
    EXPECT_NE(asked->body.find("/get-server-time"), std::string::npos);
    // A set keeps equal ids once. A single one that isn't empty shows that the device kept its id
    // through all kills.
    std::set<std::string> devices;
    for (auto& entry : nlohmann::json::parse(asked->body))
        if (entry.value("call", "") == "mobileLobbyFacade.loginToApplication")
            devices.insert(entry["parameters"].value("deviceUuid", ""));
    EXPECT_EQ(devices.size(), 1);
    EXPECT_FALSE(devices.contains(""));

    auto picture = Bitmap::decode(make<File>((folder / "picture.png").string())->read());
    // The index of a pixel below counts on rows of 640 pixels with four bytes each.
    ASSERT_EQ(picture->width(), 640);
    // Count the golden pixels in the first row of tiles.
    int gold = 0;
    for (int y = 80; y < 130; ++y)
        for (int x = 190; x < 450; ++x) {
            const uint8_t* pixel = &picture->pixels[size_t(y * 640 + x) * 4];
            // Golden means much red, a fair amount of green and little blue. More than 1000 of the
            // 260 * 50 = 13000 pixels must be so.
            gold += pixel[0] > 220 && pixel[1] > 130 && pixel[2] < 130;
        }
    EXPECT_GT(gold, 1000);
}

TEST_F(PlayTest, TheSmallestServerLeadsToTheLobby)
{
    ASSERT_NO_FATAL_FAILURE(
        expectThatTheClientReachesTheLobby(startServer(SAMPLE_FOLDER "/minimal-server.py", {build, "0"})));
}

TEST_F(PlayTest, RunsOnlyOnceInAFolderAndWithoutAReaderForItsOutput)
{
    auto end = [](pid_t client) {
        int ended = 0;
        waitpid(client, &ended, 0);
        // The raw status is 0 only if the program exited normally with code 0, so a death by
        // signal counts as a failure, too.
        return ended;
    };
    auto picture = [this](const char* seconds) {
        return std::vector<std::string>{
            "--server", "http://127.0.0.1:1", "--picture", folder / "picture.png", "--after", seconds};
    };
    int output[2];
    // The flag closes both ends in the client at execv, except for the copies made as its output.
    // Otherwise the client would hold a reading end itself, and closing ours would not leave the
    // pipe without a reader.
    ASSERT_EQ(pipe2(output, O_CLOEXEC), 0);
    pid_t first = run("client", picture("5"), output[1]);
    // Wait for the first output of the client.
    char letter = 0;
    // A first letter proves that the client is running before the second one is started.
    EXPECT_EQ(read(output[0], &letter, 1), 1);
    close(output[0]);

    EXPECT_NE(end(run("client", picture("0"))), 0);
    // The first client writes to the pipe, so this file holds the output of the second one alone.
    EXPECT_EQ(told("client"), "The game can't start: it is already running.\n");
    // The first client has lost its reader by now and must still end normally. After that, the
    // folder is free for another start.
    EXPECT_EQ(end(first), 0);
    EXPECT_EQ(end(run("client", picture("0"))), 0);
}
