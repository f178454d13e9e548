#pragma once

#include "runtime/Runtime.h"

// Where distant parts of the program meet. Every start makes them anew, and so drops who listened before.
class CommonSignals : public Object {
    CLASS()
public:
    static void init();

    // A room that had been loaded is torn down.
    static inline Ref<Signal<>> roomDestroying;
    // An error that developers and test players must see.
    static inline Ref<Signal<Text>> notifyError;
    // With the URL or path of an asset package whose file can't be read.
    static inline Ref<Signal<Text>> PakReadIOError;
};
