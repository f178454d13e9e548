/*
 * Turns clicks, the Space key and automatic-spin requests into requests to spin or to stop the
 * reels early, and reports long touches. The inputs meet in handleUISpinRequest(), where an
 * interceptor can hold the click, and go on to onSpinButtonClicked(), which lets the game state
 * decide between a spin and a quick stop. The requests leave as room signals; the spin result and
 * the reels then switch the caption and the enabled state. A notifyAspect() hook that returns true
 * takes the place of the method's own code, and the ".after" hooks run only if the method gets to
 * its end.
 */
#include "v00/ui/slot/controls/SlotSpinButton.h"

#include "Platform.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/SmartButton.h"
#include "common/gui/StageHelper.h"
#include "common/gui/dev/DebugMessagePopup.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/timeout/InvokeLaterInRoom.h"
#include "platform/display/Touch.h"
#include "platform/log/Log.h"
#include "starpak/ui/RaraClip.h"
#include "v00/data/slot/SlotSoundRole.h"
#include "v00/ui/slot/SlotGameState.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/SlotRoomSignals.h"
#include "v00/ui/slot/controls/SpinButtonClickedEvent.h"
#include "v00/ui/slot/controls/SpinButtonIdleAnimationManager.h"
#include "v00/ui/slot/paytable/PayTableView.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"
#include "v00/ui/slot/sound/SlotSoundPlayer.h"

static constinit Log logger(SlotSpinButton::record);

// A press that is released earlier counts as a normal click.
static constexpr int kLongTouchMs = 750;

void SlotSpinButton::init()
{
    slotRoomSignals->quickStopRequest()->add(this, &SlotSpinButton::onQuickStopRequest);
    slotRoomSignals->autoSpinRequest()->add(this, &SlotSpinButton::onAutoSpinRequest);
    // The room deselects the auto-spin button then, without dispatching a signal.
    slotRoomSignals->spinFailedNotEnoughMoney()->add(this, [this] { autoSpinSelected = false; });
    // A click on the reels acts like one on the button, so it can also stop automatic spins.
    slotRoomSignals->reelsClickableLayerClicked()->add(this, &SlotSpinButton::onClicked);
    // Once only, because the handler adds listeners to the reels, and a second run would add them
    // again.
    slotRoomSignals->slotRoomAddedToStage()->addOnce(this, &SlotSpinButton::onSlotAddedToStage);
    _longTouched = make<Signal<>>();
    _wasLongTouched = false;
}

void SlotSpinButton::destroyFromContext()
{
    if (notifyAspect<"SlotSpinButton.destroyFromContext">(this))
        return;
    logger.info("### SlotSpinButton destroying");
    releaseClip();
    // init() makes this signal anew. _enableChanged isn't made there, so it only loses its
    // listeners.
    _longTouched = DestroyUtils::destroy(_longTouched);
    _enableChanged->removeAll();
    _disableSpinButtonTimeout = clearTimeoutInRoom(_disableSpinButtonTimeout);
    _enableQuickStopTimeout = clearTimeoutInRoom(_enableQuickStopTimeout);
}

// ---- Its clip ----

void SlotSpinButton::processClip(Ref<RaraClip> mainContainer)
{
    // The first clip found is kept and later containers are ignored. To replace the clip, call
    // initByRaraClip() directly.
    if (notifyAspect<"SlotSpinButton.processClip">(this, mainContainer) || _button)
        return;
    auto clip = mainContainer->fishRaraClip("_spinButton");
    if (clip)
        initByRaraClip(clip);
    notifyAspect<"SlotSpinButton.processClip.after">(this, mainContainer, clip);
}

void SlotSpinButton::initByRaraClip(Ref<RaraClip> raraClip)
{
    if (notifyAspect<"SlotSpinButton.initByRaraClip">(this, raraClip))
        return;
    // Without this, a second clip would leave the old one with its touch listener and a long-touch
    // timer that still fires.
    releaseClip();
    _button = SmartButton::fromClip(raraClip);
    _button->clicked()->add(this, &SlotSpinButton::onClicked);
    _button->mouseDown()->add(this, &SlotSpinButton::onTouchDown);
    // Lower priority than the button's own listener, so that a click is handled first.
    raraClip->addEventListener("touch", {this, &SlotSpinButton::onTouch}, false, -1);
    initButtonCaption(raraClip);
    initButtonState(raraClip);
    idleAnimationManager = make<SpinButtonIdleAnimationManager>(raraClip, slotReelsManager);
    // Set directly, so listeners of _enableChanged hear nothing about a new clip.
    _enabled = true;
    StageHelper::stage()->addEventListener("keyUp", {this, &SlotSpinButton::onKeyUp});
    forceLongTouch = raraClip->getClientProperty("forceLongTouch", false).toBoolean();
    // Without this property, setEnabled() leaves the SmartButton alone. Clicks then still arrive
    // while spinning is disabled, and onClicked() can use them to stop automatic spins or to
    // remember a quick stop.
    _canDisableButton = raraClip->getClientProperty("can_disable_button", false).toBoolean();
    _hasAutoSpinsDuringFreeSpins = raraClip->getClientProperty("has_autospin_during_free_spins", true).toBoolean();
    // The clip and the room may come in either order. If the room isn't shown yet,
    // onSlotAddedToStage() does this search.
    if (_isRoomShown)
        findDisabledAnimationClicker();
    notifyAspect<"SlotSpinButton.initByRaraClip.after">(this, raraClip);
}

void SlotSpinButton::initButtonCaption(Ref<RaraClip> raraClip)
{
    if (notifyAspect<"SlotSpinButton.initButtonCaption">(this, raraClip))
        return;
    _buttonCaption = raraClip->fishRaraClip("buttonCaption");
    if (_buttonCaption)
        _buttonCaption->gotoAndStop("#Regular");
    notifyAspect<"SlotSpinButton.initButtonCaption.after">(this, raraClip);
}

void SlotSpinButton::initButtonState(Ref<RaraClip> raraClip)
{
    if (notifyAspect<"SlotSpinButton.initButtonState">(this))
        return;
    // These parts are optional. One that isn't found stays null and is skipped by
    // changeGameMode().
    auto looks = raraClip->fishRaraClip("buttonImpl");
    if (looks) {
        _buttonBg = looks->fishRaraClip("buttonBg");
        _buttonBg2 = looks->fishRaraClip("buttonBg2");
        _buttonStateCaption = looks->fishRaraClip("buttonStateCaption");
    }
    _idle = raraClip->fishRaraClip("idle");
    notifyAspect<"SlotSpinButton.initButtonState.after">(this, raraClip, looks);
}

void SlotSpinButton::releaseClip()
{
    if (!_button)
        return;
    if (auto stage = StageHelper::stage())
        stage->removeEventListener("keyUp", {this, &SlotSpinButton::onKeyUp});
    // Has to come before the button is destroyed, because component() gets the clip from _button.
    if (auto clip = component())
        clip->removeEventListener("touch", {this, &SlotSpinButton::onTouch});
    _button = DestroyUtils::destroy(_button);
    _disabledAnimationClicker = DestroyUtils::destroy(_disabledAnimationClicker);
    idleAnimationManager = DestroyUtils::destroy(idleAnimationManager);
    _longTouchTimeoutInfo = clearTimeoutInRoom(_longTouchTimeoutInfo);
    // Otherwise later changes of the caption or the game mode would go to the parts of the
    // released clip.
    _buttonCaption = _buttonBg = _buttonBg2 = _buttonStateCaption = _idle = nullptr;
}

Ref<RaraClip> SlotSpinButton::component() { return _button ? _button->raraClip() : nullptr; }

void SlotSpinButton::setVisible(bool visible)
{
    if (!notifyAspect<"SlotSpinButton.visible">([this] { return arrayOf(Ref(this)); }) && _button)
        _button->setVisible(visible);
}

void SlotSpinButton::changeGameMode(bool mainGameMode)
{
    if (notifyAspect<"SlotSpinButton.changeGameMode">(this, mainGameMode))
        return;
    // Stored even if there is no clip, because isAutoSpinEnabled() depends on it.
    _mainGameMode = mainGameMode;
    for (auto& part : {_buttonBg, _buttonBg2, _buttonStateCaption, _idle})
        if (part)
            part->gotoAndStop(mainGameMode ? "#MainGame" : "#FreeSpins");
    notifyAspect<"SlotSpinButton.changeGameMode.after">(this, mainGameMode);
}

bool SlotSpinButton::changeButtonCaption(Text frameLabel)
{
    if (auto replaced = notifyAspect<"SlotSpinButton.changeButtonCaption", bool>(this, frameLabel))
        return *replaced;
    // True only if the caption really moved to the label. Callers rely on that: requestSpin() and
    // requestQuickStop() disable the button only after a change, and enableQuickStop() takes it as
    // a sign that the player sees the stop caption. During automatic spins the caption has to stay
    // "#Auto", so the change is refused.
    return _buttonCaption && SlotRoomManager::instance->isSupportingQuickStop() && !slotPm->isAutoSpinActive()
        && _buttonCaption->gotoAndStopIfExists(frameLabel);
}

void SlotSpinButton::onSlotAddedToStage()
{
    if (notifyAspect<"SlotSpinButton.onSlotAddedToStage">(this))
        return;
    _isRoomShown = true;
    auto reels = SlotRoomManager::instance->slotReelsManager();
    // Respins and free spins start by themselves.
    reels->spinStarted()->add(this, [this] { changeButtonCaption("#Stop_Disabled"); });
    reels->allSlotReelsStopped()->add(this, &SlotSpinButton::onAllReelsStopped);
    findDisabledAnimationClicker();
    notifyAspect<"SlotSpinButton.onSlotAddedToStage.after">(this);
}

void SlotSpinButton::findDisabledAnimationClicker()
{
    auto clip = component();
    // The clicker is a sibling of the button, so it can't be found before the clip has a parent.
    if (!clip || !clip->parent())
        return;
    _disabledAnimationClicker = ContainerUtils::fishSmartButton(clip->parent(), "disabledAnimationClicker");
    if (!_disabledAnimationClicker)
        return;
    _disabledAnimationClicker->clicked()->add(this, &SlotSpinButton::onDisabledAnimationClickerClicked);
    // The player never sees the clicker. It lies there to catch clicks while the button is
    // disabled, and is hidden otherwise so that the button gets them.
    _disabledAnimationClicker->raraClip()->setAlpha(0);
    _disabledAnimationClicker->setVisible(!enabled());
}

void SlotSpinButton::onDisabledAnimationClickerClicked()
{
    if (notifyAspect<"SlotSpinButton.onDisabledAnimationClickerClicked">(this) || _isDisabledAnimationPlaying)
        return;
    // The clicker catches the click in place of the button, so onClicked() doesn't get the chance
    // to stop the automatic spins.
    if (slotPm->isAutoSpinActive())
        slotPm->stopAutoSpin();
    // Further clicks are ignored until the animation ends or setEnabled() is called. Set before
    // playing, so that a callback that runs at once isn't overwritten.
    _isDisabledAnimationPlaying = true;
    ClipUtils::gotoAndPlay(component(), "#Disabled_Animation", {this, [this] { _isDisabledAnimationPlaying = false; }});
    notifyAspect<"SlotSpinButton.onDisabledAnimationClickerClicked.after">(this);
}

// ---- Whether it spins ----

void SlotSpinButton::setEnabled(bool newEnabled)
{
    if (notifyAspect<"SlotSpinButton.setEnabled">(this, newEnabled))
        return;
    // Has to be read before the flag changes, since changeByEnabledState() compares the two
    // results.
    bool before = enabled();
    _enabled = newEnabled;
    // Listeners are told before the SmartButton and the clicker are updated, so they may rely on
    // enabled() but not yet on the look of the button.
    changeByEnabledState(before);
    // During automatic spins the button stays as it is, because a click on it is the way to stop
    // them.
    if (_button && _canDisableButton && !slotPm->isAutoSpinActive())
        _button->setEnabled(_enabled);
    if (_disabledAnimationClicker)
        _disabledAnimationClicker->setVisible(!enabled());
    // Allows the animation to start again, even if the end of the last one was never reported.
    _isDisabledAnimationPlaying = false;
    notifyAspect<"SlotSpinButton.setEnabled.after">(this, newEnabled, before);
}

void SlotSpinButton::setForceDisabled(bool newForcedDisable)
{
    if (notifyAspect<"SlotSpinButton.setForceDisabled">(this, newForcedDisable))
        return;
    bool before = enabled();
    // Kept apart from _enabled, which goes on recording the calls of setEnabled() while the button
    // is forced off. Whoever lifts the force needn't know the state from before.
    _forceDisabled = newForcedDisable;
    changeByEnabledState(before);
    // Left in place, the clicker would take every touch from the button.
    if (_disabledAnimationClicker && enabled())
        _disabledAnimationClicker->setVisible(false);
    notifyAspect<"SlotSpinButton.setForceDisabled.after">(this, newForcedDisable);
}

void SlotSpinButton::showEnabled(bool enabled)
{
    // Changes only the SmartButton. enabled() keeps its value and no signal is dispatched.
    if (_button)
        _button->setEnabled(enabled);
}

void SlotSpinButton::changeByEnabledState(bool stateEnabledBefore)
{
    if (notifyAspect<"SlotSpinButton.changeByEnabledState">(this, stateEnabledBefore))
        return;
    // Dispatches only for a real change: of two calls of setEnabled(true) in a row on a disabled
    // button, the second one finds true before and after, and stays silent.
    if (enabled() != stateEnabledBefore) {
        logger.debug("SlotSpin Button is changing its 'enable' state to {0}", enabled());
        _enableChanged->dispatch(enabled());
    }
    notifyAspect<"SlotSpinButton.changeByEnabledState.after">(this, stateEnabledBefore);
}

void SlotSpinButton::disableSpinButtonWithTimeout(int timeoutInMs)
{
    if (notifyAspect<"SlotSpinButton.disableSpinButtonWithTimeout">(this, timeoutInMs))
        return;
    // The latest call decides. If 2000 ms are requested at time 0 and again at 1500, the button
    // comes back at 3500; the first timer, left running, would enable it at 2000. A plain
    // setEnabled() doesn't cancel the timer.
    clearDisableTimeout();
    setEnabled(false);
    _disableSpinButtonTimeout = invokeLaterInRoom({this, &SlotSpinButton::setEnabledAfterTimeout}, timeoutInMs);
    notifyAspect<"SlotSpinButton.disableSpinButtonWithTimeout.after">(this, timeoutInMs);
}

void SlotSpinButton::setEnabledAfterTimeout()
{
    if (notifyAspect<"SlotSpinButton.setEnabledAfterTimeout">(this))
        return;
    // The timer has fired, so there is nothing left to cancel.
    _disableSpinButtonTimeout = nullptr;
    setEnabled(true);
    notifyAspect<"SlotSpinButton.setEnabledAfterTimeout.after">(this);
}

void SlotSpinButton::clearDisableTimeout()
{
    if (!notifyAspect<"SlotSpinButton.clearDisableTimeout">(this))
        _disableSpinButtonTimeout = clearTimeoutInRoom(_disableSpinButtonTimeout);
}

// ---- Clicks ----

void SlotSpinButton::onClicked()
{
    if (notifyAspect<"SlotSpinButton.onClicked">(this))
        return;
    // Otherwise the timer of a short click would still fire 750 ms after the press and report a
    // long touch.
    clearLongTouch();
    // The release after a long touch also arrives as a click and is swallowed once. Held for 900
    // ms, the touch is reported at 750 and its click ends here; held for 300 ms, the timer is
    // cleared above and the click goes on.
    if (std::exchange(_wasLongTouched, false))
        return;
    // Checked before enabled(), so that automatic spins can be stopped while the button is
    // disabled.
    if (slotPm->isAutoSpinActive()) {
        slotPm->stopAutoSpin();
    } else if (enabled()) {
        handleUISpinRequest(make<SpinButtonClickedEvent>(true));
    } else if (gameState() == SlotGameState::Spinning && !_requestQuickStopWhenResultArrive) {
        logger.debug("'Quick Stop' will be requested once a SpinResult will arrive");
        SlotSoundPlayer::instance()->playSound(SlotSoundRole::QuickStopClick);
        // There is no result yet, so the wish is only remembered, and further clicks during this
        // wait change nothing. enableQuickStop() can carry it out later; onAllReelsStopped() drops
        // it.
        _requestQuickStopWhenResultArrive = true;
    }
    notifyAspect<"SlotSpinButton.onClicked.after">(this);
}

void SlotSpinButton::onKeyUp(Ref<KeyEvent> event)
{
    if (notifyAspect<"SlotSpinButton.onKeyUp">(this, event) || BaseMessagePopup::hasOpenModalWindow())
        return;
    if (event->keyCode != KeyEvent::Space)
        return;
    // An open pay table takes the key, so that Space closes it and doesn't also start a spin
    // behind it.
    if (auto payTable = PayTableView::onScreen())
        payTable->popupCloseRequest();
    else
        doClickIfPossible();
}

void SlotSpinButton::doClickIfPossible()
{
    if (notifyAspect<"SlotSpinButton.doClickIfPossible">(this))
        return;
    // Stricter than a click: the key neither stops automatic spins nor remembers a quick stop, and
    // does nothing while automatic spins are selected.
    if (_button && _button->visible() && enabled() && !autoSpinSelected)
        handleUISpinRequest(make<SpinButtonClickedEvent>(true));
}

void SlotSpinButton::handleUISpinRequest(Ref<SpinButtonClickedEvent> event)
{
    // An interceptor may keep the click until after the room was left.
    if (notifyAspect<"SlotSpinButton.handleUISpinRequest">(this, event) || !slotPm)
        return;
    if (!_hijackSpinClick)
        return onSpinButtonClicked(event);
    // Taken out before it is called, so it intercepts one click only. When it invokes the
    // callback, the same event comes back to this method, finds no interceptor and reaches
    // onSpinButtonClicked().
    auto interceptor = std::exchange(_hijackSpinClick, nullptr);
    interceptor({this, &SlotSpinButton::handleUISpinRequest, event});
    notifyAspect<"SlotSpinButton.handleUISpinRequest.after">(this, event, interceptor);
}

void SlotSpinButton::onSpinButtonClicked(Ref<SpinButtonClickedEvent> event)
{
    if (notifyAspect<"SlotSpinButton.onSpinButtonClicked">(this, event))
        return;
    // The state is read here and not at the time of the click, because an interceptor may have
    // delayed the event. A click that was meant to spin can therefore end as a quick stop, or do
    // nothing.
    if (gameState()->isReadyToSpin()) {
        if (notifyAspect<"SlotSpinButton.onSpinButtonClicked.isReadyToSpin">(this, event))
            return;
        requestSpin(event->playSpinClickSound);
    } else if (gameState() == SlotGameState::SpinningResultArrived) {
        if (notifyAspect<"SlotSpinButton.onSpinButtonClicked.SpinningResultArrived">(this, event))
            return;
        requestQuickStop(event->playSpinClickSound);
    } else if (gameState() == SlotGameState::Spinning) {
        if (notifyAspect<"SlotSpinButton.onSpinButtonClicked.Spinning">(this, event))
            return;
        logger.debug("Spin Clicked Before Result Arrived!");
    }
    notifyAspect<"SlotSpinButton.onSpinButtonClicked.after">(this, event);
}

void SlotSpinButton::requestSpin(bool withSound)
{
    logger.debug("Spin Request will be dispatched");
    if (withSound)
        SlotSoundPlayer::instance()->playSound(SlotSoundRole::SpinClick);
    slotRoomSignals->spinRequest()->dispatch();
    // If the request has ended a contest, the player may have left the room.
    if (slotPm && gameState() == SlotGameState::Spinning && changeButtonCaption("#Stop_Disabled"))
        setEnabled(false);
}

Ref<SlotGameState> SlotSpinButton::gameState()
{
    if (auto replaced = notifyAspect<"SlotSpinButton.gameState", Ref<SlotGameState>>(this))
        return *replaced;
    return SlotRoomManager::instance->gameState();
}

// ---- Stopping the reels early ----

void SlotSpinButton::requestQuickStop(bool withSound)
{
    logger.debug("'Quick Stop' Request will be dispatched");
    if (withSound)
        SlotSoundPlayer::instance()->playSound(SlotSoundRole::QuickStopClick);
    // If the reels have just stopped, the caption is regular again and has to stay so. Changed before the dispatch,
    // because reels that stop at once restore the regular caption.
    bool isRegular = _buttonCaption && _buttonCaption->currentHashFrameLabel() == "#Regular";
    bool showsStop = !isRegular && changeButtonCaption("#Stop_Disabled");
    slotRoomSignals->quickStopRequest()->dispatch();
    if (showsStop)
        setEnabled(false);
}

void SlotSpinButton::onSpinResultArrived(Ref<RoomState> roomState)
{
    if (notifyAspect<"SlotSpinButton.onSpinResultArrived">(this, roomState))
        return;
    // Without support for quick stops, the arrival of the result leaves the button as it is.
    if (SlotRoomManager::instance->isSupportingQuickStop()) {
        auto status = SlotRoomManager::instance->getQuickStopStatus();
        if (status == QuickStopStatus::Allowed) {
            logger.debug("Quick Stop request will be checked in next frame");
            // Waits two frames, which would be about 33 ms at 60 frames per second. The timer is
            // kept so that onAllReelsStopped() can cancel it if the reels are faster.
            _enableQuickStopTimeout =
                invokeLaterInRoom({this, &SlotSpinButton::enableQuickStop}, StageHelper::getMillisForFrames(2));
        } else if (status == QuickStopStatus::NotAllowed) {
            logger.debug("Quick Stop is not allowed");
        } else {
            Text text = Text("Unknown QuickStopStatus: ") + Value(status);
            DebugMessagePopup::showBigPopup(text);
            logger.error("{0}", text);
        }
    }
    notifyAspect<"SlotSpinButton.onSpinResultArrived.after">(this, roomState);
}

void SlotSpinButton::enableQuickStop()
{
    if (notifyAspect<"SlotSpinButton.enableQuickStop">(this))
        return;
    // Comes first, because a click that is carried out below should find the button enabled, as a
    // click by the player would.
    setEnabled(true);
    // With a caption that offers the stop, the decision is left to the player's next click.
    if (changeButtonCaption("#Stop_Enabled"))
        return;
    if (std::exchange(_requestQuickStopWhenResultArrive, false)) {
        logger.debug("Quick Stop was requested earlier, requesting from client");
        // Without a sound, because onClicked() already played it when the player asked. The game
        // state has normally moved to SpinningResultArrived by now, which leads the event to
        // requestQuickStop().
        handleUISpinRequest(make<SpinButtonClickedEvent>(false));
    } else {
        logger.debug("Quick Stop was NOT requested earlier");
    }
    notifyAspect<"SlotSpinButton.enableQuickStop.after">(this);
}

void SlotSpinButton::onQuickStopRequest()
{
    if (notifyAspect<"SlotSpinButton.onQuickStopRequest">(this))
        return;
    // Also runs for the requests of requestQuickStop(), since they use the same signal. One stop
    // per spin is enough.
    setEnabled(false);
    notifyAspect<"SlotSpinButton.onQuickStopRequest.after">(this);
}

void SlotSpinButton::onAllReelsStopped()
{
    if (notifyAspect<"SlotSpinButton.onAllReelsStopped">(this))
        return;
    // An early click counts for its own spin only. Left set, it would stop the next spin without
    // being asked.
    _requestQuickStopWhenResultArrive = false;
    // A timer that fired now would offer a quick stop for reels that already stand still.
    _enableQuickStopTimeout = clearTimeoutInRoom(_enableQuickStopTimeout);
    if (_buttonCaption && !slotPm->isAutoSpinActive())
        _buttonCaption->gotoAndStop("#Regular");
    notifyAspect<"SlotSpinButton.onAllReelsStopped.after">(this);
}

// ---- Automatic spins ----

void SlotSpinButton::onAutoSpinRequest(bool selected)
{
    if (notifyAspect<"SlotSpinButton.onAutoSpinRequest">(this, selected))
        return;
    autoSpinSelected = selected;
    // Starts the first spin at once if possible. On a disabled button the selection is only
    // stored, where it keeps the Space key from spinning.
    if (selected && enabled())
        handleUISpinRequest(make<SpinButtonClickedEvent>(false));
    notifyAspect<"SlotSpinButton.onAutoSpinRequest.after">(this, selected);
}

void SlotSpinButton::onAutoSpinUpdated()
{
    if (notifyAspect<"SlotSpinButton.onAutoSpinUpdated">(this))
        return;
    // Sets the label directly, because changeButtonCaption() refuses changes during automatic
    // spins and could never show "#Auto".
    if (_buttonCaption)
        _buttonCaption->gotoAndStop(slotPm->isAutoSpinActive() ? "#Auto" : "#Regular");
    notifyAspect<"SlotSpinButton.onAutoSpinUpdated.after">(this);
}

bool SlotSpinButton::isAutoSpinEnabled()
{
    if (auto replaced = notifyAspect<"SlotSpinButton.isAutoSpinEnabled", bool>(this))
        return *replaced;
    // The property matters only in free spins: in the main game the result is true even if
    // "has_autospin_during_free_spins" is false.
    return _mainGameMode || _hasAutoSpinsDuringFreeSpins;
}

bool SlotSpinButton::isLongTouchEnabled()
{
    if (auto replaced = notifyAspect<"SlotSpinButton.isLongTouchEnabled", bool>([this] { return arrayOf(Ref(this)); }))
        return *replaced;
    // The message area asks this too, before it displays the hint about holding the button.
    return (Platform::current->isMobile() || forceLongTouch) && !_longTouchDisabled;
}

void SlotSpinButton::onTouchDown()
{
    if (notifyAspect<"SlotSpinButton.onTouchDown">([this] { return arrayOf(Ref(this)); }) || !enabled())
        return;
    // A new press starts clean, so an earlier long touch can't swallow its click.
    _wasLongTouched = false;
    // A finger that slides off the button and back causes a second event.
    _longTouchTimeoutInfo = clearTimeoutInRoom(_longTouchTimeoutInfo);
    if (isLongTouchEnabled())
        _longTouchTimeoutInfo = invokeLaterInRoom({this, &SlotSpinButton::onLongTouch}, kLongTouchMs);
    notifyAspect<"SlotSpinButton.onTouchDown.after">(this);
}

// A touch that ends without a click must neither start automatic spins later, nor suppress the next click.
void SlotSpinButton::onTouch(Ref<TouchEvent> event)
{
    // The click is handled first and may have released the clip, so _button is checked again.
    if (!_button || !event->getTouch(component(), TouchPhase::Ended))
        return;
    _longTouchTimeoutInfo = clearTimeoutInRoom(_longTouchTimeoutInfo);
    _wasLongTouched = false;
}

void SlotSpinButton::onLongTouch()
{
    // Checked again, because the button may have been disabled during the 750 ms since the press.
    if (notifyAspect<"SlotSpinButton.onLongTouch">(this) || !enabled())
        return;
    _longTouchTimeoutInfo = nullptr;
    // If nobody listens, the long touch isn't marked, and the release still counts as a normal
    // click.
    if (_longTouched->listenerCount() > 0) {
        _wasLongTouched = true;
        _longTouched->dispatch();
    }
    notifyAspect<"SlotSpinButton.onLongTouch.after">(this);
}

void SlotSpinButton::clearLongTouch()
{
    // Leaves _wasLongTouched alone, because onClicked() reads it right after this call.
    if (!notifyAspect<"SlotSpinButton.clearLongTouch">(this))
        _longTouchTimeoutInfo = clearTimeoutInRoom(_longTouchTimeoutInfo);
}
