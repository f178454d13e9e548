#pragma once

#include "common/tasks/AbstractTask.h"

class RaraClip;

// What the tasks that play a clip have in common: they end with an event of the clip, which plays on. On the way
// out they call one more function, if they are given one.
class ClipEventTask : public AbstractTask {
    CLASS()
public:
    // Without an event type it is "complete".
    ClipEventTask(Ref<RaraClip> clip, Text label, bool stopOnCancel, Text eventType);

    PROPERTY Ref<RaraClip> clip() const { return _clip; }
    PROPERTY const Text& label() const { return _label; }
    PROPERTY const Text& eventType() const { return _eventType; }
    PROPERTY bool stopOnCancel() const { return _stopOnCancel; }
    PROPERTY const AnyFunction& additionalFunction() const { return _additionalFunction; }
    PROPERTY void setAdditionalFunction(AnyFunction function) { _additionalFunction = std::move(function); }

    void cancel() override;

protected:
    void listen();
    void stopListening();
    void finish();

private:
    Ref<RaraClip> _clip;
    Text _label;
    bool _stopOnCancel;
    Text _eventType;
    AnyFunction _additionalFunction;
};
