#pragma once

#include "runtime/Runtime.h"

class SpinResult;
class WinScale;

// The role of the sound for a win of that size. Null for no win, and for an epic one.
class GameControllerUtils : public Object {
    CLASS()
public:
    static Text findBestSound(Ref<SpinResult> spinResult);
    static Text findBestSoundByScale(Ref<WinScale> winScale);
};
