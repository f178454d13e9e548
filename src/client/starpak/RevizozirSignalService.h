#pragma once

#include "runtime/Runtime.h"

// Provides signals by the names of events.
class IRevizozirSignalService : public Interface {
    INTERFACE()
    virtual Text signalServiceName() = 0;
    // Returns the signal for this event, or null if there is none.
    virtual Ref<SignalBase> getEventSignal(Text event) = 0;
};

// Provides the signals that clips and code of all packages share (RaraClipSharedSignal).
class RaraClipSharedSignalService : public Object, public virtual IRevizozirSignalService {
    CLASS()
public:
    PROPERTY Text signalServiceName() override { return "RaraClipSharedSignal"; }
    Ref<SignalBase> getEventSignal(Text event) override;
};

// Finds a signal by the name of a service, such as "RoomSignals" while a room is open, and the name of an event.
class RevizozirSignalService : public Object {
    CLASS()
public:
    PROPERTY static Ref<RevizozirSignalService> instance();
    RevizozirSignalService();

    void registerService(Ref<IRevizozirSignalService> service);
    void unRegisterService(Ref<IRevizozirSignalService> service);
    // Returns the signal of a service for this event. Returns null if there is no such service. If two services have
    // the same name, the one registered first is used.
    Ref<SignalBase> getServiceSignal(Text serviceName, Text event);

private:
    Ref<List<Ref<IRevizozirSignalService>>> _services = make<List<Ref<IRevizozirSignalService>>>();
};
