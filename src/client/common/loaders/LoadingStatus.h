#pragma once

#include "runtime/Enum.h"

class LoadingStatus : public Enum {
    CLASS()
public:
    static Constant<LoadingStatus> Ready, Loading, Completed, Paused, Failed, Disposed;
};
