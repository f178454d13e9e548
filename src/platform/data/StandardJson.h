#pragma once

#include "runtime/Runtime.h"

// Standard JSON, for configuration, scripts and testers. What goes to the server has its own.
struct StandardJson {
    // Lists and records of plain values. Malformed text raises an Error that says where.
    static Value parse(const Text& text);
    // What is not finite becomes null; what is no plain data raises a TypeError. With an indent of 0 or more
    // every member stands on a line of its own.
    static Text write(const Value& value, int indent = -1);
};
