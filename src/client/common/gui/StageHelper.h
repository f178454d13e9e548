#pragma once

#include "runtime/Runtime.h"

class Dimension;
class StageOrientation;

// The way to the stage for every screen.
class StageHelper : public Object {
    CLASS()
public:
    // The size that screens are designed for when the device lies on its long side.
    static void initD(Ref<Dimension> landscape);
    // Null before that.
    static Ref<Dimension> getStageSizeByOrientation(Ref<StageOrientation> orientation);

private:
    static inline Ref<Dimension> _landscapeSize, _portraitSize;
};
