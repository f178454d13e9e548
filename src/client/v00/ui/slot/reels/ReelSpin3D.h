#pragma once

#include "runtime/Runtime.h"

class DisplayObject;
class RaraClip;

// Makes a reel look curved: shapes a symbol by how far down it is.
class IReelSpin3D : public Interface {
    INTERFACE()
    virtual void threeDfy(Ref<DisplayObject> symbol) = 0;
};

class ReelSpin3DEmpty : public Object, public virtual IReelSpin3D {
    CLASS()
public:
    void threeDfy(Ref<DisplayObject>) override {}
};

// Takes the shapes from a clip whose frames move a child "symbol" down the reel.
class ReelSpin3D : public Object, public virtual IReelSpin3D {
    CLASS()
public:
    ReelSpin3D(Ref<RaraClip> clip, int reelNumber);

    // Above and below the way of that child, the symbol keeps its shape.
    void threeDfy(Ref<DisplayObject> symbol) override;

    const int reelNumber;

private:
    struct ShapeData {
        double x, skewX, skewY, scaleX, scaleY;
    };
    UNSEEN std::unordered_map<int, ShapeData> shapeDataByY;
};
