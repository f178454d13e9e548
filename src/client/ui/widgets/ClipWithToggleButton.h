#pragma once

#include "runtime/Runtime.h"

class RaraClip;
class SmartButton;

// Shows or hides the child "clip" of a view at each click on its "toggleClipButton". Artists add the label "@Init
// Clip_With_Toggle_Button" to the view.
class ClipWithToggleButton : public Object {
    CLASS()
public:
    // Registers the frame label "@Init Clip_With_Toggle_Button", so that clips with it get this behaviour.
    static void register_();
    explicit ClipWithToggleButton(Ref<RaraClip> view);

    PROPERTY Ref<RaraClip> view() const { return _view; }
    PROPERTY Ref<RaraClip> clip() const { return _clip; }
    PROPERTY Ref<SmartButton> toggleClipButton() const { return _toggleClipButton; }
    PROPERTY Ref<SmartButton> closeButton() const { return _closeButton; }
    // Whether the clip is visible, or is just being shown.
    PROPERTY bool visible() const { return _visible; }
    // Whether the clip is just being shown or hidden. Clicks are ignored during that time.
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
