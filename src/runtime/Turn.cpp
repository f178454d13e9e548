/*
 * Counts nested turns, and cleans up when the outermost one ends. An error is reported while its
 * turn still runs, to the listeners of one signal, or to stderr if there are none or another
 * report is under way.
 */
#include "runtime/Turn.h"

#include "runtime/Lives.h"
#include "runtime/Signal.h"

#include <cstdio>

static int depth = 0;

Ref<Signal<Error>> uncaughtErrors()
{
    static auto& signal = *new Ref<Signal<Error>>(make<Signal<Error>>());
    return signal;
}

Turn::Turn() { ++depth; }

Turn::~Turn()
{
    if (depth > 1) {
        --depth;
        return;
    }
    // The depth is still 1 here, so a turn that a destructor starts counts as nested and doesn't
    // clean up again.
    Lives::freeUnheld();
    if (std::exchange(Lives::collectionAsked, false)) {
        Lives::collectCycles();
        Lives::freeUnheld();
    }
    --depth;
}

void reportUncaught(const std::exception& exception)
{
    static bool isReporting = false;
    Error error = Error::from(exception);
    // Reporting an error may fail in turn. Don't report that again, or it would never end.
    if (isReporting || uncaughtErrors()->listenerCount() == 0) {
        std::fprintf(stderr, "uncaught error: %s\n", error.stackText().chars());
        return;
    }
    isReporting = true;
    try {
        uncaughtErrors()->dispatch(error);
    } catch (const std::exception& another) {
        std::fprintf(stderr, "error while reporting an error: %s\n", another.what());
    }
    isReporting = false;
}
