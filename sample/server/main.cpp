#include "sample/server/SampleServer.h"

#include <csignal>
#include <iomanip>
#include <iostream>

using namespace sample;
namespace fs = std::filesystem;

constexpr auto kUsage = R"(server SAMPLE BUILD [options]   prints its address, and runs until it is ended
  --scene NAME    begins with a new player in that scene, who is not kept
  --scenes        lists the scenes, and ends
  --player FILE   where the player is kept between two runs
  --seed NUMBER   of all chance
  --port NUMBER   if not given, the first free one from 8190 on; 0 for any
)";

// The client keeps a cache for each address, so the same one is tried first at each run.
constexpr int kFirstPort = 8190, kPorts = 20;

static double systemTime()
{
    using namespace std::chrono;
    return double(duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count());
}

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
    pthread_sigmask(SIG_BLOCK, &ends, nullptr);

    Game game(sample, options.contains("--seed") ? std::stoull(options["--seed"]) : std::random_device()(), systemTime);
    SampleServer server(game, {build / "served", build / "assets/bundled/assets"});
    if (options.contains("--scene")) {
        game.begin(options["--scene"]);
    } else if (options.contains("--player")) {
        fs::path file = options["--player"];
        if (Json kept = Json::parse(readFile(file), nullptr, false); kept.is_object())
            game.resume(kept);
        server.changed = [&game, file] { keep(game.player, file); };
    }

    int port = options.contains("--port") ? server.start(std::stoi(options["--port"])) : -1;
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
    if (options.contains("--scenes")) {
        for (auto& [name, about] : Game::scenes())
            std::cout << std::left << std::setw(24) << name << " " << about << "\n";
        return 0;
    }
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
