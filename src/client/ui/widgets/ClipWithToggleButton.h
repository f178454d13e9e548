#pragma once

#include "runtime/Runtime.h"

class RaraClip;
class SmartButton;

// Shows and hides the part "clip" of a view at each click on its "toggleClipButton". Art asks for it with the label
// "@Init Clip_With_Toggle_Button"; it lives as long as its buttons.
class ClipWithToggleButton : public Object {
    CLASS()
public:
    // Lets frame labels name it.
    static void register_();
    explicit ClipWithToggleButton(Ref<RaraClip> view);

    PROPERTY Ref<RaraClip> view() const { return _view; }
    PROPERTY Ref<RaraClip> clip() const { return _clip; }
    PROPERTY Ref<SmartButton> toggleClipButton() const { return _toggleClipButton; }
    PROPERTY Ref<SmartButton> closeButton() const { return _closeButton; }
    // Also while it is coming.
    PROPERTY bool visible() const { return _visible; }
    // Clicks are passed over meanwhile.
    PROPERTY bool animating() const { return _animating; }

private:
    void toggle();
    void close();
    void onAnimationEnded();
    bool hidesWhenHidden() const;

    Ref<RaraClip> _view, _clip;
    Ref<SmartButton> _toggleClipButton, _closeButton;
    bool _visible = false;
    bool _animating = false;
};
