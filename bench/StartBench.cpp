/*
 * Measures the processor time that a client process needs from its start to the lobby. Start keeps
 * one sample server and one temporary home folder for all runs. run() spawns the client with its
 * output in a pipe, waitForLobby() reads the pipe until the lobby's log line appears, and timeOf()
 * asks the kernel for the time before the client is killed.
 */
#include "sample/server/SampleServer.h"

#include <benchmark/benchmark.h>

#include <csignal>
#include <fcntl.h>
#include <fstream>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

namespace {

struct ProcessorTime {
    double all = 0, mainThread = 0;
};

// Starts the real client with a sample server, without a screen and with a GPU that takes no time.
struct Start {
    // The link leads to the running benchmark, so the client and libFreeGl.so must lie in its
    // folder. `server` uses `build` and `game`, so it has to be declared after them.
    std::filesystem::path build = std::filesystem::read_symlink("/proc/self/exe").parent_path(), folder;
    sample::Game game{SAMPLE_FOLDER, 1, [] { return double(std::time(nullptr)) * 1000; }};
    SampleServer server{game, {build / "served", build / "assets/bundled/assets"}};

    Start()
    {
        std::string path = (std::filesystem::temp_directory_path() / "start-bench-XXXXXX").string();
        folder = mkdtemp(path.data());
        server.start();
    }
    ~Start()
    {
        server.stop();
        std::filesystem::remove_all(folder);
    }

    // Returns the processor time until the lobby is shown.
    std::optional<ProcessorTime> run() const
    {
        // The client gets just these variables and inherits none. The folder stays the same
        // between runs, so what one run stores there is found by the next.
        std::vector<std::string> environment{
            "SDL_VIDEODRIVER=offscreen", "LD_PRELOAD=" + (build / "libFreeGl.so").string()};
        for (auto* name : {"HOME", "XDG_DATA_HOME", "XDG_CACHE_HOME", "XDG_DOCUMENTS_DIR"})
            environment.push_back(name + ("=" + folder.string()));
        std::vector<std::string> words{
            build / "client", "--server", server.address(), "--picture", folder / "never.png", "--after", "60"};
        // The pointers lead into the texts, so these must outlive the spawn. The list ends with a
        // null pointer, as posix_spawn() expects.
        auto pointers = [](std::vector<std::string>& texts) {
            std::vector<char*> all;
            for (auto& text : texts)
                all.push_back(text.data());
            all.push_back(nullptr);
            return all;
        };
        int pipe[2];
        // The client inherits neither end of the pipe itself, only the copy that becomes its
        // standard output.
        if (::pipe2(pipe, O_CLOEXEC))
            return {};
        posix_spawn_file_actions_t actions;
        posix_spawn_file_actions_init(&actions);
        posix_spawn_file_actions_adddup2(&actions, pipe[1], 1);
        posix_spawn_file_actions_addopen(&actions, 2, "/dev/null", O_WRONLY, 0);
        pid_t client = 0;
        bool isStarted = !posix_spawn(
            &client, words[0].c_str(), &actions, nullptr, pointers(words).data(), pointers(environment).data());
        posix_spawn_file_actions_destroy(&actions);
        // If this process kept the writing end open, read() would never report the end of the
        // output when the client exits early.
        close(pipe[1]);
        if (!isStarted)
            return {};
        auto time = waitForLobby(client, pipe[0]);
        kill(client, SIGKILL);
        waitpid(client, nullptr, 0);
        close(pipe[0]);
        return time;
    }

private:
    static std::optional<ProcessorTime> waitForLobby(pid_t client, int output)
    {
        std::string told;
        char bytes[65536];
        for (ssize_t count; (count = read(output, bytes, sizeof bytes)) > 0;) {
            told.append(bytes, size_t(count));
            if (told.find("Init Lobby - Completed") != std::string::npos)
                return timeOf(client);
            // Keeps the last 100 characters, because the awaited text may be split between two
            // reads.
            told.erase(0, told.size() - std::min<size_t>(told.size(), 100));
        }
        return {};
    }
    static ProcessorTime timeOf(pid_t client)
    {
        clockid_t clock;
        timespec all{};
        if (!clock_getcpuclockid(client, &clock))
            clock_gettime(clock, &all);
        double mainThread = 0;
        // The first number is the processor time of the main thread in nanoseconds.
        std::ifstream("/proc/" + std::to_string(client) + "/schedstat") >> mainThread;
        return {double(all.tv_sec) * 1000 + double(all.tv_nsec) * 1e-6, mainThread * 1e-6};
    }
};

} // namespace

// From the start of the process to the lobby, when all packages are in the cache. All threads together should take less
// than 300 ms.
static void StartToLobby(benchmark::State& state)
{
    static Start start;
    // Two runs fill the cache before anything is measured. As the variable is static, they happen
    // once for all 20 repetitions.
    static bool isWarm = start.run() && start.run();
    for (auto _ : state) {
        auto time = isWarm ? start.run() : std::nullopt;
        if (!time) {
            state.SkipWithError("the client didn't reach the lobby");
            return;
        }
        state.SetIterationTime(time->all / 1000);
        state.counters["main thread (ms)"] = time->mainThread;
    }
}
BENCHMARK(StartToLobby)
    ->UseManualTime()
    ->Iterations(1)
    ->Repetitions(20)
    ->ReportAggregatesOnly()
    ->ComputeStatistics("least", [](auto& all) { return *std::ranges::min_element(all); })
        -> Unit(benchmark::kMillisecond);
