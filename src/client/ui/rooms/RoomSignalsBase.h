#pragma once

#include "common/gui/Destroyable.h"
#include "starpak/RevizozirSignalService.h"

// The signals of the open room. Art and scripts reach them by name, through the service "RoomSignals". Each kind of
// room adds its own signals as properties. All signals are null after the player has left the room.
class RoomSignalsBase : public Object, public virtual IRevizozirSignalService, public virtual Destroyable {
    CLASS()
public:
    ON_INIT virtual void init();
    ON_DESTROY void destroy() override;

    // Dispatched while the room loads, with the progress in percent.
    PROPERTY Ref<Signal<int>> roomLoadProgressUpdated();
    // Dispatched when the room has been built, but isn't visible yet.
    PROPERTY Ref<Signal<>> roomFullyInitialized();
    // Dispatched when a room has been added to the stage. Despite its name, this is for every kind of room.
    PROPERTY Ref<Signal<>> slotRoomAddedToStage();
    // Dispatched when the parts of the room have been arranged on the screen. This happens when the room is first
    // shown, and each time the size of the screen changes.
    PROPERTY Ref<Signal<>> roomLayoutEnded();
    PROPERTY Ref<Signal<>> roomDestroying();

    PROPERTY Text signalServiceName() override { return "RoomSignals"; }
    Ref<SignalBase> getEventSignal(Text event) override { return getSignal(event); }

protected:
    // Returns the signal with this name. If no property has this name, creates a signal that carries one value.
    Ref<SignalBase> getSignal(Text name);
    template <class... A> Ref<Signal<A...>> signalNamed(const Text& name);

private:
    Ref<Map<Text, Ref<SignalBase>>> _signals;
};

template <class... A> Ref<Signal<A...>> RoomSignalsBase::signalNamed(const Text& name)
{
    if (!_signals)
        return nullptr;
    if (!_signals->has(name))
        _signals->set(name, make<Signal<A...>>());
    return as<Signal<A...>>(_signals->get(name));
}
