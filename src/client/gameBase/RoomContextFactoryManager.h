#pragma once

#include "gameBase/IRoomContext.h"

// Finds the factory that creates the contexts for a type of room.
class RoomContextFactoryManager : public Object {
    CLASS()
public:
    static void addFactory(Ref<IRoomContextFactory> factory);
    // Replaces all factories with those of the application. Called at each start.
    static void addKnownFactories();
    // Returns the first factory for this type. Throws an error if there is none.
    static Ref<IRoomContextFactory> getFactory(Ref<RoomType> roomType);
    PROPERTY static Ref<List<Ref<IRoomContextFactory>>> factories();

private:
    static inline Ref<List<Ref<IRoomContextFactory>>> _factories;
};
