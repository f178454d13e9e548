#pragma once

#include "platform/display/TextField.h"

// Frame rate and memory in a corner of the stage that it is put on, for testers. Told anew every second.
class Statistics : public Container {
    CLASS()
public:
    // "left", "center" or "right", and "top", "center" or "bottom".
    explicit Statistics(Text horizontal = "left", Text vertical = "top", double scale = 1);

private:
    void onFrame();
    void place();

    Text _horizontal, _vertical;
    Ref<TextField> _text;
    int _countedFrame = 0;
    double _countedTime = 0;
};
