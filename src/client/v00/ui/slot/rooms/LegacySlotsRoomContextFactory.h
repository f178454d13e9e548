#pragma once

#include "runtime/Runtime.h"
#include "v00/ui/slot/rooms/shared/MachineSpec.h"

class Room;
class SlotsRoomContextFactory;

// The older machines. They play as the usual machine of their kind, video or classic, with the art that their room
// names; their classes are made from a table when this is first made.
class LegacySlotsRoomContextFactory : public Object {
    CLASS()
public:
    LegacySlotsRoomContextFactory();
    PROPERTY Ref<Map<Text, Ref<Object>>> contextByName() const { return _contextByName; }

private:
    const Ref<Map<Text, Ref<Object>>> _contextByName = make<Map<Text, Ref<Object>>>();
};

class OrvantaLegacyRoomsHelper : public Object {
    CLASS()
public:
    // Registers their wire types, and adds them to the catalogue. A build without them starts only in LocalDev.
    static void helpMeOut(Ref<SlotsRoomContextFactory> slotsRoomContextFactory);
};

// How the linkage names of the open room's machine begin: "com.orvanta.fish.". Older machines can share their art, so
// theirs go by the room's asset name.
Text machineArtPrefix(Ref<Room> room);
Text openMachineArtPrefix();

// Returns the description of an older video machine, which has nothing special.
MachineSpec usualVideoMachine(const char* key);
