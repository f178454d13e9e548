#pragma once

#include "runtime/Geometry.h"

class RaraClip;

// One shake. It begins when the clip is on the stage, and ends when the clip or its guide leaves it.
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
