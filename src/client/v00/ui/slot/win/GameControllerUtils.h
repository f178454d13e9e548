#pragma once

#include "runtime/Runtime.h"

class SpinResult;
class WinScale;

// Finds the role of the sound that suits the size of a win. The functions return null if there is no win, and for an
// epic win.
class GameControllerUtils : public Object {
    CLASS()
public:
    static Text findBestSound(Ref<SpinResult> spinResult);
    static Text findBestSoundByScale(Ref<WinScale> winScale);
};
