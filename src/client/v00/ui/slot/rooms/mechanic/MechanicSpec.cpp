/*
 * Keeps the table of classic machines and turns a row into its classes. classOf() looks for a
 * class that already has the expected name and, if there is none, makes one from the row on top of
 * the shared class for that part. defineClasses() does this for all six parts at once.
 */
#include "v00/ui/slot/rooms/mechanic/MechanicSpec.h"

#include "data/slot/SymbolType.h"
#include "v00/ui/slot/rooms/LegacySlotsRoomContextFactory.h"
#include "v00/ui/slot/rooms/mechanic/MechanicMachines.h"
#include "v00/ui/slot/rooms/mechanic/MechanicReelsManager.h"
#include "v00/ui/slot/rooms/mechanic/MechanicRoom.h"
#include "v00/ui/slot/rooms/mechanic/MechanicRoomContext.h"
#include "v00/ui/slot/rooms/mechanic/MechanicRoomManager.h"
#include "v00/ui/slot/rooms/mechanic/MechanicSpinHandler.h"
#include "v00/ui/slot/sound/MechanicSoundManager.h"

using enum MechanicSpec::File;
using enum MechanicSpec::Step;
using enum MechanicSpec::Hook::Data;

const std::vector<MechanicSpec>& MechanicSpec::all()
{
    // Built on the first call and never freed, since find() hands out pointers into it and
    // MechanicPart holds rows by reference.
    static const auto& machines = *new std::vector(makeMechanicRows());
    return machines;
}

const MechanicSpec* MechanicSpec::find(const Text& key)
{
    for (auto& machine : all())
        if (key == machine.key)
            return &machine;
    return nullptr;
}

using Part = MechanicSpec::Part;

template <class Shared> static const Class& classNamed(const Text& name, const MechanicSpec& spec)
{
    // For "ReelsManagerVezirUV" an existing class of that name wins; only otherwise is one made
    // from the row, in the package ending in "rooms.veziruv".
    if (auto* known = Class::findSimplyNamed(name.view()))
        return *known;
    return Class::ofRow<Shared>("com.orvanta.client.v00.ui.slot.rooms." + spec.name().toLower(), name, spec);
}

const Class& MechanicSpec::classOf(Part part) const
{
    switch (part) {
    case Part::Context: return classNamed<MechanicRoomContext>("SlotRoomContext" + name(), *this);
    case Part::RoomManager: return classNamed<MechanicRoomManager>("SlotRoomManager" + name(), *this);
    case Part::Reels:
        if (specialStopSymbol)
            return classNamed<MechanicSpecialStopsReelsManager>("ReelsManager" + name(), *this);
        return classNamed<MechanicReelsManager>("ReelsManager" + name(), *this);
    case Part::SpinHandler: return classNamed<MechanicSpinHandler>("RegularSpinHandler" + name(), *this);
    case Part::Sound:
        // Machines without their own sound manager share this class, so nothing is made from the
        // row.
        if (!hasOwnSoundManager)
            return SoundManager_GenericMechanicNoFreeSpins::record();
        return classNamed<MechanicSoundManager>("SoundManager" + name(), *this);
    case Part::Room: break;
    }
    return classNamed<MechanicRoom>(name() + "Room", *this);
}

Text MechanicSpec::linkagePrefix() const
{
    return sharesArt ? openMachineArtPrefix() : "com.orvanta." + name().toLower() + ".";
}

void MechanicSpec::defineClasses() const
{
    // The results are dropped; the calls matter because they make the classes that don't exist
    // yet.
    for (auto part : {Part::Context, Part::RoomManager, Part::Reels, Part::SpinHandler, Part::Sound, Part::Room})
        classOf(part);
}
