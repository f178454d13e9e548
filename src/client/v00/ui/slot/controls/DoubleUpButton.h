#pragma once

#include "common/gui/Destroyable.h"

class RaraClip;
class SlotRoomSignals;
class SmartButton;
class TimeoutInfo;

// Offered after a win until the next spin: it lets the player gamble the win.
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

    // Null where the art or the server has no such game.
    Ref<RaraClip> _holder;
    Ref<SmartButton> _button;
    Ref<SlotRoomSignals> signals;
    // Resumes the automatic spins after the popup.
    Ref<TimeoutInfo> _resumeTimeout;
};
