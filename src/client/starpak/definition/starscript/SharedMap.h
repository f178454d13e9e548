#pragma once

#include "common/utils/HashMap.h"

// Where the client, its modules and scripts reach each other's values and operations by name, without knowing each
// other's classes: "Mirtaz.energy", "RetryPopup.isOpen". Every restart empties it.
class SharedMap : public Object {
    CLASS()
public:
    using Getter = Function<Value()>;
    using Setter = Function<void(Value)>;

    // A later one takes the place of an earlier one.
    static void registerGet(Text key, Getter getter);
    static void registerSet(Text key, Setter setter);
    // The invoker declares one parameter, the list of all that it is called with, or none.
    static void registerInvoke(Text key, AnyFunction invoker);
    // Whichever invoker it is.
    static void unRegisterInvoke(Text key, AnyFunction invoker);

    // Both raise an error when nobody has registered the key.
    static Value getValue(Text key);
    static void setValue(Text key, Value value);
    // Null when nobody has registered the key.
    static Value invoke(Text key, Ref<Array> parameters = nullptr);
};
