/*
 * Starts the sample server from the command line and keeps it running until SIGINT or SIGTERM
 * arrives. main collects the options and handles the list of scenes and wrong usage itself; run
 * prepares the player, opens a port, prints the address and waits. With a player file, each change
 * reported by the server is written back through keep.
 */
#include "sample/server/SampleServer.h"

#include <csignal>
#include <iomanip>
#include <iostream>

using namespace sample;
namespace fs = std::filesystem;

constexpr auto kUsage = R"(server SAMPLE BUILD [options]   prints the server's address, and runs until it is interrupted
  --scene NAME    starts with a new player, prepared by this scene, and doesn't save the player
  --scenes        lists the scenes
  --player FILE   loads the player from this file, and saves each change there
  --seed NUMBER   selects the random numbers
  --port NUMBER   0 selects any free port; by default, the first free one from 8190 on is used
SAMPLE is the folder that contains machines.json, and BUILD the folder of the build.
)";

// The client has a separate cache for each address. By trying the same port first, each run can use the cache of the
// last one.
constexpr int kFirstPort = 8190, kPorts = 20;

static double systemTime()
{
    using namespace std::chrono;
    return double(duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count());
}

// Writes a draft and renames it over the old file, so a failed write leaves the last good state in
// place. The flush comes before the test of the stream, so that write errors count. Failures are
// silent, and invalid UTF-8 is replaced instead of throwing.
static void keep(const Json& player, const fs::path& file)
{
    std::error_code failure;
    fs::create_directories(file.parent_path(), failure);
    fs::path draft = file.string() + ".new";
    if (std::ofstream(draft) << player.dump(1, ' ', false, Json::error_handler_t::replace) << std::flush)
        fs::rename(draft, file, failure);
}

static int run(const fs::path& sample, const fs::path& build, std::map<std::string, std::string> options)
{
    sigset_t ends;
    sigemptyset(&ends);
    sigaddset(&ends, SIGINT);
    sigaddset(&ends, SIGTERM);
    // Threads inherit this mask, so it is set before the game and server exist. Otherwise a signal
    // could end the process before sigwait receives it.
    pthread_sigmask(SIG_BLOCK, &ends, nullptr);

    Game game(sample, options.contains("--seed") ? std::stoull(options["--seed"]) : std::random_device()(), systemTime);
    SampleServer server(game, {build / "served", build / "assets/bundled/assets"});
    // A scene takes precedence over a player file, which is then neither read nor written.
    if (options.contains("--scene")) {
        game.begin(options["--scene"]);
    } else if (options.contains("--player")) {
        fs::path file = options["--player"];
        // Parsing doesn't throw here; content that isn't a JSON object is skipped, and the game
        // isn't resumed from it.
        if (Json kept = Json::parse(readFile(file), nullptr, false); kept.is_object())
            game.resume(kept);
        server.changed = [&game, file] { keep(game.player, file); };
    }

    int port = options.contains("--port") ? server.start(std::stoi(options["--port"])) : -1;
    // A port that was asked for is tried once. Without one, 8190 to 8209 are tried in order.
    for (int i = 0; port < 0 && i < kPorts && !options.contains("--port"); ++i)
        port = server.start(kFirstPort + i);
    if (port < 0)
        throw std::runtime_error("the port is taken");
    std::cout << server.address() << std::endl;
    int signal;
    return sigwait(&ends, &signal);
}

int main(int count, char** arguments)
{
    std::map<std::string, std::string> options;
    for (int i = 3; i < count; i += 2)
        options[arguments[i]] = i + 1 < count ? arguments[i + 1] : "";
    // Comes before the count check, because this option has no value and makes the count even.
    if (options.contains("--scenes")) {
        for (auto& [name, about] : Game::scenes())
            std::cout << std::left << std::setw(24) << name << " " << about << "\n";
        return 0;
    }
    // The program's name, two folders and pairs of options always give an odd count.
    if (count < 3 || count % 2 == 0) {
        std::cerr << kUsage;
        return 2;
    }
    try {
        return run(arguments[1], arguments[2], options);
    } catch (const std::exception& error) {
        std::cerr << "The sample server can't start: " << error.what() << "\n";
        return 1;
    }
}
