#pragma once

#include "ui/application/layout/VisualAsset.h"

class Container;
class ITask;
class ITextField;
class TaskRace;
class TaskSequence;
class TickupHelper;
class TimeoutInfo;
class WinScale;

// The display above the reels of some machines. It shows their logo, from time to time an idle animation, and the wins.
// Does nothing if the main clip has no "ledPanelHolder".
class LedPanelView : public Object, public virtual VisualAsset {
    CLASS()
public:
    void processClip(Ref<RaraClip> mainContainer) override;
    bool isInitialized() const { return bool(ledPanelHolder); }
    PROPERTY Ref<RaraClip> component() override { return ledPanel; }
    // The clip with the machine's logo.
    PROPERTY Ref<RaraClip> slotLedPanel() const { return _slotLedPanel; }
    void destroy() override;

    // Plays the idle animation if it is due, and checks again later.
    void startIdle();
    void setPostponeAnimation(bool postpone) { _postponeAnimation = postpone; }

    // Returns a task that displays a win. The caller executes it. The next spin ends the display.
    Ref<ITask> getWinAnimationTaskByWinScale(Ref<WinScale> winScale, double winAmount);
    // Plays the animation of a win at a tester's request.
    void playHookedAnimation(Ref<WinScale> winScale);
    // Returns how long a win of this size is counted up, in seconds. NaN if the art doesn't define it.
    double getTickupDurationForWinScale(Ref<WinScale> winScale) const;

    void playJackpotAnimation() { playInPlaceOfLogo("#Jackpot"); }
    void playBonusAnimation() { playInPlaceOfLogo("#Bonus"); }
    void returnToSlotFrameLabel();
    void returnToSlotFrameLabelAndRevealSlotLedPanel();

private:
    enum class BoxState { NONE, OPENING, OPENED, CLOSING, CLOSED };
    enum class TickupState { NONE, HIDDEN, VISIBLE, RUNNING, RUNNING_FAST, SHOWN };

    double configured(Text key) const;
    void onRoomShown();
    void onSpinStarting();
    void playIdleAnimation();
    void playInPlaceOfLogo(Text label);
    void showStaticLogo();
    void beginWin();
    void appendSmallWin(Ref<WinScale> winScale);
    void appendBigWin(Ref<WinScale> winScale);
    void clearForBigWin();
    void startBigWinCount(double seconds);
    void showBigWinClip();
    Ref<ITask> createOpenBoxesTask();
    void closeBoxes();
    void showTickupHolder();
    void hideTickupHolder();
    void playTickupHolderOut();
    void onTickupHolderOut();
    void cancelTickup();
    void tickupFast();

    Ref<RaraClip> ledPanel;
    Ref<Container> ledPanelHolder;
    Ref<RaraClip> topBox, bottomBox;
    Ref<ITextField> winAmountLabel;
    Ref<RaraClip> tickupHolder;
    Ref<TickupHelper> winAmountTicker;
    Ref<RaraClip> slotLedPanelHolder;
    Ref<RaraClip> _slotLedPanel;
    Ref<TimeoutInfo> startIdleTimeout;
    Ref<TaskRace> closeBoxTask;
    // How long to wait between two idle animations, in seconds.
    double timeBetweenIdleAnimations = NaN;
    int lastIdleTime = -999999;
    Ref<RaraClip> bigWinMc;
    bool duringWin = false;
    double lastWinAmount = 0;
    Ref<TimeoutInfo> hideTickupTimeout;
    BoxState boxState = BoxState::NONE;
    TickupState tickupState = TickupState::NONE;
    Ref<TaskSequence> winTask;
    bool duringIdle = false;
    Ref<MapBase> configuration;
    bool duringTickupHolderOut = false;
    bool _postponeAnimation = false;
};
