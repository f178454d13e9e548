#pragma once

#include "runtime/Runtime.h"

class DisplayObject;
class RaraClip;

// Signals that clips and code of all packages share by name. Their argument is the clip that dispatches them, or any
// other value.
class RaraClipSharedSignal : public Object {
    CLASS()
public:
    // Returns the signal with this name, and creates it on first use.
    static Ref<Signal<Value>> getSignal(Text eventName);
    // Dispatches the signal with this name. Does nothing if nobody has called getSignal() with this name yet.
    static void dispatch(Text eventName, Ref<RaraClip> clip);
    // Dispatches the signal "eventName_Enable" or "eventName_Disable".
    static void dispatchControlsEnabled(Text eventName, bool enabled, Ref<RaraClip> clip = nullptr);
    // Calls the listener only while the view is on the stage.
    static void listenDuringOnStage(Ref<DisplayObject> view, Text eventName, Function<void(Value)> listener);
    // Removes all signals with their listeners. Called at a restart.
    static void reset();

private:
    static inline Ref<Map<Text, Ref<Signal<Value>>>> _signals;
};
