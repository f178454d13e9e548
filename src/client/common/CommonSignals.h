#pragma once

#include "runtime/Runtime.h"

// Signals between distant parts of the program. Every start creates new ones, without the previous listeners.
class CommonSignals : public Object {
    CLASS()
public:
    static void init();

    // Dispatched when a loaded room is destroyed.
    static inline Ref<Signal<>> roomDestroying;
    // Carries an error message for developers and test players.
    static inline Ref<Signal<Text>> notifyError;
    // Carries the URL or path of a package whose file can't be read.
    static inline Ref<Signal<Text>> PakReadIOError;
};
