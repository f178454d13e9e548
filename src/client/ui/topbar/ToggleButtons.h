#pragma once

#include "common/gui/Destroyable.h"

class RaraClip;
class SmartButton;

// Lets the window fill the screen; it looks pressed while it does.
class FullScreenToggleButton : public Object, public virtual Destroyable {
    CLASS()
public:
    // It does nothing without "fullScreenButton".
    void init(Ref<RaraClip> topBar);
    void refreshView();
    void destroy() override;

private:
    // A system may allow the whole screen only in answer to a click that it has told of itself.
    void onWindowClicked();

    Ref<SmartButton> _button;
};

// Switches the sound off and on; it looks pressed while it is off.
class VolumeMuteToggleButton : public Object {
    CLASS()
public:
    // It does nothing without "volumeToggleButton".
    void init(Ref<RaraClip> container);
    void refreshView();

private:
    void onClicked();

    Ref<SmartButton> _button;
};
