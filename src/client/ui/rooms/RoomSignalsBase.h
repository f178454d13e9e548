#pragma once

#include "common/gui/Destroyable.h"
#include "starpak/RevizozirSignalService.h"

// The signals of the room that is open. Art and scripts reach them by name, through the service "RoomSignals". Each
// kind of room adds its own, as properties. After the room is left they are all null.
class RoomSignalsBase : public Object, public virtual IRevizozirSignalService, public virtual Destroyable {
    CLASS()
public:
    ON_INIT virtual void init();
    ON_DESTROY void destroy() override;

    // With per cent.
    PROPERTY Ref<Signal<int>> roomLoadProgressUpdated();
    // It is built, and not yet seen.
    PROPERTY Ref<Signal<>> roomFullyInitialized();
    // In every kind of room.
    PROPERTY Ref<Signal<>> slotRoomAddedToStage();
    // After the first layout, and after each resize.
    PROPERTY Ref<Signal<>> roomLayoutEnded();
    PROPERTY Ref<Signal<>> roomDestroying();

    PROPERTY Text signalServiceName() override { return "RoomSignals"; }
    Ref<SignalBase> getEventSignal(Text event) override { return getSignal(event); }

protected:
    // A name that no property has gives a new signal, which carries one value.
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
