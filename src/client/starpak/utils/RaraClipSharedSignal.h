#pragma once

#include "runtime/Runtime.h"

class DisplayObject;
class RaraClip;

// Signals that clips and code of all packages share by name. They carry the clip that tells, or any other value.
class RaraClipSharedSignal : public Object {
    CLASS()
public:
    // Made when it is first asked for.
    static Ref<Signal<Value>> getSignal(Text eventName);
    // Nobody is told of a name that nobody has asked for.
    static void dispatch(Text eventName, Ref<RaraClip> clip);
    // Tells "name_Enable" or "name_Disable".
    static void dispatchControlsEnabled(Text eventName, bool enabled, Ref<RaraClip> clip = nullptr);
    // As long as the view is on the stage.
    static void listenDuringOnStage(Ref<DisplayObject> view, Text eventName, Function<void(Value)> listener);
    // For a restart: those who listened are not told any more.
    static void reset();

private:
    static inline Ref<Map<Text, Ref<Signal<Value>>>> _signals;
};
