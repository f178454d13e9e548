#pragma once

#include "runtime/Runtime.h"

// These functions let the game read arbitrary bytes, which must not cause an error, a crash, a report of a sanitizer,
// or an excessive use of time or memory.
void fuzzPackage(std::span<const uint8_t> data);
void fuzzResponse(std::span<const uint8_t> data);

// Turns a function into a fuzzer. In the normal tests this does nothing. They call the function with the files in the
// corpus.
#ifdef FUZZING
#include "InstallGame.h"

#include <dlfcn.h>
// Skip the function names in stack traces. Looking them up would take more time than everything else.
extern "C" int dladdr(const void*, Dl_info*) noexcept { return 0; }

#define FUZZ(function)                                                                                                 \
    extern "C" int LLVMFuzzerInitialize(int*, char***)                                                                 \
    {                                                                                                                  \
        installGame();                                                                                                 \
        return 0;                                                                                                      \
    }                                                                                                                  \
    extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size)                                            \
    {                                                                                                                  \
        function({data, size});                                                                                        \
        return 0;                                                                                                      \
    }
#else
#define FUZZ(function)
#endif
