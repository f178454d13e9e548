#pragma once

#include "runtime/Runtime.h"

// The names of the frames in a reel symbol's clip: its still pictures and the starts of its animations. A clip needn't
// have all of them.
class SymbolFrameLabel : public Object {
    CLASS()
public:
    static constexpr const char* Bitmap = "#Bitmap";
    static constexpr const char* Blur = "#Blur";
    // A frame in which the animated clip stands still. If it exists, the symbol shows this frame instead of a separate
    // still picture.
    static constexpr const char* BitmapMc = "#BitmapMc";
    static constexpr const char* ExpandedBitmap = "#ExpandedBitmap";
    static constexpr const char* Anticipation = "#Anticipation";
    static constexpr const char* Stop = "#Stop";
    static constexpr const char* StopWhenAnticipationPossible = "#StopWhenAnticipationPossible";
    static constexpr const char* Idle = "#Idle";
    static constexpr const char* Win = "#Win";
    static constexpr const char* WinToggleBitmap = "#WinToggleBitmap";
};
