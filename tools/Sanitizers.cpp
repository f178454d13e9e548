#include <dlfcn.h>

// This file is only part of builds with sanitizers.

// The graphics driver never frees some of its memory. This keeps the leak sanitizer from reporting it.
extern "C" const char* __lsan_default_suppressions() { return "leak:_dri.so\n"; }

// Keeps all libraries loaded, because the sanitizer couldn't tell the leaks of an unloaded library from ours.
extern "C" int dlclose(void*) noexcept { return 0; }
