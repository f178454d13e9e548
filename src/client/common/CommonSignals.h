#pragma once

#include "runtime/Runtime.h"

// Signals between distant parts of the program. Every start creates new ones, without the previous listeners.
class CommonSignals : public Object {
    CLASS()
public:
    static void init();

    // Dispatched when a loaded room is destroyed.
    static inline Ref<Signal<>> roomDestroying;
    // Dispatched to show an error message to developers and test players. Carries the message.
    static inline Ref<Signal<Text>> notifyError;
    // Dispatched when the file of a package can't be read. Carries its URL or path.
    static inline Ref<Signal<Text>> PakReadIOError;
};
