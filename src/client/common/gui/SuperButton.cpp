/*
 * Shows a button whose looks are labelled frames of a clip, and passes on the input of the child
 * "button" in the current frame. The state is a name and a flag, _frame and _enabled. Each change
 * of look stores them and then calls redraw(), which lets go of the old child, moves the clip and
 * connects the new child. Clicks end in onClick(), whichever type the child has.
 */
#include "common/gui/SuperButton.h"

#include "common/gui/ButtonWrapper.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/StageHelper.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/DestroyUtils.h"
#include "platform/display/MouseEvent.h"
#include "starpak/ui/RaraClip.h"
#include "starpak/ui/SimpleButton.h"

static constexpr const char* kSelected = "Selected";

SuperButton::SuperButton(Ref<RaraClip> clip) : _clip(clip), _labels(ClipUtils::findFrameLabels(clip))
{
    clip->setMouseEnabled(false);
    // Draws the first look. The name is still empty, so the clip must have the label "#Enabled"
    // and a child "button" there.
    setEnabled(true);
}

void SuperButton::destroy()
{
    // Must come first, while the child is still held. Afterwards the looks and the properties of
    // the clip can't be used, because they need _clip.
    releaseButton();
    _clip = nullptr;
    _labels = nullptr;
    _clicked->removeAll();
}

// ---- Looks ----

void SuperButton::gotoAndStop(Text frame, bool enabled)
{
    _frame = frame.trim();
    setEnabled(enabled);
}

void SuperButton::gotoAndPlay(Text frame)
{
    _frame = frame.trim();
    // The button takes no clicks while the animation plays, nor after it, until a later call
    // enables it. The name "Intro" plays from the label "#IntroDisabled".
    _enabled = false;
    redraw(true);
}

void SuperButton::clearFrame(bool enabled)
{
    _frame = "";
    setEnabled(enabled);
}

void SuperButton::setEnabled(bool enabled)
{
    _enabled = enabled;
    redraw();
}

bool SuperButton::selected() const { return _frame == kSelected; }

void SuperButton::setSelected(bool selected)
{
    // Deselecting leads to the plain look, "#Enabled" or "#Disabled", whatever look was shown
    // before.
    _frame = selected ? kSelected : "";
    redraw();
}

void SuperButton::redraw(bool play)
{
    // The old child must be released before the clip moves, since the new frame may have a
    // different one.
    releaseButton();
    // An empty name gives "#Enabled" or "#Disabled", and "Selected" gives "#SelectedEnabled" or
    // "#SelectedDisabled". A name such as "#Glow" is used unchanged, so _enabled then affects just
    // the child.
    Text label = _frame.startsWith("#") ? _frame : "#" + _frame + (_enabled ? "Enabled" : "Disabled");
    if (!_labels->contains(label))
        throw Error("Unknown Frame Label '" + label + "' in RaraClip " + _clip->toStringSpecial() + "(_frame = '"
            + _frame + "')");
    if (play)
        _clip->gotoAndPlay(label);
    else
        _clip->gotoAndStop(label);
    // Looks up the child after the move, so that it is the one in the new frame.
    takeButton();
}

// ---- The child that is pressed. Each look may have its own ----

void SuperButton::takeButton()
{
    auto child = _clip->getChildByName("button");
    // A disabled look may do without the child, because nothing has to be clicked there.
    if (_enabled && !child)
        throw Error("SuperButton's child must exist and be a SimpleButton or a Clip named 'button' ");
    _button = as<SimpleButton>(child);
    if (_button) {
        _button->setEnabled(_enabled);
        if (_enabled)
            listen(true);
    } else if (auto clip = as<RaraClip>(child); clip && _enabled) {
        // A clip reports clicks only. The signals for rolling over and for pressing and releasing
        // the mouse come just from a SimpleButton.
        _wrapper = ButtonWrapper::wrapButton(clip);
        _wrapper->addClickHandler({this, [this](Value, bool, Ref<Event> event) { onClick(event); }});
    }
}

void SuperButton::releaseButton()
{
    if (_button)
        listen(false);
    _button = nullptr;
    _wrapper = DestroyUtils::destroy(_wrapper);
}

void SuperButton::listen(bool listen)
{
    // Adding and removing share one list of events, so that releaseButton() removes exactly what
    // takeButton() added.
    auto hear = [&](const char* type, EventDispatcher::Listener listener) {
        if (listen)
            _button->addEventListener(type, listener);
        else
            _button->removeEventListener(type, listener);
    };
    hear(MouseEvent::CLICK, {this, &SuperButton::onClick});
    hear(MouseEvent::MOUSE_DOWN, {this, &SuperButton::onMouseDown});
    hear(MouseEvent::MOUSE_UP, {this, &SuperButton::onMouseUp});
    hear(MouseEvent::ROLL_OVER, {this, &SuperButton::onRollOver});
}

void SuperButton::onClick(Ref<Event> event)
{
    // Stored before the signal is dispatched, so that its listeners can read the event.
    lastClickEvent = event;
    _clicked->dispatch();
    StageHelper::requestFocus();
}

void SuperButton::onRollOver() { _rolledOver->dispatch(); }
void SuperButton::onMouseDown() { _mouseDown->dispatch(); }
void SuperButton::onMouseUp() { _mouseUp->dispatch(); }

// ---- Properties of the clip ----

Ref<DisplayObject> SuperButton::displayObject() const { return _clip; }
double SuperButton::alpha() const { return _clip->alpha(); }
void SuperButton::setAlpha(double alpha) { _clip->setAlpha(alpha); }
double SuperButton::x() const { return _clip->x(); }
void SuperButton::setX(double x) { _clip->setX(x); }
double SuperButton::y() const { return _clip->y(); }
void SuperButton::setY(double y) { _clip->setY(y); }
double SuperButton::scaleX() const { return _clip->scaleX(); }
void SuperButton::setScaleX(double scale) { _clip->setScaleX(scale); }
double SuperButton::scaleY() const { return _clip->scaleY(); }
void SuperButton::setScaleY(double scale) { _clip->setScaleY(scale); }
bool SuperButton::visible() const { return _clip->visible(); }
void SuperButton::setVisible(bool visible) { _clip->setVisible(visible); }
Point SuperButton::location() const { return GuiUtils::location(_clip); }
void SuperButton::setLocation(Point location) { GuiUtils::setLocation(_clip, location); }
