#pragma once

#include "runtime/Runtime.h"

// Each gives the program bytes that anyone could have made. They raise no error: a crash, a sanitizer's report, too
// much time or too much memory is a finding.
void fuzzPackage(std::span<const uint8_t> data);
void fuzzResponse(std::span<const uint8_t> data);

// Makes a fuzzer of a function. The tests leave it out, and call the function for the files in the corpus.
#ifdef FUZZING
#include "InstallGame.h"

#include <dlfcn.h>
// The names of the calls behind an error would take more time than everything else.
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
