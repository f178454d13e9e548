#pragma once

#include "runtime/Geometry.h"

class RaraClip;

// A single shake of the screen. It begins when the clip is added to the stage, and ends when the clip or its guide is
// removed.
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
