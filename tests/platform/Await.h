#pragma once

#include "platform/loop/Loop.h"

#include <chrono>
#include <thread>

// Runs the loop until threads, the disk or the network have made the condition true. Returns false if that doesn't
// happen within ten seconds.
template <class F> bool waitUntil(F&& condition)
{
    for (int i = 0; i < 10000 && !condition(); ++i) {
        Loop::the().step();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return condition();
}
