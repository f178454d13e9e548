#pragma once

#include "platform/loop/Loop.h"

#include <chrono>
#include <thread>

// Lets the loop run until threads, disk and network have brought something about. Answers whether they have.
template <class F> bool comes(F&& condition)
{
    for (int i = 0; i < 10000 && !condition(); ++i) {
        Loop::the().step();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return condition();
}
