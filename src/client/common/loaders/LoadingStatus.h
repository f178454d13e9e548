#pragma once

#include "runtime/Enum.h"

// Tells whether something, such as a file, is being loaded, has been loaded, or has failed to load.
class LoadingStatus : public Enum {
    CLASS()
public:
    static Constant<LoadingStatus> Ready, Loading, Completed, Paused, Failed, Disposed;
};
