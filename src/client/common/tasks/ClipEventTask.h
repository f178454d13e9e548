#pragma once

#include "common/tasks/AbstractTask.h"

class RaraClip;

// The common part of tasks that play a clip and complete when the clip raises a certain event. The clip may play on
// after that. `additionalFunction`, if there is one, is called just before the task completes.
class ClipEventTask : public AbstractTask {
    CLASS()
public:
    // `eventType` is the event at which the task completes. If it is null, it is "complete".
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
