#pragma once

#include "runtime/Enum.h"

// Whether a package's pictures and sounds are loaded. Its definitions are available from AvailableToRAM on.
class RaraPakMediaState : public Enum {
    CLASS()
public:
    static Constant<RaraPakMediaState> DownloadingToMobileDisk, AvailableToRAM, LoadingToRAM, InRAM;

    PROPERTY int phase() const { return ordinal(); }
    bool isBelow(Ref<RaraPakMediaState> other) const { return phase() < other->phase(); }
};
