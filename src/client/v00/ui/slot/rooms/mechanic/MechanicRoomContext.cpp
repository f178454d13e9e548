#include "v00/ui/slot/rooms/mechanic/MechanicRoomContext.h"

#include "v00/ui/slot/flow/FreeSpinsHandler_NonFreeSpinsSlot.h"
#include "v00/ui/slot/rooms/LegacySlotsRoomContextFactory.h"
#include "v00/ui/slot/rooms/mechanic/MechanicReelsManager.h"
#include "v00/ui/slot/rooms/mechanic/MechanicRoom.h"
#include "v00/ui/slot/rooms/mechanic/MechanicRoomManager.h"
#include "v00/ui/slot/rooms/mechanic/MechanicSpinHandler.h"
#include "v00/ui/slot/sound/MechanicSoundManager.h"

using Part = MechanicSpec::Part;

void MechanicRoomContext::createContextBeans()
{
    if (machine.hook("createContextBeans"))
        return;
    SlotRoomContextBase::createContextBeans();
    addContextClass(machine->classOf(Part::SpinHandler).ref());
    if (machine->playsFreeSpins)
        addContextClass(FreeSpinsHandler_NonFreeSpinsSlot::record().ref());
    addContextClass(machine->classOf(Part::Sound).ref());
    addContextClass(machine->classOf(Part::Reels).ref());
    addContextClass(machine->classOf(Part::RoomManager).ref(), "roomManager");
}

// ---- The classes of a row ----

template <class Shared> static const Class& classNamed(const Text& name, const MechanicSpec& spec)
{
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
    for (auto part : {Part::Context, Part::RoomManager, Part::Reels, Part::SpinHandler, Part::Sound, Part::Room})
        classOf(part);
}

// ---- Its hooks ----

const MechanicPart::Prepared& MechanicPart::prepare(std::string_view operation)
{
    if (auto known = _hooks.find(operation); known != _hooks.end())
        return known->second;
    // Only those who name it have a second hook at the end of an operation.
    bool isSecond = operation.ends_with(".after");
    MechanicSpec::Hook rule{_part, nullptr, isSecond ? Data::NoHook : Data::Usual};
    for (auto& other : _spec.hooks)
        if (other.part == _part && (other.operation ? other.operation == operation : !isSecond))
            rule = other;
    Text name = (rule.otherClassName ? Text(rule.otherClassName) : className()) + "." + Text(operation);
    return _hooks[operation] = {rule.data == Data::NoHook ? AspectHook() : AspectHook(name), rule.data};
}

Value MechanicPart::dataOf(Data data, std::initializer_list<Value> arguments) const
{
    Value owner = Ref<Object>(&_owner);
    switch (data) {
    case Data::NoHook:
    case Data::Nothing: return nullptr;
    case Data::ObjectAlone: return owner;
    case Data::ArgumentAlone: return arguments.size() > 0 ? *arguments.begin() : nullptr;
    case Data::ListOfObject: return arrayOf(owner);
    case Data::RecordOfAll:
    case Data::RecordOfObject: {
        auto record = make<Record>();
        record->set("manager", owner);
        if (data == Data::RecordOfAll)
            for (auto& argument : arguments)
                record->set(argument.isNumber() ? "reelNumber" : "actions", argument);
        return record;
    }
    case Data::Usual:
    case Data::UsualTwice: break;
    }
    if (arguments.size() == 0)
        return owner;
    auto list = make<Array>(arguments);
    list->insert(0, owner);
    return list;
}
