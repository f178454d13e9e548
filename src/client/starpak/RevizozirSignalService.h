#pragma once

#include "runtime/Runtime.h"

// Gives out its signals by the names of events.
class IRevizozirSignalService : public Interface {
    INTERFACE()
    virtual Text signalServiceName() = 0;
    // Null when it has none.
    virtual Ref<SignalBase> getEventSignal(Text event) = 0;
};

// The signals that clips of all packages share by name.
class RaraClipSharedSignalService : public Object, public virtual IRevizozirSignalService {
    CLASS()
public:
    PROPERTY Text signalServiceName() override { return "RaraClipSharedSignal"; }
    Ref<SignalBase> getEventSignal(Text event) override;
};

// Finds a signal by the name of a service, such as "RoomSignals" while a room is open, and that of an event.
class RevizozirSignalService : public Object {
    CLASS()
public:
    PROPERTY static Ref<RevizozirSignalService> instance();
    RevizozirSignalService();

    void registerService(Ref<IRevizozirSignalService> service);
    void unRegisterService(Ref<IRevizozirSignalService> service) { _services->remove(service); }
    // Of two services with one name the earlier one answers; null when there is none.
    Ref<SignalBase> getServiceSignal(Text serviceName, Text event);

private:
    Ref<List<Ref<IRevizozirSignalService>>> _services = make<List<Ref<IRevizozirSignalService>>>();
};
