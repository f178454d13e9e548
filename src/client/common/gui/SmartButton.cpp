/*
 * Follows the touches on a clip, moves between the states Up, Over and Down, and decides at the
 * release whether the press was a click. Touches enter through onTouch(), which picks a handler by
 * their phase; the handler shows the new state first and then dispatches the signal for it.
 * setEnabled() and setResponsive() both end in listen(), which decides whether touches are handled
 * at all. Labels and listeners can run code that calls destroy(), so members must be checked again
 * after a label was shown or a signal dispatched.
 */
#include "common/gui/SmartButton.h"

#include "Platform.h"
#include "common/gui/ButtonWrapperUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/LongTouchHelper.h"
#include "common/tasks/ClipGotoTask.h"
#include "common/tasks/ClipPlayTask.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/DestroyUtils.h"
#include "platform/clock/Clock.h"
#include "platform/display/Touch.h"
#include "starpak/definition/RaraPak.h"
#include "starpak/ui/RaraClip.h"

// The client property in which a clip holds its button.
static constexpr const char* kKey = "$_SmartButton_$";
static constexpr const char* kPressed = "Pressed";

SmartButton::SmartButton(Ref<RaraClip> clip, Text prefix) : _clip(clip), _state(ButtonState::Up), _prefix(prefix)
{
    // getSmartButton() finds the button through this property, which is how fromClip() avoids
    // making a second one for the same clip.
    clip->putClientProperty(kKey, Ref(this));
    GuiUtils::putViewManager(clip, Ref(this));
    clip->setTouchGroup(true);
    _hitArea = ButtonWrapperUtils::findButtonHitArea(clip);
    // The hit area is only a shape to measure, so it is hidden. Its bounds are taken once, in the
    // clip's coordinates; moving it later doesn't change where the button can be touched.
    if (_hitArea) {
        _hitArea->setVisible(false);
        _hitBounds = _hitArea->getBounds(clip);
        clip->hitTestCallback = {this, &SmartButton::hitTestArea};
    }
    _clickSound = clip->getClientProperty("clickSound").to<Text>();
    // This draws the first look and starts listening, so it comes after the fields that redraw()
    // reads have been set.
    setEnabled(true);
}

Ref<SmartButton> SmartButton::fromClip(Ref<RaraClip> clip, Text prefix)
{
    auto button = getSmartButton(clip);
    return button ? button : make<SmartButton>(clip, prefix);
}

Ref<SmartButton> SmartButton::getSmartButton(Ref<RaraClip> clip)
{
    return clip->getClientProperty(kKey).to<Ref<SmartButton>>();
}

bool SmartButton::isSmartButtonReady(Ref<RaraClip> clip)
{
    return clip->hasLabel("#Up") && clip->hasLabel("#Over") && clip->hasLabel("#Down");
}

Function<void()> SmartButton::toResponsive(Ref<SmartButton> button, bool responsive)
{
    return {button, [button, responsive] { button->setResponsive(responsive); }};
}

Function<void()> SmartButton::toEnabled(Ref<SmartButton> button, bool enabled)
{
    return {button, [button, enabled] { button->setEnabled(enabled); }};
}

void SmartButton::destroy()
{
    // A null clip marks a destroyed button, so a second call does nothing.
    if (!_clip)
        return;
    // The clip may have got another button or manager meanwhile.
    if (GuiUtils::getViewManager(_clip).toObject() == this)
        GuiUtils::removeViewManager(_clip);
    if (getSmartButton(_clip) == this) {
        _clip->removeClientProperty(kKey);
        _clip->hitTestCallback = nullptr;
    }
    // This must come before the clip is cleared, because listen() needs the clip to remove the
    // listener from it.
    listen(false);
    _clip = nullptr;
    _hitArea = nullptr;
    _touch = nullptr;
    _state = nullptr;
    _prefix = nullptr;
    _longTouchHelper = DestroyUtils::destroy(_longTouchHelper);
    _mouseOver = DestroyUtils::destroy(_mouseOver);
    _mouseDown = DestroyUtils::destroy(_mouseDown);
    _mouseRollOut = DestroyUtils::destroy(_mouseRollOut);
    _clickedWithButton = DestroyUtils::destroy(_clickedWithButton);
    _clicked = DestroyUtils::destroy(_clicked);
}

// ---- States and their looks ----

Text SmartButton::lookOf(const Ref<ButtonState>& state) const
{
    // With the prefix "Gold", the state Down gives "#Gold_Down", and a disabled button gives
    // "#Gold_Disabled" whatever its state. Without a prefix they are "#Down" and "#Disabled".
    return (_prefix.isEmpty() ? "#" : "#" + _prefix + "_") + (_enabled ? state->name() : Text(DISABLED));
}

void SmartButton::show(Ref<ButtonState> state, bool animated)
{
    // The state is set before drawing because redraw() takes the label from it.
    _state = state;
    // A click must work even if a command in the art fails.
    turn([&] { redraw(animated); });
}

void SmartButton::redraw(bool animated)
{
    // The owner may still change a button that was destroyed.
    if (!_clip)
        return;
    Text look = lookOf(_state);
    if (_controlHandCursor)
        _clip->setUseHandCursor(_enabled);
    // An animation is optional: if the clip has no such label, the button goes straight to the
    // still look. Once one has been played, `_animated` stays true, and still looks are shown
    // through a task from then on.
    if (animated && _clip->hasLabel(look + "_Animation")) {
        _animated = true;
        make<ClipPlayTask>(_clip, look + "_Animation")->execute();
    } else if (_animated) {
        make<ClipGotoTask>(_clip, look)->execute();
    } else {
        _clip->gotoAndStop(look);
    }
}

void SmartButton::setButtonState(Ref<ButtonState> state) { show(state, false); }

void SmartButton::setPrefix(Text prefix)
{
    _prefix = prefix;
    redraw(false);
}

bool SmartButton::pressed() const { return _prefix == kPressed; }
void SmartButton::setPressed(bool pressed) { setPrefix(pressed ? kPressed : nullptr); }

void SmartButton::gotoAndPlay(Text label, FunctionOrSignal functionOrSignal)
{
    ClipUtils::gotoAndPlay(_clip, label, functionOrSignal);
}

void SmartButton::gotoAndStop(Text label) { _clip->gotoAndStop(label); }

// ---- Enabling and disabling ----

void SmartButton::setEnabled(bool enabled)
{
    _enabled = enabled;
    // A button disabled in the middle of a press would otherwise come back as Down when it is
    // enabled again.
    if (!enabled)
        _state = ButtonState::Up;
    redraw(false);
    listen(enabled);
}

void SmartButton::setResponsive(bool responsive) { listen(responsive && _enabled); }
void SmartButton::unResponsiveNextClick()
{
    _clicked->addOnce(this, [this] { setResponsive(false); });
}

void SmartButton::listen(bool listen)
{
    // Without a clip this stays false, so a destroyed button can't become responsive again.
    _listening = listen && _clip;
    if (_listening)
        _clip->addEventListener("touch", {this, &SmartButton::onTouch});
    else if (_clip)
        _clip->removeEventListener("touch", {this, &SmartButton::onTouch});
}

// ---- Touches. Commands in labels and listeners may destroy the button ----

static bool hasMouse() { return Platform::current && Platform::current->isCanvasOrWindows(); }

// Signals are null after destroy(), which a command in the label shown just before may have
// called.
static void tell(const Ref<Signal<>>& signal)
{
    if (signal)
        signal->dispatch();
}

void SmartButton::onTouch(Ref<TouchEvent> event)
{
    // An earlier listener of the same event may have stopped this button from listening.
    if (!_listening)
        return;
    _touch = event->getTouch(_clip);
    // No touch on the clip means that the pointer has left it. The way back to Up is animated only
    // if the button was down.
    if (!_touch) {
        rollOut(_state == ButtonState::Down);
        return;
    }
    auto phase = _touch->phase();
    if (phase == TouchPhase::Hover)
        onHover();
    else if (phase == TouchPhase::Began && _state != ButtonState::Down)
        press();
    else if (phase == TouchPhase::Moved)
        onMoved();
    else if (phase == TouchPhase::Ended && _state == ButtonState::Down)
        release();
    else if (phase == TouchPhase::Ended)
        _mouseDownStartTime = -1;
}

void SmartButton::onHover()
{
    // Without a mouse there is no Over state, so a hover just brings the button back to Up.
    if (!hasMouse()) {
        if (_state != ButtonState::Up)
            show(ButtonState::Up, false);
    } else if (_state != ButtonState::Over) {
        show(ButtonState::Over, true);
        tell(_mouseOver);
    }
}

void SmartButton::onMoved()
{
    // Dragging the finger off the button cancels the press, and dragging it back on while the
    // touch lasts presses it again.
    bool isHit = bool(_clip->hitTest(_touch->getLocation(_clip)));
    if (_state == ButtonState::Down && !isHit)
        rollOut(true);
    else if (_state == ButtonState::Up && isHit)
        press();
}

void SmartButton::press()
{
    show(ButtonState::Down, true);
    // A press may leave the button and come back. Its time counts from the beginning.
    if (_mouseDownStartTime == -1)
        _mouseDownStartTime = Clock::the().milliseconds();
    tell(_mouseDown);
}

void SmartButton::rollOut(bool animated)
{
    show(ButtonState::Up, animated);
    tell(_mouseRollOut);
}

void SmartButton::release()
{
    // Without a mouse nothing rests on the button after the finger is lifted, so it returns to Up.
    // isClick() must run before the start time is cleared, since it measures the press from it.
    show(hasMouse() ? ButtonState::Over : ButtonState::Up, true);
    bool accepted = isClick();
    _mouseDownStartTime = -1;
    // The screen may have disappeared while the finger was down.
    if (accepted && _clip && _clip->stage())
        click();
}

bool SmartButton::isClick() const
{
    // With a limit of 500 and a press begun at 1000, a release at 1500 is still a click, but one
    // at 1501 is not. A limit of -1 or 0 turns the check off.
    bool isTooLong = _maxDownTimeForClick > 0 && _mouseDownStartTime > 0
        && Clock::the().milliseconds() - _mouseDownStartTime > _maxDownTimeForClick;
    return !isTooLong && !LongTouchHelper::wasLongTouched_(_longTouchHelper);
}

void SmartButton::click()
{
    if (!_clickSound.isNull())
        _clip->pak()->playSound(_clickSound);
    // A failing command in this label must not keep the signals below from being dispatched.
    turn([&] { _clip->gotoAndStop("#Clicked"); });
    // If a hook returns true, it has taken over the click, and neither signal is dispatched.
    if (notifyAspect<"SmartButton.clicked">(this))
        return;
    // Each signal is checked on its own, because a listener of the first may destroy the button.
    if (_clickedWithButton)
        _clickedWithButton->dispatchInTurns(Ref(this));
    if (_clicked)
        _clicked->dispatchInTurns();
}

Ref<LongTouchHelper> SmartButton::longTouchHelper()
{
    // The helper starts listening when it is created, so long touches block clicks only after
    // someone has asked for it.
    if (!_longTouchHelper) {
        _longTouchHelper = make<LongTouchHelper>(_clip);
        _longTouchHelper->listen();
    }
    return _longTouchHelper;
}

std::optional<Point> SmartButton::clickPoint() const
{
    // onTouch() replaces the touch at each event, so the point is gone once the pointer has left
    // the clip.
    return _touch ? std::optional(_touch->getLocation(_clip)) : std::nullopt;
}

Ref<DisplayObject> SmartButton::hitTestArea(Point point)
{
    // Both tests must pass: the clip itself must take touches at this point, and the point must
    // lie in the hit area. Null means no hit.
    if (!_clip || !_clip->takesTouchAt(point) || !_hitBounds.contains(point))
        return nullptr;
    return _hitArea;
}

// ---- Properties of the clip ----

Ref<DisplayObject> SmartButton::displayObject() const { return _clip; }
// The methods from here on use the clip directly, so they may be called only before destroy().
bool SmartButton::visible() const { return _clip->visible(); }
void SmartButton::setVisible(bool visible) { _clip->setVisible(visible); }
Text SmartButton::name() const { return _clip->name(); }
void SmartButton::setName(Text name) { _clip->setName(name); }
Ref<DisplayObject> SmartButton::getChildByName(Text name) const { return _clip->getChildByName(name); }
