#pragma once

#include "common/gui/Destroyable.h"

class RaraClip;
class SlotRoomSignals;
class SmartButton;
class TimeoutInfo;

// The button with which the player can gamble a win. It is offered from the win until the next spin.
class DoubleUpButton : public Object, public virtual Destroyable {
    CLASS()
public:
    explicit DoubleUpButton(Ref<SlotRoomSignals> signals);
    void processClip(Ref<RaraClip> panel);
    void destroy() override;

    void show() { changeVisibility(true, true); }
    void hide() { changeVisibility(false, true); }
    PROPERTY void setEnabled(bool enabled);
    PROPERTY void setVisible(bool visible);

private:
    void onVisibilityRequest(bool visible);
    void changeVisibility(bool visible, bool animate);
    void onClick();
    void onPopupClosed();

    // The clip and the button in it. Null if the art has no such button, or if the server has disabled the game.
    Ref<RaraClip> _holder;
    Ref<SmartButton> _button;
    Ref<SlotRoomSignals> signals;
    // The timer that resumes the automatic spins after the popup for doubling the win is closed.
    Ref<TimeoutInfo> _resumeTimeout;
};
