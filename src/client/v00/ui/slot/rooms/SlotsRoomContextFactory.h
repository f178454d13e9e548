#pragma once

#include "gameBase/IRoomContext.h"

// The catalogue of slot machines: by the key that a room names, the class of the context that its game is made of.
// There is one, for the whole process.
class SlotsRoomContextFactory : public Object, public virtual IRoomContextFactory {
    CLASS()
public:
    // Each is a Class of the program's, or a script's class.
    using Contexts = Map<Text, Ref<Object>>;

    // Null before start-up has made it.
    static inline Ref<SlotsRoomContextFactory> instance;

    // With the current machines.
    SlotsRoomContextFactory();

    Ref<IRoomContext> createRoomContext(Text name) override;
    PROPERTY Ref<RoomType> roomType() override;

    // The catalogue itself: modules write into it. What scripts have put there is gone after a restart, and what it
    // replaced is back.
    PROPERTY Ref<Contexts> contextByName() const { return _contextByName; }
    // In place of those with the same keys.
    virtual void addRooms(Ref<MapBase> dictionary);

private:
    void dropScriptClasses();

    const Ref<Contexts> _contextByName = make<Contexts>();
    const Ref<Contexts> _builtIn = make<Contexts>();
};
