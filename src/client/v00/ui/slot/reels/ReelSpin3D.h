#pragma once

#include "runtime/Runtime.h"

class DisplayObject;
class RaraClip;

// Makes a reel look curved by distorting each symbol according to its height on the reel.
class IReelSpin3D : public Interface {
    INTERFACE()
    virtual void threeDfy(Ref<DisplayObject> symbol) = 0;
};

// Leaves the symbols as they are. Used for flat reels.
class ReelSpin3DEmpty : public Object, public virtual IReelSpin3D {
    CLASS()
public:
    void threeDfy(Ref<DisplayObject>) override {}
};

// Reads the distortion from a clip whose frames move a child "symbol" down the reel.
class ReelSpin3D : public Object, public virtual IReelSpin3D {
    CLASS()
public:
    ReelSpin3D(Ref<RaraClip> clip, int reelNumber);

    // Makes the symbol look curved, depending on its vertical position on the reel. Does nothing if the clip has no
    // frame for this position.
    void threeDfy(Ref<DisplayObject> symbol) override;

    const int reelNumber;

private:
    struct ShapeData {
        double x, skewX, skewY, scaleX, scaleY;
    };
    UNSEEN std::unordered_map<int, ShapeData> shapeDataByY;
};
