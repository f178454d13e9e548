#pragma once

#include "v00/ui/slot/SlotRoomContextBase.h"
#include "v00/ui/slot/SlotRoomManagerBase.h"
#include "v00/ui/slot/rooms/shared/MachinePart.h"

class MachineRoom;
class ReelSymbolDefinition;
class SlotMachineSpinRequestMessage;
class SymbolBitmapRepository;

// Lists the objects of a slot machine's room: those that all machines have, and the machine's own spin handlers, sound
// manager, reels manager and room manager.
class MachineRoomContext : public SlotRoomContextBase {
    CLASS()
public:
    UNLISTED explicit MachineRoomContext(const MachineSpec& spec) : machine(spec, "SlotRoomContext", *this) {}

protected:
    void createContextBeans() override;

    UNSEEN MachinePart machine;
};

// Loads a slot machine, and builds it as its MachineSpec says: the stage, the sounds, the symbols and the MachineRoom.
class MachineRoomManager : public SlotRoomManagerBase {
    CLASS()
public:
    UNLISTED explicit MachineRoomManager(const MachineSpec& spec) : machine(spec, "SlotRoomManager", *this) {}

    UNLISTED const MachineSpec& spec() const { return *machine; }

    INJECT Ref<IRegularSpinHandler> pRegularSpinHandler;
    // Runs the free spins. Null if the machine can't play any. Both names stand for the same object, because some
    // scripts use the second one.
    INJECT_OPTIONAL Ref<IFreeSpinsHandler> pFreeSpinsHandler, pFreeSpinHandler;

protected:
    // ---- Loading ----
    void initSymbols() override;
    Ref<RemoteAssets> getRoomPakUrls() override;
    Ref<RemoteAssets> getRoomPostLoadPakUrls() override;
    virtual void addOwnLazyAssets(Ref<RemoteAssets>) {}
    void onLazySoundsLoaded();

    // ---- Building ----
    void initAssetRoles() override;
    void initializeRoom() override;
    void initStage();
    void initSounds();
    virtual void putSounds();
    virtual void initCrossGameStateSymbols();
    // Lets a machine define symbols that aren't in its MachineSpec. Called before the symbols of the MachineSpec are
    // defined.
    virtual void putOwnDefinitions(Ref<SymbolBitmapRepository>) {}
    // Returns how a symbol of the machine's MachineSpec is drawn. If it returns null, the symbol has no art.
    virtual Ref<ReelSymbolDefinition> createSymbolDefinition(Ref<SymbolId> symbolId, Text linkage, bool isPlain);
    void initOther();
    virtual Ref<MachineRoom> createMachineRoom();
    virtual void initMachineRoom();
    Ref<List<Ref<SymbolId>>> getSymbolsExcludedFromReels() override;

    // ---- Playing ----
    PROPERTY Ref<IRegularSpinHandler> regularSpinHandler() override;
    PROPERTY Ref<IFreeSpinsHandler> freeSpinsHandler() override;
    // Returns the class of the task that shows the win of a free spin, if the machine has no free spins of its own.
    virtual Ref<Class> showcaseClass();
    virtual void beforeDispatchingSpinRequest(Ref<SlotMachineSpinRequestMessage>, bool, bool) {}
    Ref<IContestSlotRoomHelper> createContestSlotRoomHelper() override;
    void destroyRoom() override;

    UNSEEN MachinePart machine;
    // The machine's views and helpers. Null before initializeRoom() is called.
    Ref<MachineRoom> machineRoom;
};

// The manager of a machine with three mechanical reels.
class MechanicRoomManager : public MachineRoomManager {
    CLASS()
public:
    UNLISTED explicit MechanicRoomManager(const MachineSpec& spec) : MachineRoomManager(spec) {}
    PROPERTY Ref<WebSlotControlPanelType> webSlotControlPanelType() override;
};

// The manager of a video machine.
class VideoRoomManager : public MachineRoomManager {
    CLASS()
public:
    UNLISTED explicit VideoRoomManager(const MachineSpec& spec) : MachineRoomManager(spec) {}
    bool hasGenericWin() override;

protected:
    void putSounds() override;
};
