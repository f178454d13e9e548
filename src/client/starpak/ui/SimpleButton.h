#pragma once

#include "common/gui/Destroyable.h"
#include "platform/display/Container.h"
#include "platform/display/Touch.h"
#include "starpak/definition/starclip/PlacedDefinitions.h"

// A button as packages have it, with a picture for each state. It tells of "click", and of "rollOver" as long as the
// pointer moves over it.
class SimpleButton : public Container, public virtual Destroyable {
    CLASS()
public:
    SimpleButton(Ref<RaraPak> pak, Ref<SimpleButtonDefinition> definition);

    // Off, it looks as always and hears no touch.
    PROPERTY bool enabled() const { return _enabled; }
    PROPERTY void setEnabled(bool enabled);
    // After the event "click". Null once destroyed.
    PROPERTY Ref<Signal<>> clicked() const { return _clicked; }
    void destroy() override;
    bool hearsMouse() const override { return false; }

private:
    enum State { None = -1, Up, Over, Down };

    void setState(State state);
    void show(const Ref<List<Ref<RaraClipPlaceObject>>>& objects);
    void onTouch(Ref<TouchEvent> event);
    void click();
    // Where there is a mouse, the pointer is still over it after a click.
    static State released();

    Ref<RaraPak> _pak;
    Ref<SimpleButtonDefinition> _definition;
    State _state = None;
    bool _enabled = false;
    Ref<Signal<>> _clicked = make<Signal<>>();
};
