/*
 * Registers the classes from which a classic machine's room is put together, after the shared ones
 * of SlotRoomContextBase. classOf() picks the machine's classes from its row. A listener that
 * answers the hook replaces the whole registration, the shared part included.
 */
#include "v00/ui/slot/rooms/mechanic/MechanicRoomContext.h"

#include "v00/ui/slot/flow/FreeSpinsHandler_NonFreeSpinsSlot.h"
#include "v00/ui/slot/rooms/mechanic/MechanicReelsManager.h"
#include "v00/ui/slot/rooms/mechanic/MechanicRoomManager.h"
#include "v00/ui/slot/rooms/mechanic/MechanicSpinHandler.h"
#include "v00/ui/slot/sound/MechanicSoundManager.h"

using Part = MechanicSpec::Part;

void MechanicRoomContext::createContextBeans()
{
    if (notifyAspect(machine.hook("createContextBeans")))
        return;
    SlotRoomContextBase::createContextBeans();
    addContextClass(machine->classOf(Part::SpinHandler).ref());
    // Without it, the room manager's optional pFreeSpinsHandler gets nothing from here.
    if (machine->playsFreeSpins)
        addContextClass(FreeSpinsHandler_NonFreeSpinsSlot::record().ref());
    addContextClass(machine->classOf(Part::Sound).ref());
    addContextClass(machine->classOf(Part::Reels).ref());
    addContextClass(machine->classOf(Part::RoomManager).ref(), "roomManager");
}
