#pragma once

#include "runtime/Runtime.h"

#include <functional>

// A second thread, for work that waits for the disk or takes long to compute.
struct Worker {
    // Runs `work` on the worker thread, after all earlier work, and then calls `done` on the main thread. `work` must
    // not touch any object of the program, and must not throw.
    static void run(std::function<void()> work, Function<void()> done);
    // Calls the function once on the worker thread, when there has been nothing to do for a second. Replaces an earlier
    // function.
    static void whenIdle(void (*callback)());
    // Waits until all work is done, and ends the worker thread. The process can then be forked.
    static void finish();
    // Waits until all work is done, so that no file is lost, and ends the process. No destructor runs, because the
    // system frees everything faster.
    [[noreturn]] static void endProcess(int exitCode);
};
