#pragma once

#include "gameBase/IRoomContext.h"

// Who builds the context of a room, by its type: the first that serves it.
class RoomContextFactoryManager : public Object {
    CLASS()
public:
    static void addFactory(Ref<IRoomContextFactory> factory);
    // Those of the program; once in a process.
    static void addKnownFactories();
    // A type that none serves is an error.
    static Ref<IRoomContextFactory> getFactory(Ref<RoomType> roomType);
    PROPERTY static Ref<List<Ref<IRoomContextFactory>>> factories();

private:
    static inline Ref<List<Ref<IRoomContextFactory>>> _factories;
};
