#pragma once

#include "common/utils/HashMap.h"

// Where the program, its modules and scripts reach each other's operations by name, such as "RetryPopup.isOpen".
// A restart of the application empties it.
class SharedMap : public Object {
    CLASS()
public:
    // A later registration of a key takes the place of the one before.
    static void registerGet(Text key, AnyFunction getter) { getters()->put(key, getter); }
    static void registerSet(Text key, AnyFunction setter) { setters()->put(key, setter); }
    // Called with the list of parameters, if it declares any.
    static void registerInvoke(Text key, AnyFunction invoker) { invokers()->put(key, invoker); }
    // Whichever invoker the key has.
    static void unRegisterInvoke(Text key, AnyFunction invoker = nullptr);

    // An error when nobody has registered the key.
    static Value getValue(Text key);
    // For callers that have to go on: reports the error of a script's getter, and returns the default value.
    static Value getValueOr(Text key, Value defaultValue);
    static void setValue(Text key, Value value);
    // Null when nobody has registered the key, or a script fails in it.
    static Value invoke(Text key, Ref<Array> parameters = nullptr);

private:
    static Ref<HashMap> getters();
    static Ref<HashMap> setters();
    static Ref<HashMap> invokers();
};
