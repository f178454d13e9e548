#pragma once

#include "runtime/Runtime.h"

// Reads and writes standard JSON, for configuration, scripts and testers. The messages of the game server have their
// own classes.
struct StandardJson {
    // Reads a JSON text, and returns lists, records and plain values. Throws an Error that says where the text is
    // malformed.
    static Value parse(const Text& text);
    // Returns the value as a JSON text. Infinite numbers and NaN become null. Anything that isn't plain data raises a
    // TypeError. If `indent` is 0 or more, every member is written on its own line.
    static Text write(const Value& value, int indent = -1);
};
