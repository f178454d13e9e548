#include <dlfcn.h>

// Part of builds with sanitizers only.

// The graphics driver keeps some memory until the process ends.
extern "C" const char* __lsan_default_suppressions() { return "leak:_dri.so\n"; }

// The leaks of a library that has been unloaded could no longer be told from ours.
extern "C" int dlclose(void*) noexcept { return 0; }
