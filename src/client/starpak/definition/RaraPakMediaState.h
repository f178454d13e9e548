#pragma once

#include "runtime/Enum.h"

// Whether a package's pictures and sounds are loaded. From AvailableToRAM on, the package itself has been read, so that
// its clips and other items can be looked up.
class RaraPakMediaState : public Enum {
    CLASS()
public:
    static Constant<RaraPakMediaState> DownloadingToMobileDisk, AvailableToRAM, LoadingToRAM, InRAM;

    PROPERTY int phase() const { return ordinal(); }
    bool isBelow(Ref<RaraPakMediaState> other) const { return phase() < other->phase(); }
};
