#pragma once

#include "platform/display/DisplayObject.h"

void listenOnStage(Ref<DisplayObject> object, Ref<SignalBase> signal, Ref<Callable> listener);

// Listens to the signal as long as the object is on the stage, now and whenever it is added again.
template <class... A>
void listenOnStage(
    Ref<DisplayObject> object, const Ref<Signal<A...>>& signal, std::type_identity_t<Function<void(A...)>> listener)
{
    listenOnStage(std::move(object), Ref<SignalBase>(signal), listener.toCallable());
}
