#pragma once

#include "runtime/Nesting.h"

// Held by each function that converts the contents of an object for a request. Scripts can make objects that contain
// themselves.
struct JSONNesting : Nesting<JSONNesting> {
    JSONNesting() : Nesting(200, [] { return "the request is nested too deeply, or contains itself"; }) {}
};
