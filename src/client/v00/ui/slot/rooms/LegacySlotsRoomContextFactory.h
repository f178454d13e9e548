#pragma once

#include "runtime/Runtime.h"
#include "v00/ui/slot/rooms/shared/MachineSpec.h"

class Room;
class SlotsRoomContextFactory;

// Lists the older machines, which play like the usual video or classic machine, with the art that their room names.
// Their classes are made from a table when the first of these lists is created.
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
    // Registers the types of data that the older machines exchange with the server, and adds these machines to the
    // catalogue. A program that was built without them only starts in the environment LocalDev.
    static void helpMeOut(Ref<SlotsRoomContextFactory> slotsRoomContextFactory);
};

// Returns the beginning of all names in the art of the open room's machine, such as "com.orvanta.fish.". Older machines
// can share their art, so for them it's made of the room's asset name.
Text machineArtPrefix(Ref<Room> room);
Text openMachineArtPrefix();

// Returns the description of an older video machine, which has nothing special.
MachineSpec usualVideoMachine(const char* key);
