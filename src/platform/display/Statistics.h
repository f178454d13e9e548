#pragma once

#include "platform/display/TextField.h"

// Shows the frame rate and the GPU memory in a corner of the stage, for testers. Updated every second.
class Statistics : public Container {
    CLASS()
public:
    // The arguments say in which corner the statistics are shown: the first one is "left", "center" or "right", the
    // second one "top", "center" or "bottom".
    explicit Statistics(Text horizontal = "left", Text vertical = "top", double scale = 1);

private:
    void onFrame();
    void place();

    Text _horizontal, _vertical;
    Ref<TextField> _text;
    int _countedFrame = 0;
    double _countedTime = 0;
};
