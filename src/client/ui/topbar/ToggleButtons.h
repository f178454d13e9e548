#pragma once

#include "common/gui/Destroyable.h"

class KeyEvent;
class RaraClip;
class SmartButton;

// Switches the full screen mode on and off. Looks pressed while it is on.
class FullScreenToggleButton : public Object, public virtual Destroyable {
    CLASS()
public:
    // Connects the object to "fullScreenButton", if the top bar has it.
    void init(Ref<RaraClip> topBar);
    void refreshView();
    void destroy() override;

private:
    // Switches the mode if the button was just clicked. Called for each click that the operating system reports,
    // because some systems only allow the full screen mode in response to such a click.
    void onWindowClicked();
    // Lets the Escape key leave the full screen mode, unless it closes a popup.
    void onKeyUp(Ref<KeyEvent> event);

    Ref<SmartButton> _button;
};

// Switches the sound off and on. Looks pressed while the sound is off.
class VolumeMuteToggleButton : public Object {
    CLASS()
public:
    // Connects the object to "volumeToggleButton", if the container has it.
    void init(Ref<RaraClip> container);
    void refreshView();

private:
    void onClicked();

    Ref<SmartButton> _button;
};
