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

// The spin button of a slot room. Depending on the state of the game, a click, a tap on the reels or the space key
// starts a spin, stops the reels early, ends automatic spins, or does nothing.
class SlotSpinButton : public Object, public virtual VisualAsset {
    CLASS()
public:
    // A function that decides what happens after a click. It receives a function that executes the click, which it can
    // call at once, later, or never.
    using Interceptor = Function<void(Function<void()>)>;

    ON_INIT void init();
    ON_DESTROY void destroyFromContext();
    void destroy() override {}

    // ---- The button's clip ----
    // Finds the button's clip "_spinButton" in the main clip, unless the button already has a clip.
    void processClip(Ref<RaraClip> mainContainer) override;
    // Makes this clip the spin button, in place of the previous one.
    void initByRaraClip(Ref<RaraClip> raraClip);
    PROPERTY Ref<RaraClip> component() override;
    PROPERTY Ref<SmartButton> button() const { return _button; }
    PROPERTY void setVisible(bool visible);
    void changeGameMode(bool mainGameMode);

    // ---- Whether the button can start a spin. A disabled button can still stop the reels and automatic spins ----
    PROPERTY bool enabled() const { return _enabled && !_forceDisabled; }
    void setEnabled(bool newEnabled);
    // Whether the button stays disabled, whatever setEnabled() says.
    PROPERTY bool forceDisabled() const { return _forceDisabled; }
    void setForceDisabled(bool newForcedDisable);
    PROPERTY Ref<Signal<bool>> enableChanged() const { return _enableChanged; }
    // Changes only how the button looks. A disabled button usually looks enabled, because it can still stop the reels.
    // Call this when the button is disabled for longer.
    void showEnabled(bool enabled);
    void disableSpinButtonWithTimeout(int timeoutInMs);
    // Cancels the timer of disableSpinButtonWithTimeout(). The button keeps its current state.
    void clearDisableTimeout();

    // ---- Clicks ----
    // Sets a function that handles the next click, and only that one. Null removes it.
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
    // Returns true if the caption was changed.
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
    // True after a long touch, whose final click must be ignored.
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
