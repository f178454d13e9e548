#pragma once

#include "common/utils/HashMap.h"

// Functions that the application, its modules and scripts offer each other by name, such as "RetryPopup.isOpen". The
// map is cleared at every restart.
class SharedMap : public Object {
    CLASS()
public:
    // registerGet() registers the function that getValue() calls for the key, and registerSet() the one that setValue()
    // calls. They replace an earlier function for the same key.
    static void registerGet(Text key, AnyFunction getter) { getters()->put(key, getter); }
    static void registerSet(Text key, AnyFunction setter) { setters()->put(key, setter); }
    // Registers the function that invoke() calls for the key. It receives the list of parameters as its only argument.
    static void registerInvoke(Text key, AnyFunction invoker) { invokers()->put(key, invoker); }
    // Removes the function that invoke() calls for this key, even if it isn't the given one.
    static void unRegisterInvoke(Text key, AnyFunction invoker = nullptr);

    // Returns the value from the getter for this key. Throws an error if nothing is registered for the key.
    static Value getValue(Text key);
    // Returns the same as getValue(), but returns the default value if the getter belongs to a script and fails. The
    // error is reported.
    static Value getValueOr(Text key, Value defaultValue);
    static void setValue(Text key, Value value);
    // Calls the function for this key and returns its result. Returns null if nothing is registered for the key, or if
    // the function belongs to a script and fails.
    static Value invoke(Text key, Ref<Array> parameters = nullptr);

private:
    static Ref<HashMap> getters();
    static Ref<HashMap> setters();
    static Ref<HashMap> invokers();
};
