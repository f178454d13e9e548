/*
 * Declares the room context that turns one MechanicSpec row into the room's objects, with itself
 * as the owner of its hooks.
 */
#pragma once

#include "v00/ui/slot/SlotRoomContextBase.h"
#include "v00/ui/slot/rooms/mechanic/MechanicPart.h"

// The objects of a classic machine's room.
class MechanicRoomContext : public SlotRoomContextBase {
    CLASS()
public:
    explicit MechanicRoomContext(const MechanicSpec& spec) : machine(spec, MechanicSpec::Part::Context, *this) {}

protected:
    void createContextBeans() override;

    UNSEEN MechanicPart machine;
};
