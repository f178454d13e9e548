#pragma once

#include "runtime/Runtime.h"

// How the screen is held.
class StageOrientation : public Enum {
    CLASS()
public:
    static Constant<StageOrientation> Landscape, Portrait;

    PROPERTY Text stageAspectRatioConstant() const { return name().toLower(); }
};
