#include "ApplicationRestartHelper.h"

#include "common/ApplicationRestartSignal.h"

Ref<Signal<>> ApplicationRestartHelper::createSignal()
{
    auto signal = make<Signal<>>();
    ApplicationRestartSignal::signal()->add({signal, [signal = signal.get()] { signal->removeAll(); }});
    return signal;
}
