#pragma once

#include "common/gui/Destroyable.h"
#include "runtime/Signal.h"

class ButtonWrapper;
class DisplayObject;
class Event;
class RaraClip;
class SimpleButton;

// An older kind of button: a clip with a label for each of its looks, such as "#SelectedEnabled" and
// "#SelectedDisabled", and a child "button" that receives the clicks.
class SuperButton : public Object, public virtual Destroyable {
    CLASS()
public:
    explicit SuperButton(Ref<RaraClip> clip);

    // Shows the look with this name: for "Selected", that is the label "#SelectedEnabled" or "#SelectedDisabled". If
    // `frame` begins with "#", it is used as the label itself. A missing label or child raises an error.
    void gotoAndStop(Text frame, bool enabled = false);
    void gotoAndPlay(Text frame);
    void clearFrame(bool enabled = true);
    PROPERTY bool enabled() const { return _enabled; }
    PROPERTY void setEnabled(bool enabled);
    // True if the button shows its look "Selected", such as "#SelectedEnabled".
    PROPERTY bool selected() const;
    PROPERTY void setSelected(bool selected);

    PROPERTY Ref<Signal<>> clicked() const { return _clicked; }
    PROPERTY Ref<Signal<>> rolledOver() const { return _rolledOver; }
    PROPERTY Ref<Signal<>> mouseDown() const { return _mouseDown; }
    PROPERTY Ref<Signal<>> mouseUp() const { return _mouseUp; }

    PROPERTY Ref<RaraClip> clip() const { return _clip; }
    PROPERTY Ref<DisplayObject> displayObject() const;
    PROPERTY double alpha() const;
    PROPERTY void setAlpha(double alpha);
    PROPERTY double x() const;
    PROPERTY void setX(double x);
    PROPERTY double y() const;
    PROPERTY void setY(double y);
    PROPERTY double scaleX() const;
    PROPERTY void setScaleX(double scale);
    PROPERTY double scaleY() const;
    PROPERTY void setScaleY(double scale);
    PROPERTY bool visible() const;
    PROPERTY void setVisible(bool visible);
    PROPERTY Point location() const;
    PROPERTY void setLocation(Point location);
    void destroy() override;

    // The event of the last click.
    Ref<Event> lastClickEvent;

private:
    void redraw(bool play = false);
    void takeButton();
    void releaseButton();
    void listen(bool listen);
    void onClick(Ref<Event> event);
    void onRollOver();
    void onMouseDown();
    void onMouseUp();

    Ref<RaraClip> _clip;
    bool _enabled = false;
    Text _frame = "";
    Ref<SimpleButton> _button;
    // Receives the clicks if the child "button" is a clip; otherwise null.
    Ref<ButtonWrapper> _wrapper;
    Ref<List<Text>> _labels;
    Ref<Signal<>> _clicked = make<Signal<>>();
    Ref<Signal<>> _rolledOver = make<Signal<>>();
    Ref<Signal<>> _mouseDown = make<Signal<>>();
    Ref<Signal<>> _mouseUp = make<Signal<>>();
};
