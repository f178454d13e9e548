#pragma once

#include "common/gui/ButtonState.h"
#include "common/gui/Destroyable.h"
#include "runtime/Signal.h"

class DisplayObject;
class TouchEvent;

// Makes any display object clickable, without changing how it looks. Used for areas that can be tapped anywhere.
class TouchHelper : public Object, public virtual Destroyable {
    CLASS()
public:
    explicit TouchHelper(Ref<DisplayObject> object, Ref<DisplayObject> excluded = nullptr);
    // Excludes an object, such as a button in the clickable area: its touches are ignored. Null is allowed.
    void addExcluded(Ref<DisplayObject> object);

    PROPERTY Ref<Signal<>> clicked() const { return _clicked; }
    PROPERTY Ref<Signal<>> mouseDown() const { return _mouseDown; }
    // Dispatched when the pointer is above the object. `mouseRollOut` is dispatched when it leaves the object. Both can
    // be dispatched repeatedly while the pointer moves.
    PROPERTY Ref<Signal<>> mouseOver() const { return _mouseOver; }
    PROPERTY Ref<Signal<>> mouseRollOut() const { return _mouseRollOut; }
    void destroy() override;

private:
    void onTouch(Ref<TouchEvent> event);
    void become(Ref<ButtonState> state, const Ref<Signal<>>& told);

    Ref<DisplayObject> _object;
    Ref<List<Ref<DisplayObject>>> _excluded = make<List<Ref<DisplayObject>>>();
    // Whether the object is idle, under the pointer or pressed. Null before the first touch.
    Ref<ButtonState> _state;
    Ref<Signal<>> _clicked = make<Signal<>>();
    Ref<Signal<>> _mouseDown = make<Signal<>>();
    Ref<Signal<>> _mouseOver = make<Signal<>>();
    Ref<Signal<>> _mouseRollOut = make<Signal<>>();
};
