#pragma once

#include "runtime/Runtime.h"

#include <functional>

// One thread beside the program, for what waits for a disk or counts for long.
struct Worker {
    // Runs `work` there, one after another, and then `done` in the events of a later step of the loop. The
    // work must touch no object of the program's, and keep its errors to itself.
    static void run(std::function<void()> work, Function<void()> done);
    // Called there, once, when it has had nothing to do for a second. There is one such callback.
    static void whenIdle(void (*callback)());
    // Waits until all work is done, and lets the thread go: the process may fork then.
    static void finish();
    // Ends the process when all work is done, so that files that wait to be written still are. No destructor runs: the
    // system frees everything faster.
    [[noreturn]] static void endProcess(int exitCode);
};
