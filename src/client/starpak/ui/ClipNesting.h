#pragma once

#include "runtime/Nesting.h"
#include "starpak/definition/RaraPak.h"

// Held by each function in which clips create, change or call each other. Artwork can refer to itself in many ways, for
// example through a button, a clip of another package or two labels that trigger each other.
struct ClipNesting : Nesting<ClipNesting> {
    explicit ClipNesting(const Ref<RaraPak>& pak)
        : Nesting(100, [&] { return "Artwork of the package " + pak->name() + " refers to itself without end"; })
    {
    }
};
