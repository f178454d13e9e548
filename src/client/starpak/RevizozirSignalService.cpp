/*
 * Finds signals by the names of a service and an event. The registry keeps its services in the
 * order of registration, and its constructor adds the one for shared clip signals, so that one can
 * be used from the start.
 */
#include "starpak/RevizozirSignalService.h"

#include "starpak/utils/RaraClipSharedSignal.h"

Ref<SignalBase> RaraClipSharedSignalService::getEventSignal(Text event)
{
    return RaraClipSharedSignal::getSignal(event);
}

Ref<RevizozirSignalService> RevizozirSignalService::instance()
{
    static auto& registry = *new Ref(make<RevizozirSignalService>());
    return registry;
}

RevizozirSignalService::RevizozirSignalService() { registerService(make<RaraClipSharedSignalService>()); }

void RevizozirSignalService::registerService(Ref<IRevizozirSignalService> service)
{
    if (!_services->contains(service))
        _services->push(service);
}

void RevizozirSignalService::unRegisterService(Ref<IRevizozirSignalService> service) { _services->remove(service); }

Ref<SignalBase> RevizozirSignalService::getServiceSignal(Text serviceName, Text event)
{
    // The first service with the name decides: if it has no such signal, the search doesn't go on.
    for (auto service : _services)
        if (service->signalServiceName() == serviceName)
            return service->getEventSignal(event);
    return nullptr;
}
