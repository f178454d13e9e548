/*
 * Fills the catalogue with the program's machines, makes a room's context from the entry for a
 * key, and takes the classes of scripts out again at a restart. An entry that is a Class counts as
 * built in and is also noted in a second map, from which a restart restores it.
 */
#include "v00/ui/slot/rooms/SlotsRoomContextFactory.h"

#include "common/ApplicationRestartSignal.h"
#include "data/lobby/Room.h"
#include "starpak/definition/starscript/ClassInitializer.h"
#include "v00/ui/slot/rooms/shared/MachineSpec.h"

Class::List gameClasses();

SlotsRoomContextFactory::SlotsRoomContextFactory()
{
    instance = this;
    MachineSpec::refuseUnusedClasses(gameClasses());
    auto current = make<Contexts>();
    for (auto& machine : MachineSpec::all()) {
        machine.defineClasses();
        current->set(machine.key, machine.classOf("SlotRoomContext").ref());
    }
    addRooms(current);
    ApplicationRestartSignal::signal()->add(this, &SlotsRoomContextFactory::dropScriptClasses);
}

Ref<RoomType> SlotsRoomContextFactory::roomType() { return RoomType::SlotMachine; }

Ref<IRoomContext> SlotsRoomContextFactory::createRoomContext(Text name)
{
    auto entry = _contextByName->get(name);
    if (!entry)
        throw Error("No " + roomType()->name() + " Room Context Class found for " + name);
    auto made = make<ClassInitializer>(entry)->newInstance();
    auto context = as<IRoomContext>(made);
    // An entry can come from a script, so whether its object is a room context shows only once it
    // has been made.
    if (!context)
        throw TypeError(
            "The class of the machine " + name + " makes " + made->toString() + ", which is no room context");
    return context;
}

void SlotsRoomContextFactory::addRooms(Ref<MapBase> dictionary)
{
    for (Value key : dictionary->keyValues()) {
        auto entry = dictionary->valueOf(key).toObject();
        _contextByName->set(key.toText(), entry);
        // An entry of a script leaves this map untouched, so the built-in class that it replaces
        // under the same key can be restored later.
        if (is<Class>(entry))
            _builtIn->set(key.toText(), entry);
    }
}

void SlotsRoomContextFactory::dropScriptClasses()
{
    for (auto [key, entry] : _contextByName) {
        if (is<Class>(entry))
            continue;
        if (auto replaced = _builtIn->get(key))
            _contextByName->set(key, replaced);
        else
            _contextByName->remove(key);
    }
}
