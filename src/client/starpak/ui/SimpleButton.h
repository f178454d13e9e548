#pragma once

#include "common/gui/Destroyable.h"
#include "platform/display/Container.h"
#include "platform/display/Touch.h"
#include "starpak/definition/starclip/PlacedDefinitions.h"

// A button of a package, with a picture for each state. It dispatches "click", and "rollOver" while the pointer moves
// over it.
class SimpleButton : public Container, public virtual Destroyable {
    CLASS()
public:
    SimpleButton(Ref<RaraPak> pak, Ref<SimpleButtonDefinition> definition);

    // Whether the button reacts to touches. A disabled button looks the same.
    PROPERTY bool enabled() const { return _enabled; }
    PROPERTY void setEnabled(bool enabled);
    // Dispatched after the event "click". Null after destroy().
    PROPERTY Ref<Signal<>> clicked() const { return _clicked; }
    void destroy() override;
    bool hearsMouse() const override { return false; }

private:
    enum State { None = -1, Up, Over, Down };

    void setState(State state);
    void show(const Ref<List<Ref<RaraClipPlaceObject>>>& objects);
    void onTouch(Ref<TouchEvent> event);
    void click();
    // Returns the state that the button shows after a click: Over on devices with a mouse, whose pointer is still over
    // the button, and otherwise Up.
    static State released();

    Ref<RaraPak> _pak;
    Ref<SimpleButtonDefinition> _definition;
    State _state = None;
    bool _enabled = false;
    Ref<Signal<>> _clicked = make<Signal<>>();
};
