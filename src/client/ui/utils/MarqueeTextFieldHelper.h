#pragma once

#include "runtime/Runtime.h"

class DisplayObject;
class RaraClip;
class Tween;

// Lets a text that is wider than its mask slide to its end and back, as long as it is on the stage. Artists ask for it
// with the frame label "@Init Marquee" on the clip around the text.
class MarqueeTextFieldHelper : public Object {
    CLASS()
public:
    // From now on the label is heard.
    static void install();

    // An error when the clip has no text at its left edge with a mask.
    explicit MarqueeTextFieldHelper(Ref<RaraClip> clip);

private:
    void start();
    void slide(double way);
    void stop();

    Ref<DisplayObject> _textField;
    const int _pixelsPerSecond;
    const int _stopDurationInMs;
    const int _initialStopDurationInMs;
    unsigned _initialStop = 0;
    Ref<Tween> _tween;
};
