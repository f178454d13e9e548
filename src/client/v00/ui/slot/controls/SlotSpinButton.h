#pragma once

#include "ui/application/layout/VisualAsset.h"

class ISlotReelsManager;
class KeyEvent;
class RoomState;
class SlotGameState;
class SlotMachinePm;
class SlotRoomSignals;
class SmartButton;
class SpinButtonClickedEvent;
class SpinButtonIdleAnimationManager;
class TimeoutInfo;
class TouchEvent;

// Where the player's spin enters a slot room. By the state of the game, a click, a tap on the reels or the space key
// starts a spin, stops the reels early, ends automatic spins, or does nothing.
class SlotSpinButton : public Object, public virtual VisualAsset {
    CLASS()
public:
    // Is given the click as a function, to call now, later or never.
    using Interceptor = Function<void(Function<void()>)>;

    ON_INIT void init();
    ON_DESTROY void destroyFromContext();
    void destroy() override {}

    // ---- Its clip ----
    // Takes "_spinButton", unless it has a clip.
    void processClip(Ref<RaraClip> mainContainer) override;
    // Lets go of the one that it had.
    void initByRaraClip(Ref<RaraClip> raraClip);
    PROPERTY Ref<RaraClip> component() override;
    PROPERTY Ref<SmartButton> button() const { return _button; }
    PROPERTY void setVisible(bool visible);
    void changeGameMode(bool mainGameMode);

    // ---- Whether it spins. Disabled, it may still stop the reels and automatic spins ----
    PROPERTY bool enabled() const { return _enabled && !_forceDisabled; }
    void setEnabled(bool newEnabled);
    // Holds over setEnabled().
    PROPERTY bool forceDisabled() const { return _forceDisabled; }
    void setForceDisabled(bool newForcedDisable);
    PROPERTY Ref<Signal<bool>> enableChanged() const { return _enableChanged; }
    // Disabled, the button usually looks as always, for it can still stop the reels. What takes longer shows it.
    void showEnabled(bool enabled);
    void disableSpinButtonWithTimeout(int timeoutInMs);
    // It stays as it is now.
    void clearDisableTimeout();

    // ---- Clicks ----
    // For the next click only; null takes it away.
    PROPERTY void setHijackSpinClick(Interceptor interceptor) { _hijackSpinClick = std::move(interceptor); }
    void doClickIfPossible();
    void onSpinResultArrived(Ref<RoomState> roomState);

    // ---- Automatic spins ----
    PROPERTY Ref<Signal<>> longTouched() const { return _longTouched; }
    PROPERTY bool longTouchDisabled() const { return _longTouchDisabled; }
    PROPERTY void setLongTouchDisabled(bool disabled) { _longTouchDisabled = disabled; }
    bool isLongTouchEnabled();
    bool isAutoSpinEnabled();
    void onAutoSpinUpdated();

    INJECT Ref<ISlotReelsManager> slotReelsManager;
    INJECT Ref<SlotRoomSignals> slotRoomSignals;
    INJECT Ref<SlotMachinePm> slotPm;

private:
    void initButtonCaption(Ref<RaraClip> raraClip);
    void initButtonState(Ref<RaraClip> raraClip);
    void releaseClip();
    void onSlotAddedToStage();
    void findDisabledAnimationClicker();
    void onDisabledAnimationClickerClicked();
    // Answers whether it shows that caption now.
    bool changeButtonCaption(Text frameLabel);
    void changeByEnabledState(bool stateEnabledBefore);
    void setEnabledAfterTimeout();

    void onClicked();
    void onKeyUp(Ref<KeyEvent> event);
    void onAutoSpinRequest(bool selected);
    void handleUISpinRequest(Ref<SpinButtonClickedEvent> event);
    void onSpinButtonClicked(Ref<SpinButtonClickedEvent> event);
    void requestSpin(bool withSound);
    void requestQuickStop(bool withSound);
    PROPERTY Ref<SlotGameState> gameState();

    void enableQuickStop();
    void onQuickStopRequest();
    void onAllReelsStopped();

    void onTouchDown();
    void onTouch(Ref<TouchEvent> event);
    void onLongTouch();
    void clearLongTouch();

    Ref<SmartButton> _button;
    Ref<RaraClip> _buttonCaption;
    Interceptor _hijackSpinClick;
    bool autoSpinSelected = false;
    Ref<TimeoutInfo> _longTouchTimeoutInfo;
    Ref<Signal<>> _longTouched;
    bool _enabled = true;
    bool _forceDisabled = false;
    bool _longTouchDisabled = false;
    // The click that ends this touch is none.
    bool _wasLongTouched = false;
    Ref<SpinButtonIdleAnimationManager> idleAnimationManager;
    bool _requestQuickStopWhenResultArrive = false;
    bool forceLongTouch = false;
    bool _canDisableButton = false;
    bool _hasAutoSpinsDuringFreeSpins = true;
    Ref<RaraClip> _buttonBg, _buttonBg2, _buttonStateCaption, _idle;
    bool _mainGameMode = false;
    Ref<TimeoutInfo> _disableSpinButtonTimeout;
    Ref<TimeoutInfo> _enableQuickStopTimeout;
    Ref<SmartButton> _disabledAnimationClicker;
    bool _isDisabledAnimationPlaying = false;
    bool _isRoomShown = false;
    Ref<Signal<bool>> _enableChanged = make<Signal<bool>>();
};
