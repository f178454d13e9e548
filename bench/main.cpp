#include "InstallGame.h"
#include "platform/log/Log.h"

#include <benchmark/benchmark.h>

#include <cstdio>
#include <ext/stdio_filebuf.h>
#include <unistd.h>

int main(int count, char** arguments)
{
    benchmark::Initialize(&count, arguments);
    // The game writes its log to the standard output. Send only the results there.
    __gnu_cxx::stdio_filebuf<char> output(dup(STDOUT_FILENO), std::ios::out);
    std::ostream results(&output);
    results << std::unitbuf;
    auto* reporter = benchmark::CreateDefaultDisplayReporter();
    reporter->SetOutputStream(&results);
    if (!std::freopen("/dev/null", "w", stdout))
        return 1;

    installGame();
    LogSetup::replace(LogLevel::Off, {});
    benchmark::RunSpecifiedBenchmarks(reporter);
}
