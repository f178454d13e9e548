#pragma once

#include "runtime/Runtime.h"

// Limits how deep the objects of a request can be nested. A script can make an object that contains itself; it then
// gets an error instead of overflowing the stack. Each function that converts the contents of an object holds a
// JSONNesting while it runs.
class JSONNesting {
public:
    JSONNesting()
    {
        if (_depth >= kMaxDepth)
            throw Error("the request is nested too deeply, or contains itself");
        ++_depth;
    }
    ~JSONNesting() { --_depth; }
    JSONNesting(const JSONNesting&) = delete;

private:
    static constexpr int kMaxDepth = 200;
    static inline int _depth = 0;
};
