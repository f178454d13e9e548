#pragma once

#include "common/gui/Destroyable.h"

class ISlotReelsManager;
class RaraClip;
class TimeoutInfo;

// Plays an animation on the spin button to draw attention to it while the player does nothing.
class SpinButtonIdleAnimationManager : public Object, public virtual Destroyable {
    CLASS()
public:
    // How long to wait before the animation plays, in milliseconds.
    static constexpr int DELAY_AFTER_ROOM_BECAME_VISIBLE = 5000;
    static constexpr int DELAY_AFTER_WIN_STARTED = 10000;
    static constexpr int DELAY_AFTER_NO_WIN = 5000;
    static constexpr int INTERVAL_BETWEEN_ANIMATIONS = 2500;

    SpinButtonIdleAnimationManager(Ref<RaraClip> buttonClip, Ref<ISlotReelsManager> reelsManager);
    void destroy() override;

private:
    void allowAfter(int delayMs);
    void onResultShown(bool isWin);
    void onSpinStarted();
    void playAfter(int delayMs);
    void play();

    Ref<TimeoutInfo> timeout;
    bool shouldDisplay = false;
    const Ref<RaraClip> buttonClip;
};
