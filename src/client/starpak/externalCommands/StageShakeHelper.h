#pragma once

#include "runtime/Geometry.h"

class RaraClip;

// A single shake of the screen. The screen follows the movement of a hidden clip, the guide. The shake begins when the
// clip that contains the guide is added to the stage, and ends when one of the two is removed.
class StageShakeHelper : public Object {
    CLASS()
public:
    void performShake(Ref<RaraClip> source);

private:
    void start();
    void onFrame();
    void end();

    Ref<RaraClip> _source, _guide;
    Point _guideRests;
};
