#pragma once

#include "gameBase/IRoomContext.h"

// The catalogue of slot machines. For each key that a room can name, it has the class of the room's context. There is
// one catalogue for the whole process.
class SlotsRoomContextFactory : public Object, public virtual IRoomContextFactory {
    CLASS()
public:
    // The classes of the room contexts by the machine's key. A class can belong to the program or to a script.
    using Contexts = Map<Text, Ref<Object>>;

    // The only catalogue of the program. Null until it is created during start-up.
    static inline Ref<SlotsRoomContextFactory> instance;

    // Creates the catalogue and adds all current machines, but not the older ones.
    SlotsRoomContextFactory();

    Ref<IRoomContext> createRoomContext(Text name) override;
    PROPERTY Ref<RoomType> roomType() override;

    // Returns the catalogue itself, because modules write into it. A restart removes the classes of scripts, and
    // restores those that they replaced.
    PROPERTY Ref<Contexts> contextByName() const { return _contextByName; }
    // Adds machines to the catalogue. They replace those that have the same keys.
    virtual void addRooms(Ref<MapBase> dictionary);

private:
    void dropScriptClasses();

    const Ref<Contexts> _contextByName = make<Contexts>();
    const Ref<Contexts> _builtIn = make<Contexts>();
};
