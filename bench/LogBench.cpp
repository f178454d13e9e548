/*
 * Measures a debug line while its logger is set to Info. The arguments are still evaluated,
 * including the increment.
 */
#include "platform/log/Log.h"

#include <benchmark/benchmark.h>

static void LineBelowTheLevel(benchmark::State& state)
{
    static constinit Log logger("bench.quiet");
    LogSetup::setLevel("bench.quiet", LogLevel::Info);
    int count = 0;
    for (auto _ : state) {
        logger.debug("reel {0} has stopped on {1}", ++count, "Fish");
        benchmark::ClobberMemory();
    }
}
BENCHMARK(LineBelowTheLevel);
