/*
 * Keeps the signals of a room in a map by name. Reading a signal property creates its signal if
 * the map has none yet, which init() uses to fill the map.
 */
#include "ui/rooms/RoomSignalsBase.h"

#include "platform/log/Log.h"

static constinit Log logger(RoomSignalsBase::record);

void RoomSignalsBase::init()
{
    // The map must exist before the properties are read, since signalNamed() returns null without
    // it.
    _signals = make<Map<Text, Ref<SignalBase>>>();
    // Only the property knows the types that a signal carries. So all signals are created here, before anybody can ask
    // for them by name.
    for (auto* type = &classOf(); type; type = type->base())
        for (auto& member : type->members())
            if (member.kind == Member::Kind::Property && member.reader && !member.isStatic)
                member.get(*this);
    RevizozirSignalService::instance()->registerService(this);
}

void RoomSignalsBase::destroy()
{
    // Taking the map away first makes a second call harmless, and a listener that asks for a
    // signal during the cleanup gets null.
    auto signals = std::exchange(_signals, nullptr);
    if (!signals)
        return;
    RevizozirSignalService::instance()->unRegisterService(this);
    logger.debug("#$# Destroying");
    for (auto [name, signal] : signals) {
        logger.debug("Destroying Slot Room Signal '{0}'", name);
        signal->removeAll();
    }
}

Ref<SignalBase> RoomSignalsBase::getSignal(Text name)
{
    if (_signals && _signals->has(name))
        return _signals->get(name);
    return signalNamed<Value>(name);
}

Ref<Signal<int>> RoomSignalsBase::roomLoadProgressUpdated() { return signalNamed<int>("roomLoadProgressUpdated"); }
Ref<Signal<>> RoomSignalsBase::roomFullyInitialized() { return signalNamed<>("roomFullyInitialized"); }
Ref<Signal<>> RoomSignalsBase::slotRoomAddedToStage() { return signalNamed<>("slotRoomAddedToStage"); }
// The name in the map differs from the property, so art and scripts must ask for
// "roomLayoutCompleted".
Ref<Signal<>> RoomSignalsBase::roomLayoutEnded() { return signalNamed<>("roomLayoutCompleted"); }
Ref<Signal<>> RoomSignalsBase::roomDestroying() { return signalNamed<>("roomDestroying"); }
