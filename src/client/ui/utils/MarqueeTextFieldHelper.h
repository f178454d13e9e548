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

    explicit MarqueeTextFieldHelper(Ref<RaraClip> clip);

private:
    void findTextField();
    void start();
    double measureText();
    void slide(double travel);
    void onRemovedFromStage();

    Ref<RaraClip> _clip;
    Ref<DisplayObject> _textField;
    Ref<Tween> _tween;
    int _pixelsPerSecond;
    int _stopDurationInMs;
    int _initialStopDurationInMs;
};
