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

// The display above the reels of some machines: their logo, a show of its own from time to time, and the wins. Where
// the main clip has no "ledPanelHolder" it does nothing.
class LedPanelView : public Object, public virtual VisualAsset {
    CLASS()
public:
    void processClip(Ref<RaraClip> mainContainer) override;
    bool isInitialized() const { return bool(ledPanelHolder); }
    PROPERTY Ref<RaraClip> component() override { return ledPanel; }
    // The machine's logo.
    PROPERTY Ref<RaraClip> slotLedPanel() const { return _slotLedPanel; }
    void destroy() override;

    // Plays the idle animation if it is due, and keeps looking.
    void startIdle();
    void setPostponeAnimation(bool postpone) { _postponeAnimation = postpone; }

    // The caller executes it. The next spin ends it.
    Ref<ITask> getWinAnimationTaskByWinScale(Ref<WinScale> winScale, double winAmount);
    // For testers.
    void playHookedAnimation(Ref<WinScale> winScale);
    // In seconds; NaN when the art gives none.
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
    // Duration in seconds.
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
