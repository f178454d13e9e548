#include "platform/log/Log.h"

#include <benchmark/benchmark.h>

Class::List knownClasses();

int main(int count, char** arguments)
{
    Class::know(knownClasses());
    LogSetup::replace(LogLevel::Off, {});
    benchmark::Initialize(&count, arguments);
    benchmark::RunSpecifiedBenchmarks();
}
