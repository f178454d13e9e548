#include "platform/display/OnStage.h"

// Adds a listener to a signal while an object is on the stage. The object keeps it alive through its event listeners.
class StageListener : public Object {
    CLASS()
public:
    StageListener(Ref<SignalBase> signal, Ref<Callable> listener)
        : _signal(std::move(signal)), _listener(std::move(listener))
    {
    }
    void start() { _signal->add(_listener); }
    void stop() { _signal->remove(_listener); }

private:
    Ref<SignalBase> _signal;
    Ref<Callable> _listener;
};

void listenOnStage(Ref<DisplayObject> object, Ref<SignalBase> signal, Ref<Callable> listener)
{
    auto binding = make<StageListener>(std::move(signal), std::move(listener));
    object->addEventListener("addedToStage", {binding, &StageListener::start});
    object->addEventListener("removedFromStage", {binding, &StageListener::stop});
    if (object->stage())
        binding->start();
}

#include "platform/display/OnStage.classes.h"
