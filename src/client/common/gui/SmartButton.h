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

// The button of the program. It makes one of any clip, whose labels "#Up", "#Over", "#Down" and "#Disabled" give the
// looks: a label with "_Animation" behind it is played on the way there. A child "buttonHitArea" says where it can be
// touched.
//
//     auto close = popup->fishSmartButton("close");
//     close->clicked()->add(this, &Popup::close);
class SmartButton : public Object, public virtual Destroyable, public virtual Responsive {
    CLASS()
public:
    static constexpr const char* DISABLED_FRAME = "#Disabled";
    static constexpr const char* DISABLED = "Disabled";

    // A clip has one button: fromClip() gives the one that is there.
    explicit SmartButton(Ref<RaraClip> clip, Text prefix = nullptr);
    static Ref<SmartButton> fromClip(Ref<RaraClip> clip, Text prefix = nullptr);
    // Null when there is none.
    static Ref<SmartButton> getSmartButton(Ref<RaraClip> clip);
    // Whether the clip has all looks that a button needs.
    static bool isSmartButtonReady(Ref<RaraClip> clip);
    // Functions that set it when they are called.
    static Function<void()> toResponsive(Ref<SmartButton> button, bool responsive);
    static Function<void()> toEnabled(Ref<SmartButton> button, bool enabled);

    // Null once it is destroyed, as the other signals are.
    PROPERTY Ref<Signal<>> clicked() const { return _clicked; }
    // Told before `clicked`.
    PROPERTY Ref<Signal<Ref<SmartButton>>> clickedWithButton() const { return _clickedWithButton; }
    PROPERTY Ref<Signal<>> mouseDown() const { return _mouseDown; }
    // Only where there is a mouse.
    PROPERTY Ref<Signal<>> mouseOver() const { return _mouseOver; }
    PROPERTY Ref<Signal<>> mouseRollOut() const { return _mouseRollOut; }

    PROPERTY Ref<RaraClip> raraClip() const { return _clip; }
    PROPERTY Ref<DisplayObject> displayObject() const;
    PROPERTY Ref<ButtonState> buttonState() const { return _state; }
    PROPERTY void setButtonState(Ref<ButtonState> state);
    // Chooses other looks: with "Gold" they are "#Gold_Up", "#Gold_Disabled" and so on.
    PROPERTY const Text& prefix() const { return _prefix; }
    PROPERTY void setPrefix(Text prefix);
    // Whether the prefix is "Pressed".
    PROPERTY bool pressed() const;
    PROPERTY void setPressed(bool pressed);

    // Disabled, it looks so and hears no touch. Enabling it makes it responsive too.
    PROPERTY bool enabled() const { return _enabled; }
    PROPERTY void setEnabled(bool enabled);
    // Not responsive, it keeps its looks and hears no touch. A disabled one never is.
    PROPERTY bool responsive() const { return _listening; }
    PROPERTY void setResponsive(bool responsive) override;
    // After the next click it is not responsive any more.
    void unResponsiveNextClick();

    PROPERTY bool controlHandCursor() const { return _controlHandCursor; }
    PROPERTY void setControlHandCursor(bool control) { _controlHandCursor = control; }
    PROPERTY bool visible() const;
    PROPERTY void setVisible(bool visible);
    PROPERTY Text name() const;
    PROPERTY void setName(Text name);

    // In milliseconds: a longer press is no click. Without a limit it is -1.
    PROPERTY int maxDownTimeForClick() const { return _maxDownTimeForClick; }
    PROPERTY void setMaxDownTimeForClick(int milliseconds) { _maxDownTimeForClick = milliseconds; }
    PROPERTY int mouseDownStartTime() const { return _mouseDownStartTime; }
    // Tells of long touches; the end of one is no click. Made when it is first asked for.
    PROPERTY Ref<LongTouchHelper> longTouchHelper();
    // Where it was touched last, in the clip's coordinates; null when it was not.
    PROPERTY std::optional<Point> clickPoint() const;
    // The linkage name of the sound in the clip's package, or null.
    PROPERTY const Text& clickSound() const { return _clickSound; }

    // Any look, until the state changes next.
    void gotoAndPlay(Text label, FunctionOrSignal functionOrSignal = nullptr);
    void gotoAndStop(Text label);
    Ref<DisplayObject> getChildByName(Text name) const;

    // Lets go of the clip, which can become another button.
    void destroy() override;

    // Free for whoever uses the button.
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
    // Whether it has ever played on the way to a state.
    bool _animated = false;
    Ref<Signal<>> _clicked = make<Signal<>>();
    Ref<Signal<Ref<SmartButton>>> _clickedWithButton = make<Signal<Ref<SmartButton>>>();
    Ref<Signal<>> _mouseDown = make<Signal<>>();
    Ref<Signal<>> _mouseOver = make<Signal<>>();
    Ref<Signal<>> _mouseRollOut = make<Signal<>>();
    // -1 while it is not pressed.
    int _mouseDownStartTime = -1;
    int _maxDownTimeForClick = -1;
    Ref<Touch> _touch;
    Ref<LongTouchHelper> _longTouchHelper;
    Ref<RaraClip> _hitArea;
    Rectangle _hitBounds;
    Text _clickSound;
};
