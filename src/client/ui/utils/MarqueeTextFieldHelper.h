#pragma once

#include "runtime/Runtime.h"

class DisplayObject;
class RaraClip;
class Tween;

// Scrolls a text that is wider than its mask to the end and back, while it is on the stage. Artists add the label
// "@Init Marquee" to the clip that contains the text.
class MarqueeTextFieldHelper : public Object {
    CLASS()
public:
    // Registers the frame label "@Init Marquee", so that clips with it scroll their text.
    static void install();

    // Starts to scroll the text in this clip. Throws an error if the clip doesn't contain a text with a mask at its
    // left edge.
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
