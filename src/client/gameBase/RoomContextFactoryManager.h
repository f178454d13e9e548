#pragma once

#include "gameBase/IRoomContext.h"

// Finds the factory for a type of room, such as slot machines. It creates the rooms' contexts, which list the objects
// that a room is made of.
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
