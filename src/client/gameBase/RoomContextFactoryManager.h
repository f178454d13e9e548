#pragma once

#include "runtime/Runtime.h"

// Who builds the context of a room, by its type: the first that serves it.
class RoomContextFactoryManager : public Object {
    CLASS()
public:
    static void addFactory(Ref<Object> factory);
    // Those of the program, as far as it has them; once in a process.
    static void addKnownFactories();

private:
    static inline Ref<List<Ref<Object>>> _factories;
};
