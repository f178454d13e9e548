#pragma once

#include "starpak/definition/RaraPak.h"

// Limits how deep clips create, change and call each other. Artwork can refer to itself in many ways, for example
// through a button, a clip of another package or two labels that trigger each other; it then gets an error instead of
// overflowing the stack. Each step that can lead to another one holds a ClipNesting while it runs.
class ClipNesting {
public:
    explicit ClipNesting(const Ref<RaraPak>& pak)
    {
        if (_depth >= kMaxDepth)
            throw Error("Artwork of the package " + pak->name() + " refers to itself without end");
        ++_depth;
    }
    ~ClipNesting() { --_depth; }
    ClipNesting(const ClipNesting&) = delete;

private:
    static constexpr int kMaxDepth = 100;
    static inline int _depth = 0;
};
