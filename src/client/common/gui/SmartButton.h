#pragma once

#include "common/gui/ButtonState.h"
#include "common/gui/Destroyable.h"
#include "common/gui/Responsive.h"
#include "common/utils/FunctionOrSignal.h"
#include "runtime/Optional.h"

class DisplayObject;
class LongTouchHelper;
class RaraClip;
class Touch;
class TouchEvent;

// The standard button. It turns any clip into a button. The clip's labels "#Up", "#Over", "#Down" and "#Disabled" show
// its states; a label such as "#Down_Animation" is played when the button enters that state. A child "buttonHitArea"
// marks where the button can be touched.
//
//     auto close = popup->fishSmartButton("close");
//     close->clicked()->add(this, &Popup::close);
class SmartButton : public Object, public virtual Destroyable, public virtual Responsive {
    CLASS()
public:
    static constexpr const char* DISABLED_FRAME = "#Disabled";
    static constexpr const char* DISABLED = "Disabled";

    // A clip has only one button: fromClip() returns the existing one, or creates it.
    explicit SmartButton(Ref<RaraClip> clip, Text prefix = nullptr);
    static Ref<SmartButton> fromClip(Ref<RaraClip> clip, Text prefix = nullptr);
    // Returns the button that was created for this clip, or null if there is none yet.
    static Ref<SmartButton> getSmartButton(Ref<RaraClip> clip);
    // Returns true if the clip has all labels that a button needs.
    static bool isSmartButtonReady(Ref<RaraClip> clip);
    // Returns a function that makes the button responsive, or not, when it is called. toEnabled() does the same for
    // enabling the button.
    static Function<void()> toResponsive(Ref<SmartButton> button, bool responsive);
    static Function<void()> toEnabled(Ref<SmartButton> button, bool enabled);

    // Dispatched when the player clicks the button. Like all signals of a button, it is null after destroy().
    PROPERTY Ref<Signal<>> clicked() const { return _clicked; }
    // Dispatched at each click, right before `clicked`. Carries this button.
    PROPERTY Ref<Signal<Ref<SmartButton>>> clickedWithButton() const { return _clickedWithButton; }
    PROPERTY Ref<Signal<>> mouseDown() const { return _mouseDown; }
    // Dispatched when the mouse pointer enters the button, but only on platforms with a mouse. `mouseRollOut` is
    // dispatched when it leaves the button.
    PROPERTY Ref<Signal<>> mouseOver() const { return _mouseOver; }
    PROPERTY Ref<Signal<>> mouseRollOut() const { return _mouseRollOut; }

    PROPERTY Ref<RaraClip> raraClip() const { return _clip; }
    PROPERTY Ref<DisplayObject> displayObject() const;
    PROPERTY Ref<ButtonState> buttonState() const { return _state; }
    PROPERTY void setButtonState(Ref<ButtonState> state);
    // The prefix of the labels that show the button's states. With "Gold", they are "#Gold_Up", "#Gold_Disabled" and so
    // on.
    PROPERTY const Text& prefix() const { return _prefix; }
    PROPERTY void setPrefix(Text prefix);
    // True if the button shows the labels with the prefix "Pressed", such as "#Pressed_Up".
    PROPERTY bool pressed() const;
    PROPERTY void setPressed(bool pressed);

    // A disabled button shows "#Disabled" and ignores touches. Enabling a button also makes it responsive.
    PROPERTY bool enabled() const { return _enabled; }
    PROPERTY void setEnabled(bool enabled);
    // A button that isn't responsive ignores touches, but looks the same. A disabled button is never responsive.
    PROPERTY bool responsive() const { return _listening; }
    PROPERTY void setResponsive(bool responsive) override;
    // Makes the button ignore touches after the next click.
    void unResponsiveNextClick();

    PROPERTY bool controlHandCursor() const { return _controlHandCursor; }
    PROPERTY void setControlHandCursor(bool control) { _controlHandCursor = control; }
    PROPERTY bool visible() const;
    PROPERTY void setVisible(bool visible);
    PROPERTY Text name() const;
    PROPERTY void setName(Text name);

    // The longest press that counts as a click, in milliseconds. -1 means no limit.
    PROPERTY int maxDownTimeForClick() const { return _maxDownTimeForClick; }
    PROPERTY void setMaxDownTimeForClick(int milliseconds) { _maxDownTimeForClick = milliseconds; }
    PROPERTY int mouseDownStartTime() const { return _mouseDownStartTime; }
    // Notifies of long touches of the button, which then don't count as clicks. The helper is created when this is
    // first called.
    PROPERTY Ref<LongTouchHelper> longTouchHelper();
    // The last place where the button was touched, in the clip's coordinates, or null.
    PROPERTY std::optional<Point> clickPoint() const;
    // The sound that a click plays, by its full name in the clip's package (its linkage name); null if there is none.
    PROPERTY const Text& clickSound() const { return _clickSound; }

    // Shows any label of the clip, until the button's state changes.
    void gotoAndPlay(Text label, FunctionOrSignal functionOrSignal = nullptr);
    void gotoAndStop(Text label);
    Ref<DisplayObject> getChildByName(Text name) const;

    // Releases the clip, which can then be used for another button.
    void destroy() override;

    // Any data that the owner wants to keep with this button. The button itself doesn't use it.
    Value extraData;

private:
    void show(Ref<ButtonState> state, bool animated);
    void redraw(bool animated);
    Text lookOf(const Ref<ButtonState>& state) const;
    void listen(bool listen);

    void onTouch(Ref<TouchEvent> event);
    void onHover();
    void onMoved();
    void press();
    void rollOut(bool animated);
    void release();
    bool isClick() const;
    void click();
    Ref<DisplayObject> hitTestArea(Point point);

    Ref<RaraClip> _clip;
    Ref<ButtonState> _state;
    Text _prefix;
    bool _listening = false;
    bool _enabled = false;
    bool _controlHandCursor = true;
    // True once an animation between two states has been played.
    bool _animated = false;
    Ref<Signal<>> _clicked = make<Signal<>>();
    Ref<Signal<Ref<SmartButton>>> _clickedWithButton = make<Signal<Ref<SmartButton>>>();
    Ref<Signal<>> _mouseDown = make<Signal<>>();
    Ref<Signal<>> _mouseOver = make<Signal<>>();
    Ref<Signal<>> _mouseRollOut = make<Signal<>>();
    // The value of Clock::milliseconds() when the press began; -1 while the button isn't pressed.
    int _mouseDownStartTime = -1;
    int _maxDownTimeForClick = -1;
    Ref<Touch> _touch;
    Ref<LongTouchHelper> _longTouchHelper;
    Ref<RaraClip> _hitArea;
    Rectangle _hitBounds;
    Text _clickSound;
};
