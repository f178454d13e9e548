#pragma once

#include "runtime/Enum.h"

// The state of something that is loaded.
class LoadingStatus : public Enum {
    CLASS()
public:
    static Constant<LoadingStatus> Ready, Loading, Completed, Paused, Failed, Disposed;
};
