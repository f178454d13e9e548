/*
 * Holds the list of machines and links each one to its classes by name. classOf() puts a class's
 * full name together from the machine's package, a kind such as "ReelsManager" and the machine's
 * name. defineClasses() fills in a usual class where the machine has none of its own, so that this
 * lookup succeeds. refuseUnusedClasses() catches the opposite case, a class whose name fits no
 * machine.
 */
#include "v00/ui/slot/rooms/shared/MachineSpec.h"

#include "v00/ui/slot/flow/FreeSpinsHandler_NonFreeSpinsSlot.h"
#include "v00/ui/slot/rooms/LegacySlotsRoomContextFactory.h"
#include "v00/ui/slot/rooms/mechanic/MechanicReelsManager.h"
#include "v00/ui/slot/rooms/mechanic/MechanicRoom.h"
#include "v00/ui/slot/rooms/mechanic/MechanicSpinHandler.h"
#include "v00/ui/slot/rooms/shared/AlternatingSoundManager.h"
#include "v00/ui/slot/rooms/shared/CyclicSoundManager.h"
#include "v00/ui/slot/rooms/shared/MachineFreeSpinsHandler.h"
#include "v00/ui/slot/rooms/shared/MachinePresentations.h"
#include "v00/ui/slot/rooms/shared/MachineRoomManager.h"
#include "v00/ui/slot/rooms/shared/Machines.h"
#include "v00/ui/slot/sound/MechanicSoundManager.h"

const std::vector<MachineSpec>& MachineSpec::all()
{
    // Built at the first call and never destroyed, so references to a machine stay valid until the
    // program ends.
    static const auto& machines = *new std::vector(createMachines());
    return machines;
}

const MachineSpec& MachineSpec::named(std::string_view key)
{
    for (auto& machine : all())
        if (machine.key == key)
            return machine;
    throw Error("there is no machine called " + Text(key));
}

Text MachineSpec::linkage(const Text& name) const
{
    // The parameter hides the method name(), so this-> is needed.
    return (sharesArt ? openMachineArtPrefix() : "com.orvanta." + this->name().toLower() + ".") + name;
}

const Class& MachineSpec::classOf(const Text& kind) const
{
    // These two cases must come before the lookup. For a mechanical machine with neither free
    // spins nor a sound manager of its own, defineClasses() defines no such classes, so there
    // would be none to find by name.
    if (!freeSpins && kind == "FreeSpinsHandler")
        return FreeSpinsHandler_NonFreeSpinsSlot::record();
    if (!hasOwnSoundManager && kind == "SoundManager")
        return SoundManager_GenericMechanicNoFreeSpins::record();
    return Class::named(package() + "." + kind + name());
}

void MachineSpec::refuseUnusedClasses(Class::List classes)
{
    for (auto& [fullName, record] : classes) {
        std::string_view name = fullName;
        if (!name.starts_with(kPackage))
            continue;
        name.remove_prefix(name.rfind('.') + 1);
        // "ReelsManagerAbc" must belong to a machine called exactly "Abc". A shared class whose
        // name begins with one of these kinds must therefore be outside kPackage.
        for (std::string_view kind :
            {"SlotRoomManager", "ReelsManager", "RegularSpinHandler", "FreeSpinsHandler", "SoundManager"})
            if (name.starts_with(kind)
                && std::ranges::none_of(all(), [&](auto& each) { return each.name() == name.substr(kind.size()); }))
                throw Error(
                    Text("No machine uses the class ") + name + ", because none is called " + name.substr(kind.size()));
    }
}

// Keeps a class that already exists, so the first definition of a name wins. A class with the
// right name in another package is an error; otherwise the machine would quietly get the usual
// class instead of it.
template <class Usual> static void define(const MachineSpec& machine, const Text& name)
{
    if (Class::findNamed(machine.package() + "." + name))
        return;
    if (auto* misplaced = Class::findSimplyNamed(name.view()))
        throw Error("The class " + misplaced->name() + " must be in the folder rooms/" + machine.name().toLower());
    Class::ofRow<Usual>(machine.package(), name, machine);
}

void MachineSpec::defineClasses() const
{
    Text name = this->name();
    define<MachineRoomContext>(*this, "SlotRoomContext" + name);
    if (isVideo) {
        define<VideoRoomManager>(*this, "SlotRoomManager" + name);
        define<VideoReelsManager>(*this, "ReelsManager" + name);
        define<VideoSpinHandler>(*this, "RegularSpinHandler" + name);
        define<VideoFreeSpinsHandler>(*this, "FreeSpinsHandler" + name);
        define<AlternatingSoundManager>(*this, "SoundManager" + name);
        define<VideoShowcaseTask>(*this, name + "SymbolsShowcaseTask");
        define<VideoPayoutFactory>(*this, name + "PayoutShoggleAnimationTaskFactory");
    } else {
        define<MechanicRoomManager>(*this, "SlotRoomManager" + name);
        // A negative number means that the machine has no special reel.
        if (firstSpecialReel < 0)
            define<MechanicReelsManager>(*this, "ReelsManager" + name);
        else
            define<MechanicSpecialStopsReelsManager>(*this, "ReelsManager" + name);
    }
    // A video machine can come here too. Its spin handler and sound manager are already defined
    // above, so define() leaves them alone and adds only the room.
    if (!freeSpins) {
        define<MechanicRoom>(*this, name + "Room");
        define<MechanicSpinHandler>(*this, "RegularSpinHandler" + name);
        if (hasOwnSoundManager)
            define<MechanicSoundManager>(*this, "SoundManager" + name);
        return;
    }
    define<MachineRoom>(*this, name + "Room");
    if (freeSpins->hasTriggerAnimation)
        define<FreeSpinsTriggerTask>(*this, name + "FreeSpinsAnimationOnReelsTask");
    if (isVideo)
        return;
    // Only mechanical machines with free spins of their own get this far.
    define<DrumSpinHandler>(*this, "RegularSpinHandler" + name);
    define<DrumFreeSpinsHandler>(*this, "FreeSpinsHandler" + name);
    define<CyclicSoundManager>(*this, "SoundManager" + name);
    define<DrumShowcaseTask>(*this, name + "SymbolsShowcaseTask");
    define<DrumPayoutFactory>(*this, name + "PayoutShoggleAnimationTaskFactory");
}
