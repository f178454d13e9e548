#pragma once

#include "runtime/Enum.h"

// How near a package's pictures and sounds are. Its definitions are there from AvailableToRAM on.
class RaraPakMediaState : public Enum {
    CLASS()
public:
    static Constant<RaraPakMediaState> DownloadingToMobileDisk, AvailableToRAM, LoadingToRAM, InRAM;

    PROPERTY int phase() const { return ordinal(); }
    bool isBelow(Ref<RaraPakMediaState> other) const { return phase() < other->phase(); }
};
