#include "InstallGame.h"
#include "platform/log/Log.h"

#include <benchmark/benchmark.h>

int main(int count, char** arguments)
{
    installGame();
    LogSetup::replace(LogLevel::Off, {});
    benchmark::Initialize(&count, arguments);
    benchmark::RunSpecifiedBenchmarks();
}
